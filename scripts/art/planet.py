"""A planet is a wheel of card with a radius of 100 about 0,0, and whoever lives there stands on its edge. From afar it is closed;
from near it opens like a ship, and one sees what it is made of. Down is towards the middle, inside as well.

The file has the groups `back` (what stands on the edge), `interior` (the open wheel), `exterior` (the closed one), and their light,
which is added: `warmth`, `warmth-interior` and `warmth-exterior`. Its night, its clouds and its ring are pictures of their own, as
they do not turn with it."""
import random
import re
from contextlib import contextmanager

import figure
import kit
from props import *
from room import ADDED, group, shadow
from world import camel, designs, drawings

SAND, TURF, SEA = ('#A88A72', '#5E4A52'), ('#5F8A58', '#33524A'), ('#2F6E84', '#173A54')
BRICK, ROOF, TILES, PLASTER, SLATE = ('#9A5348', '#55303A'), ('#3E5384', '#202C50'), ('#8A4634', '#45242C'), ('#C2AE96', '#776A72'), ('#56648A',
    '#2C3760')
PAPER_SIDE = 160     # from the middle to the edge of the paper


def planet(draw):
    """Says that a function draws the planet of its name: `soup_bowl` draws PlanetSoupBowl."""
    name = 'Planet' + camel(draw)
    drawings[name] = lambda: Planet(draw, name).svg()
    return draw


class Outside(Layer):
    """Lit by the star."""

    def __enter__(self):
        lamp(-260, -110, 'lamp', 1.15, 620)
        return super().__enter__()


class Planet:
    def __init__(self, draw, name):
        self.edge, self.inside, self.side = Outside(Layer()), Layer(Layer(dims=.6)), Outside(Layer())
        self.dice = random.Random(name)
        begin()
        draw(self)

    def svg(self):
        with Layer() as back: shadow(self.edge.outlines, 0, 1.4, 5, .4)
        back.pieces += self.edge.pieces
        return on_paper(group('back', back) + group('interior', self.inside, hidden=True) + group('warmth-interior', self.inside.light, hidden=True) +
            group('exterior', self.side) + group('warmth-exterior', self.side.light) + group('warmth', self.edge.light))


def on_paper(groups):
    """Light shines beyond the edge of the paper, where groups that are mixed with others would be cut off."""
    return document(-PAPER_SIDE, -PAPER_SIDE, 2 * PAPER_SIDE, 2 * PAPER_SIDE, groups.replace(ADDED, ''))


@contextmanager
def inside(path):
    """What shines ends at the path too."""
    with kit.inside(path):
        with Pen.light:
            light = kit.inside(path)
            light.__enter__()
        yield
        light.__exit__(None, None, None)


# ---------------------------------------------------------------------------------------------------- round things

def spot_at(degrees, r):
    """The point so many degrees from the top."""
    a = math.radians(degrees)
    return round(r * math.sin(a), 2), round(-r * math.cos(a), 2)


@contextmanager
def on(degrees, r=100, scale=1.0, flip=False):
    """Stands on the planet, or on a floor inside it. What stands outside is lit from its own sky."""
    before = Pen.lamp
    with at(*spot_at(degrees, r), scale, degrees), at(0, 0, flip=flip):
        if r > 95: lamp(*spot(-60, -130), 'lamp', 1, 260)
        yield
    Pen.lamp = before


