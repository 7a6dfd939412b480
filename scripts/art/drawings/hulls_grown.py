"""The hulls that a player moves into later: a bird, a whale and a harbour wall."""
from hull import *
from props import *
from drawings.hulls import NIGHT_BLUE, chimney, engine, mast, porthole, railing, sides, washing_line


# ---------------------------------------------------------------------------------------------------- Day Tern

TERN = ('M-12,42H64V-2Q64,-9 72,-9H326Q336,-9 340,-2L350,13H378Q388,14 392,26L397,38H409Q420,40 424,56Q458,58 488,34Q500,24 506,30'
        'Q510,36 502,48Q482,92 462,118Q440,146 404,156Q388,162 376,174Q362,188 347,192Q331,208 309,211H26Q0,210 -12,196Q-34,160 -38,118Q-40,60 -12,42Z')
TERN_WATER = 'M-200,186H10Q40,203 90,203H305Q336,198 358,182Q382,160 420,144Q470,120 620,20'


@hull(left=110, top=110, right=110, bottom=56)
def day_tern(ship):
    """A bird in a hurry: an upturned beak, tail feathers, and a sail of oiled paper."""
    with ship.move('engine', -43, 112): engine(-43, 112)
    with ship.move('flag', 168, -8): sail(168, -8)
    with ship.back:
        moonlight()
        feathers()
    bird(ship)
    with ship.front: lantern(500, 30, 540, 4)
    wash(TERN, (540, 16, 130, 1), (-60, 112, 80, .9), (168, -20, 70, .6))


def bird(ship, detail=lambda: None):
    """What all terns have in common, whoever built them."""
    with ship.back:
        moonlight()
        chimney(20, 36)
        cut('M90,206H240L232,226Q231,229 228,229H104Q101,229 100,226Z', ('#36213A', '#1E1526'), 2, .5)
        for x in (116, 148, 180): flat(box(x, 217, 18, 4.6, 2.3), INK)
    sides(ship, TERN, TERN_WATER, '#4A2A40', (-10, 100), (40, 76), seams=('M410,60Q436,66 470,52', 'M400,140Q440,120 462,90'), detail=detail,
          sign=wing, taken=(WING,))
    with ship.front:
        roof((60, -6), (342, -6), 9)
        railing(2, 54, 42)
        railing(346, 376, 12)
        line('M502,37Q478,72 446,92', INK, 1.2, .6)
        eye(441, 70, 8.4)


WING = 'M342,72C356,92 340,116 316,126C250,152 150,164 20,190L-6,196C50,150 110,92 180,62C240,40 326,42 342,72Z'


def wing():
    """Folded, as long as she is at home."""
    moonlight()
    for path in ('M322,112C250,164 120,174 -6,196C50,160 120,134 200,110Z', 'M326,104C250,148 120,152 6,174C60,142 130,116 210,96Z',
                 'M330,96C260,130 140,130 30,150C80,120 150,98 220,84Z'): cut(path, ('#2A3860', '#131B33'), 3, .9)
    for path, paint in (('M341,74C352,92 340,112 318,117' + scallops(318, 117, 9, -26, .6) + 'C116,96 160,70 200,58C250,44 326,42 341,74Z', ('#5C6E98', '#2C3A62')),
                        ('M341,74C349,88 338,98 320,100' + scallops(320, 100, 8, -22, -.4) + 'C164,78 184,66 206,56C250,42 326,42 341,74Z', ('#A3B0CB', '#66759C'))):
        cut(path, paint, 4, 1)
    line(''.join(f'M{x},{y}q-5,8 -18,5' for y, start in ((66, 320), (78, 308), (64, 268)) for x in range(start, start - 76, -24)), '#66759C', 1.3, .8)


def scallops(x, y, count, step, rise):
    """The edge of a row of feathers."""
    return ''.join(f'q{step * .2},{7 + i * .3} {step},{rise * i}' for i in range(count))


def feathers():
    for x, y, turn, k in ((-14, 188, 38, .8), (-22, 178, 22, 1), (-28, 164, 6, 1.1)):
        with at(x, y, k, turn + 180):
            cut('M0,-9C34,-20 68,-16 92,0C72,7 34,15 0,9Z', NIGHT_BLUE, 2, .5)
            line('M4,0Q44,-5 84,-1', INK, .6, .6)


