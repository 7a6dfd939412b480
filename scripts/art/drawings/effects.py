"""What flies about: flames, smoke, sparks. Each group of a file is one of the shapes that a thing comes in; the templates in
content/templates/Effects say how many there are, where they fly and how they are tinted. They are cut from a few papers and have
no soft edge: light in the air is the engine's."""
from room import group
from picture import *


def shapes(name, width, height, count, lit_from=(-6, -10)):
    """Says that a function draws the shapes of its name around 0,0, `draw(0)` to `draw(count - 1)`. They stand side by side."""

    def remember(draw):
        def make():
            begin(Layer())
            lamp(*lit_from, 'lamp', 1, 60)
            groups = ''
            for i in range(count):
                card = Layer()
                with card, at(i * width, 0): draw(i)
                groups += group(f'shape{i + 1}', card)
            return document(-width / 2, -height / 2, width * count, height, groups)

        drawings[f'effects/{name}'] = make
        return draw

    return remember


def tongue(width, height, lean):
    """A flame that stands on 0,8."""
    w, h, s, b = width, height, lean, 8
    return (f'M{-w},{b}C{-w * 1.15},{b - h * .3} {-w * .2 + s},{b - h * .45} {-w * .25 + s * 1.2},{b - h}'
            f'C{w * .35 + s},{b - h * .78} {w * .3 + s * .4},{b - h * .6} {w * .62},{b - h * .55}'
            f'C{w * 1.2},{b - h * .3} {w},{b - h * .1} {w},{b}Q0,{b + w * .5} {-w},{b}Z')


@shapes('flame', 12, 18, 4)
def flame(i):
    """Four papers, the brightest one in the middle."""
    width, height, lean = [(4.4, 15, -1), (3.6, 16, 1.2), (5, 13, .6), (3.2, 12, -1.4)][i]
    for colour, high, wide in (('#B23A3C', 1, 1), ('#EC6A3C', .8, .8), ('#F9A53A', .58, .58), ('#FFE9B0', .34, .36)):
        flat(tongue(width * wide, height * high, lean * high), colour)


HEAPS = [((-2, 1, 4), (2.4, -1, 3.6), (0, -2.4, 3.4)), ((0, 0, 5), (3, 2, 2.6)), ((-2.4, -1, 3.4), (1.4, .6, 4.4)),
         ((0, .6, 4.2), (-2.8, 1.6, 2.6), (2, -2.2, 3))]


@shapes('puff', 14, 14, 4)
def puff(i):
    """Smoke, steam and dust, by their tint: a heap of round cards, each lit from below where the fire is."""
    for x, y, r in HEAPS[i]:
        flat(circle(x, y, r), '#B9B2C4')
        with inside(circle(x, y, r)):
            flat(circle(x + r * .1, y - r * .16, r * 1.02), '#E4DEEA')
            flat(circle(x - r * .06, y + r * .1, r * .9), '#CFC8D8')


@shapes('smoke', 14, 14, 4)
def smoke(i):
    """Over a fire: dark, with the glow on its belly."""
    flat(''.join(circle(x, y, r) for x, y, r in HEAPS[i]), '#D9703A')
    flat(''.join(circle(x - .2, y - 1, r * .94) for x, y, r in HEAPS[i]), '#7A3F3C')
    flat(''.join(circle(x - .3, y - 1.9, r * .86) for x, y, r in HEAPS[i]), '#32222F')


@shapes('spark', 6, 6, 3)
def spark(i):
    flat(star(4, 2.8, .8, i * .3), ['#FFD27A', '#F58C3B', '#FFE9B0'][i])
    flat(star(4, 1.4, .5, i * .3), '#FFF8E0')


@shapes('star', 8, 8, 2)
def twinkle(i):
    """White, for every tint."""
    flat(star(4, 3.8, .7 + i * .3), '#FFFFFF')


@shapes('burst', 40, 40, 3)
def burst(i):
    turn = i * .21
    flat(star(9 + i, 19, 10, turn), '#EC6A3C')
    flat(star(8 + i, 13.5, 7, turn + .3), '#FFD27A')
    flat(star(7 + i, 7.6, 3.8, turn + .1), '#FFF8E0')


@shapes('shard', 8, 8, 6)
def shard(i):
    """What is left of a wall."""
    path = [poly((-3, -2), (2, -3), (3, 1), (-1, 2.6)), poly((-3.4, -.8), (3.2, -1.4), (3, .6), (-3, 1)), poly((-2, 2), (0, -3), (2.4, 2.2)),
            poly((-3, -1), (-.6, -2), (.4, -.4), (3, -1), (2.6, 1.4), (-2.4, 1.6)), box(-3.4, -.6, 6.8, 1.2, .3), circle(0, 0, 1.6)][i]
    cut(path, [OAK, WOOD, STEEL, (RAIL, HULL), COPPER, BRASS][i], .6, .35)


