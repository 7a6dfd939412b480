"""Planets of Copper Kettle: both are hot inside, and both make something of it."""
from planet import *

CRUST = '#4A3A4C', '#231B30'
CHINA, BLUE_PAINT = ('#D8CDBE', '#7F7A90'), ('#4A66A0', '#2A3B68')


def stall(material, goods=0):
    """A table under a striped roof, 14 wide."""
    for x in (-6, 6): pipe(f'M{x},1V-12', WOOD, .8)
    pane(0, -8.4, 10, 4)
    cut(box(-7, -4.6, 14, 5.6, .4), OAK, .7, .35)
    for i, x in enumerate((-4.4, -1.4, 1.6, 4.6)):
        if goods: fruit(x, -5.4, (RED, GREEN, ('#E0B040', '#8A5B36'), PLUM)[(i + goods) % 4])
        else:
            with at(x, -4.6, .34): hat(i, HATS[i])
    roof = 'M-8.4,-10.4L-6,-15H6L8.4,-10.4Z'
    cut(roof, material, .7, .35)
    with inside(roof):
        for x in (-6.6, -1.4, 3.8): flat(poly((x, -9), (x + 1.2, -16), (x + 3, -16), (x + 2.6, -9)), PAPER, .75)


def fruit(x, y, material):
    cut(circle(x, y, 1.2), material, .3, .25)


def volcano(height=36):
    """With a hat of its own, of smoke."""
    for x, y, r in ((2, -44, 8), (12, -50, 6), (-8, -48, 6)): flat(circle(x, y, r), '#4C4A68', .8)
    cone = smooth((-34, 5), (-22, -12), (-13, -30), (-10, -height), (0, -height + 3), (10, -height), (14, -28), (23, -11), (36, 5))
    halo(0, -height, 44, 'coral', 1)
    cut(cone, ('#5C4858', '#2A2036'), 4, .8)
    with inside(cone):
        for d in ('M-3,-38Q-9,-26 -4,-18T-12,6', 'M4,-38Q9,-28 5,-20T15,4', 'M0,-38V-26'):
            line(d, '#A8402E', 5)
            line(d, '#F58C3B', 3)
            glow(ribbon(d, 2.2), '#FFC46A', .9)
    with at(0, -height + 3):
        flat(circle(0, 0, 9, 2.6), '#7A2E2A')
        glow(circle(0, 0, 8, 2), '#FFC46A')
        for x, h in ((-4, 10), (0, 15), (4, 8)):
            with Pen.light, at(x, 0): flame(h)
    for x, y in ((-14, -46), (-20, -36), (15, -48), (22, -38), (-24, -26)):
        halo(x, y, 5, 'coral', .6)
        flat(circle(x, y, 1.3), '#F58C3B')


