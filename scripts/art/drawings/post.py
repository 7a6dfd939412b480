"""The harbour's post office. Gulls bring it, somebody stamps it, and the bellows blow it through a pipe to its captain.
16 pixels of a screen are a unit."""
from figure import head, somebody
from picture import picture
from pub import *

W, H, WIDE = 38, 58.5, 120


def letter(x, y, turn):
    with at(x, y, turn=turn): cut(box(-1, -3.6, 2, 3.6, .1), PAGE, .3, .15)


def pigeonholes():
    """Two of them are real ones."""
    cut(box(1.6, 12.6, 23, 24.4, .4), WOOD, .8, .35)
    for row in range(4):
        for column in range(4):
            x, y, kind = 2.5 + column * 5.5, 13.5 + row * 5.8, row * 4 + column
            hole = box(x, y, 4.9, 5, .3)
            flat(hole, '#231826')
            with inside(hole), at(x + 2.45, y + 5), lying():
                if kind in (1, 10):
                    with at(0, .1, .46, flip=kind == 10): gull()
                elif kind == 7:
                    for side in (-1, 1): flat(circle(side * .8, -2.2, .38), '#F4B740')
                elif kind % 3 == 0:
                    for i, turn in enumerate((-14, 4, 16)): letter(-1.2 + i * 1.1, -.1, turn)
                elif kind % 3 == 1: cut(box(-1.7, -2.8, 3.4, 2.8, .2), STRAW, .4, .2), line('M0,-2.8V0M-1.7,-1.4H1.7', RED[0], .3)
                else:
                    for i in range(3): cut(box(-1.8, -.8 - i * .7, 3.6, .6, .1), PAGE, .2, .12)


def machine():
    """Air from the bellows lifts a capsule into the pipe."""
    pipe('M30.6,30V13Q30.6,8.4 35,8.4H40', BRASS, 2.3)
    cut(box(28.6, 26.8, 4, 1.4, .4), BRASS, .4, .25)
    cut('M26,33Q26,27.6 30.6,27.6T35.2,33Z', COPPER, 1, .4)
    tube = box(26.8, 32.6, 7.6, 14, .6)
    flat(tube, '#1D3B4A')
    flat(tube, gradient(30.6, 41, 9, [(0, '#7FE3D2', .8), (.5, '#2F8A88', .7), (1, '#1D3B4A', .6)]))
    with at(30.6, 41):
        flat(box(-1.9, -3.6, 3.8, 6.4, 1), '#FFD98A')
        for y in (-4.4, 2.2): flat(box(-2.1, y, 4.2, 1.5, .4), BRASS[0])
        for x in (-1.4, 0, 1.4): line(f'M{x},4.6v1.8', PAPER, .25, .7)
    line('M28,34V45', '#DFFBF2', .35, .6)
    cut('M25.4,46H35.8L37,55H24.2Z', IRON, 1, .4)
    with at(30.6, 50.4): gauge(2, 38)
    cut('M18.4,55L24.8,52.4V55Z', OAK, .4, .2)
    for i in range(4):
        cut(poly((18.6 + i * .3, 54.6 - i * 1.3), (25, 53 - i * 1.2), (25, 52 - i * 1.2), (18.8 + i * .3, 53.6 - i * 1.3)), RED if i % 2 else RUST, .3, .15)
    with at(31.6, 27.7, .8): gull()


def desk():
    cut(box(-1, 48.6, 20, 12, .3), ('#6A4440', '#3F2931'), .8, .35)
    cut(box(-1, 47.4, 21, 1.7, .4), OAK, .6, .35)
    for y in (50.4, 54.6):
        line(box(1.6, y, 14.6, 3.4, .3), '#3F2931', .25)
        cut(box(7.4, y + 1.2, 3, .9, .4), BRASS, .2, .15)
    for i in range(5): cut(box(11 + (i % 2) * .3, 46.8 - i * .62, 4.8, .55, .1), PAGE, .2, .12)
    with at(3.4, 47.4): mug()
    cut(box(16.2, 46.3, 2.4, 1.1, .2), RED, .3, .2)
    pipe('M17.4,46.3V43.7', OAK, .8)


CLERK = 'Silver Bun', 'Ash', 'Ward Coat', 'Pressed Trousers', 'Quiet Shoes'


