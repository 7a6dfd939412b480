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


# ---------------------------------------------------------------------------------------------------- korrin in packs
# They stand on a shelf, each fuller than the one before, and are named like their packs.

def coins(*places, r=2.2):
    for x, y in places:
        cut(circle(x, y, r), (LAMP, '#A8692C'), .6, .35)
        flat(f'M{x},{y - r * .62}L{x + r * .2},{y - r * .2}L{x + r * .62},{y}L{x + r * .2},{y + r * .2}L{x},{y + r * .62}'
             f'L{x - r * .2},{y + r * .2}L{x - r * .62},{y}L{x - r * .2},{y - r * .2}Z', '#A8692C')


def heap(left, right, top, bottom, r=2.2):
    """Rows of coins that grow narrower towards the top."""
    rows = max(1, round((bottom - top) / (r * 1.3)))
    for row in range(rows, 0, -1):
        y, k = bottom - row * (bottom - top) / rows, 1 - .7 * (row - 1) / rows
        n = max(1, round((right - left) * k / (r * 1.7)))
        middle, step = (left + right) / 2, (right - left) * k / n
        coins(*((middle + (i - (n - 1) / 2) * step, y + r * (i % 2) * .25) for i in range(n)), r=r)


@item
def pack_pocket():
    """Torn off a coat, with what was in it."""
    coins((9.4, 8.6), (14.4, 7.8), r=3)
    cut('M4.6,9.4H19.4L18.8,19Q18.4,22 15,22H9Q5.6,22 5.2,19Z', BLUE, 1.6, .55)
    line('M6.4,12.6L6.9,18.6Q7.2,20.3 9.2,20.3H14.8Q16.8,20.3 17.1,18.6L17.6,12.6', FOG, .5, .8, '1.2 1')
    cut('M4,8.6H20V11.6H4Z', NAVY, .7, .4)
    flat(circle(12, 15.6, 1.1), STRAW[0])


@item
def pack_jar():
    """Where the jam was."""
    heap(6.4, 17.6, 11.4, 20.4)
    flat(box(4.6, 7, 14.8, 15, 3.4), '#8CCFC4', .26)
    line(box(4.6, 7, 14.8, 15, 3.4), '#8CCFC4', .8, .9)
    line('M7,10.4V17', '#FFFFFF', .9, .6)
    cut(box(5.8, 3.6, 12.4, 3.8, 1), RED, .9, .4)


@item
def pack_lantern():
    """Burns without oil."""
    line('M7.6,6.4Q12,-2.6 16.4,6.4', BRASS[0], 1.1)
    halo(12, 13, 12, strength=.7)
    flat(box(5.4, 7, 13.2, 12.4, 1.6), '#FFE3A0', .75)
    heap(6.8, 17.2, 9.4, 18.6, r=2)
    for x in (5.2, 12, 18.8): line(f'M{x},7V19.4', COPPER[1], .8)
    cut('M3.8,7.6Q12,1 20.2,7.6Z', COPPER, 1, .45)
    cut(box(3.8, 18.8, 16.4, 3.2, .8), COPPER, 1, .45)


@item
def pack_crate():
    """Takes two to carry."""
    heap(2.8, 21.2, 4.4, 12.6)
    with at(1.6, 22): crate(20.8, 10.6, OAK)


@item
def pack_captain_chest():
    """Somebody packed it for a long way."""
    cut('M2.6,11V6.4Q2.6,2 7,2H17Q21.4,2 21.4,6.4V11Z', WOOD, 1.2, .5)
    flat('M4.6,11V7Q4.6,4 7.6,4H16.4Q19.4,4 19.4,7V11Z', DARK)
    heap(5, 15, 6, 13.4, r=2)
    with at(17, 12.6, 1.5, 12): crystal(2.4, 5.4)
    cut('M4.6,9.4Q7,7.4 8.4,10.4L8,14H4.6Z', RED, .6, .35)
    cut(box(1.6, 11.6, 20.8, 10.4, 1), OAK, 1.4, .5)
    for x in (4.4, 17.6): flat(box(x, 11.8, 2, 10, 0), BRASS[0])
    cut(box(10, 11, 4, 5, .8), BRASS, .6, .4)
    flat(circle(12, 13.4, .8), DARK)
