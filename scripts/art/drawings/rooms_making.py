"""Rooms that keep things, and those that make them of other things."""
from props import *
from room import *


@room(lamp=(36, 9), reach=37, strength=.95)
def sea_chest(room):
    """A chest whose lid no longer closes. Higher levels: a shelf for hats, a second chest, a third on top of that."""
    level = room.level
    with room.back:
        planks(50, 0, 50, 6.2, .16)
        seams(50, 37)
    with room.objects:
        if level >= 2:
            cut(box(3, 13, 22, 1.5, .3), WOOD, .4, .35)
            for x, hat in ((8, 'bowler'), (14.4, 'wool'), (21, 'saucepan')):
                with at(x, 13): hats(hat)
        if level == 4:
            with at(39.4, 35, .5): chest(RED, 1)
        if level >= 3:
            with at(39.4, 48.2, .54): chest(BLUE, 3)
        else:
            with at(42, 48.2): sack(8, 9)
        with at(22 if level == 1 else 18, 48.2, .92 if level == 1 else 1): chest(OAK, level)


def chest(material, fill):
    """Stands on 0,0, 30 wide; things look out of it."""
    cut('M-14,-14.6L-15.4,-23.4Q-13.4,-27.6 -8,-27.6H9.4Q14,-27.6 15.4,-23.4L14,-14.6Z', material, 1.2, .45)
    flat('M-12.8,-15L-13.6,-22.4H13.6L12.8,-15Z', '#2A1C28')
    for x in (-10.4, 9): line(f'M{x},-15V-26.4', IRON[0], 1.2)
    with at(-6.8, -13, turn=-14): spanner()
    with at(2, -12.6): crumpled(RED)
    with at(-2, -13): crumpled(TEAL)
    with at(8.8, -13, turn=12): gift(6, 5.4)
    if fill > 1:
        with at(4.4, -14, turn=18): pipe('M0,0V-9.6Q0,-12 3,-12', BRASS, 1)
    cut(box(-14.4, -14.4, 28.8, 14.4, .8), material, 1.4, .5)
    line('M-14,-9.6H14M-14,-4.8H14', material[1], .4)
    for x in (-11.6, 9): cut(box(x, -14.8, 2.6, 14.8, .3), IRON, .5, .3)
    cut(box(-2.4, -14.8, 4.8, 5.6, 1), BRASS, .6, .35)
    flat(circle(0, -12.4, .7), '#2A1420')
    flat(poly((-.5, -12.2), (.5, -12.2), (.7, -10.4), (-.7, -10.4)), '#2A1420')


def crumpled(colour):
    """A jumper from your aunt."""
    cut(smooth((-4, 2), (-4.6, -1.6), (-2, -3.4), (.6, -2.4), (3.4, -3.8), (5, -1), (4.4, 2)), colour, .6, .35)
    line('M-3,-1Q0,-2 3.6,-1.4M-2.6,.6Q0,-.4 3.4,.4', colour[1], .35)


def gift(width, height):
    cut(box(-width / 2, -height, width, height, .3), LILAC, .5, .35)
    line(f'M0,0V{-height}M{-width / 2},{-height * .55}h{width}', BRASS[0], .8)
    for side in (-1, 1): line(f'M0,{-height}q{side * 2.6},-2.6 {side * 2.4},-.4T0,{-height}', BRASS[0], .6)


def spanner():
    pipe('M0,0V-9', STEEL, 1.3)
    cut('M-2.2,-13.4V-10.6Q-2,-8.6 0,-8.6T2.2,-10.6V-13.4L1,-12.6V-11H-1V-12.6Z', STEEL, .4, .3)


def hats(kind):
    if kind == 'bowler':
        cut('M-2.6,-1Q-2.8,-4.8 0,-4.8T2.6,-1Z', PLUM, .5, .3)
        cut(box(-4, -1.2, 8, 1.2, .6), PLUM, .3, .25)
    elif kind == 'wool':
        cut('M-2.8,0Q-2.6,-4 0,-4T2.8,0Z', RED, .5, .3)
        cut(circle(0, -4.4, .9), LINEN, .2, .15)
    else:
        cut('M-2.8,0V-3.4Q-2.8,-4.4 0,-4.4T2.8,-3.4V0Z', STEEL, .5, .3)
        line('M2.6,-1H6', STEEL[1], .7)


