"""Rooms to live in, to keep things in, and to make them."""
from props import *
from room import *


@room(drawn=4, light='paper', lamp=(30.4, 12), reach=38, arch='scallop')
def bunk_room(room):
    """One bunk, two, three, and then a stove beside them. Each has another watch asleep."""
    level, beds, turn = room.level, min(room.level, 3), room.number - 1
    sleeper = turn % beds
    quilts = [(TEAL, RED, BRASS, LILAC)[(i + turn) % 4] for i in range(beds)]
    with room.back:
        planks(50, 0, 50, 6.2, .14)
        seams(50, 35)
        if level < 4 and turn % 2 == 0: porthole(40.6, 17, 5)
        elif level < 4: painting(36, 12, 9, 8)
        line('M25,4.6Q31,8 37,5.6T49,5', WOOD[0], .25)
        for x, y, colour in ((36, 5.7, RED[0]), (39.4, 5.2, TEAL[0]), (42.8, 5, BRASS[0])):
            flat(poly((x, y), (x + 2, y), (x + 1, y + 2.4)), colour, .85)
    with room.objects:
        for x in (2.4, 25): cut(box(x, 30 if beds == 1 else 6, 1.7, 42.2 if beds > 1 else 18.2, .4), WOOD)
        heights = {1: (38,), 2: (15.2, 35.6), 3: (13, 27, 41)}[beds]
        for i, y in enumerate(heights):
            with at(3, y): bunk(quilts[i], SLEEPERS[turn] if i == sleeper else None)
        if beds == 1:
            with at(14, 48.2): cat()
            hooks(6, 16, 13)
            cut('M7,17.4Q8.4,16.4 10,17.4L11.4,27H6Z', BLUE, .7, .35)
            cut('M13.6,17.4h2.4l1.2,7h-4.4Z', RED, .5, .3)
        else:
            ladder(26.7, 17, 48, 3)
            if beds == 2:
                with at(5, 48.2): crate(12, 6.6)
                with at(7, 41.6): books(2.4, 3, 2.2)
        if level == 4: stove()
        else:
            cut(box(37, 37.6, 11.2, 1.3, .3), WOOD, .4, .35)
            cut('M41.6,38.9H43.6L45.4,48.2H39.8Z', WOOD, .8, .3)
            with at(45.2, 37.6): mug()


SLEEPERS = (('#A86E4C', '#7A4A3C'), '#2B2030'), (('#DFA27E', '#A8674F'), '#C4783A'), (('#6E4636', '#482C2A'), '#8D8FA0'), (('#C98E62', '#8E5A44'), '#5A3230')


def bunk(blanket, sleeper):
    """A bed of 23; who sleeps in it, skin and hair, has no face but a nose."""
    if sleeper:
        skin, hair = sleeper
        cut('M1,0Q.4,-2.6 3,-2.8L6.4,-2.4V0Z', LINEN, .4, .25)
        cut(circle(5.6, -3, 2.9, 2.7), skin, .5, .3)
        flat('M2.6,-2C2,-4.8 3.8,-6.3 5.9,-6C7.4,-5.8 8.2,-4.8 8.3,-3.8Q6,-4.4 5,-2.6Q4,-.8 3.4,-.8Z', hair)
        line('M6.6,-2.8q.5,.35 1,0', '#3A2531', .25)
        quilt = 'M7.4,0Q7.2,-4.2 10.6,-4.4Q14,-5.8 16.4,-4Q20,-3.4 21.4,0V2.6H8Z'
    else:
        cut('M.6,0Q.4,-2.4 3,-2.4H6.4V0Z', LINEN, .4, .25)
        quilt = 'M6.4,0V-1.8Q13,-3 22.4,-1.7V2.4H7.4Z'
    cut(quilt, blanket, .9, .4)
    with inside(quilt):
        for x in (10.4, 13.4, 16.4, 19.4): line(f'M{x},-7Q{x + 1.2},-3 {x},3', mix(blanket[0], PAPER, .45), .5, .6)
    cut(box(0, 0, 23, 1.7, .3), WOOD, .5, .3)


