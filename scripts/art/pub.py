"""The Copper Kettle: what stands in more than one of its rooms.

A screen shows 320 by 180 units of it, and people are drawn two to three times as large as on a ship."""
import random

import props
from props import *
from room import SHADOW, hanging_lamp
from world import camel, drawings

BOARDS, WALL = '#4A3440', '#2E2238'
COPPER_SKIN = '#B4643C', '#5F3030'


def piece(x, y, width, height, lit_from=(0, -60), name=None):
    """Says that a function draws the asset of its name, or of the one given, around 0,0: what lies within the rectangle."""

    def remember(draw):
        def make():
            picture = Layer()
            begin(picture)
            lamp(*lit_from, 'lamp', 1, 200)
            with picture: draw()
            return document(x, y, width, height, picture.svg())

        drawings[name or camel(draw)] = make
        return draw

    return remember


# ---------------------------------------------------------------------------------------------------- sheets and light

@contextmanager
def sheet(dark=.55, soft=3, dx=.5, dy=.9):
    """What is drawn inside lies on a sheet of its own, which throws a shadow on those below. Its light lies over it."""
    card = Layer(Layer())
    with card: yield
    if dark and card.outlines: soft_shadow(card.outlines, dx * size(), dy * size(), soft * size(), dark)
    add(card.svg())
    if card.light.pieces: add(f'<g style="mix-blend-mode:screen">{card.light.svg()}</g>')


def soft_shadow(outlines, dx, dy, soft, dark):
    """As `shadow`, but it fades like a blur: from near one would see an edge."""
    name, below = new_id(), 0
    add(f'<defs><path id="{name}" d="{"".join(outlines)}" stroke-linejoin="round"/></defs>'
        f'<g transform="translate({number(dx)} {number(dy)})" fill="none" stroke="{SHADOW}">')
    for far in 1.1, .95, .8, .67, .55, .44, .34, .25, .16, .08, 0:
        wanted = min(.9, dark * 1.35) * (1 - math.erf(far / .42 / math.sqrt(2))) / 2
        seen = number(1 - (1 - wanted) / (1 - below), 4)
        add(f'<use href="#{name}" ' + (f'stroke-width="{number(2 * far * soft)}" stroke-opacity="{seen}"/>' if far else
                                       f'stroke="none" fill="{SHADOW}" fill-opacity="{number(wanted)}"/>'))
        below = wanted
    add('</g>')


@contextmanager
def lying():
    """What lies flat on another piece and throws no shadow of its own."""
    outlines = Pen.layer.outlines
    Pen.layer.outlines = []
    yield
    Pen.layer.outlines = outlines


@contextmanager
def outside(path):
    """Leaves a hole: what is drawn inside ends where the path begins."""
    name = new_id()
    add(f'<clipPath id="{name}"><path d="M-999,-999H999V999H-999Z{placed(path)}" clip-rule="evenodd"/></clipPath><g clip-path="url(#{name})">')
    yield
    add('</g>')


def glowing(x, y, r, colour='#FBC765', strength=.5, flat_=1):
    """Light in the air, over everything below it."""
    (x, y), r = spot(x, y), r * size()
    fill = gradient(x, y, r, [(0, colour, strength), (.2, colour, strength * .55), (.5, colour, strength * .2), (1, colour, 0)], flat_)
    add(f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(r)}" ry="{number(r * flat_)}" fill="{fill}" style="mix-blend-mode:screen"/>')


def wall_light(path, x, y, r, light='lamp', strength=1):
    """The pool that a lamp throws on a wall: yellow over orange to plum."""
    core, near, far, dusk_ = LIGHT[light]
    flat(path, gradient(*spot(x, y), r * size(), [(0, core, .9 * strength), (.08, near, .8 * strength), (.3, mix(near, far, .6), .62 * strength),
                                                 (.6, far, .34 * strength), (.85, dusk_, .2 * strength), (1, dusk_, 0)]))


def dusk(path, x, y, r, strength=1):
    """Where no lamp reaches, the room falls back to ink."""
    flat(path, gradient(*spot(x, y), r * size(), [(0, INK, 0), (.46, INK, .04 * strength), (.72, INK, .42 * strength), (1, INK, .9 * strength)], .74))


# ---------------------------------------------------------------------------------------------------- furniture

