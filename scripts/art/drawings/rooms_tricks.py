"""Weapons that play a trick: cold, sparks, heat, smells and noise. What leaves the ship points to the right."""
from props import *
from room import *

ICE = '#A9D6DC'


@room(light='glass', lamp=(25, 25), reach=37, strength=.8, hang=0)
def ice_bell(room):
    """A bell of ice in a frame of oak. Higher levels: a larger one with a hammer, then two small ones beside it."""
    level, x = room.level, 25
    with room.back:
        seams(50, 37)
        for px, py, r in ((10, 17, 3), (41, 14, 3.4), (40, 34, 2.6)): snow_flower(px, py, r)
    with room.objects:
        lamp(x, 14, 'glass')
        for px in (4, 43.2): cut(box(px, 6, 2.8, 42.2, .5), OAK, .9, .4)
        for px, h in ((9, 4), (11.6, 2.4), (15.4, 5), (33.4, 3.4), (36.4, 6), (40, 3)): icicle(px, 9, h)
        cut(box(2, 5.8, 46, 3.6, .6), OAK, .8, .4)
        with at(5.4, 28): scarf()
        if level == 3:
            for px in (12, 38):
                pipe(f'M{px},9V24', STRAW, .6)
                with at(px, 24, .36): bell()
        if level >= 2:
            pipe('M45,42L38.6,37.4', WOOD, 1.2)
            with at(37.6, 36.8, turn=-54): cut(box(-2.4, -2, 4.8, 4, .8), RED, .5, .35)
    with room.move('bell', x, 9), at(x, 10, (.86, 1.12, .98)[level - 1]):
        lamp(4, 12, 'glass')
        bell()
    with room.front:
        cut(smooth((1, 48.4), (3, 45.6), (7, 46.4), (10, 48.4)), ('#C9E4E4', '#7FA9B8'), .5, .3)


def bell():
    """Cut from ice; it shines. Hangs on 0,0, 24 wide and 30 high."""
    cut(circle(0, 27.4, 2.6), BRASS, .6, .35)
    body = 'M-4.6,2.6H4.6C7.6,4 7.4,15 8.6,19.4Q9.6,23.2 12.6,25.4Q0,28.4 -12.6,25.4Q-9.6,23.2 -8.6,19.4C-7.4,15 -7.6,4 -4.6,2.6Z'
    cut(body, ('#7FB6C4', '#41788F'), 2.4, .6)
    with inside(body):
        for facet, colour, k in ((poly((-14, 27), (-6, 2), (-2.4, 2), (-5, 28)), '#C9E8EC', .7), (poly((-5, 28), (-2.4, 2), (2, 2), (3, 28)), '#A3D2DA', .7),
                                 (poly((7, 2), (14, 27), (9.6, 28), (4.6, 2)), '#356A84', .5)): flat(facet, colour, k)
        for y in (6.4, 19.6, 21.8): line(f'M-13,{y - .8}Q0,{y + 1.6} 13,{y - .8}', '#41788F', .5)
    glow(body, '#4FB6A4', .3)
    glow(ribbon('M-5.4,7Q-6,15 -7.6,19', .7), '#F2FFF4', .8)
    halo(0, 16, 21, 'glass', .5)
    for x, h in ((-8.6, 3), (-5.4, 1.8), (6.4, 2.6), (9.4, 1.6)): icicle(x, 26, h)
    cut(box(-2.6, -1, 5.2, 4.4, 1.2), BRASS, .5, .35)


def icicle(x, y, height):
    path = f'M{x - 1},{y}H{x + 1}L{x},{y + height}Z'
    flat(path, ICE)
    glow(path, '#C9FBE8', .5)


def snow_flower(x, y, r):
    """Frost on the wall."""
    for turn in range(0, 180, 60):
        with at(x, y, turn=turn): line(f'M0,{-r}V{r}M{-r * .3},{-r * .8}L0,{-r * .5}L{r * .3},{-r * .8}M{-r * .3},{r * .8}L0,{r * .5}L{r * .3},{r * .8}', '#9CE6CF', .35, .35)


