"""Where people pose and wait: before their ship for a photograph, and in the hall of the fleet with their luggage.
Lengths are those of the screen."""
from picture import *
from props import *


def boards(width, height, step, colour):
    for y in range(step, height, step): line(f'M0,{y}Q{width / 2},{y + step * .16} {width},{y - step * .1}', colour, 2.6, .9)


@picture(1120, 928, 'PhotographWall', dark=0, fits='xMidYMin slice')
def ship_side():
    """Their ship lies behind them. Portholes and lamp hang before it."""
    whole = box(0, 0, 1120, 928, 0)
    flat(whole, '#202C4E')
    boards(1120, 928, 136, '#151D36')
    flat(whole, gradient(560, 100, 860, [(0, '#FFD98A', .95), (.08, '#F0B45E', .7), (.3, '#B9744A', .46), (.65, '#6A4858', .24), (1, '#202C4E', 0)]))


@picture(1120, 112, 'PhotographDeck', dark=0, fits='none')
def deck():
    flat(box(0, 22, 1120, 90, 0), '#2C2230')
    flat(box(0, 0, 1120, 26, 0), '#7E5638'), flat(box(0, 0, 1120, 4, 0), '#B98A5A')
    for x in range(46, 1120, 104): line(f'M{x},4V26', '#4E3230', 2.4)


@picture(400, 330, 'PhotographNight', dark=0, fits='none')
def corners():
    """Laid over everybody: what no lamp reaches is ink."""
    flat(box(0, 0, 400, 330, 0), gradient(200, 130, 290, [(0, INK, 0), (.5, INK, .06), (.8, INK, .42), (1, INK, .78)]))


# ---- Crew on loan ----

def papered(width, height, lamps, reach, wall, floor):
    """A wall of boards that stand, a floor, and the light of some lamps."""
    whole = box(0, 0, width, height, 0)
    flat(whole, wall)
    for x in range(27, width, 54): line(f'M{x},0V{height}', INK, 3, .3)
    for x in lamps: flat(whole, gradient(x, 40, reach, [(0, '#FFD98A', .85), (.2, '#E39A50', .6), (.6, '#9A5A48', .3), (1, wall, 0)]))
    flat(box(0, height - floor, width, floor, 0), '#1B1A2C', .9), flat(box(0, height - floor, width, 5, 0), '#7A5A50')


@picture(558, 340, 'LoanBench', dark=0, fits='xMidYMax slice')
def waiting_hall():
    papered(558, 340, (140, 418), 300, '#2F3348', 64)
    line('M279,0V276', INK, 7, .5)


@picture(216, 220, 'LoanBay', dark=0, fits='none')
def bay():
    """Ready to go."""
    papered(216, 220, (108,), 210, '#3A2736', 34)
    lamp(108, -60, 'lamp', .9, 400)
    with at(160, 206): cut(box(0, -46, 42, 46, 5), TEAL, 5, 2.4), line('M13,-46v-9h16v9', BRASS[0], 3.4), line('M0,-30H42', TEAL[1], 2.4)


@picture(1160, 600, 'LoanHall', dark=0, fits='none')
def hall():
    papered(1160, 600, (580,), 700, '#2A2538', 0)
