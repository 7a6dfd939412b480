"""Planets, cut from grey papers: each world has a tint of its own, and its night, its clouds and its lamps lie on top as
pictures of the same size. The night is above, and is turned away from the star."""
import random

from picture import *

SIDE = 512      # pixels: a planet fills the screen when its captain lands
R, LIGHT_PAPER, PALE, DUSKY, DEEP = 30, '#FFFAEE', '#DAD3DE', '#A6A0BC', '#75708F'
BALL = circle(0, 0, R)


def globe(name):
    """0,0 is the middle of the planet, and nothing reaches over its edge."""
    def remember(draw):
        def make():
            card = Layer()
            begin(card)
            with card, at(SIDE / 2, SIDE / 2, SIDE / 64), inside(BALL): draw(random.Random(name))
            return document(0, 0, SIDE, SIDE, card.svg())

        drawings[name] = make
        return draw

    return remember


def sheet(path, colour, below=DEEP):
    """A piece of paper, and its edge."""
    with at(.5, .9): flat(path, below, .55)
    flat(path, colour)


def coast(chance, x, y, width, height, corners=9):
    """An island that was torn, not cut."""
    points = []
    for i in range(corners):
        a, r = i * 2 * math.pi / corners, chance.uniform(.72, 1.15)
        points.append((round(x + width * r * math.cos(a), 1), round(y + height * r * math.sin(a), 1)))
    return smooth(*points)


def band(y, height, swing, phase=0.0):
    """From edge to edge, bent like something round."""
    top = [(x, y + swing * math.sin(x / 9 + phase) - (x / R) ** 2 * 3) for x in range(-34, 35, 8)]
    low = [(x, y + height + swing * math.sin(x / 8 + phase + 1) - (x / R) ** 2 * 3) for x in range(34, -35, -8)]
    return smooth(*((x, round(v, 1)) for x, v in top + low))


@globe('PlanetRock')
def rock(chance):
    flat(BALL, PALE)
    for x, y, w, h in ((-16, -14, 17, 12), (14, 16, 20, 12), (20, -16, 12, 9)): sheet(coast(chance, x, y, w, h), LIGHT_PAPER, DUSKY)
    for x, y, r in ((-8, 4, 7), (12, -6, 5), (-19, 17, 4.4), (4, 21, 3.4), (-15, -15, 4), (21, 9, 3.2), (3, -20, 2.6), (-24, 2, 2.4), (13, 14, 2)):
        flat(circle(x, y, r), DUSKY)
        flat(circle(x + r * .16, y + r * .26, r * .8), DEEP)
        flat(circle(x + r * .1, y + r * .5, r * .5, r * .34), DUSKY)


@globe('PlanetOcean')
def ocean(chance):
    flat(BALL, DUSKY)
    for y in (-21, -9, 3, 15): flat(band(y, 5, 1.6, y), PALE, .45)
    for x, y, w, h in ((-12, -10, 10, 6), (12, 7, 12, 7), (-16, 15, 5, 3), (16, -17, 5, 3), (0, -1, 2.4, 1.5), (-2, 22, 4, 2)):
        flat(coast(chance, x, y, w * 1.35, h * 1.45), PALE)
        sheet(coast(chance, x, y, w, h), LIGHT_PAPER)
    for x, y in ((-18, 3), (4, -20), (20, -5), (2, 13)): line(f'M{x},{y}q1.5,-1.4 3,0t3,0', LIGHT_PAPER, .9, .8)


@globe('PlanetGarden')
def garden(chance):
    """Fields, hedges and one river."""
    flat(BALL, PALE)
    for i in range(-3, 4):
        for k in range(-3, 4):
            if (i + k * 2) % 3: flat(poly((i * 10 - 5, k * 10 - 4), (i * 10 + 4, k * 10 - 6), (i * 10 + 5, k * 10 + 3), (i * 10 - 4, k * 10 + 5)), (LIGHT_PAPER, DUSKY)[(i * k) % 2], .7)
    for width, colour in ((5, DEEP), (3.4, LIGHT_PAPER)): line('M-12,-34Q-4,-18 -14,-6T-2,10T6,34', colour, width)
    for _ in range(26):
        x, y, r = chance.choice((-19, 13)) + chance.gauss(0, 5), chance.uniform(-26, 26), chance.uniform(1.6, 3)
        flat(circle(x + .5, y + .8, r), DEEP, .7)
        flat(circle(x, y, r), DUSKY)
        flat(circle(x - r * .2, y - r * .25, r * .55), PALE)


