"""Rooms that make power and spend it: boiler, beacon, engines, storm glass."""
from props import *
from room import *


@room(lamp=(38, 11), reach=36)
def boiler(room):
    """A kettle that grew up. Level by level it gets fatter, a dome with a whistle, and a small brother."""
    level, x = room.level, 19
    r = (11.5, 14.8, 14.8, 13.4)[level - 1]
    with room.back:
        seams(50, 14, 30)
        rivets(*[(i, 15.4) for i in range(4, 50, 5)], opacity=.3)
        if level < 4:
            line('M36.4,21.5H47', NIGHT[0], 1, .85)
            line('M38.5,22V31l-1.2,3.4h2.4l-1.2,-3.4M42,22V30q-1.6,1 -1.4,3.2M42,30q1.6,1 1.4,3.2M45.4,22V30', NIGHT[0], .7, .85)
            flat(box(44.3, 28, 2.2, 3, .3), NIGHT[0], .85)
    with room.objects:
        top = 45.5 - r * 1.92
        pipe(f'M9.5,{top + 7}V-1', IRON, 3.4)
        cut(box(7.2, 8, 4.6, 1.3, .4), IRON)
        pipe(f'M{x - r},33H-1', COPPER, 2)
        cut(box(1.4, 31.2, 1.5, 3.6, .3), BRASS, .4, .25)
        pipe(f'M{x + r * .72},{top + 6}Q35.6,22 35.6,16V1', BRASS, 1.3)
        if level == 4: small_boiler()
        if level >= 3: dome(x, top)
        cut(f'M{x - r * .88},48.2L{x - 10.5},43H{x + 10.5}L{x + r * .88},48.2h-4L{x + 7.5},45.6H{x - 7.5}L{x - r * .88 + 4},48.2Z', IRON)
        body = smooth((x, top), (x + r * .62, top + r * .24), (x + r, top + r * .92), (x + r * .92, 39), (x + r * .66, 45.5),
                      (x - r * .66, 45.5), (x - r * .92, 39), (x - r, top + r * .92), (x - r * .62, top + r * .24))
        cut(body, RUST, 2.2, .55)
        with inside(body):
            for y in (27.8, 41.6)[:1 if level < 3 else 2]:
                line(f'M0,{y - 2}Q{x},{y + 2} 38,{y - 2}', '#3B1F27', 1.6)
                line(f'M0,{y - 2.4}Q{x},{y + 1.6} 38,{y - 2.4}', mix(COPPER[0], Pen.lamp[2], .35), .4)
        cut(box(x - 7.5, top - 1.2, 15, 1.9, .6), IRON)
        with at(x + r * .66, 24.4): gauge(1.6, 35)
        if level >= 2:
            with at(x - r * .66, 24.4): gauge(1.3, -60)
        with at(35.6, 17.6): wheel(1.9, RED, 5, .6, 20)
        with at(x, 35.5, .84 if level == 1 else 1): fire_door(5.2)
        cut(box(x - 5.5, 42.4, 11, 1.7, .4), IRON)
        if level < 3:
            with at(x, top - 1): cat()
    with room.front:
        for px, py, s in ((48.2, 43.4, 1.1), (44.4, 46.2, 1.15), (47.8, 46.6, 1.2), (40.6, 47.4, .75))[:level + 1]:
            with at(px, py, s): coal()


def dome(x, top):
    pipe(f'M{x + 4},{top}V{top - 6.6}', BRASS, 1.3)
    cut(box(x + 2.7, top - 8.4, 2.6, 2.6, .6), BRASS, .5, .3)
    with at(x + 4, top - 9): steam(5)
    cut(f'M{x - 6},{top}v-3.6q0,-3.6 4,-3.6t4,3.6v3.6Z', BRASS, .9, .4)
    line(f'M{x - 5.6},{top - 3}h7.4', BRASS[1], .5)


def small_boiler():
    """Stands beside the big one and has a fire of its own."""
    pipe('M41.4,26V-1', IRON, 2.2)
    cut(box(36.2, 26.4, 10.6, 21.8, 3.4), COPPER, 1.4, .5)
    for y in (30.6, 43.4): line(f'M36.4,{y}H46.6', '#3B1F27', .9)
    with at(41.5, 37.4, .56): fire_door(5.2)
    with at(41.5, 29): gauge(.9)


