"""Planets of Hush: one says nothing, the other says it in small print."""
from planet import *

CALM, PEBBLE = ('#A49CC8', '#4E4A7C'), ('#6E6A94', '#34335A')
LEAFLET = ('#D8D0C4', '#8E8698')


def cairn(sizes=(7, 5, 3.4)):
    """Stones that somebody had time to put on each other."""
    y = 1
    for i, r in enumerate(sizes):
        cut(circle((-1) ** i * .6, y - r * .56, r, r * .6), (PEBBLE, STONE, ('#8A86AE', '#44426E'))[i % 3], 1, .4)
        y -= r * 1.1


def bubble(words=0, size=1.0):
    """What somebody says."""
    with at(0, 0, size):
        shape = 'M-6,-11H6Q9,-11 9,-8V-3Q9,0 6,0H1L-2,3.4L-2.4,0H-6Q-9,0 -9,-3V-8Q-9,-11 -6,-11Z'
        cut(shape, ('#DCD6EA', '#9690BC'), .6, .3)
        for x in ((), (0,), (-4, 0, 4))[words]: flat(circle(x, -5.4, 1.3), '#3A3668')


@planet
def still_room(planet):
    """A meeting. One of them has just said something, and the others cannot believe it."""
    dice = planet.dice
    with planet.edge:
        for degrees, sizes in ((0, (14, 11, 8, 5.6, 3.6)), (52, (8, 6)), (118, (10, 7, 5)), (190, (9, 6.4, 4)), (248, (7,)), (300, (11, 8, 5, 3))):
            with on(degrees, 100): cairn(sizes)
        for degrees, flip in ((30, False), (86, True), (156, False), (222, True), (272, False), (334, True)):
            with on(degrees, 100.6): somebody(GRAY, 16, flip)
        with on(69, 100):               # one tree, without a bird
            pipe('M0,2Q-2,-12 2,-24', WOOD, 2)
            pipe('M.4,-14L9,-22M0,-17L-8,-25M1.6,-22L6,-31', WOOD, 1)
    with planet.inside:
        cut(ring(100, .4, 12), CALM, 3, .8)
        for r in (96, 92.6): line(ring(r, .5, 12), '#7C76A8', .7)
        opening(88, '#4A4670', .5, 10, rim='#C3BCE0')
        minerals(81, 9, dice, 10, .9)
        gases(81, 9, dice, 30, .9)
        room = opening(74, '#342F54', 0, 12, depth=3, rim='#8E86E0', rule=1)
        with inside(room):
            pool(86, 'iris', 1.2)
            for i in range(12): line(f'M{spot_at(i * 30, 36)[0]},{spot_at(i * 30, 36)[1]}L{spot_at(i * 30, 76)[0]},{spot_at(i * 30, 76)[1]}',
                    '#453F6C', 1.2)
            line(ring(66), '#453F6C', 1)
        lamp(0, 0, 'iris', 1, 130)
        speaker = 3
        for i in range(9):
            turn = (i - speaker) % 9
            with on(i * 40, 36):
                cut(box(-6, -3.4, 12, 4.6, 2), (PLUM, NAVY)[i % 2], .7, .4)
                with at(0, -2.6): somebody(GRAY.replace('SleepyEyes', 'RoundEyes') if i != speaker else GRAY, 17, 0 < turn < 5)
            with on(i * 40 + 4, 60): bubble(1 if i == speaker else 0, .9)
        cut(ring(36), ('#5B557F', '#2E2B4E'), 1.6, .6)
        for r in (33.6, 31): line(ring(r), '#8A84B4', .5, .7)
        pond = opening(28, '#232A54', 0, 12, depth=2, rim='#A49CD6', rule=1)
        with inside(pond):
            halo(-6, -6, 30, 'iris', .7)
            flat(circle(-6, -5, 8), '#D9D0FB')
            flat(circle(-3, -7, 7), '#232A54')
            for r, k in ((5, .9), (9, .6), (14, .35)): line(circle(9, 9, r, r * .8), '#BDB2F2', .7, k)
            flat(circle(9, 9, 1), PAPER)
    with planet.side:
        sand = ball('#B6AFD4', '#5C578C', .2)
        with inside(sand):
            for y in range(-100, 106, 9): line(f'M-104,{y}H104', '#9690BC', 2)
            stones = (-36, -22, 20, 15), (34, 30, 26, 19), (-22, 48, 11, 8), (44, -42, 13, 10), (10, -66, 7, 5)
            for x, y, w, h in stones:
                for k in range(5, 0, -1):
                    path = smooth(*((x + (w + k * 6.4) * math.cos(a * math.pi / 4), y + (h + k * 6.4) * math.sin(a * math.pi / 4)) for a in range(8)))
                    flat(path, '#B6AFD4')
                    line(path, '#9690BC', 2)
            for x, y, w, h in stones:
                stone = smooth((x - w, y + h * .2), (x - w * .6, y - h * .8), (x + w * .2, y - h), (x + w, y - h * .2), (x + w * .7, y + h * .7),
                    (x - w * .4, y + h * .9))
                with at(1.6, 3): flat(stone, '#4E4A7C', .7)
                cut(stone, PEBBLE, 3, .6)
            with at(62, 62, 1.2, 24):       # the rake leans nowhere
                pipe('M0,0V-44', WOOD, 2)
                pipe('M-9,0H9', WOOD, 2)
                for x in (-8, -4, 0, 4, 8): line(f'M{x},0V5', WOOD[0], 1.4)


