"""What hangs in the laboratory, over the plans: a lamp for each of its levels."""
from picture import *
from room import hanging_lamp


@picture(24, 24, 'LevelLamp', dark=0)
def level_lamp():
    hanging_lamp(12, 11, scale=2.6, top=0)


@picture(24, 24, 'LevelLampOut', dark=0)
def level_lamp_out():
    line('M12,0V4', '#33415F', .8)
    with at(12, 11, 2.6):
        flat('M-.7,-2.9H.7L2,-1.5H-2Z' + box(-1.5, 1.6, 3, .6, .2), '#33415F')
        flat('M-1.5,-1.5H1.5Q2,.2 1.2,1.6H-1.2Q-2,.2 -1.5,-1.5Z', '#232F4E')
