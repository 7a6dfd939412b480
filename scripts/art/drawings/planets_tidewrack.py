"""Planets of Tidewrack: pirates, and what they eat."""
from planet import *

REEF, REEF_FLOOR = ('#B4564A', '#5E2E42'), '#8A4650'
BROTH = ('#D08A45', '#7C4634')


def reef(height, lean=0.0):
    """One point of the crown."""
    cut(smooth((-17, 4), (-13, -height * .34), (-5 + lean * .6, -height * .7), (lean, -height), (5 + lean * .7, -height * .66), (12, -height * .3),
        (18, 4)), REEF, 3, .6)
    flat(smooth((-9, 0), (-7, -height * .3), (-1 + lean * .6, -height * .62), (-3, -height * .2)), '#D0705A', .5)
    for x, y, w in ((6, .1, 7), (2, .26, 6), (5, .4, 4), (0, .56, 4)): line(f'M{x - w},{-height * y}q{w * .6},{-2} {w * 1.4},{1}', '#84333A', .7, .7)


def garland(start, end, r):
    points = [spot_at(start + 3 + (end - start - 6) * i / 12, r - 17 * math.sin(i * math.pi / 12) ** .8) for i in range(13)]
    line(smooth(*points, closed=False), HEMP, .5)
    for i, (x, y) in enumerate(points[2:-2:2]):
        halo(x, y, 7, ('lamp', 'coral', 'glass')[i % 3], .6)
        cut(circle(x, y, 1.5), (('#F4B740', '#A8692C'), (CORAL, '#84333A'), TEAL)[i % 3], .4, .2)
        glow(circle(x, y, 1.2), LIGHT[('lamp', 'coral', 'glass')[i % 3]][1], .9)


def wreck(length=20):
    """Half of a ship, with a lamp in it: somebody has moved in."""
    w = length / 2
    cut(f'M{-w},-7Q{-w * .7},1 {-w * .5},2H{w * .8}L{w * .5},-3L{w * .9},-6L{w * .6},-9Z', WOOD, 1.2, .4)
    pipe(f'M{-w * .2},-7L{w * .1},{-length}', WOOD, 1)
    flat(f'M{w * .1},{-length}L{-w * .9},{-length + 2}L{-w * .6},{-length + 5}L{-w},{-length + 8}L{w * .04},{-length + 7}Z', '#231B30')
    pane(-w * .3, -5, 2, 2.2)
    pane(w * .1, -5, 2, 2.2)


