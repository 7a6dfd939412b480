"""Rooms that throw things: fish, dumplings, parcels, rivets and comets. What leaves the ship points to the right."""
from props import *
from room import *

BARREL, POT = ('#43527A', '#1C2644'), ('#474E75', '#212541')


@room(light='coral', lamp=(30, 10), reach=36, strength=.8)
def harpoon_rack(room):
    """A tube that looks out, and shelves with fish. Higher levels: a second shelf, a second tube, swordfish in both."""
    level = room.level
    with room.back:
        planks(50, 0, 50, 8.3)
        seams(50, 37)
    with room.objects:
        shelves = (29.4,) if level == 1 else (17.4, 29.4)
        for x in (3, 24): cut(box(x, shelves[0] - 10.6, 1.7, 59 - shelves[0], .4), WOOD)
        for y in shelves: cut(box(2, y, 23.8, 1.5, .3), WOOD, .4, .35)
        catch = ((RED, LINEN[0], 0), (BLUE, '#B9C7DC', 3), (BRASS, LINEN[0], 5))
        for i, y in enumerate(shelves[::-1]):
            with at(5.4, y - 3.6, .8): fish(*catch[i])
        if level == 4:
            with at(5, 45, .8): fish(*catch[2])
        else:
            with at(9.4, 48.2): bucket(8.6, 7)
            cut(poly((8, 41.2), (9, 37.6), (11.6, 37.8), (10.8, 41.2)), RED, .3, .25)
        with at(18.4, shelves[0] - 6.2): woolly_hat()
        cut('M25,48.2L28,38H33L36.4,48.2Z', IRON, .9, .4)
    with room.move('tube', 30.6, 39), at(30.6, 39, .86, turn=-42):
        if level >= 3:
            with at(2, -10.4, .86): launcher(BRASS, level == 4)
        launcher(RED, level == 4)


def woolly_hat():
    cut('M-2.8,0Q-2.6,-3.8 0,-3.8T2.8,0Z', TEAL, .4, .25)
    cut(circle(0, -4.2, .9), LINEN, .2, .15)


def launcher(band, swordfish):
    """A tube with a fish that looks out of it."""
    if swordfish: cut(poly((22, -.9), (30, .3), (22, 1)), LINEN, .3, .25)
    with at(8 if swordfish else 13, 0, .76): fish(TEAL if swordfish else ('#7C89A8', '#414F74'), '#E6E2D6')
    cut('M-10,-5Q-12.4,0 -10,5H16V-5Z', BARREL, 2.2, .55)
    for x in (-6, 4): cut(box(x, -5.8, 2.2, 11.6, .5), BRASS, .6, .3)
    cut(box(14, -6.2, 2.8, 12.4, .7), band, .7, .4)
    cut(circle(0, 0, 2.4), band, .5, .3)


@room(light='coral', lamp=(36, 9), reach=54, strength=.85)
def comet_sling(room):
    """Springs pull a spoon towards the window, a rope holds it back until it is time. Each level has one more spring; there are
    gears from the second on, and then a comet that waits on ice."""
    level, x, y = room.level, 41, 43
    with room.back:
        planks(75, 0, 37, 9.4, .16)
        seams(75, 37)
        sky = 'M53,34V12Q53,4 63,4T73,12V34Z'
        night(sky, (57, 12, .4), (66, 9, .35), (69, 18, .5), (60, 22, .3))
        line('M63,4V34M53,20H73', '#4A2F36', .6)
    with room.objects:
        if level == 3:
            with at(67, 48.2):
                with at(.6, -7.6, .55): comet(0)
                bucket(10, 7.4, BLUE)
        for side in (-1, 1): pipe(f'M{x + 14},17L{x + 14 + side * 6},44', OAK, 2)
        cut(box(x + 9, 13.6, 10, 4, 1.4), LINEN, .8, .4)
        cut(f'M{x - 28},48.2V43.6H{x + 22}V48.2Z', OAK, 1.1, .45)
        with at(x - 22, 41): gear(5, 12) if level > 1 else wheel(4, WOOD, 5, 1)
        line(f'M{x - 22},37L{x - 18.6},22', '#8A7058', .6)
        for i in range(level): spring(x + 12.6, 20 + i * 4.6, x - 9.4 + i * 3.2, 31 + i * 3.6)
    with room.move('spoon', x, y), at(x, y, turn=-42):
        with at(2.6, -29, (.9, .98, 1.06)[level - 1], turn=20): comet(level)
        pipe('M0,2V-21', STRAW, 2.8)
        cut('M3.4,-38.4Q-1,-36 -1,-29T3.4,-19.6Q-8,-18.6 -8.4,-29T3.4,-38.4Z', STRAW, 1.2, .45)
        cut(circle(0, 0, 2.8), BRASS, .6, .35)


