"""Planets of Long Pier: what keeps accounts, and what holds ships."""
from planet import *

LAND = (-66, 58), (104, 150), (186, 238)


def ledger_hall(width=44, height=20):
    """The house that gave the planet its name."""
    for side in (-1, 1):
        x = side * width * .36
        cut(box(x - 7, -height * .82, 14, height, .3), PLASTER, 1.2, .35)
        cut(poly((x - 8, -height * .82), (x, -height * 1.16), (x + 8, -height * .82)), ROOF, 1, .35)
    cut(box(-width * .29, -height, width * .58, height + 2, .3), ('#CDBAA0', '#7C6E76'), 1.4, .35)
    cut(poly((-width * .31, -height), (-width * .24, -height - 7), (width * .24, -height - 7), (width * .31, -height)), ROOF, 1.2, .35)
    cut(box(-4.4, -height - 17, 8.8, 12, .3), PLASTER, 1, .35)
    cut(poly((-5.8, -height - 17), (0, -height - 26), (5.8, -height - 17)), ROOF, .9, .35)
    pipe(f'M0,{-height - 25}V{-height - 33}', STEEL, .5)
    flat(f'M.2,{-height - 33}L7,{-height - 31.4}L.2,{-height - 29}Z', CORAL)
    cut(circle(0, -height - 11.6, 3.1), BRASS, .5, .3)
    flat(circle(0, -height - 11.6, 2.3), '#C9B08E')
    glow(circle(0, -height - 11.6, 2.3), '#FFF3D6', .8)
    line(f'M0,{-height - 11.6}V{-height - 13.2}M0,{-height - 11.6}H1.2', INK, .4)
    for y in (-height + 2.4, -height + 7.4, -height + 12.4):
        for i in range(7): pane(-10.2 + i * 3.4, y, 1.9, 3, (i * 2 + int(y)) % 5 > 0)
        for side in (-1, 1):
            for i in range(3): pane(side * width * .36 - 3.4 + i * 3.4, y + 3, 1.7, 2.4, (i + int(y)) % 3 > 0)
    cut(box(-2, -4.6, 4, 6, 1.8), OAK, .4, .25)


def quay():
    """Everything that stands on Harbour House, from the top to the right."""
    for start, end in LAND: cut(arc(start, end, 97, 103, .5), TURF, 1.2, .5)
    with on(-2, 102.4, 1.05): ledger_hall()
    for degrees, width, height, wall, roof in (
            (19, 9, 9, BRICK, SLATE), (25, 7, 13, PLASTER, ROOF), (30.4, 9, 8, SLATE, ROOF), (46, 8, 10, PLASTER, TILES), (51.4, 7, 7, BRICK, ROOF),
            (-22, 8, 12, SLATE, ROOF), (-27.4, 8, 8, PLASTER, TILES), (-33, 10, 10, BRICK, ROOF), (-52, 8, 8, PLASTER, ROOF), (-57.6, 7, 11, SLATE,
            ROOF),
            (112, 8, 9, PLASTER, ROOF), (118, 9, 7, BRICK, SLATE), (136, 8, 11, SLATE, ROOF), (196, 9, 8, PLASTER, ROOF), (202, 7, 12, BRICK, ROOF),
            (208, 9, 9, SLATE, ROOF), (224, 8, 8, PLASTER, ROOF)):
        with on(degrees, 102.4): house(width, height, wall, roof)
    with on(38, 102.4): crane()
    with on(127, 102.4): crane(17, TEAL)
    with on(-43, 102.2, 1.12): lighthouse()
    with on(216, 102.2): lighthouse(16)
    for degrees, height in ((14.4, 8), (35, 6), (55.4, 7), (-17, 7), (-37.6, 8), (-47.4, 6), (-62, 8), (107.6, 7), (143, 8), (147, 6), (190, 7),
            (231, 8),
            (235, 6)):
        with on(degrees, 102.4): tree(height)
    for start, end in ((58, 66), (-74, -66), (150, 157)): jetty(start, end)
    for degrees, length, sail in ((73, 13, RED), (86, 10, LINEN), (-84, 14, LINEN), (-97, 10, RED), (168, 12, LINEN), (248, 11, TEAL)):
        with on(degrees, 100.6): boat(length, sail)