def scarf():
    """Somebody felt sorry for the post, which stands at 0,0."""
    with at(.4, 0, turn=6):
        cut('M-1.4,.6H1.8L2.4,12.4H-1.8Z', RED, .5, .3)
        for y in (5, 8.4): line(f'M-1.5,{y}H2', LINEN[0], 1)
        line('M-1.4,12.4v1.2M0,12.4v1.2M1.6,12.4v1.2', RED[0], .5)
    for y in (-2.2, -.4): cut(box(-2.4, y, 4.8, 2.6, 1.1), RED, .5, .35)


@room(light='iris', lamp=(10, 11), reach=38, strength=.9)
def spark_comb(room):
    """A glass wheel rubs up the sparks, a comb sends them off. Higher levels: both grow, then there is a second comb."""
    level, x, y = room.level, 14, 30
    combs = (((32, 21, 16),), ((32, 9, 28),), ((25, 4.6, 15.4), (33, 22, 18)))[level - 1]
    with room.back:
        seams(50, 37)
        rivets(*[(i, 38.4) for i in range(4, 50, 6)], opacity=.3)
    with room.objects:
        cut('M5,48.2L8,43H26L29,48.2Z', WOOD, 1, .4)
        for px in (x - 3.4, x + 3.4): pipe(f'M{px},{y}V44', BRASS, 1.2)
        for left, top, height in combs:
            pipe(f'M{left},{top + height / 2}H{x + 8}V{y - 4}', BRASS, 1)
            if left > 30: insulator(left + 1.6, top + height, 48.2)
            comb(left, top, height)
            sparks(left + 12.6, top, height)
        with at(x + 11.6, 45): leyden_jar()
    with room.move('wheel', x, y):
        with at(x, y): glass_wheel(8.4 if level == 1 else 11)
        pipe(f'M{x},{y}L{x - 7},{y + 6}', WOOD, 1)


def comb(x, y, height):
    """Its teeth point to the right."""
    n = round(height / 3.2)
    step = height / n
    for i in range(n): cut(f'M{x + 2},{y + i * step + .5}H{x + 10}q1.6,{step * .3} 0,{step * .6}H{x + 2}Z', BRASS, .4, .3)
    cut(box(x - .6, y - 1, 4.2, height + 2, 1.6), RED, .9, .4)


def sparks(x, y, height):
    """Lightning between the teeth."""
    for top, bottom in ((y + 1, y + height * .44), (y + height * .5, y + height - 1)):
        middle, far = (top + bottom) / 2, (bottom - top) / 5
        bolt = f'M{x - 1.4},{top}l2.4,{far}l-1.6,{far * .8}l2.8,{far * 1.1}l-2.6,{far * .9}l1.6,{far * 1.2}'
        line(bolt, '#5F56A8', .4, .5)
        glow(ribbon(bolt, .65), '#FBF3FF')
        halo(x, middle, 8, 'iris', .8)


def insulator(x, top, bottom):
    for i in range(int((bottom - top) / 2.4)): cut(box(x - 2.4 + i % 2 * .7, top + 1.4 + i * 2.4, 4.8 - i % 2 * 1.4, 1.9, .9), LINEN, .4, .3)


def glass_wheel(r):
    flat(circle(0, 0, r), '#3B4478', .92)
    solid(circle(0, 0, r))
    glow(circle(0, 0, r), '#5F56A8', .4)
    line(circle(0, 0, r), '#A79CF0', .6)
    for i in range(12):
        with at(0, 0, turn=i * 30):
            flat(box(-.8, -r + 1.2, 1.6, r * .4, .8), BRASS[0])
            glow(box(-.8, -r + 1.2, 1.6, r * .4, .8), '#BDB2F2', .4)
    cut(circle(0, 0, 2), BRASS, .5, .3)


def leyden_jar():
    cut(box(-2.6, -7, 5.2, 7, 1), LILAC, .6, .35)
    glow(box(-1.8, -5.6, 3.6, 5, .8), '#BDB2F2', .7)
    pipe('M0,-7V-9.6', BRASS, .6)
    cut(circle(0, -10, 1), BRASS, .3, .2)