def stove():
    pipe('M41,30V-1', IRON, 2)
    cut(box(35.4, 30.6, 11.4, 14, 1.6), IRON, 1.3, .45)
    cut(box(34.4, 29.4, 13.4, 1.6, .6), IRON, .4, .35)
    for x in (37.4, 44.8): pipe(f'M{x},44.6V48', IRON, 1.1)
    with at(41.1, 38, .62): fire_door(5.2)
    with at(44.6, 29.4): mug()
    with at(37.8, 29.4):
        cut('M-2.4,0Q-2.8,-3.6 0,-3.8T2.4,0Z', BLUE, .6, .3)
        line('M-1.6,-4Q0,-6 1.6,-4M2.2,-1.6L4,-3.2', BLUE[1], .6)
    with at(42, 25): steam(4)


@room(drawn=4, lamp=(12.5, 6.4), reach=20, strength=.85, hang=.72)
def passage(room):
    """Coats and boots, brooms, parcels, a bench: what nobody has put away."""
    with room.back:
        seams(25, 15.4)
        planks(25, 15.4, 25, 4.2)
        if room.level == 2: painting(16.4, 8.4, 5, 5.6)
    with room.objects:
        pipe('M-1,3.4H26', COPPER if room.level == 1 else BRASS, 1.1)
        (coats, brooms, parcels, bench)[room.number - 1](RED if room.level == 1 else GREEN)
        if room.level == 2:
            cut(box(2.4, 22.5, 20, .8, .4), RED, .2, .15)
            line('M5,22.9H20', LINEN[0], .2, dash='.8 .8')
            with at(21, 23.2): pot(2.8, 3)
            with at(21, 20.2): leaves(5, 4)


def coats(material):
    hooks(3.6, 10.4, 7)
    cut('M3.8,11.4Q5,10.4 6.4,11.4L7.2,18.8H3.2Z', BRASS, .6, .3)
    cut('M8.6,11.4h1.8l.9,4.8H7.8Z', RED, .4, .25)
    with at(14.6, 23.2): boots(material)


def brooms(material):
    for x, turn in ((5, 7), (8.4, -5)):
        with at(x, 23, turn=turn):
            pipe('M0,-3V-14', OAK, .7)
            cut('M-1.6,-4H1.6L2.4,0H-2.4Z', STRAW, .5, .3)
    with at(15.4, 23.2): bucket(4.6, 4.4)
    line('M13.6,18.6q1.6,-1.4 3.4,0', material[0], 1.1)


def parcels(material):
    with at(3.4, 23.2): crate(8, 5.6, OAK)
    cut(box(4.6, 13.4, 5.4, 4.2, .4), STRAW, .5, .3)
    line('M7.3,13.4V17.6M4.6,15.4H10', material[0], .5)
    with at(15.6, 23.2): cat()


def bench(material):
    painting(4.4, 8, 7, 5.4)
    cut(box(2.8, 18.6, 13, 1.3, .4), WOOD, .4, .3)
    for x in (4, 13.6): cut(box(x, 19.8, 1.1, 3.4, .2), WOOD, .3, .25)
    cut(box(3.6, 17, 4.6, 1.8, .8), material, .4, .3)
    with at(12.6, 18.6): mug()


@room(lamp=(12.5, 2), reach=22, strength=.22, hang=0, arch='', doors='shaft')
def dumbwaiter(room):
    """A shaft, and the lift in it. Cells on top of each other make one shaft, which shows the lift in one of them."""
    level = room.level
    with room.back:
        flat('M0,0H25V25H0Z', '#161E35')
        for y in (4, 10, 16, 22): line(f'M1,{y}H4M21,{y}H24', INK, .6)
        for x in (2.6, 22.4):
            line(f'M{x},-1V26', INK, 1.4, .6)
            line(f'M{x - .3},-1V26', BRASS[0] if level == 3 else '#42527A', .5)
        for x in (12.5,) if level == 1 else (11.6, 13.4): line(f'M{x},-1V26', '#6A5848', .45)
    with room.move('lift', 12.5, 2): lift(level)


