"""The stars: twelve lamps in the night, each the thing that its name says.

0,0 is the foot, the top lies at about -105. The drawing has the group `objects`, and its light as pictures that are added: `warmth`
is what shines, `warmth-air` the light around it. Without them the lamp is out."""
import random

from props import *
from room import ADDED, group, shadow
from world import camel, drawings

SNOW, MILK = ('#C9D6EA', '#6F7FA8'), ('#E6EEF4', '#8FA0BE')


def star(light, x, y):
    """Says that a function draws a star, what colour it burns in, and where."""
    def remember(draw):
        def make():
            card, shine, below = Layer(), Layer(), Layer()
            begin(shine)
            lamp(x, y, light, 1, 95)
            with card: draw()
            with below: shadow(card.outlines, .8, 1.4, 5, .5)
            below.pieces += card.pieces
            core, near, far, dusk = LIGHT[light]
            stops = [(0, core, .5), (.06, near, .36), (.25, far, .2), (.55, dusk, .14), (1, dusk, 0)]
            with Layer() as air: flat(circle(x, y, 170), gradient(x, y, 170, stops))
            beyond_the_paper = group('warmth-air', air, hidden=True).replace(ADDED, '')
            return document(-75, -130, 150, 145, group('objects', below) + group('warmth', shine) + beyond_the_paper)

        drawings['Star' + camel(draw)] = make
        return draw

    return remember


def burn(x, y, height, light='lamp', glazed=True):
    """A flame that stands on x,y, and lives in the light. Behind glass one sees only how bright it is."""
    core, near, far, _ = LIGHT[light]
    with Pen.light, at(x, y):
        for colour, k in ((mix(near, core, .4), 1), ('#FFFFFF', .6)) if glazed else ((far, 1), (near, .74), (core, .42)):
            w, h = height * .3 * k, height * k
            flat(f'M{-w},{-w * .6}C{-w * 1.2},{-h * .5} {-w * .1},{-h * .55} {w * .1},{-h}C{w * .3},{-h * .7} {w * 1.2},{-h * .5} {w},{-w * .6}Q0,{w * .8} {-w},{-w * .6}Z', colour)


def lit(path, light='lamp', deep=None):
    """Glass with light behind it."""
    core, near, far, _ = LIGHT[light]
    flat(path, '#26304C')
    solid(path)
    x0, y0, x1, y1 = bounds(placed(path))
    with Pen.light:
        fill = gradient((x0 + x1) / 2, (y0 + y1) / 2 + (y1 - y0) * .12, max(x1 - x0, y1 - y0) * .62, [(0, core, 1),
            (.42, near, 1), (1, mix(near, far, .8), 1)])
        flat(path, fill)


def dark(path):
    """What stands before a light."""
    with Pen.light: flat(path, BLACK)


def ground(width, height, material=IRON, y=0):
    """What the lamp stands on: a flat stone."""
    w = width / 2
    cut(f'M{-w},{y - height * .4}L{-w * .82},{y - height}H{w * .7}L{w},{y - height * .5}L{w * .84},{y + height * .3}L{w * .2},{y + height * .5}L{-w * .7},{y + height * .36}Z', material, 2, .4)


def post(x, top, foot=-18, width=2.2):
    pipe(f'M{x},{foot}V{top}', IRON, width)
    cut(f'M{x - width * 1.5},{foot}L{x - width * .8},{foot - 5}H{x + width * .8}L{x + width * 1.5},{foot}Z', IRON, .6, .3)


# ---------------------------------------------------------------------------------------------------- the twelve