@planet
def broken_crown(planet):
    """Seven caves, one for each reef, around a crown that is only good for soup."""
    dice = planet.dice
    with planet.edge:
        for i in range(7):
            with on(i * 360 / 7):
                if i == 2:          # the broken one, with a mast in its place
                    cut(poly((-17, 4), (-13, -10), (-8, -13), (-5, -9), (0, -15), (4, -8), (9, -11), (17, 4)), REEF, 2.6, .6)
                    pipe('M0,-6L3,-42', WOOD, 2.2)
                    pipe('M-11,2L1,-22M14,2L2,-24', WOOD, 1.3)
                    flat('M3.4,-42L20,-38L15,-34L20,-30L2.6,-29Z', '#231B30')
                    line('M8,-37.4V-32M6.4,-37q0,3 1.8,3t1.8,-3', PAPER, .9)
                else:
                    reef(46 if i == 0 else 36 + 4 * (i % 3), (i * 3) % 7 - 3)
                    for x, y in ((-2, -13), (3.6, -19), (-1, -25))[:2 + i % 2]: pane(x, y, 2.8, 3.6)
                    if i == 0:
                        halo(-3, -48, 22, 'coral', .9)
                        flat(circle(-3, -47, 2.6), '#3A1A24')
                        with Pen.light, at(-3, -45): flame(9)
        for i in range(7):          # lamps on strings, from point to point
            if i not in (1, 2): garland(i * 360 / 7, (i + 1) * 360 / 7, 124)
        for degrees, length, flip in ((26, 20, False), (128, 17, True), (180, 20, False), (284, 18, True)):
            with on(degrees, 100.5, flip=flip): wreck(length)
        for degrees in (77, 232, 335):
            with on(degrees, 100.6): boat(12, ('#2B2440', '#171426'))
    with planet.inside:
        sea = ring(100, .8, 22)
        cut(sea, ('#3D5A78', '#1E2C4A'), 3, .7)
        with inside(sea):
            line(ring(96, .8, 20, 1), '#7FA3C0', .5, .5)
            for i in range(7): cut(arc(i * 360 / 7 - 21, i * 360 / 7 + 21, 80, 101, .3), REEF, 2, .6)
        opening(91, REEF_FLOOR, .9, 14, rim='#D0705A')
        minerals(86, 16, dice, 8, .72)
        gases(86, 2, dice, 30, .7)
        lamp(0, 0, 'lamp', .9, 150)
        scenes = hammock, hoard, galley_stove, guns, flag_maker, bath, parrots
        for i, scene in enumerate(scenes):
            middle = i * 360 / 7
            with cave(middle - 22, middle + 22, 46, 81, '#6A3844', '#E08A6A'), at(0, 0, 1.4): scene()
        floor(44, OAK, 28, 3.4)
        opening(40, '#3A2230', 0, 12, depth=2, rim='#C48A3A')
        pool(50)
        # the crown lies on its back
        points = []
        for i in range(7):
            a = i * 360 / 7
            tall = 25 if i == 2 else 36
            points += [spot_at(a - 17, 20), spot_at(a - (5 if i == 2 else 0), tall)] + ([spot_at(a + 3, 22), spot_at(a + 7, 26)] if i == 2 else [])
        cut(poly(*points), GOLD, 2.4, .9)
        for i in range(7):
            if i != 2:
                with on(i * 360 / 7, 36): cut(circle(0, 0, 2.2), (CORAL, '#84333A') if i % 2 else TEAL, .6, .3)
        cut(circle(0, 0, 22), GOLD, 2, .9)
        line(circle(0, 0, 20.4), '#FFE3A0', .6, .8)
        flat(circle(0, 0, 18.6), '#5B2C30')
        flat(circle(0, .8, 17.8), BROTH[0])
        glow(circle(0, .8, 17.8), '#E08A3A', .35)
        for r in (14, 9.6): line(ring(r, .6, 5, r), '#EDB66A', .7, .7)
        for x, y, r, kind in ((-7, -6, 3.6, 0), (6, -8, 3, 1), (9, 3, 3.4, 0), (-10, 5, 2.8, 1), (0, 10, 3.4, 0), (-1, 0, 2.8, 1)): morsel(x, y, r,
                kind)
        with at(5, 6, turn=-36):        # the seventh point makes a fine spoon
            cut('M-2,0L0,-30L2,0Z', GOLD, .8, .4)
            cut(circle(0, 2, 4.4, 5.4), GOLD, 1, .4)
    with planet.side:
        sea = ball('#34557A', '#1B2A4A')
        with inside(sea):
            for r, k in ((93, .3), (88, .45), (22, .5)): line(ring(r, 1.2, 9, r), '#7FA3C0', .9, k)
            flat(ring(79, 2, 14), '#4A7C96', .7)
            flat(ring(35, 1.6, 7), '#34557A')
            for i in range(7):          # bridges, as far as there is somewhere to go
                if i not in (1, 2):
                    line(curve(i * 360 / 7 + 12, (i + 1) * 360 / 7 - 12, 60), '#2E1E2C', 4)
                    line(curve(i * 360 / 7 + 12, (i + 1) * 360 / 7 - 12, 60), STRAW[0], 2.6, 1, '1.8 1')
            for i in range(7):
                x, y = spot_at(i * 360 / 7, 57)
                reach = [dice.uniform(.86, 1.12) * (.5 if i == 2 and k in (0, 1, 8) else 1) for k in range(9)]
                layer = lambda size: smooth(*((x + size * k * math.sin(j * .698 + i), y - size * .86 * k * math.cos(j * .698 + i)) for j, k in enumerate(reach)))
                with at(0, 2.6): flat(layer(24), '#24405E', .6)
                for size, tone in ((22, REEF), (16, ('#C4644F', '#84333A')), (9.6, ('#D98468', '#A04A44'))): cut(layer(size), tone, 2, .5)
                for dx, dy, w in ((-6, 3, 8), (5, 7, 7), (2, -5, 7))[i == 2:]:
                    with at(x + dx, y + dy): house(w, 5 + (i + w) % 3, (PLASTER, WOOD, BRICK)[(i + w) % 3], (('#3A3050', '#1C1830'), TILES)[w % 2], 2)
            with at(-3, 9, 2.7):        # the one that everybody knows
                boat(15, ('#2B2440', '#171426'))
                line('M3.4,-8.6V-5.8M2.4,-8.4q0,1.6 1,1.6t1,-1.6', PAPER, .5)
            for x, y in ((-78, 34), (80, -30), (14, 88)):
                with at(x, y, 1.2): boat(13, ('#2B2440', '#171426'))