@room(lamp=(9, 10), reach=38, strength=.95)
def tin_workshop(room):
    """A metal friend on a hook, with a key in its back. Higher levels: it has legs, then a twin that is already awake."""
    level, x = room.level, 26 if room.level < 3 else 31
    with room.back:
        seams(50, 37)
        line('M36,10.4H47', NIGHT[0], 1, .85)
        line('M38,11V17M41.4,11v5l-1,2M45,11V18', NIGHT[0], .8, .85)
    with room.objects:
        pipe('M15,4H47', IRON, 1.5)
        pipe(f'M{x},4V12', IRON, .7)
        with at(x, 4.4): wheel(1.9, BRASS, 4, .7)
        line(f'M{x - 2.6},14.6L{x},12L{x + 2.6},14.6', IRON[0], .7)
        if level == 1:
            trestle_table(9, 43, 38.6)
            for px, turn in ((14, 76), (39, -70)):
                with at(px, 38.4, .7, turn=turn): tin_leg()
        with at(x, 38.4 if level == 1 else 43.6, 1.08): tin_friend(RED, legs=level > 1, awake=False)
        if level == 3:
            with at(12, 43.8, 1.04): tin_friend(TEAL, legs=True, awake=True)
    with room.front:
        with at(44.4, 48.4, turn=8): gear(2.8, 9, STEEL)
        with at(40.8, 48, turn=0): gear(1.9, 8)


def tin_friend(colour, legs, awake):
    """A porter of tin, 24 high without its legs. It winds down after an hour."""
    with at(6, -13, 1.3, turn=90): key()
    if legs:
        for x in (-3, 3):
            with at(x, -6): tin_leg()
    for side in (-1, 1):
        pipe(f'M{side * 6},-16Q{side * 10},-14 {side * 9},-8', STEEL, 1.7)
        cut(circle(side * 9, -7.2, 1.5), BRASS, .4, .3)
    top = -18.4
    cut('M-6.8,-5.4Q-7.6,-12 -6.4,-18.4H6.4Q7.6,-12 6.8,-5.4Z', STEEL, 1.4, .5)
    cut(box(-3.8, -15.6, 7.6, 6.6, 1), colour, .6, .35)
    for i in range(3): flat(circle(-2 + i * 2, -12.2, .65), BRASS[0])
    cut('M-4.8,-19Q-5.6,-27.6 0,-27.8T4.8,-19Z', STEEL, 1.1, .45)
    cut(box(-5.4, top - 1.2, 10.8, 1.8, .7), colour, .4, .3)
    pipe('M0,-27.6V-30', BRASS, .6)
    cut(circle(0, -30.4, .9), colour, .3, .2)
    visor = box(-3.6, -25, 7.2, 3.4, 1.6)
    flat(visor, '#1A2139')
    for x in (-1.7, 1.7):
        if awake:
            glow(circle(x, -23.3, 1), '#FFEFC4')
            halo(x, -23.3, 4, 'lamp', .6)
        else: line(f'M{x - .8},-23.2h1.6', '#8A6A4A', .45)


def tin_leg():
    pipe('M0,0V7', STEEL, 1.8)
    cut('M-1.8,10.2V8Q-1.8,6.8 0,6.8H1.2Q3.4,7.6 3.4,10.2Z', IRON, .4, .3)


