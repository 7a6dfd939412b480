"""A season of a league is a race through one night: the moon sets when it ends, and the prizes belong to the last three buoys. Lengths are
those of the screen."""
import random

from pub import *
from drawings import houses

W, H = 1328, 470


def water(y, colour, edge, shift):
    waves = f'M{-80 + shift},{y}' + 'q22,-13 44,0t44,0' * 18
    flat(f'{waves}V{y + 200}H-80Z', colour)
    line(waves, edge, 1.6, .8)


def buoy(x, y, place):
    glowing(x, y - 92, 70, strength=.4)
    cut(f'M{x - 20},{y - 8}L{x - 9},{y - 84}H{x + 9}L{x + 20},{y - 8}Z', RED, 5, 1.6)
    flat(f'M{x - 16},{y - 36}L{x - 13},{y - 58}H{x + 13}L{x + 16},{y - 36}Z', PAPER)
    cut(f'M{x - 30},{y - 14}H{x + 30}Q{x + 26},{y + 12} {x},{y + 12}T{x - 30},{y - 14}Z', IRON, 4, 1.6)
    flat(circle(x, y - 92, 8), '#FFF0C8')
    for i in range(place): flat(circle(x - 5 * (place - 1) + i * 10, y - 47, 3), INK)


@piece(0, 0, W, H, (W - 100, 60))
def race_night():
    """Sky, land and its beacon. Boats and buoys lie in the waves before it."""
    sky = box(0, 0, W, H, 12)
    with inside(sky):
        flat(sky, '#1A2545')
        flat(sky, gradient(W / 2, 0, 900, [(0, '#101830', 1), (.5, '#22305A', .8), (1, '#1A2545', 0)], .5))
        dice = random.Random(4)
        for _ in range(44): flat(circle(dice.uniform(0, W), dice.uniform(0, 210), dice.choice((1.2, 1.6, 2.2))), PAPER, .6)
        flat(f'M{W - 250},300Q{W - 120},200 {W},190V320Z', '#121B33')
        houses.LIT[0] = True
        with at(W - 70, 212, 3.4): houses.lighthouse()
        glowing(W - 70, 140, 150, strength=.45)
        water(288, '#1E2C54', '#3F5590', 0)


@piece(0, 0, W, 170, (W - 100, -60))
def race_waves():
    """One lane of the race; it lies before the boats of the one behind it."""
    with inside(box(-10, 0, W + 20, 170, 0)): water(20, '#172242', '#324578', -14)


for place in (1, 2, 3):
    @piece(-80, -170, 160, 190, (-60, -200), name=f'RaceBuoy{place}')
    def draw(place=place): buoy(0, 0, place)


def boat(name, sail, dark, page, hull):
    @piece(-66, -126, 180, 146, (-60, -160), name=name)
    def draw():
        pipe('M-8,-8V-122', OAK, 5)
        cut('M-2,-118Q58,-84 60,-22Q30,-16 -2,-22Z', (sail, dark), 6, 1.6)
        cut('M-14,-104Q-40,-62 -44,-24L-14,-24Z', (page, PAGE[1]), 4, 1.4)
        cut('M-62,-16H66Q58,12 38,16H-40Q-58,10 -62,-16Z', (hull, '#45242C'), 6, 1.6)
        line('M-56,-6H61', '#DCCBAF', 2.4, .6)
        pipe('M62,-16Q72,-30 80,-28', BRASS, 3)
        flat(box(76, -27, 8, 11, 2), '#FFE9B4')
        glowing(80, -20, 24, strength=.7)


boat('RaceBoat', '#3F5C86', '#28405F', mix(PAGE[0], INK, .34), '#6E3A30')
boat('RaceBoatOwn', '#5C8A4A', '#3A5C34', PAGE[0], '#8A4634')


@piece(-120, -120, 240, 240, (0, -60))
def race_moon():
    glowing(0, 0, 120, '#FFE3A0', .4)
    flat(circle(0, 0, 26), '#FFF0C8')
    for x, y, r in ((-8, -6, 4.4), (7, 8, 6), (10, -9, 3)): flat(circle(x, y, r), '#EBCF96')