@planet
def harbour_house(planet):
    """Under the sea lies the rock, under the rock the ledgers, and in the middle burns a lamp for every ship that is out."""
    dice = planet.dice
    with planet.edge: quay()
    with planet.inside:
        sea = ring(100, .7, 26)
        cut(sea, SEA, 3, .7)
        with inside(sea):
            for r, waves, width, strength in ((96, 22, .5, .6), (92.4, 19, .4, .35)): line(ring(r, .8, waves, r), '#5FA3B0', width, strength)
            for degrees, r, flip in ((78, 92, 0), (90, 95, 1), (164, 92.6, 0), (-88, 93, 1), (-102, 91, 0), (250, 94, 0)):
                with on(degrees, r, .5, flip): cut('M5,0Q0,-3 -5,0L-8,-2.4V2.4L-5,0Q0,3 5,0Z', ('#E79A6A', '#8A4A44'), .6, .3)
        for start, end in LAND:      # islands go down to the rock
            ground = arc(start - 1, end + 1, 84, 101.4, .3)
            cut(ground, ('#6E5562', '#3C2F44'), 2, .6)
            line(ground.split('L')[0], TURF[0], 2.2)
        opening(88, '#4A3C56', .9, 17, rim='#7C6A7C')
        minerals(78, 9, dice, 12)
        gases(78.6, 9, dice, 32)
        opening(70, '#33283F', .3, 20, depth=1.6, rim='#8A5E4A')
        for i in range(60): flat(slice_(i * 6 - 2, i * 6 + 2, 67.4, 69.3), ('#5A3E48', '#6A4A4E', '#4E3644')[i % 3])
        opening(66.4, '#5A3B3C', 0, 12, depth=2.2, rim='#B98A5A')
        lamp(0, 0, 'lamp', .8, 200)
        for i in range(24):         # shelves all the way round
            if i not in (1, 7, 14, 19):
                with on(i * 15 + 7.5, 41): shelves(dice)
        for degrees in (22.5, 112.5, 217.5, 292.5):
            with on(degrees, 41): lantern(0, -17, cord=6)
        for degrees in (52.5, 172.5, 262.5, -22.5):
            with on(degrees, 41): halo(0, -16, 26, 'lamp', .55)
        for degrees, who, flip in ((19.6, 'Spectacles SilverBun ChartCoat PressedTrousers', False), (109, ROBOT, True), (221, OTTER, False),
                (289, 'DeckJumper WoolCap FullBeard', True)):
            with on(degrees, 41): somebody(who, 14.6, flip)
        cut(ring(41), OAK, 1.6, .6)
        line(ring(39.4), OAK[1], .5)
        opening(37, '#1B2440', 0, 12, depth=2, rim='#C48A3A', rule=.9)
        places = [(r, 360 * i / n + r * 5) for r, n in ((32, 22), (25, 17), (18, 12)) for i in range(n)]
        for i, (r, degrees) in enumerate(places):
            with on(degrees, r):
                flat(box(-1.5, -2, 3, 4, .6), '#2C3A60')
                if (i * 7) % 5 > 1:
                    halo(0, 0, 5, 'lamp', .55)
                    glow(box(-1.1, -1.5, 2.2, 3, .6), '#FFE3A0')
        cut(circle(0, 0, 11.4), BRASS, 1.4, .6)
        flat(circle(0, 0, 9.4), '#141D34')
        for d in range(0, 360, 45):
            with on(d, 0): flat('M0,-8.6L1.4,-2L0,0L-1.4,-2Z', PAPER if d % 90 == 0 else BLUE[0])
    with planet.side:
        sea = ring(100, .7, 26)
        cut(sea, SEA, 4, .7)
        with inside(sea):
            for y in range(-88, 100, 22):
                line(smooth(*((x, y + 3 * math.sin(x / 13 + y)) for x in range(-104, 110, 13)), closed=False), '#4E93A4', 1, .5)
            for x, y, w, h in ((-34, -30, 42, 25), (42, 22, 46, 27), (-38, 46, 24, 14), (26, -62, 26, 12), (10, 74, 22, 9)):
                reach = [dice.uniform(.78, 1.1) for _ in range(10)]
                land = smooth(*((round(x + w * k * math.cos(i * math.pi / 5), 1), round(y + h * k * math.sin(i * math.pi / 5), 1)) for i,
                    k in enumerate(reach)))
                cut(land, SAND, 1.6, .5)
                with at(x * .12, y * .12 - .8, .88): cut(land, TURF, 1.6, .4)
                for _ in range(int(w / 5)):
                    with at(x + dice.uniform(-.5, .5) * w, y + dice.uniform(-.4, .5) * h, dice.uniform(.8, 1.1)):
                        house(6, 4, dice.choice((PLASTER, BRICK, SLATE)), dice.choice((ROOF, RUST)), 1, False)