def sail(x, y):
    """Lit from the deck like a lampshade."""
    lamp(x + 10, y + 6, 'lamp', 1, 90)
    line(f'M{x},{y + 10}V{y - 92}', '#0D1424', 2.8)
    edge = [(x + 88 * math.sin(a) ** 1.1, y - 80 * math.cos(a) - 2) for a in (math.radians(d) for d in range(0, 91, 18))]
    path = f'M{x + 1},{y}L{x + 1},{edge[0][1]}' + ''.join(
        f'Q{(a[0] + b[0]) / 2 * .94 + x * .06},{(a[1] + b[1]) / 2 * .94 + y * .06} {b[0]},{b[1]}' for a, b in zip(edge, edge[1:])) + 'Z'
    cut(path, ('#9A5A40', '#4A3144'), 2, .5)
    flat(path, gradient(x + 8, y, 92, [(0, '#FFE3A8', .95), (.25, '#F3B55E', .8), (.55, '#B0673F', .4), (1, '#3C3050', .3)]))
    for px, py in edge: line(f'M{x},{y}L{px},{py}', '#38222E', 1)
    flat(poly((x + 40, y - 40), (x + 50, y - 37), (x + 46, y - 28), (x + 37, y - 31)), '#F4D9A6', .35)
    halo(x + 10, y - 8, 80, 'lamp', .5)
    cut(f'M{x + 1},{y - 91}q10,-4 18,0t20,-2q-8,8 -18,7t-20,3Z', RED, 1, .4)
    cut(circle(x, y - 93, 1.8), BRASS, .4, .3)


def roof(left, right, height):
    (x0, y), (x1, _) = left, right
    path = f'M{x0},{y}Q{x0 + 4},{y - height} {x0 + 20},{y - height * 1.1}Q{(x0 + x1) / 2},{y - height * 1.7} {x1 - 20},{y - height * 1.1}Q{x1 - 4},{y - height} {x1},{y}Z'
    cut(path, ('#2B3A5E', '#161F36'), 1, .5)
    with inside(path): line(''.join(f'M{x0 + i * (x1 - x0) / 16},{y - 2 * height}V{y + 2}' for i in range(1, 16)), '#18213A', .5, .8)


def eye(x, y, r):
    """Half awake, like everybody on watch."""
    cut(circle(x, y, r), BRASS, 1, .4)
    ball = circle(x, y, r * .8)
    flat(ball, '#F2DDB4')
    flat(circle(x + r * .12, y + r * .1, r * .5), '#2A1C2C')
    flat(circle(x - r * .06, y - r * .04, r * .15), '#FFFFFF')
    with inside(ball):
        flat(f'M{x - r},{y - r}H{x + r}V{y - r * .12}Q{x},{y - r * .5} {x - r},{y - r * .2}Z', '#3C4C78')
        line(f'M{x + r},{y - r * .12}Q{x},{y - r * .5} {x - r},{y - r * .2}', INK, .6, .7)


def lantern(x0, y0, x1, y1):
    """Hangs before the bow from a bent rod."""
    lamp(x1, y1 + 12, 'lamp', 1, 70)
    pipe(f'M{x0},{y0}C{x0 + 6},{y0 - 34} {x1 - 4},{y0 - 46} {x1},{y1}', COPPER, 1.8)
    halo(x1, y1 + 12, 90, 'lamp', .7)
    with at(x1, y1, 1.5):
        glow('M-4.4,3H4.4L5.4,9L4,14H-4L-5.4,9Z', '#FFE9B0')
        glow('M0,5C3,8 3,10 2.4,11.6A2.6,2.6 0 0 1 -2.4,11.6C-3,9 -1.4,8 0,5Z', '#F4A22E')
        cut('M-6,3.6C-5,-.6 5,-.6 6,3.6Z', COPPER, .6, .3)
        cut(box(-5, 13.4, 10, 1.8, .6), COPPER, .5, .3)


# ---------------------------------------------------------------------------------------------------- Copper Whale

WHALE = smooth((-42, 122), (-14, 88), (34, 42), (84, 12), (146, -13), (240, -20), (340, -20), (410, -16), (468, 4), (512, 38), (548, 76),
               (582, 112), (597, 146), (574, 178), (530, 192), (484, 210), (436, 238), (392, 262), (300, 270), (160, 270), (62, 264),
               (26, 238), (-8, 210), (-28, 176), (-44, 154))
WHALE_WATER = 'M-200,150H-44Q-14,196 34,232Q60,256 110,258H366Q420,250 470,220Q520,190 560,172Q580,140 574,92L760,60'


