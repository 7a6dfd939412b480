"""Planets of Gull Rock: one has nine thousand gulls, the other their feathers."""
from planet import *

CLIFF, NEST, DOWN = ('#6A7694', '#333E60'), ('#A8825A', '#5E4638'), ('#E9EDF4', '#9AA8C6')


def flying(size=1.0, colour='#DCE3F0'):
    s = size
    line(f'M{-6 * s},{-2 * s}Q{-2.4 * s},{-5 * s} 0,0Q{2.4 * s},{-5 * s} {6 * s},{-2 * s}', colour, 1.5 * s)


def nest(dice, kind=0):
    """With eggs, or with somebody in it."""
    if kind == 1:
        with at(0, -2.4, .9, flip=dice.random() < .5): gull()
    elif kind == 2:
        for x in (-2.6, 0, 2.6):
            cut(circle(x, -4.6, 1.7), ('#D9C9A8', '#9A8470'), .4, .3)
            flat(poly((x - .6, -5.6), (x, -7.4), (x + .7, -5.6)), '#E8933A')
            flat(circle(x - .6, -4.8, .35) + circle(x + .6, -4.8, .35), DARK)
    else:
        for x in (-2, .4, 2.6): cut(circle(x, -2.9, 1.3, 1.7), ('#CFE0E0', '#8AA0AC'), .4, .3)
    cut('M-5.4,-2.6Q0,-1 5.4,-2.6L3.8,1H-3.8Z', NEST, .7, .35)
    for x in (-4, -1, 2): line(f'M{x},-1.8l2.4,1.8', NEST[1], .4)


@planet
def the_rock(planet):
    """Somebody counts them. In the middle is the ground, or there was."""
    dice = planet.dice
    with planet.edge:
        with on(0, 99, 1.9): lighthouse(22)
        for degrees in (-16, 15):
            with on(degrees, 100, 1.2): house(8, 7, PLASTER, TILES, 1)
        for i in range(34):
            degrees = 24 + i * 9.4 + dice.uniform(-2.4, 2.4)
            if degrees < 338:
                with on(degrees, 100.5, dice.uniform(.9, 1.4), dice.random() < .5): gull()
        for _ in range(26):
            degrees, r = dice.uniform(20, 340), dice.uniform(116, 142)
            with on(degrees, r): flying(dice.uniform(.5, 1.1))
    with planet.inside:
        cut(ring(100, 1.2, 15), CLIFF, 3, .8)
        for i in range(26):
            with on(i * 13.85 + 4, 93 + i * 5 % 4, .55, i % 2): gull()
        opening(87, '#434E70', 1, 13, rim='#A4AEC4')
        minerals(82, 16, dice, 4, .9)
        gases(82, 2, dice, 50, .8)
        wall = opening(75, '#39415F', .6, 11, depth=2.8, rim='#7C8CB8')
        with inside(wall): pool(88, 'lamp', 1.2)
        lamp(0, 0, 'lamp', .9, 140)
        for i in range(15):             # ledges with nests
            cut(slice_(i * 24 - 9.4, i * 24 + 9.4, 54.4, 57.4), CLIFF, .8, .5)
            with on(i * 24, 57.4, 1.6): nest(dice, i * 2 % 3)
        for i in range(7):
            with on(i * 51 + 20, 46 + i % 3 * 2): flying(.8, '#C9D2E4')
        for degrees, who, flip in ((42, 'Oilskin FullBeard PeakedCap Spectacles 172 194', False),
                (172, 'DeckJumper SeaBraid DentedSaucepan 176', True), (272, CAT, False)):
            with on(degrees, 34): somebody(who, 19, flip)
        with on(58, 34):                # the count
            cut(box(-6, -17, 12, 14, .6), ('#2E3A4E', '#18202E'), .6, .4)
            for row in range(3):
                for k in range(2):
                    for i in range(4): line(f'M{-4.6 + k * 5 + i * .9},{-15 + row * 4}v2.6', PAPER, .4)
                    line(f'M{-5 + k * 5},{-12.6 + row * 4}l4,-2.2', PAPER, .4)
            line('M-4,-3L-5,0M4,-3L5,0', WOOD[0], .8)
        floor(34, OAK, 26, 3.4)
        case = opening(30, '#2E2238', 0, 12, depth=2, rim='#C48A3A')
        with inside(case): pool(34, 'lamp', 1)
        # the ground, in its frame
        cut(box(-21, -16, 42, 32, 1.6), BRASS, 1.6, .8)
        flat(box(-18, -13, 36, 26, .6), '#3A2844')
        glow(box(-18, -13, 36, 26, .6), '#FBC765', .3)
        cut('M-13,10Q-12,3 -4,3Q4,1 8,4Q13,5 13,10Z', ('#8A6450', '#4E3638'), 1, .4)
        flat('M-12.4,6Q-8,2.4 -3,3Q4,1 8,4Q11,4.6 12.4,7Q4,5 -2,6T-12.4,6Z', TURF[0])
        with at(-9, 4): leaves(5, 3, TURF)
        with at(1, 3, 1.7): gull()
    with planet.side:
        rock = ball(*CLIFF, 1.2, 15)
        with inside(rock):
            for _ in range(14):
                x, y = dice.uniform(-90, 90), dice.uniform(-90, 90)
                flat(poly(*((x + dice.uniform(14, 34) * math.cos(a), y + dice.uniform(12, 26) * math.sin(a)) for a in (0, 1.3, 2.4, 3.8, 5))),
                    dice.choice(('#7C89A8', '#56618A', '#4A5678')), .6)
            for row in range(17):       # there may be ground below them
                for i in range(15):
                    with at(-98 + i * 14 + row % 2 * 7 + dice.uniform(-3, 3), -88 + row * 12 + dice.uniform(-2, 2), dice.uniform(1.3, 1.7),
                            flip=dice.random() < .5): far_gull(row)


