"""Broken Crown: the largest pot of the port hangs here, or ought to. Everybody has brought a bowl."""
from stage import *


@stage
def broken_crown(lit):
    night_sky(9, '#131630', '#3A2F52', 34)
    if lit: lamplight(147, 80, 120, strength=.95, wall='#241F3E')
    reefs(lit)
    lamp(*((147, 82, 'lamp', 1, 95) if lit else (84, 24, 'lamp', .7, 150)))
    with sheet(dark=0): waves(84, 1.8, 11, '#232348', '#4A4274', 5)
    with sheet(0, 1, 3, .5): quay()
    if lit: lamplight(147, 88, 76, strength=.9, wall='#4A3440')
    with sheet(.4, .6, 2, .45): guests(lit, False)
    with sheet(.4, .8, 3, .5):
        tripod()
        if lit: the_pot()
        else: a_small_pan()
    hearth(lit)
    with sheet(.4, .6, 2, .45): guests(lit, True)
    with sheet(0, -.4, 3, .4):
        cut('M-4,97.4H244V110H-4Z', ('#46334A', '#2A2036'), .8, .3)
        line(''.join(f'M{x},97.8V104' for x in range(4, 244, 13)), '#2A2036', .34)


def reefs(lit):
    """Seven of them, in a circle: the points of a crown. People live wherever it is dry."""
    with sheet(.3, .6, 3, .4):
        for x, top, wide, tone in ((92, 47, 21, 0), (118, 34, 18, .12), (182, 30, 20, .1), (207, 44, 22, 0), (232, 60, 20, 0)):
            tip = (f'M{x - wide},96C{x - wide * .7},{top + 34} {x - wide * .34},{top + 22} {x - 2},{top}'
                   f'L{x + 3},{top + 2}C{x + wide * .3},{top + 26} {x + wide * .8},{top + 32} {x + wide},96Z')
            cut(tip, (mix('#3E3A66', INK, tone), mix('#1F1D3E', INK, tone)), 3.4, .3)
            with inside(tip):
                flat(f'M{x + wide * .1},{top}L{x + wide * .34},{top + 28}L{x + wide * .1},{top + 44}L{x + wide * .5},96H{x + wide * 2}V{top}Z', '#15142E', .4)
    with sheet(.2, .4, 1.2, .4):
        for x, y, s in ((98, 66, 1), (120, 56, .9), (186, 52, 1), (203, 68, 1.1), (226, 76, .9)):
            with at(x, y, s):
                cut(box(-5, -6, 10, 7.6, .3), ('#5C4760', '#322A48'), .7, .2)
                cut('M-6.4,-5.6L0,-10.6L6.4,-5.6Z', ('#7C4450', '#42283E'), .6, .2)
                line('M-4,1.6L-6.4,6M4,1.6L6,6', '#322A48', .6)
                for a in -2.2, 2: flat(box(a - 1, -4, 2, 2.6, .3), '#FBC765' if lit or a > 0 else '#2A2A50')
                if lit: halo(0, -2.8, 7, strength=.4)
    if lit:      # somebody has strung lanterns from reef to reef
        rope = 'M98,55Q108,60 120,45M120,45Q150,52 186,41M186,41Q198,58 206,57'
        line(rope, '#8A5E4A', .3)
        for x, y in ((104, 56.2), (112, 52.6), (131, 47), (143, 47.6), (156, 47), (169, 44.9), (192, 48.6), (199, 54.6)):
            halo(x, y + 1.6, 6, strength=.7)
            flat(circle(x, y + 1.5, 1.1, 1.4), '#FFE3A0')


def quay():
    cut('M76,92L86,87.6H214L226,92L232,104H70Z', ('#5A4356', '#33283E'), 1.2, .34)
    line('M90,90.4H212M84,94H220', '#33283E', .3, .8)


