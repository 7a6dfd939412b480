"""A fleet's clubhouse, as somebody sees it who has none: they keep a chair free. 16 pixels of a screen are a unit."""
from drawings.post import H, WIDE, room_at_night
from figure import head
from pub import *


def frame(x, y, k=1.0, turn=0, who=(), colour='#7A4A3A'):
    """A portrait, or a back that says who hangs here next."""
    with at(x, y, k, turn):
        cut(box(-3.6, -4.4, 7.2, 8.8, .5), BRASS, .5, .3)
        pane = box(-2.8, -3.6, 5.6, 7.2, .3)
        flat(pane, colour)
        if who:
            with inside(pane), lying(), at(-.5, 10.2, .68): head(*who)


CREW = (((6.4, 17.4), ('Wheat', 'Round Eyes', 'Full Beard', 'Peaked Cap'), '#3B5B6E'), ((15, 15.6), ('Ebony', 'Sharp Eyes', 'Easy Smile', 'Head Scarf'), '#7A4A3A'),
        ((31.4, 17.2), ('Walnut', 'Storm Curls', 'Calm Eyes', 'Great Moustache'), '#4E6646'))


def armchair():
    """Red, and nobody has sat in it since it was dusted. Stands on 0,0."""
    with sheet(.65, 3):
        for x in (-6.4, 5.2): cut(box(x, -2.4, 1.5, 2.6, .3), WOOD, .3, .2)
        cut('M-6.6,-5V-17Q-6.6,-20.6 0,-20.6T6.6,-17V-5Z', RED, 1.3, .5)
        with lying():
            for x, y in ((-3, -16.4), (0, -17.4), (3, -16.4), (-1.6, -13.6), (1.6, -13.6)): flat(circle(x, y, .42), '#6A2A30')
        cut(box(-6.8, -8.6, 13.6, 6.8, 1.6), ('#D8654C', '#84333A'), 1, .5)
        for side in (-1, 1): cut(box(side * 7.6 - 1.7, -11.2, 3.4, 9.6, 1.6), RED, .8, .45)


def table_with_tea():
    with sheet(.6, 3):
        cut('M-.8,0L-.5,-8H.5L.8,0Z', WOOD, .4, .3), cut(circle(0, 0, 2.8, .8), WOOD, .3, .2)
        cut(circle(0, -8.6, 4.6, 1.1), OAK, .5, .35)
        with at(-.6, -9.2): mug()
        with at(.4, -12.2, .7): steam(6)


def long_table():
    """Where the others sit, when they are not out there. From 0 to the right, stands on 0."""
    with sheet(.6, 3):
        for x in (5, 40): cut(f'M{x},0L{x + 1},-9H{x + 3}L{x + 4},0Z', WOOD, .5, .3)
        cut(box(0, -10.6, 49, 2, .5), OAK, .6, .35)
    for x in (10, 20, 30):      # chairs that are up, for somebody has swept
        with sheet(.5, 2), at(x, -10.8):
            cut(box(-2.8, -1.5, 5.6, 1.4, .4), WOOD, .4, .25)
            for side in (-1, 1): pipe(f'M{side * 2.2},-1.4V-8.4', WOOD, .7)
    with at(42, -10.7): candle()


def candle():
    cut(box(-1.6, -.7, 3.2, .7, .3), BRASS, .2, .15), cut(box(-.6, -3.6, 1.2, 3, .2), PAGE, .3, .2)
    flat('M0,-6.2Q1.1,-4.6 0,-3.8Q-1.1,-4.6 0,-6.2Z', '#FFE7AE')
    glowing(0, -4.8, 9, strength=.6)


def clubhouse(has_asked):
    everything = box(-1, -1, WIDE + 2, H + 2, 0)
    lamp(19, 24, 'lamp', 1, 200)
    flat(everything, '#33303F')
    for x in range(3, WIDE, 5): line(f'M{x},0V{H}', INK, .25, .3)
    wall_light(everything, 19, 24, 40, strength=.95)
    wall_light(everything, 107, 40, 22, strength=.5)
    flat(box(0, 50, WIDE, 12, 0), '#3A2836')
    for y in (52, 54.6, 57.4): line(f'M0,{y}H{WIDE}', '#1E1426', .25, .8)
    flat(box(0, 49.6, WIDE, .6, 0), '#8A5A48')
    dusk(everything, 24, 36, 118, .8)
    with sheet():
        for (x, y), who, colour in CREW: frame(x, y, who=who, colour=colour)
    flat(box(19.6, 10.6, 7.2, 8.8, .5), '#EBC08A', .12)
    with sheet(): cut(circle(23.2, 11.2, .55), STEEL, .2, .2)
    flat(circle(19, 53.6, 17, 3.6), '#7A3A3A', .8), line(circle(19, 53.6, 15, 3), '#C48A3A', .4, .7)
    with at(65, 54.6): long_table()
    with at(17.6, 54, 1.14): armchair()
    with at(31, 55.4): table_with_tea()
    if has_asked:
        with sheet(), at(17.8, 40.6, 1.25, -5):
            cut(box(-3.6, -4.4, 7.2, 8.8, .5), BRASS, .5, .3)
            with lying(): flat(box(-2.8, -3.6, 5.6, 7.2, .3), '#2E4A66'), flat('M-2.4,3.6Q-2.2,.9 0,.9T2.4,3.6Z', '#8FA6DA'), flat(circle(0, -.9, 1.7), '#8FA6DA')
        with sheet(), at(9, 55.6, 1, 74): cut(box(-.5, -7, 1, 7, .3), OAK, .3, .2), cut(box(-2, -8.4, 4, 1.9, .3), STEEL, .3, .2)
    else:
        with sheet(.5, 1.4), at(16.6, 46.2, .9): cat()
    with sheet(0): hanging_lamp(19, 22.4, 'lamp', 1.3, top=-1)
    glowing(19, 24, 24, strength=.5)


@room_at_night
def free_chair(): clubhouse(False)


@room_at_night
def free_nail():
    """They have the portrait already."""
    clubhouse(True)
