"""Swatches of paint for ships: tiles that lie side by side without a seam, 50 units of the ship each."""
from kit import *
from world import camel, drawings

SIDE = 200  # pixels


def paint(colour):
    def remember(draw):
        def make():
            card, shine = Layer(), Layer()
            begin(shine)
            with card:
                flat(box(0, 0, SIDE, SIDE, 0), colour)
                draw()
            return document(0, 0, SIDE, SIDE, card.svg())

        drawings[camel(draw)] = make
        return draw

    return remember


@paint('#334F3B')
def paint_moss():
    """Boards, painted over and over."""
    for y in range(0, SIDE, 50): line(f'M0,{y + 1}H{SIDE}', '#223629', 3, .7)
    for x, y in ((40, 0), (150, 50), (70, 100), (170, 150)): line(f'M{x},{y}v50', '#223629', 2.4, .6)


@paint('#44294C')
def paint_plum():
    """Small stars, pressed on with half a potato."""
    for x, y in ((50, 50), (150, 150)):
        with at(x, y, 3.4): flat('M0,-4L1.1,-1.1L4,0L1.1,1.1L0,4L-1.1,1.1L-4,0L-1.1,-1.1Z', '#6A4668')
    for x, y in ((150, 50), (50, 150)): flat(circle(x, y, 4), '#6A4668')


@paint('#41455A')
def paint_patchwork():
    """Everything that was left in the tins."""
    for x, y, colour in ((0, 0, '#394869'), (100, 100, '#394869'), (100, 0, '#4F4250'), (0, 100, '#434F4F')):
        flat(box(x, y, 100, 100, 0), colour)
        line(box(x + 7, y + 7, 86, 86, 4), PAPER, 2, .13, '9 7')


@paint('#7E3B38')
def paint_coral():
    for y in range(20, SIDE, 40): line(f'M0,{y}Q50,{y - 14} 100,{y}T200,{y}', '#5C2A32', 3, .6)


@paint('#8A6238')
def paint_brass():
    for i in range(16): flat(circle(25 + i % 4 * 50, 25 + i // 4 * 50, 4), '#5E4028')


@paint('#2E4A78')
def paint_uniform():
    """Pressed, with a seam of gold and a button too many."""
    for y in (50, 150): line(f'M0,{y}H{SIDE}', '#B08A48', 3, .7)
    for x in range(25, SIDE, 50):
        for y in (100, 200): flat(circle(x, y - 6, 4.4), '#C79A4C')


@paint('#5B7040')
def paint_leaf():
    """Grown, not painted: each leaf lies over the next."""
    for row in range(4):
        for i in range(-1, 4):
            x, y = i * 50 + row % 2 * 25, row * 50
            flat(f'M{x},{y}Q{x + 4},{y + 42} {x + 25},{y + 48}Q{x + 46},{y + 42} {x + 50},{y}Z', '#4C6136')
            line(f'M{x + 25},{y + 6}V{y + 40}', '#6E854F', 2, .6)


@paint('#6F7391')
def paint_fog():
    """Seen from the side it is hardly there."""
    for y in range(25, SIDE, 50): line(f'M0,{y}Q50,{y + 9} 100,{y}T200,{y}', '#878BA8', 9, .45)


@paint('#37344F')
def paint_velvet():
    """The inside of a slipper, turned out."""
    for x in range(0, SIDE, 50): line(f'M{x},0L{x + 50},50M{x + 50},0L{x},50' + ''.join(
        f'M{x},{y}L{x + 50},{y + 50}M{x + 50},{y}L{x},{y + 50}' for y in (50, 100, 150)), '#4D496B', 2.4, .8)
    for i in range(16): flat(circle(25 + i % 4 * 50, 25 + i // 4 * 50, 3.4), '#8E86E0')


@paint('#74304F')
def paint_rosehip():
    """Ripe ones, each with the crown that the flower left."""
    for x, y, turn in ((50, 40, 20), (150, 90, -25), (50, 140, -15), (150, 190, 30), (150, -10, 30)):
        with at(x, y, 1, turn):
            line('M0,-12Q2,-22 12,-26', '#4F6136', 3, .9)
            flat('M0,-13C11,-13 12,5 0,13C-12,5 -11,-13 0,-13Z', '#B4543F')
            flat('M-5,11L-3,18L0,13L3,18L5,11Z', '#4A2238')


@paint('#9E7F42')
def paint_polish():
    """Sheets of brass; the cloth went round and round."""
    for x in (50, 150):
        for y in (50, 150):
            for reach, light in ((38, .35), (26, .5), (14, .65)): line(circle(x, y, reach), '#C6A766', 4, light)
    line(f'M0,0H{SIDE}M0,100H{SIDE}M0,0V{SIDE}M100,0V{SIDE}', '#7A5C2C', 4, .8)
