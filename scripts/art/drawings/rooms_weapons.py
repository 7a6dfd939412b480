"""Lamps that do more than shine. What leaves the ship points to the right."""
from props import *
from room import *

VIOLET = ('#6A4660', '#33223C')


@room(light='coral', lamp=(7.5, 13), reach=34, strength=.75)
def signal_lamp(room):
    """A searchlight that lost its manners. Higher levels: a drum with chimneys, a crown of lenses, gas from bottles."""
    level, x, y = room.level, 26, 23
    with room.back:
        planks(50, 0, 50, 8.3)
        seams(50, 37)
        signal_flags(4, 21)
    with room.objects:
        if level == 4:
            for i in range(3):
                with at(39 + i * 3.6, 48.2): bottle(2.9, 9 + i % 2, TEAL)
            line(f'M39,37Q38,31 31,{y + 12}M42.6,36Q41,29 32,{y + 9}', '#11182B', .6)
        if level == 1:
            for foot in (-8, 0, 8): pipe(f'M{x},{y + 4}L{x + foot},48', WOOD, 1.5)
        else: pedestal(x, y + 4)
        with at(4, 48.2): crate(9, 7)
        with at(9, 41.2): gull()
    with room.rays, at(x, y, turn=-14): flat('M12,-7L40,-15V15L12,7Z', '#F2B24E', .16)
    with room.move('lamp', x, y), at(x, y, turn=-14):
        searchlight((6.4, 8.2, 8.2, 8.2)[level - 1], level, BLUE if level == 1 else ('#43527A', '#1C2644'))
        pipe('M-11.6,0H-15.6V3', WOOD, 1)


def signal_flags(x, y):
    for dx, dy, colour in ((0, 0, RED[1]), (5.4, 0, LINEN[1]), (0, 4.6, NAVY[0]), (5.4, 4.6, RED[1])):
        flat(box(x + dx, y + dy, 4.4, 3.4, 0), colour, .7)


def pedestal(x, top):
    """Carries a lamp whose neck begins at the height given; its wheel turns it."""
    cut(f'M{x - 10},48.2L{x - 5},37H{x + 5}L{x + 10},48.2Z', IRON, 1.4, .5)
    cut(circle(x, 42.4, 3.6), STEEL, .8, .35)
    with at(x, 42.4): wheel(2.3, BRASS, 6, .6, 10)
    cut(box(x - 1.9, top, 3.8, 38 - top, .4), BRASS, .8, .4)


def searchlight(r, level, material):
    """A drum with a lens on its right end. From the second level on its chimneys count the level."""
    if level >= 2:
        for i in range(level - 1): cut(box(-9 + i * 4.6, -r - 4.6, 3.2, 8, .4), IRON, .7, .35)
        cut(box(-10, -r - 5.4, 4.6 * (level - 1) + .6, 1.3, .5), IRON, .4, .3)
    cut(f'M-11,{-r * .74}Q-14,0 -11,{r * .74}L9,{r}V{-r}Z', material, 2.4, .55)
    for i in (-7, -1.6, 3.8): line(f'M{i},{-r * .78 - i * .06}V{r * .78 + i * .06}', INK, .5, .7)
    cut(box(8.4, -r - 1, 2.6, 2 * r + 2, .8), BRASS, 1, .4)
    lens = f'M11,{-r}Q{11 + r * .55},0 11,{r}Z'
    flat(lens, '#6A4A48')
    glow(lens, '#FFE9B0')
    for i in range(-2, 3): line(f'M11.2,{i * r * .36}H{11 + r * .26 * (1 - abs(i) * .3)}', '#8A5A48', .35)
    if level >= 3:
        for i in range(5):
            with at(9.7, -r - 1 + i * (r + 1) / 2): cut(circle(0, 0, 1.25), BRASS, .3, .25)
        cut(f'M11.6,{-r - 1.2}l5,-2.6v4.4l-4,1.4Z', IRON, .5, .3)
        cut(f'M11.6,{r + 1.2}l5,2.6v-4.4l-4,-1.4Z', IRON, .5, .3)
    halo(13, 0, r * 2, 'lamp', .75)
    cut(circle(0, 0, 2.2), BRASS, .5, .35)