@globe('PlanetIce')
def ice(chance):
    flat(BALL, LIGHT_PAPER)
    for points in (((-34, -6), (-12, -12), (2, -4), (18, -10), (36, 2)), ((-12, -12), (-16, -34)), ((2, -4), (-4, 14), (6, 34)), ((-4, 14), (-34, 20)),
                   ((18, -10), (14, -34)), ((0, 6), (34, 20))):
        path = 'M' + 'L'.join(f'{x},{y}' for x, y in points)
        with at(.5, .8): line(path, DUSKY, 2.6)
        line(path, PALE, 1.5)
    for x, y, s in ((-20, 4, 1), (12, 6, 1.3), (-4, -22, .9), (22, -20, .8), (-16, 24, .9), (18, 24, .8)):
        with at(x, y, s):
            flat(poly((-4, 2), (0, -5), (4.6, 2)), PALE)
            flat(poly((0, -5), (4.6, 2), (1, 2)), DUSKY)


@globe('PlanetCloud')
def cloud(chance):
    """Nobody has found the ground yet."""
    flat(BALL, PALE)
    for y, h, colour in ((-33, 9, DUSKY), (-20, 6, LIGHT_PAPER), (-9, 4, DUSKY), (-1, 9, LIGHT_PAPER), (12, 4, DEEP), (19, 7, LIGHT_PAPER)):
        sheet(band(y, h, 1.5, y), colour, DUSKY)
    sheet(circle(10, 6, 7.4, 4.6), DUSKY)
    line('M15,6A5,2.8 0 1 0 10,8.6A3,1.5 0 0 0 12,5.8', LIGHT_PAPER, 1.1)


@globe('PlanetEmber')
def ember(chance):
    """Black plates that swim on something bright."""
    flat(BALL, LIGHT_PAPER)
    for y in range(-30, 36, 13):
        for x in range(-30 + (y % 2) * 7, 40, 14):
            path = coast(chance, x + chance.uniform(-3, 3), y + chance.uniform(-3, 3), chance.uniform(5, 9.4), chance.uniform(5, 7.6), 7)
            flat(path, DEEP)
            with at(-.5, -.7), inside(path): flat(path, '#56506E')


@globe('PlanetGate')
def gate(_):
    """A ring of old lamps."""
    line(circle(0, 0, 22), '#2E3857', 8)
    line(circle(0, 0, 25.4), '#56648A', 1.2)
    line(circle(0, 0, 18.6), '#1A2139', 1.2)
    for turn in range(0, 360, 30):
        with at(0, 0, turn=turn), at(0, -22):
            halo(0, 0, 8, strength=.6)
            flat(box(-2.4, -3, 4.8, 6, 1), BRASS[0])
            flat(circle(0, 0, 1.7), '#FFEFC4')


@globe('PlanetClouds')
def clouds(chance):
    """White, with holes that one sees the ground through."""
    for x, y, n in ((-15, -15, 4), (13, -5, 5), (-10, 9, 4), (14, 20, 3)):
        heap = ''.join(circle(x + (i - n / 2 + .5) * 3.4, y - chance.uniform(0, 1.4), chance.uniform(1.8, 3.2)) for i in range(n))
        base = box(x - n * 1.7 - 3, y, n * 3.4 + 6, 2.8, 1.4)
        with at(.8, 1.8): flat(heap + base, INK, .25)
        flat(heap + base, '#FFFFFF', .95)


@globe('PlanetLights')
def lights(chance):
    """Windows of harbours, seen from far away."""
    for x, y, n in ((-12, -10, 16), (13, 7, 18), (-14, 15, 8), (12, -17, 7)):
        halo(x, y, 12, 'paper', .7)
        for _ in range(n): flat(circle(chance.gauss(x, 3.6), chance.gauss(y, 2.4), chance.choice((.35, .5, .75))), '#FFFFFF')
    line('M-12,-10Q2,-6 13,7M-14,15Q0,16 13,7', '#FFFFFF', .35, .7, '5 11')


@globe('PlanetShadow')
def night(_):
    """Two sheets, each with a round piece cut out."""
    for y, r, opacity in ((14, 35, .45), (23, 41, .5)): flat(BALL + hole(0, y, r), INK, opacity)


@picture(128, 128, dark=0)
def star_glow():
    with at(64, 64):
        halo(0, 0, 62, 'paper', 1)
        flat(star(4, 32, 3), '#FFFFFF')
        flat(circle(0, 0, 9), '#FFFFFF')