def morsel(x, y, r, kind=0):
    """What floats in soup: a dumpling, or a slice of carrot."""
    if kind:
        cut(circle(x, y, r), ('#E8793A', '#9A4630'), r * .3, .3)
        line(f'M{x - r * .5},{y}H{x + r * .5}M{x},{y - r * .5}V{y + r * .5}', '#F7B070', r * .18)
    else:
        cut(smooth((x - r, y + r * .3), (x - r * .6, y - r * .7), (x + r * .3, y - r * .85), (x + r, y + r * .1), (x + r * .3, y + r * .8)),
            ('#F0DFC0', '#B08A70'), r * .3, .4)
        line(f'M{x - r * .4},{y - r * .3}q{r * .4},{-r * .3} {r * .8},0', '#C8A284', r * .16)


def hammock():
    line('M-15,-19Q0,-5 15,-19', HEMP, .8)
    with at(7, -9.4, turn=-78): somebody('PatchedLeather HeadScarf FullBeard SleepyEyes LongNose', 14)
    cut('M-12,-15Q-6,-10 0,-10.4Q7,-10 12,-15Q9,-4 0,-3.4Q-9,-4 -12,-15Z', ('#7A6E9A', '#3E3764'), 1, .4)
    for x in (-6, -2, 2, 6): line(f'M{x},-9.6Q{x * .9},-6 {x * .8},-4.4', '#A79CC8', .5, .7)
    lantern(10, -21, scale=.7, cord=4, reach=10)
    with at(-3, 0, .7): cat()


def hoard():
    cut(smooth((-15, 1), (-9, -6), (-2, -9), (6, -7), (14, 1)), GOLD, 1.4, .5)
    for x, y in ((-9, -4), (-4, -7), (1, -5), (5, -6), (8, -2), (-2, -2), (11, -.4)): flat(circle(x, y, 1, .7), '#FFE3A0')
    halo(0, -6, 20, 'lamp', .7)
    with at(-1, -7): somebody(CRAB, 14)


def galley_stove():
    with at(-7, 0):
        cut(box(-6, -9, 12, 9, .8), IRON, 1, .4)
        with at(0, -4.4): fire(2.6)
        with at(0, -9, 1.1): bucket(9, 6, COPPER)
        with at(0, -16): steam(9)
    with at(7, 0): somebody(COOK + ' SoupLadle', 15, True)


def guns():
    with at(-2, 0):
        cut('M-8,-9L8,-7.4V-3L-8,-2.4Q-11,-5.6 -8,-9Z', STEEL, 1.2, .5)
        for x in (-5, 4):
            with at(x, -1.6): wheel(2.6, OAK, 5, .8)
    for x, y in ((10, -1.6), (13, -1.6), (11.5, -4.2)): cut(circle(x, y, 1.6), STEEL, .5, .3)
    with at(-1, -8, .62): cat()
    lantern(7, -20, scale=.8, cord=14, reach=14)


def flag_maker():
    """It is her third skull today. They all smile."""
    cut(box(-11, -7.4, 15, 1.4, .3), OAK, .4, .3)
    line('M-9,-6V0M2,-6V0', OAK[1], 1)
    cut('M-10,-8L4,-8L8,-1L6,3H-4Z', ('#2B2440', '#14122A'), .8, .4)
    flat(circle(0, -4.4, 2.2) + box(-1.2, -3, 2.4, 2, .3), PAPER)
    line('M-1,-3.8q1,1 2,0', DARK, .4)
    with at(10.6, 0): somebody('StormCurls BoardingJacket Spectacles', 15, True)
    lantern(-6, -20, scale=.8, cord=14, reach=14)


