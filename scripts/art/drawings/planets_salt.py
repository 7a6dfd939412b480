"""Planets of Salt Lantern: nothing goes down in one, and nobody stays away from the other."""
from planet import *

BRINE_SEA, SALT = ('#3F9A8E', '#1C4C58'), ('#E4EEF0', '#8FAAB8')
WAX = ('#8FBF72', '#3F6E52')


def salt(size, dice):
    for dx, k in ((-.5, .6), (.5, .7), (0, 1)):
        with at(dx * size, 0, turn=dice.uniform(-14, 14)):
            s = size * k
            cut(poly((-s * .5, 0), (-s * .5, -s * .8), (0, -s * 1.05), (s * .5, -s * .8), (s * .5, 0), (0, s * .2)), SALT, s * .26, .4)
            flat(poly((-s * .5, -s * .8), (0, -s * 1.05), (s * .5, -s * .8), (0, -s * .58)), '#FFFFFF')


def anvil():
    cut('M-9,-8H7Q6,-4.6 2.4,-4V-2L5,0H-5L-2.4,-2V-4.4Q-7,-5 -9,-8Z', IRON, .9, .5)


def anchor():
    pipe('M0,-13V0', IRON, 1.6)
    pipe('M-3,-10H3', IRON, 1.2)
    line('M-6,-4Q-5,1 0,1T6,-4', IRON[1], 2.2)
    line('M-6,-4Q-5,1 0,1T6,-4', IRON[0], 1.4)
    line(circle(0, -14.4, 1.5), IRON[0], .9)


def piano():
    cut(box(-8, -13, 16, 13, .6), ('#3A2A3E', '#1C1426'), 1, .45)
    cut(box(-9, -6.4, 18, 2.4, .4), ('#4A3448', '#241A2E'), .4, .35)
    flat(box(-8, -6, 16, 1.4, 0), PAPER)
    for x in range(-7, 8, 2): line(f'M{x},-6v.9', DARK, .5)
    flat(box(-4, -11.6, 8, 3.6, .2), PAGE[0])


def safe():
    cut(box(-6, -11, 12, 11, .8), STEEL, 1, .45)
    cut(box(-4.6, -9.6, 9.2, 8.2, .5), ('#6A789E', '#3F4C70'), .6, .3)
    with at(0, -5.6): wheel(2.2, BRASS, 4, .7)


def swimmer(who, flip=False):
    """Lies on the water as on a sofa."""
    with at(-8, -1.6, turn=84): somebody(who, 15)


