"""Farewell: the last beacon. Behind it, the charts end."""
from stage import *

FIRE = 150, 29
BARK = '#6A5044', '#3A2C34'


@stage
def farewell(lit):
    night_sky(33, '#0A0E1F', '#33264A', 46)
    if lit: lamplight(*FIRE, 150, strength=1)
    chart(lit)
    lamp(*((*FIRE, 'lamp', 1, 110) if lit else (84, 24, 'lamp', .7, 150)))
    with sheet(dark=0): waves(84, 2, 14, '#1C2244', '#3D4574', 6)
    if lit: friends()
    with sheet(-.3, 1, 3.4, .5): island(lit)
    with sheet(.4, .8, 2.6, .5): beacon()
    burning() if lit else cold()
    if not lit: wind()
    if lit: lamplight(*FIRE, 64, strength=.55, wall='#4A3A44')
    with sheet(0, -.4, 3, .4): waves(100, 3, 17, '#161B38', '#2D3560', 2)


def chart(lit):
    """Where nobody has been, the sky is still plain paper."""
    for x in range(172, 244, 12): line(f'M{x},6V84', '#6A6A94', .16, .5)
    for y in range(10, 84, 12): line(f'M166,{y}H244', '#6A6A94', .16, .5)
    if lit:      # whoever sees a light lights one
        for x, y, s in ((179, 79, 1), (190, 77.4, .8), (200, 76, .65), (209, 75, .5), (217, 74.2, .4), (224, 73.8, .3)):
            halo(x, y - 3, 9 * s, strength=.9)
            flat(f'M{x - 1.4 * s},84L{x - .7 * s},{y - 1}H{x + .7 * s}L{x + 1.4 * s},84Z', '#1D223F')
            flat(circle(x, y - 2 * s, 1.1 * s), '#FFEFC4')


def island(lit):
    rock = 'M96,106C100,94 110,92 118,86C126,82 138,81.4 150,81.6C166,81 176,85 186,87C198,91 206,96 210,106Z'
    cut(rock, ('#3E4468', '#1D223F'), 2.6, .36)
    with inside(rock):
        for path, colour in (('M94,106L112,90L124,84L120,94L128,104Z', '#4A5078'), ('M172,84L188,88L210,108H178L182,96Z', '#191D38')): flat(path, colour)
    # the last tavern, which has no back door
    with at(181, 88):
        cut(box(-8, -9, 16, 9.4, .3), ('#6A5064', '#3A2C44'), 1, .28)
        cut('M-10,-8.4L-7,-15H7L10,-8.4Z', ('#8A4650', '#4C2A3C'), .9, .26)
        cut(box(3, -18, 2.6, 4, .2), ('#5C4760', '#322A48'), .4, .2)
        cut(box(-6, -6.6, 3.6, 7, 1.6), OAK, .4, .2)
        flat(box(1, -6.4, 4.4, 3.6, .4), '#FBC765')
        line('M3.2,-6.4v3.6M1,-4.6h4.4', '#6A4434', .34)
        halo(3.2, -4.6, 9, strength=.5)
    # a tree that has given in, or stands up again
    bend = 3 if lit else 12
    pipe(f'M119,87C119,80 {119 + bend * .4},76 {119 + bend},72', BARK, 1.1)
    for dx, dy, r in ((0, 0, 4.4), (4, -1.4, 3.6), (-3, 1.4, 3), (6.4, .6, 2.6)):
        cut(circle(119 + bend + dx, 71 + dy, r, r * .72), ('#4C6A54', '#2A4040'), .8, .2)


def beacon():
    tower = f'M139,83L143.4,45H156.6L161,83Z'
    cut(tower, ('#7C7892', '#3E3E5E'), 3.6, .34)
    with inside(tower):
        for i, y in enumerate(range(48, 84, 5)):
            line(f'M136,{y}H164', '#3E3E5E', .34, .8)
            line(''.join(f'M{x + i % 2 * 3.4},{y}v5' for x in range(138, 164, 7)), '#3E3E5E', .34, .8)
        flat('M154,40H166V90H158Z', INK, .24)
    cut(box(146.6, 73, 6.8, 10, 3), ('#5A3B38', '#33222E'), .6, .24)
    cut(box(140.4, 42.4, 19.2, 3.2, .5), ('#5A5A7C', '#30304E'), .7, .3)
    for x in 144, 156: pipe(f'M{x},42.4L{150 + (x - 150) * 1.3},34', IRON, .9)
    line('M141.6,34.2H158.4M142.6,38H157.4', '#55648E', .8)


def logs():
    for a, b in ((143.6, 153), (147, 157), (145, 156)): pipe(f'M{a},{36.4 - (b - a) % 3}L{b},{33.4 + (b - a) % 2}', OAK, 1.8)


def cold():
    """Dry wood, swept every week for nobody."""
    with sheet(.2, .4, 1, .4): logs()


def burning():
    halo(*FIRE, 34, strength=1)
    with sheet(dark=0):
        logs()
        for x, size, high in ((143, 1, 10), (157, 1, 11), (150, 1.3, 17)):
            with at(x, 36.4, size): flame(high)
    for x, y in ((142, 14), (153, 4), (160, 16), (147, 7), (157, 9), (138, 22)): flat(circle(x, y, .5), '#FFD780', .9)


def wind():
    """It comes over the edge, and has been waiting for a match."""
    for y, x, long, bow in ((16, 196, 52, 3), (27, 222, 66, -3), (40, 204, 36, 2.4), (52, 230, 52, 3), (62, 206, 62, -2.6),
                            (22, 128, 28, 2), (58, 132, 26, -2)):
        line(f'M{x},{y}q{-long * .3},{-bow} {-long * .6},0t{-long * .4},{bow * .4}', '#9AA7BF', .5, .42)
    line('M144,27q-9,-4 -15,0q-5,4 -1,6.4q4,1.4 4.4,-2.4', '#9AA7BF', .5, .5)


def friends():
    """They came, and stand in the wind."""
    for x, y, size, tone in ((104, 82, .9, RED), (213, 85, 1.2, TEAL), (229, 83, .9, GOLD)):
        with sheet(.2, .4, 1.4, .4), at(x, y, size):
            pipe('M1,-3V-17', WOOD, .8)
            cut('M2,-4V-17Q10,-13 11,-4.6Z', tone, 1, .26)
            cut('M-11,-3.4H12L15,-6.4C15,0 10,3.4 1,3.4C-6,3.4 -10,1 -11,-3.4Z', NAVY, 1, .28)
            for a in -6, -1, 4, 9: flat(circle(a, -.6, .9), '#FBC765')
