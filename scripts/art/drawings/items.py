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
    """The coin of the lamp keepers, with a flame in the middle."""
    cut(circle(12, 12, 9.8), (LAMP, '#A8692C'), 1.8, .7)
    line(circle(12, 12, 7.2), '#A8692C', .9)
    flat('M12,6Q16.4,11.4 14.8,15Q12,18 9.2,15Q7.8,12 10,10.4Q10.6,11.8 11.4,11.6Q11,8.6 12,6Z', '#A8692C')


@picture(24, 24)
def tin_herring():
    """The crew insists that rockets are fish."""
    with at(12, 12, turn=-32):
        for side in (-1, 1): cut(f'M-7,{side * 1}L-11.6,{side * 5}L-10,{side * .4}Z', RED, .6, .3)
        cut(smooth((-8.6, 0), (-4, -3.8), (3, -4), (9.6, -.6), (9.6, .8), (3, 4), (-4, 3.8)), STEEL, 1.7, .5)
        cut('M3.6,-4Q8,-3.4 10.4,.1Q8,3.6 3.6,4Q5.4,0 3.6,-4Z', RED, 1, .4)
        cut('M-2,-3.9L-5.4,-7L1.4,-4.2Z', RED, .5, .3)
        for x in (-3.6, -1, 1.6): line(f'M{x},-1.4q-1,1.4 0,2.8', STEEL[1], .5)
        flat(circle(6.4, -1, 1), PAPER)
        flat(circle(6.7, -1, .5), '#1A1524')
