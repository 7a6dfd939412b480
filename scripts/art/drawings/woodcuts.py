"""Paper under a lamp, and the woodcuts that are printed on it, over news and beside tasks: one block of ink, and what somebody has carved out of it."""
import random

from picture import picture
from pub import *
from world import camel

BLOCK, CARVED, GREY = '#2A1C2C', '#E8D3A6', '#9C8468'
W, H = 96, 48


@picture(160, 90, 'LampPaper', dark=0, fits='none')
def lamp_paper():
    """It lies on the desk of whoever reads it: bright where the lamp hangs, and ink at the corners."""
    sheet_of_paper = box(0, 0, 160, 90, 0)
    flat(sheet_of_paper, '#B79A70')
    flat(sheet_of_paper, gradient(80, 30, 108, [(0, '#EBD7AA', 1), (.3, '#DCC697', 1), (.62, '#C9B48C', 1), (.86, '#B0946C', 1), (.95, '#7C624E', 1), (1, '#3C2E3C', 1)], .78))


@picture(160, 90, 'NotePaper', dark=0, fits='none')
def note_paper():
    """White, for a note takes the colour of what has become of it."""
    flat(box(0, 0, 160, 90, 0), '#FFFFFF')
    flat(box(0, 0, 160, 90, 0), gradient(70, 10, 150, [(0, '#FFFFFF', 0), (.5, '#8A6A50', .08), (.8, '#6A4A48', .34), (1, '#3A2838', .6)], .7))


# ---- Woodcuts ----

def stroke(x, y, x2, y2, width, colour=CARVED):
    """What a knife leaves: thin, thick, thin."""
    mx, my, far = (x + x2) / 2, (y + y2) / 2, math.hypot(x2 - x, y2 - y) or 1
    dx, dy = -(y2 - y) / far * width, (x2 - x) / far * width
    flat(f'M{number(x)},{number(y)}Q{number(mx + dx)},{number(my + dy)} {number(x2)},{number(y2)}Q{number(mx - dx)},{number(my - dy)} {number(x)},{number(y)}Z', colour)


def hatched(path, angle, step, width, colour=BLOCK, start=0., end=1.):
    """Strokes across a shape, from one part of its width to another."""
    x0, y0, x1, y1 = bounds(path)
    reach, dice = math.hypot(x1 - x0, y1 - y0), random.Random(7)
    cos, sin = math.cos(math.radians(angle)), math.sin(math.radians(angle))
    x, y = (x0 + x1) / 2, (y0 + y1) / 2
    with inside(path):
        for i in range(int(reach * start / step), int(reach * end / step)):
            far = i * step - reach / 2
            a, b = -reach * dice.uniform(.42, .52), reach * dice.uniform(.42, .52)
            stroke(x + far * cos - a * sin, y + far * sin + a * cos, x + far * cos - b * sin, y + far * sin + b * cos, width, colour)


def woodcut(draw):
    @picture(W, H, camel(draw), dark=0)
    def printed():
        dice = random.Random(draw.__name__)
        edge = ([(x, dice.uniform(.2, .7)) for x in range(1, W, 7)] + [(W - dice.uniform(.2, .7), y) for y in range(1, H, 7)]
                + [(x, H - dice.uniform(.2, .7)) for x in range(W - 1, 0, -7)] + [(dice.uniform(.2, .7), y) for y in range(H - 1, 0, -7)])
        block = poly(*((number(x), number(y)) for x, y in edge))
        flat(block, BLOCK)
        with inside(block): draw()
    return draw


