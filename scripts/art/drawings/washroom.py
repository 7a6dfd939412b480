"""The washroom of the Copper Kettle, which is a dressing room as well: two mirrors, and a captain in each.

A mirror is a hole in the wall. Behind it stand its glass, then whoever looks out of it, then the shine; so the captain is a real figure."""
from drawings.lobby import moved, tub
from picture import picture, thing
from pub import *

MIRRORS = -72, 72
WIDE, HIGH = 33, 56                       # half of a mirror
OVAL = circle(0, 0, WIDE, HIGH)
SIDE = 378                                # the wall and the floor reach so far: beyond the edges of a wide phone
TILES = f'M{-SIDE},-180H{SIDE}V0H{-SIDE}Z'


@thing(SIDE, 180, SIDE, 0)
def washroom_wall(self):
    """Tiles and steam. The mirrors are 78 above the floor."""
    with outside(''.join(moved(OVAL, x, -78) for x in MIRRORS)):
        flat(TILES, '#1C4B57')
        for x in range(-SIDE, SIDE, 9): line(f'M{x},-180V0', '#153C48', .5)
        for y in range(-180, 0, 9): line(f'M{-SIDE},{y + 3}H{SIDE}', '#153C48', .5)
        flat(TILES, gradient(0, -84, 136, [(0, '#E6FFF4', .55), (.3, '#7CCDBB', .5), (.65, '#2F8A88', .4), (1, '#12303E', .5)]))
        flat(TILES, gradient(0, -66, 250, [(0, INK, 0), (.4, INK, .04), (.66, INK, .36), (1, INK, .8)], .8))
        flat(f'M{-SIDE},-1.2H{SIDE}V0H{-SIDE}Z', '#10222E', .5)


@thing(SIDE, 0, SIDE, 130)
def washroom_floor(self):
    """Lies; seen from above."""
    boards = f'M{-SIDE},0H{SIDE}V130H{-SIDE}Z'
    flat(boards, '#3A2A36')
    for x in range(9 - SIDE, SIDE, 13): line(f'M{x},0V130', '#241A28', .6, .9)
    flat(boards, gradient(0, 30, 130, [(0, '#F4C06C', .6), (.5, '#B4603E', .3), (1, '#1A1424', .4)], .7))
    dusk(boards, 0, 20, 250, .8)


@thing(52, 76, 52, 76)
def washroom_mirror(self):
    """Its frame, with lamps all around."""
    hole_ = f'M{-WIDE},0a{WIDE},{HIGH} 0 0 0 {2 * WIDE},0a{WIDE},{HIGH} 0 0 0 {-2 * WIDE},0Z'
    with sheet(.7, 5): cut(circle(0, 0, WIDE + 5.4, HIGH + 5.4) + hole_, ('#8A5A44', '#4A2E34'), 1.6, .6)
    line(OVAL, '#E8C48A', .6, .8)
    for i in range(14):
        a = (i + .5) * math.pi / 7
        x, y = (WIDE + 2.8) * math.sin(a), -(HIGH + 2.8) * math.cos(a)
        flat(circle(x, y, 1.9), '#FFF3CF')
        halo(x, y, 12, strength=.7)


@thing(WIDE + 3, HIGH + 3, WIDE + 3, HIGH + 3)
def washroom_glass(self):
    """What one sees in a mirror before anybody stands there."""
    glass = circle(0, 0, WIDE + 2, HIGH + 2)
    flat(glass, '#2B5F68')
    flat(glass, gradient(-8, -20, 70, [(0, '#F7D79A', .9), (.5, '#A8765A', .8), (1, '#3A3448', .9)]))


@thing(WIDE + 3, HIGH + 3, WIDE + 3, HIGH + 3)
def washroom_shine(self):
    """Lies over whoever looks out of it."""
    with inside(circle(0, 0, WIDE + 2, HIGH + 2)):
        flat(circle(0, 0, WIDE + 2, HIGH + 2), '#BFE8DC', .1)
        flat(poly((-WIDE, 10), (-WIDE * .1, -HIGH), (WIDE * .18, -HIGH), (-WIDE, 34)), '#FFFFFF', .12)


@thing(50, 20, 50, 20)
def washroom_stand(self):
    """Where one stands to be looked at; on its upper side."""
    with sheet(.5, 3):
        cut(circle(0, 2.6, 30, 6), ('#8A5E3A', '#4E3230'), 1.4, .5)
        cut(circle(0, 0, 30, 6), ('#A8764A', '#5E3E34'), 1, .5)
    with self.warmth: flat(circle(0, 0, 48, 14), gradient(0, 0, 48, [(0, '#FBC765', .34), (.4, '#FBC765', .12), (1, '#FBC765', 0)], .3))


@thing(28, 32, 28, 3)
def washroom_tub(self):
    flat(circle(0, -.4, 22, 2.4), '#070A14', .4)
    with sheet(.5, 3), at(0, 0, 1.9): tub()


@picture(320, 180, dark=0, fits='xMidYMid slice')
def washroom_steam():
    """It covers the screen while one changes rooms."""
    flat('M0,0H320V180H0Z', '#A9CFCB')
    dice = random.Random(11)
    for _ in range(70):
        x, y, r = dice.uniform(0, 320), dice.uniform(0, 180), dice.uniform(20, 46)
        flat(circle(x, y, r), gradient(x, y, r, [(0, dice.choice(('#E6F7F2', '#C9E4DF', '#8FBDBB')), .5), (1, '#C9E4DF', 0)]))