@room(light='coral', lamp=(8, 11), reach=34, strength=.75)
def ember_spout(room):
    """A kettle whose spout is a weapon. Higher levels: bellows for the fire, then a small kettle on top that learns."""
    level, x, k = room.level, 18, .78 if room.level == 1 else .96
    with room.back:
        seams(50, 20, 36)
        hooks(35, 8, 10)
    with room.objects:
        if level >= 2:
            with at(x + 21, 48.2): bellows()
        hearth(x)
        if level == 3:
            with at(x, 20.4, .46): kettle()
        with at(x, 39.6, k): kettle(lid=level < 3)


def hearth(x):
    """An open fire on iron legs."""
    halo(x, 43, 18, 'coral', .9)
    for i in range(7):
        px, height = x - 10.4 + i * 3.4, (5, 7, 6, 8, 6.4, 7.4, 5)[i]
        flame = f'M{px},46q-2.6,{-height * .5} .6,{-height}q.4,{height * .36} 1.6,{height * .5}t-.4,{height * .5}Z'
        flat(flame, '#5A2A30')
        glow(flame, ('#F58C3B', '#FFD07A')[i % 2])
    cut(box(x - 13, 46, 26.6, 2.2, .5), IRON, .5, .35)
    for side in (-1, 1): pipe(f'M{x + side * 12},48L{x + side * 9.6},39.6', IRON, 1.3)


def kettle(lid=True):
    """Stands on 0,0, 26 wide; the spout reaches far to the right. Without a lid it has room for another kettle."""
    if lid:
        line('M-9,-18Q-10.4,-32.6 -.4,-32.8T8.6,-18', COPPER[1], 2.2)
        line('M-9.3,-18Q-10.6,-32.9 -.6,-33.1T8.3,-18', mix(COPPER[0], Pen.lamp[2], .4), .7)
        cut(box(-4.6, -34.4, 8.4, 3, 1.2), WOOD, .5, .35)
        cut('M-7.6,-19.4Q-6.6,-23.6 -.4,-23.8T7,-19.4Z', COPPER, .8, .45)
        cut(circle(-.4, -24.4, 1.5), BRASS, .4, .3)
    cut('M8,-3L13.4,-10L20.4,-19.4L27,-21.4V-14.6L21,-12L12.6,0Z', COPPER, 1.6, .5)
    cut(box(25.6, -23, 2.8, 10, .8), BRASS, .8, .4)
    body = 'M-12,0C-16,-6 -15,-15 -8.8,-19.6H8.4C14,-15 15.6,-6 12,0Z'
    cut(body, ('#A85838', '#552830'), 2.4, .6)
    with inside(body):
        line('M-16,-7.6Q0,-4 16,-7.6', COPPER[1], 1.1)
        line('M-16,-8.1Q0,-4.5 16,-8.1', mix(COPPER[0], Pen.lamp[2], .45), .35)
    cut(box(-9.6, -20.2, 18.6, 1.6, .6), BRASS, .4, .35)
    with at(-4.4, -13): gauge(2, 50)
    for x, y, r in ((30.2, -18.4, .8), (31.6, -20.8, .55), (31.6, -16.2, .5)):
        halo(x, y, r * 4, 'coral', .7)
        glow(circle(x, y, r), '#FFD07A')


def bellows():
    """Blows to the left, 13 wide."""
    pipe('M-5,-3L-9,-1.8', BRASS, 1.2)
    cut('M-5,-4.4L6,-9.6Q8.6,-5 6,0L-5,-1.8Z', LINEN, .8, .4)
    for a in (-1.8, 1.4, 4.4): line(f'M{a},{-5.6 - a * .5}Q{a + 1.4},-3 {a},{-1.2 + a * .16}', LINEN[1], .45)
    cut('M-5.4,-4.4L7,-10.6L8,-9L-5.4,-2.8Z', OAK, .5, .35)
    cut('M-5.4,-2.8L7.6,-.8V.4L-5.4,-1.4Z', OAK, .4, .3)


