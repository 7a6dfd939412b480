"""What Old Tern brings along: the plank that he stands on, his pole, and a paper hand. 8 pixels to a unit."""
from picture import picture
from props import *

HEMP = '#C09A66', '#5E4536'


@picture(64, 6, lit_from=(30, -20), dark=.7, fits='none')
def guide_plank():
    """As long as the board below it and a little more."""
    plank = box(.4, 1, 63.2, 2.4, .4)
    cut(plank, OAK, .5, .26)
    with inside(plank): line('M3,2.5Q12,2.1 21,2.6T40,2.3T63,2.6', OAK[1], .16, .7)


@picture(4, 60, lit_from=(30, 60), dark=0, fits='none')
def guide_rope():
    """Comes out of the dark above, so that it crosses nothing that one reads. It ends in an eye, through the plank."""
    name = new_id()
    for colour, width, dash in ((HEMP[1], .8, None), (HEMP[0], .46, '.9 .5')):
        add(f'<linearGradient id="{name}{width}" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="16"><stop offset="0" stop-color="{colour}" '
            f'stop-opacity="0"/><stop offset="1" stop-color="{colour}"/></linearGradient>')
        line('M2,0V58.6M2.01,0', f'url(#{name}{width})', width, dash=dash)
    flat(circle(2, 58.8, .8), HEMP[0])
    flat(circle(2, 58.8, .4), HEMP[1])


@picture(60, 3, lit_from=(60, -10), dark=.4, fits='none')
def guide_pole():
    """From behind his hand, on the left, to the flame."""
    pipe('M.6,1.4H59.4', ('#A8743F', '#4E3230'), 1.3)


@picture(40, 40, lit_from=(20, 12), dark=0)
def guide_flame():
    """The arrow. It burns upwards, wherever the pole points; its cup is at 20,24."""
    flat(circle(20, 21, 19), gradient(20, 21, 19, [(0, '#FFEFC4', .95), (.1, '#FBC765', .7), (.3, '#E08A46', .36), (.65, '#8A4A5A', .14), (1, '#56324A', 0)]))
    cut('M17.6,23.6H22.4L21.2,27H18.8Z', COPPER, .4, .25)
    for path, colour in (('M20,16.4C22.4,19.6 23,21.4 22.6,23A2.6,2.6 0 0 1 17.4,23C17,21.2 19.1,20 20,16.4Z', '#F08A34'),
                         ('M20.1,19.2C21.6,21.2 21.8,22.4 21.5,23.3A1.55,1.55 0 0 1 18.5,23.3C18.3,21.9 19.5,21.4 20.1,19.2Z', '#FFD780'),
                         ('M20.1,21.6C20.9,22.7 20.9,23.3 20.7,23.8A.78,.78 0 0 1 19.3,23.8C19.2,23 19.8,22.8 20.1,21.6Z', '#FFFBEF')): flat(path, colour)


@picture(18, 28, lit_from=(-16, -16), dark=.6)
def paper_hand():
    """Shows how: its finger tip is at 7,2."""
    with at(7, 3.6):
        cut('M-1.4,17.4L-.6,23.4H8.4L9.4,17Z', RED, .8, .3)
        cut('M-1.75,8V0A1.75,1.75 0 0 1 1.75,0V6.4L6.6,7.4C8,7.7 8.4,8.8 8.2,10.2L7.4,16.6H-1L-5.6,11.4C-6.7,10.1 -5.2,8.4 -3.6,9.5Z', PAGE, .9, .3)
        line('M2.8,8.6V10.6M5,9V10.8', PAGE[1], .3)
