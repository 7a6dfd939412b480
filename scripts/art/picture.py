"""Single pictures: items, signs, effects, planets, and what stands in the rooms that one walks through."""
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
    """What stands in the world, with its place at 0,0: card, light that is added to it, and what moves before both."""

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
        parts = [('back', self.card, None), ('warmth', self.warmth, None)]
        parts += [('move-' + name, layer, pivot) for name, pivot, layer in self.moving]
        parts += [('warmth-' + name, layer.light, pivot) for name, pivot, layer in self.moving]
        return document(x, y, width, height, ''.join(group(name, layer, pivot) for name, layer, pivot in parts if layer.pieces))


def thing(left, top, right, bottom, lit_from=(-30, -80, 'lamp', 1, 300), name=None, **options):
    """Says that a function draws what stands at 0,0, and how much paper lies around that. Its `options` go to the function."""

    def remember(draw):
        drawings[name or camel(draw)] = lambda: Thing(lambda thing: draw(thing, **options), lit_from).svg(-left, -top, left + right, top + bottom)
        return draw

    return remember


def inserted(name, change=lambda group, svg: svg):
    """Another drawing as a part of this one, closed and with its light. `change` may repaint each of its groups, or leave it out."""
    before, ids = (Pen.light, Pen.matrix, Pen.lamp), Pen.ids
    svg = re.sub(r'(id="|#)k(\d+)\b', lambda found: f'{found[1]}k{ids + int(found[2])}', drawings[name]())
    (Pen.light, Pen.matrix, Pen.lamp), Pen.ids = before, ids + Pen.ids
    body = re.sub(r'<g id="([^"]+)"[^>]*>(.*?)</g>\n', lambda found: f'<g>{change(found[1], found[2])}</g>', svg[svg.index('>') + 1:svg.rindex('</svg>')],
                  flags=re.S)
    add(f'<g transform="matrix({" ".join(map(number, Pen.matrix))})">{body}</g>')