@shapes('drop', 7, 5, 3)
def drop(i):
    """It flies to the right."""
    r = [1.9, 1.5, 1.1][i]
    with at(-.4, 0, turn=-90):
        flat(f'M0,{-r * 1.8}C{r * .5},{-r * .8} {r},{-r * .2} {r},{r * .5}A{r},{r} 0 0 1 {-r},{r * .5}C{-r},{-r * .2} {-r * .5},{-r * .8} 0,{-r * 1.8}Z',
             ['#56C7B2', '#9CE6CF', '#DFFBF2'][i])
        line(f'M{r * .5},{-r * .2}v{r * .7}', '#DFFBF2', .4)


@shapes('ring', 22, 8, 1)
def ring(i):
    """Somebody stands in it."""
    line(circle(0, 0, 10, 3), '#FFFFFF', 1)


@shapes('trace', 50, 10, 1)
def trace(i):
    """Behind something that flies to the right, in its colour."""
    for width, strength in (4.6, .45), (2.2, .8): flat(f'M-24,0L24,{-width}Q26,0 24,{width}Z', '#FFFFFF', strength)


@shapes('hoop', 22, 22, 1)
def hoop(i):
    """Something arrived."""
    line(circle(0, 0, 10), '#FFFFFF', .8)


@shapes('flake', 10, 10, 3)
def flake(i):
    """Snow, folded and cut with scissors."""
    for k in range(6):
        with at(0, 0, turn=60 * k):
            line('M0,0V-4.4', '#EAF7FB', .7)
            for y, out in [((-2.2, 1.3), (-3.4, .9)), ((-3, 1.4),), ((-1.6, 1), (-3.2, 1.2))][i]:
                line(f'M{-out},{y - out * .7}L0,{y}L{out},{y - out * .7}', '#BFE6EE', .55)
    flat(star(6, 1.5, .8), '#EAF7FB')


@shapes('bolt', 12, 12, 4)
def bolt(i):
    """A jump of current."""
    way = [((-5, 2), (-1.6, -1.2), (-.6, 1.4), (2.2, -2), (2.6, .2), (5.4, -2.6)), ((-5, -2), (-2, .6), (-1, -1), (1.6, 2), (2.4, 0), (5, 2)),
           ((-4.6, 0), (-1.6, -2.4), (-1, .2), (1.8, -1.4), (4.8, 1.8)), ((-4, 3), (-1.6, 0), (0, 1.2), (1, -2), (4, -3))][i]
    path = 'M' + 'L'.join(f'{x},{y}' for x, y in way)
    line(path, '#56C7B2', 1.5)
    line(path, '#F2FFF9', .6)


