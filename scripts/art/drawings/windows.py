"""Lit windows in the hull, in which menus show a thing. They cover their place, whatever its shape."""
from kit import *
from picture import picture
from props import *

from world import drawings


def ceiling_lamp():
    line('M0,-1V3', INK, .5)
    cut(poly((-3, 5.4), (-1.4, 2.6), (1.4, 2.6), (3, 5.4)), COPPER, .5, .3)
    flat(circle(0, 6.2, 1.7), '#FFEFC4')
    halo(0, 6.2, 13, strength=.9)


def window(name, width):
    """A shelf below a lamp."""

    def draw():
        wall, middle = Layer(), width / 2
        begin(wall)
        lamp(middle, 4, reach=70)
        whole = f'M0,0H{width}V60H0Z'
        with wall:
            flat(whole, '#3A2638')
            planks(width, 0, 50, 7.5, .35)
            flat(whole, gradient(middle, 12, 40 + width / 5, [(0, '#F9B65A', .8), (.3, '#C9743A', .55), (.7, '#6A3A44', .3), (1, INK, .5)]))
            flat(f'M0,55H{width}V60H0Z', '#1A1524')
            cut(f'M-2,51.5H{width + 2}V55.5H-2Z', OAK, .8, .4)
            with at(middle, 0): ceiling_lamp()
        return document(0, 0, width, 60, wall.svg()).replace('<svg ', '<svg preserveAspectRatio="xMidYMax slice" ', 1)

    drawings[name] = draw


window('ItemWindow', 60)
window('WideWindow', 130)


@picture(50, 56, lit_from=(25, 16), dark=0, fits='xMidYMax slice')
def armory_hold():
    """What is below a room that fires: the next load, and space for whoever fetches it. A low place shows no lamp, only its light."""
    panelling(50, 56, panel=38, floor=49, step=8)
    flat(box(0, 0, 50, 56, 0), gradient(25, 18, 40, [(0, '#FFC866', .9), (.2, '#F4A850', .7), (.5, '#C26A40', .5), (.8, '#7A3E4A', .25), (1, '#3A2A48', 0)]))
    flat(box(0, 0, 50, 56, 0), gradient(25, 26, 52, [(0, INK, 0), (.5, INK, 0), (1, INK, .6)]))
    with at(25, 10): ceiling_lamp()
    line('M25,0V10', INK, .5)
    with at(1.6, 53): crate(13, 9)
    with at(3, 44): crate(10, 7.2, OAK)
    with at(4.6, 36.8): sack(6, 5)
    with at(44, 53): barrel(9, 11.4)
    with at(43.6, 41.6, .76): cat()
