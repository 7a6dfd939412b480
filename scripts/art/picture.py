"""Single pictures: items, signs, effects, planets, and what stands in the rooms that one walks through."""
from contextlib import contextmanager

from kit import *
from room import group, shadow
from world import camel, drawings


def picture(width, height, name=None, lit_from=(-6, -10), light='lamp', dark=.5, fits=None):
    """Says that a function draws the asset of its name, or of the one given. 0,0 is the upper left corner; `dark` is how strong
    the shadow is (0 for what floats or shines); `fits` tells what becomes of it in a place of another shape, as
    preserveAspectRatio does: 'none' stretches it, 'xMidYMax slice' fills the place and cuts the rest."""

    def remember(draw):
        def make():
            card, shine, below = Layer(), Layer(), Layer()
            begin(shine)
            lamp(*lit_from, light, 1, 3 * max(width, height))
            with card: draw()
            if dark:
                with below: shadow(card.outlines, .4, .7, 2, dark)
            warmth = group('warmth', shine) if shine.pieces else ''
            drawn = document(0, 0, width, height, f'{below.svg()}{card.svg()}\n{warmth}')
            return drawn.replace('<svg ', f'<svg preserveAspectRatio="{fits}" ', 1) if fits else drawn

        drawings[name or camel(draw)] = make
        return draw

    return remember


item = picture(24, 24)       # what lies in a chest, with 2 units of air around it


class Thing:
    """What stands in the world, with its place at 0,0: card, light that is added to it, and what moves."""

    def __init__(self, draw, lit_from):
        self.card, self.warmth, self.moving = Layer(), Layer(), []
        begin(self.warmth)
        lamp(*lit_from)
        with self.card: draw(self)

    def move(self, name, x, y):
        """A layer for what turns, swings or flickers, with the point that it turns about. It takes its light along."""
        self.moving.append((name, f'{number(x)} {number(y)}', Layer(Layer())))
        return self.moving[-1][-1]

    def svg(self, x, y, width, height):
        body = group('back', self.card) if self.card.pieces else ''
        for name, pivot, layer in self.moving: body += group('move-' + name, layer, pivot)
        if self.warmth.pieces: body += group('warmth', self.warmth)
        for name, pivot, layer in self.moving:
            if layer.light.pieces: body += group('warmth-' + name, layer.light, pivot)
        return document(x, y, width, height, body)


def thing(left, top, right, bottom, lit_from=(-30, -80, 'lamp', 1, 300), name=None, **options):
    """Says that a function draws what stands at 0,0, and how much paper lies around that. Its `options` go to the function."""

    def remember(draw):
        drawings[name or camel(draw)] = lambda: Thing(lambda thing: draw(thing, **options), lit_from).svg(-left, -top, left + right, top + bottom)
        return draw

    return remember


@contextmanager
def sheet(dark=.55, soft=3, dx=.5, dy=.9, steps=6):
    """What is drawn inside lies on a sheet of its own, which throws a shadow on those below."""
    card = Layer()
    with card: yield
    shadow(card.outlines, dx * size(), dy * size(), soft * size(), dark, steps=steps)
    add(card.svg())


@contextmanager
def lying():
    """What lies flat on another piece and throws no shadow of its own."""
    outlines, Pen.layer.outlines = Pen.layer.outlines, []
    yield
    Pen.layer.outlines = outlines


def glowing(x, y, r, colour='#FBC765', strength=.5, flat_=1):
    """Light in the air, in any colour."""
    (x, y), r = spot(x, y), r * size()
    with Pen.light:
        fill = gradient(x, y, r, [(0, colour, strength), (.2, colour, strength * .55), (.5, colour, strength * .2), (1, colour, 0)], flat_)
        add(f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(r)}" ry="{number(r * flat_)}" fill="{fill}"/>')


def wall_light(path, x, y, r, light='lamp', strength=1, flat_=1):
    """The pool that a lamp throws on a wall: yellow over orange to plum."""
    core, near, far, dusk = LIGHT[light]
    (x, y), r = spot(x, y), r * size()
    flat(path, gradient(x, y, r, [(0, core, .9 * strength), (.08, near, .8 * strength), (.3, mix(near, far, .6), .62 * strength),
                                  (.6, far, .34 * strength), (.85, dusk, .2 * strength), (1, dusk, 0)], flat_))