@room(lamp=(6.6, 18), reach=37, strength=.95)
def coin_press(room):
    """A screw, a long arm with two weights, and a bang. Higher levels: a slide for the coins, then a safe that is too small."""
    level, x = room.level, 24
    with room.back:
        seams(50, 16, 37)
        rivets(*[(i, 17.4) for i in range(4, 50, 5)], opacity=.3)
    with room.objects:
        if level == 3:
            with at(41, 48.2): safe()
        cut(f'M{x - 12},48.2L{x - 9.6},42.6H{x + 9.6}L{x + 12},48.2Z', IRON, 1, .45)
        frame = f'M{x - 10},43V20Q{x - 10},14.4 {x},14.4T{x + 10},20V43H{x + 5.6}V24Q{x + 5.6},20.4 {x},20.4T{x - 5.6},24V43Z'
        cut(frame, RED, 1.4, .5)
        rivets((x - 7.8, 39), (x + 7.8, 39), (x - 7.8, 26), (x + 7.8, 26), colour=BRASS[0], opacity=1)
        cut(box(x - 5, 38.2, 10, 4.6, .5), STEEL, .7, .4)
        with at(x, 38): korrin(2.6, lying=True)
        if level >= 2:
            cut(f'M{x + 5},37.4L{x + 16},43L{x + 15.2},44.8L{x + 4.6},39.8Z', BRASS, .5, .35)
            for i in range(3):
                with at(x + 7 + i * 3.2, 36.8 + i * 1.6): korrin(1.5)
        if level < 3:
            with at(42, 48.2): bucket(9, 6)
            for dx, dy in ((-2, 0), (.6, -.8), (2.6, .2))[:level + 1]:
                with at(42 + dx, 41.8 + dy): korrin(1.7)
    with room.move('screw', x, 14), at(x, 0):
        pipe('M0,7V30', STEEL, 3)
        for y in range(9, 30, 2): line(f'M-1.4,{y + .7}L1.4,{y}', STEEL[1], .5)
        cut(box(-3.6, 29, 7.2, 5, .6), BRASS, .7, .4)
        reach = 12 if level == 1 else 15
        pipe(f'M{-reach},7H{reach}', IRON, 2)
        for side in (-1, 1): cut(circle(side * reach, 7, 3.4 if level == 1 else 4.2), IRON if level == 1 else BRASS, 1, .45)
        cut(circle(0, 6.6, 2.2), BRASS, .5, .35)


def korrin(r, lying=False):
    """Old beacon light, stamped."""
    halo(0, 0, r * 3, 'lamp', .6)
    shape = circle(0, 0, r, r * .36) if lying else circle(0, 0, r)
    cut(shape, ('#F4B740', '#A8692C'), r * .3, r * .16)
    glow(shape, '#FBC765', .25)
    if not lying: flat(f'M0,{-r * .6}Q{r * .6},{r * .2} 0,{r * .6}Q{-r * .6},{r * .2} 0,{-r * .6}Z', '#A8692C')


def safe():
    """Full."""
    for dx, dy, r in ((-3, -17, 1.7), (1.4, -17.4, 1.8), (-.8, -19.4, 1.7), (4, -16.8, 1.5)):
        with at(dx, dy): korrin(r)
    cut(box(-7.4, -16, 14.8, 15, 1.2), STEEL, 1.2, .45)
    cut(box(-5.4, -14, 10.8, 11, .8), BLUE, .7, .35)
    with at(0, -8.6): wheel(2.6, BRASS, 6, .7)
    for x in (-5, 5): cut(box(x - 1.2, -1.2, 2.4, 1.2, .2), IRON, .2, .2)


@room(lamp=(40, 9), reach=38, strength=.8)
def coal_bunker(room):
    """The light of other days, in sacks. Higher levels: more sacks, then a scale to share them out."""
    level = room.level
    with room.back:
        bricks(1, 3, 48, 45, STONE[0])
        if level < 3: painting(20, 10, 10, 11, sulking_boiler)
    with room.objects:
        piles = {1: ((11, 48.2, 15), (27, 48.2, 13)), 2: ((19, 36, 14), (10.4, 48.2, 16), (27, 48.2, 16)),
                 3: ((17, 25.6, 12.4), (10, 37, 14), (24, 37, 14), (8.6, 48.2, 14), (23, 48.2, 15))}[level]
        for x, y, width in piles:
            with at(x, y): power_sack(width)
        if level == 3: scale_beam(39.6)
        else:
            line('M41,47L46,26', OAK[0], 1.1)
            cut('M36.8,48.2L38.6,42.4L44,43.8L43,48.2Z', STEEL, .5, .35)
    with room.front:
        for x, y, s in ((34, 47.4, .8), (46.6, 47.2, .95), (43.6, 47.8, .7))[:level + 1]:
            with at(x, y, s): coal(glowing=True)