def wall(x0, x1, top, floor):
    """Planks above, panels below."""
    flat(f'M{x0},{top}H{x1}V{floor}H{x0}Z', WALL)
    for x in range(x0, x1, 7): line(f'M{x},{top}V{floor}', '#1E1729', .22, .8)
    flat(f'M{x0},{floor - 22}H{x1}V{floor}H{x0}Z', '#2A1D30')
    for x in range(x0, x1, 14): line(f'M{x + 1.6},{floor - 19}h10.8v15.4h-10.8Z', '#1B1322', .4, .9)


def copper_kettle(needles=(-46, 30)):
    """Fire below, tea in the middle, steam above. 60 wide, stands on 0,0."""
    with sheet(.65, 4):
        cut('M-27,0V-17Q-27,-21 -23,-21H23Q27,-21 27,-17V0Z', ('#5A3B40', '#2E2030'), 1.2, .35)
        with lying(): props.bricks(-27, -20, 54, 20, '#C9805A', 4.6)
        with at(0, -9.4): props.fire_door(6)
    with sheet(.65, 4):
        pipe('M0,-62V-76', IRON, 5)
        line('M-14,-52C-16,-74 16,-74 14,-52', WOOD[1], 3)
        line('M-14,-52.5C-16,-74.6 16,-74.6 14,-52.5', WOOD[0], 1.9)
        cut('M24,-30C34,-30 32,-44 41,-47L44,-43C37,-40 39,-24 24,-22Z', COPPER_SKIN, 1.2, .4)
        body = 'M-27,-21C-34,-42 -18,-55 0,-55C18,-55 34,-42 27,-21Z'
        cut(body, COPPER_SKIN, 3.6, .5)
        with inside(body), lying():
            line('M-32,-27Q0,-21 32,-27', '#D98F58', .5, .8)
            line('M-32,-26.2Q0,-20.2 32,-26.2', '#5F3030', .5, .8)
            flat(smooth((-21, -28), (-22, -40), (-12, -50), (-14, -44), (-18, -36)), '#F0B57C', .5)
            for i in range(-5, 6): flat(circle(i * 5, -24.6 + abs(i) * -.24, .5), '#F0B57C', .7)
        cut('M-13,-53.6C-10,-60 10,-60 13,-53.6Z', COPPER_SKIN, 1, .4)
        cut(circle(0, -60, 2.2), GOLD, .6, .3)
    with sheet(.5, 1.6):
        for x, turn in zip((-9.6, 9.6), needles):
            with at(x, -39): gauge(4.4, turn)


def shelf_of_bottles(width, seed=1):
    """Its upper edge begins at 0,0."""
    dice = random.Random(seed)
    with sheet(.5, 2):
        cut(box(0, 0, width, 1.5, .3), OAK, .4, .3)
        x = 2
        while x < width - 2:
            kind, high = dice.random(), dice.uniform(4, 8)
            with at(x, 0):
                if kind < .7: bottle(dice.uniform(2, 3), high, dice.choice((TEAL, RED, BRASS, LILAC, GREEN, BLUE)))
                else: mug()
            x += dice.uniform(3.4, 4.6)


def table(width=19):
    """With a game of draughts that nobody wants to end. Stands on 0,0."""
    with sheet(.5, 2):
        flat(circle(0, .4, width * .4, 2.2), '#070A14', .4)
        cut('M-1.4,0L-1,-8H1L1.4,0Z', WOOD, .7, .35)
        cut(circle(0, 0, 4.4, 1.1), WOOD, .4, .3)
        cut(f'M{-width / 2},-8.6A{width / 2},2.4 0 0 1 {width / 2},-8.6V-7.7A{width / 2},2.6 0 0 1 {-width / 2},-7.7Z', ('#9A6A44', '#55363A'), .8, .4)
        corner = lambda i, j: ((i - 3) * (1.46 + .11 * j), -9.9 + .8 * j)
        flat(poly(corner(0, 0), corner(6, 0), corner(6, 3), corner(0, 3)), '#E0C294')
        for i in range(6):
            for j in range(3):
                if (i + j) % 2: flat(poly(corner(i, j), corner(i + 1, j), corner(i + 1, j + 1), corner(i, j + 1)), '#6A4440')
        for i, j, tone in ((1, 0, '#C9574A'), (2, 1, '#C9574A'), (4, 1, '#2A2033'), (5, 2, '#2A2033'), (0, 2, '#C9574A')):
            x, y = (u + v for u, v in zip(corner(i, j), (.76, .3)))
            cut(circle(x, y, .72, .36), (tone, mix(tone, INK, .5)), .2, .2)
        with at(7.4, -8.4): props.mug()
