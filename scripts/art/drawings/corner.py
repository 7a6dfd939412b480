"""The corner of the ship where crew stand when they are looked at."""
from picture import *
from props import *


def picture_of_wall(draw): return picture(112, 93, lit_from=(58, 18), dark=0, fits='xMidYMax slice')(draw)


@picture_of_wall
def crew_corner():
    """Planks in the light of a lamp that hangs outside the picture. It may be drawn wider or narrower."""
    panelling(112, 93, panel=58, floor=77)
    line('M0,81H112', '#1A1428', .2)
    light = gradient(60, 15, 78, [(0, '#FFC866', .8), (.12, '#EE9A4A', .62), (.35, '#B4603E', .5), (.65, '#7A3E4A', .28), (1, '#3A2A48', 0)])
    flat(box(0, 0, 112, 93, 0), light)
    dark = gradient(60, 22, 96, [(0, INK, 0), (.45, INK, 0), (1, INK, .62)])
    flat(box(0, 0, 112, 93, 0), dark)


@picture(50, 12, lit_from=(28, -30), dark=.7)
def crew_stand():
    """Whoever is looked at stands on it."""
    cut('M2,4.4V7.6C2,11.4 48,11.4 48,7.6V4.4Z', WOOD, .8, .2)
    cut(circle(25, 4.4, 23, 3), OAK, .5, .3)
    flat(circle(25, 4.8, 17, 2), INK, .35)


@picture(26, 38, lit_from=(40, -20), dark=.6)
def crew_kettle():
    """They are in no hurry."""
    for a, b in ((5, 3), (21, 23)): pipe(f'M{a},21L{b},37', WOOD, 2)
    line('M5,30H21', WOOD[1], 1.2)
    cut(box(1.6, 18.6, 22.8, 3, .8), OAK, .7, .4)
    line('M8.6,11.6C8.6,5 17.4,5 17.4,11.6', WOOD[0], .9)
    cut('M18,14.6L23,10L23.8,11L19,17.2Z', LINEN, .5, .3)
    cut('M6,18.4C4.6,12.6 9,9.6 13,9.6C17,9.6 21.4,12.6 20,18.4Z', LINEN, 1, .5)
    line('M6,15.2H20', TEAL[0], 1)
    flat(circle(13, 9, 1.1), CORAL)
    with at(24.4, 7.6, .8): steam(6)