def bath():
    """Pirates are cleaner than people say."""
    with at(0, 0):
        with at(0, -1): somebody('HookNose HeadScarf BoardingJacket Whistle', 14)
        cut('M-10,-9H10L8,0H-8Z', COPPER, 1.2, .5)
        for x, r in ((-8, 2.2), (-5, 2.8), (-1, 2.4), (3, 3), (7, 2.4)): cut(circle(x, -9.4, r), MILK_FOAM, .4, .3)
        with at(11, 0, .5): crate(9, 7, OAK)
    lantern(-11, -21, scale=.8, cord=14, reach=14)


def parrots():
    """The crew of the one ship that never paid."""
    pipe('M-14,-17H14', WOOD, 1)
    for x, material in ((-9, RED), (-3, TEAL), (3, ('#E0B040', '#8A5B36')), (9, GREEN)):
        with at(x, -17):
            cut('M-2.2,2Q-3,-5 0,-6.4Q3,-6 2.4,-1L1,7L-.6,3Z', material, .6, .3)
            flat(poly((1.6, -5), (4, -3.8), (1.8, -3)), '#F0D8AC')
            flat(circle(.6, -4.6, .55), PAPER)
    with at(4, 0): somebody('DeckJumper BareHead GreatMoustache PotatoNose', 13)
    with at(-10, 0): barrel(7, 8)


HEMP, MILK_FOAM = '#B98A5A', ('#DCE8F0', '#8FA0BE')


# ---------------------------------------------------------------------------------------------------- soup

def puff(size, material=('#E9C48C', '#A8705A')):
    """A heap of warm cloud on the edge."""
    for x, y, r in ((-.7, 0, .5), (.66, .06, .46), (0, -.2, .66)): cut(circle(x * size, y * size, r * size), material, size * .16, .5)


def spoon(length=60):
    pipe(f'M0,0V{-length}', SILVER, 3)
    cut(smooth((-3, -length + 2), (-4.4, -length - 8), (0, -length - 14), (4.4, -length - 8), (3, -length + 2)), SILVER, 1.4, .6)
    flat(circle(0, -length - 8, 1.4), '#0F1626')