def sulking_boiler():
    """So that nobody forgets what the sacks are for."""
    flat('M-3.4,0Q-4.6,-5.6 0,-6.8Q4.6,-5.6 3.4,0Z', RUST[0])
    flat(box(1, -9, 1.4, 3, 0), IRON[0])
    for x in (-1.3, 1.3): flat(circle(x, -4, .6), LINEN[0])
    line('M-1.4,-1.4Q0,-2.6 1.4,-1.4', INK, .5)


def power_sack(width):
    """Glows through its weave; stands on 0,0."""
    height, w = width * .96, width / 2
    with at(0, -height * .42):
        sackcloth = smooth((-w, height * .32), (-w * .95, -height * .13), (-w * .36, -height * .42), (w * .34, -height * .42),
                           (w, -height * .08), (w * .96, height * .34), (0, height * .42))
        cut(sackcloth, ('#7A5444', '#46303A'), 1, .4)
        with Pen.light, inside(sackcloth):
            cx, cy = spot(0, 0)
            flat(circle(0, 0, width * .62), gradient(cx, cy, width * .6 * size(), [(0, '#FFD98A', .95), (.35, '#F08A3C', .75), (.75, '#B64B3E', .3), (1, '#B64B3E', 0)]))
        with inside(sackcloth):
            for i in range(-4, 5): line(f'M{i * w * .28},{-height}q{i * .6},{height * .8} 0,{height * 1.6}M{-width},{i * height * .13}q{width},{height * .1} {width * 2},0', '#46303A', .3, .55)
        cut(f'M{-w * .36},{-height * .4}L{-w * .62},{-height * .62}L{-w * .24},{-height * .56}L{-w * .06},{-height * .7}L{w * .16},{-height * .56}L{w * .56},{-height * .66}L{w * .34},{-height * .4}Z', ('#8A6048', '#4E343A'), .4, .3)
        line(f'M{-w * .4},{-height * .4}H{w * .38}', RED[0], 1)
    halo(0, -height * .4, width * .9, 'coral', .35)


def scale_beam(x):
    """Half a sack for the boiler, half a sack for the engine."""
    pipe(f'M{x},48V21', BRASS, 1.3)
    cut(f'M{x - 5},48.2Q{x - 3},45.8 {x},45.8T{x + 5},48.2Z', BRASS, .4, .35)
    pipe(f'M{x - 7},23.4L{x + 7},20', BRASS, 1.1)
    cut(circle(x, 21.6, 1.3), RED, .3, .25)
    for dx, top, deep in ((-7, 23.6, 11), (7, 20.2, 11)):
        line(f'M{x + dx - 3.4},{top + deep}L{x + dx},{top}L{x + dx + 3.4},{top + deep}', STRAW[1], .4)
        with at(x + dx, top + deep - 1, .8): coal(glowing=True)
        cut(f'M{x + dx - 4},{top + deep}H{x + dx + 4}Q{x + dx},{top + deep + 3.4} {x + dx - 4},{top + deep}Z', BRASS, .4, .3)


