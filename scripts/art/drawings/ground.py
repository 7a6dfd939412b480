"""Where crews fight on foot: narrow, half dark, and full of things that somebody will have to clean up."""
from picture import *
from props import *
from room import hanging_lamp, shadow

WIDTH, HEIGHT, FLOOR = 280, 180, 112     # people stand a step before the wall, at 118


@picture(WIDTH, HEIGHT, lit_from=(140, 45), dark=0)
def ground_cellar():
    """The cellar of Copper Kettle. The sacks were full last week, and there was no hole."""
    flat(box(0, 0, WIDTH, HEIGHT, 0), '#2B2238')
    with at(0, 0, 2.6): bricks(0, 1, WIDTH / 2.6, FLOOR / 2.6, '#7A5560', 4.4)
    flat(box(0, FLOOR, WIDTH, HEIGHT - FLOOR, 0), '#231B30')
    flat(box(0, FLOOR, WIDTH, .7, 0), '#8A5A48')
    for x, y in ((0, 14), (0, 34), (0, 58)): line(f'M0,{FLOOR + y}H{WIDTH}', '#15101F', .5, .8)
    for i in range(-7, 8):
        line(f'M{140 + i * 22},{FLOOR + .8}L{140 + i * 44},{HEIGHT}', '#15101F', .5, .7)
    light = gradient(140, 45, 150, [(0, '#FFC866', .78), (.12, '#EE9A4A', .55), (.35, '#B4603E', .42), (.68, '#7A3E4A', .22), (1, '#3A2A48', 0)])
    flat(box(0, 0, WIDTH, HEIGHT, 0), light)

    things = Layer()
    with things:
        stairs()
        hole()
        for x, low, height in ((84, 13, 17), (100, 13, 17), (92, 13, 17)):
            with at(x, FLOOR - (17 if x == 92 else 0)): barrel(low, height)
        for x, width, height, turn in ((176, 13, 13, 0), (188, 12, 11, 8), (181, 11, 10, -6)):
            with at(x, FLOOR - (12 if x == 181 else 0), turn=turn): sack(width, height)
        with at(198, FLOOR, turn=64): sack(10, 12)
        shelf(116, 68, 50)
        for x in (62, 218):
            cut(box(x - 6, 30, 12, FLOOR - 30, 0), ('#4A4260', '#2A2440'), 2.2)
            cut(box(x - 8, 27, 16, 5, .8), ('#5A5072', '#2F2846'), 1.2)
            cut(box(x - 8, FLOOR - 6, 16, 6.4, .8), ('#4A4260', '#2A2440'), 1.2)
        for path in ('M62,28C62,-2 218,-2 218,28', 'M-90,28C-90,-2 62,-2 62,28', 'M218,28C218,-2 370,-2 370,28'):
            pipe(path, ('#4A4260', '#2A2440'), 8)
    shadow(things.outlines, 1.4, 2.2, 7, .6, steps=25)
    add(things.svg())
    flat(smooth((184, FLOOR + 3), (200, FLOOR + 1.4), (222, FLOOR + 3), (212, FLOOR + 6), (190, FLOOR + 6)), '#E8D8BC', .34)
    flat(smooth((226, FLOOR + 8), (236, FLOOR + 7), (246, FLOOR + 9), (236, FLOOR + 11)), '#E8D8BC', .22)
    hanging_lamp(140, 45, scale=2, top=0)
    halo(140, 45, 110, strength=.5)
    flat(box(0, 0, WIDTH, HEIGHT, 0), gradient(140, 84, 190, [(0, INK, 0), (.5, INK, 0), (.85, INK, .6), (1, INK, .86)]))


def stairs():
    """The way back, with the kitchen light on it."""
    cut('M0,36H30V58H0Z', ('#C9843E', '#8A4A34'), 1)
    flat('M0,38H27V58H0Z', '#FBC765', .85)
    for i in range(7):
        top = 58 + i * 7.8
        cut(box(-2, top, 26 + i * 5.2, FLOOR - top + .4, .4), ('#4C4560', '#2C2742'), 1.3)
    for x in (28, 52): pipe(f'M{x},{62 + (x - 28) * 1.5}V{42 + (x - 28) * 1.5}', WOOD, 1.3)
    pipe('M18,30L58,86', OAK, 1.6)


def hole():
    """Something looks back."""
    gap = smooth((238, FLOOR + .4), (234, 98), (240, 86), (252, 82), (266, 88), (271, 100), (268, FLOOR + .4))
    flat(gap, '#0B0912')
    line(gap, '#7A5560', 1.1, .7)
    for x, y, r in ((247, 96, 1.1), (251, 96, 1.1), (258, 101, .9), (261, 101, .9), (245, 105, .7), (247.4, 105, .7)):
        flat(circle(x, y, r), LAMP)
        flat(circle(x + .2, y, r * .4), '#0B0912')
    for x, y, turn in ((232, FLOOR, 12), (274, FLOOR, -20), (228, FLOOR, -8)):
        with at(x, y, turn=turn): cut(box(-3, -3, 6, 3, .4), ('#7A5560', '#46324A'), .6)


def shelf(x, y, width):
    """What they have not found yet."""
    for at_y in (y, y + 20):
        cut(box(x, at_y, width, 1.8, .3), OAK, .5)
        for a in (x + 4, x + width - 5): pipe(f'M{a},{at_y + 1.8}l1,4', IRON, .8)
    for i, material in enumerate((TEAL, RED, BRASS, TEAL, GREEN)):
        with at(x + 5 + i * 6, y): bottle(3.4, 7 + i % 3 * 1.6, material)
    with at(x + 40, y): crate(8, 7)
    with at(x + 10, y + 20): bucket(7, 6, COPPER)
    with at(x + 21, y + 20, 1.5): mug()
    with at(x + 35, y + 20): cat()
