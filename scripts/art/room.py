"""The window that a room is: a far wall, what stands in it, the near edge, and its light as two pictures.

The file has the groups `back`, `objects` and `front`, each drawable alone and at a depth of its own, then `ink`, the dark
that is laid over the room where its lamp does not reach, and `warmth`, the light that is added. What moves is a group
`move-NAME` with the point that it turns about; those before `back` reach out of the hull, the others stand in the room. If it
shines, `warmth-NAME` is its light and moves with it.

A room that works shows both as they are; without power it has no warmth, and its ink is laid on twice."""
import kit
from kit import *
from world import asset_names, camel, designs, drawings

SHADOW = '#0A0D1A'
SIDE, TOP, FLOOR, DOOR = 1.2, 1.2, 1.8, 17.5      # the near edge, and how high a door is

# The far wall without a lamp.
WALLS = {light: mix(mix(HULL, dusk, .45), INK, .3) for light, (_, _, _, dusk) in LIGHT.items()}

def room(light='lamp', lamp=(25, 11), drawn=1, **looks):
    """Says that a function draws the room of its name: `boiler` draws RoomBoiler1 to RoomBoiler4. Rooms that a ship has many of
    are `drawn` several times, and look at `room.number`: the game shows RoomPassage1, RoomPassage1_2 and so on beside each other."""

    def remember(draw):
        for design in designs('RoomDesigns'):
            name = asset_names[100000 + design['Id']]
            if name.rstrip('0123456789') == 'Room' + camel(draw):
                size = design['Level'], design['Columns'], design['Rows']
                for number in range(1, drawn + 1):
                    drawings[name if number == 1 else f'{name}_{number}'] = \
                        lambda size=size, number=number: Room(draw, *size, light, lamp, number, **looks).svg()
        return draw

    return remember


