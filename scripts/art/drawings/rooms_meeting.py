"""Rooms where people put their heads together, or get them back on."""
from props import *
from room import *


@room(lamp=(25, 6.6), reach=38, strength=.95)
def chart_table(room):
    """A map, a table and tea. Higher levels: a larger map, tubes that carry orders, a sky of brass."""
    level = room.level
    with room.back:
        planks(50, 0, 50, 6.2, .16)
        seams(50, 37)
        with at(25, 10.2, .66 if level == 1 else 1): wall_map()
        if level == 1:
            for x, y, turn in ((9, 17, -6), (41, 14, 5), (42, 22, -8)):
                with at(x, y, turn=turn):
                    flat(box(-2.4, -1.6, 4.8, 5.6, .2), LINEN[0], .8)
                    line('M-1.4,0H1.4M-1.4,1.2H1M-1.4,2.4H1.2', INK, .3, .5)
    with room.objects:
        if level >= 3:
            for i, colour in enumerate((RED, TEAL, BRASS)): voice_pipe(4.4 + i * 3.6, 29 - i * 3, colour)
        trestle_table(9, 41, 36.6)
        with at(25, 36.6): chart_on_table()
        with at(14.4, 36.6): mug()
        if level == 4:
            with at(35, 36.6): armillary()
        else:
            with at(35, 36.6): little_beacon()
    with room.front:
        for x, h, turn in ((42.4, 9, -7), (44.8, 10.4, 2), (46.8, 8, 9))[:1 if level == 1 else 3]:
            with at(x, 43, turn=turn): cut(box(-.9, -h, 1.8, h, .6), LINEN, .4, .25)
        cut('M41,48.4L40.2,41H48.8L48,48.4Z', WOOD, .8, .3)


def wall_map():
    """Hangs on 0,0, 34 wide."""
    cloth = 'M-16,0H16L17,19.4L0,20.6L-17,19.4Z'
    with inside(cloth):
        flat(cloth, '#37707C')
        for path in ('M-17,-1H-4Q-3,2.8 -6,4.2T-5.4,9.8T-11,14.4T-13,21H-18Z', 'M6,21Q4.6,17 8,16T11.6,10T18,7V21Z', 'M2,-1H9Q8,2.4 5,2.2T2,-1Z'): flat(path, '#A9AD86')
        line('M-17,6.8H17M-8,-1V21M5,-1V21', '#24505E', .25, .6)
    line('M-8,16Q-2,17 .6,11.4T10.4,12.2', PAPER, .6, dash='.1 1.5')
    line('M9.2,11.2l2.6,2.6M11.8,11.2l-2.6,2.6', RED[0], .8)
    line('M-17,0H17', OAK[0], 1.2)
    line('M-17,19.6L0,20.8L17,19.6', OAK[1], .7)


def chart_on_table():
    """It hangs over the edge; the rings are tea."""
    cut('M-9,0L-7.6,-.9H7.4L8.6,0L8.2,8.4Q5,7.4 1,8.8T-7,8Z', LINEN, .6, .35)
    flat('M-8.4,1.4Q-4,1 -3.6,3.4T-7.4,6.6Z', '#8FA07A', .8)
    line('M-2,3.4Q2,1.6 5.6,4.6', RED[0], .4, dash='.1 1')
    for x, y, r in ((4.4, 6, 1.1), (1.4, 5.8, .9)): line(circle(x, y, r), '#A8744E', .3, .8)
    with at(1, -.6, turn=20): line('M0,0L-1.6,-5M0,0L1.6,-5M-.8,-5.4h1.6', BRASS[0], .5)


def little_beacon():
    """A candlestick that thinks that it is a lighthouse."""
    cut('M-2,0L-1.2,-5H1.2L2,0Z', LINEN, .5, .3)
    line('M-1.7,-1.5H1.7M-1.4,-3.6H1.4', RED[0], 1)
    flat(box(-1, -6.8, 2, 1.9, .2), '#3A4264')
    glow(box(-1, -6.8, 2, 1.9, .2), '#FFEFC4')
    halo(0, -5.8, 6, 'lamp', .7)
    cut(poly((-1.6, -6.7), (1.6, -6.7), (0, -8.4)), RED, .3, .25)


