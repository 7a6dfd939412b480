"""Where captains talk: the long table in the Copper Kettle, seen from near. 12.5 pixels of a screen are a unit, of which somebody is 19 high."""
from pub import *

W, H, NOTCH, CEILING, TABLE = 148.5, 75, 97, 43, 63.4
PENDANTS = 14.8, 45.4, 73.2
HALL = (f'M0,{CEILING + 1}Q0,{CEILING} 1,{CEILING}H{NOTCH - 1}Q{NOTCH},{CEILING} {NOTCH},{CEILING - 1}V1Q{NOTCH},0 {NOTCH + 1},0'
        f'H{W - 1}Q{W},0 {W},1V{H - 1}Q{W},{H} {W - 1},{H}H1Q0,{H} 0,{H - 1}Z')


def bench_light(path):
    """Three lamps over the table, one over the kettle, and the fire."""
    for x in PENDANTS: wall_light(path, x, 48.6, 25, strength=.9)
    wall_light(path, 123.4, 6, 42)
    wall_light(path, 123, 57, 26, 'coral', .6)


def boards(path):
    flat(path, '#342B3C')
    for x in range(4, int(W), 6): line(f'M{x},0V{H}', INK, .3, .3)
    flat(box(0, 57, W, 20, 0), INK, .3)
    flat(box(0, 56.2, W, 1, 0), '#6A4A4E')


def pictures():
    """What hangs where nobody sits."""
    painting(24.6, 46, 7, 5.4)
    painting(59.6, 45.8, 5, 6.4, lambda: (flat(circle(0, -3.2, 1.3), '#FFE3A0'), flat('M-3,0V-1.4Q0,-2.4 3,-1V0Z', '#18243F')))
    painting(84, 46, 7, 5.4)
    with at(4.6, 47.6): hooks(0, 0, 5, 2)


def harbour():
    """Night over the water, and somebody who comes late."""
    pane = circle(107.6, 14, 7.2)
    cut(circle(107.6, 14, 8.8), OAK, .8, .4)
    flat(pane, '#111B33')
    with inside(pane):
        flat(circle(111, 25, 12), '#22335A'), flat(circle(112, 25.6, 11.4), '#1A2747')
        for x, y, r in ((103, 9.6, .24), (109, 8.4, .18), (111.6, 11.2, .2), (105.4, 12.6, .14)): flat(circle(x, y, r), PAPER, .9)
        cut('M104,16.4h5.4l-1,1.8h-3.6Z', RED, .3, .15)
        line('M106.6,16.4V12.4', PAGE[0], .25), flat('M106.9,12.6Q109.4,14.4 109,16H106.9Z', PAPER, .9)
    line('M107.6,6.8V21.2M100.4,14H114.8', OAK[1], .6)


def great_kettle():
    """It is never empty. A fire below, a tap at the spout, and a flue that takes the smoke out."""
    copper = ('#B9673F', '#6A342F')
    pipe('M139.4,64V-2', IRON, 3.4)
    for y in (44, 12): cut(box(137, y, 4.8, 1.3, .3), BRASS, .4, .25)
    cut('M108,66L110,52.4H137L139,66Z', IRON, 1.3, .4)
    cut(box(107.6, 51, 31.8, 2, .5), STEEL, .7, .35)
    with at(123.4, 58.4): fire_door(3.9)
    pipe('M113,45Q106.6,45 106.4,38.6Q106.2,33 102.4,33Q99,33 99,37.4V40', copper, 2.5)
    cut(box(97.6, 39.6, 2.8, 2.6, .4), BRASS, .4, .25)
    line('M99,39.4V37M97.6,36.8H101', RED[0], .8)
    line('M99,42.4V58', '#E8A24A', .8)
    line('M111.6,30Q112,14 123.4,14T135,30', WOOD[1], 2), line('M111.6,29.6Q112,13.6 123.4,13.6T135,29.6', WOOD[0], 1.1)
    solid(ribbon('M111.6,30Q112,14 123.4,14T135,30', 2))
    body = 'M107,51C104.4,38 109,28.6 123.4,28C137.6,28.6 142.4,38 139.8,51Z'
    cut(body, copper, 3, .55)
    with inside(body):
        flat('M109.4,49Q107,36 114,31L117,31Q110,38 112.6,49Z', '#F0A060', .28)
        line('M105,46.6Q123,50.4 142,46.6', '#6A342F', .6, .8)
        flat('M104,50Q123,53.6 143,50V54H104Z', '#F58C3B', .25)
    cut('M114,29.2Q123.4,21.4 132.8,29.2Z', copper, 1.2, .45)
    cut(circle(123.4, 23.4, 1.6), RED, .6, .3)
    with at(118.6, 38.4): gauge(2.9, -30)
    with at(128.2, 38): gauge(2.9, 36)