@room(lamp=(6.6, 13), reach=37, strength=.95)
def ore_lamp(room):
    """A barrel that squeezes light until it cuts. Higher levels: a cart for what falls off, a second barrel, a rock in tongs."""
    level, x, y = room.level, 18.6, 24
    with room.back:
        seams(50, 16, 34)
        rivets(*[(i, 17.6) for i in range(4, 50, 6)], opacity=.3)
    with room.objects:
        if level == 1:
            for side in (-1, 1): pipe(f'M{x},{y + 3}L{x + side * 8},48', WOOD, 1.7)
            pipe(f'M{x - 5},41H{x + 5}', WOOD, 1.1)
            with at(40, 48.2):
                for dx, h, turn in ((-1.6, 4, -12), (1.2, 5, 8)):
                    with at(dx, -5): crystal(2.8, h, turn=turn)
                bucket(7.4, 6)
        else:
            pedestal(x, y + 4)
            with at(40, 46.4): cart()
        if level == 4:
            pipe('M41.4,1V10', STEEL, .8)
            rock_in_tongs(41.4, 19.4)
    with room.rays, at(x, y, turn=-10):
        flat('M6,-8L40,-1V1L6,8Z', '#9CE6CF', .25)
        flat('M6,-3L40,-.4V.4L6,3Z', '#9CE6CF', .6)
    with room.move('lamp', x, y), at(x, y, turn=-10):
        if level >= 3:
            with at(2, -11.8, .5): ore_barrel(8)
        ore_barrel(7 if level == 1 else 8.6)


def ore_barrel(r):
    """A light in a barrel, and the crystal that makes it sharp."""
    with at(0, 0, r / 8.6):
        body = 'M-14,-6.4Q-16.6,0 -14,6.4Q-4,10.6 6,9V-9Q-4,-10.6 -14,-6.4Z'
        cut(body, OAK, 2.4, .55)
        with inside(body):
            for y in (-4, 0, 4): line(f'M-16,{y * .7}Q-4,{y * 1.3} 6,{y}', OAK[1], .4)
            for x in (-12, -2.4): line(f'M{x},-11Q{x - 1.4},0 {x},11', IRON[0], 1.5)
        cut(box(5, -10.2, 3.2, 20.4, .9), COPPER, 1, .45)
        facets = poly((8.2, -8.4), (12, -6), (15.6, 0), (12, 6), (8.2, 8.4))
        flat(facets, '#2F6A74')
        solid(facets)
        flat(poly((8.2, -8.4), (12, -6), (10.6, 0), (8.2, 0)), '#4F8E92')
        glow(facets, '#9CE6CF')
        glow(poly((10.6, 0), (12, -6), (15.6, 0), (12, 6)), '#F2FFF4')
        halo(14, 0, 15, 'glass', .8)
        cut(circle(-4, 0, 2.2), IRON, .5, .35)


def rock_in_tongs(x, y):
    cut(smooth((x - 5, y + 1), (x - 3.6, y - 4), (x + 1, y - 5.4), (x + 4.8, y - 2), (x + 4.4, y + 3.4), (x - 1, y + 5)), ('#7A819C', '#414866'), 1.4, .45)
    for dx, h, turn in ((-3.4, 3.4, -60), (-1, 3, 178), (2, 2.6, 150)):
        with at(x + dx, y + 2): crystal(2.2, h, turn=turn)
    for side in (-1, 1): pipe(f'M{x},{y - 9}Q{x + side * 7.6},{y - 6} {x + side * 5},{y - .6}', STEEL, 1.1)
    cut(circle(x, y - 9, 1.3), BRASS, .3, .25)
    halo(x - 5, y, 7, 'glass', .8)
    for a, b in ((-4.4, -3.4), (-5.4, -.6), (-4, 2.6), (-1.8, -4.6)): glow(ribbon(f'M{x - 5},{y + .4}l{a},{b}', .4), '#F2FFF4')