@planet
def brine(planet):
    """The prize lies at the bottom. It has been there for a while."""
    dice = planet.dice
    with planet.edge:
        for i, (degrees, size) in enumerate(((8, 13), (17, 8), (76, 10), (132, 12), (140, 7), (196, 10), (262, 13), (270, 8), (322, 9))):
            with on(degrees, 99.6): salt(size, dice)
        with on(-24, 100):              # from here
            pipe('M-6,2V-22M0,2V-22', WOOD, 1.4)
            for y in range(-19, 0, 4): pipe(f'M-6,{y}H0', WOOD, .9)
            cut(box(-8, -24, 26, 2, .6), OAK, .6, .4)
            with at(12, -24): somebody('DeckJumper BareHead GreatMoustache RoundEyes 173', 15)
            with at(19, -21, .8): anvil()
            line('M13,-32Q17,-33 19,-26', STRAW[0], .7)
        for degrees, thing in ((38, piano), (104, safe), (228, diver), (292, anvil)):
            with on(degrees, 102, 1.15): thing()
        for degrees, who in ((56, 'Oilskin WoolCap Spectacles 176'), (166, OTTER), (246, 'WardCoat SilverBun 174')):
            with on(degrees, 101.6, 1.1): swimmer(who)
    with planet.inside:
        cut(ring(100, .8, 24), BRINE_SEA, 3, .8)
        line(ring(97.4, .8, 22, 1), '#C9F0E6', .8, .7)
        sea = opening(93, '#37897F', .9, 19, rim='#9CE6CF')
        with inside(sea):
            for r, t in ((84, .16), (74, .34), (64, .52), (54, .7), (44, .86)): flat(ring(r, .9, 13, r), mix('#37897F', '#12323E', t))
            for r in (84, 74, 64, 54, 44):      # fathoms
                for k in range(0, 360, 15): line(curve(k, k + 2, r), '#9CE6CF', .6, .45)
            for _ in range(60):
                with on(dice.uniform(0, 360), dice.uniform(46, 90)): line(circle(0, 0, dice.uniform(.5, 1.5)), '#A9DDE6', .35, .6)
            pool(58, 'lamp', 1.2)
        minerals(96.4, 6, dice, 12, .7)
        gases(96.4, 6, dice, 40, .6)
        lamp(0, 0, 'lamp', .8, 150)
        things = anvil, piano, diver, anchor, safe, 'tub', anvil, diver, 'cannon', anchor, piano, safe
        for i, thing in enumerate(things):
            with on(i * 30 + dice.uniform(-4, 4), 74 + i * 5 % 6, 1.12, i % 2), at(0, 0, turn=dice.uniform(-16, 16)):
                if thing == 'tub':
                    with at(0, -3): somebody(CAT, 13)
                    cut('M-9,-8H9Q8,0 4,0H-4Q-8,0 -9,-8Z', LINEN, 1, .5)
                elif thing == 'cannon': cut('M-8,-8L8,-6.4V-2L-8,-1.4Q-11,-4.6 -8,-8Z', IRON, 1.2, .5)
                else: thing()
        line('M0,-92V-34', STRAW[0], .7)
        for r in range(38, 92, 7): flat(circle(0, -r, 1), RED[0])
        sand = ring(31, .6, 8)
        cut(sand, ('#B99A74', '#6A4E48'), 1.6, .6)
        for r in (27, 22, 16, 9): line(ring(r, .5, 7, r), '#8A6E5C', .6, .8)
        for degrees, r in ((60, 18), (150, 22), (230, 14), (300, 23), (20, 12)):
            with on(degrees, r): flat(star(5, 3.4, 1.4), '#C96A50')
        for degrees, r in ((100, 24), (190, 20), (266, 25), (340, 20)):
            with on(degrees, r): cut('M-2.4,1Q-2.6,-2.4 0,-2.6Q2.6,-2.4 2.4,1Z', ('#F0D2C0', '#A87270'), .4, .3)
        with on(4, 31, 1.45):           # the stake
            cut(box(-7, -7, 14, 1.8, .4), OAK, .5, .35)
            line('M-5.4,-5V0M5.4,-5V0', OAK[1], 1)
            cut('M-3,-17H3Q3.4,-11.6 .8,-10.6V-8.6H2.4V-7H-2.4V-8.6H-.8V-10.6Q-3.4,-11.6 -3,-17Z', GOLD, .6, .4)
            line('M-3,-16Q-6,-16 -3,-12.4M3,-16Q6,-16 3,-12.4', GOLD[0], .7)
            halo(0, -13, 22, 'lamp', 1)
            for x in (4.6, 6): flat(box(x - 1, -8.2 - (6 - x), 2, 1.2 + (6 - x), .2), '#FFE3A0')
            line('M3,-16L6,-18L12,-10M6,-18L7,-7M4,-13L9,-13', '#D9E4EC', .3, .8)
        with on(46, 31): somebody(CRAB, 21, True)
        with on(-34, 31): lantern(0, -13, cord=12, reach=26)
        with on(150, 31, 1.1): leaves(10, 4, ('#4F9A6C', '#285848'))
        with on(236, 31, 1.1): leaves(8, 3, ('#4F9A6C', '#285848'))
    with planet.side:
        green = ball(*BRINE_SEA, .8, 24)
        with inside(green):
            for i, y in enumerate(range(-90, 100, 15)): line(smooth(*((x, y + 3.4 * math.sin(x / 14 + i * 1.3)) for x in range(-104, 110, 13)),
                    closed=False), '#8FDCCB', 1.4, .4)
            for x, y, w, h in ((-48, -44, 30, 14), (44, -22, 34, 16), (-20, 58, 36, 15), (58, 54, 15, 8), (-74, 16, 14, 7), (8, -74, 16, 7)):
                reach = [dice.uniform(.8, 1.15) for _ in range(9)]
                bank = smooth(*((x + w * k * math.cos(i * .698), y + h * k * math.sin(i * .698)) for i, k in enumerate(reach)))
                with at(0, 2.4): flat(bank, '#1C4C58', .5)
                cut(bank, SALT, 2, .5)
                for k in (-.4, .2):
                    with at(x + w * k, y + 2): salt(h * .5, dice)
            for x, y, thing, s in ((-4, 2, piano, 1.9), (-52, 22, anvil, 1.5), (40, 18, diver, 1.5), (24, -42, anchor, 1.3), (20, 84, safe, 1.2)):
                with at(x, y, s):
                    flat(circle(0, .4, 10, 2), '#1C4C58', .5)
                    thing()