@star('coral', 7, -71)
def tidewrack():
    """Somebody has moved in."""
    # the bow of a ship that came too fast
    for x, top in ((24, -35), (31, -27), (38, -21)): pipe(f'M{x - 6},0Q{x + 3},-8 {x + 1},{top}', WOOD, 2.2)
    pipe('M14,-26L37,-17', WOOD, 2)
    hull = 'M-50,-70Q-34,-62 -22,-56L26,-38L20,-31L27,-26L18,-19L24,-13L14,-3L-22,-2Q-40,-30 -50,-70Z'
    cut(hull, ('#6A3F42', '#38232F'), 3, .7)
    with inside(hull):
        for k in (0, 1, 2, 3): line(f'M-48,{-56 + k * 13}Q-20,{-42 + k * 12} 30,{-26 + k * 10}', '#38232F', .8, .8)
        cut('M-22,-40L-6,-35L-8,-25L-25,-29Z', ('#5B6F9C', '#35446A'), 1, .4)
        for x, y in ((-20.6, -37.6), (-9, -34), (-10.4, -27), (-22.6, -30)): flat(circle(x, y, .7), '#1F2B49')
    line('M-50,-70Q-34,-62 -22,-56L26,-38', '#9C6A58', 1.4)
    # what is left of the mast carries the lamp
    pipe('M-2,-47L9,-103', WOOD, 3)
    pipe('M-14,-84L32,-91', WOOD, 1.8)
    flat('M9,-103L-16,-99L-10,-94L-17,-88L7.4,-90Z', '#231B30')
    line('M-6,-98.6V-94.4M-8,-98.4q0,3 2,3t2,-3.4', PAPER, .8)
    line('M7,-84V-80', FOG, .7)
    cut('M1,-80L7,-84.6L13,-80Z', IRON, .6, .3)
    lit('M1.6,-80H12.4L14.4,-71L11.4,-62H2.6L-.4,-71Z', 'coral')
    cut(box(1.6, -62.4, 10.8, 2.4, .6), IRON, .5, .3)
    burn(7, -63, 13, 'coral')
    # soup
    with at(25, -40, 1.3): bucket(9, 7, COPPER)
    with at(25, -51, 2.4): steam(7)
    lit(circle(-34, -48, 3.4), 'coral')
    for points in (((-44, 4), (-40, -8), (-33, -16), (-25, -7), (-14, 4)), ((-20, 6), (-14, -4), (-4, -11), (5, -3), (18, 6)),
            ((8, 6), (16, -8), (26, -13), (36, -5), (46, 5)),
            ((-6, 7), (4, 2), (14, 1), (26, 7))):
        cut(poly(*points), ('#45527A', '#1B2440'), 2.6, .5)
        flat(poly(points[1], points[2], points[3]), '#5B6A94', .5)


@star('lamp', 0, -81)
def long_pier():
    """Its two ends keep different time."""
    for x in (-47, -29, -10, 10, 29, 47): pipe(f'M{x},-14V{3 if abs(x) < 40 else 1}', WOOD, 2.6)
    for x in (-47, -10, 29): line(f'M{x},-10L{x + 18},-1M{x + 18},-10L{x},-1', WOOD[1], 1.1)
    cut(box(-55, -19, 110, 5.4, 1), OAK, 1.6, .7)
    for x in range(-50, 54, 6): line(f'M{x},-18.6V-14.4', OAK[1], .5)
    post(0, -70, width=3)
    line('M-9,-62Q-3,-60 0,-54Q3,-60 9,-62', IRON[0], 1.2)
    cut(box(-6, -72, 12, 2.6, .8), BRASS, .6, .4)
    lit('M-7,-72L-10,-91H10L7,-72Z')
    line('M-3.4,-72L-4.6,-91M3.4,-72L4.6,-91', '#8A5A30', .8)
    cut('M-13,-90.4Q-9,-99 0,-101Q9,-99 13,-90.4Z', IRON, 1.4, .5)
    cut(circle(0, -103, 2), BRASS, .5, .3)
    burn(0, -73, 15)
    for x, hour, minute in ((-42, 120, 0), (42, 285, 180)):
        post(x, -44)
        cut(circle(x, -50, 8.6), BRASS, 1.4, .5)
        flat(circle(x, -50, 6.6), '#C9B08E')
        glow(circle(x, -50, 6.6), '#FFF3D6', .7)
        for turn, length, width in ((hour, 3.6, 1.2), (minute, 5.2, .8)):
            a = math.radians(turn)
            line(f'M{x},-50l{length * math.sin(a)},{-length * math.cos(a)}', '#2A2238', width)
            glow(ribbon(f'M{x},-50l{length * math.sin(a)},{-length * math.cos(a)}', width), BLACK)
    # waits for the next boat, or the one before it
    with at(-21, -19, .86): angler()
    with at(18, -19): crate(9, 7, OAK)
    with at(20, -26): crate(6, 5, NAVY)
    cut('M28,-19v-4.4h-1v-2h6v2h-1v4.4Z', RUST, .6, .3)