@woodcut
def news_harbour():
    """The lamps are lit, and the first boat comes in."""
    x, y = 68, 11.4
    for i in range(34):
        turn = math.radians(i * 360 / 34 + 4)
        near, far = (5.4, 11) if i % 2 else (6.4, 30 + i % 5 * 6)
        stroke(x + near * math.cos(turn), y + near * math.sin(turn), x + far * math.cos(turn), y + far * math.sin(turn), .34 if i % 2 else .62)
    for i in range(7): stroke(-4 + i * 3, 4 + i * 3.6, 30 + i * 3.4, 4.6 + i * 3.6, .34)
    flat('M-1,36V25L5,20.6L11,25V22L17.4,17L24,22V27H28V24L33,20.4L38,24V36Z', BLOCK)
    line('M-1,25L5,20.6L11,25M11,22L17.4,17L24,22M28,24L33,20.4L38,24', CARVED, .7)
    for a, b, w, h in ((2, 27, 2.4, 3), (6.4, 27, 2.4, 3), (14, 24, 2.8, 3.6), (19, 24, 2.8, 3.6), (14, 30, 2.8, 3.2), (19, 30, 2.8, 5), (31.4, 26.4, 3, 3.4)): flat(box(a, b, w, h, .2), CARVED)
    for a, b in ((7.6, 17), (20, 13)):
        flat(box(a, b + 2.6, 1.8, 5, 0), BLOCK), line(f'M{a},{b + 2.6}V{b + 6}', CARVED, .4)
        line(f'M{a + .8},{b + 1.6}q-1.6,-1.6 0,-3.2t0,-3.2', CARVED, .5)
    tower = 'M64.4,36L65.8,15.4H70.2L71.6,36Z'
    flat(tower, CARVED)
    with inside(tower):
        for i in range(3): flat(f'M60,{18.4 + i * 6}H76v3H60Z', BLOCK)
        for i in range(9): stroke(69.4 + i * .1, 16 + i * 2.4, 73, 16 + i * 2.4, .3, BLOCK)
    flat(box(64.6, 14.2, 6.8, 1.4, .3), CARVED)
    flat(box(65.8, 9.2, 4.4, 4.8, .4), CARVED), flat('M64.8,9.2L68,6L71.2,9.2Z', CARVED)
    flat(circle(68, 11.6, 1.1), BLOCK)
    flat('M58,36Q60,32.6 68,32.8T79,36Z', CARVED), hatched('M58,36Q60,32.6 68,32.8T79,36Z', 20, 1.3, .34)
    flat('M-1,35.4H42V37.6H-1Z', CARVED)
    for a in range(2, 42, 5): flat(box(a, 37.6, 1.1, 5, 0), CARVED)
    dice = random.Random(5)
    for row in range(7):
        for a in range(-4, 100, 13):
            a += dice.uniform(-3, 3) + row % 2 * 6
            if row > 3 or a > 38: stroke(a, 38 + row * 1.6, a + dice.uniform(6, 11), 38 + row * 1.6, .3)
    for i in range(6): stroke(65 - i * .5, 38 + i * 1.5, 71.4 + i * .5, 38 + i * 1.5, .75)
    flat('M45.6,39Q51,43.6 58,39Z', BLOCK), flat('M46,38.4Q51,43 57.6,38.4Z', CARVED)
    flat('M51,37.4V24.4Q58,30 57.4,37.4Z', CARVED), flat('M50,37.4V27.6Q46,33 46,37.4Z', CARVED)
    hatched('M51,37.4V24.4Q58,30 57.4,37.4Z', 0, 1.2, .3, start=.55)


def sack_shape(x, y, k=1.0, turn=0):
    """Hangs or lies, with its neck up."""
    with at(x, y, k, turn):
        body = 'M-2,-12.4C-7.4,-9.4 -8.4,0 -6,0H6C8.4,0 7.4,-9.4 2,-12.4Z'
        flat('M-3.4,-15.6Q0,-13.6 3.4,-15.6L2.2,-12H-2.2Z', CARVED)
        flat(body, CARVED)
        hatched(body, 8, 1.25, .36, start=.56)
        line('M-2.4,-12.3H2.4', BLOCK, .8)
        line('M-3,-5.6H2M-3,-3.6H0', BLOCK, .5)


