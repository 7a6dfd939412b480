"""The kit that everything drawn is made with: colours, paths, and card that is cut and lit by a lamp.

You draw as on paper: each call puts a piece on top of the ones before it, on the layer that is open.
Lengths are in units, 25 to a cell of the ship; x goes right, y goes down."""
import math
import re
from contextlib import contextmanager

BLACK = '#000000'
INK, HULL, RAIL, FOG, PAPER = '#0F1626', '#1C2740', '#33415F', '#9AA7BF', '#F4EBDA'
LAMP, GLASS, CORAL, IRIS, MOSS = '#F4B740', '#56C7B2', '#EC6A50', '#8E86E0', '#8DBB5A'

# What things are made of: their colour and their shade. The lit edge comes from the lamp.
IRON, STEEL, GUN = ('#2E3857', '#1A2139'), ('#56648A', '#333F60'), ('#3A3F5E', '#191B31')
COPPER, BRASS, RUST = ('#9C5138', '#5B2C30'), ('#C48A3A', '#7A4B2E'), ('#8A4634', '#45242C')
WOOD, OAK, STRAW = ('#6A4440', '#3F2931'), ('#8A5E3A', '#4E3230'), ('#B98A5A', '#74503F')
LINEN, RED, GREEN, TEAL = ('#DCCBAF', '#9C8677'), ('#CF5742', '#84333A'), ('#6C9647', '#3B5B3E'), ('#3F9E90', '#24585F')
NAVY, BLUE, PLUM, LILAC = ('#34456F', '#1F2B49'), ('#5B6F9C', '#35446A'), ('#4A2F40', '#2C2033'), ('#7A72C2', '#48427F')
STONE, ORE = ('#4C5470', '#2A304A'), ('#3F8C86', '#234A58')

# Lamp light by what a room is for: at the lamp, near it, far from it, where it ends.
LIGHT = {
    'lamp': ('#FFEFC4', '#FBC765', '#C9743A', '#56324A'),
    'paper': ('#FFF8E6', '#F7DBA6', '#BE8660', '#4C3650'),
    'coral': ('#FFE6C0', '#F79A66', '#B64B3E', '#47223B'),
    'glass': ('#F2FFF4', '#9CE6CF', '#2F8A88', '#1B3E56'),
    'iris': ('#FBF3FF', '#BDB2F2', '#5F56A8', '#2B2858'),
    'moss': ('#FBFFE0', '#C9DE8C', '#5F8A48', '#23403F'),
}