def angler():
    """Sits on the edge and has time."""
    line('M4,-10L21,-19L23,14', FOG, .5)
    cut('M-4,0Q-5,-9 0,-11Q5,-10 5,-1Z', ('#D9A441', '#8A5B36'), 1, .3)
    pipe('M2,-1H7V6', NAVY, 2.6)
    cut('M5.4,5.4H8.6L11,8V9H5.4Z', RED, .4, .2)
    cut(circle(.6, -15, 4.8), ('#B9795A', '#6E4442'), .9, .3)
    cut('M-4.8,-15.4Q-4.6,-21 1,-21Q6,-20.4 6,-16.2Q0,-18 -4.8,-15.4Z', TEAL, .7, .3)
    flat(circle(6, -14.2, 1.4, 1.1), '#B9795A')
    flat(circle(3, -15.4, .6), DARK)
    pipe('M0,-8L5,-9.4', ('#D9A441', '#8A5B36'), 2)


@star('moss', 0, -55)
def sedgewater():
    """Somebody planted it here, and waits."""
    for x, w in ((-34, 20), (30, 24), (2, 30)):
        cut(f'M{x - w},0A{w},{w * .27} 0 1 1 {x + w * .9},-2L{x + w * .3},-.6L{x + w * .8},2A{w},{w * .27} 0 0 1 {x - w},0Z',
            GREEN, 1.6, .4)
    for x, top, lean in ((-40, -66, -7), (-30, -88, -4), (-19, -72, -2), (22, -80, 3), (33, -95, 6), (43, -62, 9)):
        pipe(f'M{x * .7},-2Q{x},{top * .5} {x + lean},{top}', GREEN, 1.5)
        with at(x + lean, top, turn=lean * 1.5): cut(box(-2.6, -17, 5.2, 16, 2.6), ('#8A5A44', '#4B3036'), 1, .4)
        line(f'M{x + lean},{top - 16}l{lean * .3},-7', GREEN[0], .9)
    for x, y, turn in ((-12, -8, -34), (13, -6, 32)):
        with at(x, y, turn=turn): cut('M0,0Q-7,-20 1,-40Q8,-20 0,0Z', GREEN, 1.6, .4)
    pipe('M0,-2Q3,-20 0,-38', GREEN, 3)
    # the flower is the lamp
    for side in (-1, 1): cut(f'M0,-36C{side * 16},-34 {side * 27},-46 {side * 25},-62C{side * 16},-58 {side * 8},-52 0,-42Z',
            ('#7D8F4E', '#3F5A44'), 1.8, .6)
    halo(0, -56, 22, 'moss', .9)
    lit(circle(0, -55, 10, 12), 'moss')
    for side in (-1, 1): cut(f'M{side * 1},-36C{side * 14},-38 {side * 19},-54 {side * 13},-72C{side * 9},-62 {side * 6},-54 {side * 1},-46Z',
            ('#A9BE66', '#56783F'), 1.8, .6)
    cut('M0,-36C-9,-40 -9,-52 0,-58C9,-52 9,-40 0,-36Z', ('#BFD07A', '#6C9647'), 1.8, .6)
    # a frog that counts the drops
    cut('M28,-3Q28,-11 35,-12Q36,-15 38.4,-14Q40.4,-13.6 40,-11Q43,-6 41,-3Z', ('#7FB85A', '#3F6B3F'), .9, .4)
    flat(circle(38.4, -12.4, 1), DARK)