@shapes('ice', 20, 10, 1)
def ice(i):
    """It holds somebody by their feet."""
    for x, y, w, h, lean in (-6, 3.6, 2.6, 4.6, -1.2), (5.8, 3.6, 2.8, 5.4, 1.4), (-2.4, 4, 3, 6.4, -.5), (2, 4.2, 3.4, 5, .5):
        cut(poly((x - w, y), (x - w * .7 + lean, y - h * .6), (x + lean, y - h), (x + w * .8 + lean, y - h * .5), (x + w, y)),
            [('#CFEFF4', '#8CC9DE'), ('#A6D8E8', '#6AAECB')][int(abs(x)) // 2 % 2], .5, .3)


@shapes('chip', 6, 6, 4)
def chip(i):
    """From a plane or a saw."""
    if i < 2: pipe(f'M-2,1q{.4 + i},-3 2,-2.6t1.4,1.6', STRAW, 1)
    else: cut(poly((-2, -.6), (1.8, -1.2), (2.2, .4), (-1.6, 1)), [OAK, STRAW][i - 2], .3, .25)


@shapes('crack', 50, 50, 1)
def crack(i):
    """Over a hurt room: torn from its edges, the dark behind it shows, and the paper has a light rim."""
    tears = [[(-23, -10), (-16, -7.5), (-13, -11), (-7, -6), (-5, -8.5), (0, -4)], [(-13, -11), (-11.5, -16)],
             [(23, 5), (17, 6.5), (14, 3.5), (9, 8.5), (7, 6.5), (3, 10)], [(14, 3.5), (13.5, -3), (10.5, -6)],
             [(8, -23), (6.5, -18), (9, -15.5), (7, -11)]]
    for tear in tears:
        back = [(x + .5 + .9 * (len(tear) - 1 - k) / len(tear), y + .6 + .9 * (len(tear) - 1 - k) / len(tear)) for k, (x, y) in enumerate(tear)]
        line('M' + 'L'.join(f'{round(x - .4, 2)},{round(y - .4, 2)}' for x, y in tear), '#F4D9A8', .35, .3)
        flat(poly(*tear, *reversed(back)), '#0B1020')


# ---- What shots do where they hit: the templates Impact… in content/models put them together ----

@shapes('crown', 42, 36, 1)
def crown(i):
    """As when something heavy falls into the bilge."""
    cut('M-15,7C-15,0 -17,-6 -19,-10C-13,-8 -11,-5 -9,-2C-9,-8 -8,-14 -7,-18C-3,-13 -2,-9 -1,-5C1,-11 4,-15 8,-17C8,-11 8,-7 8,-2'
        'C11,-6 15,-9 19,-10C16,-5 15,1 15,7Q0,14 -15,7Z', (GLASS, '#24706F'), 2.4, 1)
    flat('M-12,6Q0,1 12,6Q0,11 -12,6Z', '#9CE6CF')
    line('M-12,3Q-12,-2 -14,-5M-5,0Q-6,-6 -6,-11M5,0Q5,-6 6,-11', '#DFFBF2', 1)


@shapes('puddle', 40, 8, 1)
def puddle(i):
    flat('M-18,.4Q-15,-2.6 -6,-2Q2,-3.4 9,-2.2Q17,-2.4 18,.2Q14,2.8 5,2.2Q-4,3.4 -11,2.2Q-17,2.6 -18,.4Z', '#2F8A88')
    flat('M-13,-.2Q-4,-2 8,-1.2Q13,-1 14,0Q2,1 -13,-.2Z', '#9CE6CF')


@shapes('crystal', 46, 46, 1)
def crystal(i):
    """Snow, folded and cut, as large as the room."""
    for k in range(6):
        with at(0, 0, turn=k * 60 + 30): cut('M0,-2L4.4,-9L0,-21L-4.4,-9Z', ('#8FCFE6', '#4B86AE'), 1.6, .8)
    for k in range(6):
        with at(0, 0, turn=k * 60): line('M0,0V-19M-5,-17L0,-12L5,-17M-4,-11L0,-7L4,-11', '#F2FCFF', 2)
    flat(star(6, 5, 2.8), '#FFFFFF')


@shapes('sliver', 24, 14, 2)
def sliver(i):
    """A piece of the crystal, broken along its folds. It flies to the right."""
    with at(-9, 0, turn=90):
        if i: line('M0,0V-18M-5,-16L0,-11L5,-16M-4,-10L0,-6L4,-10', '#F2FCFF', 2)
        else: cut('M0,-2L4.4,-9L0,-20L-4.4,-9Z', ('#8FCFE6', '#4B86AE'), 1.6, .8)


@shapes('jolt', 50, 50, 4)
def jolt(i):
    """Current that looks for a way out."""
    ways = ['M0,-4L4,-9L-1,-11L4,-17L1,-17.6L6,-23', 'M0,-4L-4,-8L2,-12L-3,-15L1,-18L-3,-23', 'M0,-4L3,-8L-2,-13L3,-14L0,-19L4,-22']
    for k in range(5):
        with at(0, 0, turn=k * 72 + i * 23 - 8):
            for colour, width in ('#2F8A88', 4.2), (GLASS, 2.8), ('#F2FFF9', 1.3): line(ways[(k + i) % 3], colour, width)
    cut(circle(0, 0, 5.4), ('#9CE6CF', '#2F8A88'), 1, .6)
    flat(star(5, 4.4, 2, i * .4), '#FFFFFF')


@shapes('streak', 16, 4, 2)
def streak(i):
    """Hot iron. It flies to the right."""
    flat('M-7,0L5,-1.5Q7,0 5,1.5Z', '#F58C3B')
    flat(['M-4,0L5,-.8Q6,0 5,.8Z', 'M-2,0L5,-.7Q6,0 5,.7Z'][i], '#FFE9B0')


@shapes('glint', 18, 18, 1)
def glint(i):
    flat(star(8, 8, 3.6), '#FFD27A')
    flat(star(8, 4.6, 2.2), '#FFF8E0')


@shapes('suds', 20, 20, 2)
def suds(i):
    """What is in there smells of cheese."""
    flat(circle(0, 0, 8.6), GREEN[0], .8)
    line(circle(0, 0, 8.6), '#DDF29A', 1.4)
    line(['M-5,-1q.2,-4.4 4.4,-4.6', 'M-4.6,-2.4q1,-3 4,-3.4'][i], '#FFFFFF', 1.5)


@shapes('wisp', 6, 18, 1)
def wisp(i):
    line('M0,8q-3,-4 0,-8t0,-8', '#F4EBDA', 1.8)


@shapes('snowball', 20, 20, 1)
def snowball(i):
    """A comet that has just noticed."""
    cut('M-7,2L-5,-6L2,-8L9,-3L8,5L1,9L-5,7Z', ('#DDF3FA', '#6FA3C8'), 2, .9)
    line('M2,-8L0,-1L4,3L1,9M0,-1L-7,2', '#2C3A60', 1.4)
    flat(circle(3, -3, 1.1), '#2C3A60')


@shapes('chunk', 10, 10, 2)
def chunk(i):
    cut([poly((-3, -2), (1, -4), (4, 1), (-1, 3)), poly((-2.6, -3), (3, -2.4), (2.4, 3), (-3.4, 2))][i], ('#BFE6EE', '#5B8FC0'), 1, .6)


@shapes('tail', 30, 18, 1)
def tail(i):
    """Behind a ball that flies to the right."""
    for width, colour in (8, '#35446A'), (5.6, '#5B8FC0'), (3, '#BFE6EE'): flat(f'M-14,0L10,{-width}Q15,0 10,{width}Z', colour)


@shapes('glare', 48, 48, 1)
def glare(i):
    """Light has no weight: a clean round spot that is much too bright."""
    for k in range(12):
        with at(0, 0, turn=k * 30): flat(f'M-1.7,-14L0,{-23 if k % 2 else -19}L1.7,-14Z', '#FFD27A')
    for r, colour in (13, LAMP), (10.4, '#FFE9B0'), (6.4, '#FFFFFF'): flat(circle(0, 0, r), colour)


# A loud one: the balloon tears from top to bottom, and both halves still fit.
TEAR = 'L1,-5L-2,0L3,3L0,9'
SAID = '#FFE0A0', '#C98A4A'


@shapes('balloon', 42, 34, 1)
def balloon(i):
    cut('M-15,-12H15Q19,-12 19,-8V5Q19,9 15,9H-4L-13,17L-10,9H-15Q-19,9 -19,5V-8Q-19,-12 -15,-12Z', SAID, 2, .8)
    for y, x in (-6, 11), (-1.5, 13), (3, 7): line(f'M-12,{y}H{x}', '#A8692C', 1.6)


@shapes('wordleft', 24, 34, 1)
def wordleft(i):
    with at(9, 0):
        cut(f'M-15,-12H-1{TEAR}H-4L-13,17L-10,9H-15Q-19,9 -19,5V-8Q-19,-12 -15,-12Z', SAID, 2, .8)
        for y, x in (-6, -3), (-1.5, -4), (3, -2): line(f'M-12,{y}H{x}', '#A8692C', 1.6)


@shapes('wordright', 24, 24, 1)
def wordright(i):
    with at(-9, 0):
        cut(f'M-1,-12{TEAR}H15Q19,9 19,5V-8Q19,-12 15,-12Z', SAID, 2, .8)
        for y, x in (-6, 11), (-1.5, 13), (3, 10): line(f'M6,{y}H{x}', '#A8692C', 1.6)


@shapes('parcel', 30, 22, 1)
def parcel(i):
    """Its flaps and its string have left."""
    cut('M-13,-9H13L11,9H-11Z', STRAW, 2.4, .9)
    flat('M-2,-9H2V9H-2Z', RED[0])
    flat('M-12.4,-2H12.4L12,1.4H-12Z', RED[0])


@shapes('flap', 16, 8, 1)
def flap(i):
    """It hangs on its left end."""
    cut('M-6,-2.6L6,-3.4L7,3.4L-6,2.6Z', ('#C99A68', '#74503F'), 1.4, .7)


@shapes('string', 12, 14, 2)
def string(i):
    line(['M-2,5q-6,-5 -1,-9t3,6', 'M-3,4q7,-3 4,-8t-6,4'][i], RED[0], 2)


@shapes('sunrise', 50, 28, 1)
def sunrise(i):
    """What was in the parcel."""
    for k in range(7):
        with at(0, 12, turn=-72 + k * 24): flat(f'M-2.6,-4L0,{-24 + k % 2 * 5}L2.6,-4Z', '#FFD27A' if k % 2 else '#F49A3C')
    flat('M-11,12Q0,-8 11,12Z', '#FFF3C8')


@shapes('shield', 60, 34, 1)
def shield(i):
    """Only its outline counts: the shader Shield draws the rest."""
    flat(circle(0, 0, 30, 17), '#FFFFFF')