@room(lamp=(9, 10), reach=36)
def paddle_engine(room):
    """A paddle wheel in a trough of water; a piston turns it by a crank. Higher levels: a rim, a second piston, an arch of lamps."""
    level, x, y, r = room.level, 30, 26.5, (13, 14.6, 14.6, 13)[room.level - 1]
    with room.back:
        planks(50, 0, 50, 7.1)
        seams(50, 36)
        line(f'M{x - r - 3},46V{y}A{r + 3},{r + 3} 0 0 1 {x + r + 3},{y}V46', INK, 1.6, .35)
    with room.objects:
        pipe('M5,40V20Q5,17 2,17H-1', COPPER, 1.7)
        if level >= 3: cylinder(6, 29, x, y - 5)
        cylinder(7, 39, x, y + 4)
        if level >= 2:
            cut(box(17.4, 1, 3.4, 9, .6), IRON, .8, .35)
            with at(19.1, 10.4): steam(-5)
        with at(4.6, 25.6): gauge(1.5, 20)
        for foot in (x - 6, x + 6): pipe(f'M{x},{y}L{foot},47', IRON, 2)
        if level == 4: arch_of_lamps(x, y, r + 4.2)
    with room.move('wheel', x, y), at(x, y):
        paddles(r, (6, 8, 8, 10)[level - 1], OAK, BRASS if level > 1 else WOOD)
    with room.front:
        cut('M13,41.4H47.6L46,48.2H14.6Z', IRON, 1.1, .4)
        flat('M14,41.9Q17,40.6 20,41.9T26,41.9T32,41.9T38,41.9T44,41.9L46.8,42V43.2H14.2Z', TEAL[0])
        line('M14.2,41.9Q17,40.6 20,41.9T26,41.9T32,41.9T38,41.9T44,41.9', '#BFEFE2', .35, .8)
        rivets(*[(i, 46) for i in range(18, 46, 5)], colour=STEEL[0], opacity=1)


def paddles(r, n, wood, rim):
    for i in range(n):
        with at(0, 0, turn=i * 360 / n):
            pipe(f'M0,0V{-r + 2}', wood, 1.2)
            cut(box(-3.2, -r - 1.4, 6.4, 4.6, .4), wood, .8, .35)
            line(f'M-2.9,{-r + .9}H2.9', wood[1], .35)
    for ring in (r * .62, r - 2.6)[:1 if rim is WOOD else 2]:
        line(circle(0, 0, ring), rim[1], 1.3)
        line(circle(-.1, -.1, ring), rim[0], .8)
    cut(circle(0, 0, 2.6), BRASS, .7, .35)
    flat(circle(0, 0, 1), BRASS[1])


def arch_of_lamps(x, y, r):
    """As on a fair: nobody should overlook this engine."""
    arch = ribbon(f'M{x - r},{y}A{r},{r} 0 0 1 {x + r},{y}', 2.6)
    cut(arch, RED, .8, .35)
    for i in range(1, 12):
        a = math.pi * i / 12
        px, py = x - r * math.cos(a), y - r * math.sin(a)
        flat(circle(px, py, .8), '#6A4A3A')
        halo(px, py, 3.4, 'lamp', .6)
        glow(circle(px, py, .75), '#FFEFC4')


def cylinder(x, y, crank_x, crank_y):
    """A steam cylinder that lies at x, y, and its rod to the crank."""
    angle = math.degrees(math.atan2(crank_y - y, crank_x - x))
    with at(x, y, turn=angle):
        pipe('M8,0H24', STEEL, 1.3)
        cut(box(-4, -3.4, 13, 6.8, .9), COPPER, 1.2, .45)
        for a in (-3.4, 7): cut(box(a, -4, 1.6, 8, .4), BRASS, .5, .3)
    pipe(f'M{x},{y + 3}V48', IRON, 2.4)


