"""The cellar of the Copper Kettle: something chews."""
from stage import *


@stage
def flour_cellar(lit):
    fade(WHOLE, (0, '#1E1A30'), (1, '#33263C'))
    bricks(-2, 8, 244, 78, '#4A3648', 5)
    if lit: lamplight(150, 30, 130, strength=.9, wall='#3A2838')
    lamp(*((150, 30, 'lamp', 1, 120) if lit else (84, 24, 'lamp', .7, 150)))
    with sheet(.5, .8, 4, .6): vault()
    if not lit: eyes_in_the_dark()
    with sheet(0, .6, 2, .4):
        cut('M-4,86H244V112H-4Z', ('#5A4250', '#33263A'), 1, .3)
        for x in range(0, 244, 17): line(f'M{x},86.4L{x - 8},103', '#33263A', .4)
    with sheet(.4, .7, 2.4, .5): stores()
    if lit:
        with sheet(.2, .4, 1, .3): hanging(150, 30)
        halo(150, 30, 34, strength=.8)
    with sheet(.4, .7, 2, .5): the_last_one() if lit else bitten()


def vault():
    """Two arches. The bread is upstairs."""
    hole = 'M96,88V44Q98,20 122,20T148,44V88ZM158,88V44Q160,20 184,20T210,44V88Z'
    d = f'M-6,-4H246V88H-6Z{hole}'
    add(f'<path d="{placed(d)}" fill="#6A4C58" fill-rule="evenodd"/>')
    for edge in ('M96,88V44Q98,20 122,20T148,44V88', 'M158,88V44Q160,20 184,20T210,44V88'):
        line(edge, '#3C2A3E', 2.6)
        line(edge, '#9A7068', .5)
    for y in range(12, 88, 9): line(f'M14,{y}H92M214,{y}H244', '#543C4C', .34)


def eyes_in_the_dark():
    """They were mice last week."""
    for x, y, s in ((112, 60, 1), (124, 70, 1.3), (136, 55, .8), (172, 64, 1.2), (186, 52, .9), (197, 69, 1.4), (180, 74, .8)):
        for side in -1.5, 1.5: flat(circle(x + side * s, y, .9 * s, 1.1 * s), '#FBC765'), flat(circle(x + side * s + .1, y, .36 * s), DARK)


def flour(width, height, turn=0):
    with at(0, 0, turn=turn):
        sack(width, height, ('#E2D3B8', '#9C8A7E'))
        flat(circle(0, -height * .42, width * .2), '#B58A5A', .6)


def stores():
    for x, y, w, h in ((104, 89, 15, 17), (118, 88, 14, 15), (186, 89, 15, 17), (201, 88.6, 14, 16), (111, 75, 14, 14), (194, 74, 14, 14)):
        with at(x, y): flour(w, h)
    with at(219, 94): barrel(15, 19)
    with at(92, 95): crate(13, 10)


def hanging(x, y):
    line(f'M{x},0V{y - 4}', '#141A2C', .8)
    cut(f'M{x - 1.4},{y - 5}H{x + 1.4}L{x + 5},{y - 1}H{x - 5}Z', COPPER, .6, .24)
    flat(circle(x, y + .6, 2.6), '#FFEFC4')


def bitten():
    """The good flour."""
    with inside('M130,70H160l-3,4l1.6,2.6l-3.2,1.8l2.2,2.8l-2.6,2.6l3.2,1.8l-1,3.2l4,.6l2,3l4,6H130Z'), at(150, 98): flour(24, 26)
    flat('M146,99Q158,93 172,99Q176,101 168,101H150Z', '#E2D3B8')
    for x, y in ((176, 98), (181, 99.6), (140, 100), (135, 99)): flat(circle(x, y, .7, .4), '#E2D3B8')


def the_last_one():
    """Very small, and sorry. It still has some on its nose."""
    with at(150, 99): flour(26, 24)
    with at(150, 76.4):
        fur = '#A98AB0', '#5E4A74'
        pipe('M5,-1Q13,0 12,-6T17,-9', fur, 1)
        cut('M-7,0C-9,-7 -6,-13 0,-13C6,-13 9,-7 7,0Q0,1.6 -7,0Z', fur, 1.6, .34)
        for side in -1, 1: cut(circle(side * 6, -13.6, 3.4), fur, .7, .26), flat(circle(side * 6, -13.4, 1.9), '#E9B7AE')
        for x in -2.6, 2.6: flat(circle(x, -8.2, 1.7, 2), PAPER), flat(circle(x, -7.6, 1, 1.2), DARK), flat(circle(x - .4, -8.2, .36), PAPER)
        line('M-4.6,-11.4l2.6,-.9M4.6,-11.4l-2.6,-.9', '#5E4A74', .5)
        flat(circle(0, -5.2, 1.1, .8), '#E8604C')
        line('M-1.4,-3q1.4,-1 2.8,0', DARK, .4)
        for x, y, r in ((1.4, -5.6, .8), (-1.8, -4.6, .6), (3, -4.4, .6)): flat(circle(x, y, r), PAPER)
        for side in -1, 1: cut(circle(side * 2.4, -.6, 1.5, 1.1), fur, .4, .2)