def ring(r, swing=0.0, waves=12, phase=0.0):
    """A round edge that was cut by hand."""
    points = []
    for i in range(72):
        a = 2 * math.pi * i / 72
        points.append(spot_at(i * 5, r + swing * (math.sin(waves * a + phase) + .5 * math.sin((waves // 2 + 1) * a + phase * 2))))
    return smooth(*points)


def arc(start, end, low, high, bumps=0.0):
    """A piece of ground between two angles."""
    n, top = max(4, int(abs(end - start) / 5)), []
    for i in range(n + 1):
        t = i / n
        r = low + (high - low) * min(1, 3.2 * min(t, 1 - t) + .02) + bumps * math.sin(i * 2.1) * (0 < i < n)
        top.append(spot_at(start + (end - start) * t, r))
    (x0, y0), (x1, y1) = spot_at(start, low * .9), spot_at(end, low * .9)
    return smooth(*top, closed=False) + f'L{x1},{y1}L{x0},{y0}Z'


def slice_(start, end, low, high):
    """Between two angles and two circles: a plank of a round floor, a shelf, a piece of a wall."""
    (a, b), (c, d), (e, f), (g, h) = spot_at(start, low), spot_at(start, high), spot_at(end, high), spot_at(end, low)
    large = int(abs(end - start) > 180)
    return f'M{a},{b}L{c},{d}A{high},{high} 0 {large} 1 {e},{f}L{g},{h}A{low},{low} 0 {large} 0 {a},{b}Z'


def curve(start, end, r):
    """A line along a circle."""
    (a, b), (c, d) = spot_at(start, r), spot_at(end, r)
    return f'M{a},{b}A{r},{r} 0 {int(abs(end - start) > 180)} 1 {c},{d}'


def ball(colour, shade, swing=.5, waves=24):
    """The closed side, as a plain sheet. Gives its path, to draw within."""
    path = ring(100, swing, waves)
    cut(path, (colour, shade), 4, .7)
    return path


def opening(r, colour, swing=.7, waves=14, phase=0.0, depth=2.6, rim=None, rule=.7):
    """A hole in the sheets above, and the sheet that one sees through it."""
    path = ring(r, swing, waves, phase)
    flat(path, '#04060C')
    with inside(path):
        flat(path, mix(colour, '#04060C', .55))
        for k, t in ((.35, .38), (.6, .22), (1, 0)):
            with at(0, depth * k): flat(path, mix(colour, '#04060C', t))
    if rim: line(path, rim, rule)
    return path


def floor(r, material=OAK, planks=30, width=2.6):
    """Boards that lie around the middle."""
    tones = [mix(material[0], material[1], t) for t in (.15, .42, .68)]
    flat(ring(r), material[1])
    for i in range(planks): flat(slice_(360 * i / planks + .6, 360 * (i + 1) / planks - .6, r - width, r - .3), tones[i * 7 % 3])


def pool(r, light='lamp', strength=1.0):
    """Lamp light on the wall around 0,0, where the lamp itself is not seen."""
    _, near, far, dusk = LIGHT[light]
    x, y = spot(0, 0)
    with Pen.light:
        fill = gradient(x, y, r * size(), [(0, near, .5 * strength), (.3, far, .4 * strength), (.65, far, .2 * strength), (1, dusk, 0)])
        add(f'<circle cx="{number(x)}" cy="{number(y)}" r="{number(r * size())}" fill="{fill}"/>')


def minerals(r, count, dice, start=0, size=1.0):
    """As much of it as a drone finds."""
    for i in range(count):
        with on(start + i * 360 / count + dice.uniform(-8, 8), r + dice.uniform(-2.4, 2.4), size * dice.uniform(.65, 1.2)):
            crystal(4.4, 8, ORE, dice.uniform(-18, 18))


def gases(r, count, dice, start=0, size=1.0):
    """Bubbles of it in the ground."""
    for i in range(count):
        with on(start + i * 360 / count + dice.uniform(-8, 8), r + dice.uniform(-2, 2), size * dice.uniform(.6, 1.2)):
            flat(circle(0, 0, 4.2, 3.4), '#2C2748')
            flat(circle(0, .3, 3.4, 2.6), '#6A62B4')
            glow(circle(0, .3, 3.4, 2.6), '#8E86E0', .55)
            flat(circle(-1.1, -.6, .8), '#D9D0FB')


# ---------------------------------------------------------------------------------------------------- people

HUMAN = 'ButtonNose CalmEyes EasySmile CanvasTrousers DeckBoots Oilskin'


def somebody(sets='', height=15.0, flip=False, turn=0):
    """Stands on 0,0 and wears these sets of the figures; what is not named, they find in the wardrobe. Numbers are traits that
    colour: skin from 171, hair from 191."""
    traits = {figure.asset_names[trait['AtlasAssetId']] if trait.get('AtlasAssetId') else str(trait['Id']): trait for trait in designs('CharacterTraitDesigns')}
    kind = lambda trait: trait.get('CharacterTraitType', 'Headdress')
    worn = [traits[name] for name in sets.split()]
    animal = any(name.endswith(('Body', 'Legs')) for name in sets.split())
    if not animal: worn = [traits[name] for name in HUMAN.split() if kind(traits[name]) not in map(kind, worn)] + worn
    before = Pen.ids, Pen.light, Pen.matrix, Pen.layer, Pen.lamp
    svg = figure.person(worn)
    Pen.ids, Pen.light, Pen.matrix, Pen.layer, Pen.lamp = before
    mark = new_id()
    ids = '|'.join(map(re.escape, sorted(set(re.findall(r'\bid="([^"]+)"', svg)), key=len, reverse=True)))
    svg = re.sub(rf'(\bid="|#)({ids})(?=["\)])', rf'\g<1>{mark}\2', re.sub(r'^<svg [^>]*>|</svg>\s*$', '', svg.strip()))
    with at(0, 0, height / 19, turn), at(0, 0, flip=flip):
        a, b, c, d, e, f = Pen.matrix
        add(f'<g transform="matrix({a:.4f} {b:.4f} {c:.4f} {d:.4f} {e:.3f} {f:.3f})">{svg}</g>')
        if Pen.light.dims: glow(smooth((-2.4, 0), (-2.8, -9), (-3.4, -14), (-2, -18.6), (2.4, -19), (4.4, -15), (2.4, -10), (2.6, 0)), BLACK,
                Pen.light.dims)


ROBOT, OTTER, CRAB, CAT = 'KettleHead BoilerBody TinLegs', 'OtterHead OtterBody OtterLegs', 'CrabHead CrabBody CrabLegs', 'CatHead CatBody CatLegs'
ZELVARI, GRAY = 'ReedHead ReedBody ReedMantle ReedSkirt RoundEyes 178', 'MoonHead MoonBody MoonLegs GrayRobe LongHem SleepyEyes 180'
COOK = 'CookHat CookApron PotatoNose GreatMoustache'


def diver(flip=False):
    """With boots of lead, and a newspaper."""
    with at(0, 0, flip=flip):
        for x in (-2.2, 1.6): cut(box(x - 1, -2.4, 4.4, 2.6, .8), IRON, .4, .3)
        cut('M-4,-2Q-5,-9 0,-10.4Q5,-9 4.4,-2Z', ('#C9A070', '#7C5040'), .8, .35)
        cut(circle(0, -13, 4.4), BRASS, .9, .5)
        flat(circle(1.4, -13, 2.6), '#24405A')
        glow(circle(1.4, -13, 2.4), '#A9DDE6', .5)
        for side in (-1, 1): cut(f'M6,-8.6L{6 + side * 4.4},-10.4V-5L6,-3.4Z', PAGE, .4, .3)
        for y in (-8.6, -7.2): line(f'M3,{y}l2,.8M7,{y + .8}l2,-.8', '#8F8698', .4)


HATS = RED, NAVY, ('#D9A441', '#8A5B36'), TEAL, PLUM, LINEN, GREEN, BLUE


def hat(kind, material, burnt=False):
    """Lies on 0,0, 8 wide."""
    band = mix(material[1], '#F4EBDA', .25)
    if kind == 0:           # for weddings
        cut(box(-2.2, -5.6, 4.4, 5.6, .4), material, .6, .3)
        flat(box(-2.2, -1.7, 4.4, 1, 0), band)
        cut(box(-4, -.8, 8, 1, .5), material, .3, .3)
    elif kind == 1:         # for the office
        cut('M-3,-.4Q-3.2,-4.6 0,-4.6Q3.2,-4.6 3,-.4Z', material, .6, .3)
        flat(box(-3, -1.6, 6, .9, 0), band)
        cut(box(-4.4, -.8, 8.8, 1, .5), material, .3, .3)
    elif kind == 2:         # for rain
        cut('M-5,.6Q-3,-1 -2.8,-2.4Q-2.4,-4.8 0,-4.8Q2.6,-4.8 2.8,-2Q3.2,-.6 4,-.2Q0,-1 -5,.6Z', material, .6, .3)
    else:                   # for grandmothers
        cut('M-3.2,0Q-3.4,-4.4 0,-4.6Q3.4,-4.4 3.2,0Z', material, .6, .3)
        cut(box(-3.5, -1.3, 7, 1.6, .7), (band, material[1]), .3, .3)
        cut(circle(0, -5, 1.1), PAGE, .3, .2)
    if burnt:
        flat(circle(.7, -2.8, 1.3, 1.1), '#1A1024')
        line(circle(.7, -2.8, 1.3, 1.1), '#F58C3B', .4)
        with at(.7, -4): steam(5)


# ---------------------------------------------------------------------------------------------------- what stands there

def pane(x, y, width=1.6, height=2.2, burns=True):
    """A window with its middle at x."""
    path = box(x - width / 2, y, width, height, .3)
    flat(path, '#2A2238')
    if burns: glow(path, '#FBC765')


def house(width, height, wall=PLASTER, roof=ROOF, windows=2, chimney=True):
    if chimney: cut(box(width * .14, -height - width * .46, 1.7, 4, .2), BRICK, .4, .2)
    cut(box(-width / 2, -height, width, height + 1.5, .2), wall, 1, .35)
    cut(poly((-width / 2 - 1, -height), (0, -height - width * .52), (width / 2 + 1, -height)), roof, .9, .35)
    for i in range(windows):
        for row in range(max(1, int(height / 4.4))):
            pane((i + .5) * width / windows - width / 2, -height + 1.5 + row * 4.2, burns=(i * 3 + row * 5 + int(width * 10)) % 4 > 0)


def tree(height, colour=TURF):
    line(f'M0,1V{-height * .5}', WOOD[1], 1)
    cut(smooth((-height * .3, -height * .4), (-height * .34, -height * .72), (0, -height), (height * .34, -height * .7),
        (height * .28, -height * .38)),
        colour, .9, .35)


def crane(height=20, load=RED):
    for x in (-2.4, 2.4): pipe(f'M{x * 1.5},1L{x * .6},{-height}', STEEL, 1)
    for y in range(4, int(height), 5): line(f'M-2.8,{-y}L2.4,{-y - 4}', STEEL[0], .5)
    pipe(f'M-6,{-height + 1}L15,{-height - 6}', STEEL, 1.2)
    line(f'M14,{-height - 5.6}V{-height + 6}', FOG, .35)
    cut(box(11.4, -height + 6, 5.2, 4.2, .3), load, .6, .3)


def lighthouse(height=22, stripes='#B5514A'):
    body = f'M-3,1L-1.9,{-height}H1.9L3,1Z'
    cut(body, ('#C9BBAA', '#6E6A86'), 1.3, .35)
    with inside(body):
        for k in (.2, .62): flat(box(-4, -height * (k + .2), 8, height * .2, 0), stripes)
    cut(box(-2.9, -height - 1, 5.8, 1.4, .3), IRON, .3, .2)
    flat(box(-1.8, -height - 4.8, 3.6, 4, .5), '#26304C')
    halo(0, -height - 3, 16, 'lamp', .9)
    glow(box(-1.8, -height - 4.8, 3.6, 4, .5), '#FFEFC4')
    cut(f'M-2.8,{-height - 4.6}L0,{-height - 7.6}L2.8,{-height - 4.6}Z', RED, .4, .3)


def boat(length=12, sail=RED):
    w = length / 2
    line(f'M0,-2V{-length * .95}', WOOD[1], .6)
    cut(f'M.6,{-length * .92}Q{w * .9},{-length * .5} {w * .8},-3L.6,-2.6Z', sail, .6, .3)
    cut(f'M{-w},-2.4H{w}L{w * .66},1H{-w * .7}Z', OAK, .6, .35)
    halo(-w * .7, -4, 6, 'lamp', .8)
    glow(circle(-w * .7, -4, .7), '#FFEFC4')


def jetty(start, end, r=100):
    """Boards on posts, along the edge."""
    for k in range(start + 1, end, 3):
        with on(k, r): pipe('M0,2V-2.6', WOOD, .9)
    cut(slice_(start, end, r + 2.2, r + 3.6), OAK, .4, .4)


def lantern(x, y, light='lamp', scale=1.0, cord=0.0, reach=24):
    """Hangs at x,y inside a planet."""
    with at(x, y, scale):
        if cord: line(f'M0,{-cord - 2}V-2', '#1A1426', .5)
        halo(0, 0, reach, light, .7)
        cut('M-1.9,-.4L0,-2.6L1.9,-.4Z', IRON, .3, .2)
        flat('M-1.7,-.4H1.7L1.2,3H-1.2Z', '#26304C')
        glow('M-1.7,-.4H1.7L1.2,3H-1.2Z', LIGHT[light][0])


@contextmanager
def cave(start, end, low, high, wall='#4A2F40', rim='#8A5E4A', light='lamp', strength=.75):
    """A room in the ground, with its floor towards the middle. What is drawn inside stays inside; 0,0 is the middle of its floor."""
    path, middle = slice_(start, end, low, high), (start + end) / 2
    with at(0, 0): flat(path, '#04060C')
    with inside(path):
        flat(path, mix(wall, '#04060C', .5))
        flat(slice_(start + 1.6, end - 1.2, low, high - 2.2), wall)
        with on(middle, low + (high - low) * .62): pool((high - low) * 1.1, light, strength)
        with on(middle, low): yield
    line(path, rim, .8)
