"""What the game lays over rooms: doors, seen from their edge in the opening of each room, and frames."""
from picture import *


@picture(1.2, 12.6, dark=0)
def door_leaf():
    """What slides down from the lintel that is drawn with the room."""
    flat(box(0, 0, 1.2, 12.6, .1), '#4A5A80')
    flat(box(.8, 0, .4, 12.6, .1), '#33415F')
    for y in (3, 7.4): flat(box(0, y, 1.2, .5, 0), '#33415F')
    flat(box(0, 11.6, 1.2, 1, .1), '#8A6A4A')


@picture(1.2, 1, dark=0)
def door_lamp():
    """Shines in the colour of what the door was set to."""
    flat(box(0, 0, 1.2, 1, .2), '#FFFFFF')


@picture(6, 6, 'effects/corner', dark=0)
def corner():
    """The upper left corner of a frame. The game gives it its colour and turns it."""
    flat('M0,1.4Q0,0 1.4,0H6V1H1.6Q1,1 1,1.6V6H0Z', '#FFFFFF')