@woodcut
def news_sacks():
    """Somebody lifts one for an hour. Somebody else watches, and eats."""
    for i in range(16): stroke(48 + 14 * math.cos(math.pi * i / 15), 25 - 13 * math.sin(math.pi * i / 15), 48 + (44 if i % 2 else 31) * math.cos(math.pi * i / 15), 25 - (42 if i % 2 else 30) * math.sin(math.pi * i / 15), .6)
    flat('M-1,43.6H97V49H-1Z', CARVED)
    for a in range(-2, 98, 9): line(f'M{a},43.6L{a - 3},49', BLOCK, .5)
    for x, y, k, turn in ((11, 43.6, 1.1, 0), (27, 43.6, 1, 0), (19, 31.4, .95, 3)):
        with at(x, y, k, turn): flat('M-3.9,-16Q0,-13.6 3.9,-16L2.8,-12.8C8,-10 9.2,.6 6.4,.6H-6.4C-9.2,.6 -8,-10 -2.8,-12.8Z', BLOCK)
        sack_shape(x, y, k, turn)
    # Who lifts
    flat('M42,16L39,27L45,31H52L58,27L55,16L57.4,15L61,28L54,33.4L55.6,44H50.4L48.6,36.6L46.6,44H41.4L43,33.4L36,28L39.6,15Z', BLOCK)
    line('M44.4,42.6L46,34M52.8,42.6L51,34', CARVED, 3.2)
    flat(box(41, 41.6, 5.6, 2.4, 1), CARVED), flat(box(50.8, 41.6, 5.6, 2.4, 1), CARVED)
    line('M43.8,28.4Q38.6,25 40.4,16M53.4,28.4Q58.6,25 56.8,16', CARVED, 2.5)
    shirt = 'M42.6,26.4Q48.6,24.4 54.6,26.4L53.6,35.4H43.6Z'
    flat(shirt, CARVED)
    with inside(shirt):
        for i in range(4): flat(f'M40,{27.2 + i * 2.3}H58v1.1H40Z', BLOCK)
    flat(circle(48.6, 21.2, 5.9), BLOCK), flat(circle(48.6, 21.2, 5.2), CARVED)
    flat(circle(49.8, 22.2, 1.5), BLOCK), flat(circle(49.5, 21.9, 1), CARVED)
    for x in 46.6, 51.8: flat(circle(x, 20.4, .62), BLOCK)
    line('M46.6,24.6Q48.6,23.6 50.6,24.6', BLOCK, .6)
    for x in 44.6, 52.6: stroke(x - .9, 18.6, x + 1.6, 18.2, .45, BLOCK)
    with at(48.6, 15.4, 1.06): flat('M-15,-.4Q-16,-9 -8,-10.4Q0,-12.4 8,-10.4Q16,-9 15,-.4Q8,2 0,1.4Q-8,2 -15,-.4Z', BLOCK)
    bag = 'M-14,-1Q-15,-8.4 -8,-9.4Q0,-11.4 8,-9.4Q15,-8.4 14,-1Q8,1 0,.4Q-8,1 -14,-1Z'
    with at(48.6, 15.4, 1.06):
        flat(bag, CARVED)
        hatched(bag, 84, 1.2, .34, start=.56)
        for side in (-1, 1): line(f'M{side * 11},-8.4Q{side * 9.4},-5 {side * 11},-.6', BLOCK, .7)
    # Who watches
    with at(79, 43.6, 1.35):
        flat('M-7.6,.4V-7H7.6V.4Z', BLOCK), flat(box(-6.6, -6.4, 13.2, 6.4, .4), CARVED)
        for y in (-4.4, -2.2): line(f'M-6.6,{y}H6.6', BLOCK, .5)
        with at(0, -6.6, 1.15):
            flat('M-5.4,.2Q-5.4,-4.4 -1,-5.4Q1.4,-9.4 4.6,-7.4L8,-5.8L4.8,-4.2Q4.4,.2 .8,.2Z', BLOCK)
            flat('M-4.6,-.2Q-4.4,-3.8 -.8,-4.7Q1.4,-8 3.8,-6.6Q4.8,-5.4 3.6,-3.4Q3.2,-.2 .8,-.2Z', CARVED)
            flat(poly((4.2, -6.4), (7.2, -5.7), (4.2, -4.8)), CARVED)
            flat(circle(2.6, -5.7, .5), BLOCK)
            for i in range(4): stroke(-4.2 + i * .5, -1.2 - i * .75, 1, -1.6 - i * .6, .26, BLOCK)


@woodcut
def news_gull():
    """A poster on a wall of planks. It knows more than it says."""
    dice = random.Random(2)
    for x in range(0, 97, 8):
        stroke(x, -2, x, 50, .5)
        for _ in range(4):
            y = dice.uniform(2, 44)
            stroke(x + dice.uniform(1.4, 3), y, x + dice.uniform(4, 6.4), y + dice.uniform(-1, 5), .26)
    with at(48, 24.4, 1, -2.4):
        flat(box(-24.6, -20.8, 50, 43, .4), BLOCK)
        poster = 'M-23.6,-20L23.4,-20.4L23.8,17L19.4,20.6L-23.6,20.4Z'
        flat(poster, CARVED)
        flat('M23.8,17L19.4,20.6L19.8,16.6Z', GREY)
        line('M-21.4,-18H21.4V14.6M-21.4,-18V18.4H17', BLOCK, .5)
        oval = circle(0, -2.4, 15.4, 13.4)
        flat(oval, BLOCK)
        with inside(oval):
            for i in range(24): stroke(0, -3, 20 * math.cos(i * math.pi / 12), -3 + 18 * math.sin(i * math.pi / 12), .42)
            body = 'M-11,14C-12,4 -7,-1 -2.6,-2.4C-6,-5 -5.4,-12.4 1,-12.6C6.6,-12.8 8.2,-8.4 7.4,-4.8C6.8,-1.6 9.6,2 9.8,14Z'
            with at(0, 0, 1.08): flat(body, BLOCK)
            flat(body, CARVED)
            flat('M-11,14C-11.4,6 -8,2 -4,1C-1,4 -1.4,9 -3,14Z', BLOCK)
            for i in range(5): stroke(-10 + i * .8, 12 - i * 2.4, -2.4, 11 - i * 2, .4)
            hatched(body, 0, 1.3, .34, start=.66)
        beak = 'M5.6,-8.8Q12,-9.4 15.4,-5.4Q15.4,-3.6 13.8,-3.4Q10,-5.2 6,-4.6Z'
        with at(.2, 0): line(beak, BLOCK, 1.4)
        flat(beak, CARVED), line('M6.4,-6.4Q11,-7 14.6,-4.6', BLOCK, .5)
        flat(circle(2.4, -8.2, 1.5), BLOCK), flat(circle(2.8, -8.6, .5), CARVED)
        stroke(-.2, -10.8, 5, -9.8, .6, BLOCK)
        for x in (-7, 0, 7):        # what is paid for it
            with at(x, 14.8): flat(circle(0, 0, 2.3), BLOCK), flat(star(4, 1.8, .6), CARVED)
        for x, y in ((-21.8, -18.4), (21.6, -18.8), (-21.8, 18.6)): flat(circle(x, y, 1.3), BLOCK), flat(circle(x - .3, y - .3, .5), CARVED)
    with at(84, 36, 1, 28):     # something was left behind
        feather = 'M-6,0Q-2,-3.4 6,-1.4Q8,0 6,1.2Q-2,3 -6,0Z'
        flat(feather, BLOCK), flat('M-5.4,0Q-2,-2.7 5.6,-1Q7,0 5.6,.8Q-2,2.3 -5.4,0Z', CARVED)
        line('M-9,0H5', BLOCK, .5), line('M-9,0H-5.4', CARVED, .5)
        for i in range(4): line(f'M{-2 + i * 1.8},0l1.4,-1.4', BLOCK, .3)