def lift(level):
    frame = (OAK, OAK, BRASS)[level - 1]
    within = box(4.4, 4, 16.2, 18, 1)
    flat(within, '#3A2A3A')
    line('M8.6,5V22M12.5,5V22M16.4,5V22', NIGHT[0], .3, .6)
    with Pen.light, inside(within):
        flat(within, gradient(12.5, 8.6, 16, [(0, '#FFEFC4', .8), (.15, '#FBC765', .6), (.5, '#C9743A', .35), (1, '#56324A', .1)]))
    hanging_lamp(12.5, 9.2, 'lamp', .62, 5)
    cut(f'{box(3.4, 3, 18.2, 20.2, 1.6)}M4.8,5.2V21.2H20.2V5.2Q20.2,4.6 19.6,4.6H5.4Q4.8,4.6 4.8,5.2Z', frame, .5, .35)
    cut(circle(12.5, 2.6, 1.5), BRASS, .4, .3)
    if level > 1: line('M5,14.6H8.4M16.6,14.6H20M6.7,14.6V21M18.3,14.6V21', frame[0], .45)
    if level == 3:
        for y in (7, 12.5, 18): glow(circle(22.4, y, .5), LAMP)


def glow_jar(x, y, top=TOP):
    """Glow-worms in a jar: light for rooms that bear no flame."""
    line(f'M{x},{top}V{y - 2.6}', INK, .35)
    with at(x, y):
        halo(0, 0, 15, 'moss', .6)
        jar = box(-2, -2, 4, 4.6, 1)
        cut(jar, ('#3C5A54', '#223A3E'), .5, .3)
        glow(jar, '#5F8A48', .8)
        for dx, dy in ((-.8, 1.2), (.7, .4), (0, -.7), (.9, 1.8), (-1, 0)): glow(circle(dx, dy, .42), '#FBFFE0')
        cut(box(-1.7, -2.9, 3.4, 1.1, .3), BRASS, .3, .2)


@room(lamp=(12, 10), reach=34)
def ore_cellar(room):
    """A bin of mineral, then two, a cart on rails, and a crane. What lies on the bins shrinks as the stock does."""
    level = room.level
    bins = [(5, 31, 26, 6)] if level == 1 else [(3, 35, 24, 6), (4, 21, 22, (3, 5, 5)[level - 2])]
    with room.back:
        bricks(1, 3, 48, 34, STONE[0])
        seams(50, 37)
    with room.objects:
        if level >= 4:
            pipe('M16,7.4H49', IRON, 1.6)
            pipe('M34,7.4V15.6', STRAW, .6)
            cut(box(31, 5.6, 6, 3.4, .6), BRASS, .6, .3)
            cut('M30,15.4H38L36.6,20.4H31.4Z', IRON, .6, .4)
            for x, h, turn in ((32.4, 4, -14), (34.4, 5, 4), (36, 3.4, 20)):
                with at(x, 15.8): crystal(2.4, h, turn=turn)
        for x, y, width, n in bins: ore_bin(x, y, width)
        if level >= 3:
            line('M28,48H50', INK, 1.1)
            with at(39, 46.4): cart()
        else:
            with at(40.6, 48.2): barrel(8, 11)
            with at(40.6, 37.2): crystal(3.6, 6, turn=-8)
    for i, (x, y, width, n) in enumerate(bins):
        with room.move(f'fill{i + 1}', x, y + .3): heap(x, y + .3, width, n)
    with room.front:
        for x, h, turn in ((28.6, 3.4, -12), (31, 5, 6)):
            with at(x, 48.2): crystal(2.8, h, turn=turn)


def heap(x, y, width, n):
    for i in range(n):
        a = (i + .5) / n
        with at(x + width * a, y): crystal(width / n * 1.15, 5.4 - 4.4 * abs(a - .5) + (i * 7 % 3) * .8, turn=(a - .5) * 44)