@star('iris', 0, -29)
def hush():
    """The bell had a clapper once."""
    ground(78, 12, ('#4C4A70', '#26284A'), 0)
    for side in (-1, 1):
        pipe(f'M{side * 33},-6L{side * 28},-88', ('#5A5480', '#2E2B4E'), 4)
        pipe(f'M{side * 30},-62L{side * 15},-86', ('#5A5480', '#2E2B4E'), 2)
    cut('M-41,-92Q0,-101 41,-92L39,-84Q0,-92 -39,-84Z', ('#6A6496', '#332F58'), 1.6, .6)
    pipe('M0,-90V-80', STEEL, 3)
    bell = 'M-6,-82Q-16,-81 -17,-66Q-18,-48 -27,-39H27Q18,-48 17,-66Q16,-81 6,-82Z'
    cut(bell, ('#7D7CA8', '#3C3B68'), 4, .8)
    with inside(bell):
        line('M-30,-43H30M-20,-62H20', '#3C3B68', 1.2)
        flat('M-14,-70Q-13,-52 -20,-40H-13Q-8,-54 -9,-74Z', '#A6A4D4', .35)
    # a scarf, in case
    cut('M-19,-58Q0,-52 19,-58L20,-50Q0,-44 -20,-50Z', RED, 1.2, .5)
    cut('M9,-53L17,-55L21,-36L12,-35Z', RED, 1.2, .5)
    line('M-12,-55.4V-48M-3,-54V-46.6M6,-54V-46.6M13,-46L19,-47', '#F4EBDA', 1, .7)
    line('M0,-39V-35', FOG, .8)
    cut('M-4.6,-35L0,-38L4.6,-35Z', IRON, .5, .3)
    lit('M-5,-35H5L7,-28L4.4,-22H-4.4L-7,-28Z', 'iris')
    burn(0, -23, 10, 'iris')
    with at(-24, -9, 1.25): cat()


@star('lamp', 0, -16)
def copper_kettle():
    """Everybody stops here."""
    ground(74, 9, ('#4B4254', '#29243A'), 1)
    for x in (-22, 22): pipe(f'M{x * 1.3},0L{x * .8},-24', IRON, 3)
    for x, s in ((-13, .8), (13, .8)): burn(x, -3, 21 * s, glazed=False)
    burn(0, -2, 27, glazed=False)
    line('M-28,-23H28', IRON[1], 3.4)
    line('M-28,-23.8H28', '#E0964A', .8)
    # steam first, it is behind
    for x, y, r in ((57, -75, 4), (60, -83, 6), (54, -93, 8), (45, -104, 10), (31, -112, 8)): flat(circle(x, y, r), '#5A6484', .8)
    for x, y, r in ((56, -76, 2.8), (58.6, -84.6, 4.4), (52, -95, 6), (43, -106, 7.6)): flat(circle(x - 1, y - .8, r), '#7C86A6',
            .7)
    cut('M26,-50C37,-50 38,-67 50,-72L56,-67C49,-62 47,-44 32,-36Z', COPPER, 2, .6)
    line('M-21,-66C-26,-100 26,-100 21,-66', '#5B2C30', 5)
    line('M-21,-66C-26,-100 26,-100 21,-66', '#9C5138', 3)
    line('M-10,-89.6Q0,-93.4 10,-89.6', '#3A2A34', 5)
    body = 'M-25,-64C-39,-58 -41,-30 -28,-25H28C41,-30 39,-58 25,-64Q0,-72 -25,-64Z'
    cut(body, ('#B4623C', '#5B2C30'), 5, .9)
    with inside(body):
        flat('M-24,-60C-35,-52 -36,-40 -31,-32C-28,-44 -24,-52 -16,-58Z', '#E8A070', .55)
        line('M-40,-34H40', '#7A3A30', 1)
        with Pen.light, inside(body): flat('M-40,-31Q0,-39 40,-31V-22H-40Z', '#E0703C', .55)
    cut('M-19,-65Q0,-75 19,-65Q0,-60 -19,-65Z', ('#C98048', '#6B3730'), 1.4, .5)
    cut(circle(0, -73, 3.2), BRASS, .8, .4)
    # guests
    lit(circle(-11, -46, 6.4), 'paper')
    line(circle(-11, -46, 6.6), '#7A4B2E', 1.8)
    flat(circle(-12, -44.6, 2.6), '#3A2433')
    flat('M-16,-39.6Q-12,-44 -8,-39.6Z', '#3A2433')
    lit(circle(11, -46, 6.4), 'paper')
    line(circle(11, -46, 6.6), '#7A4B2E', 1.8)