def waves(top, rows=7, start=0):
    """Water up to the lower edge."""
    dice = random.Random(top)
    for row in range(rows):
        for a in range(start - 4, 100, 13):
            a += dice.uniform(-3, 3) + row % 2 * 6
            stroke(a, top + row * 1.6, a + dice.uniform(6, 11), top + row * 1.6, .3)


@woodcut
def news_beacon():
    """A dark lighthouse, and one small light that has come to change that."""
    shining(70, 26, 3.6, 44, 34, .55)
    waves(39.4, 6)
    rock = 'M4,49L9,41L17,37.6L22,33H34L41,38L50,40.4L57,49Z'
    ink_and_card(rock, 1.6), hatched(rock, 24, 2.1, .5, start=.1, end=.62)
    tower = 'M21.6,34L23.4,13.6H32.4L34.2,34Z'
    ink_and_card(tower, 1.6)
    with inside(tower):
        for i in range(3): flat(f'M18,{16.6 + i * 6.4}H38v3.2H18Z', BLOCK)
        for i in range(11): stroke(21 + i * .06, 14 + i * 1.9, 26, 14 + i * 1.9, .34, BLOCK)
    ink_and_card(box(21.8, 11.8, 12.2, 1.8, .3), 1)
    ink_and_card(box(24, 5.8, 7.8, 6, .4), 1), flat(box(25, 6.8, 5.8, 4.2, .2), BLOCK)        # nobody at home
    ink_and_card('M22.8,5.8L27.9,1.4L33,5.8Z', 1)
    flat('M26.4,34V30Q27.9,28 29.4,30V34Z', BLOCK)
    for x, y, k in ((12, 10, 1), (42, 7.6, 1.2), (8, 20, .8), (47, 17, .9), (14.4, 28, .8)):       # who asked for quiet
        with at(x, y, k): line('M-4,-1.6Q-2,-2.6 0,0Q2,-2.6 4,-1.6', BLOCK, 2), line('M-4,-1.6Q-2,-2.6 0,0Q2,-2.6 4,-1.6', CARVED, .8)
    ink_and_card('M55,37H81Q79,43.4 73,43.4H62Q57,43 55,37Z', 1.4), hatched('M55,37H81Q79,43.4 73,43.4H62Q57,43 55,37Z', 0, 1.4, .34, start=.6)
    ink_and_card('M70,37L71,31.4Q74.4,29.4 77.6,31.4L78.6,37Z', 1.2), hatched('M70,37L71,31.4Q74.4,29.4 77.6,31.4L78.6,37Z', 84, 1.1, .3, start=.55)
    ink_and_card(circle(74.3, 27.4, 3.5), 1.2), flat(circle(73, 26.9, .5), BLOCK), flat(circle(75, 26.9, .5), BLOCK), ink_and_card(circle(73.3, 28.5, .8), .6)
    ink_and_card('M69.6,25.4Q70,21.6 74.4,21.6T79.2,25.4Z', 1)
    line('M72,32.4L69.4,29.4', BLOCK, 2.6), line('M72,32.4L69.4,29.4', CARVED, 1.5), line('M69.4,29.6V26.6', CARVED, .7)
    ink_and_card('M69.4,22Q72,25 69.4,26.8T69.4,22Z', .9)