def ore_bin(x, y, width):
    """A wooden bin."""
    height = 48.2 - y if y > 30 else 13
    cut(box(x, y, width, height, .4), OAK, 1.1, .45)
    for i in range(1, int(height / 3.4) + 1): line(f'M{x + .3},{y + i * 3.4}H{x + width - .3}', OAK[1], .35)
    for a in (x + 1.6, x + width - 3.2): cut(box(a, y - .4, 1.6, height + .4, .2), IRON, .3, .25)


@room(light='moss', lamp=(25, 11), reach=36, strength=.8, hang=0, arch='gothic')
def gas_cellar(room):
    """Tanks with a gauge to see how much is in them. No candles: glow-worms."""
    level = room.level
    tanks = {1: ((14, 15, 24),), 2: ((12, 15, 27), (36, 15, 27)), 3: ((10, 13, 30), (25, 13, 22), (40, 13, 30)),
             4: ((8.6, 11.6, 32), (41.4, 11.6, 32))}[level]
    with room.back:
        bricks(1, 3, 48, 40, '#3C5560')
    with room.objects:
        pipe(f'M{tanks[0][0]},22V{8 if level > 2 else 12}H{tanks[-1][0] if level > 1 else 51}V22', COPPER, 1.5)
        for x, width, height in tanks:
            with at(x, 48.2): tank(width, height)
        if level == 4:
            with at(25, 35.4): sphere()
        glow_jar(25, 11 if level < 3 else 13)
        if level == 1:
            with at(32, 48.2): gas_can()
            with at(40, 48.2): gas_can()
    for i, (x, width, height) in enumerate(tanks):
        with room.move(f'fill{i + 1}', x, 48.2 - height * .29), at(x, 48.2): gas_level(height)


def gas_level(height):
    """What shows in the window of a full tank."""
    column = box(-1.1, -height * .69, 2.2, height * .4, 1)
    flat(column, '#4A4486')
    with Pen.light: flat(column, '#A79CF0')


def tank(width, height):
    """A tall tank of gas; its window shines lilac."""
    w = width / 2
    cut(box(-w, -height - 1, width, height - .6, w * .8), STEEL, 1.5, .55)
    for y in (.24, .8): cut(box(-w - .4, -height * y - 1, width + .8, 1.4, .4), BRASS, .4, .3)
    for x in (-w * .66, w * .66): cut(box(x - .8, -2.4, 1.6, 2.4, .2), IRON, .3, .25)
    window = box(-1.4, -height * .7, 2.8, height * .42, 1.4)
    flat(window, '#2B2858')
    with Pen.light: flat(window, '#5F56A8', .6)
    halo(0, -height * .5, width * .7, 'iris', .4)
    with at(0, -height - 1.6): wheel(1.7, RED, 5, .6)


def sphere():
    for x in (-7, 7): pipe(f'M{x * .7},5L{x},12.8', IRON, 1.5)
    cut(circle(0, 0, 10.4), STEEL, 2, .55)
    cut('M-10.6,-.9H10.6V.9H-10.6Z', BRASS, .4, .3)
    flat(circle(0, 0, 4.6), '#2B2858')
    line(circle(0, 0, 4.8), BRASS[0], .9)
    glow(circle(0, 0, 4.6), '#A79CF0')
    halo(0, 0, 14, 'iris', .5)


def gas_can():
    cut(box(-2.6, -7, 5.2, 7, 1), LILAC, .7, .35)
    line('M-1.4,-7V-8.6H1.4V-7', LILAC[1], .6)