def spring(x0, y0, x1, y1, turns=7):
    """A coil between two hooks."""
    length, angle = math.hypot(x1 - x0, y1 - y0), math.degrees(math.atan2(y1 - y0, x1 - x0))
    step = (length - 4) / turns
    with at(x0, y0, turn=angle):
        pipe('M0,0H2' + f'l{step * .3},-1.7l{step * .4},3.4l{step * .3},-1.7' * turns + 'h2', ('#8792B4', '#434F74'), .9)


def comet(level):
    """Ice with a tail, which streams to the upper left. It hums."""
    for tail, colour in (('M-3.8,1.6Q-9,-4 -8.6,-9.4Q-12,-12 -16,-12.6Q-9,-14.6 -5,-10.6Q-5,-15 -7.6,-18.6Q1,-15 3.4,-3Z', ('#3C7C90', '#235066')),
                         ('M-2.8,.6Q-6.4,-3.4 -6,-7.4L-9.4,-9.8Q-4.4,-9.6 -2.6,-7L-3.4,-12.4Q1.4,-8 2.4,-2.6Z', ('#7FC4C8', '#4A8E9C'))): cut(tail, colour, .6, .3)
    ball = smooth((-4, -1), (-1.4, -4.4), (2.6, -3.8), (4.6, 0), (2.4, 4), (-2, 4))
    cut(ball, ('#C4E4E6', '#6FA9B8'), 1, .4)
    for x, y, r in ((1.4, -1.4, 1), (-1, 1.6, .8), (2.4, 1.6, .6)): flat(circle(x, y, r), '#6FA9B8', .8)
    glow(ball, '#9CE6CF', .35)
    halo(0, 0, 13 + level, 'glass', .6)


@room(light='coral', lamp=(12, 11), reach=58, strength=.95)
def thunder_pot(room):
    """A cannon with a lid. Higher levels: a hoist for the lid and a heap of balls, then a second barrel."""
    level, x, y = room.level, 37, 26
    with room.back:
        seams(75, 16, 34)
        rivets(*[(i, 17.4) for i in range(4, 75, 6)], opacity=.3)
    with room.objects:
        if level >= 2:
            pipe('M21,6H62', IRON, 1.4)
            line(f'M{x - 1},6V12', STEEL[0], .5)
            with at(x - 1, 6.4): wheel(1.8, BRASS, 4, .6)
        for px, py in ((61.4, 46), (65.6, 46), (69.8, 46), (63.5, 42.4), (67.7, 42.4), (65.6, 38.8))[:(1, 6, 6)[level - 1]]:
            cut(circle(px, py, 2.1), GUN, .8, .35)
        cut('M22.6,45L26,36H50L55,45Z', WOOD, 1.1, .45)
        for px in (29, 49):
            with at(px, 44.6):
                cut(circle(0, 0, 3.4), WOOD, .8, .35)
                wheel(2.4, BRASS, 6, .6)
        line('M25,38Q18,42 13.4,37.4', '#8A7058', .7)
        with at(13, 36.8, .8): spark()
        with at(3.6, 48.2): crate(9, 6.8)
    with room.move('barrel', x, y), at(x, y, turn=-4):
        if level == 3:
            cut('M11,-3Q7.6,-7.6 11,-12.4L28,-11.4V-3Z', COPPER, 1.4, .5)
            cut(box(26.4, -13, 3, 10, .8), BRASS, .7, .35)
        cut('M-12.4,10C-16.6,4 -16,-5 -10.4,-9.4H7Q12,-6 17,-5.4L35,-4.4V7L17,8.4Q12,9.4 8,12.4Q-4,16 -12.4,10Z', POT, 2.6, .6)
        for px in (10.4, 18.4): cut(box(px, -7 + px * .06, 2.4, 17 - px * .1, .6), IRON, .6, .35)
        cut(box(31, -6.6, 3.6, 15, .9), BRASS, .9, .4)
        cut(circle(-3, 2.6, 3.2), BRASS, .7, .4)
        flat(circle(-3, 2.6, 1.3), '#2A1420')
        flat(box(-10.4, -10.4, 17, 1.8, .4), '#7A2E2A')
        glow(box(-10.4, -10.4, 17, 1.8, .4), '#F58C3B')
        halo(-2, -11, 13, 'coral', .7)
        with at(0, -2.6 if level > 1 else 0):
            cut('M-10.4,-10.6Q-9.6,-15 -2,-15.2T6.6,-10.6Z', BRASS, .9, .45)
            cut(circle(-2, -15.6, 1.4), RED, .4, .25)


