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


@shapes('flake', 10, 10, 3)
def flake(i):
    """Snow, folded and cut with scissors."""
    for k in range(6):
        with at(0, 0, turn=60 * k):
            line('M0,0V-4.4', '#EAF7FB', .7)
            for y, out in [((-2.2, 1.3), (-3.4, .9)), ((-3, 1.4),), ((-1.6, 1), (-3.2, 1.2))][i]:
                line(f'M{-out},{y - out * .7}L0,{y}L{out},{y - out * .7}', '#BFE6EE', .55)
    flat(star(6, 1.5, .8), '#EAF7FB')


@shapes('bubble', 8, 8, 3)
def bubble(i):
    r = [3.5, 3, 3.3][i]
    flat(circle(0, 0, r), '#9CE6CF', .22)
    line(circle(0, 0, r), '#C9FBE8', .5, .9)
    line(f'M{-r * .6},{-r * .1}q.1,{-r * .45} {r * .5},{-r * .55}', '#FFFFFF', .7, .95)
    flat(circle(r * .45, r * .45, .4), '#FFFFFF', .8)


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


@shapes('shield', 60, 34, 1)
def shield(i):
    """Only its outline counts: the shader Shield draws the rest."""
    flat(circle(0, 0, 30, 17), '#FFFFFF')
