"""Gull Rock: nine thousand gulls have got used to sleeping in the dark."""
from stage import *

TOP = ((104, 102), (107, 95), (113, 93), (116, 87), (124, 85), (128, 79.6), (138, 77.4), (161, 76.6), (171, 79), (176, 85), (185, 88), (188, 95),
       (196, 98), (200, 104))
SEAT = 150, 77                       # where the tower stands
LAMP_ROOM = 150, 32
WHITE, WING = ('#F3EDE3', '#A9A6B8'), ('#8F9CB9', '#515E82')


@stage
def gull_rock(lit):
    chance = random.Random(4)
    night_sky()
    if lit:
        lamplight(*LAMP_ROOM, 156, strength=.95)
        beams()
        lamp(*LAMP_ROOM, reach=90)
    else: lamp(84, 24, strength=.7, reach=150)
    with sheet(dark=0): waves(89, 2.2, 13, '#1F2C52', '#3F5488', 3)
    with sheet():
        if lit:
            line('M204,87.8q-6,.5 -10,2t-11,1.8', '#8FA0C8', .25, .7, dash='.3 1.1')
            with at(211, 86.8, .73): far_ship()
        else:
            with at(95.5, 88.5, .53): wreckers()
    with sheet(-.5, 1, 4, .5):
        lighthouse(lit)
        rock()
    if lit: lamplight(*LAMP_ROOM, 32, strength=.9, wall='#6A5040')
    (furious if lit else waiting)(chance)
    if lit: lamplight(*LAMP_ROOM, 60, strength=.5)
    with sheet(0, -.4, 3, .4): waves(101, 3, 16, '#18243F', '#33466F', 9)


def lighthouse(lit):
    """Its lamp room is the only thing that changes."""
    with at(*SEAT):
        tower = 'M-9.4,1L-5.8,-38H5.8L9.4,1Z'
        cut(tower, ('#B9AFA9', '#565879'), 4.6, .34)
        with inside(tower):
            for top in (-29.4, -13): flat(f'M-12,{top}H12V{top + 8}H-12Z', '#B94E3F'), flat(f'M2.4,{top}H12V{top + 8}H2.4Z', '#6A3040')
            flat('M4,-40H12V4H7Z', INK, .25)
        for x, y in (-.8, -33), (.8, -17): cut(box(x - 1.2, y - 2, 2.4, 4, 1.2), ('#2A2238', '#1A1528'), .3, .2)
        cut(box(-2.6, -6.6, 5.2, 7.6, 2.5), ('#5A3B38', '#33222E'), .6, .25)
        cut(box(-9.4, -40, 18.8, 2.4, .5), ('#3A4A74', '#1A2440'), .6, .3)
        line('M-9,-44.4H9M-9,-44.4V-40M-4.6,-44.4V-40M0,-44.4V-40M4.6,-44.4V-40M9,-44.4V-40', '#55648E', .4)
        flat(box(-5.4, -50.4, 10.8, 10.6, 1), '#FFEFC4' if lit else '#131B31')
        if not lit: flat('M-5,-50H-1.4L-4.4,-41H-5.2Z', '#3C4D7A', .6)
        line('M-2,-50.4V-40M2,-50.4V-40', '#C9873E' if lit else '#33415F', .4)
        cut('M-7.4,-50Q-6,-56.4 0,-57.8Q6,-56.4 7.4,-50Z', ('#33436C', '#1A2440'), 1, .3)
        line('M0,-57.8V-61', '#55648E', .5)


def rock():
    outline = poly(*TOP)
    cut(outline, ('#34446E', '#18213C'), 2.6, .34)
    with inside(outline), at(0, 7):
        for path, colour in (('M100,97L107,88L113,86L116,80L124,78L122,86L126,92L118,99Z', '#41537F'),
                             ('M124,78L128,72.6L138,70.4L134,78L138,88L126,93L122,86Z', '#3A4B77'),
                             ('M176,78L185,81L188,88L196,91L200,99H180L176,86Z', '#1E2947'),
                             ('M161,69.6L171,72L176,78L177,87L166,83Z', '#283659')): flat(path, colour)


def ledge(x):
    return next(y0 + (y1 - y0) * (x - x0) / (x1 - x0) for (x0, y0), (x1, y1) in zip(TOP, TOP[1:]) if x0 <= x <= x1)


def waiting(chance):
    """On every ledge, the nearer ones in front."""
    sitting = Stamp(watching_gull, (84, 24, 'lamp', .7, 150), (.1, .2, .8, .4))
    for i, x in enumerate((-8, -4.2, .2, 4.2, 8)): sitting.at(SEAT[0] + x, SEAT[1] - 40, .44, flip=i in (1, 4), dark=.26)
    sitting.at(SEAT[0] + .4, SEAT[1] - 60.6, .52, dark=.3)
    seats = [(ledge(x) + (.4, 5.4, 10.4, 15.4)[i * 7 % 4], x) for i in range(64) for x in [106 + 92 * (i + chance.uniform(-.4, .4)) / 64]]
    for y, x in sorted(seat for seat in seats if seat[0] < 104):
        sitting.at(x, y, chance.uniform(.5, .64), flip=chance.random() < .45, dark=.12 + .3 * (x - 104) / 96)