@hull(left=130, top=100, right=130, bottom=96)
def copper_whale(ship):
    """Slow to turn, hard to sink."""
    with ship.move('engine', -25, 196): engine(-25, 196)
    with ship.move('flag', 262, -14): mast(262)
    with ship.back:
        moonlight()
        fluke()
        fin(352, 256)
        cut(box(216, -38, 34, 28, 4), NIGHT_BLUE, 2, .5)
        porthole(233, -27)
        chimney(196, -12)
    sides(ship, WHALE, WHALE_WATER, '#7A4A3C', (-10, 116), (120, 212),
          seams=('M-30,128Q-8,120 6,104', 'M512,48Q530,74 528,96'), sign=grin, taken=(GRIN,))
    with ship.front:
        for x, y in ((-20, 138), (92, 262), (210, 264), (330, 263)): cut(circle(x, y, 1.8), BRASS, .5, .3)
        with at(62, -10): washing_line(200, 294)
        line('M356,-20V-12', '#4A5A80', 1.4)
        eye(474, 33, 11)
        lantern(560, 88, 628, 66)
    wash(WHALE, (628, 80, 150, 1), (-50, 196, 90, .9), (262, -26, 60, .6))


GRIN = 'M594,150C552,162 496,162 452,138C434,128 420,110 406,104C408,132 444,172 508,180C550,184 578,172 594,150Z'


def grin():
    """It has never bitten anybody: it combs its soup."""
    moonlight()
    cut(GRIN, ('#C69A66', '#6E4638'), 5, .8)
    with inside(GRIN): line(''.join(f'M{x + 3},110Q{x + 4},150 {x - 5},186' for x in range(412, 604, 6)), '#6A4138', 1.5, .8)
    line('M398,112Q396,102 406,104C420,110 434,128 452,138C496,162 552,162 594,150', COPPER[0], 3.6)
    line('M406,104C408,132 444,172 508,180C550,184 578,172 594,150', '#1F2B49', 2.4)
    line(''.join(f'M{560 - i * 24},{188 + i * 8}C{490 - i * 20},{206 + i * 7} {410 - i * 6},{198 + i * 10} {348 + i * 8},{176 + i * 14}' for i in range(4)), INK, 1.5, .5)


def fluke():
    for side in (-1, 1):
        with at(-40, 138):
            cut(f'M4,{side * 12}C-24,{side * 10} -44,{side * 34} -72,{side * 56}C-62,{side * 34} -58,{side * 16} -60,0L4,0Z', NIGHT_BLUE, 2, .6)
            line(f'M-68,{side * 50}C-56,{side * 30} -53,{side * 14} -54,0', COPPER[0], 1.6)
            line(f'M-4,{side * 6}L-46,{side * 22}', INK, .7, .5)


def fin(x, y):
    cut(f'M{x},{y}C{x - 8},{y + 38} {x - 46},{y + 64} {x - 96},{y + 78}C{x - 80},{y + 54} {x - 70},{y + 28} {x - 70},{y}Z', NIGHT_BLUE, 2.4, .6)
    line(f'M{x - 94},{y + 77}C{x - 46},{y + 63} {x - 8},{y + 36} {x - 2},{y + 2}', COPPER[0], 1.8)


# ---------------------------------------------------------------------------------------------------- Breakwater

WALL = ('M-12,88H84V42Q84,38 88,38H184V-6Q184,-12 190,-12H504Q510,-12 514,-8L546,12H562L574,36H586L606,62L634,88L662,112Q690,132 700,160Q690,188 658,196'
        'L634,213H590L580,238L556,262H518L502,288L478,313H84L76,262H40L34,213H-12Q-22,210 -22,200V100Q-22,90 -12,88Z')
WALL_WATER = 'M-200,204H-22Q20,206 44,226L66,254L88,300H472L506,266L560,250L600,212L660,180L760,140'