@room(lamp=(8, 10), reach=38)
def quarry_drum(room):
    """Rocks in from above, mineral out at the side. Higher levels: teeth, gears that turn it, a cart in place of the bucket."""
    level, x, y, r = room.level, 25, 29, (9.4, 11.4, 11.4, 12)[room.level - 1]
    with room.back:
        seams(50, 16, 36)
        rivets(*[(i, 17.4) for i in range(4, 50, 5)], opacity=.3)
    with room.objects:
        for dx, dy, s in ((-7, 6.4, 1.5), (7, 6.2, 1.6), (-3, 4.8, 2), (3, 4.4, 1.9), (0, 6.6, 1.8)):
            with at(x + dx, dy, s): rock()
        hopper = f'M{x - 12},7.4H{x + 12}L{x + 4.4},{y - r + 1}H{x - 4.4}Z'
        cut(hopper, COPPER, 1.4, .5)
        with inside(hopper):
            for dx in (-5, 0, 5): line(f'M{x + dx * 2},7L{x + dx * .7},{y - r}', COPPER[1], .5)
        cut(box(x - 13, 6.4, 26, 2, .6), BRASS, .5, .35)
        if level >= 3:
            cut('M2,48.2L6,26H9L12.6,48.2Z', IRON, .9, .4)
            with at(x - r - 3, 30.6): gear(4.8, 10, STEEL)
            with at(7.4, 27 if level == 3 else 26): gear(5.8, 12)
        cut(f'M{x - 13},48.2L{x - 9},{y + r - 2}H{x + 9}L{x + 13},48.2Z', IRON, 1.2, .45)
        for side in (-1, 1):
            with at(x + side * 7.6, y + r + .8): wheel(2, BRASS, 4, .9)
        cut(f'M{x + r - 1},31L45,38L43.6,40.4L{x + r - 3},35Z', WOOD, .7, .35)
    with room.move('drum', x, y), at(x, y): drum(r, level)
    with room.front:
        if level == 4:
            with at(41.4, 46.4, .86): cart()
        else:
            for dx, h, turn in ((-2.4, 3.6, -16), (0, 4.8, 2), (2.2, 3.2, 18)):
                with at(43 + dx, 43.4): crystal(2.4, h, turn=turn)
            with at(43, 48.2): bucket(8, 5.4, OAK)


def drum(r, level):
    cut(circle(0, 0, r), OAK if level < 4 else COPPER, 1.8, .5)
    for i in range(8):
        with at(0, 0, turn=i * 45):
            line(f'M0,{-r * .5}V{-r + .8}', OAK[1], .5)
            if level > 1: cut(poly((-1.4, -r + .4), (0, -r - 2), (1.4, -r + .4)), IRON, .4, .3)
    line(circle(0, 0, r - .6), IRON[0], 1.2)
    flat(circle(0, 0, r * .52), '#2A1C28')
    line(circle(0, 0, r * .52), BRASS[0], .8)
    for dx, dy, s in ((-.2, .22, .1), (.16, .26, .13), (.02, .05, .1)):
        with at(dx * r, dy * r, r * s): rock()
    glow(poly((-r * .3, r * .1), (-r * .18, -r * .02), (-r * .1, r * .14)), GLASS, .8)


def rock():
    cut(poly((-1.7, .9), (-1.5, -.5), (-.4, -1.3), (1, -1), (1.7, .3), (1.2, 1.1)), STONE, .5, .3)
    flat(poly((-.4, -1.3), (1, -1), (.3, -.1)), mix(STONE[0], PAPER, .2))


@room(light='moss', lamp=(43, 10), reach=36, strength=.85)
def gas_still(room):
    """A copper pot with a long neck; what drips from the worm is gas. Higher levels: a globe of glass in the neck, a column,
    and bottles that are ready to go."""
    level, x = room.level, 18
    scale = .86 if level == 1 else 1
    with room.back:
        planks(50, 0, 50, 6.3, .16)
        seams(50, 36)
    with room.objects:
        if level >= 3: column(5)
        top = 41 - 18 * scale
        pipe(f'M{x},{top}C{x},3 34,3 36,21', COPPER, 3)
        with at(36, 21): worm(3)
        with at(36.4, 48.2, 1.15): flask()
        cut(box(x - 9, 41, 18, 7.2, .5), ('#6A4A4A', '#3B2A36'), 1, .4)
        bricks(x - 8.4, 42, 17, 6, PAPER, 4)
        with at(x, 45): fire(2.6)
        with at(x, 41, scale): still_pot()
        if level >= 2: globe_of_gas(x, top - 1.4)
    with room.front:
        if level == 4:
            for i in range(3):
                with at(43 + i * 2.9, 48.4): gas_bottle(5.4 - i % 2)


