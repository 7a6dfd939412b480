"""What has happened, in a book: two ships meet in the night, and whoever writes it down has tea."""
import random

from drawings.woodcuts import BLOCK, shining, stroke
from picture import picture
from pub import *


@picture(400, 136, 'LogNight', dark=0, fits='xMidYMid slice')
def log_night():
    """The ships are put in by the screen, bow to bow."""
    everything = box(-2, -2, 404, 140, 0)
    flat(everything, '#121A30')
    flat(everything, gradient(200, 74, 190, [(0, '#F4B45C', .5), (.16, '#C9743A', .36), (.42, '#56324A', .3), (1, '#121A30', 0)], .62))
    dice = random.Random(8)
    for _ in range(46): flat(circle(dice.uniform(4, 396), dice.uniform(4, 84), dice.choice((.6, .8, 1.1))), PAPER, dice.choice((.4, .7)))
    for y, colour, seed in ((96, '#24365C', 1), (107, '#1C2B4B', 5), (118, '#141F39', 3)):
        points = ''.join(f'q{10},{-6 if i % 2 else 5} 20,0' for i in range(22))
        with sheet(.5, 4, 0, -1): flat(f'M{-20 + seed * 3},{y}{points}V150H-30Z', colour)
        line(f'M{-20 + seed * 3},{y}{points}', mix(colour, '#F4B45C', .22), .9, .7)


@picture(240, 160, 'LogMarks', dark=0)
def log_marks():
    """At the edge of a page: a compass rose, somebody's course, and where the mug stood."""
    with at(168, 82, 1.9):
        for r, w in ((30, .5), (28.4, .25), (21, .25)): line(circle(0, 0, r), BLOCK, w, .34)
        for i in range(48):
            a = math.radians(i * 7.5)
            near = 28.4 - (2.6 if i % 4 else 4.2)
            line(f'M{number(near * math.sin(a))},{number(near * math.cos(a))}L{number(28.4 * math.sin(a))},{number(28.4 * math.cos(a))}', BLOCK, .3, .34)
        for turn, far in [(45 + 90 * i, 15) for i in range(4)] + [(90 * i, 24) for i in range(4)]:
            with at(0, 0, turn=turn): flat(f'M0,0L-3.4,-4.4L0,{-far}Z', BLOCK, .4), flat(f'M0,0L3.4,-4.4L0,{-far}Z', BLOCK, .16)
    line('M4,150Q40,120 62,128T104,104', BLOCK, 1.3, .38, '5 4')
    for x, y in ((4, 150), (62, 128)): line(f'M{x - 3},{y - 3}l6,6m0,-6l-6,6', BLOCK, 1.3, .42)
    for r, w, k in ((21, 2.4, .16), (19.4, .8, .22)): line(circle(40, 46, r), '#6A3A2A', w, k)


@picture(160, 80, 'TaskBoard', dark=0, fits='none')
def task_board():
    """Boards on the wall of the harbour office, and a lamp over them."""
    everything = box(0, 0, 160, 80, 0)
    flat(everything, '#5A3B36')
    for y in range(8, 80, 8): line(f'M0,{y}H160', '#2E1D26', .24, .8)
    flat(everything, gradient(80, 22, 100, [(0, '#F4B45C', .5), (.3, '#B4603E', .3), (.6, '#2A1B2A', .2), (.85, '#1A1424', .7), (1, '#141020', .85)], .72))