@room(light='glass', lamp=(22, 22), reach=40, strength=.95, hang=0)
def storm_glass(room):
    """A lens that bends light. Higher levels: wheels and mirrors that spread it, a crown that catches lightning."""
    level, (x, y) = room.level, room.lamp
    r = (9.4, 11.6, 11.6, 11.6)[level - 1]
    with room.rays:
        for a, w in ((-160, 7), (-128, 5), (-100, 8), (-66, 6), (-34, 8), (-8, 5), (20, 7), (160, 8), (190, 5)):
            ray = [(x + 60 * math.cos(math.radians(a + s * w)), y + 60 * math.sin(math.radians(a + s * w))) for s in (-1, 1)]
            flat(poly((x, y), *ray), '#D8FFF0', .1)
    with room.back: seams(50, 40)
    with room.objects:
        if level >= 3:
            for side in (-1, 1): mirror(x + side * 17.4, y + 4, side)
        if level == 4: crown(x, y - 13.6)
        cut('M8,48.2L12,42H32L36,48.2Z', IRON, 1, .5)
        with at(13.4, 45): wheel(2.4, BRASS, 6, .6)
        with at(17.6, 46): wheel(1.4, STEEL, 6, .5)
        pipe('M31,45.6H50', COPPER, 1.2)
        cut(f'M{x - 3.4},42.4L{x - 2},{y + r + 3}H{x + 2}L{x + 3.4},42.4Z', BRASS, .7, .4)
        k = r / 11.6
        cut(f'M{x - 15.2 * k},{y - 1.4}h{2.6 * k}q{.6 * k},{14.4 * k} {12.6 * k},{14.8 * k}t{12.6 * k},{-14.8 * k}h{2.6 * k}'
            f'q{-.6 * k},{18 * k} {-15.2 * k},{18.4 * k}t{-15.2 * k},{-18.4 * k}Z', BRASS, 1, .5, .8)
        with at(x, y, k): lens()
        for side in (-1, 1): cut(circle(x + side * 13.6 * k, y - 1.4, 1.7), BRASS, .5, .35)
        if level == 1: ladder(39, 26, 48, 4)


def lens():
    """Rings of glass around a light, in a room of its own colour."""
    rings = ((14.6, '#1B4A55'), (13.8, '#4FB6A4'), (12.6, '#256A70'), (11.8, '#6FD2BC'), (10.2, '#2F8A88'),
             (9.4, '#93E6D0'), (7.4, '#4FB6A4'), (6.6, '#C9FBE8'), (4.4, '#8FE0CC'), (3.6, '#FFFFF2'))
    solid(circle(0, 0, 12, 14.6))
    for r, colour in rings:
        flat(circle(0, 0, r * .82, r), mix(colour, HULL, .62))
        glow(circle(0, 0, r * .82, r), colour, .9)
    line('M-11.4,-3Q-10,-11 -3,-13.4', '#5C8A94', .6)
    glow(ribbon('M-11.4,-3Q-10,-11 -3,-13.4', .6), '#F2FFF4', .9)
    halo(0, 0, 24, 'glass', .5)


def mirror(x, y, side):
    pipe(f'M{x},{y + 5}V42Q{x},45 {x - side * 4},45', BRASS, 1)
    with at(x, y, turn=side * 16):
        cut(circle(0, 0, 2.2, 6.2), BRASS, .6, .35)
        flat(circle(-side * .3, 0, 1.5, 5.2), '#3C7C86')
        glow(circle(-side * .3, 0, 1.5, 5.2), '#C9FBE8', .7)


def crown(x, y):
    """Rods that drink from the storm, and the spark between them."""
    for dx, h in ((-9, 1), (-4.2, 2.8), (4.2, 2.8), (9, 1)):
        pipe(f'M{x + dx * .7},{y + 3}L{x + dx},{y - h}', BRASS, .8)
        cut(circle(x + dx, y - h, 1), BRASS, .3, .25)
    glow(ribbon(f'M{x - 4.2},{y - 2.8}l2.4,1.4l1.4,-1.8l1.2,2.2l1.8,-1.8l1.6,0', .5), '#FFFFF2')
    halo(x, y - 2.8, 7, 'glass', .6)