def still_pot():
    cut('M-10,0C-12,-6 -9,-13.6 -2.4,-15.4V-19H2.4V-15.4C9,-13.6 12,-6 10,0Z', COPPER, 2, .6)
    cut(box(-3.4, -16.6, 6.8, 1.6, .5), BRASS, .4, .3)
    line('M-10.6,-4.6Q0,-2 10.6,-4.6', COPPER[1], .8)
    with at(4, -9.4): gauge(1.5, 30)


def globe_of_gas(x, y):
    cut(circle(x, y, 4.2), ('#4A5A80', '#2B3456'), .8, .4)
    flat(circle(x, y, 3.2), '#2B2858')
    glow(circle(x, y, 3.2), '#A79CF0', .9)
    halo(x, y, 9, 'iris', .5)
    for dx, dy, r in ((-1, .8, .6), (1, -.2, .5), (.1, 1.8, .4), (-.4, -1.4, .4)): glow(circle(x + dx, y + dy, r), '#FBF3FF')
    for dy in (-4.2, 4.2): cut(box(x - 2.4, y + dy - .7, 4.8, 1.4, .4), BRASS, .4, .25)


def worm(turns):
    """The cooling coil."""
    pipe('M0,0' + 'c8,0 8,3 0,2.6s-7,1.4 0,1.4' * turns + 'v2.4', BRASS, 1.3)


def flask():
    glass = 'M-1,-9.6V-6.6C-6,-4.6 -5.4,0 -3.4,0H3.4C5.4,0 6,-4.6 1,-6.6V-9.6Z'
    cut(glass, ('#5C7C8A', '#33505F'), .7, .4)
    with inside(glass): flat('M-7,-3.6H7V1H-7Z', '#4A4486')
    with Pen.light, inside(glass): flat('M-7,-3.6H7V1H-7Z', '#8F84DC')
    halo(0, -2, 8, 'iris', .4)


def gas_bottle(height):
    cut(box(-1.2, -height, 2.4, height, .8), LILAC, .5, .3)
    cut(box(-.6, -height - 1.3, 1.2, 1.5, .2), BRASS, .2, .15)
    glow(box(-.5, -height + 1.4, 1, height - 2.6, .5), '#BDB2F2', .8)


def column(x):
    cut(box(x - 3, 9, 6, 39.2, 1.4), BRASS, 1, .45)
    for y in range(14, 46, 6):
        flat(circle(x, y, 1.1), '#2B2858')
        glow(circle(x, y, 1.1), '#A79CF0')
        line(f'M{x - 3},{y + 3}H{x + 3}', BRASS[1], .5)
    pipe(f'M{x},9V6Q{x},4 {x + 4},4H24V-1', COPPER, 1.3)


@room(light='moss', lamp=(36, 11), reach=38, strength=.9, arch='')
def greenhouse(room):
    """Glass, tomatoes, and someone who talks to them. Level by level it grows."""
    level = room.level
    with room.back:
        pane = 'M6,34V20Q6,5 25,5T44,20V34Z'
        flat(pane, '#16263E')
        with inside(pane):
            flat(circle(14, 44, 20), '#22385A')
            for x, y in ((12, 14), (20, 9), (30, 13), (39, 21)): flat(circle(x, y, .4), PAPER, .8)
        for path in (pane, 'M15.5,34V8M25,34V5M34.5,34V8M6,20H44'): line(path, '#5C7A6A', 1)
        flat(box(0, 34, 50, 1.6, 0), WOOD[1])
        seams(50, 40)
    with room.objects:
        if level >= 4: tree()
        if level >= 3:
            for x, n in ((9, 5), (18, 4)): hanging_basket(x, 12 + n, n)
        if level == 1: potting_bench()
        else: bed(24 if level == 4 else 29, level)
        if level < 4:
            with at(39, 48.2): stool(6)
            with at(39, 41): watering_can()
    with room.front:
        if level >= 2:
            with at(46, 48.2): pot(4, 4)
            with at(46, 44.2): leaves(7, 5)


