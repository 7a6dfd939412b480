"""What the game lays over rooms: doors, seen from their edge in the opening of each room."""
from picture import *


@picture(1.2, 12.6, dark=0)
def door_leaf():
    """What slides down from the lintel that is drawn with the room."""
    flat(box(0, 0, 1.2, 12.6, .1), BLUE[0])
    flat(box(.85, 0, .35, 12.6, .1), BLUE[1])
    for y in (3, 7.4): flat(box(0, y, 1.2, .6, 0), NAVY[1])
    flat(box(0, 11.2, 1.2, 1.4, .1), BRASS[0])