def mix(a, b, t):
    """The colour that lies t of the way from a to b."""
    channels = [(int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(x * (1 - t) + y * t):02X}' for x, y in channels)


def number(value):
    return f'{value:.2f}'.rstrip('0').rstrip('.').replace('-0.', '-.').removeprefix('0') or '0'


# ---------------------------------------------------------------------------------------------------- paths
# A path is written as in SVG, relative commands and arcs included.

def box(x, y, width, height, round=.6):
    r = min(round, width / 2, height / 2)
    if r <= 0: return f'M{x},{y}h{width}v{height}h{-width}Z'
    a, b = width - 2 * r, height - 2 * r
    return (f'M{x + r},{y}h{a}a{r},{r} 0 0 1 {r},{r}v{b}a{r},{r} 0 0 1 {-r},{r}'
            f'h{-a}a{r},{r} 0 0 1 {-r},{-r}v{-b}a{r},{r} 0 0 1 {r},{-r}Z')


def circle(x, y, r, ry=None):
    ry = ry or r
    return f'M{x - r},{y}a{r},{ry} 0 0 1 {2 * r},0a{r},{ry} 0 0 1 {-2 * r},0Z'


def hole(x, y, r):
    """A circle that is missing in the path it is added to."""
    return f'M{x - r},{y}a{r},{r} 0 0 0 {2 * r},0a{r},{r} 0 0 0 {-2 * r},0Z'


def poly(*points):
    return 'M' + 'L'.join(f'{x},{y}' for x, y in points) + 'Z'


def star(points, outer, inner, turn=0.0):
    """Around 0,0, one point up."""
    return poly(*((round((inner if i % 2 else outer) * math.sin(math.pi * i / points + turn), 2),
                   round(-(inner if i % 2 else outer) * math.cos(math.pi * i / points + turn), 2)) for i in range(2 * points)))


def smooth(*points, closed=True):
    """A soft curve through the points: leaves, sacks, beasts."""
    n = len(points)
    near = (lambda i: points[i % n]) if closed else (lambda i: points[max(0, min(n - 1, i))])
    path = f'M{points[0][0]},{points[0][1]}'
    for i in range(n if closed else n - 1):
        a, b, c, d = (near(i + k) for k in (-1, 0, 1, 2))
        path += (f'C{b[0] + (c[0] - a[0]) / 6},{b[1] + (c[1] - a[1]) / 6} '
                 f'{c[0] - (d[0] - b[0]) / 6},{c[1] - (d[1] - b[1]) / 6} {c[0]},{c[1]}')
    return path + ('Z' if closed else '')


def _arc(x0, y0, rx, ry, turn, large, sweep, x1, y1):
    """An elliptic arc as cubic curves."""
    if not rx or not ry: return [[(x1, y1)] * 3]
    phi = math.radians(turn)
    cos, sin = math.cos(phi), math.sin(phi)
    u, v = ((x0 - x1) * cos + (y0 - y1) * sin) / 2, (-(x0 - x1) * sin + (y0 - y1) * cos) / 2
    grow = math.sqrt(max(1, u * u / (rx * rx) + v * v / (ry * ry)))
    rx, ry = rx * grow, ry * grow
    part = (rx * v) ** 2 + (ry * u) ** 2
    k = math.sqrt(max(0, (rx * ry) ** 2 / part - 1)) * (-1 if large == sweep else 1) if part else 0
    cu, cv = k * rx * v / ry, -k * ry * u / rx
    start, end = math.atan2((v - cv) / ry, (u - cu) / rx), math.atan2((-v - cv) / ry, (-u - cu) / rx)
    if sweep and end <= start: end += 2 * math.pi
    if not sweep and end >= start: end -= 2 * math.pi
    pieces = max(1, math.ceil(abs(end - start) / (math.pi / 2) - 1e-6))
    step = (end - start) / pieces
    handle = 4 / 3 * math.tan(step / 4)
    cx, cy = (x0 + x1) / 2 + cu * cos - cv * sin, (y0 + y1) / 2 + cu * sin + cv * cos
    place = lambda a, b: (cx + rx * a * cos - ry * b * sin, cy + rx * a * sin + ry * b * cos)
    curves = []
    for i in range(pieces):
        a, b = start + i * step, start + (i + 1) * step
        curves.append([place(math.cos(a) - handle * math.sin(a), math.sin(a) + handle * math.cos(a)),
                       place(math.cos(b) + handle * math.sin(b), math.sin(b) - handle * math.cos(b)),
                       place(math.cos(b), math.sin(b))])
    return curves


def segments(path):
    """The path as M, L, Q, C and Z with absolute points."""
    result, x, y, first, control = [], 0, 0, (0, 0), None
    sizes = dict(M=2, L=2, H=1, V=1, Q=4, T=2, C=6, S=4, A=7, Z=0)
    for letter, text in re.findall(r'([A-DF-Za-df-z])([^A-DF-Za-df-z]*)', path):
        command, n = letter.upper(), [float(v) for v in re.findall(r'-?\d*\.?\d+(?:e-?\d+)?', text)]
        if command == 'Z':
            result.append(('Z', []))
            x, y = first
            continue
        for i in range(0, len(n), sizes[command]):
            v = n[i:i + sizes[command]]
            dx, dy = (x, y) if letter.islower() else (0, 0)
            if command == 'H': points = [(v[0] + dx, y)]
            elif command == 'V': points = [(x, v[0] + dy)]
            elif command == 'A': points = [(v[5] + dx, v[6] + dy)]
            else: points = [(v[j] + dx, v[j + 1] + dy) for j in range(0, len(v), 2)]
            if command in 'TS': points.insert(0, (2 * x - control[0], 2 * y - control[1]) if control else (x, y))
            if command == 'A':
                result += [('C', curve) for curve in _arc(x, y, *v[:5], *points[0])]
            else:
                kind = 'M' if command == 'M' and i == 0 else dict(T='Q', S='C', Q='Q', C='C').get(command, 'L')
                result.append((kind, points))
            control = points[-2] if command in 'QTCS' else None
            x, y = points[-1]
            if command == 'M' and i == 0: first = (x, y)
    return result


def written(parts):
    return ''.join(kind + ' '.join(f'{number(x)},{number(y)}' for x, y in points) for kind, points in parts)


def bounds(path):
    points = [p for _, part in segments(path) for p in part]
    return min(p[0] for p in points), min(p[1] for p in points), max(p[0] for p in points), max(p[1] for p in points)


def ribbon(path, width):
    """The outline of a line with a width."""
    result, line = '', []

    def close():
        if len(line) < 2: return ''
        sides = [], []
        for i, (x, y) in enumerate(line):
            (x0, y0), (x1, y1) = line[max(0, i - 1)], line[min(len(line) - 1, i + 1)]
            far = math.hypot(x1 - x0, y1 - y0) or 1
            dx, dy = -(y1 - y0) / far * width / 2, (x1 - x0) / far * width / 2
            sides[0].append((number(x + dx), number(y + dy)))
            sides[1].append((number(x - dx), number(y - dy)))
        return poly(*sides[0], *reversed(sides[1]))

    for kind, points in segments(path):
        if kind in 'MZ':
            result += close()
            line = points[:] or line[:1]
        elif kind == 'L':
            line.append(points[0])
        else:
            x, y = line[-1]
            a, b, c = (points if kind == 'C' else
                       [(x + (points[0][0] - x) * 2 / 3, y + (points[0][1] - y) * 2 / 3),
                        (points[1][0] + (points[0][0] - points[1][0]) * 2 / 3, points[1][1] + (points[0][1] - points[1][1]) * 2 / 3),
                        points[1]])
            for i in range(1, 11):
                t, u = i / 10, 1 - i / 10
                line.append(tuple(u ** 3 * p + 3 * u * u * t * q + 3 * u * t * t * r + t ** 3 * s
                                  for p, q, r, s in zip((x, y), a, b, c)))
    return result + close()


# ---------------------------------------------------------------------------------------------------- the pen

class Pen:
    """What the next piece needs to know: the layer it lands on, where that is, and the lamp that lights it."""
    layer, light = None, None           # where card lands, and where light lands
    lamp = (0, 0, LIGHT['lamp'][1], 1, 60)   # x, y, colour, strength, reach
    matrix = (1, 0, 0, 1, 0, 0)
    ids = 0


def begin(light=None):
    """A new picture, whose light lands on the layer that is given."""
    Pen.ids, Pen.light, Pen.matrix = 0, light, (1, 0, 0, 1, 0, 0)


def document(x, y, width, height, body):
    """The file of a picture that shows this rectangle."""
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{x} {y} {width} {height}" width="{width}" height="{height}">\n'
            f'{body}</svg>\n')