def potting_bench():
    """Where everything begins."""
    for x in (6, 26): pipe(f'M{x},38L{x + (x - 16) * .1},48', WOOD, 1.2)
    cut(box(3, 36.6, 26, 1.6, .3), OAK, .5, .35)
    for x, height in ((7, 4), (12.4, 6.4), (17.8, 3), (23.6, 8)):
        with at(x, 36.6): pot(3.4, 3.4)
        with at(x, 33.2): leaves(height, 2 + int(height / 3))
    with at(11, 48.2): sack(8, 7)


def bed(right, level):
    """Tomatoes on sticks, and a snail that waits for them."""
    n = 4 if level < 4 else 3
    for i in range(n):
        with at(6.6 + i * (right - 10) / (n - 1), 39): tomato(9 + i * 5 % 4 + level)
    cut(box(3, 38.6, right - 2, 9.6, .5), OAK, 1, .4)
    for y in (41.8, 45): line(f'M3.4,{y}H{right + .6}', OAK[1], .4)
    flat(box(4, 38, right - 4, 1.2, .6), '#3A2630')
    with at(right - 3, 38.4):
        cut('M-2.6,0H2.6Q3.6,-.6 3.2,-2.2Q2.4,-1 1,-1.2H-1.6Z', LINEN, .3, .2)
        cut(circle(-.4, -1.7, 1.6), RED, .4, .25)
        line('M-.4,-1.7q.8,-.6 .8,.2t-1.4,.2t1,-1.6', RED[1], .3)
        line('M3.1,-2l.6,-1.2M3.1,-2l-.2,-1.3', LINEN[0], .2)


def tomato(height):
    pipe(f'M0,0V{-height}', STRAW, .45)
    leaves(height, 5)
    for i in range(3):
        x, y = (1.5, -1.3, 1)[i], -height * (.32 + i * .24)
        cut(circle(x, y, 1.05), RED, .4, .25)


def hanging_basket(x, y, n):
    line(f'M{x},1V{y - 3}M{x - 2.8},{y}L{x},{y - 3.4}L{x + 2.8},{y}', STRAW[1], .35)
    for i in range(n):
        with at(x - 2.4 + i * 4.8 / (n - 1), y + 2, turn=180 + (i - n / 2) * 12): leaves(4.6, 3, (MOSS, GREEN[1]) if i % 2 else GREEN)
    cut(f'M{x - 3.4},{y}H{x + 3.4}Q{x + 2.6},{y + 3.4} {x},{y + 3.4}T{x - 3.4},{y}Z', STRAW, .6, .3)


def tree():
    """Lemons."""
    pipe('M38,48V30Q38,26 34,22M38,32Q39,27 42,25', WOOD, 1.8)
    for x, y, r in ((32, 21, 5.4), (43, 23, 5), (38, 16, 6.4), (37, 24, 5)):
        edge = [(r * (1 + .12 * (i % 2)), i * .7) for i in range(9)]
        cut(smooth(*[(x + far * math.cos(a), y + far * math.sin(a)) for far, a in edge]), GREEN, 1.2, .4)
    for x, y in ((31, 23), (36, 19), (42, 21.6), (38, 26), (44.6, 25)): cut(circle(x, y, 1.1, 1.35), ('#F4B740', '#B5762E'), .4, .25)
    with at(38, 48.2): pot(8, 6)


def watering_can():
    cut('M-3,0V-4.6H2.4V0Z', TEAL, .6, .3)
    pipe('M2,-1L6,-5.4', TEAL, .8)
    line('M-3,-4Q-6,-3.6 -3,-.8', TEAL[1], .6)