@woodcut
def news_kettle():
    """It whistles. Somebody has been waiting for that."""
    shining(48, 22, 12, 56, 40, .5)
    flat('M-1,39.4H97V49H-1Z', CARVED)
    for y in 42, 45: line(f'M-1,{y}H97', BLOCK, .5)
    with at(48, 39.4, 1.18):
        ink_and_card('M9,-13.4Q15,-14.6 18.6,-21.4L21.4,-20Q19.4,-9 9.6,-5Z', 1.4)
        line('M-9,-17Q-10,-27.4 0,-27.4T9,-17', BLOCK, 3.2), line('M-9,-17Q-10,-27.4 0,-27.4T9,-17', CARVED, 1.7)
        body = 'M-8.4,-17.4H8.4Q14.4,-12 13,-3.4L11.4,0H-11.4L-13,-3.4Q-14.4,-12 -8.4,-17.4Z'
        ink_and_card(body, 1.4), hatched(body, 0, 1.5, .42, start=.56)
        ink_and_card('M-7.4,-17.4Q0,-21.6 7.4,-17.4Z', 1), ink_and_card(circle(0, -20.6, 1.4), .8)
        for x in -3.6, 2.6: flat(circle(x, -9.6, .9), BLOCK)
        line('M-3,-6.4Q-.4,-4.6 2,-6.4', BLOCK, .7)
        for i in range(3): line(f'M{22 + i * 2.4},{-23 - i * 1.4}q2.4,-2 1,-4.6t1,-4.6', BLOCK, 2), line(f'M{22 + i * 2.4},{-23 - i * 1.4}q2.4,-2 1,-4.6t1,-4.6', CARVED, .9)
    for x, k in ((10, 1), (24, 1.1), (80, 1.1), (91, .9)):
        with at(x, 39.4, k):
            cup = 'M-4.4,-7.6H4.4L3.4,0H-3.4Z'
            line('M4,-6.2Q7.4,-6 6.4,-3.4T3.6,-1.8', BLOCK, 2.2), line('M4,-6.2Q7.4,-6 6.4,-3.4T3.6,-1.8', CARVED, 1)
            ink_and_card(cup, 1.3), hatched(cup, 0, 1.1, .32, start=.55)
            for side in -1.4, 1.4: line(f'M{side},-9.4q-1.6,-1.6 0,-3.2t0,-3.2', BLOCK, 1.7), line(f'M{side},-9.4q-1.6,-1.6 0,-3.2t0,-3.2', CARVED, .7)


@woodcut
def news_bows():
    """One buoy, and two who want to be round it first."""
    for i in range(12): stroke(-4 + i % 3 * 5, 2.6 + i * 2.8, 100 - i % 4 * 6, 1 + i * 2.8, .3)
    waves(40, 6)
    ink_and_card('M44.4,40L46,31.4H51L52.6,40Q48.5,42 44.4,40Z', 1.4), flat('M45.6,36H51.6L52,38.4H45Z', BLOCK)
    line('M48.5,31.4V22', BLOCK, 2), line('M48.5,31.4V22', CARVED, .9), ink_and_card('M48.9,21.6L57,24L48.9,26.8Z', 1)
    for x, flip, turn in ((23, False, -7), (75, True, -9)):
        with at(x, 37.4, 1.12, turn if not flip else -turn, flip=flip):
            hull = 'M-17,-3H19Q16,5 9,5H-9Q-15,4.4 -17,-3Z'
            ink_and_card(hull, 1.5), hatched(hull, 0, 1.5, .36, start=.58)
            for a in -9, -3, 3, 9: flat(circle(a, -.2, 1), BLOCK)
            line('M1,-3V-29', BLOCK, 2.2), line('M1,-3V-29', CARVED, 1)
            sail, jib = 'M2.4,-28Q15,-18 13.4,-5.4H2.4Z', 'M-.6,-25Q-11,-13 -12.6,-5.4H-.6Z'
            for cloth in sail, jib: ink_and_card(cloth, 1.2), hatched(cloth, 78, 1.6, .36, start=.62)
            with at(7, -13): flat(star(5, 2.6, 1.1), BLOCK)