def voice_pipe(x, y, material):
    """Says to one room what it has to do."""
    pipe(f'M{x},-1V{y - 4}', BRASS, 1.1)
    cut(f'M{x - .8},{y - 5}H{x + .8}L{x + 1.9},{y}H{x - 1.9}Z', material, .4, .3)


def armillary():
    """The whole sky on a foot; the ship is the red bead."""
    cut('M-2.6,0Q-.8,-1.6 -.7,-4H.7Q.8,-1.6 2.6,0Z', BRASS, .5, .3)
    for rx, ry, turn, colour in ((7, 7, 0, BRASS), (7, 2.2, -24, BRASS), (2.4, 7, 20, STEEL)):
        with at(0, -11, turn=turn):
            line(circle(0, 0, rx, ry), colour[1], 1.1)
            line(circle(-.1, -.1, rx, ry), mix(colour[0], Pen.lamp[2], .3), .5)
    solid(ribbon(circle(0, -11, 7), 1))
    cut(circle(0, -11, 2), ('#F4C860', '#B5762E'), .5, .3)
    cut(circle(5.6, -13.6, .9), RED, .3, .2)


@room(light='paper', lamp=(37.5, 10), reach=50, strength=.9, arch='scallop')
def fleet_council(room):
    """A long table and what friends bring. Higher levels: real chairs and a tureen, then a chandelier that was a ship's wheel."""
    level = room.level
    with room.back:
        planks(75, 0, 50, 7.5, .14)
        seams(75, 35)
        for i, colour in enumerate((TEAL, BRASS, LILAC, GREEN)[:2 if level == 1 else 4]):
            with at((21, 54, 8.4, 66.6)[i], 13): banner(colour, i)
    with room.objects:
        for i, x in enumerate((9, 24, 51, 66)):
            with at(x, 48.2):
                if level == 1: stool(9)
                else: high_chair((RED, BLUE, GREEN, PLUM)[i], (23, 20, 24, 19)[i])
        for x in (13, 62): cut(f'M{x - 1.6},39H{x + 1.6}L{x + 3.4},48.2H{x - 3.4}Z', WOOD, .8, .35)
        cut(box(5, 36.4, 65, 2.4, .5), OAK, .7, .4)
        cloth = 'M15,36.2H60V41.4q-3.75,3 -7.5,0t-7.5,0t-7.5,0t-7.5,0t-7.5,0t-7.5,0Z'
        cut(cloth, LINEN, .6, .35)
        line('M15,39.4H60', RED[0], .5, .8)
        with at(37.5, 36.4, .62 if level == 1 else 1): soup()
        for x in (20, 28, 48, 56):
            with at(x, 36.4): bowl()
        if level == 3: chandelier(37.5, 15)
    with room.front:
        with at(68, 48.4): crate(6, 4)
        with at(69, 44.4): books(2.4, 3)


def banner(colour, sign):
    """Four friends, four flags."""
    cut('M-4.4,-6H4.4V5.4L0,8.4L-4.4,5.4Z', colour, .5, .35)
    shape = (poly((0, -2.8), (2.4, 0), (0, 2.8), (-2.4, 0)), 'M-2.6,1.6Q0,-4 2.6,1.6Z', ribbon(circle(0, 0, 1.9), .9), poly((-2.2, 2), (0, -2.6), (2.2, 2)))[sign]
    flat(shape, PAPER, .75)
    line('M-5,-6H5', BRASS[0], .7)


def high_chair(colour, height):
    """The back of a chair, for somebody who is that tall."""
    for x in (-3.4, 3.4): pipe(f'M{x},0V{-height + 1}', WOOD, 1.1)
    cut(f'M-3.8,{-height + 8}V{-height + 2}Q-3.8,{-height - 1.6} 0,{-height - 1.8}T3.8,{-height + 2}V{-height + 8}Z', colour, .7, .4)
    cut(box(-4.4, -9, 8.8, 1.8, .6), colour, .5, .35)


def soup():
    cut('M-7,-1.4H7Q6.6,0 5,0H-5Q-6.6,0 -7,-1.4Z', BRASS, .3, .25)
    cut('M-7,-8.4H7Q7.4,-1.4 0,-1.2T-7,-8.4Z', BLUE, 1, .45)
    for side in (-1, 1): line(f'M{side * 7},-7.4q{side * 2.8},.6 {side * -.6},3.4', BLUE[1], .8)
    cut('M-7.6,-8.2Q-6.6,-12.4 0,-12.4T7.6,-8.2Z', BLUE, .7, .4)
    cut(circle(0, -13, 1.1), RED, .3, .25)
    with at(-3, -13.4): steam(6)
    pipe('M4.6,-9L8.6,-15', BRASS, .7)


