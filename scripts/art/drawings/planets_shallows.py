"""Planets of The Shallows: one has too little ground, the other too little water."""
from planet import *

RUSTY = ('#B4624C', '#5E3038')
LAGOON, BEACH = ('#7CC4C4', '#34788A'), ('#D3B48A', '#8A6A58')


def cluster(size, dice, materials=(ORE, ORE, RUSTY)):
    for dx, k in ((-.42, .62), (.44, .7), (-.14, 1), (.16, .84)):
        with at(dx * size, 1, turn=dx * 46 + dice.uniform(-6, 6)): crystal(size * .5 * k, size * 1.5 * k, materials[int(dx * 50) % len(materials)])


def scraped():
    """A ship that came too near."""
    cut('M-19,-15Q-6,-8 14,-12L21,-17Q20,-3 9,1L-9,0Q-17,-5 -19,-15Z', WOOD, 1.6, .5)
    for y in (-9, -5): line(f'M-15,{y}Q0,{y + 4} 16,{y - 1}', WOOD[1], .6)
    pipe('M0,-10L3,-33', WOOD, 1.4)
    cut('M4,-31Q16,-24 15,-14L2,-13Z', LINEN, .9, .4)
    for x in (-9, -3, 8): pane(x, -8.4, 2.2, 2.4)
    for x, y, turn in ((-16, 1, 30), (-21, -1, -20), (-12, 3, 70)):
        with at(x, y, turn=turn): cut(box(-3, -.6, 6, 1.2, .3), WOOD, .3, .3)


@planet
def keelscrape(planet):
    """All that is not ore stands in a pot, and can be visited."""
    dice = planet.dice
    with planet.edge:
        for i in range(22):
            if i not in (3, 4):
                with on(i * 360 / 22 + dice.uniform(-3, 3), 98): cluster(dice.uniform(10, 19), dice)
        with on(57, 101, 1.05): scraped()
    with planet.inside:
        cut(poly(*(spot_at(i * 15, 100 if i % 2 else 96) for i in range(24))), RUSTY, 3, .8)
        opening(91, '#2C3A54', .6, 12, rim='#D0806A')
        lamp(0, 0, 'glass', 1, 140)
        for r, n, size in ((93, 26, 17), (84, 24, 18), (74, 20, 17)):       # they grow inwards
            for i in range(n):
                with on(i * 360 / n + r, r), at(0, 0, turn=180 + dice.uniform(-16, 16)): crystal(size * dice.uniform(.34, .5),
                        size * dice.uniform(.9, 1.4), (ORE, ORE, RUSTY)[(i + n) % 3])
        for degrees, who, flip in ((100, 'BoilerVest FireWatchHelmet 176', False), (222, ROBOT, True)):       # two tunnels
            with cave(degrees - 20, degrees + 20, 66, 86, '#4A3240', '#8A5E4A'):
                with at(6, 0, .7): cart()
                with at(-8, 0): somebody(who, 13, flip)
                lantern(-1, -14, scale=.7, cord=5, reach=14)
        hall = opening(58, '#4A2C44', .4, 12, depth=2.8, rim='#C48A3A', rule=1.2)
        with inside(hall): pool(66, 'lamp', 1.5)
        lamp(0, -20, 'lamp', 1, 110)
        floor(22, OAK, 20, 3.6)
        flat(ring(18), '#3A2438')
        line(ring(18), BRASS[0], .7)
        with on(0, 22):                 # the planet
            cut(box(-8, -9, 16, 9.6, .6), ('#D8CDBE', '#7F7A90'), 1, .4)
            cut(box(-9, -10.4, 18, 2, .5), ('#E6DCCB', '#8C869C'), .5, .3)
            with at(0, -10.4): pot(9, 8)
            flat(circle(0, -18.2, 4.2, 1), '#4A302C')
            with at(0, -18.4): leaves(8, 4)
            cut(circle(0, -27.4, 2), ('#F4D870', '#B4843C'), .5, .3)
            line('M-8.4,-10.6V-26Q-8.4,-35 0,-35Q8.4,-35 8.4,-26V-10.6', '#CFE8EC', .8, .8)
            flat('M-8.4,-10.6V-26Q-8.4,-35 0,-35Q8.4,-35 8.4,-26V-10.6Z', '#CFE8EC', .12)
            line('M-6,-14V-26Q-5.6,-30 -3,-32', '#FFFFFF', 1, .6)
            halo(0, -22, 26, 'paper', .8)
        for a, b in ((-62, -34), (34, 62)):     # please stay behind the rope
            for k in (a, b):
                with on(k, 22): pipe('M0,0V-8', BRASS, 1)
            (x0, y0), (x1, y1), (cx, cy) = spot_at(a, 30), spot_at(b, 30), spot_at((a + b) / 2, 25.4)
            line(f'M{x0},{y0}Q{cx},{cy} {x1},{y1}', RED[0], 1.3)
        for degrees, who, flip in ((76, 'WardCoat SilverBun Spectacles 174', True), (106, CAT, True),
                (136, 'CaptainCoat PeakedCap GreatMoustache 172 194', True), (-76, ZELVARI, False),
                (-108, 'DeckJumper WoolCap StormCurls 176', False), (-140, OTTER, False), (180, COOK, False)):
            with on(degrees, 22): somebody(who, 16, flip)
    with planet.side:
        ore = poly(*(spot_at(i * 15, 100 if i % 2 else 96) for i in range(24)))
        cut(ore, RUSTY, 4, .8)
        with inside(ore):
            for _ in range(22):
                x, y = dice.uniform(-90, 90), dice.uniform(-90, 90)
                flat(poly(*((x + dice.uniform(12, 28) * math.cos(a), y + dice.uniform(10, 24) * math.sin(a)) for a in (0, 1.3, 2.4, 3.8, 5))),
                    dice.choice(('#C97A60', '#94503F', '#7C4448')), .7)
            places = sorted(((dice.uniform(-88, 88), dice.uniform(-78, 98)) for _ in range(34)), key=lambda p: p[1])
            for x, y in places:
                if abs(y - (x * -.34 + 2)) > 15:
                    with at(x, y): cluster(dice.uniform(12, 20), dice, (ORE, ORE, ('#5FB0A4', '#2C6068')))
            for k, width in ((-4, 5), (5, 3.4)):        # the keel was here
                path = f'M-110,{40 + k}Q0,{6 + k} 110,{-38 + k}'
                with at(0, 1.6): line(path, '#E09A7A', width, .7)
                line(path, '#4A2630', width)
            with at(64, -22, .9, -18): scraped()


