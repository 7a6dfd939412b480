"""Things that stand in more than one room. Each is drawn around 0,0 or with its feet on it: place it with `at`."""
from kit import *

GLASSWARE, ICE = ('#7FB9B4', '#3D6C78'), ('#A9DDE6', '#5B93B0')
DARK = '#1A1524'     # eyes, and whatever is empty
FUR, NIGHT = ('#8A6248', '#543A36'), ('#2A2033', '#17121F')


# ---------------------------------------------------------------------------------------------------- on walls

def planks(width, top, bottom, step, opacity=.2):
    for i in range(1, int(width / step) + 1): line(f'M{i * step},{top}V{bottom}', INK, .3, opacity)


def seams(width, *heights):
    for y in heights: line(f'M0,{y}H{width}', INK, .35, .35)


def rivets(*points, colour=INK, opacity=.5):
    for x, y in points: flat(circle(x, y, .28), colour, opacity)


def bricks(x, y, width, height, colour, step=3.4):
    """A wall of bricks, only hinted at."""
    tones = [''] * 3
    for row in range(int(height / 2)):
        for i in range(int(width / step)):
            if (row * 7 + i * 5) % 3: tones[(row + i) % 3] += box(x + i * step + row % 2 * 1.6, y + row * 2, step - .5, 1.5, 0)
    for i, path in enumerate(tones): flat(path, colour, .12 + i * .06)


def porthole(x, y, r, frame=OAK):
    """Night outside, and a star."""
    cut(circle(x, y, r + 1.1), frame, .4, .3)
    flat(circle(x, y, r), '#131C33')
    with inside(circle(x, y, r)):
        flat(circle(x - r * .2, y + r * 1.7, r * 1.5), '#22335A')
        flat(circle(x + r * .4, y - r * .35, r * .1), PAPER)
        flat(circle(x - r * .5, y - r * .1, r * .06), PAPER, .7)
    line(f'M{x},{y - r}V{y + r}', frame[1], .5)


def night(path, *stars):
    """A way out: the sky in a frame."""
    x0, _, x1, bottom = bounds(path)
    flat(path, '#101A33')
    with inside(path):
        flat(f'M{x0},{bottom}V{bottom - 6}Q{(x0 + x1) / 2},{bottom - 12} {x1},{bottom - 8}V{bottom}Z', '#1C2B4E')
        for x, y, r in stars: flat(circle(x, y, r), PAPER, .9)
    line(path, '#4A2F36', 2)


def painting(x, y, width, height, draw=None):
    cut(box(x, y, width, height, .3), WOOD, .3, .25)
    inner = box(x + .6, y + .6, width - 1.2, height - 1.2, .1)
    flat(inner, '#2F4468')
    with inside(inner), at(x + width / 2, y + height - .6):
        if draw: return draw()
        flat('M-9,0V-2Q-3,-4 0,-2T9,-3V0Z', '#18243F')
        flat(circle(width * .18, -height * .55, .5), '#FFE3A0')


def hooks(x, y, width, n=3):
    line(f'M{x},{y}h{width}', NIGHT[0], .7)
    for i in range(n): line(f'M{x + width * (i + .5) / n},{y}v1.2', NIGHT[0], .5)


# ---------------------------------------------------------------------------------------------------- machines

def wheel(r, material=BRASS, spokes=5, width=.7, turn=0):
    """Valve, cart wheel or fly wheel."""
    for i in range(spokes):
        a = math.radians(turn + i * 360 / spokes)
        line(f'M0,0L{r * math.cos(a)},{r * math.sin(a)}', material[1], width * .8)
    line(circle(0, 0, r), material[1], width)
    line(circle(-.1, -.12, r), mix(material[0], Pen.lamp[2], .35), width * .45)
    solid(circle(0, 0, r + width / 2) if r < 4 else ribbon(circle(0, 0, r), width))
    flat(circle(0, 0, width), material[0])


def gear(r, teeth=10, material=BRASS, depth=1):
    points = []
    for i in range(teeth):
        for share, radius in ((-.3, r - depth), (-.18, r), (.18, r), (.3, r - depth)):
            a = math.radians((i + share) * 360 / teeth)
            points.append((radius * math.cos(a), radius * math.sin(a)))
    cut(poly(*points), material, .7, .35)
    flat(circle(0, 0, r * .42), material[1])
    flat(circle(0, 0, r * .2), material[0])