def edge(path):
    """The hull is thick: it throws a shadow on what lies deeper, and a little light catches its edge."""
    with inside(path):
        for i in range(12): line(path, '#070B15', 6 - i * .48, .07)
    line(path, '#3A4A74', .16)


@piece(0, 0, W, H, (123, 8))
def chat_hall():
    with inside(HALL):
        boards(HALL)
        bench_light(HALL)
        lamp(112, 4, 'lamp', 1, 80)
        with sheet(.6, 3): pictures(), harbour(), great_kettle()
        with sheet(0): hanging_lamp(123.4, 6.4, 'lamp', 1.5, top=-1)
        halo(123.4, 6.4, 26, strength=.5)
        for x in PENDANTS:
            with sheet(0): hanging_lamp(x, 48.6, 'lamp', .8, top=CEILING - 1)
            halo(x, 48.6, 14, strength=.45)
    edge(HALL)


def mug_of_ale():
    line('M1.2,-2.4q1.5,0 1.4,1t-1.4,.9', BRASS[0], .5)
    cut('M-1.3,0V-3H1.3V0Z', BRASS, .5, .25)
    flat('M-1.5,-2.9Q-1.7,-3.9 -.8,-3.8Q-.3,-4.5 .4,-3.9Q1.6,-4.2 1.5,-2.9Z', PAPER)


def bowl(colour): cut('M-2.4,-1.7H2.4Q2.2,0 .9,0H-.9Q-2.2,0 -2.4,-1.7Z', colour, .5, .25)


def candle():
    cut(box(-.5, -2.2, 1, 2.2, .1), PAGE, .3, .15)
    with at(0, -2.3): flame(1.8, .55)
    halo(0, -3.2, 7, strength=.55)


@piece(0, TABLE - 8, W, H - TABLE + 8, (74, 30))
def chat_table():
    """Everybody's elbows are on it. What people carve while they listen stays."""
    with inside(HALL):
        with sheet(.7, 3, 0, -.4):
            cut(box(-2, TABLE + 1.6, W + 4, 14, 0), ('#3B2A36', '#241B2A'), .3, .1)
            for x in range(9, int(W), 13): line(f'M{x},{TABLE + 2}V{H}', '#241B2A', .25, .8)
            cut(box(-2, TABLE, W + 4, 2, .4), ('#8A5A44', '#4A2F36'), .7, .3)
        with at(136, 70.6, .5): line('M0,3.8C-2.9,2 -3,.3 -2.3,-.5C-1.5,-1.3 -.4,-.9 0,.2C.4,-.9 1.5,-1.3 2.3,-.5C3,.3 2.9,2 0,3.8Z', '#5A4048', .5)
        with sheet(.4, 1):
            for x, thing in ((14.6, candle), (20, lambda: bowl(TEAL)), (43, mug_of_ale), (58.6, lambda: bowl(RED)), (86.4, mug_of_ale), (113.6, candle), (131.6, mug_of_ale)):
                with at(x, TABLE): thing()
    edge(HALL)


@piece(0, 0, 28, 28)
def bubble_tail(): flat('M0,0H28L12,28Z', '#FFFFFF')


@piece(0, 0, 22, 28)
def strip_tail(): flat('M22,0V28L0,16Z', '#1C2947')
