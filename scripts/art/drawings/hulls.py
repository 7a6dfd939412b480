"""The hulls. Each has one outline that nobody mistakes for another's."""
import re

from hull import *
from props import *
from room import hanging_lamp


NIGHT_BLUE = '#2A3B62', '#182340'


def sides(ship, outline, waterline, bottom, hatch, mended, colour='#303E63', seams=(), detail=lambda: None, sign=None, taken=(), planks=None):
    """Both sheets of a ship: the one with the opening for its rooms, and the closed one, with a window for whoever lives behind it.
    `detail` lies on both. `sign` draws the one large thing that tells the name of a closed ship from afar; no window lies in the
    outlines that are `taken`."""
    with ship.interior:
        sheet(outline, waterline, bottom, colour, seams=seams)
        detail()
        with inside(outline): opening(ship.cells)
    with ship.exterior:
        sheet(outline, waterline, bottom, colour, planks or strakes(outline))
        detail()
        taken = (*taken, box(hatch[0] - 12, hatch[1] - 16, 24, 60), box(mended[0] - 12, mended[1] - 9, 24, 18))
        windows([place for place in berths(ship.cells) if min(depths(outline, *place)) > 9 and all(max(depths(path, *place)) < -9 for path in taken)])
        if sign: sign()
        way_in(*hatch)
        patch(*mended, 24, 17, -5)
    for side in ship.interior, ship.exterior: del side.outlines[1:]     # what lies on the hull throws no shadow beyond it


def sheet(outline, waterline, bottom, colour, planks='', seams=()):
    """The moon lies on the back of a ship, its belly is dark, and it is painted below its waterline."""
    moonlight()
    below = waterline + 'V600H-200Z'
    cut(outline, (mix(colour, FOG, .2), '#121A2F'), 2, .6, .7)
    with inside(outline):
        with at(0, 9): flat(outline, colour)
        if planks: flat(planks, mix(colour, FOG, .3), .3)
        for rise in range(40, 0, -4):
            with at(0, -rise): flat(below, INK, .045)
        flat(below, bottom)
        with at(0, 11): flat(below, mix(bottom, INK, .35))
        line(waterline, '#A86A50', .8, .8)
        for path in seams: line(path, INK, .6, .4)


def strakes(outline, count=9, steps=10):
    """Every second plank. They run from stern to bow and bend as the ship does."""
    corners = [x for part in traced(outline) for x, _ in part]
    left, right = min(corners) + 1, max(corners) - 1
    along = [left + (right - left) * i / steps for i in range(steps + 1)]
    edges = [span(outline, x) for x in along]
    softly = lambda i, side: sum(edges[max(0, min(steps, i + k))][side] for k in (-1, 0, 1)) / 3
    curve = lambda k: [(x, softly(i, 0) * (1 - k / count) + softly(i, 1) * k / count) for i, x in enumerate(along)]
    return ''.join(smooth(*curve(k), closed=False) + 'L' + smooth(*curve(k + 1)[::-1], closed=False)[1:] + 'Z' for k in range(1, count, 2))


def berths(cells):
    """Where people look out: along each deck, which is two cells high. Most guns stand between two cells, and hide a whole window."""
    for deck in range(0, len(cells) - 1, 2):
        for column in range(1, len(cells[0])):
            beside = {cells[row][x] for row in (deck, deck + 1) for x in (column - 1, column)}
            if '0' not in beside and (column * 5 + deck) % 8 not in (2, 5): yield column * 25, deck * 25 + 23


def depths(path, x, y, half=9):
    """How deep both sides of a window lie within the outline; less than 0 outside."""
    edges = [span(path, x + side) for side in (-half, half)]
    return [min(y - edge[0], edge[1] - y) if edge else -math.inf for edge in edges]


def windows(places):
    """Two in three are awake. All of them are a few dots of a thick pen: a hull may have a hundred."""
    dots = lambda chosen, dx=0, dy=0: ''.join(f'M{x + dx},{y + dy}Z' for x, y in chosen)
    lit = [place for i, place in enumerate(places) if i * 7 % 12 < 8]
    line(dots(places, .5, .9), INK, 13.6, .5)
    line(dots(places), BRASS[1], 12)
    line(dots(places, -.3, -.5), BRASS[0], 11)
    line(dots(place for place in places if place not in lit), '#16203A', 8.8)
    line(dots(lit), '#F2B24E', 8.8)
    line(dots(lit, 0, 2.4), '#B0673F', 4.6)


def way_in(x, y):
    """A hatch, and a ladder for whoever comes home late."""
    rungs = ''.join(f'M{x - 5},{y + 18 + i * 5}h10' for i in range(6))
    with at(.8, 1.2): line(f'M{x - 5},{y + 14}v32M{x + 5},{y + 14}v32' + rungs, INK, 1.6, .5)
    line(f'M{x - 5},{y + 14}v32M{x + 5},{y + 14}v32' + rungs, STRAW[0], 1.3)
    with at(x, y):
        cut(box(-10, -15, 20, 30, 7), OAK, 1.6, .6)
        line(box(-7.4, -12.4, 14.8, 24.8, 5), OAK[1], .8)
        line(circle(0, 1, 3.4) + 'M-5,1H5M0,-4V6', BRASS[0], 1.1)


