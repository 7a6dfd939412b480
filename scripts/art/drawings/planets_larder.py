"""Planets of Cold Larder: what is kept there is kept well."""
from planet import *

BUTTER, GLAZE = ('#F0D88C', '#B08A58'), ('#E4DAC6', '#8E8698')
LARDER, JAM = ('#8A6A5A', '#4E3840'), (('#B4403E', '#5E2434'), ('#E0A040', '#8A5B30'), ('#6E9A50', '#3B5B3E'), ('#7A5A9A', '#42305E'),
    ('#D9C9A8', '#8E7C74'), ('#4A7A9A', '#284460'))


def knob(size=10.0):
    cut(box(-size * .4, -size * .7, size * .8, size, size * .2), GLAZE, 1, .5)
    cut(circle(0, -size * 1.1, size * .72, size * .6), GLAZE, size * .2, .7)
    flat(circle(-size * .22, -size * 1.3, size * .16, size * .1), '#FFFFFF', .8)


def mouse(size=8.0):
    """Has had enough, and stays."""
    s = size
    line(f'M{-s * .6},{-s * .1}Q{-s * 1.3},{-s * .1} {-s * 1.2},{-s * .7}', '#C99AA0', s * .1)
    cut(f'M{-s * .7},0Q{-s * .9},{-s * .9} 0,{-s}Q{s * .5},{-s * 1.1} {s},{-s * .3}Q{s * .7},0 {s * .4},0Z', ('#A89AA8', '#5E526A'), s * .12, .4)
    cut(circle(s * .2, -s * .98, s * .26), ('#C9A4AC', '#7C5E70'), s * .06, .3)
    flat(circle(s * .52, -s * .56, s * .08), DARK)
    flat(circle(s, -s * .3, s * .08), '#E08A8A')