# ---------------------------------------------------------------------------------------------------- small print

def print_lines(r, lines, dice, step=2.6, colour='#8E8698'):
    """Words that are too small to read."""
    for i in range(lines):
        at_, r_ = dice.uniform(0, 8), r - i * step
        while at_ < 352:
            length = dice.uniform(3, 12) * 60 / r_
            line(curve(at_, min(356, at_ + length), r_), colour, .75, .9)
            at_ += length + 100 / r_


def asterisk(r, colour=RED[0]):
    for turn in (0, 60, 120):
        with at(0, 0, turn=turn): line(f'M0,{-r}V{r}', colour, r * .3)


@planet
def footnote(planet):
    """It has a footnote, which has a footnote."""
    dice = planet.dice
    with planet.edge:
        with on(-20, 100, 2): house(8, 7, PLASTER, TILES, 1)
        with on(36, 99):                # for visitors
            pipe('M0,3V-15', BRASS, 3.4)
            line(circle(0, -29, 14), BRASS[1], 4)
            line(circle(0, -29, 14), BRASS[0], 2.6)
            flat(circle(0, -29, 12.6), '#A9DDE6', .22)
            line('M-8,-33A9,9 0 0 1 -2,-38', '#FFFFFF', 1.2, .8)
        with on(96, 100, 1.2): somebody('Spectacles SilverBun ChartCoat 174 192', 14, True)
        for degrees, height in ((-46, 10), (150, 12), (222, 9), (270, 13)):
            with on(degrees, 100): tree(height)
        with on(190, 100, 1.4): lighthouse(12)
    with planet.inside:
        cut(ring(100, .3, 20), LEAFLET, 3, .8)
        print_lines(96, 4, dice)
        opening(86, '#5A5468', .4, 12, rim='#E8E0D4')
        minerals(80, 16, dice, 0, .9)
        gases(80, 2, dice, 50, .8)
        room = opening(73, '#4A3440', 0, 12, depth=2.8, rim='#C48A3A', rule=1)
        with inside(room): pool(84, 'lamp', 1.3)
        lamp(0, 0, 'lamp', 1, 130)
        for i in range(20):             # notes, pinned to the wall
            if i % 5 != 2:
                with on(i * 18, 63 + i * 7 % 5), at(0, 0, turn=(i * 13) % 17 - 8):
                    cut(box(-4, -5, 8, 10, .3), PAGE, .6, .3)
                    for y in (-2.6, -.8, 1, 2.8): line(f'M-2.6,{y}H{1 + (i + y) % 2}', '#A09AA8', .6)
                    flat(circle(0, -4, .8), RED[0])
        for degrees in (36, 126, 216, 306):
            with on(degrees, 44): lantern(0, -19, cord=10, reach=18)
        # the footnote
        for degrees, width, height in ((-24, 7, 6), (124, 6, 5), (214, 6, 6)):
            with on(degrees, 37.6): house(width, height, PLASTER, TILES, 1)
        for degrees in (-6, 152, 236):
            with on(degrees, 37.6): tree(6)
        with on(34, 37.6):
            somebody('BareHead GreatMoustache ChartCoat PressedTrousers RoundEyes 172', 18, False, 14)
            line(circle(10.6, -5, 4), BRASS[0], 1)
            flat(circle(10.6, -5, 3.6), '#A9DDE6', .3)
            pipe('M6,-7.4L8,-6.4', BRASS, 1)
        with on(94, 37.6): somebody('SilverBun WardCoat Spectacles', 15, True)
        cut(ring(38, .3, 12), LEAFLET, 2, .7)
        print_lines(35.6, 3, dice, 2.2)
        inner = opening(27.6, '#4A3440', 0, 12, depth=1.6, rim='#C48A3A', rule=.7)
        with inside(inner): pool(32, 'lamp', 1)
        with on(-24, 13, .9): house(4, 3.4, PLASTER, TILES, 1)
        with on(40, 13): somebody(CAT, 9)
        with on(180, 13): tree(4)
        cut(ring(13.4, .2, 9), LEAFLET, 1.2, .5)
        print_lines(11.6, 2, dice, 1.6)
        flat(ring(7.4), '#4A3440')
        halo(0, 0, 10, 'lamp', .8)
        asterisk(2.6)
    with planet.side:
        paper = ball('#C9C2BC', '#6A6480', .3)
        with inside(paper):
            flat(circle(-20, -18, 88), '#D8D2CA', .8)
            for i, y in enumerate(range(-82, 90, 11)):
                half, x = math.sqrt(max(0, 88 ** 2 - y * y)), 0
                x = -half
                while x < half - 6:
                    length = dice.uniform(8, 26)
                    if not (abs(y + 16) < 34 and abs(x + length / 2) < 42): line(f'M{x:.1f},{y}H{min(half, x + length):.1f}', '#9A94A6', 2.6)
                    x += length + 7
            with at(0, -16):
                with at(1.4, 2.4): asterisk(25, '#6A3040')
                asterisk(25, '#C9503E')
            line('M-62,40H-6', '#C9503E', 2)
