"""Good ground, and a drone that cannot wait."""
from stage import *


@stage
def good_ground(lit):
    night_sky(27, '#121630', '#5A3F58', 50)
    flat(circle(204, 26, 13), '#E9C9A0', .9)
    for x, y, r in ((200, 23, 2.6), (208, 30, 1.8), (206, 20, 1.2)): flat(circle(x, y, r), '#C79A86', .8)
    if lit: lamplight(148, 78, 110, 'glass', .9, '#2A2440')
    lamp(*((148, 84, 'glass', 1, 90) if lit else (84, 24, 'lamp', .7, 150)))
    with sheet(.3, .8, 3, .4):
        cut('M-4,90Q24,64 60,76T126,70T190,74T246,62V112H-4Z', ('#4A3A5E', '#2C2444'), 2, .3)
    with sheet(.3, .8, 3, .45): cut('M-4,98Q40,78 92,86T178,84T246,80V112H-4Z', ('#6A4C5E', '#3C2C42'), 2, .34)
    with sheet(.2, .5, 1.6, .4):
        for x, y, w, h, turn in ((112, 88, 5, 9, -14), (118, 88, 4, 6, 10), (192, 85, 6, 11, 8), (199, 85, 4, 7, 22), (186, 86, 4, 6, -16)):
            with at(x, y): crystal(w, h, ORE, turn)
    if lit:
        pit()
        with sheet(.3, .6, 2, .45), at(174, 84): drone(True)
    else:
        cross()
        with sheet(.3, .6, 2, .45), at(148, 76): drone(False)
    with sheet(0, -.5, 3, .4): cut('M-4,104Q60,94 120,100T246,96V112H-4Z', ('#4A3448', '#2A2036'), 1.4, .34)


def cross():
    """X is where it says."""
    line('M141,92L155,97M155,91.6L141,97.4', CORAL, 1.7)


def pit():
    flat(circle(146, 92, 20, 4.4), '#1E1830')
    halo(146, 90, 34, 'glass', .9)
    with sheet(.2, .4, 1.4, .4):
        for x, y, w, h, turn in ((134, 94, 8, 17, -16), (146, 95, 11, 25, 0), (158, 94, 8, 18, 15), (140, 95.6, 6, 11, -6), (153, 95.6, 6, 12, 8)):
            with at(x, y): crystal(w, h, ('#7FE0CC', '#2F8A88'), turn)
        for x, y, r in ((122, 93, 6), (171, 93.6, 5)):
            cut(smooth((x - r, y + 2), (x - r * .5, y - 2.6), (x + r * .4, y - 3), (x + r, y + 2)), ('#7A5A66', '#48344A'), .9, .24)


def drone(digs):
    """It has found something, or it needs oil."""
    line('M-5,-16L-9,-22M5,-16L9,-22', '#55648E', .8)
    for x in -9, 9: flat(circle(x, -22.4, 7, .8), FOG, .7)
    cut(box(-8, -17, 16, 14, 5), GOLD, 2, .36)
    cut(circle(2, -10.4, 4.8), STEEL, .7, .26)
    flat(circle(2, -10.4, 3.4), '#9CE6CF')
    flat(circle(3 if not digs else .8, -10, 1.3), DARK)
    for x in -4, 4: pipe(f'M{x},-3.4L{x * 1.4},0', IRON, 1.2)
    with at(-8, -8, turn=-38 if digs else 16):
        pipe('M0,-8V8', OAK, 1.1)
        cut('M-2.6,8H2.6Q3,13 0,15Q-3,13 -2.6,8Z', STEEL, .5, .22)
    if not digs: line('M-4,3.4H4M-3,5.2H3', FOG, .5, .6)