def spark():
    """The burning end of a fuse."""
    halo(0, 0, 6, 'lamp', .8)
    for turn in range(0, 360, 60):
        with at(0, 0, turn=turn): glow(ribbon('M0,-.6V-2.6', .35), '#FFF3D0')
    glow(circle(0, 0, .8), '#FFFFF2')


@room(lamp=(12, 10), reach=34, strength=.85)
def parcel_office(room):
    """Parcels leave by a tube, and tick. Higher levels: more pigeonholes, then a second tube."""
    level = room.level
    with room.back:
        seams(50, 37)
        planks(50, 37, 50, 5, .2)
    with room.objects:
        pigeonholes(3.4, (25, 16.6, 16.6)[level - 1], (1, 2, 2)[level - 1])
        if level == 3:
            with at(29, 0): tube_post(TEAL, bent=False)
        with at(40.4 if level == 3 else 36, 0): tube_post(RED, bent=True)
        cut(box(2, 36.6, 46, 1.9, .4), OAK, .6, .4)
        cut('M3.4,38.5H46.6V48.2H3.4Z', WOOD, 1.1, .4)
        for x in (13.6, 25, 36.4): line(f'M{x},39V48', WOOD[1], .5)
        for x in (8.4, 19.4, 30.6, 41.6): cut(circle(x, 42.4, .7), BRASS, .2, .2)
        with at(14, 36.6, 1.45): parcel(9.6, 8, clock=True)
    with room.front:
        with at(40.4, 48.2): parcel(7, 5.4)
        if level > 1:
            with at(41.4, 42.8, turn=4): parcel(4.4, 3.6)


def pigeonholes(x, y, rows):
    cut(box(x - .8, y, 21.6, rows * 8.4 + .8, .4), WOOD, .7, .4)
    for row in range(rows):
        for column in range(3):
            left, top = x + column * 7, y + .8 + row * 8.4
            flat(box(left, top, 6, 7, .3), '#2A1C28')
            if (row * 3 + column) % 4 != 1:
                with at(left + 3, top + 7): parcel(4.6, 3 + column % 2 * 1.4)


def parcel(width, height, clock=False):
    """Brown paper, string, and perhaps a clock."""
    w = width / 2
    cut(box(-w, -height, width, height, .4), STRAW, .8, .4)
    line(f'M0,-.5V{.5 - height}M{.5 - w},{-height / 2}H{w - .5}', RED[0], width * .09)
    for side in (-1, 1) if width > 6 else (): line(f'M0,{-height}q{side * w * .7},{-w * .8} {side * w * .66},{-w * .1}q{-side * w * .2},{w * .2} {-side * w * .6},0', RED[0], width * .08)
    if clock:
        cut(circle(0, -height / 2, w * .62), BRASS, .4, .3)
        flat(circle(0, -height / 2, w * .48), '#C9B08E')
        glow(circle(0, -height / 2, w * .48), '#F0DDB8', .45)
        line(f'M0,{-height / 2}V{-height / 2 - w * .36}M0,{-height / 2}h{w * .24}', INK, .35)