def key():
    """To wind something up."""
    pipe('M0,0V-3', BRASS, .8)
    for side in (-1, 1): line(circle(side * 1.9, -4.4, 1.5, 1.2), BRASS[0], .8)
    solid(box(-3.6, -5.6, 7.2, 2.6))


def gauge(r, turn=-40):
    cut(circle(0, 0, r + .5), BRASS, .4, .2)
    flat(circle(0, 0, r), '#C9B08E')
    glow(circle(0, 0, r), '#F0DDB8', .5)
    a = math.radians(turn)
    line(f'M0,0L{r * .75 * math.sin(a)},{-r * .75 * math.cos(a)}', RED[1], .35)


def fire(r):
    """Flames behind a round door; the embers stay when the light is gone."""
    flat(circle(0, 0, r), '#3A1A24')
    flat(smooth((-r * .7, r * .66), (-r * .3, r * .3), (r * .3, r * .36), (r * .72, r * .64), (0, r * .98)), '#7A2E2A')
    halo(0, 0, r * 3, 'coral', .6)
    with Pen.light, inside(circle(0, 0, r)), at(0, 0, r / 5.2):
        flat(circle(0, 0, 5.2), '#B4402E')
        flat('M-5,3C-5.4,-2 -3,-4 -3,-4Q-2.6,-2 -1.4,-2.3Q-1.6,-5 .8,-5.6Q.8,-3.5 2.4,-2.9Q3.6,-3.6 3.4,-4.6Q5.6,-2 5,2.4L0,9Z', '#F58C3B')
        flat('M-3.6,3.6Q-3.8,.4 -2,-1Q-1.4,.5 -.4,.1Q-.2,-1.9 1,-2.5Q1.6,-.3 2.8,-.1Q4,1.2 3.4,3.8L0,8Z', '#FFE3A0')


def flame(height, width=.62):
    """Three papers that stand on 0,0."""
    for colour, k in ((CORAL, 1), ('#F9A53A', .68), ('#FFE9B0', .38)):
        w, h = height * width / 2 * k, height * k
        flat(f'M{-w},{-w * .6}C{-w * 1.1},{-h * .5} {-w * .1},{-h * .55} {w * .1},{-h}C{w * .3},{-h * .7} {w * 1.1},{-h * .55} {w},{-w * .6}Q0,{w * .7} {-w},{-w * .6}Z', colour)


def zigzag(colour=LAMP, edge='#A8692C'):
    """Lightning, 12 high, around 0,0."""
    cut(poly((1.6, -6), (-3.4, .9), (-.5, .9), (-1.8, 6), (3.6, -1.4), (.6, -1.4)), (colour, edge), .5, .3)


def fire_door(r):
    line(circle(0, 0, r + 1), IRON[1], 1.4)
    line(circle(0, 0, r + 1.2), mix(IRON[0], Pen.lamp[2], .35), .3)
    fire(r)
    cut(f'M{-r - 1.2},{-r - .6}q-3,1 -3.2,5.8q.2,5 3.2,6Z', IRON, .5, .4)


def steam(height=6):
    """A thread of steam that goes up from 0,0."""
    h = height / 4
    line(f'M0,0q{-h * .5},{-h * .5} 0,{-h}t0,{-h}t0,{-h}', PAPER, .6, .4)
    line(f'M{h * .4},{-h * .4}q{h * .4},{-h * .4} 0,{-h * .8}t0,{-h * .8}', PAPER, .4, .25)


# ---------------------------------------------------------------------------------------------------- stores

def coal(glowing=False):
    """A piece that lies in a corner, or one that has not forgotten the fire."""
    shape = ((-2.2, .4), (-1, -1.9), (1.2, -2), (2.4, -.2), (1.9, 1.8), (-1.6, 1.8))
    flat(poly(*shape), '#17182A')
    solid(poly(*shape))
    flat(poly(shape[0], shape[1], shape[2], (.2, -.4)), '#4A3644')
    flat(poly(shape[2], shape[3], (.2, -.4)), '#2E2738')
    if glowing: glow(ribbon('M-1.2,-.8L.2,.2L-.2,1.4M.2,.2L1.6,-.4', .45), '#FFB45A')


def trestle_table(left, right, top):
    for x in (left + 5, right - 5): pipe(f'M{x - 1},{top + 1}L{x - 3},48M{x + 1},{top + 1}L{x + 3},48', WOOD, 1.4)
    pipe(f'M{left + 4},{top + 7}H{right - 4}', WOOD, 1)
    cut(box(left, top, right - left, 2.1, .4), OAK, .6, .4)


