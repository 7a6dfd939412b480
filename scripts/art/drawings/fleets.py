"""Fleets: the houses that one finds them in, and the wall on which their members hang."""
import random

from drawings.flags import CLOTH, FLAGS
from picture import picture
from pub import *

# ---- To find one: a house on its quay, in the colour of its flag. The game lights the windows ----

GABLE = 'M1,44V10h4.4v-3h4.4v-3h4.4v-3h7.6v3h4.4v3h4.4v3h4.4V44Z'


def house(number, cloth):
    @piece(0, -2, 37, 46, (18, 4), f'FleetHouse_{number}')
    def draw():
        cut(GABLE, tuple(mix(colour, INK, k) for colour, k in zip(CLOTH[cloth], (.4, .46))), 1.6, .5)
        for i, x in enumerate((0, 4.4, 8.8, 13.2, 20.8, 25.2, 29.6)):       # the steps of the gable are capped
            cut(box(1 + x - .4, (10, 7, 4, 1, 4, 7, 10)[i] - .7, 8.4 if i == 3 else 5.2, 1, .2), (mix(PAGE[0], INK, .5), mix(PAGE[1], INK, .6)), .3, .25)
        cut(circle(18, 7.4, 2.3), OAK, .4, .25), flat(circle(18, 7.4, 1.6), '#FFD58A'), line('M18,5.8V9M16.4,7.4H19.6', OAK[1], .3)
        cut(box(14.4, 38.6, 7.2, 6, .4), WOOD, .5, .3)
        flat(box(15.2, 39.2, 5.6, 5.4, .3), '#F7BE62')
        cut(poly((15.2, 39.2), (18, 40), (18, 45.4), (15.2, 44.6)), TEAL, .4, .25)


for i, (cloth, *_) in enumerate(FLAGS): house(i + 1, cloth)


@piece(0, 0, 74, 58, (37, 20))
def fleet_quay():
    """Night behind the house."""
    flat(box(0, 0, 74, 58, 0), '#141E38')
    flat(box(0, 0, 74, 58, 0), gradient(37, 30, 44, [(0, '#A8643C', .5), (.5, '#6A4440', .26), (1, '#141E38', 0)]))
    dice = random.Random(8)
    for _ in range(26): flat(circle(dice.uniform(0, 74), dice.uniform(0, 30), dice.choice((.07, .1, .14))), PAPER, .75)
    flat('M65,4.9A3.6,3.6 0 1 0 66.6,9.4A3.2,3.2 0 0 1 65,4.9Z', '#FFEFC4')
    for x, y, a in ((-2, 31, 12), (8, 28, 9), (58, 29, 10), (66, 32, 12)):
        flat(f'M{x},49V{y}L{x + a / 2},{y - 3.6}L{x + a},{y}V49Z', '#101830')
        for i in range(3): flat(box(x + 1.6 + i * 3, y + 3 + i % 2 * 4, 1.1, 1.5, .1), '#C98A4A', .65)


@piece(0, 0, 74, 58, (12, 30))
def fleet_quay_front():
    """Somebody moves in: their armchair hangs on the crane."""
    pipe('M52,13.4L65,10.6', OAK, 1.2), pipe('M53,18L60,12', OAK, .7)
    line('M63.4,11V25', STRAW[0], .35), line('M64.4,11L67,38', STRAW[0], .3)
    line('M60.6,27.4L63.4,25L66.4,27.4', STRAW[0], .35)
    with at(63.4, 33.4):
        cut('M-2.6,-5.6Q0,-7.4 2.6,-5.6V1H-2.6Z', RED, .7, .3)
        cut(box(-3.8, -2.6, 2, 5, .9), RED, .5, .3), cut(box(1.8, -2.6, 2, 5, .9), RED, .5, .3)
        cut(box(-2.2, -.6, 4.4, 2, .7), ('#E8604C', '#93353A'), .4, .3)
        for x in (-3, 2.2): cut(box(x, 2.3, .8, 1.3, .1), OAK, .2, .1)
    cut(box(-1, 48.4, 76, 2.6, .2), STONE, .8, .35)
    pipe('M12.6,48.4V37', IRON, .6)
    cut('M10.9,33.6H14.3L13.8,37H11.4Z', IRON, .3, .2), flat('M11.2,34H14L13.6,36.7H11.6Z', '#FFEFC4'), cut('M10.4,33.8L12.6,32L14.8,33.8Z', IRON, .3, .2)
    flat(circle(12.6, 35.4, 13), gradient(12.6, 35.4, 13, [(0, '#FFD98A', .5), (.4, '#F0A452', .2), (1, '#F0A452', 0)]))
    flat(box(0, 51, 74, 8, 0), '#0E162B')
    for i in range(16): line(f'M{21 + i * 7 % 32},{52.4 + i * 5 % 5 * 1.1}h{1 + i % 3}', '#F0B45A', .34, .5)
    line('M11.4,52.4h2.4M10.8,54h3.4M11.8,55.6h1.8', '#FFD98A', .3, .6)
    for y in (52.6, 55): line(f'M0,{y}' + 'q1.6,-.9 3.2,0t3.2,0' * 12, '#22335A', .22)


# ---- The clubhouse ----

@picture(1048, 780, 'FleetWall', dark=0, fits='none')
def wall():
    """Wallpaper over a floor. It stretches with the screen; its lamps do not."""
    whole = box(0, 0, 1048, 780, 0)
    flat(whole, '#3A2A3A')
    for x in range(30, 1060, 40): line(f'M{x},0V680', INK, 12, .1)
    flat(whole, gradient(556, 50, 640, [(0, '#FFD98A', .72), (.25, '#E0A050', .5), (.6, '#8A5A48', .26), (1, '#3A2A3A', 0)]))
    flat(box(0, 674, 1048, 110, 0), '#1F1828', .86)
    flat(box(0, 674, 1048, 9, 0), '#7A5548')


@piece(-6, -6, 12, 12, (0, 0))
def fleet_lamp():
    line('M0,-6V-2.6', '#141A2C', .8), line('M0,-6V-2.6', '#B9825A', .26)
    flat(circle(0, 0, 6), gradient(0, 0, 6, [(0, '#FFE9B0', .8), (.5, '#F0A452', .25), (1, '#F0A452', 0)]))
    for path in 'M-.7,-2.9H.7L2,-1.5H-2Z', box(-1.5, 1.6, 3, .6, .2): flat(path, '#2A2233')
    flat('M-1.5,-1.5H1.5Q2,.2 1.2,1.6H-1.2Q-2,.2 -1.5,-1.5Z', '#FFF3D0')


@picture(108, 140, 'PortraitCandidate', dark=0)
def candidate():
    """Half unwrapped."""
    lamp(54, -60, 'lamp', .9, 300)
    with at(4, 20):
        cut(box(0, 0, 100, 116, 3) + 'M7,7v102h86v-102Z', WOOD, 3, 1.4)
        cut('M-2,118V66L28,80L54,62L76,78L102,58V118Z', STRAW, 6, 1.6)
        line('M30,79V118M-2,100H102', RED[0], 3)