@planet
def the_spout(planet):
    """Below the market is the shop for hats, and below the shop the reason for it."""
    dice = planet.dice
    with planet.edge:
        with on(0): volcano()
        colours = RED, TEAL, ('#D9A441', '#8A5B36'), LILAC, GREEN, BLUE
        for i, degrees in enumerate((28, 40, 54, 80, 92, 118, 131, 156, 170, 196, 210, 236, 249, 276, 290, 318, 331)):
            with on(degrees, 100.5, 1.1): stall(colours[i % 6], i % 3)
        people = ('DeckJumper WoolCap', COOK, 'WardCoat SilverBun DentedSaucepan', CRAB, 'Oilskin WoolWatchCap FullBeard', ROBOT,
            'BoardingJacket HeadScarf')
        for i, degrees in enumerate((66, 105, 144, 184, 222, 263, 305)):
            with on(degrees, 100.5): somebody(people[i], 13, i % 2)
    with planet.inside:
        crust = ring(100, .9, 22)
        cut(crust, CRUST, 3, .7)
        with inside(crust):
            for i in range(16):
                with on(i * 22.5 + dice.uniform(-4, 4), 101):
                    crack = f'M0,0L{dice.uniform(-3, 3):.1f},5L{dice.uniform(-3, 3):.1f},11'
                    line(crack, '#A8402E', 1.6)
                    glow(ribbon(crack, .9), '#FFB45A')
        opening(89, '#5A3440', 1, 15, rim='#8A4A44')
        minerals(82, 16, dice, 6, 1)
        gases(82, 2, dice, 60, .8)
        room = opening(74, '#6E4048', 0, 12, depth=2.6, rim='#C48A3A', rule=1)
        with inside(room): pool(84, 'coral', 1.5)
        lamp(0, 0, 'coral', 1, 130)
        for i in range(1, 18):
            with on(i * 20, 61.5, 1.9):
                line('M-4.6,.4H4.6', OAK[1], .9)
                line('M-4.6,.2H4.6', OAK[0], .45)
                hat(i * 5 % 4, HATS[i * 3 % 8], i % 5 == 1)
        for degrees, who, flip in ((38, 'Spectacles BareHead GreatMoustache CaptainCoat PressedTrousers', False),
                (55, 'StormCurls WardCoat RoundEyes DentedSaucepan', True),
                (112, CAT, False), (163, 'LongNose DeckJumper StormLanternHat', True), (214, ROBOT, False), (262,
                'SilverBun PatchedJumper FireWatchHelmet', True),
                (310, 'HookNose BoilerVest CrownoftheTidewrack GreatMoustache', False)):
            with on(degrees, 42): somebody(who, 17, flip)
        for degrees in (75, 188, 286):      # a mirror helps
            with on(degrees, 42):
                cut(box(-4, -16, 8, 16, 4), BRASS, .8, .4)
                flat(box(-3, -15, 6, 13.6, 3), '#5B7A94')
                line('M-1.4,-5L1.8,-12', '#CFE4EC', .9, .7)
        for i in range(36): cut(slice_(i * 10 + .8, i * 10 + 9.2, 38, 42), (('#9A5348', '#55303A'), ('#8A4A44', '#4E2C38'))[i % 2], .5, .3)
        magma = opening(38, '#B4402E', .5, 9, depth=1.4, rim='#FFB45A')
        with inside(magma):
            glow(magma, '#F0702E', .6)
            for r, colour in ((31, '#F58C3B'), (23, '#FBB04A'), (14, '#FFD98A'), (7, '#FFF3CE')): glow(ring(r, 1.4, 7, r), colour, .55)
            for i in range(11):
                with on(i * 33 + dice.uniform(-8, 8), dice.uniform(24, 34)):
                    cut(smooth((-5, 0), (-2.4, -2.8), (3, -2.2), (5, .6), (1, 2.6)), CRUST, .8, .3)
        # the way up
        shaft = 'M-7,-34L-9,-66L-12,-99H12L9,-66L7,-34Z'
        line(shaft, '#2A2036', 3)
        flat(shaft, '#B4402E')
        glow(shaft, '#F58C3B', .8)
        glow('M-3.6,-30L-4,-66L-6,-99H6L4,-66L3.6,-30Z', '#FFD98A', .7)
        for x, y, r in ((-2, -50, 2.4), (3, -62, 1.8), (-3, -77, 2.8), (4, -90, 2.2)): flat(circle(x, y, r), '#FFEFC4', .9)
        halo(0, 0, 60, 'coral', .6)
    with planet.side:
        crust = ball(*CRUST)
        with inside(crust):
            for _ in range(16):
                x, y, r = dice.uniform(-90, 90), dice.uniform(-90, 90), dice.uniform(14, 26)
                flat(smooth(*((x + r * dice.uniform(.7, 1.1) * math.cos(i), y + r * dice.uniform(.6, .9) * math.sin(i)) for i in range(6))),
                    '#584660', .5)
            for points in ('M-18,-22Q-52,-40 -66,-66T-104,-84', 'M-12,6Q-26,34 -14,54T-30,108', 'M18,-6Q50,2 64,28T108,40',
                    'M4,-30Q20,-56 10,-74T30,-108', 'M40,10Q44,46 66,62T74,94',
                    'M-22,0Q-56,2 -72,24T-104,30'):
                line(points, '#2A1A2C', 17)
                line(points, '#A8402E', 12)
                line(points, '#F58C3B', 7)
                glow(ribbon(points, 4), '#FFC46A', .9)
            halo(0, -6, 74, 'coral', .9)
            cut(ring(34, 2, 9), ('#6A5264', '#2E2238'), 4, .8)
            flat(ring(22, 1.6, 7), '#7A2E2A')
            for r, colour in ((19, '#F0702E'), (13, '#FBB04A'), (6, '#FFF3CE')): glow(ring(r, 1, 6, r), colour, .95)
            for i in range(11):     # the market, from above
                with at(*spot_at(i * 33 + 10, 50 + 4 * (i % 2)), 1.3, i * 31):
                    flat(box(-6, -5, 13, 12, 1), '#1E1628', .6)
                    cut(box(-6, -6, 12, 11, 1), (RED, TEAL, ('#D9A441', '#8A5B36'), LILAC, GREEN)[i % 5], 1, .4)
                    for x in (-4, 0, 4): line(f'M{x},-5.4V4.4', PAPER, 1.3, .8)


# ---------------------------------------------------------------------------------------------------- teapot

