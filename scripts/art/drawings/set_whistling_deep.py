"""Whistling Deep: old pipes drift in the dark and play when a ship goes by."""
from stage import *

PIPES = ((103, 56, 6, -7), (117, 42, 7, -4), (133, 30, 8.4, -2), (152, 18, 10.4, 0), (172, 30, 8.4, 3), (188, 43, 7, 5), (202, 57, 6, 8))


@stage
def whistling_deep(lit):
    night_sky(17, '#0B1226', '#1D3350', 60)
    if lit: lamplight(152, 40, 140, 'glass', .95, '#132038')
    for x, y, r in ((40, 70, 30), (206, 22, 26), (110, 20, 18)): steam((x, y, r), colour='#3F6A8A', opacity=.14)
    lamp(*((152, 34, 'glass', 1, 110) if lit else (84, 24, 'lamp', .6, 150)))
    with sheet(.5, 1, 3, .5):
        for pipe_ in PIPES: organ_pipe(*pipe_, lit)
    with sheet(.4, .8, 2.6, .5): ring()
    if lit: music()
    with sheet(.3, .6, 2, .4), at(120 if lit else 104, 92, .8): passing_ship()


def organ_pipe(x, top, width, turn, lit):
    """Long, with a mouth. Something lives off the echo."""
    foot = 78 + 10 * (1 - ((x - 152) / 60) ** 2)
    long = foot - top
    with at(x, foot, turn=turn):
        cut(f'M{-width / 2},0V{-long}Q0,{-long - 3} {width / 2},{-long}V0L0,7Z', ('#8A7A62', '#443F4C'), width * .2, .34)
        flat(circle(0, -long, width / 2 - .4, 1.3), '#2A2638')
        for y in (-long + 6, -10): cut(box(-width / 2 - .5, y, width + 1, 2, .5), BRASS, .4, .2)
        cut(f'M{-width * .3},-18Q0,-28 {width * .3},-18V-15H{-width * .3}Z', ('#2A2638', '#171526'), .4, .2)
        if lit: glow(f'M{-width * .24},-17.6Q0,-26 {width * .24},-17.6V-15.8H{-width * .24}Z', '#9CE6CF')
        for i in range(int((long - 34) // 13)): line(f'M{-width * .36},{-30 - i * 13}l{width * .3},2', '#5C5660', .4)


def ring():
    """Whatever held the organ once still holds it."""
    band = 'M90,80Q152,100 214,80V86Q152,106 90,86Z'
    cut(band, ('#6A5446', '#37303E'), 1.4, .36)
    for t in range(9):
        x = 96 + t * 14
        flat(circle(x, 83.4 + 9.6 * (1 - ((x - 152) / 62) ** 2), 1), '#C48A3A')


def note(size, double=False):
    with at(0, 0, size):
        for x in (0, 6) if double else (0,):
            flat(smooth((x - 2.2, .5), (x - .6, -1.2), (x + 1.6, -.8), (x + 1.4, .9), (x - .6, 1.6)), '#F2FFF4')
            line(f'M{x + 1.5},-.4V-8.6', '#F2FFF4', .7)
        if double: flat('M1.2,-9H7.9V-7H1.2Z', '#F2FFF4')
        else: line('M1.5,-8.6q3,1.4 2.4,4.4', '#F2FFF4', .8)


def music():
    """The fourth note."""
    for x, y, size, turn, double in ((108, 36, 1.1, -14, False), (126, 18, .9, 8, True), (172, 14, 1.2, -6, False),
                                     (196, 28, 1.1, 14, True), (212, 42, .8, -8, False), (98, 20, .7, 10, False)):
        halo(x, y - 3, 9, 'glass', .6)
        with at(x, y, turn=turn): note(size, double)


def passing_ship():
    cut('M-11,-3.4H12L15,-6.4C15,0 10,3.4 1,3.4C-6,3.4 -10,1 -11,-3.4Z', NAVY, 1, .28)
    cut(box(-5, -9, 9, 5.8, .6), ('#4A5A80', '#26324F'), .6, .2)
    pipe('M8,-4V-12', WOOD, .7)
    halo(8, -13, 9, strength=.8)
    flat(circle(8, -13, 1.1), '#FFEFC4')
    for a in -6, -1, 4, 9: flat(circle(a, -.6, .9), '#FBC765')
    for a in -2.6, 1.4: flat(box(a - 1, -7.6, 2, 2.4, .3), '#FBC765')