# ---------------------------------------------------------------------------------------------------- moths

def moth(size=6.0, luggage=None, turn=0):
    """Comes for the light."""
    s = size
    with at(0, 0, turn=turn):
        for side in (-1, 1):
            wing = f'M0,{-s * .1}C{side * s * .5},{-s * 1.2} {side * s * 1.7},{-s * 1} {side * s * 1.5},{-s * .2}C{side * s * 1.3},{s * .2} {side * s * .9},{s * .2} {side * s * .8},{s * .3}C{side * s * .9},{s * .9} {side * s * .2},{s * .9} 0,{s * .3}Z'
            cut(wing, ('#E2D6BC', '#9A8A88'), s * .16, .4)
            flat(circle(side * s * .92, -s * .4, s * .24), '#8A5A4A')
            flat(circle(side * s * .92, -s * .4, s * .1), '#2A2033')
            line(f'M{side * s * .1},{-s * .7}q{side * s * .1},{-s * .5} {side * s * .5},{-s * .6}', '#9A8A88', s * .07)
        cut(circle(0, 0, s * .22, s * .7), ('#A88A70', '#5E4A4A'), s * .1, .3)
        for side in (-1, 1): flat(circle(side * s * .12, -s * .5, s * .09), DARK)
    if luggage:
        line(f'M0,{s * .6}V{s * 1.1}', '#5E4A4A', .5)
        cut(box(-s * .5, s * 1.1, s, s * .7, .5), luggage, .4, .3)
        line(f'M{-s * .2},{s * 1.1}V{s * 1.8}M{s * .2},{s * 1.1}V{s * 1.8}', luggage[1], .4)


def green_flame(height):
    for colour, k in (('#3F9A6C', 1), ('#8DDC8A', .7), ('#F4FFD8', .4)):
        w, h = height * .3 * k, height * k
        flat(f'M{-w},{-w * .6}C{-w * 1.2},{-h * .5} {-w * .1},{-h * .55} {w * .1},{-h}C{w * .3},{-h * .7} {w * 1.2},{-h * .5} {w},{-w * .6}Q0,{w * .8} {-w},{-w * .6}Z', colour)


def moth_bed():
    cut(box(-9, -5, 18, 4, 1), OAK, .6, .35)
    cut(box(-9, -8, 2.4, 8, .6), OAK, .5, .3)
    with at(-3, -6.6, turn=-70): moth(4)
    cut('M-1,-7.4H9V-3H-1Z', RED, .6, .3)


def moth_stairs():
    for i in range(4): cut(box(-9 + i * 4.4, -2 - i * 2.6, 5, 2.2 + i * 2.6, .2), OAK, .5, .3)
    with at(-2, -12): moth(4, RED)


def moth_lamp():
    """Has found one of its own, and is happy."""
    pipe('M0,0V-9', BRASS, 1)
    cut('M-4,-8L-2.4,-13H2.4L4,-8Z', ('#DCE8A8', '#8DAA5A'), .5, .3)
    glow('M-4,-8L-2.4,-13H2.4L4,-8Z', '#F4FFD8', .9)
    halo(0, -9, 22, 'moss', 1)
    with at(4, -12, turn=-52): moth(4)


def moth_bath():
    with at(0, -7): moth(4.4)
    cut('M-8,-6H8Q7,0 4,0H-4Q-7,0 -8,-6Z', LINEN, .8, .4)
    for x in (-5, -2, 2, 5): flat(circle(x, -6.4, 1.7), '#F4F8FF')


def moth_wardrobe():
    """Breakfast is included."""
    cut(box(-8, -15, 16, 15, .5), OAK, 1, .4)
    flat(box(-6.6, -13.6, 13.2, 12, .3), '#2A2033')
    line('M-6.6,-12.4H6.6', BRASS[0], .6)
    for x, material in ((-4, RED), (0, TEAL), (4, ('#D9A441', '#8A5B36'))):
        cut(f'M{x - 1.8},-11.4H{x + 1.8}L{x + 1.4},-4H{x - 1.4}Z', material, .3, .2)
        for dx, y in ((-.4, -8), (.6, -6)): flat(circle(x + dx, y, .6), '#2A2033')
    with at(9, -8, turn=20): moth(3.6)


