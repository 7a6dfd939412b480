"""Lit windows in the hull, in which menus show a thing. They cover their place, whatever its shape."""
from kit import *
from props import planks

from world import drawings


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
            with at(middle, 0):
                line('M0,-1V3', INK, .5)
                cut(poly((-3, 5.4), (-1.4, 2.6), (1.4, 2.6), (3, 5.4)), COPPER, .5, .3)
                flat(circle(0, 6.2, 1.7), '#FFEFC4')
                halo(0, 6.2, 13, strength=.9)
        return document(0, 0, width, 60, wall.svg()).replace('<svg ', '<svg preserveAspectRatio="xMidYMax slice" ', 1)

    drawings[name] = draw


window('ItemWindow', 60)
window('WideWindow', 130)