def furious(chance):
    """Nobody sleeps next to a lamp like that."""
    far = [Stamp(lambda flap=flap: flying(flap, False), (0, 10, 'lamp', .8, 90)) for flap in (-2.6, .6, 2.4)]
    for _ in range(70):
        x, y = chance.gauss(150, 41), chance.gauss(37, 19)
        if 80 < x < 217 and 9 < y < 77: chance.choice(far).at(x, y, chance.uniform(.16, .3), turn=chance.uniform(-20, 20), dark=.3)
    for x, y, size, turn in ((97, 31, 1.1, -16), (113, 19, .8, 10), (120, 45, 1, 14), (105, 59, .9, -10), (126, 65, .78, 20), (132, 29, .62, -24),
                             (174, 16, .8, 12), (177, 41, 1, -14), (192, 27, 1.1, 10), (205, 47, .9, -8), (187, 60, .82, 22), (169, 70, .7, -12),
                             (211, 16, .66, 20), (200, 70, .8, 8), (87, 70, .8, 18)):
        flap, away = chance.choice((-2.6, -.6, 1.4, 2.4)), math.dist((x, y), LAMP_ROOM)
        bird = Stamp(lambda: flying(flap), ((LAMP_ROOM[0] - x) * 1.1, (LAMP_ROOM[1] - y) * 1.1, 'lamp', 1, 90))
        bird.at(x, y, size * 1.05, turn=turn, dark=min(.35, away / 300))
    lost = Stamp(feather, (0, -30, 'lamp', .9, 80))
    for x, y, turn in ((109, 41, 30), (140, 77, -40), (182, 74, 70), (126, 16, 110), (197, 40, -20), (93, 50, -70)): lost.at(x, y, .7, turn=turn)


def flying(flap=0, cross=True):
    """Up in arms: 24 wide."""
    for side in -1, 1:
        with at(0, 0, flip=side < 0):
            cut(f'M1,-3.6C4,{-7 - flap} 8,{-7.6 - flap * 1.5} 11.6,{-4.4 - flap * 2}C9,{-5 - flap} 6.4,{-3.4 - flap * .4} 2,-.6Z', WING, .6, .2)
            flat(f'M8.6,{-6.3 - flap * 1.6}C9.8,{-6 - flap * 1.8} 10.8,{-5.4 - flap * 2} 11.6,{-4.4 - flap * 2}'
                 f'C10.6,{-4.9 - flap * 1.6} 9.6,{-5 - flap * 1.4} 8.6,{-4.8 - flap * 1.1}Z', '#20263E')
    cut('M-2.4,-1.4C-3,-5.6 -2.6,-8.6 0,-8.6C2.6,-8.6 3,-5.6 2.4,-1.4C1.4,1.4 -1.4,1.4 -2.4,-1.4Z', WHITE, .8, .22)
    for x in -1, 1: flat(circle(x, -6.5, .45, .52), '#171425')
    if cross: line('M-1.9,-7.9L-.5,-7.1M1.9,-7.9L.5,-7.1', '#171425', .36)
    flat('M-.9,-5.9H.9L.6,-3.4H-.6Z', '#6B2B2E')
    flat('M-.9,-5.9H.9L0,-4.9ZM-.6,-3.4H.6L0,-4.1Z', BRASS[0])


def feather():
    cut('M0,0C1.4,-1.6 1.6,-4 .2,-6C-1.4,-4 -1.4,-1.6 0,0Z', WHITE, .3, .15)
    line('M0,1V-4.4', WING[0], .2)


def beams():
    """Out over the water, left and right."""
    x, y = LAMP_ROOM
    light = [(0, '#FFF3CF', .95), (.12, '#FBD58A', .6), (.45, '#E08A46', .28), (1, '#8A4A5A', .08)]
    with added():
        flat(poly((x, y - 3.2), (-5, 12), (-5, 59), (x, y + 3.2)), gradient(x, y, 156, light))
        flat(poly((x, y - 3.2), (245, 15), (245, 52), (x, y + 3.2)), gradient(x, y, 112, light))


def far_ship():
    """It changes course."""
    cut('M-9,-3H8L10,-5.4L11.6,-5C10.6,-1 7,1.4 0,1.4C-5,1.4 -8,0 -9,-3Z', ('#2C3C66', '#18223E'), .6, .2)
    cut('M-1,-3.4V-13Q6,-10 6.4,-4.4Z', ('#A8553F', '#5A2C3A'), .6, .2)
    for x in -6, -2.6, .8, 4.2: flat(circle(x, -1.2, .6), '#FBC765')


def wreckers():
    """They row for the horizon, lamp covered."""
    for x in -4.4, 0, 4.2:
        cut(f'M{x - 1.6},-1C{x - 1.8},-4 {x - .8},-4.6 {x},-4.6C{x + .8},-4.6 {x + 1.8},-4 {x + 1.6},-1Z', ('#2A3356', '#151C33'), .4, .2)
        cut(circle(x + .5, -5.6, 1.3), ('#6D5560', '#3A2C3E'), .4, .2)
    cut('M-9,-2.4H9.4C8.6,.4 6.4,1.6 0,1.6C-6,1.6 -8.4,.4 -9,-2.4Z', ('#4A3844', '#261D30'), .6, .25)
    line('M-2,-2.6L-9,2.4M3,-2.6L-3,2.8', '#8A6A62', .5)