@planet
def green_wick(planet):
    """The house is full. It always is."""
    dice = planet.dice
    with planet.edge:
        with on(0, 98):
            cut(smooth((-26, 6), (-18, -5), (-6, -9), (8, -8), (19, -5), (27, 6)), WAX, 2, .6)
            pipe('M0,0Q-1,-8 1,-15', ('#4A3A3E', '#241A24'), 2.6)
            halo(0, -26, 60, 'moss', 1)
            with Pen.light, at(1, -12): green_flame(38)
        for degrees, r, size, turn, luggage in ((18, 132, 8, -30, RED), (-24, 128, 7, 26, NAVY), (38, 118, 5, -50, None), (-42, 140, 6, 50, OAK),
                (62, 130, 7, -40, TEAL), (-74, 122, 5, 40, None),
                (104, 122, 6, -30, RED), (150, 128, 5, 10, None), (196, 122, 6, 20, PLUM), (248, 128, 6, 40,
                None), (278, 124, 5, 30, NAVY)):
            with on(degrees, r): moth(size, luggage, turn)
        for degrees, height in ((84, 14), (128, 10), (172, 13), (222, 11), (264, 14), (308, 10)):      # smaller ones
            with on(degrees, 100):
                cut(box(-4, -height, 8, height + 2, 1.4), WAX, 1, .45)
                cut(smooth((-4, -height + 1), (-3, -height + 5), (-1.4, -height + 1), (1, -height + 7), (3, -height + 2), (4, -height)),
                    ('#A9D488', '#56885E'), .5, .3)
                halo(0, -height - 5, 16, 'moss', .8)
                with Pen.light, at(0, -height): green_flame(9)
    with planet.inside:
        cut(ring(100, .8, 13), WAX, 3, .8)
        for r, tone in ((94, '#A9D488'), (90, '#7DAF66')): line(ring(r, .9, 11, r), tone, 1.6, .8)
        opening(86, '#3E6450', .8, 12, rim='#C9E6A0')
        gases(82, 16, dice, 0, .9)
        minerals(82, 2, dice, 50, .8)
        lamp(0, 0, 'moss', 1, 130)
        rooms = moth_bed, moth_lamp, moth_stairs, moth_bath, moth_wardrobe, moth_lamp, moth_bed, moth_bath
        for i, room in enumerate(rooms):
            middle = 22.5 + i * 45
            with cave(middle - 20.4, middle + 20.4, 45, 77, '#4A5A48', '#C9E6A0', 'moss', 1.3), at(0, 0, 1.4): room()
        floor(42, OAK, 30, 3.2)
        hall = opening(38, '#2E4440', 0, 12, depth=2.2, rim='#C48A3A', rule=1)
        with inside(hall):
            pool(44, 'moss', 1.6)
        pipe('M0,-98V-8', ('#4A3A3E', '#241A24'), 4)
        line('M-.8,-96V-10', '#9CC070', .8, .7, '3 2.4')
        halo(0, 0, 46, 'moss', 1)
        for i in range(6):
            with on(i * 60, 2), Pen.light: green_flame(19)
        flat(circle(0, 0, 3.6), '#F4FFD8')
        for i in range(7):
            with on(i * 360 / 7 + 26, 29): moth(4.4, (RED, NAVY, None, TEAL, PLUM, None, OAK)[i], 160)
    with planet.side:
        wax = ball(*WAX, .8, 13)
        with inside(wax):
            flat(ring(100), '#5F9458')
            flat(circle(-10, 10, 82), '#74A864', .8)
            drips = 'M-110,-110H110V-30'
            for x, y in ((84, 8), (66, -34), (46, 30), (24, -26), (2, 52), (-20, -20), (-42, 18), (-64, -30), (-86, 2),
                    (-110, -30)): drips += f'S{x + 11},{y} {x},{y}S{x - 11},{(y - 40) * .6 - 20} {x - 11},{(y - 40) * .6 - 20}'
            with at(1.6, 3.4): flat(drips + 'Z', '#2F5A46', .6)
            cut(drips + 'Z', ('#A9D488', '#56885E'), 3, .6)
            for x, y in ((46, 24), (2, 46), (-42, 12), (84, 2)): flat(circle(x - 2, y, 2.2, 4), '#E6F8CC', .8)
            halo(0, -70, 120, 'moss', .7)
            glow(wax, '#3F9A4C', .16)
            for x, y, s, turn in ((52, 58, 9, -30), (-52, 60, 7, 24), (-14, 78, 5, 0)):
                with at(x, y): moth(s, None, turn)