@woodcut
def news_stall():
    """Everything is for sale. Most of it is ladles."""
    for i in range(20): stroke(-2, 1.4 + i * 2, 98, 1.4 + i * 2, .26)
    flat('M-1,42.6H97V49H-1Z', CARVED)
    for a in range(-2, 98, 8): line(f'M{a},42.6L{a - 3},49', BLOCK, .5)
    flat('M19,14H77V43H19Z', BLOCK)
    for x in 19, 74.6: ink_and_card(f'M{x},12H{x + 2.4}V42.6H{x}Z', 1)
    for i, x in enumerate((27, 33.4, 39.8, 62, 68.4)):       # ladles
        with at(x, 16.6, 1, (-4, 3, -2, 4, -3)[i]): line('M0,-1V8.4', CARVED, .9), flat('M-2.4,8H2.4Q2.4,11.8 0,11.8T-2.4,8Z', CARVED)
    ink_and_card('M22.6,32H73.4V42.6H22.6Z', 1.2)
    for y in 35.4, 39: line(f'M22.6,{y}H73.4', BLOCK, .5)
    with at(51, 32, .94):        # who sells them
        ink_and_card('M-7,0L-6,-6.6Q0,-9.4 6,-6.6L7,0Z', 1.3), hatched('M-7,0L-6,-6.6Q0,-9.4 6,-6.6L7,0Z', 84, 1.3, .34, start=.56)
        ink_and_card(circle(0, -12.4, 5), 1.3), ink_and_card(circle(1.2, -11.4, 1.3), .8)
        for x in -1.8, 3: flat(circle(x, -13.2, .62), BLOCK)
        line('M-1.8,-8.8Q.6,-7.4 3,-8.8', BLOCK, .6), ink_and_card('M-5.6,-14.6Q-5.4,-19.4 0,-19.4T5.6,-14.6Z', 1.1)
    for i in range(8):           # the awning
        x = 14 + i * 8.5
        stripe = f'M{x + 2 - i * .3},3.4H{x + 9.6 - i * .3}L{x + 8.5},13.4Q{x + 4.25},17 {x},13.4Z'
        line(stripe, BLOCK, 1), flat(stripe, CARVED if i % 2 else BLOCK)
        if not i % 2: line(stripe, CARVED, .6)
    for x, k in ((7.4, 1), (88, 1.1)):
        with at(x, 42.6, k): ink_and_card('M-6,-9.6H6V0H-6Z', 1.3), line('M-6,-6.4H6M-6,-3.2H6M-3.4,-9.6V0M3.4,-9.6V0', BLOCK, .5)
    sack_shape(88, 32.4, .62, 6)


@woodcut
def news_carpenter():
    """A wall has been taken away. Everybody goes on as before."""
    for i in range(24): stroke(48 + 12 * math.cos(i), 24 + 10 * math.sin(i), 48 + 62 * math.cos(i), 24 + 52 * math.sin(i), .5)
    house = 'M7,45V8.4Q7,4 12,4H84Q89,4 89,8.4V45Z'
    ink_and_card(house, 1.6)
    for x, y, w, h in ((10, 7, 37, 16), (49.4, 7, 36.6, 16), (10, 25.6, 37, 16.6), (49.4, 25.6, 36.6, 16.6)): flat(box(x, y, w, h, .6), BLOCK)
    with at(21, 23):             # a boiler
        ink_and_card(box(-6, -12, 12, 12, 3), .6), hatched(box(-6, -12, 12, 12, 3), 0, 1.2, .34, start=.58)
        flat(circle(0, -5, 2.6), BLOCK), flat('M0,-7.2Q2.2,-4.6 0,-3T0,-7.2Z', CARVED), line('M0,-12V-16', CARVED, 1.6)
    with at(37, 23):             # somebody warms their feet
        flat('M-3.4,0V-6.4Q0,-8.6 3.4,-6.4V0Z', CARVED), flat(circle(0, -10, 3), CARVED), flat(circle(-1.5, -10.6, .45), BLOCK), flat(circle(.9, -10.6, .45), BLOCK), ink_and_card(circle(-1, -9.2, .8), .5)
    for i, (x, h) in enumerate(((55, 7), (60.4, 10), (66, 6), (71.6, 11), (77.4, 8), (82, 5))):       # tomatoes
        line(f'M{x},23V{23 - h}', CARVED, .7), flat(circle(x - 1.2, 23 - h, 1.7), CARVED), flat(circle(x + 1.4, 25 - h, 1.3), CARVED)
    flat('M12,42.2V39.4' + 'h5.4v-2.4' * 5 + 'h5.4V42.2Z', CARVED)       # stairs
    for x, y in ((14.6, 38.2), (20.6, 35.8), (25.4, 33.4), (31, 28.4), (36.4, 28.6)): flat(circle(x, y, 1.15), CARVED), flat(circle(x + .3, y - .3, .4), BLOCK)
    with at(60, 42.2):           # who did it
        flat('M-4.4,0L-3.6,-7Q0,-9 3.6,-7L4.4,0Z', CARVED), hatched('M-4.4,0L-3.6,-7Q0,-9 3.6,-7L4.4,0Z', 84, 1.1, .3, start=.55)
        flat(circle(0, -10.8, 3.3), CARVED), flat(circle(-.9, -11.4, .45), BLOCK), flat(circle(1.5, -11.4, .45), BLOCK), ink_and_card(circle(1, -10, .85), .5), line('M3,-6L9,-9.4', CARVED, 1.4)
    with at(70.4, 31.4, 1.1, 34): line('M0,9V-1', CARVED, 1.3), flat('M-4,-4.4H3Q5.4,-4 5.4,-1.4L3,-1H-4Z', CARVED)
    with at(79.6, 42.2): flat('M-3.6,0V-6H3.6V0Z', CARVED), line('M-3.6,-3H3.6', BLOCK, .5)


