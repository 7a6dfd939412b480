"""Planets of Sedgewater: one is watered, the other does the watering."""
from planet import *

LEAF, POD = ('#6FA050', '#355A3E'), ('#C7CE86', '#6C8A4C')
EARTH, WATER = ('#6A4A44', '#38272F'), ('#3F8CA0', '#1C4A62')


def young_ship(size, lit=True):
    """Hangs on its stalk, and will be a ship one day."""
    s = size
    cut(smooth((-s, 0), (-s * .6, -s * .42), (s * .3, -s * .46), (s * 1.05, -s * .1), (s * .5, s * .3), (-s * .5, s * .36)), POD, s * .16, .4)
    cut(f'M{-s * .9},0Q{-s * 1.5},{-s * .5} {-s * 1.4},{-s * .7}Q{-s * .9},{-s * .6} {-s * .62},{-s * .3}Z', LEAF, s * .1, .3)
    cut(f'M{-s * .1},{-s * .42}Q{s * .1},{-s * 1.1} {s * .5},{-s * 1.04}Q{s * .56},{-s * .7} {s * .3},{-s * .4}Z', LEAF, s * .1, .3)
    for x in (-.44, -.06, .32):
        flat(circle(x * s, -s * .06, s * .12), '#2C3B2E')
        if lit: glow(circle(x * s, -s * .06, s * .1), '#FBE6A0')
    if lit: halo(0, 0, s * 2, 'moss', .4)


def stalk(height, lean, size):
    pipe(f'M0,3Q{-lean * .4},{-height * .6} {lean},{-height}', LEAF, 2)
    for y, side in ((.3, 1), (.52, -1)):
        x = -lean * .2 * y
        cut(f'M{x},{-height * y}q{side * 4},{-5} {side * 11},{-3}q{side * -4},{5} {side * -11},3Z', LEAF, .9, .4)
    with at(lean, -height, turn=lean * 1.6): young_ship(size)