@star('paper', 4, -91)
def gull_rock():
    """Nine thousand of them."""
    rock = 'M-44,4L-40,-14L-28,-20L-24,-38L-12,-44L-8,-52H17L22,-40L31,-33L33,-17L44,-9L46,4Q0,12 -44,4Z'
    cut(rock, ('#4A5678', '#232D4C'), 4, .8)
    with inside(rock):
        for path, colour in (('M-44,4L-40,-14L-28,-20L-20,-8L-26,10Z', '#5C6A90'), ('M-24,-38L-12,-44L-4,-26L-20,-8L-28,-20Z',
                '#56638A'),
                ('M17,-52L22,-40L31,-33L14,-22L2,-30Z', '#39456A'), ('M33,-17L44,-9L46,10H16L14,-22Z',
                '#2E3A5C')): flat(path, colour)
    tower = 'M-4.6,-50L-1.6,-82H9.6L12.6,-50Z'
    cut(tower, ('#B9AFA4', '#5E5F7C'), 3.4, .6)
    with inside(tower):
        for y in (-60, -76): flat(box(-8, y, 26, 7.4, 0), '#B5514A')
        flat('M7,-84H14V-48H9.4Z', '#1C2440', .3)
    cut(box(-5, -84.4, 18, 3, .6), IRON, .6, .4)
    lit(box(-1.4, -96, 10.8, 11.8, 1), 'paper')
    line('M2.2,-96V-84.4M5.8,-96V-84.4', '#9A6A3C', .7)
    cut('M-4,-95.4Q-2,-102 4,-104Q10,-102 12,-95.4Z', ('#B5514A', '#5E2E3A'), 1, .4)
    line('M4,-104V-108', FOG, .8)
    dice = random.Random(9)
    for x, y in ((-38, -14.4), (-32, -18.4), (-27, -24), (-20, -40.6), (-14, -43.6), (-9, -50), (19, -45), (25, -38), (30, -32),
            (32, -22), (37, -13.4), (42, -9.6),
            (-6, -24), (6, -18), (-12, -8), (22, -8), (15, -31), (-30, -6), (4, -38), (30, -3), (-2, -4)):
        with at(x, y, dice.uniform(.5, .72), flip=dice.random() < .5): gull()
    for x, y, s in ((-22, -70, 1), (-32, -84, .8), (-14, -98, .7), (24, -74, 1), (34, -90, .8), (20, -108, .6), (-40, -62, .6)):
        line(f'M{x - 5 * s},{y - 1.6 * s}Q{x - 2 * s},{y - 4 * s} {x},{y}Q{x + 2 * s},{y - 4 * s} {x + 5 * s},{y - 1.6 * s}',
            '#DCE3F0', 1.5 * s)