def bowl():
    cut('M-2.8,-2H2.8Q2.4,0 0,0T-2.8,-2Z', STRAW, .4, .25)
    with at(0, -2.4): steam(2.6)


def chandelier(x, y):
    """It steered a ship for forty years and now lights the soup."""
    for side in (-1, 1): line(f'M{x},{y - 7}L{x + side * 10},{y}', BRASS[1], .5)
    cut(box(x - 13, y, 26, 2, .9), OAK, .5, .4)
    for i in range(-2, 3):
        px = x + i * 5.2
        pipe(f'M{px},{y + 2}V{y + 4}', OAK, 1.1)
        cut(box(px - .8, y - 3, 1.6, 3, .2), LINEN, .3, .2)
        halo(px, y - 4.4, 6, 'lamp', .6)
        glow(f'M{px},{y - 6}q1.4,2 0,3q-1.4,-1 0,-3Z', '#FFEFC4')


@room(light='glass', lamp=(29, 17), reach=37, strength=.9, hang=0)
def sick_bay(room):
    """Stand under the warm lamp and wait. Higher levels: jars for everything, a second lamp, a tub with foam."""
    level, x = room.level, 29
    with room.back:
        seams(50, 35)
        for px in range(5, 50, 5): line(f'M{px},35V50', INK, .25, .25)
        flat(poly((x - 5, 17), (x + 5, 17), (x + 13, 50), (x - 13, 50)), '#9CE6CF', .1)
    with room.rays: flat(poly((x - 6, 17), (x + 6, 17), (x + 14, 50), (x - 14, 50)), '#E6FFF4', .4)
    with room.objects:
        lamp(x, 24, 'glass')
        if level >= 2: medicine_cabinet(3.4, 12)
        pipe(f'M{x},1V7', BRASS, 1.2)
        if level >= 3:
            for side in (-1, 1):
                pipe(f'M{x},6Q{x + side * 13},4 {x + side * 13},9', BRASS, 1)
                with at(x + side * 13, 9, .5): warm_hood()
        with at(x, 7, 1.2 if level == 1 else 1.35): warm_hood()
        cut(box(39.4, 37.4, 9, 1.4, .4), OAK, .4, .35)
        pipe('M43.9,38.8V48', WOOD, 1.4)
        with at(43.9, 37.4): last_biscuit()
        if level == 4:
            with at(x - 5, 48.2): tub()
        else:
            with at(x - 2, 48.2): stool(7)
        if level == 1:
            with at(4, 48.2): crate(10, 6)
            for i, colour in enumerate((TEAL, RED, BRASS)):
                with at(6 + i * 3, 42.2): bottle(2.2, 4 + i, colour)


def warm_hood():
    """A lamp that does one good; hangs on 0,0."""
    cut(box(-2, -.6, 4, 3.4, .8), BRASS, .4, .3)
    cut('M-2.4,2.6H2.4Q8,4.4 9,10.6H-9Q-8,4.4 -2.4,2.6Z', TEAL, 1.2, .5)
    cut(box(-9.8, 10, 19.6, 1.6, .7), BRASS, .4, .35)
    bulb = 'M-6,11.6H6Q5,15.4 0,15.4T-6,11.6Z'
    flat(bulb, '#4F7E84')
    glow(bulb, '#FFFFF2')
    halo(0, 13, 17, 'glass', .7)


def medicine_cabinet(x, y):
    cut(box(x, y, 12.6, 22, .6), LINEN, .8, .4)
    for row in range(3):
        top = y + 1.4 + row * 6.9
        flat(box(x + 1.2, top, 10.2, 5.8, .3), '#27485A')
        for i in range(3):
            with at(x + 3 + i * 3.3, top + 5.8): bottle(2.1, (2.6, 3.6, 3)[(row + i) % 3], (TEAL, RED, BRASS, LILAC, GREEN)[(row * 3 + i) % 5])