@room(light='moss', lamp=(31, 9), reach=37, strength=.85)
def bilge_hose(room):
    """A reel of hose in a barrel of something. Higher levels: a longer hose and a second barrel, then a nozzle on a stand."""
    level, x, y, r = room.level, 15, 24, (8.6, 11, 11)[room.level - 1]
    with room.back:
        planks(50, 0, 50, 8.3, .2)
        seams(50, 36)
    with room.objects:
        cut(f'M{x - 7},48.2L{x - 2},{y}H{x + 2}L{x + 7},48.2Z', WOOD, .9, .4)
        with at(40, 48.2): slime_barrel(12, 12.6)
        if level >= 2:
            with at(27, 48.2): slime_barrel(8.2, 8.6)
        tip = (37, 20) if level < 3 else (31.6, 20.6)
        hose(f'M{x},{y + r - 1}C{x + 12},{y + r + 1} 25,34 29,28T{tip[0]},{tip[1]}', 2.8 if level < 3 else 3.6)
        if level == 3: pipe('M32.2,22V48', BRASS, 1.8)
        with at(*tip, 1.1 if level < 3 else 1.5, turn=-24): nozzle()
    with room.move('reel', x, y), at(x, y):
        cut(circle(0, 0, r + 1.2), IRON, .7, .35)
        for i in range(4):
            flat(circle(0, 0, r - i * 2.2), '#22382C')
            flat(circle(-.2, -.25, r - i * 2.2 - .5), (GREEN[0], '#7FA85A')[i % 2])
        wheel(r * .34, BRASS, 5, .8)
        pipe(f'M0,0L{r * .8},{-r * .5}', STEEL, 1)
        cut(circle(r * .8, -r * .5, 1.4), RED, .4, .25)


def hose(path, width):
    line(path, '#22382C', width)
    line(path, GREEN[0], width * .68)
    line(path, '#C9DE8C', width * .14, .6)
    solid(ribbon(path, width))


def nozzle():
    cut('M-1,-2.2L6.6,-1.4V1.4L-1,2.2Z', BRASS, .6, .35)
    cut(box(-2, -2.7, 2.4, 5.4, .6), RED, .5, .3)
    for x, y, r in ((8.6, .2, .75), (10.4, -1, .5), (10.6, 1.4, .45)):
        flat(circle(x, y, r), MOSS)
        glow(circle(x, y, r), '#C9DE8C')


def slime_barrel(width, height):
    """It looks back."""
    w = width / 2
    barrel(width, height, STEEL)
    top = f'M{-w * 1.04},{-height + .6}Q{-w},{-height - 2.4} {-w * .4},{-height - 2}Q0,{-height - 3.6} {w * .5},{-height - 2}T{w * 1.02},{-height + .6}'
    cut(top + f'L{w * .84},{-height * .66}Q{w * .66},{-height * .9} {w * .5},{-height * .72}T{w * .2},{-height * .84}H{-w * .3}L{-w * .46},{-height * .52}Q{-w * .7},{-height * .8} {-w * 1.04},{-height + .6}Z', ('#7FA85A', '#3B5B3E'), .7, .4)
    for x in (-.16, .24):
        flat(circle(w * x, -height - .7, w * .13), PAPER)
        flat(circle(w * x + .1, -height - .6, w * .06), '#1A1524')
    halo(0, -height, width * .8, 'moss', .35)