def far_gull(row):
    """One of very many."""
    flat('M-4.4,0Q-4.2,-3.4 -.8,-4.2Q1.4,-6 2.8,-4.6Q3.8,-3.4 2.8,-2Q2.6,-.2 .6,.6Z', '#8E8496')
    flat('M-4.4,-.4Q-4.2,-3.8 -.8,-4.6Q1.4,-6.4 2.8,-5Q3.8,-3.8 2.8,-2.4Q2.6,-.6 .6,0Z', ('#DCD2C4', '#E9E2D6', '#CFC6BE')[row % 3])
    flat('M-5.8,-1.4Q-2.8,-4.2 .6,-3Q.8,-1 -2.4,-.6Z', '#7C89A8')
    flat('M3.1,-4.3L5,-3.5L3.1,-3Z', '#C48A3A')


# ---------------------------------------------------------------------------------------------------- do not ask

def feather(length, material=DOWN):
    """Lies with its quill at 0,0."""
    h = length
    cut(f'M0,0C{-h * .3},{-h * .3} {-h * .2},{-h * .84} 0,{-h}C{h * .26},{-h * .8} {h * .22},{-h * .3} 0,0Z', material, h * .06, .4)
    line(f'M0,{h * .14}V{-h * .86}', '#8FA0C0', h * .035)
    for k in (.4, .6): line(f'M0,{-h * k}l{h * .13},{-h * .12}', '#8FA0C0', h * .025, .8)


def plucked():
    """A gull without anything, 12 high, in a blanket or a jumper."""
    for x in (-1.4, 1.4): line(f'M{x},0V-3', '#E8933A', .7)
    cut('M-4,-2.6Q-5,-8 -1,-9Q0,-13.6 2.6,-13.4Q5,-13 4.4,-10.4Q3.6,-9 3.8,-6Q3.4,-2 -1,-2Z', ('#E8B8A4', '#A87270'), .8, .4)
    flat(poly((4.2, -12.2), (7.6, -11), (4.2, -10.4)), '#E8933A')
    flat(circle(2.8, -11.6, .55), DARK)
    for x, y in ((-2, -6), (0, -4), (1.4, -7)): line(f'M{x},{y}l.6,.4', '#A87270', .35)


def jumper(material):
    cut('M-4.4,-2.2Q-5.2,-7.6 -1.2,-9L3.6,-8.6Q4.4,-5 3.4,-2Z', material, .8, .4)
    line('M-4.6,-5Q0,-3.6 4,-5M-4,-7.2Q0,-6 3.8,-7', PAPER, .8, .75)


