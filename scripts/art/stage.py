"""The paper theatre: sets that stand behind whoever tells a story, each drawn in two lights.

A unit is 8 pixels. What a set is about stands between 95 and 185: on a phone the rest is cut off, and on the left
somebody speaks. The last sheet hides their feet."""
import random
from contextlib import contextmanager

from kit import *
from room import over, shadow
from world import camel, drawings

WIDTH, HEIGHT = 240, 102.5
WHOLE = f'M0,0H{WIDTH}V{HEIGHT}H0Z'
NIGHT = '#141D38'


def stage(draw):
    """Says that a function draws the set of its name: `gull_rock(lit)` draws SetGullRock and SetGullRockLit."""

    def svg(lit):
        picture = Layer()
        begin(picture)
        with picture: draw(lit)
        return document(0, 0, WIDTH, HEIGHT, picture.svg()).replace('<svg ', '<svg preserveAspectRatio="xMidYMax slice" ', 1)

    for lit in (False, True): drawings[f'Set{camel(draw)}{"Lit" * lit}'] = lambda lit=lit: svg(lit)
    return draw


@contextmanager
def sheet(dx=.5, dy=.8, soft=2.4, dark=.45, steps=8):
    """What is cut from one card: it throws a shadow on those behind it."""
    card = Layer()
    card.light = card
    with card: yield
    if dark: shadow(card.outlines, dx, dy, soft, dark, steps=steps)
    add(card.svg())


class Stamp:
    """What stands on a set many times. It is drawn once for each tone of the night that lies over it."""

    def __init__(self, draw, lit_from, throws=None):
        self.draw, self.lit_from, self.throws, self.tones = draw, lit_from, throws, {}

    def at(self, x, y, scale=1, flip=False, turn=0, dark=0):
        dark = round(dark * 8) / 8
        if dark not in self.tones: self.tones[dark] = self._define(dark)
        add(f'<use href="#{self.tones[dark]}" transform="translate({number(x)} {number(y)}) rotate({number(turn)}) '
            f'scale({number(-scale if flip else scale)} {number(scale)})"/>')

    def _define(self, dark):
        name, card, before = new_id(), Layer(), (Pen.matrix, Pen.lamp)
        Pen.matrix = 1, 0, 0, 1, 0, 0
        lamp(*self.lit_from)
        with card:
            with sheet(*(self.throws or (0, 0, 0, 0)), steps=4): self.draw()
        Pen.matrix, Pen.lamp = before
        add(f'<defs><g id="{name}">{toned(card.svg(), dark)}</g></defs>')
        return name


def toned(svg, dark):
    """The same with night over it."""
    return re.sub('#([0-9A-F]{6})(?![0-9A-F])', lambda found: mix('#' + found[1], INK, dark), svg) if dark else svg


def fade(path, *stops):
    """A shape that goes from one colour to others, from above to below."""
    name = new_id()
    add(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">'
        + ''.join(f'<stop offset="{place}" stop-color="{colour}"/>' for place, colour in stops) + '</linearGradient>')
    flat(path, f'url(#{name})')


@contextmanager
def added():
    """Light: what is drawn inside is added to what is there."""
    add('<g style="mix-blend-mode:screen">')
    yield
    add('</g>')


def lamplight(x, y, r, light='lamp', strength=1, wall=NIGHT, path=None):
    """What a lamp does to the wall behind it: yellow, orange, plum, never grey."""
    core, near, far, dusk = (over(colour, wall) for colour in LIGHT[light])
    k, (x, y) = strength, spot(x, y)
    stops = [(0, core, k), (.07, near, .86 * k), (.22, mix(near, far, .6), .62 * k), (.45, far, .34 * k), (.7, dusk, .3 * k), (1, dusk, 0)]
    with added(): flat(path or circle(x, y, r), gradient(x, y, r, stops))


def night_sky(seed=4, top='#0E152A', low='#26345E', stars=40):
    chance = random.Random(seed)
    fade(WHOLE, (0, top), (.6, mix(top, low, .42)), (1, low))
    for _ in range(stars): flat(circle(chance.uniform(20, 225), chance.uniform(9, 64), chance.choice((.15, .19, .28))), PAPER, .75)


def waves(y, high, step, colour, edge, shift=0, deep=40):
    """A row of waves cut from one strip; it runs on a rail."""
    path = f'M{-step * 2 + shift},{y}'
    for _ in range(int(WIDTH / step) + 4):
        path += (f'c{step * .3},{-high * .2} {step * .46},{-high} {step * .62},{-high}'
                 f'c{step * .02},{high * .5} {step * .18},{high} {step * .38},{high}')
    solid(path + f'v{deep}H{-step * 2}Z')
    flat(path + f'v{deep}H{-step * 2}Z', colour)
    line(path, edge, .34, .9)