@room(light='moss', lamp=(39, 10), reach=37, strength=.95)
def compost_heap(room):
    """What nobody needs any more, and what grows on it. Higher levels: boards and a tall flower, then one that shines."""
    level, x = room.level, 20
    with room.back:
        planks(50, 0, 50, 8.3, .2)
        seams(50, 36)
        bricks(1, 36, 48, 12, MOSS, 4.4)
    with room.objects:
        if level >= 2:
            lamp_flower(27, 30, 15 if level == 2 else 21, lit=level == 3)
            lamp_flower(13, 31, 11, lit=False, petals=LILAC)
        else: lamp_flower(27, 36, 8, lit=False)
        if level == 3: lamp_flower(20, 28, 14, lit=False, petals=BRASS)
        top = 33 if level == 1 else 27
        heap = smooth((2, 49), (5, 42), (11, 38 if level == 1 else 33), (16, top), (22, top + .6), (29, 37 if level == 1 else 32), (35, 42), (39, 49))
        cut(heap, ('#7E5844', '#46302F'), 2, .5)
        with inside(heap):
            for px, py, w in ((8, 45, 6), (20, 41, 8), (29, 46, 7), (17, 48, 5)): flat(circle(px, py, w, w * .36), '#4A3436', .8)
        with at(12, 40, turn=-30): fish_bone()
        with at(27.4, 41, .9, turn=150): mug()
        with at(19.6, 35.6 if level == 1 else 31, turn=-18): old_boot()
        with at(33, 45, .8, turn=24): spanner()
        for px, py, h in ((7, 41.6, 4), (24.6, top + 3, 3.4), (31.4, 40 if level == 1 else 36.6, 3.6)):
            with at(px, py): leaves(h, 2, (MOSS, GREEN[1]))
        if level >= 2:
            for y in (39.6, 43.9): cut(box(1.4, y, 37, 3.8, .3), OAK, .6, .35)
            for px in (1.8, 19, 36.4): cut(box(px, 37.6, 2, 10.6, .3), WOOD, .5, .3)
        with at(44, 48.2, turn=6):
            pipe('M0,0V-24', OAK, 1.1)
            line('M-2.4,2V-2.6Q-2.4,-4 0,-4T2.4,-2.6V2M0,-4V2', STEEL[0], .7)
    with room.front:
        with at(38, 48.4): worm()


def lamp_flower(x, y, height, lit, petals=RED):
    """Somebody threw away a bulb."""
    line(f'M{x},{y + 6}Q{x - 2},{y - height * .5} {x},{y - height}', GREEN[1], 1.3)
    line(f'M{x - .2},{y + 6}Q{x - 2.2},{y - height * .5} {x - .2},{y - height}', GREEN[0], .6)
    for i, side in enumerate((-1, 1)): cut(f'M{x - .8},{y - height * (.3 + i * .2)}q{side * 3},-4 {side * 6.4},-2.6q{-side * 2},3.4 {-side * 6.4},2.6Z', GREEN, .5, .3)
    with at(x, y - height, 1.3 if lit else 1):
        for turn in range(0, 360, 45):
            with at(0, 0, turn=turn): cut('M0,0Q-2.2,-3 0,-5.4Q2.2,-3 0,0Z', petals, .4, .3)
        cut(circle(0, 0, 2), ('#E8D9A8', '#8F7F5C'), .4, .3)
        if lit:
            glow(circle(0, 0, 2), '#FFFFF2')
            halo(0, 0, 13, 'lamp', .9)


def fish_bone():
    line('M-4,0H4M-2,-1.6V1.6M0,-1.8V1.8M2,-1.4V1.4', LINEN[0], .5)
    flat(poly((3.6, -1.6), (6.6, 0), (3.6, 1.6)), LINEN[0])
    flat(poly((-3.8, 0), (-5.8, -1.6), (-5.8, 1.6)), LINEN[0])


def old_boot():
    cut('M-2.2,0V-6.6H1.8V-3.4Q5.6,-3 5.8,0Z', PLUM, .6, .35)
    line('M-1.4,-5h2.4M-1.4,-3.6h2.6', STRAW[0], .35)


def worm():
    """The foreman."""
    pipe('M-5,-.4Q-3,-3 -1,-.8T3,-3.4V-5', ('#D98A7A', '#9A5558'), 1.9)
    flat(circle(3.4, -5, .35), '#1A1524')
    with at(3, -5.8, .5): hats('bowler')