def crate(width, height, material=WOOD):
    """Stands on 0,0 with its left foot."""
    cut(box(0, -height, width, height, .3), material, 1, .35)
    for i in range(1, int(height / 2.6)): line(f'M.2,{-i * 2.6}H{width - .2}', material[1], .35)
    line(f'M{width * .14},{-height + .3}V-.2M{width * .86},{-height + .3}V-.2', material[1], .35)


def barrel(width, height, material=OAK):
    w, h = width / 2, height
    body = f'M{-w * .82},0Q{-w * 1.2},{-h / 2} {-w * .82},{-h}H{w * .82}Q{w * 1.2},{-h / 2} {w * .82},0Z'
    cut(body, material, 1)
    with inside(body):
        for x in (-.4, 0, .4): line(f'M{w * x},0Q{w * x * 1.4},{-h / 2} {w * x},{-h}', material[1], .3)
        for y in (.18, .82): line(f'M{-width},{-h * y}H{width}', IRON[0], .8)


def sack(width, height, material=STRAW):
    w, h = width / 2, height
    left = (-w, -h * .1), (-w * .95, -h * .55), (-w * .4, -h * .82), (-w * .34, -h)
    right = (w * .3, -h), (w * .38, -h * .82), (w, -h * .5), (w * .96, -h * .08)
    cut(smooth(*left, *right, (0, 0)), material, .9)
    line(f'M{-w * .4},{-h * .82}H{w * .4}', material[1], .5)


def bottle(width, height, material=TEAL):
    cut(box(-width / 2, -height, width, height, width * .3), material, .6, .3)
    flat(box(-width * .3, -height - 1.5, width * .6, 1.7, .2), BRASS[1])


def crystal(width, height, material=ORE, turn=0):
    """A piece of mineral, standing."""
    w, h = width / 2, height
    with at(0, 0, turn=turn):
        cut(poly((-w * .8, 0), (-w, -h * .6), (-w * .1, -h), (w, -h * .68), (w * .7, 0)), material, w * .5, .3)
        flat(poly((-w, -h * .6), (-w * .1, -h), (w * .1, -h * .52), (-w * .3, -h * .4)), mix(material[0], GLASS, .45))
        glow(poly((-w, -h * .6), (-w * .1, -h), (w * .1, -h * .52), (-w * .3, -h * .4)), GLASS, .45)


def cart():
    """Full of mineral, on two wheels."""
    for dx, h, turn in ((-5, 5, -20), (-2, 7.4, -6), (1.4, 6.4, 8), (4.6, 4.6, 22)):
        with at(dx, -8.6): crystal(3.8, h, turn=turn)
    cut('M-8,-9H8L6.2,-1H-6.2Z', IRON, 1.1, .45)
    line('M-7,-6.6H7', IRON[1], .5)
    for x in (-4, 4):
        with at(x, 0): wheel(1.6, STEEL, 4, .8)


def books(*heights):
    x = 0
    for i, height in enumerate(heights):
        cut(box(x, -height, 1.5, height, .2), (RED, NAVY, GREEN, STRAW)[i % 4], .3, .2)
        x += 1.6


def mug():
    cut('M-1.2,0V-2.2H1.2V0Z', LINEN, .4, .2)
    line('M1.2,-1.6q1,0 .9,.7t-.9,.5', LINEN[1], .3)


def wooden_hand():
    """Cut from a plank, 11 high."""
    cut('M-2.4,0Q-3.8,-3 -3.2,-6.2L-2.8,-10Q-1.8,-11.4 -1,-10L-.8,-7.4L.2,-10.6Q1.4,-11.6 2,-10.2L1.8,-6L3,-7.6Q4.4,-8 4.2,-6.4Q4,-2.6 2.4,0Z', STRAW, 1, .45)
    line('M-.8,-7.4V-5M1.8,-6L1.4,-4.4', STRAW[1], .4)


def marble(x, y, r, colour, dark):
    cut(circle(x, y, r), (colour, dark), r * .35, .4)
    with inside(circle(x, y, r * .92)): line(f'M{x - r},{y + r * .5}Q{x - r * .2},{y - r * .7} {x + r * .9},{y + r * .1}', PAPER, r * .32, .9)
    flat(circle(x - r * .4, y - r * .45, r * .16), '#FFFFFF')


