"""What hangs in the laboratory, over the plans: a lamp for each of its levels."""
from picture import *

CAP, GLASS_OF_LAMP, FOOT = 'M-.7,-2.9H.7L2,-1.5H-2Z', 'M-1.5,-1.5H1.5Q2,.2 1.2,1.6H-1.2Q-2,.2 -1.5,-1.5Z', box(-1.5, 1.6, 3, .6, .2)


@picture(24, 24, 'LevelLamp', dark=0)
def level_lamp():
    line('M12,0V4', '#6A4440', .8)
    with at(12, 11, 2.6):
        flat(CAP + FOOT, '#3A2A3C')
        flat(GLASS_OF_LAMP, '#FFF3D0')
        flat('M0,-1Q1.1,.4 0,1.2Q-1.1,.4 0,-1Z', '#FBC765')


@picture(24, 24, 'LevelLampOut', dark=0)
def level_lamp_out():
    line('M12,0V4', '#33415F', .8)
    with at(12, 11, 2.6):
        flat(CAP + FOOT, '#33415F')
        flat(GLASS_OF_LAMP, '#232F4E')