class Room:
    def __init__(self, draw, level, columns, rows, light, lamp, number=1, reach=None, strength=1, hang=1, arch='knee', doors='lr',
                 wall=None):
        """`reach` is how far the lamp shines, `hang` how large it is (0: something else shines), `arch` the second sheet
        of card in front of the far wall: knee, scallop, gothic or nothing;
        `doors` are those to the left and right, or a shaft that is open above and below."""
        self.level, self.number, self.width, self.height = level, number, columns * 25, rows * 25
        self.light, self.lamp, self.strength = light, lamp, strength
        self.reach = reach or (32 if rows > 1 else 20) + 8 * max(0, columns - 2)
        self.wall, self.round = wall or WALLS[light], 5 if rows > 1 else 3
        self.floor = self.height - FLOOR
        self.hole, self.edge, self.frame = self._opening(doors)
        self.arch = self._arch(arch)
        self.doors = doors
        self.back, self.objects, self.front = Layer(), Layer(), Layer()
        self.rays, self.shine, self.moving = Layer(), Layer(), []      # light on the far wall; what shines; what moves
        begin(self.shine)
        kit.lamp(*lamp, light, strength)
        draw(self)
        kit.lamp(*lamp, light, strength)
        with self.objects:
            if hang: hanging_lamp(*lamp, light, hang)

    def move(self, name, x, y, outside=False):
        """A layer for what turns, steams, swings or reaches out of the hull, with the point that it turns about."""
        self.moving.append((name, f'{number(x)} {number(y)}', outside, Layer(Layer())))
        return self.moving[-1][-1]

    def _opening(self, doors):
        """The window in the hull, the line around it, and the hull around that."""
        left, right, top, floor = SIDE, self.width - SIDE, TOP, self.height - FLOOR
        if doors == 'shaft':
            sides = f'M0,0H{left}V{self.height}H0ZM{right},0H{self.width}V{self.height}H{right}Z'
            return f'M{left},0H{right}V{self.height}H{left}Z', f'M{left},0V{self.height}M{right},0V{self.height}', sides
        r = self.round
        path = f'M0,{floor}V{floor - DOOR}H{left}' if 'l' in doors else f'M{left},{floor}'
        path += f'V{top + r}Q{left},{top} {left + r},{top}H{right - r}Q{right},{top} {right},{top + r}'
        path += f'V{floor - DOOR}H{self.width}V{floor}Z' if 'r' in doors else f'V{floor}Z'
        return path, path, f'M0,0H{self.width}V{self.height}H0Z' + path

    def _arch(self, kind):
        a, b, t, k = SIDE - .3, self.width - SIDE + .3, TOP - .3, 1 if self.height > 25 else .62
        if kind == 'knee':
            return (f'M{a},{t}H{b}V{t + 14 * k}L{b - 1.5 * k},{t + 12.6 * k}Q{b - 2.6 * k},{t + 3.6 * k} {b - 12 * k},{t + 2.1 * k}'
                    f'H{a + 12 * k}Q{a + 2.6 * k},{t + 3.6 * k} {a + 1.5 * k},{t + 12.6 * k}L{a},{t + 14 * k}Z')
        if kind == 'scallop':
            n = max(3, round((b - a) / 6))
            step = (b - a) / n
            return f'M{a},{t}H{b}v{2.6 * k}' + f'q{-step / 2},{3.8 * k} {-step},0' * n + 'Z'
        if kind == 'gothic':
            m = (a + b) / 2
            return (f'M{a},{t}H{b}V{t + 20 * k}L{b - 1.4},{t + 18 * k}Q{b - 4},{t + 5} {m},{t + 1.6}'
                    f'Q{a + 4},{t + 5} {a + 1.4},{t + 18 * k}L{a},{t + 20 * k}Z')
        return ''

    def svg(self):
        core, near, far, dusk = (over(colour, self.wall) for colour in LIGHT[self.light])
        (x, y), reach, k = self.lamp, self.reach, self.strength
        cells = f'M0,0H{self.width}V{self.height}H0Z'
        groups = {name: Layer() for name in ('back', 'objects', 'front', 'ink', 'warmth')}

        with groups['back'], inside(self.hole):
            flat(self.hole, self.wall)
            add(self.back.svg())
            if self.arch:
                shadow([placed(self.arch)])
                flat(self.arch, mix(HULL, self.wall, .5))

        with groups['objects'], inside(cells):
            shadow(self.objects.outlines)
            add(self.objects.svg())

        with groups['front'], inside(cells):
            shadow(self.front.outlines)
            add(self.front.svg())
            with inside(self.hole): shadow([placed(self.frame)], .8, 1.5, 4.5, .8, 'evenodd')
            add(f'<path d="{placed(self.frame)}" fill="{HULL}" fill-rule="evenodd"/>')
            line(self.edge, RAIL, .34)
            if self.doors != 'shaft':
                for side in self.doors: self._door(side)

        with groups['ink']:
            fill = gradient(x, y, reach * 1.5, [(0, INK, .13), (.4, INK, .15), (.75, INK, .26), (1, INK, .4)])
            flat(self.hole, fill)

        with groups['warmth']:
            pool = [(0, core, k), (.1, near, .94 * k), (.34, mix(near, far, .55), .76 * k), (.62, far, .46 * k),
                    (.84, dusk, .3 * k), (1, dusk, 0)]
            with inside(self.hole):
                flat(self.hole, gradient(x, y, reach, pool))
                add(''.join(self.back.paint) + self.rays.svg())
                edge = gradient(x, y, reach * 1.25, [(0, core, .95 * k), (.3, near, .75 * k), (.7, far, .35 * k), (1, far, 0)])
                if self.arch:
                    flat(self.arch, BLACK, .6)
                    line(self.arch, edge, .3)
                things = [self.objects, self.front] + [layer for *_, outside, layer in self.moving if not outside]
                add(f'<path d="{"".join(d for layer in things for d in layer.outlines)}" fill-opacity=".9"/>')
            line(self.edge, edge, .34)
            add(self.shine.svg())

        outside, inner, lights = '', '', ''
        for name, pivot, is_outside, layer in self.moving:
            drawn = group('move-' + name, layer, pivot)
            outside, inner = (outside + drawn, inner) if is_outside else (outside, inner + drawn)
            if layer.light.pieces: lights += group('warmth-' + name, layer.light, pivot)
        back, objects, front, ink, warmth = (group(*item) for item in groups.items())
        return document(0, 0, self.width, self.height, outside + back + objects + inner + front + ink + warmth + lights)

    def _door(self, side):
        """Posts of a door: what shows that the room has power."""
        x, top = (0 if side == 'l' else self.width - .95), self.floor - DOOR
        flat(box(x, top, .95, 5, 0), '#4A5A80')
        flat(box(x, top + 4.1, .95, .9, 0), '#8A6A4A')
        x = 0 if side == 'l' else self.width - 1.2
        flat(box(x, top - 2.2, 1.2, 1, 0), '#4A5A80')
        glow(box(x, top - 2.2, 1.2, 1, 0), GLASS, .8)