@star('glass', 0, -46)
def salt_lantern():
    """The salt makes it burn green."""
    ground(70, 10, ('#7F90AE', '#3F4E74'), 2)
    line('M-16,-82C-16,-104 16,-104 16,-82', '#35506A', 3.4)
    line('M-16,-82C-16,-104 16,-104 16,-82', '#5F8A98', 1.4)
    cut('M-19,-72L-12,-86H12L19,-72Z', ('#4A7280', '#24404F'), 2, .7)
    cut(box(-7, -91, 14, 5.4, 1.4), ('#5F8A98', '#2C4A58'), 1, .5)
    lit('M-17,-72H17Q26,-46 17,-20H-17Q-26,-46 -17,-72Z', 'glass')
    burn(0, -21, 37, 'glass')
    line('M-7,-72Q-11,-46 -7,-20M7,-72Q11,-46 7,-20', '#1E5A5E', 1.1)
    line('M-21,-46H21', '#1E5A5E', 1.4)
    cut(box(-20, -74.6, 40, 4, 1), ('#5F8A98', '#2C4A58'), 1, .6)
    cut('M-20,-21H20L23,-9H-23Z', ('#4A7280', '#24404F'), 2, .7)
    dice = random.Random(4)
    for x, y, s in ((-33, 2, 17), (-26, 4, 12), (30, 3, 19), (21, 5, 11), (-40, 3, 9), (40, 4, 11), (-15, 5, 8), (9, 6, 7),
            (-19, -20, 8), (17, -73, 7), (-11, -85, 6), (20, -20, 7), (-17, -74, 5)):
        with at(x, y, turn=dice.uniform(-22, 22)):
            cut(poly((-s * .5, 0), (-s * .5, -s * .8), (0, -s * 1.05), (s * .5, -s * .8), (s * .5, 0), (0, s * .2)), MILK,
                s * .3, .4)
            flat(poly((-s * .5, -s * .8), (0, -s * 1.05), (s * .5, -s * .8), (0, -s * .58)), '#F6FBFB')


@star('iris', 3, -38)
def whistling_deep():
    """Plays when a ship goes by."""
    ground(70, 9, ('#3B4268', '#1D2344'), 2)
    pipes = ((-33, -42, 8), (-24, -58, 9), (-13, -76, 11), (0, -98, 13), (14, -84, 11), (25, -64, 9), (34, -47, 8))
    for x, top, width in pipes:
        w = width / 2
        cut(f'M{x - w},0V{top}H{x + w}V0L{x},4Z', ('#6D6FA2', '#34355F'), width * .3, .6)
        flat(circle(x, top, w, w * .3), '#1B1B38')
        y = top * .3 - 7
        flat(f'M{x - w * .7},{y}H{x + w * .7}L{x + w * .4},{y - 5}Q{x},{y - 8} {x - w * .4},{y - 5}Z', '#14142C')
        with Pen.light:
            flat(f'M{x - w * .7},{y}H{x + w * .7}L{x + w * .4},{y - 5}Q{x},{y - 8} {x - w * .4},{y - 5}Z', '#D9D0FB')
        halo(x, y - 3, width * 1.5, 'iris', .55)
    cut('M-39,-13Q0,-5 39,-13L39,-7Q0,1 -39,-7Z', ('#9A6A44', '#563A38'), 1.2, .5)
    for x, y, s in ((-26, -77, 1), (8, -110, 1.2), (31, -82, 1)):
        with at(x, y, s):
            line('M0,0V-8L5,-9.6V-2', '#BDB2F2', 1.1)
            flat(circle(-1.4, .2, 2, 1.5) + circle(3.6, -1.6, 2, 1.5), '#BDB2F2')
    with at(-16, -77): gull()


