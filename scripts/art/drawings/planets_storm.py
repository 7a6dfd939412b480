"""Planets of Storm Door: what holds the storm, and what it blows away."""
from planet import *

GALE, DARK_GALE, BREEZE = ('#5C7C92', '#2A3F58'), ('#3E566E', '#1E2E46'), ('#6FB4AE', '#2F6470')


def swirl(start, turn, low, high, width, material, opacity=1.0):
    """An arm of wind: narrow at both ends."""
    inner, outer = [], []
    for i in range(17):
        t = i / 16
        half = width / 2 * math.sin(math.pi * t) ** .7
        r, a = low + (high - low) * t, start + turn * t
        inner.append(spot_at(a, r - half))
        outer.append(spot_at(a, r + half))
    path = smooth(*outer, *reversed(inner))
    if opacity == 1: cut(path, material, width * .2, .4)
    else: flat(path, material[0], opacity)


def plate(width, height, bolts=3):
    """Half of a hinge, with its screws."""
    cut(box(-width / 2, -height / 2, width, height, 3), RUST, 2, .8)
    for i in range(bolts):
        x = (i - (bolts - 1) / 2) * width / bolts
        cut(circle(x, 0, height * .13), STEEL, .8, .5)
        line(f'M{x - height * .08},{-height * .05}L{x + height * .08},{height * .05}', INK, height * .04)


@planet
def hinge(planet):
    """One small can of oil for all of it."""
    dice = planet.dice
    with planet.edge:
        for i in range(9): swirl(i * 40, 46, 96, 126 + i * 7 % 14, 12, (DARK_GALE, GALE)[i % 2])
        for degrees in (14, 96, 178, 258, 330):
            with on(degrees, 112, 1.6), at(0, 0, turn=dice.uniform(-20, 20)):
                zigzag()
                halo(0, 0, 18, 'lamp', .6)
        for side in (-1, 1):
            with on(side * 90, 101):
                for x in (-12, 12): cut(circle(x, -2, 7), IRON, 1.4, .6)
                cut(box(-15, -5, 30, 9, 2), RUST, 1.6, .6)
        for degrees, who, flip in ((36, 'Oilskin WoolCap 174', False), (220, 'Oilskin StormCurls 176', True)):
            with on(degrees, 100, 1.1), at(0, 0, turn=-24 if flip else 24): somebody(who, 15, flip)
    with planet.inside:
        cut(ring(100, 1.6, 11), DARK_GALE, 3, .8)
        opening(90, '#5A3A3C', .6, 12, rim='#B0694E')
        minerals(84, 16, dice, 0, 1)
        gases(84, 2, dice, 40, .8)
        storm = opening(76, '#1E2E4A', 0, 12, depth=3, rim='#B0694E', rule=1.4)
        lamp(0, 0, 'lamp', .8, 130)
        with inside(storm):
            for k, (n, low, high, width, colour) in enumerate(((7, 30, 82, 22, DARK_GALE), (7, 34, 80, 13, GALE),
                    (7, 40, 78, 5, ('#9CBCC8', '#5C7C92')))):
                for i in range(n): swirl(i * 360 / n + k * 11, 118, low, high, width, colour)
            for i in range(7):
                a = i * 360 / 7 + 66
                for r in (50, 62):
                    with on(a + r, r): line('M-4,0q4,-3 8,0', '#DCE8F0', .8, .7)
            pool(60, 'lamp', .9)
        for i, (degrees, r, thing) in enumerate(((24, 64, 'gull'), (86, 58, 'hat'), (140, 66, 'gull'), (196, 60, 'boat'), (250, 65, 'hat'),
                (318, 60, 'cow'))):
            with on(degrees, r), at(0, 0, 1.2, (i * 47) % 60 - 30):
                if thing == 'gull': gull()
                elif thing == 'hat': hat(i % 4, HATS[i])
                elif thing == 'boat': boat(13, LINEN)
                else: somebody(OTTER, 12)
        # the hinge itself, from above
        for a in (12, 192):
            with on(a, 0), at(0, -37, turn=90): plate(46, 21)
        cut(ring(29), RUST, 2.4, .9)
        for i in range(24):
            with on(i * 15, 26): flat(circle(0, 0, .9), '#D98A5A' if i % 3 else '#3A2430')
        cut(ring(23), IRON, 2, .8)
        for a, b in ((20, 84), (140, 198), (258, 318)): line(curve(a, b, 19.4), '#6C7BA4', 1.2)
        cut(ring(15), BRASS, 2, .8)
        line('M-9,-3L9,3', BRASS[1], 2.4)
        for a in (-40, 128, 232):       # it creaks
            for k in range(3): line(curve(a - 7 - k * 2, a + 7 + k * 2, 33 + k * 3.4), PAPER, 1.1 - k * .2, .7 - k * .16)
        with on(62, 29):
            somebody('BoilerVest Goggles GreatMoustache PotatoNose 172 194', 18, False)
            with at(8.6, -5, .9, 22):
                cut('M-2.4,0L-1.6,-4.4H1.6L2.4,0Z', GOLD, .5, .4)
                pipe('M0,-4L5,-8', GOLD, .7)
            flat(circle(14.4, -7, .8, 1.2), LAMP)
        with on(286, 29):               # ears
            somebody('DeckJumper SeaBraid SleepyEyes 176 191', 17, True)
            line('M-4.6,-13.4Q0,-21 5,-13.4', RED[0], 1)
            cut(circle(0, -12, 2.4), RED, .5, .3)
    with planet.side:
        night = ball('#33495F', '#18263C', 1.6, 11)
        with inside(night):
            for k, (n, low, high, width, colour) in enumerate(((8, 10, 112, 30, DARK_GALE), (8, 14, 108, 17, GALE),
                    (8, 22, 104, 7, ('#86A8B8', '#5C7C92')))):
                for i in range(n): swirl(i * 45 + k * 9, 150, low, high, width, colour)
            for x, y, s in ((-56, -46, 2), (60, 42, 2.4), (-40, 62, 1.7)):
                with at(x, y, s, x * .4):
                    zigzag()
                    halo(0, 0, 18, 'lamp', .7)
            with at(0, 0, turn=-16):
                for side in (-1, 1):
                    with at(side * 46, 0):
                        with at(1.6, 3): flat(box(-34, -17, 68, 34, 4), INK, .5)
                        plate(68, 34)
                for y in (-24, 0, 24): cut(box(-13, y - 11.4, 26, 22.8, 3), (RUST, IRON, RUST)[int(y / 24) + 1], 2.4, .8)
                cut(circle(0, -39, 12, 7), BRASS, 1.8, .7)


