"""Where ships meet: each place is told by its light and by what floats there. Both sides of the middle stay quiet."""
from drawings.skies import *
from props import *


def heap(x, y, width, height, bumps, seed):
    """The outline of a cloud that lies on y."""
    dice = random.Random(seed)
    step = width / bumps
    path = f'M{x},{y}'
    for i in range(bumps):
        rise = height * math.sin(math.pi * (i + .5) / bumps) * dice.uniform(.7, 1.1)
        last = height * math.sin(math.pi * (i + 1) / bumps) * .62
        path += f'Q{x + (i + .5) * step:.0f},{y - rise * 1.5:.0f} {x + (i + 1) * step:.0f},{y - last:.0f}'
    return path + f'L{x + width},{y}Z'


def hanging(path, y):
    """The same upside down."""
    return written([(kind, [(a, 2 * y - b) for a, b in points]) for kind, points in segments(path)])


def boulder(x, y, r, seed, stone=('#33405F', '#161F38')):
    """Turns slowly, if anybody has the time to watch."""
    dice = random.Random(seed)
    points = [(x + r * k * math.cos(a), y + r * k * math.sin(a)) for a, k in ((i * math.pi / 4.5, dice.uniform(.78, 1.08)) for i in range(9))]
    outline = poly(*((round(a), round(b)) for a, b in points))
    cut(outline, stone, r * .14, 1.2)
    with inside(outline):
        flat(poly(*((round(x + (a - x) * .72 - r * .2), round(y + (b - y) * .6 - r * .26)) for a, b in points)), mix(stone[0], FOG, .16))
        for _ in range(3):
            a, b, size = x + dice.uniform(-.5, .5) * r, y + dice.uniform(-.3, .6) * r, r * dice.uniform(.08, .17)
            flat(circle(round(a), round(b), size, size * .8), stone[1], .8)


@sky
def asteroids():
    """Somebody lives on the third one from the left."""
    stars(11)
    clouds()
    moonlight()
    dice = random.Random(4)
    for _ in range(26): boulder(dice.uniform(60, 1860), 560 + dice.gauss(0, 40) - dice.uniform(-1, 1) * 160, dice.uniform(5, 16), dice.random(), ('#1D2742', '#10182B'))
    for x, y, r in ((120, 930, 170), (430, 1050, 90), (1790, 170, 150), (1560, 60, 60), (1660, 990, 120), (1880, 860, 64), (250, 130, 74), (70, 300, 36), (960, 1070, 60)):
        boulder(x, y, r, x)
    with at(128, 772, 2.1, -4):
        cut('M-14,4V-12L0,-22L14,-12V4Z', ('#5B5568', '#2B2C48'), 2, .5)
        cut('M-18,-10L0,-26L18,-10L15,-8L0,-21L-15,-8Z', ('#33436C', '#1A2440'), 1, .4)
        flat(box(-4, -9, 8, 7, 1), '#FBC765')
        line('M14,-6Q30,0 46,-8', FOG, .6)
        for x, colour in ((21, RED[0]), (29, TEAL[0]), (36, LINEN[1])): flat(box(x, -4, 5, 7, .6), colour)
        halo(0, -5, 40, strength=.7)


@sky
def thunder():
    """It has been going to rain for a hundred years."""
    stars(21)
    clouds(('#141230', '#3A3468'), ('#0E0D24', '#2C2854'))
    for x, y, way in ((300, 300, ((-34, 120), (26, 150), (-50, 300), (6, 316), (-70, 520), (-30, 700))),
                      (1610, 290, ((40, 110), (-22, 150), (52, 310), (0, 330), (80, 560), (36, 720)))):
        halo(x, y + 40, 620, 'iris', .5)
        path = f'M{x},{y}' + ''.join(f'L{x + a},{y + b}' for a, b in way)
        side = way[3][0] - way[2][0]
        fork = f'M{x + way[1][0]},{y + way[1][1]}l{side},80l{side * -.3},24l{side * .8},96'
        for width, colour, opacity in ((20, IRIS, .16), (8, '#8E86E0', .6), (3, '#DCD4FA', .8)):
            line(path, colour, width, opacity)
            line(fork, colour, width * .5, opacity)
    for x, y, width, height, tone, seed in ((-200, 250, 800, 150, '#231F4A', 1), (1270, 240, 860, 160, '#231F4A', 2), (-120, 330, 600, 120, '#3A3470', 3),
                                            (1400, 320, 640, 130, '#3A3470', 4)):
        flat(heap(x, y + 1, width, height, 6, seed), tone)
        flat(hanging(heap(x, y, width, height * .5, 8, seed + 9), y), tone)
    for x, y, width, seed in ((-200, 1120, 900, 7), (560, 1140, 800, 8), (1240, 1120, 900, 9)): flat(heap(x, y, width, 150, 6, seed), '#231F4A')