@planet
def soup_bowl(planet):
    """It keeps itself warm, and nobody asks what the large one in the middle is."""
    dice = planet.dice
    with planet.edge:
        with on(34, 96): spoon(34)
        for i in range(26):
            with on(i * 360 / 26 + dice.uniform(-3, 3), 98): puff(dice.uniform(9, 14))
        for degrees, height in ((-20, 20), (8, 26), (72, 20), (150, 22), (214, 20), (290, 24)):
            with on(degrees, 110): steam(height)
        with on(-48, 107, 1.4): fisher()
        with on(118, 108, 1.1): morsel(0, -3, 7)
        with on(184, 108, 1.1): morsel(0, -2, 6, 1)
        with on(254, 107): boat(15, RED)
    with planet.inside:
        cut(ring(100, 1.6, 26), ('#E9C48C', '#A8705A'), 3, .8)
        opening(92, '#F3DDB2', 1.4, 22, 1, rim='#FFF0CF')
        soup = opening(86, BROTH[0], 1.2, 18, 2, depth=3, rim='#F0B868')
        with inside(soup):
            for r, colour, k in ((80, '#E3A24E', .7), (72, '#E3A24E', .7), (63, '#E8B060', .5), (54, '#E8B060', .5), (46, '#F0C070', .4)):
                line(ring(r, 1.1, 7, r), colour, 1.6, k)
            for _ in range(70):         # drops of fat
                with on(dice.uniform(0, 360), dice.uniform(40, 83)): flat(circle(0, 0, dice.uniform(.5, 1.7)), '#F5CB7C', .75)
        with inside(soup): pool(92, strength=1.2)
        lamp(0, 0, 'lamp', .9, 150)
        for degrees, r, size, turn in ((96, 62, 1.2, 0), (178, 59, 1.35, 8), (24, 60, 1.3, -8), (270, 59, 1.1, 5)):
            with on(degrees, r, size), at(0, 0, turn=turn): dumpling_house()
        wash_line(36, 86, 67)
        for degrees, r, size, kind in ((8, 80, 6, 1), (48, 80, 6, 1), (60, 80, 6, 1), (118, 78, 6, 1), (134, 62, 5.4, 0), (150, 77, 7, 1),
                (208, 77, 7, 1), (254, 76, 6, 1), (292, 58, 6, 0), (340, 62, 8, 1), (345, 76, 6, 0)):
            with on(degrees, r): morsel(0, 0, size, kind)
        for degrees, r in ((44, 76), (114, 66), (146, 64), (200, 60), (222, 66), (286, 76), (318, 80), (4, 66)):
            for k in range(3):
                with on(degrees + k * 3.4, r + k % 2 * 3): marble(0, 0, 1.9, '#8DBB5A', '#4B6E42')
        for degrees, r, turn in ((62, 48, 20), (206, 68, -30), (302, 66, 40)):      # noodles
            with on(degrees, r), at(0, 0, turn=turn):
                for width, colour in ((3, '#A8703E'), (2.2, '#F5E0AC')): line('M-14,0q4,-6 8,0t8,0t8,0', colour, width)
        with on(238, 72, 1.6):         # somebody brought a fork
            rower()
        with on(310, 72, 1.5): bather()
        with on(122, 72, .9):
            with at(0, 0, turn=24):
                bottle(5, 8, GLASSWARE)
                flat(box(-1.4, -6, 2.8, 4.4, .3), PAPER)
        # the large one
        body = ring(36, 1.4, 9)
        cut(body, ('#F0DFC0', '#B08A70'), 4, .9)
        for i in range(14):
            with on(i * 360 / 14, 32): line('M0,-3Q3,2 1,8', '#C8A284', 1, .9)
        room = opening(23, '#6A4038', 0, 12, depth=2.2, rim='#B98A5A', rule=1.2)
        with inside(room):
            pool(30)
            for y in (-16, -10, -4): line(f'M-24,{y}H24', '#543030', .5)
            flat(box(-24, 12, 48, 14, 0), '#4A2C30')
            for x in (-14, 10): cut(box(x, 3, 2.4, 11, .8), OAK, .8, .4)
            cut(box(-14, 7, 26, 4, 1), OAK, .8, .4)
            cut(box(-11, 3.4, 8, 4, 1.8), LINEN, .6, .3)
            with at(9, 4.6, turn=-86): somebody(COOK + ' SleepyEyes', 18)
            cut('M-2,3Q1,-4 6,-3T11,2V10H-3Z', RED, .8, .4)
            for x in (1, 5, 9): line(f'M{x - 1},-2V10', '#F4D8B0', .5, .6)
            lantern(1, -15, cord=7, reach=16)
            for x, y, s in ((-12, -3, .8), (-15, -8, 1.1)): line(f'M{x},{y}h{2.4 * s}l{-2.4 * s},{2.6 * s}h{2.4 * s}', PAPER, .6, .8)
    with planet.side:
        cloud = ball('#E3BB84', '#9A6450', 1.6, 26)
        with inside(cloud):
            for i, (y, h, colour) in enumerate(((-88, 20, '#F0D2A0'), (-60, 14, '#D9A566'), (-40, 24, '#F3DDB2'), (-8, 16, '#D08A45'),
                    (14, 22, '#EDC68C'), (44, 15, '#C97B3A'), (64, 26, '#E9C48C'))):
                wave = lambda x, p: round(4 * math.sin(x / 17 + i * 1.7 + p) - (x / 100) ** 2 * 10, 1)
                path = smooth(*((x, y + wave(x, 0)) for x in range(-112, 113, 16)), *((x, y + h + wave(x, 1)) for x in range(112, -113, -16)))
                with at(0, 2.4): flat(path, '#9A6450', .5)
                flat(path, colour)
            for x, y, r, kind in ((-52, -4, 12, 0), (-20, 4, 8, 1), (24, -2, 11, 0), (60, 6, 8, 1), (-30, 54, 11, 1), (16, 54, 9, 0), (52, 48, 7, 1),
                    (-66, 48, 7, 0), (-34, -52, 9, 1),
                    (10, -54, 7, 0), (44, -48, 9, 1)):
                with at(0, 1.6): flat(circle(x, y + r * .3, r * 1.25, r), '#9A5A38', .35)
                morsel(x, y, r, kind)
            for x, y in ((-4, -6), (2, -9), (40, 54), (-50, 60), (-8, 60), (70, -50), (-70, -44)): marble(x, y, 3, '#8DBB5A', '#4B6E42')
            with at(-8, 20, 1.5): boat(16, RED)