@planet
def feather_sea(planet):
    """They knit. It will take a while."""
    dice = planet.dice
    with planet.edge:
        for i in range(40):
            with on(i * 9 + dice.uniform(-3, 3), 98, flip=i % 2), at(0, 0, turn=dice.uniform(-30, 30)): feather(dice.uniform(13, 24))
        for degrees, length in ((-24, 17), (48, 14), (140, 16), (238, 14)):
            with on(degrees, 107): boat(length, BLUE)
        with on(92, 106, 1.3): somebody('Oilskin WoolCap LongNose 175 191', 15)
        with on(93, 106, 1.3), at(7, -5, turn=32): feather(9)
    with planet.inside:
        cut(ring(100, 1.4, 24), DOWN, 3, .8)
        ticking = opening(91, '#C9CEDB', .8, 16, rim='#FFFFFF')
        with inside(ticking):
            for i in range(45): flat(slice_(i * 8, i * 8 + 3, 76, 92), '#5B76A8', .85)
        stuffing = opening(80, '#AEB9D2', 1, 13, depth=2.6, rim='#F4F8FF')
        with inside(stuffing):
            for i in range(90):
                with on(dice.uniform(0, 360), dice.uniform(50, 80)), at(0, 0, turn=dice.uniform(0, 360)): feather(dice.uniform(8, 14),
                        (DOWN, ('#D3DAE8', '#8592B4'))[i % 2])
            gases(72, 16, dice, 4, .9)
            minerals(72, 2, dice, 60, .8)
        room = opening(55, '#6A4448', .5, 12, depth=2.6, rim='#C48A3A', rule=1.2)
        with inside(room):
            pool(62, 'coral', 1.6)
            for i in range(24): line(f'M{spot_at(i * 15, 20)[0]},{spot_at(i * 15, 20)[1]}L{spot_at(i * 15, 58)[0]},{spot_at(i * 15, 58)[1]}',
                    '#543238', .6)
        lamp(0, 0, 'coral', 1, 90)
        wool = RED, TEAL, ('#D9A441', '#8A5B36'), LILAC, GREEN, BLUE
        for i in range(9):
            with on(i * 40 + 6, 23, 1.55, i % 3 == 1):
                plucked()
                if i % 3 != 2: jumper(wool[i % 6])
                if i % 3 == 2:          # knits
                    with at(5, -4):
                        cut(box(-2, -1, 5, 5, .6), wool[(i + 1) % 6], .5, .3)
                        line('M-3,1L3,-3M4,1L-1,-3.4', SILVER[0], .6)
                        line('M2,4Q6,5 5,8', wool[(i + 1) % 6][0], .6)
        for degrees, i in ((28, 0), (108, 1), (148, 3), (226, 2), (268, 4), (346, 5)):
            with on(degrees, 23):
                cut(circle(0, -2.4, 2.6), wool[i], .7, .4)
                line('M-1.6,-3.6Q0,-2 2,-2.6M-2,-2Q0,-.4 1.6,-1', PAPER, .4, .6)
        floor(23, OAK, 18, 4)
        cut(ring(17), IRON, 1.4, .6)    # and keep the stove hot
        for i in range(8):
            with on(i * 45, 11.4): fire(2.8)
        cut(ring(6), IRON, 1, .5)
        halo(0, 0, 28, 'coral', .6)
    with planet.side:
        white = ball(*DOWN, 1.2, 24)
        with inside(white):
            for row, y in enumerate(range(-104, 112, 17)):
                for i in range(-5, 6):
                    with at(i * 24 + row % 2 * 12, y + 20, turn=172 + dice.uniform(-12, 12)):
                        feather(dice.uniform(27, 33), (DOWN, ('#D9DFEC', '#8F9CBC'), ('#F4F6FA', '#A8B4CE'))[(i + row) % 3])
            with at(22, 6, 2): boat(15, BLUE)
            line('M-54,24Q-20,34 6,22M-40,32Q-16,40 8,32', '#8FA0C0', 2, .8)