@star('coral', 9, -74)
def the_shallows():
    """Put your ear to the keel."""
    for x, h, w, turn, colour in ((-38, 22, 13, -24, ORE), (-27, 32, 15, -12, ('#A2604E', '#54303C')), (34, 26, 14, 20, ORE),
            (24, 30, 14, 9, ('#A2604E', '#54303C')), (43, 14, 10, 34, ('#A2604E', '#54303C'))):
        with at(x, 3): crystal(w, h, colour, turn)
    # a boat that found the bottom
    with at(0, -22, turn=-9):
        line('M9,-6V-60', '#4E3230', 3)
        line('M9,-6V-60', '#8A5E3A', 1.5)
        line('M9,-58Q16,-62 18,-55', '#8A5E3A', 1.3)
        inner = 'M-44,-12Q0,2 42,-14L36,-8Q0,2 -38,-8Z'
        flat(inner, '#3A2433')
        dark('M-46,-14Q0,2 46,-17Q38,12 8,14L-18,13Q-40,8 -46,-14Z')
        cut('M-46,-14Q0,2 46,-17Q38,12 8,14L-18,13Q-40,8 -46,-14Z', ('#94553F', '#4D2B36'), 3, .8)
        line('M-43,-6Q0,9 41,-8M-37,3Q0,14 33,1', '#4D2B36', .9)
        line('M-46,-14Q0,2 46,-17', '#D08A5A', 1.6)
        with at(-14, -7, turn=50): pipe('M0,4V-26', OAK, 1.6)
    line('M9,-84V-80', FOG, .7)
    cut('M4,-80L9,-84L14,-80Z', IRON, .5, .3)
    lit('M4,-80H14L15.6,-73L13,-67H5L2.4,-73Z', 'coral')
    burn(9, -68, 11, 'coral')
    for x, h, w, turn, colour in ((-12, 15, 11, -20, ('#A2604E', '#54303C')), (1, 20, 12, 5, ORE), (13, 13, 10, 22,
            ('#A2604E', '#54303C')), (-24, 12, 10, -32, ORE), (26, 12, 9, 30, ORE)):
        with at(x, 5): crystal(w, h, colour, turn)


def food(path, colour):
    flat(path, colour)
    glow(path, mix(BLACK, colour, .55))


@star('paper', 1, -77)
def cold_larder():
    """Does the light go out when the door is shut?"""
    cut('M-42,4L-38,-13L-25,-18H27L39,-11L44,3L14,10H-20Z', SNOW, 3, .7)
    cut(box(-20, -88, 44, 76, 2), ('#7585A8', '#3A476E'), 3, .8)
    lit(box(-15, -83, 34, 66, 1), 'paper')
    # the light is behind everything in there
    for y in (-62, -41): cut(box(-15, y, 34, 2.2, 0), ('#56648A', '#2A3558'), .5, .4)
    food('M-11,-62V-70Q-11,-72 -9,-72H-5Q-3,-72 -3,-70V-62Z', '#8A4634')
    food('M2,-62L15,-62V-68Q8,-74 2,-66Z', '#C98A3A')
    food('M-12,-41Q-13,-52 -4,-53Q4,-52 3,-41Z', '#9C5138')
    food('M7,-41V-51H9V-55H12V-51H14V-41Z', '#3F6B5C')
    food('M-12,-19V-30H-2V-19ZM1,-19L4,-31H12L16,-19Z', '#5B4A5E')
    flat(circle(2, -79, 2.6), '#8A93AD')
    glow(circle(2, -79, 2.8), '#FFFFFF')
    halo(2, -78, 26, 'paper', .8)
    # the door stands open
    cut('M-20,-87L-39,-94V-12L-20,-13Z', ('#8FA0C2', '#46557E'), 1.6, .8)
    cut('M-23,-83L-36,-88V-54L-23,-53ZM-23,-47L-36,-47V-18L-23,-18Z', ('#7585A8', '#3A476E'), .8, .4)
    cut(circle(-36, -50.4, 1.4), BRASS, .3, .2)
    cut('M-24,-87Q-22,-96 -8,-95Q4,-99 14,-95Q27,-96 28,-86L25,-78L22,-86L18,-73L14,-86L8,-81L3,-86L-3,-76L-7,-86L-13,-80L-17,-86L-21,-79Z', MILK,
        1.6, .5)
    for x, w, h in ((-30, 20, 12), (32, 18, 15), (12, 14, 8)):
        with at(x, 5): cut(poly((-w / 2, 0), (-w * .4, -h * .7), (0, -h), (w * .44, -h * .6), (w / 2, 0)), MILK, w * .2, .4)