def tripod():
    for x, y in (110, 95), (185, 95), (154, 88): pipe(f'M{147 - (x - 147) * .06},24L{x},{y}', WOOD, 2)
    pipe('M142.4,27.4L151.6,25.4M142.6,25.2L151.4,27.8', ('#B98A5A', '#74503F'), 1)
    for y in range(28, 44, 3): line(circle(147, y + 1.4, .7, 1.5), '#8793B0', .5)
    pipe('M147,44V47.4Q147,50 149,50T150.6,47.6', STEEL, .9)


def the_pot():
    """Feeds the port, and two ships that only came to ask the way."""
    lamp(147, 92, 'lamp', 1, 70)
    line('M127.6,62Q128,48 147,48.4T166.4,62', '#56648A', 1.2)
    bowl = 'M124.6,62H169.4C172,76 162,85 147,85C132,85 122,76 124.6,62Z'
    cut(bowl, ('#3B4467', '#1A2139'), 3, .5)
    with inside(bowl):
        flat('M118,70Q147,76 176,70V73Q147,79 118,73Z', '#1A2139', .5)
        for x in range(126, 172, 6): flat(circle(x, 66.4, .7), '#8793B0', .8)
    cut(box(122.4, 59.4, 49.2, 3.8, 1.6), ('#4A5478', '#232B48'), .8, .34)
    flat('M127,59.8Q147,55 167,59.8Z', '#E39A4A')
    for x, y, r, colour in (137, 58, 1.5, '#CF5742'), (146, 57.4, 1.3, '#8DBB5A'), (155, 58, 1.6, '#F4EBDA'), (161, 58.8, 1, '#CF5742'):
        flat(circle(x, y, r), colour)
    steam((136, 52, 5), (141, 43, 7), (134, 32, 9), (145, 20, 11), (158, 50, 5), (162, 39, 6.4), (156, 28, 8))


def a_small_pan():
    """It is trying."""
    pipe('M150,49.6V55.6', WOOD, .9)
    cut(circle(150, 59.8, 4.8), COPPER, 1, .3)
    flat(circle(150, 59.8, 3.6), COPPER[1])
    line('M147.6,59.4Q148.4,57.4 150.4,57.2', COPPER[0], .4)


def hearth(lit):
    """Stones in a ring. Where the pot has stood, the ground is clean."""
    with sheet(.3, .5, 1.6, .4):
        if lit:
            halo(147, 90, 46, strength=1)
            for x, s, h in (138, .9, 9), (156, .9, 10), (147, 1.3, 13):
                with at(x, 95, s): flame(h)
        else: flat(circle(147, 94, 15, 1.6), '#241C30')
        for x, y in ((129, 94), (135.4, 95.6), (142, 96.4), (149, 96.6), (156, 96), (162.4, 94.8), (168, 93.4)):
            cut(smooth((x - 3.6, y + .6), (x - 2.4, y - 2), (x + 1.6, y - 2.2), (x + 3.6, y + .4), (x + 1, y + 1.6)), STONE, .8, .3)
        for a, b in ((134, 160), (138, 164)): pipe(f'M{a},93.4L{b},91', WOOD, 1.5)


def soup_bowl(full=True):
    cut('M-1.9,-1H1.9Q1.7,.8 0,.9Q-1.7,.8 -1.9,-1Z', LINEN, .3, .14)
    if full: flat(circle(0, -1, 1.7, .45), '#E39A4A')


def guests(lit, near):
    """Whoever heard the word soup."""
    for x, y, size, front, look, coat, face, hat in (
            (99, 92, .92, False, 1, TEAL, 'brown', scarf), (106.6, 91.6, .86, False, 1, PLUM, 'fair', bun), (191, 91.4, .9, False, -1, RUST, 'golden', cap),
            (199, 92, .96, False, -1, NAVY, 'dark', curls), (207.4, 91.6, .84, False, -1, GREEN, 'fair', None),
            (114, 97, 1.16, True, 1, RED, 'dark', curls), (181, 97.2, 1.2, True, -1, GOLD, 'brown', scarf)):
        if front != near: continue
        with at(x, y, size): somebody(coat, face, hat, look, 'happy' if lit else 'open', 26 if lit else 6, lambda: soup_bowl(lit))