@room(light='iris', lamp=(12, 11), reach=52, strength=.95, arch='gothic')
def wind_organ(room):
    """One long note. Level by level there are more pipes; from the second on bellows as high as a door, then two rows."""
    level, middle = room.level, 48
    n = (9, 13, 13)[level - 1]
    with room.back:
        planks(75, 0, 50, 9, .3)
        seams(75, 38)
        if level == 1: painting(20, 12, 12, 9, the_song)
    with room.objects:
        if level == 3:
            for i in range(12): organ_pipe(middle - 19.6 + i * 3.3, 4.6 + abs(i - 5.5) * 1.5, 2.5, BRASS)
        for i in range(n):
            far = abs(i - n // 2)
            organ_pipe(middle - n * 1.65 + i * 3.3, (11, 7, 12)[level - 1] + far ** 1.2 * 1.9, 2.9, LILAC)
        cut(box(middle - n * 1.65 - 1.6, 39.4, n * 3.3 + 3, 8.8, .6), WOOD, 1.2, .45)
        cut(box(middle - n * 1.65 - 2.4, 38.4, n * 3.3 + 4.6, 1.8, .5), BRASS, .5, .35)
        for i in range(3 + level): cut(circle(middle - 6 - level + i * 4, 44, 1), BRASS, .3, .25)
        cut('M17,48.2V37.4L20.6,32H26V48.2Z', WOOD, 1, .45)
        cut('M14.6,38.8L15.2,37.2H24V38.8Z', LINEN, .4, .25)
        line('M15.6,37.8H23.6', INK, .9, .8, dash='.5 .9')
        cut('M19.4,32L20.6,26.6H26.4L25.2,32Z', LINEN, .4, .3)
        line('M21.4,29.4h3.4', INK, .35, .7)
        if level == 1:
            with at(9, 48.2): stool(8)
    if level >= 2:
        with room.move('bellows', 8, 48): organ_bellows(2.6, 34 if level == 2 else 30)


def the_song():
    """Framed, because it is easy to learn."""
    flat('M-9,-12H9V1H-9Z', LINEN[0])
    for y in range(5): line(f'M-5,{-5.8 + y}H5', INK, .15, .6)
    line('M-2.6,-3.8H4', INK, .7)


def organ_pipe(x, top, width, material):
    cut(f'M{x},40V{top + .8}Q{x + width / 2},{top - .8} {x + width},{top + .8}V40Z', material, .8, .42)
    flat(f'M{x + width * .18},34.6L{x + width / 2},31L{x + width * .82},34.6Z', '#14101F', .9)
    glow(f'M{x + width * .3},34.2L{x + width / 2},32L{x + width * .7},34.2Z', '#BDB2F2', .6)


def organ_bellows(x, top):
    """Breathes for everybody."""
    folds = round((46 - top) / 3.2)
    step = (46 - top) / folds
    for i in range(folds): cut(f'M{x + .8},{top + i * step}H{x + 10.4}L{x + 11.6},{top + (i + .5) * step}L{x + 10.4},{top + (i + 1) * step}H{x + .8}L{x - .4},{top + (i + .5) * step}Z', PLUM, .6, .35)
    for y in (top - 1.8, 46): cut(box(x - .6, y, 12.4, 2.2, .5), OAK, .5, .35)
    pipe(f'M{x + 5.6},{top - 1.6}V{top - 6}', OAK, 1)
    cut(box(x + 2.6, top - 7.2, 6, 1.6, .6), RED, .4, .3)


@room(lamp=(37.5, 31), reach=62, hang=0, arch='scallop')
def lighthouse_core(room):
    """An old beacon turned inside out: it lights the ship and not the rocks. Higher levels: mirrors, then lamps on its pipes."""
    level, (x, y) = room.level, room.lamp
    r = 12.4 if level == 1 else 15
    with room.rays:
        for i in range(12):
            with at(x, y, turn=i * 30 + 9): flat('M0,0L-6,-70H6Z', '#FFF3D0', .13)
    with room.back:
        seams(75, 24, 52)
        rivets(*[(i, 53.6) for i in range(4, 75, 6)], opacity=.3)
    with room.objects:
        lamp(x, y)
        for side in (-1, 1):
            pipe(f'M{x + side * 31},73V12Q{x + side * 31},6 {x + side * 25},6H{x}', COPPER, 2)
            cut(box(x + side * 31 - 2.6, 62, 5.2, 11.2, .8), BRASS, .8, .4)
        if level == 3:
            for px, py in ((6.5, 50), (6.5, 38), (6.5, 26), (6.5, 14), (16, 6), (27, 6), (48, 6), (59, 6), (68.5, 14), (68.5, 26), (68.5, 38), (68.5, 50)):
                cut(circle(px, py, 2.2), BRASS, .5, .35)
                glow(circle(px, py, 1.5), '#FFEFC4')
                halo(px, py, 8, 'lamp', .6)
        tower(x, y + r * 1.25 + 2)
        if level >= 2:
            for side in (-1, 1): pipe(f'M{x + side * 12},{y + r * 1.3 + 1.6}H{x + side * (r + 5)}L{x + side * (r + 7.6)},{y + r * .9}', IRON, 1.3)
        beacon_lens(x, y, r)
        cut(f'M{x - r * .98},{y - r * 1.2}Q{x - r * .6},{y - r * 1.54} {x},{y - r * 1.56}T{x + r * .98},{y - r * 1.2}Z', RED, 1.1, .5)
        cut(circle(x, y - r * 1.6, 1.5), BRASS, .5, .35)
    if level >= 2:
        for side, name in (-1, 'left'), (1, 'right'):
            with room.move('mirror-' + name, x + side * (r + 7.6), y + r * .9):
                lamp(x, y)
                curved_mirror(x + side * (r + 6), y, side, r)


def beacon_lens(x, y, r):
    """Prisms above each other, and a bull's eye."""
    body = f'M{x - r * .8},{y - r * 1.2}H{x + r * .8}Q{x + r * 1.2},{y} {x + r * .8},{y + r * 1.2}H{x - r * .8}Q{x - r * 1.2},{y} {x - r * .8},{y - r * 1.2}Z'
    eye = (.7, '#8A6A44', '#B5702E'), (.62, '#5E4A40', '#FBC765'), (.46, '#8A6A44', '#D98F3C'), (.38, '#6A5440', '#FFEFC4'), (.2, '#9A7A50', '#FFFFFF')
    flat(body, '#5E4A40')
    solid(body)
    glow(body, '#C9843C')
    for i in range(-5, 6):
        top = y + i * r * .22 - r * .08
        prism = f'M{x - r * 1.2},{top}Q{x},{top + i * .34} {x + r * 1.2},{top}v{r * .12}Q{x},{top + r * .12 + i * .34} {x - r * 1.2},{top + r * .12}Z'
        with inside(body): flat(prism, '#8A6A44')
        with Pen.light, inside(body): flat(prism, '#FFDE98')
    for share, glass, light in eye:
        flat(circle(x, y, r * share), glass)
        glow(circle(x, y, r * share), BLACK)
        glow(circle(x, y, r * share), light)
    halo(x, y, r * 2.3, 'lamp', .6)
    for side in (-1, 1): line(f'M{x + side * r * .84},{y - r * 1.2}Q{x + side * r * 1.24},{y} {x + side * r * .84},{y + r * 1.2}', BRASS[1], 1)
    for dy in (-1.2, 1.2): cut(box(x - r * .98, y + r * dy - 1.2, r * 1.96, 2.4, .8), BRASS, .6, .4)


def tower(x, top):
    """As much of the lighthouse as fits through the door."""
    body = f'M{x - 11},{top}H{x + 11}L{x + 14.4},73.2H{x - 14.4}Z'
    cut(body, LINEN, 1.6, .5)
    with inside(body):
        for y in (top + 4.4, top + 13.2, top + 22): flat(box(x - 16, y, 32, 4.6, 0), RED[0])
    cut(box(x - 15.4, top - 1.4, 30.8, 2.2, .6), IRON, .5, .35)
    door = f'M{x - 3.4},73.2V{66}Q{x - 3.4},62 {x},62T{x + 3.4},66V73.2Z'
    cut(door, WOOD, .7, .4)
    flat(circle(x + 2, 68.6, .5), BRASS[0])


def curved_mirror(x, y, side, r):
    """Throws the light back into the ship."""
    k = r * .9
    cut(f'M{x - side * 2},{y - k}Q{x + side * 4.6},{y} {x - side * 2},{y + k}L{x + side * .8},{y + k * 1.04}Q{x + side * 9},{y} {x + side * .8},{y - k * 1.04}Z', BRASS, .9, .45)
    face = ribbon(f'M{x - side * 1.6},{y - k * .94}Q{x + side * 4.6},{y} {x - side * 1.6},{y + k * .94}', 1.1)
    flat(face, '#C9B08E')
    glow(face, '#FFF3D0', .8)