def patch(x, y, width, height, turn=0, material=RUST):
    """Held by its rivets and good will."""
    with at(x, y, turn=turn):
        cut(box(-width / 2, -height / 2, width, height, 1), material, .9, .4)
        for px in (-1, 1):
            for py in (-1, 1): flat(circle(px * (width / 2 - 2), py * (height / 2 - 2), .7), INK, .6)


def opening(cells):
    """Rooms are set into the hull, before a second, darker sheet."""
    rows = ''
    for y, row in enumerate(cells):
        for run in re.finditer('[^0]+', row): rows += box(run.start() * 25 - 2.4, y * 25 - 2.4, len(run[0]) * 25 + 4.8, 29.8, 3.4)
    with at(0, .9): flat(rows, '#5D6F9C')
    flat(rows, '#0E1526')
    with inside(rows), at(1, 2): flat(rows, HULL)


# ---------------------------------------------------------------------------------------------------- Wick

# The side of the Wick, the line down to which it is painted red, and the brass at the end of its spout.
SIDE = ('M-6,-5.4Q-9,-5 -9,0V93Q-8,106 12,112Q30,118 38,134Q46,160 76,165H262Q302,163 322,132Q334,114 358,107'
        'C392,96 410,50 432,6Q434,1 429,-1L417,-5Q411,-7 409,-1C402,20 396,32 380,40Q366,46 352,44L334,42L328,22Q326,17 320,17H306'
        'L302,-2Q300,-5.4 296,-5.4Z')
WATERLINE = 'M-200,104H-20Q20,116 34,132Q46,152 76,154.6H262Q298,152 318,125Q334,105 362,99L460,90'
SPOUT = 'M384,36Q402,24 410,-6L440,-8L436,20Q426,44 414,62Q404,42 384,36Z'


@hull(left=90, top=90, right=130, bottom=50)
def wick(ship):
    """An old oil lamp: handle astern, spout at the bow, and at its tip the flame that gave the ship its name."""
    tip = 438, -2
    with ship.move('engine', -9, 87): engine(-9, 87)
    with ship.move('flag', 200, 0): mast(200)
    with ship.back:
        moonlight()
        handle()
        chimney(86, -5)
        cut('M92,158H240L232,177Q231,180 228,180H104Q101,180 100,177Z', ('#36213A', '#1E1526'), 2, .5)
        for x in (118, 150, 182): flat(box(x, 169, 18, 4.6, 2.3), INK)
    sides(ship, SIDE, WATERLINE, '#4A2A40', (178, 72), (70, 112), detail=spout)
    with ship.front:
        roof(-12, 306)
        railing(306, 326, 17)
        railing(336, 356, 43)
        washing_line(200, 294)
        moth(386, 62)
        porthole(363, 71)
        halo(363, 71, 26, 'lamp', .5)
    flame(*tip)
    wash(SIDE, (*tip, 120, 1), (-30, 87, 80, .9), (200, -12, 46, .7))


def spout():
    with inside(SIDE):
        flat(SPOUT, '#6A4434')
        line('M384,36Q404,42 414,62', BRASS[0], 1.4)
        line('M390,33Q410,40 419,54', BRASS[0], .6)


def porthole(x, y):
    """Somebody is up."""
    cut(circle(x, y, 7), BRASS, 1, .4)
    flat(circle(x, y, 5.4), '#F2B24E')
    flat(circle(x, y + 3, 3.2), '#B0673F')


def handle():
    """The ring that somebody large once carried the ship by."""
    ring = 'M-4,4C-34,-18 -74,0 -74,34C-74,62 -50,74 -30,66L-4,58V46C-20,54 -60,62 -60,34C-60,12 -30,2 -4,22Z'
    cut(ring, NIGHT_BLUE, 2, .6)
    cut('M-62,8Q-78,0 -84,-3Q-85,-8 -80,-8.6Q-64,-10 -50,0Z', NIGHT_BLUE, 1.4, .5)


def engine(x, y):
    """A burner behind glass: the lamp that pushes."""
    lamp(x - 36, y, 'lamp', 1, 60)
    glass = f'M{x},{y - 11}c-8,-9 -20,-9 -26,-1c-4,4 -8,4 -18,4v16c10,0 14,0 18,4c6,8 18,8 26,-1Z'
    flat(glass, '#2A3B62', .35)
    line(glass, '#8A93AD', .7, .7)
    with Pen.light:
        fill = gradient(x - 24, y, 70, [(0, '#FFE6B0', .6), (.15, '#FBC765', .3), (.45, '#C9743A', .1), (1, '#56324A', 0)], .7)
        flat(circle(x - 24, y, 70, 49), fill)
        for colour, length, height in (('#C85A1A', 44, 9), ('#F8B040', 32, 6), ('#FFF8E0', 20, 3.4)):
            with at(x, y): flat(f'M0,{-height * .7}Q{-length * .4},{-height * 1.5} {-length},0Q{-length * .4},{height * 1.5} 0,{height * .7}Z', colour)
    cut(box(x - 6, y - 14, 9, 28, 1.4), BRASS, 2, .6)
    line(''.join(f'M{x - 5.4},{y + i * 5}H{x}' for i in range(-2, 3)), BRASS[1], .6)