def shelves(dice):
    """A bookcase that is 20 high."""
    cut('M-5.2,0L-7.6,-20H7.6L5.2,0Z', ('#7A5038', '#452C30'), .8, .35)
    for y, half in ((-1, 5), (-6.4, 5.6), (-11.8, 6.2)):
        flat(poly((-half, y), (-half - .5, y - 4.6), (half + .5, y - 4.6), (half, y)), '#2E2030')
        x = -half + .2
        while x < half - 1:
            w, h = dice.uniform(.9, 1.7), dice.uniform(3, 4.3)
            if dice.random() < .86:
                flat(box(x, y - h, w - .15, h, .15), dice.choice(('#9A4A42', '#3F6B7C', '#B98A4A', '#5B6F9C', '#7C8A58', '#C2AE96', '#7A3F4E')))
            x += w


ROCK, HEMP = ('#7C879F', '#343E5C'), ('#B98A5A', '#5E4234')


def rope(path, width=2.6):
    line(path, '#3F2C30', width * 1.3)
    line(path, HEMP[0], width)
    line(path, '#E0B888', width * .3, .8, f'{width * .7:.1f} {width * .6:.1f}')


@planet
def bollard(planet):
    """All ropes end in the middle, where somebody has held the last one for years."""
    dice = planet.dice
    with planet.edge:
        for degrees, h in ((-60, 13), (-20, 8), (14, 11), (52, 15), (100, 9), (150, 12), (205, 10), (262, 12)):
            with on(degrees): cut(poly((-h * .8, 2), (-h * .4, -h * .7), (h * .1, -h), (h * .7, -h * .3), (h, 2)), ROCK, 2, .5)
        with on(-38, scale=1.5): house(9, 8, BRICK, ROOF)
        with on(32, scale=1.5): lighthouse(18)
        for degrees in (-4, 78, 128, 180, 232, 290):        # ships tie up to it
            with on(degrees, scale=1.5):
                cut('M-3,1L-2.2,-5H2.2L3,1Z', IRON, .8, .4)
                cut(box(-3.8, -7.6, 7.6, 3, 1.5), IRON, .8, .4)
                for y in (-1.4, -2.8): line(f'M-2.9,{y}Q0,{y + 1} 2.9,{y}', HEMP[0], 1.1)
                rope('M2.4,-2.4Q12,-4 17,-15', .8)
    with planet.inside:
        path = ring(100, .5, 24)
        cut(path, ROCK, 3, .7)
        with inside(path):
            for i in range(30):
                with on(i * 12 + dice.uniform(-3, 3), dice.uniform(91, 96)): flat(circle(0, 0, dice.uniform(1, 3), dice.uniform(.8, 2)), '#56617F')
        opening(88, '#454F6E', 1, 13, rim='#A4AEC4')
        minerals(80, 15, dice, size=1.1)
        gases(80, 2, dice, 100, .8)
        lamp(0, 0, 'lamp', .9, 170)
        for r in (71, 66):          # iron bands hold it together
            cut(ring(r), IRON, 1, .4)
            line(ring(r - .4), '#5A688F', .7)
            for i in range(36):
                with on(i * 10 + r, r - 2.4): flat(circle(0, 0, .8), '#7C8CB8')
        chamber = opening(61, '#5A3E48', 0, 12, depth=2.6, rim='#C48A3A', rule=1)
        with inside(chamber):
            pool(72, strength=1.6)
            for i in range(36):         # stone upon stone
                for k, r in enumerate((34, 43, 52)): line(slice_(i * 10 + k * 5, i * 10 + k * 5 + 10, r, r + 9), '#46303C', .5, .8)
        for i in range(12):
            if i == 1: continue
            with on(i * 30):
                rope(f'M0,4V{48 + 6 * (i % 2)}Q{3 - i % 3 * 3},62 0,76', 3)
                for y, r in ((34, 4.4), (39, 3.4)):
                    line(circle(0, y + 3, r), IRON[1], 2)
                    line(circle(0, y + 3, r), '#6C7BA4', .9)
                rope('M0,30V48', 3)
                flag = f'M1,{50 + i % 3 * 4}l10,2.6l-3,2.6l3,2.6l-10,1.4Z'     # whose it is
                cut(flag, (RED, TEAL, ('#D9A441', '#8A5B36'), LILAC, GREEN, BLUE)[i * 5 % 6], .7, .4)
        for r in (27, 24, 21, 18, 15): rope(ring(r, .3, 8, r), 3.2)
        cut(circle(0, 0, 13.4), IRON, 2, .8)
        cut(circle(0, 0, 10), ('#4A5780', '#28325A'), 1.6, .7)
        for turn in (0, 90):
            with at(0, 0, turn=turn): cut(box(-8, -1.8, 16, 3.6, 1.6), IRON, .6, .5)
        # the twelfth
        with on(30, 28):
            rope('M5.6,-5.6Q8,-20 2,-36T3,-72', 1.5)
            with at(-1, 0): crate(6, 4.4, OAK)
            with at(-1.5, -2): somebody('SilverBun FullBeard DeckJumper WoolCap SleepyEyes', 19)
            with at(-6.4, 0, 1.2): mug()
            with at(-6.4, -3): steam(5)
        for degrees in (-15, 75, 165, 255):
            with on(degrees, 28): lantern(0, -15, cord=17, reach=24)
        with on(206, 28, .9): cat()
        with on(106, 28):               # listens whether it holds
            somebody('WardCoat SilverBun Spectacles 174 192', 16, False)
            line('M3,-13Q9,-13 10,-8', '#2A2033', .8)
            flat(circle(10, -7.4, 1.3), SILVER[0])
        with on(286, 28): somebody(ROBOT, 15, True)
    with planet.side:
        path = ball(*ROCK)
        with inside(path):
            for x, y, r in ((-46, -46, 17), (28, -62, 12), (58, 38, 19), (-62, 52, 13), (0, 70, 15), (-10, -74, 8), (70, -26, 9), (-78, -14, 7),
                    (30, 84, 8)):
                flat(circle(x, y, r), '#4C5776')
                flat(circle(x + r * .14, y + r * .2, r * .82), '#5F6B8A')
            for y in (-20, -6, 8):      # the ropes of everybody who ever tied up here
                path = f'M-104,{y - 5}Q0,{y + 16} 104,{y - 5}'
                line(path, HEMP[1], 13)
                line(path, HEMP[0], 10)
                line(path, '#E0B888', 2.4, .7, '7 6')
            with at(34, 8, turn=-10):
                cut(smooth((-13, -12), (0, -17), (14, -10), (15, 5), (2, 13), (-13, 7)), HEMP, 2.6, .6)
                line('M-11,-8Q2,-4 12,6M-10,4Q2,2 10,-11', HEMP[1], 1.8)
                rope('M9,8Q22,22 17,40', 6)
                rope('M-3,10Q0,26 -10,34', 6)