def last_biscuit():
    """For the bravest."""
    cut(circle(0, -1.6, 1.7), STRAW, .4, .25)
    for x, y in ((-.6, -2), (.5, -1.2), (.3, -2.5)): flat(circle(x, y, .2), '#4A2F36')
    glass = 'M-2.9,0V-3.6Q-2.9,-6.4 0,-6.4T2.9,-3.6V0Z'
    line(glass, '#C9FBE8', .35, .8)
    flat(glass, '#9CE6CF', .14)
    cut(circle(0, -6.9, .6), BRASS, .2, .2)


def tub():
    """On lion's feet, and fuller than it should be."""
    for x in (-8, 8): cut(f'M{x - 1.4},-3H{x + 1.4}L{x + .6},0H{x - .8}Z', BRASS, .3, .25)
    for x, y, r in ((-8, -11.4, 2.2), (-4.6, -12.6, 2.6), (-.6, -12, 2.2), (3, -12.8, 2.5), (6.8, -11.6, 2.4)): cut(circle(x, y, r), ('#E4F0EA', '#9CC4C4'), .5, .3)
    cut('M-11.4,-11.4H11.4Q11,-2.4 6,-2.4H-6Q-11,-2.4 -11.4,-11.4Z', LINEN, 1.3, .45)
    cut(box(-12.2, -12, 24.4, 1.6, .8), BRASS, .4, .35)


@room(light='iris', lamp=(26, 21), reach=37, strength=.85, hang=0)
def lamp_study(room):
    """A lamp after supper, taken apart and hung up in order. Higher levels: a blackboard, a microscope, lamps that work again."""
    level, x = room.level, 26
    with room.back:
        seams(50, 37)
        if level >= 2: blackboard(3.6, 13)
    with room.objects:
        if level == 4:
            for px, py, light in ((6.4, 13, 'lamp'), (14.6, 10, 'glass'), (44, 12, 'coral')): hanging_lamp(px, py, light, .9)
        taken_apart(x, 1)
        trestle_table(7, 45, 38.6)
        with at(12, 38.6, turn=0): books(2.6, 3.4, 2.2)
        for a, b in ((33, 35.4), (36, 36.6)): line(f'M{a},38.3L{b},37.2', STEEL[0], .7)
        if level >= 3:
            with at(38.6, 38.6, 1.7): microscope()
        else:
            with at(39.4, 38.6): mug()


def taken_apart(x, top):
    """Cap, ring, glass, flame, burner, tank: each hangs on the same thread."""
    line(f'M{x},{top}V37', '#A79CF0', .3, .6)
    with at(x, top + 2):
        cut(ribbon(circle(0, 0, 1.6), .8), BRASS, .3, .25)
        cut('M-2,3H2L6,6.6H-6Z', BRASS, .7, .4)
        cut(box(-6.4, 8.6, 12.8, 1.5, .6), COPPER, .4, .35)
        glass = 'M-5.4,12H5.4Q7.4,17 4.6,22H-4.6Q-7.4,17 -5.4,12Z'
        flat(glass, '#3B4478', .9)
        solid(glass)
        glow(glass, '#8E86E0', .4)
        line(glass, '#BDB2F2', .4)
        flame = 'M0,12.8Q4,17.6 1.8,20.2Q0,21.6 -1.8,20.2Q-4,17.6 0,12.8Z'
        flat(flame, '#6F66B8')
        glow(flame, '#FFFFF2')
        halo(0, 18, 19, 'iris', .7)
        cut(box(-5.4, 24, 10.8, 1.5, .6), COPPER, .4, .35)
        gear_teeth = [(side * (1.4 + i % 2), 27.4 + i * .8) for side in (-1, 1) for i in range(4)]
        cut(poly(*gear_teeth[:4], *gear_teeth[:3:-1]), STEEL, .4, .3)
        cut('M-5.4,32.4H5.4L6.4,34.6H-6.4Z', BRASS, .5, .35)
        for px, py, side in ((3.6, 4.6, 1), (6.4, 9.4, 1), (-5, 24.8, -1), (-2.4, 29, -1)): label(px, py, side)


def label(x, y, side):
    """So that it also fits together again."""
    line(f'M{x},{y}q{side * 2},-1.4 {side * 3.4},-.6', '#BDB2F2', .25, .7)
    with at(x + side * 5.4, y - .4, turn=side * 8):
        cut(box(-2, -1.3, 4, 2.6, .4), LINEN, .3, .2)
        line('M-1,-.3H1M-1,.5H.4', INK, .25, .6)