class Layer:
    """Pieces on top of each other. `with layer:` draws on it. It remembers the outlines of its card, which throw shadows,
    and how much light its paint swallows. What shines on it goes to its own light, or else to that of the picture."""

    def __init__(self, light=None):
        self.pieces, self.outlines, self.paint, self.light, self._before = [], [], [], light, []

    def __enter__(self):
        self._before.append((Pen.layer, Pen.light))
        Pen.layer, Pen.light = self, self.light or Pen.light
        return self

    def __exit__(self, *_):
        Pen.layer, Pen.light = self._before.pop()

    def svg(self):
        return ''.join(self.pieces)


def add(svg):
    Pen.layer.pieces.append(svg)


def new_id():
    Pen.ids += 1
    return f'k{Pen.ids}'


@contextmanager
def at(x, y, scale=1, turn=0, flip=False):
    """Draws the pieces inside at another place: `with at(12, 40, turn=15): ...`. The lamp stays where it is."""
    before, angle = Pen.matrix, math.radians(turn)
    cos, sin, side = math.cos(angle) * scale, math.sin(angle) * scale, -1 if flip else 1
    a, b, c, d, e, f = before
    Pen.matrix = (a * cos * side + c * sin * side, b * cos * side + d * sin * side, -a * sin + c * cos, -b * sin + d * cos,
                  a * x + c * y + e, b * x + d * y + f)
    yield
    Pen.matrix = before


