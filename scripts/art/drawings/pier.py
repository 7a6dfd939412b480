"""The pier of a task: a lamp for each step, and the reward at its end. 4 pixels to a unit."""
from picture import picture
from props import *

DECK = 40                  # how high one walks


@picture(400, 51, lit_from=(200, 0), dark=0, fits='xMidYMax slice')
def pier():
    """Longer than any task, and nobody knows who paid for it."""
    name, sky = new_id(), 'M0,0H400V51H0Z'
    add(f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">'
        f'<stop offset="0" stop-color="#121A32"/><stop offset="1" stop-color="#22305A"/></linearGradient>')
    flat(sky, f'url(#{name})')
    flat(''.join(circle(x * 4.1 % 400, 4 + x * 7.3 % 24, .32) for x in range(7, 400, 11)), PAPER, .7)
    for y, colour, edge, shift in ((46.4, '#1C2A50', '#34467A', 0), (49.4, '#16213F', '#283761', -4)):
        water = f'M{shift - 10},{y}' + 'q2.5,-1.6 5,0t5,0' * 42
        flat(water + 'V60H-20Z', colour)
        line(water, edge, .22, .8)
    lamp(200, -60, strength=.8, reach=400)
    for x in range(5, 400, 17): pipe(f'M{x},{DECK + 2}V{DECK + 14}', ('#4A3640', '#271D2C'), 2.2)
    cut(f'M-4,{DECK}H404V{DECK + 3}H-4Z', OAK, .6, .3)
    line(''.join(f'M{x},{DECK + .3}V{DECK + 2.8}' for x in range(4, 400, 9)), OAK[1], .3)


def post(lit):
    with at(40, 56):
        pipe('M0,0V-17Q0,-20 3.4,-20', IRON, 1.1)
        cut('M1.2,-19.4H5.6L6.6,-17.8H.2Z', IRON, .3, .2)
        flat('M.9,-17.8H5.9L5.3,-13.4H1.5Z', '#FFEFC4' if lit else '#2A3758')
        if lit: flat('M3.4,-17.2Q5,-15 3.4,-13.9Q1.8,-15 3.4,-17.2Z', '#F4A22E')
        cut(box(1, -13.6, 4.8, 1, .3), IRON, .2, .15)


@picture(86, 60, lit_from=(44, 40), dark=0)
def pier_lamp():
    """Stands at 40,56; its light is at 43,40."""
    light = [(0, '#FFEFC4', .85), (.08, '#FBC765', .6), (.25, '#D98543', .34), (.55, '#8A4A50', .2), (1, '#56324A', 0)]
    flat(circle(43.4, 40.4, 40), gradient(43.4, 40.4, 40, light))
    post(True)


@picture(86, 60, lit_from=(-40, -40), dark=0)
def pier_lamp_out(): post(False)


@picture(16, 12, lit_from=(-10, -10), dark=.5)
def pier_crate():
    """What the reward lies on."""
    with at(2.5, 11.4): crate(11, 8)