@planet
def butter_dish(planet):
    """Below the lid is a lid. Somebody small does not mind."""
    dice = planet.dice
    with planet.edge:
        with on(0, 98): knob(22)
        for side in (-1, 1):
            with on(side * 97, 97): cut(smooth((-10, 3), (-8, -13), (0, -19), (8, -13), (10, 3), (4, 2), (3, -8), (0, -11), (-3, -8), (-4, 2)),
                    GLAZE, 1.6, .6)
        for degrees, flip in ((38, False), (-46, True)):        # they have tried
            with on(degrees, 100, 1.2): somebody(('DeckJumper StormCurls 176', 'BoilerVest BareHead FullBeard 172 194')[flip], 15, not flip)
            with on(degrees + (6 if flip else -6), 100, 1.2): pipe('M0,1L-5,-17' if flip else 'M0,1L5,-17', IRON, 1.2)
        for degrees, h in ((140, 10), (168, 8), (204, 11), (232, 8)):
            with on(degrees, 99), at(0, 0): crystal(h * .7, h, ICE, dice.uniform(-14, 14))
    with planet.inside:
        tunnel = [(64, 95.6), (70, 91), (58, 84), (40, 80), (30, 70), (48, 62), (72, 58), (84, 50), (70, 40), (40, 36), (24, 26), (30, 14)]
        for i, (r, tone, gap) in enumerate(((100, GLAZE, 9), (75, GLAZE, 8), (51, GLAZE, 7))):
            if i:
                with on(0, r - 1): knob(11 - i * 2)
            cut(ring(r, .2, 12), tone, 3, .9)
            line(ring(r - 2.4), '#FFFFFF', .8, .7)
            if i == 0:
                for k in range(30):
                    with on(k * 12, r - 5): flat(circle(0, 0, 1.5, 1.2), '#8FA8C8')
            room = opening(r - gap, ('#EBCF84', '#E8C878', '#6A4448')[i], .3, 14, depth=2.4, rim='#FFF4D4')
            if i < 2:
                with inside(room):
                    for q in (4, 9, 13): line(ring(r - gap - q, 1, 7, q), '#D9B060', 1, .6)
                    (minerals if i else gases)(r - gap - 8, 10, dice, i * 17, .75)
                    if not i: minerals(r - gap - 8, 9, dice, 17, .8)
                    else: gases(r - gap - 8, 9, dice, 40, .7)
        with inside(ring(44, .3, 14)): pool(52, 'lamp', 1.6)
        lamp(0, 0, 'lamp', 1, 90)
        # the way in
        points = [spot_at(a, r) for a, r in tunnel[:9]] + [spot_at(66, 37)]
        path = smooth(*points, closed=False)
        line(path, '#B08A50', 9)
        line(path, '#5A3A34', 6.6)
        with inside(ring(42.6, .3, 14)): flat(circle(*spot_at(66, 36), 5), '#5A3A34')
        for i in range(26):
            a, r = tunnel[i % 9]
            x, y = spot_at(a, r)
            flat(circle(x + dice.uniform(-5, 5), y + dice.uniform(-5, 5), dice.uniform(.5, 1.1)), '#FFF0B8')
        floor(17, OAK, 16, 3.4)
        flat(ring(13.4), '#4A2C34')
        with on(-16, 17):               # home
            cut(box(-12, -15, 18, 15, 1), BUTTER, 1.6, .6)
            flat(smooth((1, -15.4), (6.4, -15.4), (6.4, -6), (3, -8), (2, -11)), '#6A4448')
            line('M-10,-12V-3M-7,-13V-4', '#FFF4C8', .8, .7)
        with on(36, 17, 1.2): mouse(10)
        with on(104, 17):
            cut(box(-7, -5, 14, 4, 1.6), OAK, .6, .4)
            cut(box(-7, -7, 10, 4, 1.4), RED, .5, .4)
            cut(box(3, -7.4, 4.4, 3, 1.4), LINEN, .4, .3)
        with on(178, 17):
            pipe('M0,0V-14', BRASS, .9)
            cut('M-4.6,-12L-2.6,-18H2.6L4.6,-12Z', RED, .6, .4)
            halo(0, -12, 24, 'lamp', .9)
        with on(244, 17):               # a picture of the cheese
            cut(box(-6, -19, 12, 10, .5), BRASS, .7, .4)
            flat(box(-4.8, -17.8, 9.6, 7.6, .2), '#3F5A74')
            cut('M-3.6,-11.4L3.6,-15V-11.4Z', BUTTER, .3, .2)
            with at(0, 0): barrel(7, 6)
    with planet.side:
        lid = ball(*GLAZE, .2)
        with inside(lid):
            flat(circle(-22, -30, 96), '#EFE7D6', .8)
            flat(circle(-38, -48, 52), '#F8F2E4', .7)
            line('M-72,-34A80,80 0 0 1 -28,-76', '#FFFFFF', 7, .9)
            line('M-76,-18l-1,5', '#FFFFFF', 6, .9)
            seam = 'M-110,36Q0,66 110,36'
            with at(0, 3): line(seam, '#8E8698', 5)
            line(seam, '#F8F2E4', 5)
            flat('M-110,44Q0,74 110,44V110H-110Z', '#C4BCB8')
            for i in range(-5, 6):
                with at(i * 17, 70 - (i / 5) ** 2 * 13): flat(circle(0, 0, 4, 3) + circle(0, 8, 1.6), '#7A94B8')
            with at(0, 20):             # it has three locks
                for x in (-17, 17, 0):
                    with at(x, 10 if x else 13):
                        line('M-4,2V-4Q-4,-9 0,-9T4,-4V2', STEEL[0], 2)
                        cut(box(-6, 0, 12, 10, 1.6), BRASS, 1.2, .6)
                        flat(circle(0, 4, 1.5) + box(-.7, 4, 1.4, 3.6, .2), '#3A2430')


# ---------------------------------------------------------------------------------------------------- at the back

def jar(width, height, jam=0, label=True):
    w, h = width, height
    cut(box(-w / 2, -h, w, h, w * .2), JAM[jam % 6], w * .12, .4)
    flat(box(-w * .34, -h * .92, w * .14, h * .6, .4), '#FFFFFF', .35)
    cut(box(-w * .42, -h - w * .24, w * .84, w * .3, .3), (RED, LINEN, TEAL, BRASS)[jam % 4], .4, .3)
    if label:
        flat(box(-w * .3, -h * .6, w * .6, h * .34, .2), PAPER)
        line(f'M{-w * .2},{-h * .48}h{w * .36}M{-w * .2},{-h * .38}h{w * .24}', '#9A8A88', w * .06)


def goods(i, size=1.0):
    """Anything but that."""
    with at(0, 0, size):
        kind = i % 7
        if kind in (0, 2, 5): jar(5.4, 7 + i % 3, i)
        elif kind == 1: barrel(7, 8)
        elif kind == 3: sack(7, 8)
        elif kind == 4: jar(7, 6, i + 1)
        else: bottle(4, 8, (TEAL, GREEN, COPPER)[i % 3])