def bucket(width, height, material=STEEL):
    cut(poly((-width / 2, -height), (width / 2, -height), (width * .38, 0), (-width * .38, 0)), material, .5, .3)
    line(f'M{-width / 2},{-height}Q0,{-height * 1.8} {width / 2},{-height}', material[1], .35)


def ladder(x, top, bottom, width=4):
    for a in (x, x + width): pipe(f'M{a},{top}V{bottom}', WOOD, .9)
    for y in range(int(top) + 3, int(bottom), 4): pipe(f'M{x},{y}H{x + width}', WOOD, .7)


def stool(height=6):
    for a, b in ((-1.4, -2.2), (1.4, 2.2)): pipe(f'M{a},{-height}L{b},0', WOOD, .7)
    cut(box(-2.6, -height - 1, 5.2, 1.2, .5), RED, .4, .3)


def boots(material=RED):
    for x in (0, 3.8): cut(f'M{x},0v-3.6q0,-.4 .4,-.4h1.3q.4,0 .4,.4v2l1.6,.5q.6,.2 .6,1.5Z', material, .3, .2)


# ---------------------------------------------------------------------------------------------------- alive

def leaves(height, n=3, colour=GREEN):
    """A stem with leaves, growing from 0,0."""
    line(f'M0,0Q{height * .08},{-height * .5} 0,{-height}', colour[1], .45)
    for i in range(n):
        y, side, s = -height * (i + .7) / n, 1 if i % 2 else -1, height * .3 + .8
        cut(f'M0,{y}q{side * s * .5},{-s * .9} {side * s},{-s * .35}q{-side * s * .4},{s * .6} {-side * s},{s * .35}Z', colour, .3, .2)


def pot(width=2.6, height=2.8, material=COPPER):
    cut(poly((-width / 2, -height), (width / 2, -height), (width * .36, 0), (-width * .36, 0)), material, .4, .2)


def eye(x, y, r=1.0):
    flat(circle(x, y, r), PAPER)
    flat(circle(x + r * .3, y, r * .5), DARK)


def cat():
    """Asleep, 14 wide."""
    cut('M-5.6,0C-6.6,-3.7 -3,-5.5 .6,-5.3C4.6,-5.1 7,-3.1 6.8,0Z', NIGHT, .7, .35)
    cut('M-6.4,0C-7.6,-1.3 -7.3,-3.1 -6.4,-3.7L-6.5,-5.5L-4.9,-4.4H-3.7L-2.2,-5.4L-2.3,-3.4C-1.4,-2.3 -1.6,-.6 -2.8,0Z', NIGHT, .5, .2)
    line('M6.2,-.7Q9,.3 8.4,2.9Q8,4.7 9.6,5.1', NIGHT[0], 1.1)
    line('M-5.9,-1.8q.5,.4 1,0M-4.1,-1.8q.5,.4 1,0', '#D79A55', .22)


def gull():
    """Sits, 11 wide."""
    cut('M-4.4,0Q-4.2,-3.4 -.8,-4.2Q1.4,-6 2.8,-4.6Q3.8,-3.4 2.8,-2Q2.6,-.2 .6,0Z', LINEN, .7, .35)
    cut('M-5.8,-1.2Q-2.8,-4 .6,-2.8Q.8,-.8 -2.4,-.4Z', ('#7C89A8', '#4A5678'), .5, .25)
    cut(poly((3.1, -3.9), (5, -3.1), (3.1, -2.7)), BRASS, .2, .15)
    line('M1.4,-3.7q.5,.4 1,0', '#1A1524', .28)


def fish(material, belly, stripes=0):
    """A rocket that the crew calls a fish, 24 long. Its tail is at 0,0 and its nose to the right."""
    cut(poly((1.6, 0), (-3.6, -3.8), (-2.2, 0), (-3.8, 3.6)), material, .6, .3)
    cut('M7,-3Q9,-6 12.6,-5.8L12,-3Z', material, .5, .25)
    body = 'M0,0Q3,-3.8 10,-3.7Q17,-3.3 20.5,.2Q17,3.3 10,3.5Q3,3.2 0,0Z'
    cut(body, material, 1.1, .45)
    with inside(body):
        flat('M0,.6Q9,2.4 20.5,.6V5H0Z', belly, .8)
        for i in range(stripes): line(f'M{3.6 + i * 2.4},-4q1.4,3.6 0,7.6', belly, .8, .7)
    line('M14.2,-2.6Q12.8,0 14.2,2.4', material[1], .45)
    flat(circle(17, -.7, 1.05), PAPER)
    flat(circle(17.3, -.6, .5), '#1A1524')