# ---- Deeds, in a round block ----

def deed(draw):
    @picture(32, 32, camel(draw), dark=0)
    def printed():
        flat(circle(16, 16, 15.6), BLOCK)
        line(circle(16, 16, 14.2), CARVED, .5)
        with inside(circle(16, 16, 14)): draw()
    return draw


def shining(x, y, near, far, n=20, width=.4):
    for i in range(n):
        turn = math.radians(i * 360 / n + 5)
        reach = far if i % 2 else far * .72
        stroke(x + near * math.cos(turn), y + near * math.sin(turn), x + reach * math.cos(turn), y + reach * math.sin(turn), width)


def ink_and_card(path, edge=1.2):
    """A carved piece with a line of ink around it."""
    line(path, BLOCK, edge), flat(path, CARVED)


@deed
def deed_build():
    """A hammer, and a board that it has met before."""
    shining(16, 20, 5, 17)
    ink_and_card('M3,22L28.6,20.4L29,24.4L3.4,26Z')
    for x in 8, 15, 22: stroke(x - 3, 24, x + 3, 23.4, .3, BLOCK)
    with at(16.4, 13.4, 1, -34):
        ink_and_card(box(-1.2, -2, 2.4, 15, .6)), hatched(box(-1.2, -2, 2.4, 15, .6), 0, .8, .22, start=.5)
        ink_and_card('M-6,-6H4Q7.6,-5.6 7.8,-2.4L4,-2H-6Z')
        hatched('M-6,-6H4Q7.6,-5.6 7.8,-2.4L4,-2H-6Z', 90, .9, .26, start=.56)


@deed
def deed_ship():
    """She has grown a deck."""
    for i in range(5): stroke(2 + i, 6 + i * 2.6, 30 - i, 6 + i * 2.6, .3)
    ink_and_card('M4,19H27.4Q25.6,26 20,26H10Q5.4,25 4,19Z'), hatched('M4,19H27.4Q25.6,26 20,26H10Q5.4,25 4,19Z', 0, 1.3, .3, start=.62)
    ink_and_card('M8,18.4V13.4H21L23.4,18.4Z')
    ink_and_card('M11,12.8V8.4H17.4V12.8Z')
    for x in 10.6, 14.2, 17.8: flat(circle(x, 16, 1), BLOCK)
    for x in 9, 13, 17, 21: flat(circle(x, 21.6, .9), BLOCK)
    line('M14.2,8.4V4.6', CARVED, .8), flat('M14.2,4.4L19,5.8L14.2,7.2Z', CARVED)
    for i in range(3): stroke(4 + i * 2, 27.4 + i * 1.3, 28 - i * 2, 27.4 + i * 1.3, .4)


@deed
def deed_ore():
    """What the Ore Lamp brings up."""
    shining(16, 15, 6, 18, 22)
    for x, y, k, turn in ((9.6, 25, 1, -16), (22.6, 25, .95, 15), (16, 25.6, 1.5, 2)):
        with at(x, y, k, turn):
            ink_and_card('M-3.4,0L-4,-7L0,-11.4L4,-7L3.4,0Z', 1)
            flat('M.4,-11L4,-7L3.4,0H.8Z', GREY), line('M-4,-7L.4,-6L4,-7M.4,-6L.8,0M.4,-6L0,-11.4', BLOCK, .45)
    flat('M2,25H30V32H2Z', CARVED), hatched('M2,25H30V32H2Z', 60, 2.2, .5)


@deed
def deed_gas():
    """Corked before it thinks better of it."""
    shining(16, 18, 8, 18, 24)
    jar = 'M13,9H19V12Q24.6,14 24.6,19.6Q24.6,26.4 20,27H12Q7.4,26.4 7.4,19.6Q7.4,14 13,12Z'
    ink_and_card(jar, 1.4)
    with inside(jar): flat('M6,18.6Q10,16.6 14,18.6T22,18.6T30,18.6V30H6Z', BLOCK)
    for x, y, r in ((12, 22.4, 1.5), (17.4, 21, 1), (20.4, 24, 1.3), (15.6, 25, .8)): line(circle(x, y, r), CARVED, .5)
    stroke(9.8, 17, 13, 13.6, .4, BLOCK)
    ink_and_card(box(12.8, 5, 6.4, 3.8, .8), 1)
    stroke(14, 7, 18, 7, .3, BLOCK)