def sock(material=RED):
    cut('M-3,-12H3V-4.6L8,-1.8Q10,1.6 6,2.6Q2,2.8 -1.4,.4Q-3,-1 -3,-4Z', material, 1, .5)
    for y in (-9.4, -6.6): flat(box(-3, y, 6, 1.3, 0), PAPER)
    flat('M-3,-12H3V-10.6H-3Z', mix(material[0], PAPER, .4))


@planet
def top_shelf(planet):
    """The other sock."""
    dice = planet.dice
    with planet.edge:
        with on(34, 98):                # everybody starts here
            pipe('M-4,3L2,-46M7,3L13,-46', WOOD, 1.7)
            for k in range(8): pipe(f'M{-3 + k * .78},{-3 - k * 6}h11', WOOD, 1.2)
            with at(9, -32): somebody('Oilskin WoolCap StormCurls 176', 16, True)
        for i, (degrees, size) in enumerate(((-30, 2.3), (-14, 1.7), (2, 2.6), (15, 1.6), (62, 1.9), (84, 2.4), (104, 1.7), (130, 2.2), (154, 1.8),
                (178, 2.5), (202, 1.8), (224, 2.2), (250, 2), (272, 2.6), (296, 1.8), (312, 2.1))):
            with on(degrees, 99.4): goods(i * 3 + 1, size)
    with planet.inside:
        cut(ring(100, .2, 12), LARDER, 3, .8)
        for i in range(40): flat(slice_(i * 9 + .4, i * 9 + 8.6, 93, 99.4), ('#9A7A66', '#8A6A5A', '#7A5A50')[i * 7 % 3])
        opening(91, '#4E4456', .4, 12, rim='#B08A70')
        minerals(86, 16, dice, 0, .8)
        gases(86, 2, dice, 50, .8)
        room = opening(80, '#4A3038', 0, 12, depth=3, rim='#C48A3A', rule=1.1)
        with inside(room): pool(90, 'lamp', 1.5)
        lamp(0, 0, 'lamp', 1, 120)
        for r, n, size in ((66, 26, 1.35), (51, 20, 1.3), (37, 14, 1.25)):
            gap = {66: (4, 5), 51: (3, 4), 37: (2, 3)}[r]
            for i in range(n):
                a = i * 360 / n
                if i in gap: continue
                cut(slice_(a, a + 360 / n, r - 2.2, r), OAK, .5, .4)
                with on(a + 180 / n, r): goods(i * 5 + r, size)
        with on(67, 24):                # nearly
            pipe('M-4,0L-3,-50M4,0L3,-50', WOOD, 1.3)
            for k in range(9): pipe(f'M-3.8,{-4 - k * 5.4}H3.8', WOOD, .9)
            with at(0, -30), at(0, 0, turn=180): somebody('DeckJumper BareHead GreatMoustache RoundEyes 172', 16)
            line('M1.6,-22L-3,-12', '#D9A480', 1.7)
        cut(ring(24), OAK, 1.4, .6)
        hole_ = opening(21, '#2E2238', 0, 12, depth=2, rim='#C48A3A', rule=1)
        with inside(hole_): pool(26, 'lamp', .8)
        halo(0, -2, 24, 'paper', .3)
        with at(-3, 5, 1.35): sock()
        for x, y, s in ((-14, -9, 1), (13, -11, 1.2), (12, 10, .8)):
            with at(x, y): flat(star(4, 2.6 * s, .7 * s), '#FFF6DC')
    with planet.side:
        wood = ball(*LARDER, .2)
        with inside(wood):
            flat(ring(100), '#3E2C36')
            for row, (y, h) in enumerate(((-66, 32), (-30, 32), (6, 32), (42, 32), (78, 32), (112, 30))):
                flat(box(-104, y - h, 208, h, 0), ('#4A343E', '#443038')[row % 2])
                x = -98 + row * 5
                while x < 96:
                    size = dice.uniform(2.1, 2.9)
                    with at(x + 8, y): goods(int(x) + row * 3, size)
                    x += 20
                with at(0, 1.8): flat(box(-104, y, 208, 5, 0), INK, .4)
                cut(box(-104, y, 208, 4.6, .4), OAK, 1, .6)