def spot(x, y):
    """Where a point of the current place lies in the picture."""
    a, b, c, d, e, f = Pen.matrix
    return a * x + c * y + e, b * x + d * y + f


def size():
    """How large the current place draws."""
    a, b, c, d, _, _ = Pen.matrix
    return math.sqrt(abs(a * d - b * c))


def placed(path):
    """The path in the picture's own measure."""
    return written([(kind, [spot(*p) for p in points]) for kind, points in segments(path)])


def _clockwise(d):
    """The same path, drawn clockwise: many of them in one fill leave no holes where they overlap."""
    parts, corners = segments(d), [p for _, points in segments(d) for p in points]
    if sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(corners, corners[1:] + corners[:1])) >= 0: return d
    result = []
    for start in [i for i, (kind, _) in enumerate(parts) if kind == 'M'][::-1]:
        end = next((i for i in range(start + 1, len(parts)) if parts[i][0] == 'M'), len(parts))
        curves = [part for part in parts[start + 1:end] if part[0] != 'Z']
        ends = [parts[start][1][-1]] + [points[-1] for _, points in curves]
        result.append(('M', [ends[-1]]))
        for (kind, points), back in zip(curves[::-1], ends[-2::-1]): result.append((kind, points[-2::-1] + [back]))
        result.append(('Z', []))
    return written(result)


def lamp(x, y, light='lamp', strength=1, reach=60):
    """The lamp that the next pieces look at."""
    Pen.lamp = (x, y, LIGHT[light][1], strength, reach)


@contextmanager
def inside(path):
    """Shows the pieces inside only where they lie within the path: hoops of a barrel, stripes of a blanket."""
    both = Pen.layer.pieces, Pen.layer.paint
    for pieces in both:
        clip = new_id()
        pieces.append(f'<clipPath id="{clip}"><path d="{placed(path)}"/></clipPath><g clip-path="url(#{clip})">')
    yield
    for pieces in both: pieces.append('</g>')


# ---------------------------------------------------------------------------------------------------- pieces

def _toward_lamp(path):
    """Direction to the lamp, and how much of its light arrives."""
    x0, y0, x1, y1 = bounds(path)
    x, y, _, strength, reach = Pen.lamp
    dx, dy = x - (x0 + x1) / 2, y - (y0 + y1) / 2
    far = math.hypot(dx, dy) or 1
    return dx / far, dy / far, strength * max(.12, min(1, 1.3 - far / reach))


def solid(path):
    """What the path holds is a thing: it throws a shadow, and the lamp lights the wall behind it more than itself. Pieces that
    are cut, and pipes, know this by themselves."""
    Pen.layer.outlines.append(_clockwise(placed(path)))


