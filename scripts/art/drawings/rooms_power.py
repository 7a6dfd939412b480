"""Rooms that make power and spend it: boiler, engine, storm glass."""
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


def coal():
    shape = ((-2.2, .4), (-1, -1.9), (1.2, -2), (2.4, -.2), (1.9, 1.8), (-1.6, 1.8))
    flat(poly(*shape), '#17182A')
    solid(poly(*shape))
    flat(poly(shape[0], shape[1], shape[2], (.2, -.4)), '#4A3644')
    flat(poly(shape[2], shape[3], (.2, -.4)), '#2E2738')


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