def dumpling_house():
    """Whoever lives here is never cold."""
    with at(2.6, -16): steam(7)
    with at(-2, -5): house(9, 7, PLASTER, TILES)
    with at(7, -4): leaves(8, 4, ('#7FB050', '#456A3A'))
    flat(circle(0, 4.4, 13, 3), '#A8602E', .45)
    cut(smooth((-12, 1), (-9, -4), (-2, -6), (6, -5.4), (11, -2), (12, 2), (6, 6), (-7, 6)), ('#F0DFC0', '#B08A70'), 1.8, .6)
    for x in (-7, -3, 1, 5): line(f'M{x},-3.4q1.4,2 .6,4.4', '#C8A284', .7)


def wash_line(start, end, r):
    """From house to house."""
    points = [spot_at(start + (end - start) * i / 8, r - 3 * math.sin(i * math.pi / 8)) for i in range(9)]
    line(smooth(*points, closed=False), '#F5E0AC', .5)
    for i, (x, y) in enumerate(points[1:-1]):
        with at(x, y, turn=start + (end - start) * (i + 1) / 8):
            if i % 3 == 1: cut('M-2,0H2V3L4,6L2.4,7L-2,3.4Z', RED, .4, .3)
            else: cut(box(-2.2, 0, 4.4, 5.4, .3), (LINEN, TEAL, LILAC)[i % 3], .4, .3)


def fisher():
    """Sits on the cloud with a long spoon."""
    somebody('Oilskin WoolCap FullBeard', 15)
    line('M3,-6L18,-18V-2', WOOD[0], .7)
    cut(circle(18, -1, 2, 1.5), SILVER, .4, .3)


def rower():
    cut('M-11,-3.4Q0,1 11,-3.4Q9,4 4,4.6H-5Q-10,3 -11,-3.4Z', OAK, 1, .5)
    with at(0, 1): somebody('DeckJumper StormCurls LongNose StraightLine', 13)
    cut('M-11,-3.4Q0,1 11,-3.4Q9,4 4,4.6H-5Q-10,3 -11,-3.4Z', OAK, 1, .5)
    with at(4, -5, turn=52):
        pipe('M0,-9V9', SILVER, 1)
        for x in (-1.6, 0, 1.6): pipe(f'M{x},9V14', SILVER, .7)
        line('M-1.6,9H1.6', SILVER[0], 1)


def bather():
    somebody(OTTER, 13)
    line(circle(0, -4, 5.4, 2.2), '#84333A', 3)
    line(circle(0, -4.2, 5.4, 2.2), CORAL, 2.2)
    line(circle(0, -4.2, 5.4, 2.2), PAPER, 2.2, 1, '3 5')


# ---------------------------------------------------------------------------------------------------- its moon

def ladle_(length, width):
    """Hangs from 0,0."""
    pipe(f'M0,0V{length - width}', SILVER, max(.9, width * .16))
    line(f'M0,.4q{-width * .2},{-width * .4} {width * .16},{-width * .5}', SILVER[0], max(.7, width * .12))
    cut(f'M{-width / 2},{length - width}H{width / 2}Q{width * .5},{length - width * .3} 0,{length - width * .3}Q{-width * .5},{length - width * .3} {-width / 2},{length - width}Z', SILVER,
        width * .12, .4)