def spout_and_handle():
    with on(-84, 95):
        line('M-34,2C-42,-46 34,-46 34,2', '#5E5E7C', 17)
        line('M-34,2C-42,-46 34,-46 34,2', CHINA[0], 13)
        line('M-33,0C-39,-42 31,-42 32,0', '#F2E9DA', 2.4, .8)
        for x, y in ((-28, -20), (-12, -31), (6, -31.6), (24, -21)): flat(circle(x, y, 2.6, 2), BLUE_PAINT[0])
    with on(78, 94):
        cut('M-27,6C-24,-16 -12,-26 -24,-50L-2,-56C8,-32 22,-22 25,6Z', CHINA, 4, .7)
        cut(smooth((-27, -50), (-12, -57), (1, -57), (-12, -48)), ('#5E5E7C', '#2E2E48'), 1, .4)
        line('M-20,-43Q-10,-47 0,-48', BLUE_PAINT[0], 2)
        for x, y, r in ((-14, -60, 4), (-18, -67, 6), (-10, -75, 8)): flat(circle(x, y + 4, r), '#7C86A6', .4)


def storm():
    """The lid."""
    for x, y, r in ((-34, -3, 15), (-17, -12, 20), (4, -15, 23), (24, -9, 18), (38, -2, 12)): cut(circle(x, y, r), ('#57608A', '#2E3560'), 3, .5)
    for x, y, r in ((-22, 0, 12), (2, -2, 15), (22, 1, 11)): flat(circle(x, y, r), '#6C76A4')
    cut(circle(3, -41, 7), BRASS, 1.6, .6)
    for x, turn in ((-44, 12), (47, -8)):
        with at(x, 2, 1.7, turn):
            zigzag()
            halo(0, 0, 16, 'lamp', .5)


def flower(r):
    """As one paints it on plates."""
    for i in range(5):
        with at(0, 0, turn=i * 72): flat(smooth((0, 0), (-r * .4, -r * .7), (0, -r), (r * .4, -r * .7)), BLUE_PAINT[0])
    flat(circle(0, 0, r * .26), '#E8DDCA')


@planet
def teapot(planet):
    """It keeps itself warm, and somebody is waiting for the sugar."""
    dice = planet.dice
    with planet.edge:
        spout_and_handle()
        with on(0, 98): storm()
    with planet.inside:
        china = ring(100, .3, 24)
        cut(china, CHINA, 4, .7)
        with inside(china):
            for i in range(24):
                with on(i * 15, 94): flat(circle(0, 0, 3.4, 2.4) + circle(-5.6, 1.4, 1.3) + circle(5.6, 1.4, 1.3), BLUE_PAINT[0])
            line(ring(98), BLUE_PAINT[0], .9)
        opening(88, '#7A3E2C', .2, 16, depth=3, rim='#F2E9DA', rule=.8)
        tea = ring(84, .8, 9)
        flat(tea, '#8E4A2C')
        with inside(tea):
            for r, colour, o in ((79, '#D98A45', .8), (72, '#D98A45', .5), (64, '#E8A860', .35), (56, '#E8A860', .3)): line(ring(r, .8, 5, r),
                    colour, 1.3, o * .7)
            pool(90, strength=1.1)
        glow(tea, '#C9743A', .16)
        lamp(0, 0, 'lamp', .9, 140)
        for degrees, r, s, turn in ((24, 68, 1, 20), (70, 74, .8, -30), (128, 66, 1.1, 50), (170, 75, .8, 10), (262, 74, .9, 30), (344, 62, 1, -10)):
            with on(degrees, r, s), at(0, 0, turn=turn): cut('M-7,0Q0,-5 7,0Q0,5 -7,0ZM-7,0L-10,1', GREEN, .8, .4)
        for degrees, r in ((40, 76), (190, 60), (292, 60)):
            with on(degrees, r): cut(box(-4, -4, 8, 8, .8), PAGE, 1, .4)
        for degrees, r, size in ((66, 64, 11), (160, 69, 9), (318, 71, 8)):
            with on(degrees, r): lemon(size)
        with on(254, 60, 1.25): biscuit()
        with on(-16, 62, 1.2): boat(17, RED)
        with on(108, 69, 1.35): raft()
        with on(216, 56, 1.25): tea_bag()
        opening(46, '#2E2238', .3, 16, depth=2.4, rim='#E0A060')
        for i in range(30): flat(slice_(i * 12 + .8, i * 12 + 11.2, 41.4, 45.2), ('#6A4038', '#7C4A3C', '#5A3438')[i % 3])
        opening(40, '#3A1E2A', 0, 12, depth=2, rim='#C9743A')
        halo(0, 0, 62, 'lamp', .5)
        for i in range(9):
            with on(i * 40, 13), Pen.light:
                for colour, k in (('#C9743A', 1), ('#FBC765', .7), ('#FFF3CE',
                        .4)): flat(f'M{-6 * k},2Q{-8 * k},{-9 * k} 0,{-24 * k}Q{8 * k},{-9 * k} {6 * k},2Z', colour)
        cut(circle(0, 0, 14), IRON, 1.6, .6)
        for i in range(6):
            with on(i * 60, 8): flat(circle(0, 0, 2), '#F0803C')
    with planet.side:
        china = ball(*CHINA, .2)
        with inside(china):
            flat(circle(-26, -24, 84), '#E4DACB', .7)
            for y, h in ((-82, 3), (-76, 1.2), (78, 1.2), (83, 3)): line(f'M-110,{y - 16}Q0,{y + 14} 110,{y - 16}', BLUE_PAINT[0], h)
            for i in range(9):
                x = -72 + i * 18
                with at(x, 66 - (x / 100) ** 2 * 26): flower(6)
            harbour_scene()
            line('M-80,-26A86,86 0 0 1 -44,-74', '#FFFFFF', 5, .7)