@deed
def deed_battle():
    """Two bows that do not give way."""
    for i in range(13):
        turn = math.radians(i * 30)
        stroke(16 + 2.6 * math.cos(turn), 14.6 + 2.6 * math.sin(turn), 16 + (7.6 if i % 2 else 10.4) * math.cos(turn), 14.6 + (7.6 if i % 2 else 10.4) * math.sin(turn), .55)
    for flip in False, True:
        with at(32 if flip else 0, 0, flip=flip):
            hull = 'M-1,16.4H6.6Q11,15.8 14.8,11.4Q14.8,21.4 7,24.6H-1Z'
            ink_and_card(hull, 1.3)
            with inside(hull):
                for i in range(3): stroke(-2, 20.6 + i * 1.7, 11 - i * 1.8, 20.4 + i * 1.7, .3, BLOCK)
            ink_and_card('M-1,16V10.8H3.6L5.4,16Z', 1)
            for x in 3, 7.4: flat(circle(x, 18.4, .8), BLOCK)
    for i in range(3): stroke(4 + i * 2, 26.6 + i * 1.3, 28 - i * 2, 26.6 + i * 1.3, .4)


@deed
def deed_hire():
    """One more stool at the bar, and somebody's drink."""
    shining(16, 9, 5.4, 18, 22)
    with at(16, 12.6):
        ink_and_card('M-4.4,-7.4H4.4L3,0H-3Z', 1.2), flat('M-3.7,-5H3.7L2.8,-.6H-2.8Z', BLOCK)
        line('M4.4,-6H6Q7.2,-4 5.6,-2.4L3.8,-2', CARVED, .8)
        for x in -1.6, 1.2: line(f'M{x},-9q-1.2,-1.2 0,-2.4', CARVED, .6)
    ink_and_card('M7.6,13.2H24.4L23.6,16.4H8.4Z')
    for side in -1, 1: ink_and_card(f'M{16 + side * 5},16.4H{16 + side * 3}L{16 + side * 5.4},29H{16 + side * 7.8}Z', 1)
    ink_and_card('M9.6,22H22.4V23.8H9.6Z', .9)


@deed
def deed_crew():
    """A cap for whoever knows their post."""
    shining(16, 16, 10.6, 18, 26)
    ink_and_card(circle(16, 18.6, 7.6), 1.4)
    ink_and_card(circle(17.8, 19.8, 2), .9)
    for x in 13.4, 20.6: flat(circle(x, 17.6, .9), BLOCK)
    line('M13,23.2Q16,25 19,23.2', BLOCK, .7)
    ink_and_card('M6.4,12.2Q6.4,5.4 16,5.4T25.6,12.2L23.6,14.4H8.4Z', 1.3)
    flat('M8.4,12H23.6V14.4H8.4Z', BLOCK), ink_and_card('M9,14.2H24.6Q27,15 27.4,16.4Q18,14.8 9,16Z', .7)
    with at(16, 9): flat(star(5, 2.2, .9), BLOCK)


@deed
def deed_travel():
    """Another star, and a way there."""
    shining(21.6, 9.6, 4.6, 13, 18, .5)
    with at(21.6, 9.6): flat(star(5, 4.6, 1.9), CARVED)
    line('M5.6,26.4Q15,25.4 17.6,15.4', CARVED, .9, dash='1.8 1.8')
    with at(8, 24.6, .92, -14): ink_and_card('M-5.4,-1H5.6Q4.4,3.6 1.8,3.6H-2.2Q-4.6,3 -5.4,-1Z', 1.2), ink_and_card('M0,-1.4V-8.4Q4.4,-5 4,-1.4Z', .9)
    for x, y in ((6, 9), (11, 5.4), (27, 21), (22, 26), (9.6, 14.4)):
        with at(x, y): flat(star(4, 1.2, .4), CARVED)


@deed
def deed_study():
    """A book, and light to read it by."""
    shining(16, 11, 6, 18, 24)
    with at(16, 11.4, 1.15):
        ink_and_card('M-3.4,-3.4H3.4L2.8,4.6H-2.8Z', 1), ink_and_card('M-4.2,-3.4L0,-7L4.2,-3.4Z', 1)
        flat('M0,-2.4Q2.2,.6 0,3T0,-2.4Z', BLOCK)
    for side in -1, 1:
        page = f'M16,20.4Q{16 + side * 5},17.8 {16 + side * 11},19.4V27Q{16 + side * 5},25.4 16,28Z'
        ink_and_card(page, 1)
        for i in range(3): stroke(16 + side * 2, 22 + i * 1.7, 16 + side * 9, 20.9 + i * 1.7, .3, BLOCK)
