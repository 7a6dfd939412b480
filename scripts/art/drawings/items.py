"""Items, ammunition and resources, 24 units wide with 2 units of air."""
from picture import *
from props import *


@picture(24, 24, 'gasIcon')
def gas():
    drop = 'M12,2.4C14.4,7 19.2,10.4 19.2,15A7.2,7.2 0 0 1 4.8,15C4.8,10.4 9.6,7 12,2.4Z'
    cut(drop, ('#A79CF0', '#6A5FB8'), 2.2, .7)
    line('M8.2,15.2Q8.4,18 10.8,18.8', PAPER, 1.1, .7)


@picture(24, 24, 'mineralIcon')
def mineral():
    cut(poly((6, 3.4), (18, 3.4), (21.8, 9.4), (12, 21.4), (2.2, 9.4)), (GLASS, '#2F8A88'), 2, .6)
    flat(poly((6, 3.4), (9, 9.4), (2.2, 9.4)), '#9CE6CF')
    flat(poly((6, 3.4), (18, 3.4), (15, 9.4), (9, 9.4)), '#C9FBE8')
    flat(poly((9, 9.4), (15, 9.4), (12, 21.4)), '#7FDCC6')


@picture(24, 24, 'korrinIcon')
def korrin():
    """The coin of the lamp keepers, with a light in the middle."""
    cut(circle(12, 12, 9.8), (LAMP, '#A8692C'), 1.8, .7)
    line(circle(12, 12, 7.2), '#A8692C', .9)
    flat('M12,5.6L13.7,10.3L18.4,12L13.7,13.7L12,18.4L10.3,13.7L5.6,12L10.3,10.3Z', '#A8692C')