@room(light='coral', lamp=(8, 11), reach=44, strength=.8)
def twin_lamp(room):
    """Two lamps on one beam: when one looks up, the other looks down. Higher levels are those of the lamps, and gas for both."""
    level, x, y = room.level, 37, 30
    with room.back:
        planks(75, 0, 50, 8.3)
        seams(75, 37)
        signal_flags(15, 8)
    with room.objects:
        if level >= 3:
            for i in range(3):
                with at(62 + i * 3.8, 48.2): bottle(3, 9.4 + i % 2, TEAL)
            line(f'M62,37Q58,31 {x + 6},35M65.8,36Q62,28 {x + 5},33', '#11182B', .6)
        cut(f'M{x - 13},48.2L{x - 4.6},{y}H{x + 4.6}L{x + 13},48.2Z', IRON, 1.5, .5)
        with at(x, 41.4): gear(5, 12) if level > 1 else wheel(3.6, WOOD, 6, .9)
        with at(3.4, 48.2): crate(9, 7.4)
        with at(8, 40.8): mug()
    with room.rays:
        for px, py in ((x + 18, y - 13), (x - 16, y - 3)):
            with at(px, py, turn=-3): flat('M10,-6L75,-19V19L10,6Z', '#F2B24E', .15)
    with room.move('lamps', x, y), at(x, y, turn=-15):
        cut(box(-23, -1.5, 46, 3, 1), BRASS, .8, .4)
        cut(circle(0, 0, 3), STEEL, .7, .4)
        if level == 4:
            cut(box(-25, -2.6, 50, 5.2, 1.6), RED, .8, .4)
            for i in range(11):
                halo(i * 4.4 - 22, 0, 3.4, 'lamp', .6)
                glow(circle(i * 4.4 - 22, 0, .9), '#FFEFC4')
        for side in (-1, 1):
            with at(side * 18.4, -7.4, .7 if level == 1 else .92, turn=13): searchlight(7.4, min(level, 3), VIOLET)


@room(light='moss', lamp=(31, 19), reach=42, hang=0)
def pier_lamp(room):
    """A lantern from some pier, which still greets everybody. The second one came with a hand to wave."""
    level, x = room.level, 21 if room.level == 1 else 25
    with room.back:
        flat('M0,0H50V50H0Z', '#13213A', .6)
        for px, py, r in ((7, 9, .4), (14, 17, .3), (44, 8, .45), (42, 30, .3), (10, 27, .35)): flat(circle(px, py, r), PAPER, .9)
        flat('M0,36Q12,33 25,35.6T50,35V50H0Z', '#1E3B4A')
        line('M4,39.4h7M20,38.4h5M36,39.6h8M28,42h6', '#4F8E92', .35, .6)
    with room.objects:
        for px in (6, 44): pipe(f'M{px},40V48', WOOD, 2)
        cut(box(0, 44.4, 50, 2, .2), OAK, .6, .4)
        pipe(f'M{x},42V8', IRON, 2)
        cut(f'M{x - 3.4},44.6L{x - 1.8},38H{x + 1.8}L{x + 3.4},44.6Z', IRON, .7, .4)
        arms = (1,) if level == 1 else (-1, 1)
        for side in arms:
            pipe(f'M{x},14Q{x},6 {x + side * 6},6T{x + side * 11},10', IRON, 1.5)
            line(f'M{x},18Q{x + side * 5},16 {x + side * 5.4},6.4', IRON[0], .7)
            with at(x + side * 11, 10): lantern()
        cut(circle(x, 7.4, 1.6), BRASS, .4, .3)
        if level == 1:
            with at(9.4, 31):
                cut(ribbon(circle(0, 0, 4), 2.4), RED, .5, .35)
                for a in range(4):
                    with at(0, 0, turn=45 + a * 90): line('M3,0H5', LINEN[0], 1.8)
        cut('M38.6,44.4V39.6Q37.4,38 39,37.6H43.4Q45,38 43.8,39.6V44.4Z', IRON, .7, .4)
        for dy in (0, 1.2): line(f'M38,{41 + dy}q3,1.2 6,0', STRAW[0], .8)
    if level == 2:
        with room.move('hand', 7, 44), at(7, 44, turn=10):
            pipe('M0,0V-8', WOOD, 1.3)
            with at(0, -7.6, .95): wooden_hand()


def lantern():
    """Hangs on 0,0 and is 18 high."""
    line('M0,0V2', IRON[0], .7)
    cut('M-1.4,2H1.4L5.4,5.6V6.8H-5.4V5.6Z', IRON, .7, .4)
    glass = 'M-4.6,6.8H4.6L3.6,15.4H-3.6Z'
    flat(glass, '#3C5A54')
    solid(glass)
    glow(glass, '#E9F5A8')
    glow('M0,8.4Q2.4,11.6 0,14.4Q-2.4,11.6 0,8.4Z', '#FFFFF2')
    line('M-1.6,6.8L-1.3,15.4M1.6,6.8L1.3,15.4', IRON[1], .5)
    cut(box(-4.4, 15.2, 8.8, 1.6, .5), IRON, .4, .35)
    halo(0, 11, 17, 'moss', .8)