def seedling(stage):
    """From the seed to a ship that pulls at its stalk: 0 to 11."""
    with at(0, 0): cut('M-8,1Q-7,-3.4 0,-4Q7,-3.4 8,1Z', EARTH, .8, .35)
    if stage == 0:
        cut(circle(0, -4, 2, 1.5), ('#B98A5A', '#6A4A3A'), .5, .3)
        return
    height = 3 + stage * 1.35
    pipe(f'M0,-3Q{(-1) ** stage * 1.4},{-3 - height / 2} 0,{-3 - height}', LEAF, .7 + stage * .06)
    for i in range(min(3, 1 + stage // 3)):
        for side in (-1, 1): cut(f'M0,{-4.4 - i * 3.6}q{side * 2},-3.2 {side * (3 + stage * .24)},-2.2q{side * -1},2.6 {side * -(3 + stage * .24)},2.2Z', LEAF, .5, .35)
    if stage > 2:
        with at(0, -3 - height):
            if stage < 6: cut(smooth((-stage * .44, 0), (-stage * .36, -stage * .8), (0, -stage * 1.15), (stage * .36, -stage * .8),
                    (stage * .44, 0)), POD, .7, .4)
            else: young_ship(2 + stage * .5, stage > 7)


def carrot():
    """Nobody has said anything yet."""
    cut('M-8,1Q-7,-3.4 0,-4Q7,-3.4 8,1Z', EARTH, .8, .35)
    for turn in (-24, 0, 24):
        with at(0, -13, turn=turn): cut('M0,0Q-3,-5 0,-10Q3,-5 0,0Z', LEAF, .5, .3)
    cut('M-4,-13Q0,-15 4,-13Q3,-6 0,-2.4Q-3,-6 -4,-13Z', ('#E8793A', '#9A4630'), .9, .4)
    line('M-2.6,-10.4H0M1,-8H2.4', '#9A4630', .5)


def watering_can(water=True):
    cut('M-4,0V-6H4V0Z', TEAL, .8, .4)
    line('M-4,-5Q-8,-5 -7,-1.6T-4,-.6', TEAL[0], 1)
    pipe('M4,-2L9,-7', TEAL, 1.2)
    cut('M7.6,-7.4L10,-9.6L11,-6.2Z', TEAL, .4, .3)
    if water:
        for i in range(3): line(f'M{10.8 + i * .9},{-6 + i * .4}q2,2 {2 + i * .3},6', '#A9DDE6', .4, .8)


@planet
def nursery(planet):
    """Twelve beds, and a ship in each: one is an hour further than the one before."""
    dice = planet.dice
    with planet.edge:
        for i, (degrees, height, lean, size) in enumerate(((0, 40, 4, 12), (32, 28, 7, 8), (63, 34, 5, 10), (98, 26, 6, 7), (130, 36, -5, 10),
                (166, 27, 5, 8), (201, 38, -6, 11), (238, 26, -5, 7),
                (272, 35, -6, 10), (304, 27, -7, 8), (331, 33, -4, 9))):
            with on(degrees, 99): stalk(height, lean, size)
        for i in range(40):
            with on(i * 9 + dice.uniform(-3, 3), 100.5): leaves(dice.uniform(4, 9), 2, LEAF)
        for degrees, who in ((16, ZELVARI), (148, ZELVARI), (254, ZELVARI)):
            with on(degrees, 101): somebody(who, 15, degrees > 200)
        with on(20, 101.6): watering_can()
    with planet.inside:
        cut(ring(100, 1, 20), LEAF, 3, .7)
        opening(94, '#5A4040', 1, 17, rim='#9CC070')
        for i in range(26):         # roots
            with on(i * 360 / 26 + dice.uniform(-4, 4), 95):
                line(f'M0,0Q{dice.uniform(-4, 4):.1f},5 {dice.uniform(-5, 5):.1f},{dice.uniform(8, 13):.1f}', '#A98A64', 1, .8)
        minerals(87, 9, dice, 10, .8)
        gases(87, 9, dice, 30, .8)
        lamp(0, 0, 'moss', 1, 140)
        for i in range(12):
            with cave(i * 30 - 13.6, i * 30 + 13.6, 47, 81, '#40503E', '#A9BE66', 'moss', 1.2), at(0, 0, 1.32):
                if i == 7: carrot()
                else: seedling(i)
                if i < 5: lantern(0, -15, 'moss', .6, cord=16, reach=12)
        for i in range(48): flat(slice_(i * 7.5 + .5, i * 7.5 + 7, 41.5, 46), ('#6C5A44', '#7E6A4C', '#5C4C40')[i * 5 % 3])
        well = opening(41, '#24404A', 0, 12, depth=2.2, rim='#C48A3A', rule=1)
        with inside(well):
            pool(44, 'moss', 1)
            for i in range(12):
                with on(i * 30, 37): flat(circle(0, 0, 1.2 if i % 3 else 2), '#DCE8A8')
        cut(ring(19), EARTH, 1.4, .6)
        flat(ring(16.6), '#7A9A50')
        for degrees, who, flip in ((-58, ZELVARI, False), (92, ZELVARI + ' Spectacles', True), (176, 'DeckJumper WoolCap FullBeard', False)):
            with on(degrees, 18.4): somebody(who, 18, flip)
        with on(-30, 18.4, 1.1): watering_can()
        with on(70, 18.4):          # a good-night story
            for side in (-1, 1): cut(f'M0,-7.4L{side * 4.4},-9V-5L0,-3.4Z', PAGE, .4, .3)
        with on(204, 18.4, .8): barrel(7, 8)
        lantern(0, -1, 'moss', 1.5, reach=26)
    with planet.side:
        green = ball(*LEAF)
        with inside(green):
            flat(ring(100), '#3F6644')
            for r, n, size, tone in ((96, 13, 38, 0), (74, 12, 36, .16), (52, 9, 34, .3), (32, 7, 26, .46)):
                for i in range(n):
                    with on((i + r % 3 * .37) * 360 / n, r):
                        s = size
                        leaf = f'M0,{-s * .36}C{s * .4},{-s * .3} {s * .54},{s * .3} 0,{s * .9}C{-s * .54},{s * .3} {-s * .4},{-s * .3} 0,{-s * .36}Z'
                        with at(0, 2.2): flat(leaf, '#1E3A30', .5)
                        cut(leaf, (mix('#6FA050', '#DCE8A8', tone), mix('#355A3E', '#8DAA5A', tone)), 3, .7)
                        line(f'M0,{-s * .26}V{s * .6}', mix('#4E7C44', '#B8CC80', tone), .9)
            halo(0, 0, 56, 'moss', 1)
            young_ship(17)


# ---------------------------------------------------------------------------------------------------- rain

def umbrella(material=RED, height=17):
    pipe(f'M0,-5V{-height - 4}', WOOD, .7)
    canopy = f'M-9,{-height + 2}Q-8,{-height - 7} 0,{-height - 7.6}Q8,{-height - 7} 9,{-height + 2}Q7.4,{-height - .4} 6,{-height + 1.6}Q4.4,{-height - .6} 3,{-height + 1.4}Q1.4,{-height - .8} 0,{-height + 1.4}Q-1.4,{-height - .8} -3,{-height + 1.4}Q-4.4,{-height - .6} -6,{-height + 1.6}Q-7.4,{-height - .4} -9,{-height + 2}Z'
    cut(canopy, material, 1, .5)
    for x in (-3, 3): line(f'M0,{-height - 7.4}Q{x * .9},{-height - 4} {x},{-height + 1.2}', material[1], .35, .8)
    line(f'M0,{-height - 7.4}V{-height - 9}', WOOD[0], .7)


def frog():
    cut('M-5,0Q-5.4,-6 0,-7.4Q1,-10 3,-9.2Q5,-9 4.6,-6.6Q7,-3 5,0Z', LEAF, .8, .4)
    flat(circle(3, -8, .8), DARK)
    line('M2.4,-4.6q1.6,.6 3,-.6', DARK, .4)


STAVE = ('#9A6A48', '#56362F')


@planet
def rain_barrel(planet):
    """It rains inwards. Everybody is prepared, and one of them waters the flowers."""
    dice = planet.dice
    with planet.edge:
        with on(112, 96):
            cut(box(-8, -18, 16, 22, 2), OAK, 1.4, .5)
            pipe('M0,-18V-32H11V-26', BRASS, 6)
            cut(box(-9, -39, 18, 4, 2), BRASS, .9, .4)
            pipe('M0,-35V-32', BRASS, 3)
            cut('M11,-20Q8,-14 11,-12Q14,-14 11,-20Z', WATER, .6, .4)
        colours = RED, TEAL, ('#D9A441', '#8A5B36'), LILAC, GREEN, BLUE, ('#D97F6A', '#7C4048')
        people = 'Oilskin', 'WardCoat SilverBun', 'DeckJumper FullBeard', ZELVARI, OTTER, 'CaptainCoat GreatMoustache BareHead', 'StormCurls BoardingJacket'
        for i, degrees in enumerate((-4, 30, 62, 150, 186, 226, 270, 312)):
            with on(degrees, 100.6, 1.15):
                somebody(people[i % 7], 14, i % 2)
                with at(1 if i % 2 else -1, 0): umbrella(colours[i % 7], 16)
        for degrees in (14, 82, 168, 250, 292):
            with on(degrees, 101): frog()
        for degrees in (46, 206, 332):
            with on(degrees, 100.6): tree(12)
    with planet.inside:
        wood = ring(100, .3, 24)
        cut(wood, STAVE, 3, .8)
        for i in range(36): flat(slice_(i * 10 + .5, i * 10 + 9.5, 88, 99), ('#9A6A48', '#A87850', '#8A5C42')[i * 7 % 3])
        for r in (97, 91):
            line(ring(r), IRON[1], 2.6)
            line(ring(r), '#5A688F', 1.5)
        sky = opening(86, '#2E4A66', .3, 18, depth=3, rim='#C48A3A', rule=.9)
        with inside(sky):
            pool(94, 'glass', .8)
            for i in range(120):        # rain
                with on(i * 3 + dice.uniform(-1, 1), 0):
                    r = dice.uniform(48, 74)
                    line(f'M0,{-r}V{-r - dice.uniform(4, 9):.1f}', '#A9DDE6', .5, dice.uniform(.4, .9))
            for i in range(18):
                with on(i * 20 + dice.uniform(-3, 3), 81):
                    s = dice.uniform(8, 12)
                    for x, y, r in ((-.7, 0, .5), (.7, 0, .48), (0, 1, .7)): cut(circle(x * s, y, r * s),
                            ('#5C6C98', '#303E68') if i % 2 else ('#6E7EA8', '#3B4A76'), 1.2, .4)
        for i in range(16):             # what else is in the clouds
            with on(i * 22.5 + 6, 83):
                flat(circle(0, 0, 1.8 + i % 3 * .5), '#8E86E0')
                flat(circle(-.5, -.5, .5), '#E4DCFF')
        lamp(0, 0, 'lamp', .9, 130)
        lake = ring(42, .8, 12)
        with at(0, 0): cut(lake, WATER, 2, .7)
        with inside(lake):
            glow(lake, '#2F8A88', .22)
            for r in (37, 31, 25): line(ring(r, .8, 9, r), '#7FC4CC', .6, .6)
            for degrees, r, flip in ((40, 32, 0), (160, 29, 1), (250, 33, 0), (310, 27, 1)):
                with on(degrees, r, .6, flip): cut('M5,0Q0,-3 -5,0L-8,-2.4V2.4L-5,0Q0,3 5,0Z', ('#E79A6A', '#8A4A44'), .6, .3)
        for start, end in ((-36, 36), (70, 140), (176, 250), (276, 312)):
            for k in range(start + 2, end, 8):
                with on(k, 42): pipe('M0,3V-2', WOOD, 1)
            cut(slice_(start, end, 43.4, 45.6), OAK, .6, .4)
        for i, (degrees, who, flip) in enumerate(((-24, 'ChartCoat Spectacles SilverBun', False), (-2, COOK, True), (88, ROBOT, False),
                (112, 'SeaBraid WardCoat', True), (196, CAT, False),
                (232, 'Oilskin FullBeard WoolCap', True))):
            with on(degrees, 45.6, 1.1):
                somebody(who, 14, flip)
                umbrella(colours[(i * 2 + 1) % 7], 16)
        with on(294, 45.6, 1.1):        # does her duty
            somebody('HeadScarf StormCurls PatchedJumper EasySmile', 15)
            with at(6.4, -4.4, .72, 12): watering_can()
            for x in (16, 20):
                with at(x, 0): leaves(7, 3)
                flat(circle(x, -8, 1.8), CORAL if x == 16 else LAMP)
        with on(20, 45.6): frog()
        cut(ring(14), IRON, 1.4, .7)     # never touched
        cut(ring(10.4), BRASS, 1.2, .6)
        line(circle(0, 0, 4), BRASS[1], 1.4)
        chain = 'M3,-3Q16,-14 10,-26T24,-40'
        line(chain, '#1A2139', 2)
        line(chain, SILVER[0], 1.3, 1, '1.6 1.5')
    with planet.side:
        wood = ball(*STAVE, .3)
        with inside(wood):
            for i in range(-6, 7):
                x = i * 17
                path = f'M{x - 8},-110Q{x * 1.26 - 10},0 {x - 8},110H{x + 8}Q{x * 1.26 + 10},0 {x + 8},-110Z'
                flat(path, ('#9A6A48', '#8A5C42', '#A87A52')[i % 3])
                line(f'M{x - 8.4},-110Q{x * 1.26 - 10.4},0 {x - 8.4},110', '#4A2E2C', 1.3)
                for k in range(3): line(f'M{x + dice.uniform(-3, 3):.1f},{dice.uniform(-80, 50):.0f}v{dice.uniform(10, 26):.0f}', '#6E4638', .8, .7)
            for y in (-54, 54):
                hoop = f'M-110,{y - 6}Q0,{y + 14 * (1 if y > 0 else .4)} 110,{y - 6}'
                line(hoop, '#141B33', 14)
                line(hoop, IRON[0], 11)
                line(hoop, '#6C7BA4', 1.6)
                for x in range(-80, 81, 40): flat(circle(x, y - 5 + (1 - (x / 110) ** 2) * 7, 1.8), '#8A98C0')
            flat('M-110,-110H110V-78Q60,-66 0,-72T-110,-78Z', WATER[0])
            line('M-110,-78Q-60,-66 0,-72T110,-78', '#A9DDE6', 1.6)
            for x, h in ((-58, 16), (-20, 24), (22, 14), (50, 22)):
                flat(f'M{x - 3.4},-74V{-74 + h}a3.4,3.4 0 0 0 6.8,0V-74Z', WATER[0])
                flat(circle(x - 1, -74 + h, .9), '#D9F2F4')
            for _ in range(46):
                x, y = dice.uniform(-90, 90), dice.uniform(-66, 90)
                line(f'M{x:.0f},{y:.0f}l-2,7', '#CFE4EC', .8, .6)
