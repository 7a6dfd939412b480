"""Rooms that there is one of: the wheelhouse, and what else is special."""
from props import *
from room import *


@room(lamp=(27, 10), reach=50)
def wheelhouse(room):
    """Wheel and windows. Higher levels: a chair and a telegraph, charts and a voice pipe, a dome of brass and a globe."""
    level = room.level
    with room.back:
        flat('M0,31H75V33H0Z', WOOD[0], .7)
        planks(75, 33, 50, 7.5, .28)
        for x, width in ((6, 14), (23, 17), (43, 17), (63, 9)): window(x, width)
    with room.objects:
        if level >= 3:
            pipe('M71,1V20Q71,23 68.6,23.2', BRASS, 1.1)
            cut('M69.4,21.2L65.6,19.8V26.4L69.4,25Z', BRASS, .6, .3)
            for x, y, colour in ((49.6, 4, LINEN), (51, 2.4, STRAW)): cut(box(x, y, 13, 1.6, .8), colour, .5, .25)
        if level >= 2: chair()
        else:
            with at(15, 48.2): stool(7)
        if level >= 2:
            with at(55, 48.2): telegraph()
        if level == 4:
            with at(67, 48.2): globe()
        else:
            with at(62, 48.2): crate(9, 6.4)
            with at(64, 41.8): mug()
        cut('M36.6,48.2L38.1,33H41.1L42.6,48.2Z', WOOD, .9, .4)
    with room.move('wheel', 39.6, 31): ships_wheel(39.6, 31, 8 if level < 4 else 9.6, level)
    with room.front:
        for x, h, turn in ((3.4, 9, -4), (5.4, 7.6, 3), (7, 8.4, 8))[:level]:
            with at(x, 42, turn=turn): cut(box(-.8, -h, 1.6, h, .4), LINEN, .4, .2)
        cut('M2,48.4L1.6,40.6H8.4L8,48.4Z', WOOD, .8, .3)


def window(x, width):
    """The night, its stars, and a shine on the glass."""
    pane = f'M{x},29V15Q{x},8 {x + width / 2},8T{x + width},15V29Z'
    flat(pane, '#121B33')
    with inside(pane):
        flat('M0,25Q20,19 40,24T80,21V30H0Z', '#1C2B4E')
        for a, b, r in ((12, 14, .35), (47, 13, .5), (55.5, 18, .3), (34.5, 16.5, .3), (26, 20, .3), (66, 17, .35)):
            flat(circle(a, b, r), PAPER, .9)
        flat(poly((x, 8), (x + width * .3, 8), (x - width * .3 + 2, 30), (x - width * .6, 30)), '#FBC765', .1)
    for path, thick in ((pane, 1.6), (f'M{x + width / 2},8.4V29M{x},19h{width}', .55)): line(path, '#4A2F36', thick)


def ships_wheel(x, y, r, level):
    """Eight spokes, each with a handle."""
    with at(x, y):
        for i in range(8):
            with at(0, 0, turn=i * 45 + 12): pipe(f'M0,0V{-r - 3}', OAK, 1.15)
        for ring, width in ((r, 1.9), (r * .55, .9))[:1 if level < 4 else 2]:
            line(circle(0, 0, ring), '#3A2630', width)
            line(circle(-.15, -.2, ring), '#8A5A42' if level < 4 else BRASS[0], width * .6)
        solid(ribbon(circle(0, 0, r), 2))
        line(f'M{-r},0A{r},{r} 0 0 1 0,{-r}', '#FBC765', .35)
        cut(circle(0, 0, 2), BRASS, .6, .3)


def chair():
    cut('M10,48.2Q14.4,46 18.8,48.2Z', IRON, .4, .3)
    cut(box(13.7, 40, 1.5, 7, .2), IRON, .3, .3)
    cut(box(9, 38.4, 11, 2.6, 1), RED, .7, .35)
    cut('M8.2,39.4Q5.6,30 7.2,24.8Q8.6,23.4 10.2,24.8Q10,32 11.6,39.4Z', RED, .9, .4)
    pipe('M11,34.4H18.4V38.4', WOOD, 1.1)


def telegraph():
    """Tells the engine room what the captain wants."""
    cut('M-2.6,0L-1.2,-10.7H1.2L2.6,0Z', BRASS, .7, .35)
    cut(circle(0, -14.2, 4.6), BRASS, 1, .45)
    flat(circle(0, -14.2, 3.4), '#B8A68C')
    glow(circle(0, -14.2, 3.4), '#EAD9B8', .5)
    for i in range(8):
        with at(0, -14.2, turn=i * 45): line('M0,0V-3.4', '#9C7A58', .25)
    flat(poly((0, -14.2), (2.6, -17), (1.4, -14.3)), RED[0])
    pipe('M0,-14.2L-3.6,-19.8', IRON, .9)
    cut(circle(-3.6, -19.8, 1), RED, .3, .25)


def globe():
    for side in (-1, 1): pipe(f'M0,-5L{side * 3},0', WOOD, 1)
    cut(circle(0, -10.4, 5), TEAL, 1.3, .5)
    with inside(circle(0, -10.4, 5)):
        flat(smooth((-4, -12), (-1, -14), (1, -11), (-1, -8)), MOSS, .8)
        flat(smooth((2, -9), (5, -11), (5, -7)), MOSS, .8)
    line('M-4,-15.4A6.4,6.4 0 0 0 4.6,-6', BRASS[0], .8)