@sky
def embers():
    """A star that somebody forgot on the stove."""
    stars(31)
    clouds(('#2A1224', '#5A2A34'), ('#1C0E1E', '#43202E'))
    x, y = 960, 1980
    halo(x, y - 560, 1250, 'coral', .75)
    flat(circle(x, y, 1130), '#7A2E2A')
    for a, h, w in ((300, 190, 130), (700, 90, 70), (1180, 70, 90), (1560, 230, 150)):      # it blows bubbles
        left, right = (y - math.sqrt(1110 ** 2 - (b - x) ** 2) for b in (a - w, a + w))
        for width, colour in ((26, '#7A2E2A'), (15, '#E0703C'), (5, '#FFD27A')):
            line(f'M{a - w},{left + 30}C{a - w * 1.2},{left - h} {a + w * 1.2},{right - h} {a + w},{right + 30}', colour, width)
    for r, colour in ((1105, '#B4402E'), (1075, '#E0703C'), (1036, '#F58C3B')): flat(circle(x, y, r), colour)
    dice = random.Random(3)
    for _ in range(42):
        angle, depth = math.radians(-90 + dice.uniform(-56, 56)), dice.uniform(60, 230)
        a, b, r = x + (1075 - depth) * math.cos(angle), y + (1075 - depth) * math.sin(angle), dice.uniform(16, 44)
        flat(smooth(*((round(a + r * 1.7 * math.cos(k) * dice.uniform(.8, 1.1)), round(b + r * .5 * math.sin(k) * dice.uniform(.8, 1.1))) for k in range(6))), '#8A3230')
    for _ in range(46):
        a, b = dice.uniform(20, 1900), 900 - abs(dice.gauss(0, 330))
        flat(poly((a, b - 4), (a + 3, b), (a, b + 4), (a - 3, b)), dice.choice(('#F58C3B', '#FFD27A', '#EC6A50')), dice.uniform(.5, 1))


@sky
def frost():
    """Icicles grow towards whatever is warm."""
    stars(41)
    clouds(('#14263A', '#35607A'), ('#0F1C2E', '#284A62'))
    lamp(960, 540, 'glass', 1, 1500)
    dice = random.Random(8)
    for depth, tone, longest in ((0, ('#1E3A52', '#142840'), 250), (1, ('#3B6C86', '#224660'), 190)):
        for i in range(27):
            x = i * 74 + depth * 30 - 20
            side = abs(x - 960) / 960
            height, w = (30 + longest * side ** 1.6) * dice.uniform(.6, 1.15), dice.uniform(18, 34)
            cut(poly((x - w, -10), (x + w, -10), (round(x + dice.uniform(-5, 5)), round(height))), tone, 8, 1.4)
    for x, y, w, h, tone in ((-40, 1090, 620, 190, ('#24465E', '#16304A')), (1330, 1090, 640, 210, ('#24465E', '#16304A')),
                             (-60, 1100, 360, 110, ('#5A93A8', '#2F5F7C')), (520, 1100, 500, 66, ('#3B6C86', '#224660')), (1600, 1100, 380, 120, ('#5A93A8', '#2F5F7C'))):
        cut(poly((x, y), (x + w * .12, y - h * .6), (x + w * .3, y - h), (x + w * .46, y - h * .7), (x + w * .66, y - h * .86), (x + w * .88, y - h * .4), (x + w, y)), tone, 16, 1.6)
    for _ in range(60):
        x, y, r = dice.uniform(10, 1910), dice.uniform(140, 1000), dice.uniform(1.6, 3.6)
        line(f'M{x - r},{y}h{2 * r}M{x},{y - r}v{2 * r}', '#CDEEF6', .9, .7)
    with at(1690, 884, 2.4):
        flat('M-9,0V-12Q-9,-18 0,-18Q9,-18 9,-12V0Z', '#DFF6FA')
        flat('M-3.4,0V-6Q-3.4,-9 0,-9Q3.4,-9 3.4,-6V0Z', '#FBC765')
        for y in (-6, -12): line(f'M-8.6,{y}H8.6', '#7FB3CC', .7)
        halo(0, -4, 40, strength=.7)


