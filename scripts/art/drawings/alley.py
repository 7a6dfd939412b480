"""Two windows across an alley: friends send their letters on the washing line. 12 pixels of a screen are a unit, of which somebody is 19
high. People stand between the rooms and the walls."""
import random

from pub import *

W, H = 108, 36
WINDOW = 6.6, 5.6, 18, 19.6


def sides():
    for side in (0, 1):
        with at(W if side else 0, 0, flip=bool(side)): yield side


@piece(0, 0, W, H, (15, 4))
def alley_rooms():
    """What is behind the walls: the night in the middle, a lit room at each side."""
    flat(box(0, 0, W, H, 0), '#182340')
    dice = random.Random(6)
    for _ in range(24): flat(circle(dice.uniform(32, 76), dice.uniform(0, 22), dice.choice((.08, .11, .15))), PAPER, .75)
    flat('M56.6,3.6A3,3 0 1 0 58.2,7.6A2.7,2.7 0 0 1 56.6,3.6Z', '#FFEFC4')
    flat('M30,36V27L36,23L42,27V25L47,22L52,25V29H58V26L63,22.6L68,26V28L73,25L78,28V36Z', '#111A32')
    for x, y in ((35, 28.4), (38, 28.4), (46, 26.6), (62.4, 27.4), (72, 29)): flat(box(x, y, .9, 1.2, .1), '#E0A050', .8)
    for _ in sides():
        room = box(5, 4, 21, 23, .2)
        flat(room, '#B8683E')
        flat(room, gradient(*spot(15, 9), 15 * size(), [(0, '#FFE3A0', 1), (.4, '#F0A452', .8), (1, '#7A4640', .5)]))


def sock(material): cut('M-1,0H1V3.4L3,4.6Q3.4,6 2,6H.4Q-1,5.6 -1,4.4Z', material, .3, .2)


def shirt():
    cut('M-3,0H3L5.4,2.2L4,3.8L3,3V7.4H-3V3L-4,3.8L-5.4,2.2Z', LINEN, .5, .25)
    for y in (3.6, 5.2): line(f'M-2.8,{y}H2.8', BLUE[0], .5)


@piece(0, 0, W, H, (15, 4))
def alley_walls():
    """Each wall has a hole for its window, and flowers below it."""
    with outside(box(*WINDOW, .2)), outside(box(W - 24.6, *WINDOW[1:], .2)):
        for side in sides():
            with sheet(.6, 2):
                cut('M-1,-1H31V37H-1Z', tuple(mix(c, INK, .42) for c in (COPPER if side else TEAL)), 1.2, .45)
                with lying():
                    for a, b in ((2, 4), (6, 31), (24, 33), (3, 20), (26, 3)): flat(box(a, b, 3, 1.1, .2), INK, .2)
            cut(box(5.4, 4.4, 20.4, 22, .5), OAK, .7, .35)
            for x in (3.4, 27.8):
                cut(poly((x - 1.9, 5), (x + 1.9, 4.4), (x + 1.9, 26.4), (x - 1.9, 25.8)), tuple(mix(c, INK, .2) for c in (RED if side else GREEN)), .5, .3)
    for _ in sides():
        with sheet(.5, 1.4):
            cut(box(4.4, 25.6, 22.6, 2, .4), OAK, .6, .35)
            cut(box(8, 27.4, 15, 3.6, .4), WOOD, .5, .3)
        for i in range(5):
            with at(9.6 + i * 3, 27.6): leaves(3, 2)
            flat(circle(9.6 + i * 3, 24.4, .8), (CORAL, LAMP, PAPER, IRIS, CORAL)[i])
    for x in (30.4, 77.6): line(f'M{x},9.4V7', IRON[0], .6), cut(circle(x, 10.6, 1.3), BRASS, .3, .2)
    line('M30.4,9.4Q54,12.6 77.6,9.4M30.4,11.8Q54,16.6 77.6,11.8', STRAW[0], .28)
    with sheet(.4, 1.4):
        with at(37.4, 13.4, .9): sock(TEAL)
        with at(40.8, 13.8, .9): sock(RED)
        with at(68, 13.9, .9): shirt()


@piece(-4, -1, 8, 7, (0, -10))
def washed_letter():
    """Hangs on the line by two pegs."""
    cut(box(-3.6, 0, 7.2, 5, .2), PAGE, .5, .25)
    line('M-3.2,.5L0,3L3.2,.5', CORAL, .4)
    for x in (-2.4, 2.4): cut(box(x - .25, -.7, .5, 1.5, .1), OAK, .1, .1)