@star('glass', 5, -42)
def storm_door():
    """Close it behind you."""
    for y, w, k in ((4, 30, 0), (-2, 25, 1)): cut(f'M{-w},{y}V{y - 6}H{w}V{y}L{w - 4},{y + 3}H{-w + 4}Z', ('#4C5470', '#262E4C'),
            1.2, .5)
    cut(box(-22, -92, 44, 84, 1.6), ('#4E6C82', '#263B52'), 2.4, .8)
    lit(box(-16, -86, 32, 78, .6), 'glass')
    with Pen.light, inside(box(-16, -86, 32, 78, .6)):
        for path in ('M12,-86L4,-62L10,-60L2,-36L8,-35L0,-8', ): line(path, '#FFFFFF', 2.2)
    door = 'M-16,-86L3,-81V-11L-16,-8Z'
    dark(door)
    cut(door, ('#3F7C80', '#1D4250'), 1.4, .9)
    for path in ('M-12.6,-79L-1,-76V-50L-12.6,-51Z', 'M-12.6,-44L-1,-43.4V-17L-12.6,-15Z'): cut(path, ('#356A70', '#193A48'), .8,
            .5)
    cut(circle(.2, -46, 1.8), BRASS, .5, .3)
    cut('M-27,-92L-23,-98H23L27,-92Z', ('#5F8A98', '#2C4A58'), 1, .5)
    # the wind, and what it has taken along
    for path, width in (('M8,-64C30,-70 44,-60 54,-70C60,-77 50,-84 46,-77', 2), ('M8,-40C28,-46 40,-32 58,-42', 2.4),
            ('M8,-24C26,-30 38,-16 48,-22C54,-27 47,-33 43,-28', 1.8)):
        line(path, '#9CE6CF', width, .35)
        with Pen.light: line(path, '#9CE6CF', width, .55)
    with at(45, -56, 1.1, turn=24):
        cut('M-6,0C-5,-9 5,-9 6,0Z', RED, .8, .4)
        cut(circle(0, 0, 10, 1.9), RED, .6, .4)
        line('M-5.6,-2Q0,-.6 5.6,-2', PAPER, 1.3)
    for x, y, turn in ((30, -50, 20), (37, -30, -40), (56, -52, 70), (26, -75, -10)):
        with at(x, y, turn=turn): cut('M-3.4,0Q0,-3.4 3.4,0Q0,2.4 -3.4,0Z', GREEN, .4, .3)


@star('lamp', 0, -89)
def last_light():
    """The charts end before it."""
    ground(64, 11, ('#454B66', '#232944'), 2)
    for side in (-1, 1): pipe(f'M{side * 20},-2L{side * 5},-74', IRON, 2.6)
    for y, w in ((-18, 16.6), (-36, 13), (-54, 9)): pipe(f'M{-w},{y}H{w}', IRON, 1.5)
    line('M-16.6,-18L13,-36M-13,-36L9,-54', IRON[0], 1)
    ladder(-2, -72, -4, 5)
    cut('M-13,-76H13L9,-70H-9Z', IRON, 1, .5)
    for x in (-12, -6, 0, 6, 12): line(f'M{x},-76L{x * 1.35},-90', '#56648A', 1.6)
    line('M-16,-90H16M-14,-83H14', '#56648A', 1.6)
    for x, y, r in ((-6, -78, 4), (2, -79, 4.6), (8, -78, 3.6)): flat(circle(x, y, r), '#1C2036')
    burn(0, -76, 31, glazed=False)
    with at(24, -5, .9, 8):
        cut(box(-7, -6, 14, 7, .6), RED, .8, .4)
        flat(box(-4.6, -4.6, 9.2, 3, .3), PAPER)
        line('M8,-8L15,-12', STRAW[0], 1)
        flat(circle(15.6, -12.4, 1.3), '#2A2238')