def harbour_scene():
    """What somebody painted on it, in blue."""
    blue, pale = BLUE_PAINT[0], '#8CA0CC'
    flat('M-74,34Q-40,22 0,30T78,26V36Q40,42 0,40T-74,42Z', pale, .8)
    flat('M-60,30Q-52,8 -30,10Q-16,14 -10,30Q-36,36 -60,30Z', blue)
    line('M-44,12Q-48,-14 -34,-34M-42,-4Q-30,-12 -22,-12M-43,-16Q-56,-24 -60,-22', blue, 3)
    for x, y in ((-34, -38), (-26, -32), (-42, -36), (-18, -14), (-24, -20), (-62, -24), (-56, -30), (-50, -42)): flat(circle(x, y, 7, 5.4), blue, .9)
    cut('M16,24V2H44V24Z', (blue, BLUE_PAINT[1]), 1, .2)
    for y, w in ((2, 22), (-10, 16)): flat(f'M{30 - w},{y}Q{30 - w * .4},{y - 3} 30,{y - 11}Q{30 + w * .4},{y - 3} {30 + w},{y}Z', blue)
    flat(box(23, -10, 14, 10, 0), pale)
    for x in (22, 34): flat(box(x, 8, 5, 9, 2), '#E8DDCA')
    line('M-12,28Q2,10 16,24', blue, 3)
    for x in (-6, 2, 10): line(f'M{x},{20 - (x - 2) ** 2 * -.05}V30', blue, 1.4)
    with at(54, 30, 1.3):
        flat('M-8,-2H8L5,3H-5Z', blue)
        flat('M0,-3V-14L7,-4Z', blue)
    for x, y, s in ((0, -44, 1.3), (16, -50, 1)): line(f'M{x - 8 * s},{y - 3 * s}Q{x - 3 * s},{y - 6 * s} {x},{y}Q{x + 3 * s},{y - 6 * s} {x + 8 * s},{y - 2 * s}', blue, 2.6 * s)


def lemon(size):
    """A slice; somebody asked for two."""
    cut(circle(0, 0, size), ('#F4C948', '#B4843C'), size * .12, .4)
    flat(circle(0, 0, size * .84), '#FBEFC0')
    for i in range(8):
        with at(0, 0, turn=i * 45): flat(smooth((0, -size * .12), (-size * .22, -size * .6), (0, -size * .76), (size * .22, -size * .6)), '#F6D668')


def biscuit():
    """Was a fine island this morning."""
    with at(-3, -8): somebody('WardCoat SideParting Spectacles RoundEyes 175 193', 13, True)
    flat(circle(0, 4, 13, 3), '#5A2E22', .5)
    cut('M-12,-7Q-13,-9 -10,-8.6H8Q12,-9 11,-5L7,-2L9,1L4,2L5,5L-1,4L-4,6L-9,4Q-12,2 -12,-7Z', ('#D9A460', '#8E5C3A'), 1.4, .5)
    for x, y in ((-8, -5), (-4, -5), (0, -5), (4, -5), (-8, -1), (-4, -1), (0, -1)): flat(circle(x, y, .7), '#8E5C3A')
    for x, y in ((10, 3), (7, 7), (12, 6)): flat(circle(x, y, 1), '#D9A460')


def raft():
    """Two lumps are enough to sit on."""
    with at(1, -2): somebody('DeckJumper SilverBun Spectacles Whistle', 13)
    for x in (-4.5, 4): cut(box(x - 4, -4, 8, 8, .8), PAGE, 1, .4)
    with at(-4, -4, 1.2): mug()


def tea_bag():
    line('M0,-6Q4,-14 1,-22', PAPER, .6)
    cut(box(-2, -27, 6, 5, .4), RED, .4, .3)
    cut('M-6,-4L-3,-7H3L6,-4V8H-6Z', ('#C9A070', '#7C5040'), 1, .4)
    line('M-5,-3H5', '#7C5040', .6)
    flat(circle(-2, 1.4, .9) + circle(2, 1.4, .9), DARK)
    line('M-1.4,4q1.4,1 2.8,0', DARK, .5)