@hull(left=120, top=150, right=120, bottom=50)
def breakwater(ship):
    """A harbour that travels: a wall of blocks, and a lighthouse for those who want to come in."""
    with ship.move('engine', -27, 150): engine(-27, 150)
    with ship.move('flag', 420, -10): mast(420)
    with ship.back:
        moonlight()
        lighthouse(36, 92)
        chimney(150, 40)
        crane(560, 14)
        cut('M150,306H400L392,330Q391,334 387,334H164Q160,334 159,330Z', ('#36213A', '#1E1526'), 2, .5)
        for x in range(180, 370, 36): flat(box(x, 319, 20, 5, 2.5), INK)
    sides(ship, WALL, WALL_WATER, '#3A3A58', (-10, 118), (130, 226),
          seams=('M612,74Q640,100 676,128', 'M600,206Q650,186 684,160'), sign=gate, taken=(GATE,),
          planks=''.join(box(i * 40 + row % 2 * 20 - 40, row * 20 - 14, 38, 18, 0) for row in range(17) for i in range(19) if (i * 3 + row * 5) % 7 < 3))
    with ship.front:
        for x0, x1, y in ((-14, 84, 88), (86, 184, 38), (186, 512, -12)):
            cut(''.join(box(x, y - 7, 15, 9, 0) for x in range(x0, x1 - 12, 20)), ('#3A4A72', '#1B2542'), 1.2, .5)
        with at(220, -10): washing_line(200, 294)
        with at(676, 150, .72): anchor(0, 0)
        lantern(690, 138, 724, 104)
    wash(WALL, (724, 118, 150, 1), (-50, 150, 90, .9), (36, -70, 120, .6))


GATE = 'M250,262V150Q250,82 318,82T386,150V262Z'


def gate():
    """Open at night, too. Whoever comes in first lights the lamps."""
    moonlight()
    cut(GATE, ('#6E7B9C', '#333F60'), 4, 1)
    line('M250,150H268M250,186H268M250,222H268M386,150H368M386,186H368M386,222H368M318,82V100M272,100L283,113M364,100L353,113', '#333F60', 1.4)
    door = 'M268,262V150Q268,100 318,100T368,150V262Z'
    flat(door, gradient(318, 176, 96, [(0, '#FFE3A0', 1), (.4, '#F0A452', 1), (1, '#7A4640', 1)]))
    with inside(door):
        flat('M260,232q14,-6 29,0t29,0t29,0t29,0V270H260Z', '#2F6F80')
        flat('M296,226H342L334,240H304ZM317,222V184L296,222ZM320,222V190L338,222Z', '#4A2A40')
        line('M282,96V128M294,96V128M306,96V128M318,96V128M330,96V128M342,96V128M354,96V128M260,116H376', '#2A2036', 2.6)
        for path in ('M268,90L288,112V256L268,270Z', 'M368,90L348,112V256L368,270Z'): cut(path, OAK, 2, .8)


def lighthouse(x, y):
    lamp(x, y - 140, 'lamp', 1, 160)
    tower = poly((x - 17, y), (x - 11, y - 112), (x + 11, y - 112), (x + 17, y))
    cut(tower, LINEN, 2.4, .6)
    with inside(tower):
        for i in (0, 2): flat(box(x - 20, y - 28 - i * 28, 40, 28, 0), RED[0])
        flat(box(x + 4, y - 114, 16, 116, 0), '#1A1524', .28)
    for at_y in (y - 42, y - 98): flat(box(x - 3, at_y, 6, 9, 3), '#F2B24E')
    cut(box(x - 16, y - 116, 32, 5, 1), IRON, .8, .4)
    glow(box(x - 9, y - 134, 18, 18, 1), '#FFE9B0')
    for bar in (-9, -3, 3, 9): line(f'M{x + bar},{y - 134}v18', IRON[1], .9)
    cut(f'M{x - 13},{y - 133}Q{x},{y - 152} {x + 13},{y - 133}Z', RED, 1.4, .5)
    halo(x, y - 125, 90, 'lamp', .8)
    halo(x, y - 125, 24, 'lamp', .8)


def crane(x, y):
    for path in (f'M{x},{y + 30}V{y - 30}', f'M{x},{y - 30}L{x + 52},{y - 46}', f'M{x},{y - 6}L{x + 30},{y - 39}'): pipe(path, STEEL, 2.4)
    line(f'M{x + 51},{y - 46}V{y - 22}', '#8A93AD', .6)
    with at(x + 51, y - 22): cut(box(-6, 0, 12, 9, 1), WOOD, 1, .4)


def anchor(x, y):
    line(f'M{x},{y - 16}V{y + 12}M{x - 8},{y - 9}H{x + 8}M{x - 13},{y + 2}Q{x - 10},{y + 13} {x},{y + 13}T{x + 13},{y + 2}', FOG, 2.2, .55)
    line(circle(x, y - 19, 3), FOG, 1.6, .55)