def cut(path, material, shade=None, edge=.42, shine=.62):
    """A piece of card in three tones: its colour, a shade away from the lamp, a thin lit edge towards it."""
    colour, dark = material
    d = placed(path)
    solid(path)
    Pen.layer.paint.append(f'<path d="{d}" fill-opacity=".35"/>')
    x0, y0, x1, y1 = bounds(d)
    small = min(x1 - x0, y1 - y0)
    shade = min(max((shade or .75) * size(), small * .11), small * .3, 3.2)
    edge = min(edge, small * .2)
    dx, dy, arrives = _toward_lamp(d)
    clip = new_id()
    move = lambda k: f'translate({number(dx * k)} {number(dy * k)})'
    around = f'M{number(x0 - 1)},{number(y0 - 1)}H{number(x1 + 1)}V{number(y1 + 1)}H{number(x0 - 1)}Z'
    add(f'<clipPath id="{clip}"><path d="{d}"/></clipPath><path d="{d}" fill="{dark}"/><g clip-path="url(#{clip})">'
        f'<path d="{d}" fill="{colour}" transform="{move(shade)}"/>'
        f'<path d="{around}{d}" fill="{mix(colour, Pen.lamp[2], shine * arrives)}" fill-rule="evenodd" transform="{move(-edge)}"/></g>')


def flat(path, colour, opacity=1):
    """One even tone: what lies far away, or on another piece."""
    _paint(f'd="{placed(path)}"', 'fill', colour, opacity)


def line(path, colour, width=.4, opacity=1, dash=None):
    _paint(f'd="{placed(path)}" fill="none" stroke-width="{number(width * size())}" stroke-linecap="round" stroke-linejoin="round"' +
           (f' stroke-dasharray="{dash}"' if dash else ''), 'stroke', colour, opacity)


def _paint(shape, kind, colour, opacity):
    tone = lambda value, k: f'{kind}="{value}"' + (f' {kind}-opacity="{number(k)}"' if k != 1 else '')
    add(f'<path {shape} {tone(colour, opacity)}/>')
    if colour[0] == '#':
        brightness = sum(int(colour[i:i + 2], 16) for i in (1, 3, 5)) / 765
        Pen.layer.paint.append(f'<path {shape} {tone(BLACK, opacity * max(0, .95 - brightness))}/>')


def pipe(path, material, width=1.6):
    """A pipe, a rod, a rope, a leg: three tones along its length."""
    colour, dark = material
    solid(ribbon(path, width * .95))
    dx, dy, arrives = _toward_lamp(placed(path))
    line(path, dark, width)
    with _moved(dx * width * .16, dy * width * .16): line(path, colour, width * .64)
    with _moved(dx * width * .38, dy * width * .38): line(path, mix(colour, Pen.lamp[2], .55 * arrives), width * .16)


@contextmanager
def _moved(dx, dy):
    before = Pen.matrix
    Pen.matrix = (*before[:4], before[4] + dx * size(), before[5] + dy * size())
    yield
    Pen.matrix = before


# ---------------------------------------------------------------------------------------------------- light

def gradient(x, y, r, stops, flat=1):
    """A round gradient. Its stops are (place, colour, opacity); `flat` below 1 makes it lower than wide."""
    name = new_id()
    squash = f' gradientTransform="translate(0 {number(y * (1 - flat))}) scale(1 {flat})"' if flat != 1 else ''
    add(f'<radialGradient id="{name}" gradientUnits="userSpaceOnUse" cx="{number(x)}" cy="{number(y)}" r="{number(r)}"{squash}>' +
        ''.join(f'<stop offset="{o}" stop-color="{c}" stop-opacity="{number(a)}"/>' for o, c, a in stops) + '</radialGradient>')
    return f'url(#{name})'


def glow(path, colour, opacity=1):
    """Something that shines by itself: glass of a lamp, fire, a lit dial. Goes out with the light of the room."""
    with Pen.light: flat(path, colour, opacity)


def halo(x, y, r, light='lamp', strength=.5):
    """Light in the air around something that shines."""
    core, near, far, _ = LIGHT[light]
    x, y, r = *spot(x, y), r * size()
    with Pen.light:
        fill = gradient(x, y, r, [(0, core, strength), (.18, near, strength * .5), (.5, far, strength * .18), (1, far, 0)])
        add(f'<circle cx="{number(x)}" cy="{number(y)}" r="{number(r)}" fill="{fill}"/>')