@room(light='iris', lamp=(9, 24), reach=68, strength=.9, arch='gothic')
def storm_organ(room):
    """Every pipe ends in a horn that looks out of the ship. Higher levels: a drum, then more pipes and the storm that they draw."""
    level, n = room.level, 7 if room.level < 3 else 9
    step = 50 / n
    with room.back:
        planks(100, 0, 75, 9, .2)
        seams(100, 52)
        if level == 3: storm_cloud(25, 13)
    with room.objects:
        for i in range(n): organ_horn(83 - i * step, 61, 51 - i * 40 / (n - 1), (BRASS, COPPER, LILAC)[i % 3], step * .56)
        cut(box(38, 60, 53, 13.2, .8), WOOD, 1.6, .5)
        cut(box(37, 58.6, 55, 2.4, .7), BRASS, .6, .4)
        for i in range(n):
            flat(circle(86 - i * step, 66, 1.5), '#2B2858')
            glow(circle(86 - i * step, 66, 1.4), '#FBF3FF' if i % 3 == level % 3 else '#8E86E0', .9)
            halo(86 - i * step, 66, 4, 'iris', .4)
        if level >= 2: bass_drum(30.6, 63.6)
        organ_desk(8)
        with at(18, 41): metronome()


def bass_drum(x, y):
    for side in (-1, 1): pipe(f'M{x},{y}L{x + side * 6},73', WOOD, 1.3)
    cut(circle(x, y, 8.6), RED, 1.2, .45)
    cut(circle(x, y, 7), LINEN, 1.2, .4)
    pipe(f'M{x - 8},72L{x - 2},{y + 2}', WOOD, .9)
    cut(circle(x - 2, y + 2, 1.7), STRAW, .4, .3)


def organ_horn(x, bottom, top, material, width):
    """A pipe that bends to the right and opens."""
    pipe(f'M{x},{bottom}V{top + 5}Q{x},{top} {x + 5},{top}H{x + 6}', material, width)
    w = width * 1.3
    cut(f'M{x + 5},{top - width / 2}Q{x + 8.4},{top - width / 2} {x + 11},{top - w}V{top + w}Q{x + 8.4},{top + width / 2} {x + 5},{top + width / 2}Z', material, .8, .4)
    flat(circle(x + 11, top, .8, w), '#1A1524')
    glow(circle(x + 11, top, .7, w * .9), '#BDB2F2', .8)


def organ_desk(x):
    """Two rows of keys, stops and a stool."""
    cut(f'M{x},73.2V57L{x + 5},48H{x + 17}V73.2Z', WOOD, 1.4, .45)
    for i, y in enumerate((55, 58.6)):
        cut(box(x - 3 + i * -1.6, y, 14, 1.8, .3), LINEN, .4, .3)
        line(f'M{x - 2 - i * 1.6},{y + .3}h12', INK, .9, .8, dash='.5 1.2')
    cut(f'M{x + 6},47.8L{x + 7.6},41H{x + 16.6}L{x + 15},47.8Z', LINEN, .5, .35)
    for i in range(3): line(f'M{x + 8.4},{43 + i * 1.6}h6', INK, .25, .7)


def metronome():
    cut('M-3,0L-1.4,-8.4H1.4L3,0Z', OAK, .7, .35)
    line('M0,-1.6L2.4,-8.6', BRASS[0], .5)
    flat(circle(1.6, -6.4, .7), BRASS[0])


def storm_cloud(x, y):
    """The weather that comes with the music."""
    cloud = smooth((x - 15, y + 4), (x - 13, y - 1), (x - 6, y - 3), (x, y - 6), (x + 8, y - 3.4), (x + 14, y), (x + 14, y + 4.6), (x, y + 5.6))
    flat(cloud, '#4A4486')
    flat(smooth((x - 13, y + 3.6), (x - 8, y + 1), (x, y + 2.4), (x + 8, y + .6), (x + 13, y + 4), (x, y + 5)), '#37336B')
    glow(cloud, '#8E86E0', .4)
    for dx, s in ((-7, 1), (6, .8)):
        bolt = poly((x + dx, y + 4), (x + dx - 3 * s, y + 12 * s), (x + dx, y + 11 * s), (x + dx - 2 * s, y + 20 * s), (x + dx + 4 * s, y + 9 * s), (x + dx + 1 * s, y + 9.6 * s), (x + dx + 4 * s, y + 4))
        flat(bolt, '#6F66B8')
        glow(bolt, '#FBF3FF')
    halo(x, y + 10, 20, 'iris', .25)
