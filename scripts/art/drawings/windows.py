"""Lit windows in the hull, in which menus show a thing. They are drawn as a whole and stretched to their place."""
from kit import *
from props import planks

from world import drawings


def item_window():
    """A shelf below a lamp."""
    wall = Layer()
    begin(wall)
    lamp(30, 4, reach=70)
    with wall:
        flat('M0,0H60V60H0Z', '#3A2638')
        planks(60, 0, 50, 7.5, .35)
        flat('M0,0H60V60H0Z', gradient(30, 12, 52, [(0, '#F9B65A', .8), (.3, '#C9743A', .55), (.7, '#6A3A44', .3), (1, INK, .5)]))
        flat('M0,55H60V60H0Z', '#1A1524')
        cut('M-2,51.5H62V55.5H-2Z', OAK, .8, .4)
        line('M30,-1V3', INK, .5)
        cut(poly((27, 5.4), (28.6, 2.6), (31.4, 2.6), (33, 5.4)), COPPER, .5, .3)
        flat(circle(30, 6.2, 1.7), '#FFEFC4')
        halo(30, 6.2, 13, strength=.9)
    return document(0, 0, 60, 60, wall.svg())


drawings['ItemWindow'] = item_window
