"""Single pictures: items, signs, effects, planets. They are drawn as a whole, light included."""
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