@planet
def ladle(planet):
    """A moon for those who collect ladles."""
    dice = planet.dice
    with planet.edge:
        with on(32, 94):
            pipe('M0,4V-52', TIN, 11)
            line('M0,-46Q-14,-66 6,-66T14,-48', TIN[1], 9)
            line('M0,-46Q-14,-66 6,-66T14,-48', TIN[0], 6)
        for degrees, kind in ((-30, 0), (96, 1), (170, 0), (236, 1)):
            with on(degrees, 101, 1.5): house(8, 6 + kind * 4, SLATE, TILES)
    with planet.inside:
        cut(ring(100), TIN, 4, .9)
        line(ring(96), '#C3CCDF', 1, .5)
        opening(91, '#4C5470', .6, 12, rim='#A4AEC4')
        minerals(85, 16, dice, size=.9)
        gases(85, 2, dice, 60, .8)
        room = opening(78, '#5A3B3C', 0, 12, depth=3, rim='#C48A3A', rule=1.2)
        lamp(0, 0, 'lamp', .9, 150)
        with inside(room):
            for r in (68, 56): line(ring(r), '#4A2F36', .8, .8)
        with inside(room):
            pool(88, strength=1.6)
            for i in range(36):
                (x0, y0), (x1, y1) = spot_at(i * 10, 31), spot_at(i * 10, 56)
                line(f'M{x0},{y0}L{x1},{y1}', '#4A2F36', .6)
        line(ring(74), BRASS[1], 2.4)
        line(ring(74), BRASS[0], 1.4)
        for i in range(18):             # from the largest to the smallest
            size = 17 - i * .72
            with on(i * 20, 74), at(0, 0):
                ladle_(size * 1.7 + 3, size)
                cut(box(-3, -3.4, 6, 2.4, .4), BRASS, .4, .3)
        floor(31, OAK, 24, 3)
        hall = opening(27, '#3E2838', 0, 12, depth=2, rim='#C48A3A')
        with inside(hall): pool(32, strength=1.3)
        with on(-20, 31):               # for the smallest
            pipe('M-7,0V-14', BRASS, .9)
            line(circle(-7, -20, 6), BRASS[0], 1.4)
            flat(circle(-7, -20, 5.4), '#A9DDE6', .25)
        for degrees, who, flip in ((-52, 'Spectacles SilverBun HarbourMasterCoat 174 193', False), (-82, CAT, False),
                (-112, 'ChartCoat BareHead GreatMoustache RoundEyes 172', False), (-142, OTTER, True),
                (192, COOK, False), (160, 'PatchedJumper StormCurls EasySmile 176 191', True)):
            with on(degrees, 31): somebody(who, 18, flip)
        with on(104, 31):               # the guard has seen them all
            cut(box(-5, -6, 10, 1.6, .4), OAK, .5, .4)
            cut(box(-6, -15, 1.8, 15, .5), OAK, .4, .3)
            pipe('M4,-4.6V0', OAK, 1)
            with at(-1, -4.6): somebody('CaptainCoat PeakedCap FullBeard SleepyEyes 173 194', 15, False, 8)
            line('M6,-20h2.4l-2.4,2.6h2.4M11,-24h3l-3,3.2h3', PAPER, .7, .8)
        for a, b in ((20, 50), (50, 80)):       # not to be touched
            for k in (a, b):
                with on(k, 31): pipe('M0,0V-7', BRASS, 1)
            (x0, y0), (x1, y1), (cx, cy) = spot_at(a, 38), spot_at(b, 38), spot_at((a + b) / 2, 34)
            line(f'M{x0},{y0}Q{cx},{cy} {x1},{y1}', RED[0], 1.3)
        cut(circle(0, 0, 18), PLUM, 1.6, .7)     # the first one
        line(circle(0, 0, 15.4), LAMP, .7)
        halo(0, 0, 26, 'lamp', .35)
        with at(-1, -12): ladle_(25, 13)
    with planet.side:
        bowl = ball(*TIN, .2)
        with inside(bowl):
            for r, colour in ((84, '#66739A'), (79, '#7C8AAE'), (62, '#8F9CBC'), (42, '#A4B0CC')):
                with at(-(84 - r) * .16, -(84 - r) * .2): flat(ring(r), colour)
            cut(ring(60, 1.4, 7), BROTH, 3, .6)
            for r in (50, 38): line(ring(r, 1, 5, r), '#EDB66A', 1.4, .7)
            for x, y, r, kind in ((-22, -14, 13, 0), (18, -22, 10, 1), (24, 18, 12, 0), (-14, 26, 9, 1)): morsel(x, y, r, kind)
            line('M-74,-30A80,80 0 0 1 -30,-74', '#F4F8FF', 4, .6)