# ---------------------------------------------------------------------------------------------------- hats

def blown(material, kind=0, size=1.0, turn=0):
    with at(0, 0, size, turn):
        hat(kind, material)
        for y, w in ((-1, 7), (-3.4, 5)): line(f'M{-6 - w},{y}H-6', '#DDF4F2', .6, .7)


@planet
def draught(planet):
    """They all arrive in one place. So far nobody has come to ask."""
    dice = planet.dice
    with planet.edge:
        for i in range(13):
            with on(i * 27.7 + 8, 114 + i * 11 % 25): blown(HATS[i * 3 % 8], i % 4, 1.5, dice.uniform(-40, 40))
        for i in range(10):
            a = i * 36 + 12
            line(curve(a, a + 15, 110 + i * 7 % 32), '#CFEDE8', 1.1, .5)
        for degrees, height in ((20, 16), (70, 13), (132, 17), (190, 13), (236, 16), (300, 14)):       # trees that have given in
            with on(degrees, 100):
                line(f'M0,2Q0,{-height * .5} {height * .5},{-height * .7}', WOOD[1], 1.6)
                cut(smooth((height * .2, -height * .8), (height * .5, -height * 1.06), (height * 1.5, -height * .82), (height * 1.2, -height * .62),
                    (height * .5, -height * .54)), TURF, 1, .4)
        for i, (degrees, who) in enumerate(((2, 'WardCoat BareHead 172'), (48, 'ChartCoat LongNight 174 193'),
                (104, 'CaptainCoat BareHead GreatMoustache 176'), (162, 'Oilskin StormCurls 175 192'), (216, OTTER),
                (266, 'BoilerVest BareHead FullBeard 173'), (334, 'PatchedJumper SilverBun 171'))):
            with on(degrees, 100, 1.15), at(0, 0, turn=17): somebody(who, 15)
    with planet.inside:
        cut(ring(100, 1.4, 9), BREEZE, 3, .8)
        line(ring(95, 1.4, 9, 1), '#CFEDE8', 1, .6)
        opening(90, '#3F7078', 1, 11, rim='#CFEDE8')
        gases(85, 16, dice, 0, .9)
        minerals(85, 2, dice, 50, .8)
        wind = opening(78, '#2C5663', .4, 12, depth=3, rim='#9CE6CF', rule=1)
        lamp(0, 0, 'lamp', .9, 120)
        with inside(wind):
            for k, (n, width, colour) in enumerate(((5, 25, ('#3F7078', '#24485A')), (5, 13, ('#5C9C9C', '#3F7078')),
                    (5, 4, ('#CFEDE8', '#9CE6CF')))):
                for i in range(n): swirl(i * 72 + k * 10, 210, 84, 32, width, colour)
            pool(56, 'lamp', 1.4)
        for i in range(26):             # round and round, and down
            t = i / 25
            with on(i * 47 + t * 60, 73 - 30 * t), at(0, 0, turn=i * 61 % 90 - 45): blown(HATS[i * 5 % 8], i * 3 % 4, 1.7 - .4 * t)
        floor(31, OAK, 26, 3.4)
        office = opening(27, '#4A3040', 0, 12, depth=2, rim='#C48A3A', rule=1)
        with inside(office):
            pool(32, 'lamp', 1.2)
            for y in (-12, -3): line(f'M-30,{y}H30', OAK[0], 1)
            for i in range(8):
                with at(-21 + i * 6, -12.4 if i % 2 else -3.4, .66): hat(i % 4, HATS[i])
            flat(box(-30, 15, 60, 14, 0), '#35222C')
            with at(1, 15):             # lost property
                somebody('Spectacles BareHead GreatMoustache ChartCoat LongNose SleepyEyes 172', 19)
                for i in range(4):
                    with at(.6 + i % 2 * .5, -17.6 - i * 3.2, .92, (-1) ** i * 5): hat((1, 0, 3, 2)[i], HATS[(i * 3 + 1) % 8])
            cut(box(-20, 8, 40, 9, .8), OAK, 1.2, .5)
            cut(box(-21, 6.4, 42, 2.4, .6), ('#A8744A', '#5E3E36'), .5, .4)
            with at(-12, 6.4): cut('M-3,0Q-3,-3.4 0,-3.4Q3,-3.4 3,0Z', BRASS, .5, .4)
            flat(circle(-12, 2.4, .8), BRASS[0])
            for i in range(3): cut(box(9, 5 - i * 1.5, 7, 1.4, .2), (RED, NAVY, GREEN)[i], .3, .3)
    with planet.side:
        air = ball(*BREEZE, 1.4, 9)
        with inside(air):
            for i, (y, h, colour) in enumerate(((-96, 26, '#4E949A'), (-62, 15, '#9CD4C8'), (-40, 26, '#5AA4A4'), (-6, 12, '#B9E6DA'),
                    (10, 26, '#4E949A'), (44, 15, '#8CCABF'), (66, 34, '#3F8088'))):
                bend = lambda x, p: round(7 * math.sin(x / 34 + i * 1.4 + p), 1)
                path = smooth(*((x, y + bend(x, 0)) for x in range(-116, 117, 16)), *((x, y + h + bend(x, .7)) for x in range(116, -117, -16)))
                with at(0, 1.8): flat(path, '#24485A', .35)
                flat(path, colour)
            for x, y, s in ((-40, -30, 1), (30, 24, 1.3), (-10, 66, .9), (50, -54, .8)):
                line(f'M{x - 40 * s},{y}H{x}q{14 * s},0 {14 * s},{-10 * s}t{-9 * s},{-8 * s}q{-6 * s},0 {-6 * s},{6 * s}', '#F0FFFA', 2.6 * s, .8)
            for i, (x, y, s, turn) in enumerate(((-62, -52, 3, -14), (-4, -16, 3.6, 16), (60, -22, 2.6, -24), (-58, 34, 2.8, 20), (12, 48, 3.2, -10),
                    (66, 46, 2.4, 24), (2, -74, 2.4, 12), (-30, 84, 2.2, -18))):
                with at(x, y): blown(HATS[i], i % 4, s, turn)