def chimney(x, y):
    lamp(x + 40, y - 60, 'lamp', .5, 200)
    puffs = ((3, -31, 4), (-2, -38, 5.4), (-10, -44, 6.6), (-20, -49, 7), (-31, -52, 5.4), (-40, -53, 3.4), (-46, -52, 2))
    flat(''.join(circle(x + a, y + b, r) for a, b, r in puffs), '#46567E')
    flat(''.join(circle(x + a + .8, y + b + 1.2, r * .9) for a, b, r in puffs), '#2A3756')
    cut(f'M{x - 6},{y + 8}L{x - 7},{y - 24}H{x + 7}L{x + 6},{y + 8}Z', ('#3A2A3C', '#1E182A'), 1.8, .5)
    cut(f'M{x - 6.9},{y - 19}H{x + 6.9}L{x + 6.7},{y - 11}H{x - 6.7}Z', RED, 1, .4)
    cut(box(x - 8.4, y - 26, 16.8, 3, .8), IRON, .6, .4)


def mast(x):
    line(f'M{x},0V-70', '#0D1424', 2.6)
    line(f'M{x - .6},0V-70', '#5A6A92', .6)
    cut(f'M{x + 1},-69Q{x + 12},-74 {x + 22},-69T{x + 42},-70Q{x + 34},-62 {x + 24},-62T{x + 1},-59Z', RED, 1.6, .4)
    cut(circle(x + 18, -65.6, 2.2), ('#F4B740', '#B5762E'), .4, .2)
    cut(circle(x, -71, 1.6), BRASS, .4, .3)


def roof(x0, x1):
    path = f'M{x0},0Q{x0 + 4},-8 {x0 + 20},-9.4Q{(x0 + x1) / 2},-15 {x1 - 18},-9.4Q{x1 - 2},-8 {x1 + 2},0Q{(x0 + x1) / 2},-6.4 {x0},0Z'
    cut(path, ('#2B3A5E', '#161F36'), 1, .5)
    with inside(path): line(''.join(f'M{x0 + i * (x1 - x0) / 14},-16V2' for i in range(1, 14)), '#18213A', .5, .8)


def railing(x0, x1, y):
    line(f'M{x0},{y - 5}H{x1}', '#4A5A80', .7)
    line(''.join(f'M{x0 + (x1 - x0) * i / 4},{y}v-5.4' for i in range(5)), '#4A5A80', .6)


def washing_line(x0, x1):
    line(f'M{x0},-40Q{(x0 + x1) / 2},-20 {x1},-10', '#8A93AD', .3)
    shirt = 'M-3,0l5.4,1.6l-.5,2.4l-1.4,-.3l-.9,6.4l-3.6,-.8l.6,-6l-1.4,-.4Z'
    trousers = 'M-3,0l6.4,1.2l-.4,9.6l-2.4,-.2l-.3,-6l-1.4,5.8l-2.4,-.4Z'
    sock = 'M-1,0h2v4.4q2,.2 1.9,1.8h-3.9Z'
    for x, y, path, material in ((224, -32, shirt, LINEN), (240, -26, sock, RED), (245, -24.4, sock, RED), (258, -20, trousers, TEAL)):
        with at(x, y, 1.3): cut(path, material, .6, .3)
    line('M200,-26h5v4', '#4A5A80', .8)
    hanging_lamp(205, -16, 'lamp', 1.5, -21)


def moth(x, y):
    """Painted on the bow by hand: it always flies towards the flame."""
    with at(x, y, 1.1, 28):
        for side in (-1, 1):
            flat(f'M0,-3Q{side * 6},-12 {side * 13},-9Q{side * 13},-2 {side * 2},1Z', FOG, .5)
            flat(f'M{side},0Q{side * 9},0 {side * 8},6Q{side * 5},9 {side},4Z', FOG, .35)
            line(f'M0,-5Q{side * 1},-9 {side * 4},-10', FOG, .4, .5)
        flat(circle(0, -.5, 1.2, 5), FOG, .7)


def flame(x, y):
    """Burns at the tip of the spout."""
    lamp(x, y - 16, 'lamp', 1, 80)
    halo(x - 16, y - 22, 74, 'lamp', .6)
    halo(x - 16, y - 20, 22, 'lamp', .7)
    with at(x - 16, y - 4, 1.5):
        glow('M-4.6,0C-8,-8 -2,-12 1,-22C3,-14 9,-9 5,0Q0,2.4 -4.6,0Z', '#EE7A22')
        glow('M-3,0C-5,-6 -1,-9 .8,-15C2,-10 6,-6 3.4,0Q0,1.6 -3,0Z', '#FBBE50')
        glow('M-1.6,0C-2.6,-4 0,-6 .6,-9C1.6,-6 3.4,-4 2,0Q0,.8 -1.6,0Z', '#FFFBEC')
