"""A ship is one big shape that tells its name, and windows are cut into it.

The file has the groups `back` (what stands behind the hull), `interior` (the sheet that the rooms stand before), `exterior` (the
closed side, which fades when one looks inside), `windows-exterior` (what lies on that and takes no paint; it has a light of its
own), `front` (what stands on deck), and `warmth`, the light that is added: lanterns and engines. Cell 0,0 begins at 0,0; everything else lies around the cells."""
from kit import *
from room import ADDED, group, over, shadow
from world import asset_names, camel, designs, drawings

def hull(left, top, right, bottom):
    """Says that a function draws the hull of its name: `wick` draws ShipWick. The margins are the space around its cells."""

    def remember(draw):
        design = next(design for design in designs('ShipDesigns') if asset_names[design['AssetId']] == 'Ship' + camel(draw))
        width, height = design['Columns'] * 25, design['Rows'] * 25
        cells = [design['Mask'][i:i + design['Columns']] for i in range(0, len(design['Mask']), design['Columns'])]
        drawings['Ship' + camel(draw)] = lambda: Hull(draw, cells).svg(-left, -top, left + width + right, top + height + bottom)
        return draw

    return remember


class Hull:
    def __init__(self, draw, cells=()):
        self.cells = cells          # a row of the ship each, 0 where no room can be
        self.back, self.interior, self.front, self.exterior, self.warmth = (Layer() for _ in range(5))
        self.windows = Layer(Layer())
        self.moving = []
        begin(self.warmth)
        draw(self)

    def move(self, name, x, y):
        """A layer for what turns or waves behind the hull, with the point that it turns about."""
        self.moving.append((name, f'{number(x)} {number(y)}', Layer(Layer())))
        return self.moving[-1][-1]

    def svg(self, x, y, width, height):
        body = ''
        for name, pivot, layer in self.moving: body += group('move-' + name, _on_shadow(layer), pivot)
        for name in ('back', 'interior', 'exterior'): body += group(name, _on_shadow(getattr(self, name)))
        if self.windows.pieces: body += group('windows-exterior', _on_shadow(self.windows, .4))
        body += group('front', _on_shadow(self.front))
        body += group('warmth', self.warmth)
        if self.windows.light.pieces: body += group('warmth-exterior', self.windows.light)
        for name, pivot, layer in self.moving:
            if layer.light.pieces: body += group('warmth-' + name, layer.light, pivot)
        # Lanterns shine beyond the edge of the paper, where groups that are mixed with others would be cut off.
        return document(x, y, width, height, body.replace(ADDED, ''))


def _on_shadow(layer, far=1):
    below = Layer()
    with below: shadow(layer.outlines, 1.6 * far, 3 * far, 8 * far, .55)
    below.pieces += layer.pieces
    return below


def moonlight():
    """Far light from above, for sheets that no lamp reaches."""
    Pen.lamp = (-200, -400, FOG, .9, 4000)


def wash(outline, *lamps, light='lamp'):
    """Lamps outside light the sheet around them: for each x, y, how far, how strongly, and of what kind if it is another one."""
    with Pen.light, inside(outline):
        for x, y, r, strength, *own in lamps:
            _, near, far, dusk = (over(colour, HULL) for colour in LIGHT[own[0] if own else light])
            fades = [(0, near, .7 * strength), (.25, near, .4 * strength), (.55, far, .2 * strength), (1, dusk, 0)]
            flat(circle(x, y, r), gradient(x, y, r, fades))