@piece(0, 0, W, H, (12.6, 9))
def post_office():
    window = box(0, 0, W, H, .8)
    with inside(window):
        flat(window, '#33303F')
        for x in range(3, 38, 5): line(f'M{x},0V{H}', INK, .25, .3)
        wall_light(window, 12.6, 9, 38)
        wall_light(window, 30, 42, 14, 'glass', .6)
        dusk(window, 16, 24, 46)
        flat(box(0, 53.4, W, 8, 0), '#2A2034')
        flat(box(0, 53.2, W, .5, 0), '#8A5A48')
        with sheet(): pigeonholes()
        with sheet(): machine()
        with sheet(), at(8.6, 56.4, 1.12): somebody(*CLERK, 'Spectacles', 'Easy Smile', wave=62)
        with sheet(0): hanging_lamp(12.6, 6.4, 'lamp', 1.15, top=-1)
        glowing(12.6, 6.4, 20, strength=.5)
        with sheet(.7): desk()


# ---- Without any mail ----

def room_at_night(draw):
    """As wide as the screen. Its right half is a quiet wall, for words."""
    return picture(WIDE, H, dark=0, fits='xMinYMax slice')(draw)


def hammock(x, y, width, sag, cloth, turn=0):
    """With somebody in it who has a day off."""
    with at(x, y):
        line(f'M0,0Q{width * .1},{sag * .5} {width * .2},{sag * .62}M{width},0Q{width * .9},{sag * .5} {width * .8},{sag * .62}', STRAW[0], .35)
        with sheet(), at(width / 2 - .6, sag * .98, 1.25, turn): gull()
        with sheet(): cut(f'M{width * .2},{sag * .6}Q{width / 2},{sag * 1.2} {width * .8},{sag * .6}Q{width / 2},{sag * 1.86} {width * .2},{sag * .6}Z', cloth, .7, .35)


@room_at_night
def post_office_asleep():
    """The lamp is low, and whoever stamps the letters sleeps on them."""
    everything = box(-1, -1, WIDE + 2, H + 2, 0)
    lamp(12.6, 9, 'lamp', .8, 200)
    flat(everything, '#262A40')
    for x in range(3, WIDE, 5): line(f'M{x},0V{H}', INK, .25, .3)
    wall_light(everything, 12.6, 9, 32, strength=.6)
    wall_light(everything, 30, 42, 14, 'glass', .25)
    flat(box(0, 53.4, WIDE, 8, 0), '#221C30')
    flat(box(0, 53.2, WIDE, .5, 0), '#6A4A48')
    with at(98, 9): porthole_with_moon()
    with sheet(): pigeonholes()
    with sheet(): machine()
    with sheet(): cut(box(38.6, 5.4, 1.8, 6, .5), BRASS, .4, .25)
    with sheet(0): hanging_lamp(12.6, 6.4, 'lamp', 1.15, top=-1)
    glowing(12.6, 6.4, 11, strength=.3)
    with sheet():
        for x in (54, 76, 98, 117): pipe(f'M{x},33.6V54', BRASS, 1.3), cut(circle(x, 33.4, 1.3), BRASS, .3, .2)
    for x, width, cloth, turn in ((54, 22, RED, 0), (76, 22, TEAL, 0), (98, 19, ('#D9A040', '#8F6030'), 0)): hammock(x, 34.4, width, 8, cloth, turn)
    with sheet(.7): desk()
    flat(everything, gradient(12, 38, 112, [(0, '#141C34', 0), (.2, '#141C34', .2), (.6, '#10172C', .42), (1, '#10172C', .6)]))
    glowing(11, 42, 17, '#E8935A', .42)
    with sheet():
        for i in range(4): cut(box(5.6 + i % 2 * .5, 46.8 - i * .6, 7.4, .55, .1), PAGE, .2, .12)
        with at(-7.4, 50.4, 1.12, 58): head('Silver Bun', 'Ash', 'Sleepy Eyes', 'Straight Line')


def porthole_with_moon():
    with sheet(.6, 2): cut(circle(0, 0, 8), BRASS, .9, .4)
    flat(circle(0, 0, 6.6), '#182548')
    with inside(circle(0, 0, 6.6)):
        flat(circle(0, 0, 6.6), gradient(*spot(2, -1.6), 9, [(0, '#9FB6E8', .7), (1, '#182548', 0)]))
        flat(circle(2, -1.6, 2), '#E8EEFF')
        for x, y in ((-3, -3), (-4, 1), (-1, -4.6), (4.4, 2.4)): flat(circle(x, y, .22), PAPER)
        flat('M-8,3.6Q-5,2.6 -2,3.6T4,3.6T10,3.6V9H-8Z', '#22345C')


@piece(0, 0, 14, 52)
def mail_flange():
    """Where a pipe ends. In pixels of a screen."""
    cut(box(0, 0, 14, 52, 3), BRASS, 3, 1.4)
    for y in (8, 44): flat(circle(7, y, 2.2), '#5B3A2A')
