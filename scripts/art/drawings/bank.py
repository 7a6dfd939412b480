"""The bank: a counter as wide as the screen, with the gift of the day on it. The picture is as wide as the screen and stands on its lower edge, so
what the screen puts on the counter keeps its place."""
import random

from drawings.bar import counter
from picture import picture
from pub import *

W, H, TOP = 320, 240, 178       # the counter's edge


def drawer(x, y):
    """Where somebody keeps their light."""
    with at(x, y):
        cut(box(0, 0, 12.4, 8.4, .7), ('#8A5E3A', '#4A2F34'), .7, .4)
        with lying():
            line(box(1.2, 1.2, 10, 6, .4), '#4A2F34', .35)
            flat(circle(6.2, 4.6, 1), BRASS[0])
            flat(circle(6.2, 4.2, .4), '#F6D78E')


def strong_wall(x, y, columns, rows, lit):
    """Small drawers, of which some never quite close."""
    with sheet(.6, 4): cut(box(x - 3, y - 3, columns * 14 + 4.4, rows * 10 + 4.4, 1.4), ('#5A3B3C', '#30202C'), 1.2, .5)
    for row in range(rows):
        for column in range(columns):
            drawer(x + column * 14, y + row * 10)
            if (column, row) in lit:
                with at(x + column * 14, y + row * 10):
                    flat(box(1, .2, 10.4, .8, .2), '#FFE7AE')
                    glowing(6.2, .4, 11, strength=.75)


def moonlit_window(x, y):
    """Tomorrow's gift waits on the sill, under a cloth."""
    pane = 'M0,64V18Q0,0 22,0T44,18V64Z'
    with at(x, y):
        with sheet(.6, 4), at(22, 32, 1.13), at(-22, -32): cut(pane, ('#6A4440', '#33232E'), 1.2, .5)
        flat(pane, '#16213F')
        with inside(pane):
            flat(pane, gradient(*spot(32, 14), 52, [(0, '#9FB6E8', .75), (.3, '#5470AE', .5), (1, '#16213F', 0)]))
            dice = random.Random(3)
            for _ in range(16): flat(circle(dice.uniform(2, 42), dice.uniform(2, 36), dice.choice((.25, .35))), PAPER, .8)
            flat(circle(33, 13, 5.4), '#E8EEFF')
            flat(circle(30.6, 11.8, 5), '#8FA6DA', .55)
            flat('M-2,60V48L5,44L11,48V45L18,40L25,45V50H31V46L37,42L46,47V66H-2Z', '#101A33')
            for a, b in ((4, 51), (15, 48), (21, 48), (35, 50)): flat(box(a, b, 1.5, 2, .2), '#F0B45A', .9)
        line('M22,0V64M0,26H44', '#4A3138', 2)
        line('M21.5,1V64M0,25.4H44', '#8FA6DA', .4, .5)
        with sheet(.6, 3): cut(box(-8, 64, 60, 4.4, .8), OAK, .8, .4)
        with at(22, 64):
            with sheet(.6, 3): cut('M-13,0C-14,-10 -11,-20 -6,-23Q0,-30 6,-23C11,-20 14,-10 13,0Q10,-2 7,0T0,0T-7,0T-13,0Z', ('#6F86BC', '#33436F'), 2.2, .6)
            line('M-5,-21C-8,-14 -9,-8 -9,-2M1,-25C0,-14 1,-8 0,-2M7,-21C8,-14 9,-8 8,-2', '#33436F', .6, .8)
            line('M-8,-20C-11,-13 -11.4,-8 -11.4,-3', '#C6D4F6', .6, .9)
            line('M-10,-14Q0,-10 10.6,-14', CORAL, 1.2, .75)
            line('M0,-12.4Q-6,-17 -6,-13T0,-12.4Q6,-17 6,-13T0,-12.4', CORAL, 1, .75)


def old_till(x, y):
    """Rings for everybody, also for those who only take."""
    with at(x, y):
        with sheet(.65, 4):
            cut('M-21,-44V-52Q-21,-57 -15,-57H-8Q0,-63 8,-57H15Q21,-57 21,-52V-44Z', BRASS, 1.2, .5)
            pipe('M24,-20H30V-34', STEEL, 1.5)
            cut(box(28.2, -40, 3.8, 7, 1.6), RED, .7, .4)
            cut('M-22,-46H22L26,-9H-26Z', BRASS, 1.8, .6)
            cut(box(-29, -10, 58, 10, 1), WOOD, 1, .5)
        glass_ = box(-17, -54, 34, 8, 1)
        flat(glass_, '#2A1720')
        flat(glass_, gradient(*spot(0, -52), 22, [(0, '#FFE3A0', .9), (1, '#8A4A36', .4)]))
        for i in range(3):
            with at(-10 + i * 10, -50): flat(star(4, 2.6, .9), '#FFF3CF')
        with lying():
            cut(box(-24, -7.6, 48, 5.4, .6), OAK, .7, .3)
            cut(box(-4, -5.6, 8, 1.6, .8), BRASS, .4, .3)
            for row in range(4):
                for column in range(5):
                    with at((column - 2) * (7.6 + row * .4), -39 + row * 8):
                        flat(circle(.2, .9, 2.6), '#5A3328')
                        cut(circle(0, 0, 2.5), RED if (row, column) == (3, 4) else PAGE, .5, .3)


@picture(W, H, 'BankRoom', dark=0, fits='xMidYMax slice')
def bank_room():
    everything = box(-2, -2, W + 4, H + 4, 0)
    lamp(160, 92, 'lamp', 1, 260)
    wall(-2, W + 2, -2, TOP)
    wall_light(everything, 160, 96, 150, strength=.95)
    strong_wall(14, 76, 7, 8, {(5, 1), (2, 4)})
    moonlit_window(244, 78)
    dusk(everything, 160, 116, 214)
    with sheet(0): hanging_lamp(160, 82, 'lamp', 2.1, -2)
    with at(W + 2, TOP): counter(W + 4, False)
    old_till(60, TOP - 4)
    with at(103, TOP - 4):     # a bell that nobody needs to ring
        with sheet(.5, 2): cut('M-5.4,0C-5.4,-7.4 5.4,-7.4 5.4,0Z', BRASS, .8, .5), cut(box(-6.4, -1, 12.8, 1.6, .6), WOOD, .4, .3), cut(circle(0, -6.4, 1), BRASS, .3, .3)
    flat(everything, gradient(160, TOP - 4, 190, [(0, '#FFC866', .3), (.3, '#C9743A', .12), (.6, INK, .1), (1, INK, .72)]))


@picture(100, 100, 'BankShine', dark=0)
def bank_shine():
    """Behind what can be taken."""
    flat(circle(50, 50, 50), gradient(50, 50, 50, [(0, '#FFF3CC', 1), (.3, '#FFE2A0', .8), (.5, '#FDD27E', .42), (.75, '#F4B45C', .12), (1, '#F4B45C', 0)]))


@picture(70, 50, 'BankCat', lit_from=(35, -40), dark=.6)
def bank_cat():
    """Where the gift stood it is still warm."""
    with at(31, 26, 3.8): cat()
