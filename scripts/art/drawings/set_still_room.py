"""The Still Room of the Gray. Under the glass is a word that nobody dares to say."""
from stage import *

ROBE, GLASSY = ('#7A5A86', '#43345C'), '#9CC3D6'


@stage
def still_room(lit):
    fade(WHOLE, (0, '#12152C'), (.7, '#232645'), (1, '#2C2C50'))
    if lit: lamplight(148, 46, 150, 'iris', .95, '#1B1D3A')
    lamp(*((148, 48, 'iris', 1, 110) if lit else (84, 24, 'lamp', .6, 150)))
    with sheet(.4, .6, 3, .5): hall()
    with sheet(.3, .6, 2, .5): wrapped_bell()
    if lit: rings()
    with sheet(0, .6, 2, .4):
        cut('M-4,88H244V112H-4Z', ('#34345A', '#1F2040'), 1, .3)
        line('M-4,92.4H244M-4,99H244', '#1F2040', .3, .8)
    with sheet(.3, .6, 2, .45): listeners(lit, ((108, 90, .96, 1), (119.6, 89.4, .9, 1), (178, 89.4, .9, -1), (189, 90, 1, -1), (201, 89.6, .92, -1)))
    with sheet(.4, .8, 2.6, .5): pedestal()
    (spoken if lit else kept)()
    with sheet(.3, .6, 2, .45): listeners(lit, ((124, 99, 1.2, 1), (173, 99.4, 1.24, -1)))


def hall():
    """Niches for silence of different lengths."""
    for x in range(28, 240, 30):
        arch = f'M{x - 11},90V44Q{x - 11},26 {x},18Q{x + 11},26 {x + 11},44V90Z'
        cut(f'M{x - 14},92V43Q{x - 14},22 {x},13Q{x + 14},22 {x + 14},43V92Z', ('#3A3A62', '#232446'), 1.2, .3)
        flat(arch, '#14162E')
        line(f'M{x - 11},68H{x + 11}M{x - 11},50H{x + 11}', '#3A3A62', .7)
        for i, (a, y) in enumerate(((-6, 68), (0, 68), (6, 68), (-5, 50), (4, 50))):
            tall = 5 + (x + i * 7) % 5
            flat(box(x + a - 1.7, y - tall, 3.4, tall - .4, 1.2), ('#4A4A78', '#43506E', '#564A70')[(x + i) % 3])
            flat(box(x + a - .9, y - tall - 1.2, 1.8, 1.6, .3), '#74503F')


def wrapped_bell():
    """The loudest thing they own wears a blanket."""
    pipe('M206,-2V14', STEEL, .8)
    with at(206, 30):
        cut('M-13,12C-10,6 -11,-8 -5,-14Q0,-17 5,-14C11,-8 10,6 13,12Q0,16 -13,12Z', ('#8A6A8E', '#4C3B62'), 2.4, .34)
        line('M-9.6,-2Q0,1.6 9.6,-2', '#D9A044', 1.1)
        line('M-1,0q-5,-5 -6,0t6,0M1,0q5,-5 6,0t-6,0M-.6,.6L-3,6M.6,.6L3.4,5.6', '#D9A044', .8)
        for x, y in (-5, -8), (4, -9), (-7, 7), (1, 8), (8, 6): flat(circle(x, y, .8), '#B89ABA')


def pedestal():
    cut(box(137, 82, 22, 14, .6), ('#5A5A8C', '#333460'), 1.8, .34)
    cut(box(134, 79, 28, 4, .8), ('#6C6CA0', '#3C3D6C'), .8, .3)
    cut(box(133, 95, 30, 4, .8), ('#6C6CA0', '#3C3D6C'), .8, .3)
    flat(box(142, 86.4, 12, 4.4, .4), BRASS[0])
    line('M144.6,88.6H151.4', BRASS[1], .6, dash='1.6 1')


def bubble(size, colour, edge):
    """What is said has a tail that points to whoever said it."""
    with at(0, 0, size):
        cut('M-9,-7Q-9,-11 -5,-11H6Q10,-11 10,-7V0Q10,4 6,4H1L-5,9.6L-4,4H-5Q-9,4 -9,0Z', (colour, edge), 1.1, .36)


def kept():
    """It has been quiet since it was put there. Nobody trusts that."""
    halo(148, 68, 24, 'iris', .7)
    with sheet(dark=0):
        with at(148, 70):
            bubble(.62, '#BDB2F2', '#5F56A8')
            with at(.4, -2.2): flat(star(9, 3.4, 1.9), '#F4B740')
        line('M141.6,71.8L154.6,62.6M141.8,63L154.6,71.4', RED[0], .8)
    glass = 'M138.6,79V61C138.6,50 157.4,50 157.4,61V79Z'
    flat(glass, GLASSY, .14)
    line(glass, GLASSY, .5, .8)
    line('M141.4,75V62Q141.4,57 145,54.8', PAPER, .8, .6)
    flat(circle(148, 51.4, 1.6), GLASSY, .9)


def spoken():
    """Out, and larger than it looked."""
    with sheet(.3, .5, 2, .3):
        lamp(120, -40, 'iris', .9, 200)
        with at(148, 44):
            bubble(2.5, '#F3EEFF', '#A79FE6')
            with at(1.4, -8.6):
                cut(star(11, 14.6, 8.2, .1), GOLD, 1.4, .36)
                flat(star(11, 7.4, 4.2, .1), '#FFF3CF')
    with sheet(.3, .5, 1.4, .4), at(169.4, 84, turn=64):
        glass = 'M-9.4,9V-8C-9.4,-19 9.4,-19 9.4,-8V9Z'
        flat(glass, GLASSY, .2)
        line(glass, GLASSY, .5, .9)


def rings():
    """Sound, in a room that had never met any."""
    for r, opacity in ((44, .34), (60, .24), (78, .17), (98, .11)): line(circle(148, 42, r), '#BDB2F2', 1, opacity)


def listeners(lit, places):
    for i, (x, y, size, look) in enumerate(places):
        with at(x, y, size, turn=look * -9 if lit else 0): somebody(ROBE, 'gray', None, look, 'wide' if lit else ('shut', 'open')[i % 2], 40 if lit else 0)