def blackboard(x, y):
    """Nobody may wipe it."""
    cut(box(x, y, 13, 17, .4), OAK, .5, .35)
    flat(box(x + 1, y + 1, 11, 15, .2), '#24354A')
    line(f'M{x + 3},{y + 6}q2,-5 4,0h-4M{x + 5},{y + 6}v2.4M{x + 3.6},{y + 8.4}h3', PAPER, .35, .7)
    line(f'M{x + 8.4},{y + 4}h2.4M{x + 8.4},{y + 5.6}h1.6M{x + 2.6},{y + 11}h7M{x + 2.6},{y + 12.8}h4.6M{x + 2.6},{y + 14.4}h6', PAPER, .3, .5)


def microscope():
    cut('M-3.4,0Q-3,-1.4 0,-1.4T3.4,0Z', IRON, .4, .3)
    line('M1.8,-1Q4.6,-5 .8,-8.4', IRON[0], 1.3)
    with at(-.4, -7, turn=24):
        cut(box(-1.2, -5, 2.4, 8, .6), BRASS, .5, .3)
        cut(box(-.8, -6.4, 1.6, 1.6, .3), IRON, .3, .2)
    cut(box(-3, -3, 4.4, .9, .3), STEEL, .2, .2)


@room(lamp=(29, 8.6), reach=52, strength=.95)
def drill_deck(room):
    """A pole with a sack on each end. Higher levels: a sack that wants to be hit, then two more for the pole."""
    level = room.level
    with room.back:
        planks(75, 0, 50, 7.5, .16)
        seams(75, 37)
        for x in (53, 72): line(f'M{x},7V46', WOOD[0], 1.3, .9)
        for y in range(10, 46, 5): line(f'M53,{y}H72', OAK[0], .9, .9)
    with room.objects:
        for x in (22, 36):
            pipe(f'M{x},26V47', IRON, 1.8)
            line(f'M{x - 2},21.6Q{x - 2},26 {x},26T{x + 2},21.6', IRON[0], 1.2)
            cut(box(x - 5, 46, 10, 2.2, .6), IRON, .5, .35)
        pipe('M2.4,24H57', STEEL, 1.7)
        for side in (-1, 1):
            if level == 3:
                with at(29.6 + side * 12.6, 24): round_sack(6.4, LINEN, BLUE)
            with at(29.6 + side * 19.4, 24, flip=side < 0): round_sack((7.4, 8.6, 8.6)[level - 1], STRAW, RED)
        if level >= 2:
            with at(65.4, 1): punch_bag()
        else:
            with at(59, 48.2): crate(9, 6)
            with at(61, 42.2): boots(TEAL)
    with room.front:
        with at(44, 47.6, turn=-78): sack(6, 8)
        flat('M46,48.4Q50,44.6 55,48.4Z', STRAW[0])


def round_sack(r, material, patch):
    """Filled with sand, and mended often."""
    cut(smooth(*[(r * k * math.cos(i * math.pi / 4), r * k * math.sin(i * math.pi / 4) + r * .04) for i, k in enumerate((.94, 1.04, 1.08, 1.02, .94, .98, .96, 1))]), material, 1.4, .45)
    line(f'M{-r * .2},{-r * .9}Q{r * .1},{-r * .2} {-r * .1},{r * .9}', material[1], .4)
    with at(r * .36, r * .3, turn=14):
        flat(box(-r * .3, -r * .26, r * .6, r * .52, .2), patch[0])
        line(box(-r * .3, -r * .26, r * .6, r * .52, .2), PAPER, .3, .7, dash='.7 .6')


def punch_bag():
    """Somebody gave it a face, and then felt bad about it."""
    pipe('M0,0V12', IRON, .6)
    line('M-3,16L0,12L3,16', IRON[0], .6)
    cut(box(-4.4, 15.6, 8.8, 20, 3), RED, 1.2, .45)
    for y in (19.4, 31.4): cut(box(-4.8, y, 9.6, 1.4, .4), OAK, .3, .3)
    flat(circle(-1.6, 23.6, .6), PAPER)
    flat(circle(1.8, 23.6, .6), PAPER)
    line('M-1.6,27.4Q0,26.2 1.8,27.4', PAPER, .5)
    with at(2.4, 29.4, turn=-20): flat(box(-1.6, -.6, 3.2, 1.2, .5), STRAW[0])