ADDED = ' style="mix-blend-mode:screen"'


def group(name, layer, pivot=None, hidden=False):
    """A part of the picture that the game draws alone. What it calls warmth is added to what lies below; what is hidden shows only
    there."""
    return (f'<g id="{name}"' + (f' data-pivot="{pivot}"' if pivot else '') + (' display="none"' if hidden else '') +
            (ADDED if name.startswith('warmth') else '') + f'>{layer.svg()}</g>\n')


def over(colour, wall):
    """The light that must be added to a wall to make it look like the colour."""
    pairs = [(int(colour[i:i + 2], 16), int(wall[i:i + 2], 16)) for i in (1, 3, 5)]
    return '#' + ''.join(f'{max(0, round(255 * (c - w) / (255 - w))):02X}' for c, w in pairs)


def shadow(outlines, dx=.6, dy=.9, soft=3.2, dark=.6, rule='nonzero', steps=6):
    """The soft shadow that sheets throw on the one behind them: strokes that grow wider and fainter. (A filter takes ten
    times as long.) What is seen from near needs more steps, or they show as rings."""
    if not outlines: return
    name = new_id()
    add(f'<defs><path id="{name}" d="{"".join(outlines)}" fill-rule="{rule}" stroke-linejoin="round"/></defs>'
        f'<g transform="translate({dx} {dy})" fill="{SHADOW}"><use href="#{name}" fill-opacity="{dark}"/>'
        f'<g fill="none" stroke="{SHADOW}" stroke-opacity="{number(dark * 1.35 / (steps - 1))}">')
    for i in range(1, steps): add(f'<use href="#{name}" stroke-width="{number(soft * i / (steps - 1))}"/>')
    add('</g></g>')


def hanging_lamp(x, y, light='lamp', scale=1, top=None):
    """Cord, cap, glass and foot, and a flame that lives in the light."""
    core, near, _, _ = LIGHT[light]
    s = scale
    cord = f'M{x},{TOP if top is None else top}V{y - 2.6 * s}'
    line(cord, '#141A2C', .8)
    with at(-.18, 0): line(cord, '#B9825A', .26)
    with at(x, y, s):
        cap, foot, glass = 'M-.7,-2.9H.7L2,-1.5H-2Z', box(-1.5, 1.6, 3, .6, .2), 'M-1.5,-1.5H1.5Q2,.2 1.2,1.6H-1.2Q-2,.2 -1.5,-1.5Z'
        halo(0, 0, 15, light, .5)
        for path, colour in (cap, '#2A2233'), (foot, '#2A2233'), (glass, '#26304C'):
            flat(path, colour)
            solid(path)
            glow(path, BLACK, .8)
        glow(glass, core)
        glow('M0,-1Q1.1,.4 0,1.2Q-1.1,.4 0,-1Z', near)
