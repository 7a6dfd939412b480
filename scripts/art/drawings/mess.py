"""Where the crew comes together when a battle is over."""
from picture import *
from props import *


@picture(180, 80, lit_from=(90, 12), dark=0, fits='none')
def mess_wall():
    """Planks in the light of a lantern that is a picture of its own. It may be drawn wider or narrower."""
    panelling(180, 80, panel=46, floor=66, step=10)
    line('M0,70.5H180M0,75.5H180', '#1A1428', .25)
    light = [(0, '#FFDC9A', .85), (.12, '#F4AE58', .66), (.34, '#C26A40', .42), (.66, '#7A3E4A', .2), (1, '#3A2A48', 0)]
    flat(box(0, 0, 180, 80, 0), gradient(90, 14, 96, light))
    flat(box(0, 0, 180, 80, 0), gradient(90, 26, 118, [(0, INK, 0), (.5, INK, 0), (1, INK, .6)]))


@picture(20, 34, lit_from=(10, 20), dark=0)
def mess_lantern():
    """Hangs on a cord from the ceiling."""
    halo(10, 21, 10, strength=.7)
    line('M10,0V11', WOOD[1], .7)
    line(circle(10, 12.4, 1.6), BRASS[1], .6)
    cut('M6.2,16.4Q10,11.4 13.8,16.4Z', BRASS, .6, .3)
    flat(box(6.8, 16.2, 6.4, 9.2, 1.6), '#F2A84A')
    glow(box(6.8, 16.2, 6.4, 9.2, 1.6), '#FFDF96', .8)
    with at(10, 24.6, .62): flame(9)
    for x in (6.8, 13.2): line(f'M{x},16.4V25.4', BRASS[1], .6)
    cut(box(5.8, 25.2, 8.4, 1.9, .6), BRASS, .5, .3)


@picture(34, 38, lit_from=(30, -20), dark=.6)
def mess_barrel():
    """Somebody slept through it all."""
    with at(16, 37): barrel(21, 24)
    with at(15.4, 13, 1.15): cat()
    with at(29.6, 37, 1.5): mug()


@picture(24, 24, lit_from=(4, -8), dark=.5)
def mess_parcel():
    """What was won, until somebody pulls the string."""
    cut(box(3, 6.4, 18, 15, 1.2), STRAW, 1.4, .5)
    flat(poly((3, 6.9), (12, 12.6), (21, 6.9)), STRAW[1], .35)
    for path in ('M12,6.6V21.2', 'M3.2,14H20.8'): line(path, RED[0], 1.1)
    for side in (-1, 1): line(f'M12,6.6q{side * 1.2},-4.4 {side * 4.4},-3.8t{-side * 4.4},3.8', RED[0], 1.1)