@sky
def still_water():
    """So quiet that the stars come down to drink."""
    stars(51)
    clouds()
    shore = 720
    moon = circle(470, 300, 84)
    halo(470, 300, 420, 'paper', .5)
    flat(moon, '#F4E3BE')
    for x, y, r in ((446, 280, 17), (498, 322, 12), (478, 256, 8)): flat(circle(x, y, r), '#DCC6A0')
    flat(heap(-80, shore + 2, 620, 90, 5, 1), '#131D34')
    flat(heap(1240, shore + 2, 800, 120, 6, 2), '#131D34')
    flat(f'M0,{shore}H{WIDTH}V{HEIGHT}H0Z', '#14233F')
    for y, colour in ((shore + 60, '#172A4A'), (shore + 160, '#1B3156')): flat(f'M0,{y}H{WIDTH}V{HEIGHT}H0Z', colour)
    dice = random.Random(6)
    for i in range(15):
        y = shore + 12 + i * i * 1.5
        w = 30 + i * 9 + dice.uniform(-16, 16)
        flat(box(round(470 - w + dice.uniform(-14, 14)), round(y), round(2 * w), 4 + i * .5, 4), '#F4E3BE', .62 - i * .03)
    for _ in range(36):
        x, y = dice.uniform(30, 1890), dice.uniform(shore + 20, HEIGHT - 20)
        line(f'M{x - 12},{y}h{dice.uniform(14, 50)}', '#4C6E96', 2, .55)
    x, y = 1500, shore + 96
    for i in range(6): flat(box(x + 36 - 12 + i % 2 * 5, y + 12 + i * 16, 26 - i * 2, 5, 3), '#FBC765', .55 - i * .08)
    with at(x, y, 2):
        cut('M-34,-6H34L26,6H-24Z', ('#7A3F3C', '#3F2430'), 2, .5)
        flat(circle(-6, -18, 4), '#B9795A')
        cut('M-12,-6Q-11,-15 -6,-15Q-1,-15 0,-6Z', ('#3F9E90', '#24585F'), 1, .3)
        line('M-2,-11L18,-30Q26,-30 26,-14', '#6A4434', 1)
        halo(18, -12, 44, strength=.8)
        flat(box(15, -16, 6, 8, 1.4), '#FFE6B0')


@sky
def garden_clouds():
    """Seeds that fell out of somebody's pocket."""
    stars(61)
    clouds(('#12261F', '#2F5340'), ('#0E1C1A', '#264436'))
    lamp(960, 300, 'moss', 1, 1600)
    for x, y, w, h, tone, seed in ((-160, 1110, 820, 230, '#1D3A30', 1), (1220, 1110, 860, 250, '#1D3A30', 2), (-120, 1120, 520, 130, '#2F5A40', 3),
                                   (520, 1130, 860, 100, '#264A38', 4), (1500, 1120, 560, 150, '#2F5A40', 5)):
        flat(heap(x, y, w, h, 6, seed), tone)
    for x, y, size, seed in ((250, 300, 1.5, 1), (1650, 250, 1.9, 2), (1400, 128, .8, 3), (560, 150, .7, 4)):
        with at(x, y, size): island(seed)
    dice = random.Random(9)
    for _ in range(24):
        x, y = dice.uniform(60, 1860), dice.uniform(260, 900)
        with at(x, y, dice.uniform(.7, 1.3), dice.uniform(-30, 30)):
            line('M0,0V9', '#C9DE8C', .8, .8)
            line('M0,0L-5,-5M0,0L-2,-7M0,0L2,-7M0,0L5,-5', '#EAF4D0', .7, .8)


def island(seed):
    """Earth for three trees, and its roots."""
    for x, length in ((-30, 26), (-8, 44), (14, 34), (34, 18)): line(f'M{x},18q{length * .2},{length * .5} -2,{length}', '#5A4038', 2)
    cut('M-64,0Q-56,24 -24,34Q0,44 26,32Q58,22 64,0Z', ('#6A4440', '#33262F'), 7, 1)
    cut('M-68,2Q-60,-9 -30,-9Q0,-14 34,-9Q62,-9 68,2Q40,11 20,6Q-4,13 -30,6Q-52,11 -68,2Z', GREEN, 3, 1)
    dice = random.Random(seed)
    for x in (-40, -8, 36):
        h = dice.uniform(24, 46)
        pipe(f'M{x},-4V{-h}', OAK, 4)
        cut(smooth((x - 17, -h), (x - 13, -h - 17), (x, -h - 25), (x + 14, -h - 15), (x + 17, -h), (x, -h + 6)), GREEN, 5, 1)
        for dx, dy in ((-7, -6), (5, -12), (8, -2)): flat(circle(x + dx, -h + dy, 2.2), RED[0])
    halo(14, -14, 34, strength=.7)
    line('M14,-4V-18', BRASS[1], 1.4)
    flat(box(11, -23, 6, 7, 1.6), '#FFE6B0')