# ---------------------------------------------------------------------------------------------------- up to the ankles

def wader(who, flip=False):
    """The water ends below the knees."""
    somebody(who, 15, flip)
    line('M-5,-1.4Q-2,-2.2 0,-1.4T5,-1.4', '#DDF4F2', .8, .9)


def aground(sail=RED):
    """Lies on its side and waits for the tide, which does not come."""
    with at(0, 0, 1.2, 17): boat(17, sail)
    line('M-7,0L-12,-10M-5,1L-10,-9M-8,-2.4l2,.8M-9.4,-5.4l2,.8M-10.8,-8l2,.8', OAK[0], .7)


@planet
def ankle_deep(planet):
    """The diving school is still waiting for its first course."""
    dice = planet.dice
    with planet.edge:
        for degrees, who, flip in ((-14, 'Oilskin WoolCap 174', False), (-4, 'DeckJumper StormCurls 176', False),
                (60, 'CaptainCoat PeakedCap FullBeard 172', True), (112, OTTER, False),
                (158, 'WardCoat SilverBun Spectacles', True), (204, CAT, True), (250, ROBOT, False), (306,
                'BoardingJacket HeadScarf 176', True)):
            with on(degrees, 100, 1.15): wader(who, flip)
        for degrees, sail in ((28, RED), (134, LINEN), (228, TEAL), (284, LINEN)):
            with on(degrees, 100): aground(sail)
        with on(80, 100, .62): lighthouse(14)        # nobody needs more
        with on(182, 100, 1.2):
            for x in (-7, 6): line(f'M{x},1L{-x},-8', WOOD[0], 1)
            cut('M-7,-9L6,-1.6L7,-3L-5,-11Z', RED, .5, .3)
    with planet.inside:
        cut(ring(100, .5, 30), LAGOON, 2, .8)
        line(ring(98.4, .5, 28, 1), '#E4FAF6', .9, .9)
        beach = opening(95.4, BEACH[0], .7, 24, depth=1.2, rim='#F0DCB4')
        with inside(beach):
            for r in (90, 84): line(ring(r, .8, 21, r), '#B08E6C', .8, .7)
            for i in range(20):
                with on(i * 18 + dice.uniform(-5, 5), dice.uniform(84, 92)):
                    if i % 3: cut('M-2.4,1Q-2.6,-2.4 0,-2.6Q2.6,-2.4 2.4,1Z', ('#E8B8A4', '#A87270'), .4, .3)
                    else: flat(star(5, 2.8, 1.2), '#E07A5A')
        opening(80, '#6A5450', .9, 17, rim='#D3B48A')
        minerals(75, 9, dice, 10, .9)
        gases(75, 9, dice, 30, .9)
        school = opening(68, '#2E5264', 0, 12, depth=2.8, rim='#C48A3A', rule=1.2)
        with inside(school):
            pool(78, 'lamp', 1.5)
            for i in range(36): flat(slice_(i * 10, i * 10 + 9.2, 60, 66), '#3F6A7C' if i % 2 else '#38606F', .8)
        lamp(0, 0, 'lamp', 1, 120)
        for i in range(12):             # fins, masks, nets
            if i % 3 != 1:
                with on(i * 30 + 15, 58):
                    flat(circle(0, -.8, .9), BRASS[0])
                    if i % 3: cut('M-1.6,0L-3.4,9Q-2,10.4 -.6,9.4L.2,0ZM1.8,0L3.4,9Q2,10.4 .8,9.4L.6,0Z', TEAL if i % 2 else RED, .4, .3)
                    else:
                        line('M0,0Q-4,3 0,7', DARK, .5)
                        cut(box(-3.4, 5, 6.8, 4, 1.6), RUSTY, .4, .3)
                        flat(box(-2.6, 5.8, 5.2, 2.4, 1), '#A9DDE6')
        for degrees, flip, s in ((18, False, 1.3), (50, True, 1.3), (108, False, 1.3), (196, True, 1.3), (318, False, 1.3)):
            with on(degrees, 33, s): diver(flip)
        with on(34, 33):                # trumps
            cut(box(-5, -7, 10, 1.6, .4), OAK, .5, .35)
            line('M-3.6,-5.4V0M3.6,-5.4V0', OAK[1], 1)
            for x, turn in ((-2.6, -14), (0, 6), (2.4, 18)):
                with at(x, -7.6, turn=turn): cut(box(-.9, -1.8, 1.8, 2.4, .2), PAGE, .2, .2)
        with on(150, 33):
            with at(0, -3.6, turn=-84), at(-4, 6): diver()
        with on(258, 33):
            cut(box(-8, -21, 16, 13, .6), ('#2E3A4E', '#18202E'), .7, .4)      # lesson one
            line('M-6,-10.6H6', PAPER, .5)
            line('M-6,-12Q-4,-13 -2,-12T2,-12T6,-12', '#A9DDE6', .6)
            line('M0,-10.6V-15M0,-15l-2,3M0,-15l2,3M0,-15V-17.4', PAPER, .6)
            flat(circle(0, -18, 1.2), PAPER)
            line('M-5,-8L-7,0M5,-8L7,0', WOOD[0], 1)
        floor(33, ('#C9D6DA', '#6A8A98'), 30, 3.6)
        basin = opening(29, '#CFE4E4', 0, 12, depth=2.4, rim='#F4FBFA')
        with inside(basin):
            for i in range(-6, 7): line(f'M{i * 5},-32V32M-32,{i * 5}H32', '#8FB8C0', .4, .8)
            flat(ring(29), '#56C7B2', .3)
            for r in (23, 15): line(ring(r, .7, 8, r), '#F4FFFF', .8, .7)
        with at(-4, 6, 1.5):            # the deep end
            cut('M-5,0Q-6,-4 -2,-4.4Q-2,-8.4 1,-8.4Q4,-8 3.4,-5Q6,-5 7,-6Q7,0 3,1H-3Z', ('#F4D050', '#B4843C'), .8, .4)
            flat(poly((-1.8, -7), (-4.6, -6), (-1.6, -5.4)), '#E8793A')
            flat(circle(0, -6.8, .5), DARK)
            line('M-7,.8Q-3,2.4 0,1.2T8,1', '#F4FFFF', .6, .9)
    with planet.side:
        water = ball(*LAGOON, .5, 30)
        with inside(water):
            for x, y, w, h in ((-30, -50, 52, 24), (40, 20, 50, 26), (-50, 50, 36, 20), (24, 76, 34, 14), (62, -54, 26, 14)):
                reach = [dice.uniform(.8, 1.12) for _ in range(10)]
                bank = lambda k: smooth(*((x + w * k * r * math.cos(i * math.pi / 5), y + h * k * r * math.sin(i * math.pi / 5)) for i,
                    r in enumerate(reach)))
                flat(bank(1), '#A4CDB8', .8)
                flat(bank(.72), '#C4CBA8', .8)
            for i, y in enumerate(range(-84, 100, 21)): line(smooth(*((x, y + 2.6 * math.sin(x / 10 + i * 1.7)) for x in range(-104, 110, 10)),
                    closed=False), '#E4FAF6', 1.1, .5)
            for i in range(30):         # from pole to pole
                t = i / 29
                x, y = -52 + 104 * t + 16 * math.sin(t * 9), 84 - 168 * t
                with at(x, y, turn=34 + 20 * math.cos(t * 9)): flat(circle(2.6 * (-1) ** i, 0, 1.7, 3.2), '#2E7488', .8)
            with at(56, -84, 1.3): somebody('Oilskin WoolCap 174', 14)
            for x, y, sail in ((-42, -26, RED), (46, 40, LINEN)):
                with at(x, y, 1.5): aground(sail)
