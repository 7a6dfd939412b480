"""The paper theatre: sets that stand behind whoever tells a story, each drawn in two lights.

A unit is 8 pixels. What a set is about stands between 95 and 185: on a phone the rest is cut off, and on the left
somebody speaks. The last sheet hides their feet."""
import random
from contextlib import contextmanager

from props import *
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


def steam(*puffs, colour='#F7DBA6', opacity=.3):
    for x, y, r in puffs: flat(circle(x, y, r), gradient(x, y, r, [(0, colour, opacity), (.55, colour, opacity * .6), (1, colour, 0)]))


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


FACES = {'fair': ('#E3AB8A', '#A06A58'), 'golden': ('#CF9560', '#8A5A48'), 'brown': ('#96603F', '#5C3630'), 'dark': ('#6A4434', '#3E2628'),
         'gray': ('#A9AFC4', '#666D8C'), 'green': ('#7FA868', '#47684C')}


def somebody(coat, face='golden', hat=None, look=1, eyes='open', arms=0, holds=None):
    """A small person who stands at 0,0, 13 high, and looks to the right (-1: to the left). `arms` raises what they hold in front of them."""
    skin = FACES[face]
    with at(0, 0, flip=look < 0):
        for x in -1.5, .9: cut(f'M{x - .8},-3.4H{x + .9}L{x + .9},-.7Q{x + 2},-.6 {x + 2},0H{x - .8}Z', ('#3A3450', '#201C34'), .3, .16)
        cut('M-2.9,-2.2C-3.1,-5.4 -2.4,-7.4 0,-7.4C2.4,-7.4 3.1,-5.4 2.9,-2.2Q0,-1.4 -2.9,-2.2Z', coat, .8, .2)
        cut('M-3.2,-10.2C-3.2,-12.8 -1.4,-13.6 .2,-13.6C2.2,-13.6 3.4,-12.2 3.4,-10.2C3.4,-8 2,-7 .2,-7C-1.8,-7 -3.2,-8 -3.2,-10.2Z', skin, .8, .2)
        cut(circle(3.6, -9.8, .9, .8), skin, .2, .12)
        for x in .9, 2.7:
            if eyes == 'open': flat(circle(x, -10.7, .36, .46), DARK)
            elif eyes == 'wide': flat(circle(x, -10.9, .6, .7), PAPER), flat(circle(x + .1, -10.9, .28), DARK)
            else: line(f'M{x - .5},-10.6q.5,{-.7 if eyes == "happy" else .6} 1,0', DARK, .28)
        if hat: hat()
        with at(-.6, -6, turn=-arms):
            cut('M-.9,-.4A.9,.9 0 0 1 .9,-.4L1.1,2.2L3.6,2.3V3.8L.4,3.9Q-.9,3.6 -.9,2Z', coat, .4, .16)
            if holds:
                with at(4.2, 2.6): holds()
            cut(circle(4, 3, .85), skin, .25, .12)


def cap(colour=RED): cut('M-3.5,-11C-3.6,-14.6 2.8,-15 3.6,-11.4Q0,-12.8 -3.5,-11Z', colour, .5, .16)


def scarf(colour=TEAL):
    cut('M-3.4,-11.4C-3,-14.4 2.6,-14.6 3.5,-11.8Q0,-12.9 -3.4,-11.4Z', colour, .4, .16)
    cut('M-3.2,-11.8L-5.6,-11L-5,-9.8L-6.2,-9L-3.2,-10.4Z', colour, .3, .12)


def bun(colour=('#A8A2AC', '#68647C')):
    cut(circle(-3, -12.6, 1.6), colour, .4, .16)
    cut('M-3.5,-9.6C-4,-13.4 -1,-14.6 .6,-14.4C2.8,-14.2 3.6,-13 3.5,-11.8C1,-12.8 -1.6,-12.4 -3.5,-9.6Z', colour, .5, .16)


def curls(colour=('#4A3040', '#281C30')):
    flat(''.join(circle(x, y, 1.5) for x, y in ((-3, -10.4), (-3.2, -12.2), (-1.8, -13.7), (.2, -14.2), (2, -13.7))), colour[1])
    flat(''.join(circle(x, y, 1.2) for x, y in ((-2.9, -10.6), (-3, -12.4), (-1.7, -13.9), (.3, -14.4), (2, -13.8))), colour[0])