def tube_post(band, bent):
    """A glass tube from the counter to the outside, with a parcel on its way. It leaves by the roof, or bends to the right."""
    glass = 'M-4.6,35V14Q-4.6,2.4 7,2.4H20V11H7Q4.6,11 4.6,14V35Z' if bent else box(-4.6, -2, 9.2, 37, 0)
    flat(glass, '#31506A', .9)
    solid(glass)
    with at(0, 23): parcel(6, 5)
    glow('M-3.4,32V15Q-3.4,8 0,5V32Z', '#9CE6CF', .28)
    line('M-3.4,31V14Q-3.4,5 6,4' if bent else 'M-3.4,31V3', '#D8F4F0', .5, .6)
    for y in (32, 13.6): cut(box(-5.6, y, 11.2, 2.4, .7), band, .6, .35)


@room(light='coral', lamp=(8, 10), reach=36, strength=.8)
def gull_scarer(room):
    """Two wooden hands on a crank. Higher levels: a fly wheel and longer arms, then a second pair above the first."""
    level, x = room.level, 27
    with room.back:
        planks(50, 0, 50, 8.3)
        seams(50, 37)
    with room.objects:
        cut(f'M{x - 10},48.2L{x - 5.4},38.4H{x + 5.4}L{x + 10},48.2Z', IRON, 1.3, .5)
        if level >= 2:
            with at(x + 14.6, 41.2): wheel(6, RED, 6, 1.1)
            line(f'M{x + 14.6},35.2L{x},38.4M{x + 14.6},47.2L{x},46.8', '#8A7058', .45)
            pipe(f'M{x + 14.6},41.2V48', IRON, 1.4)
        with at(x, 42.6): gear(4.2, 11)
        with at(4, 48.2): crate(8.4, 6.4)
        with at(8.4, 41.8, .8): gull()
    pairs = [('', 24, 11 if level == 1 else 14, 1.5, RED)]
    if level == 3: pairs.insert(0, ('2', 66, 8, 1.1, TEAL))
    for number, turn, reach, scale, cuff in pairs:
        for side, name in (-1, 'left'), (1, 'right'):
            pivot = x + side * 1.4, 38.4
            with room.move(name + number, *pivot), at(*pivot, turn=side * turn):
                pipe(f'M0,0V{-reach}', WOOD, 1.7)
                cut(box(-2, -reach, 4, 3, .6), cuff, .5, .3)
                with at(0, -reach, scale, flip=side > 0): wooden_hand()
    with room.objects: cut(circle(x, 38.4, 2.2), BRASS, .5, .3)


@room(light='coral', lamp=(7, 6.4), reach=26, strength=.8, hang=.72)
def rivet_turret(room):
    """It bites off a belt of rivets and spits them out again. Each level has one more barrel."""
    level, x, y = room.level, 25, 12.4
    with room.back:
        seams(50, 15.4)
        line('M12.6,9.4v3M13.8,9.4v3M15,9.4v3M16.2,9.4v3M12,12L16.8,9.8', '#F4D9C0', .3, .6)
    with room.objects:
        cut(f'M{x - 6.4},23.2L{x - 3},17H{x + 3}L{x + 6.4},23.2Z', IRON, .9, .4)
        cut(box(4, 15.4, 8.6, 7.8, .8), STEEL, 1, .4)
        for i in range(3): cut(circle(6 + i * 2.3, 19.6, .7), BRASS, .2, .2)
        belt = f'M10,15.6Q14,8.4 16.4,15Q18,20 {x - 6},13.6'
        line(belt, IRON[1], 2.2)
        line(belt, BRASS[0], 1.6, dash='.1 2.1')
    with room.move('gun', x, y), at(x, y, turn=5):
        for i in range(level):
            top = (i - (level - 1) / 2) * (3.4 if level < 4 else 2.9) - 1.3
            length = 17.6 - i % 2 * 2.4
            cut(box(3, top, length, 2.6, .4), STEEL, .7, .35)
            cut(f'M{length + 1.6},{top - .1}l3.2,-.8v4.4l-3.2,-.8Z', BRASS, .4, .3)
        h = 5 if level < 3 else 6.4
        cut(box(-7, -h, 13.4, 2 * h, 4), RED, 1.7, .5)
        cut(box(3.6, -h - .6, 2.4, 2 * h + 1.2, .7), BRASS, .5, .35)
        cut(circle(-1.4, 0, 2.3), IRON, .5, .35)
        flat(circle(-1.4, 0, 1), BRASS[0])
        pipe('M-7,0H-10V2.4', WOOD, .9)
