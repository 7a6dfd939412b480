"""What takes the knocks: tin, barnacles and glass."""
from props import *
from room import *

TIN, OLD_TIN = ('#8793B3', '#4A5678'), ('#66739A', '#38446A')
SHELL = ('#CDBDA2', '#85746C')


@room(lamp=(12.5, 5.6), reach=21, strength=.85, hang=.62)
def tin_wall(room):
    """Sheets of tin with a dent for every story. Higher levels: a second sheet, pan lids, a lid as large as the wall."""
    level = room.level
    with room.back:
        seams(25, 12)
        if level == 1: planks(25, 0, 25, 4.2)
    with room.objects:
        tin_sheet(2.6, 12 if level == 1 else 8, 10.4, OLD_TIN)
        if level >= 2: tin_sheet(12.4, 6.8, 10.4, TIN)
        else:
            with at(18.6, 23.2): bucket(5, 4.4)
        if level == 3:
            for x, y, r, colour in ((7.4, 17.6, 3.4, BRASS), (17.8, 12.6, 3.6, RED), (18.4, 20, 2.4, BLUE)): pan_lid(x, y, r, colour)
        if level == 4: pan_lid(12.5, 15.4, 7.4, BRASS)
        patch(5, 13.6 if level == 1 else 10.6)


def tin_sheet(x, top, width, material):
    """Corrugated, and as high as the floor is deep."""
    cut(f'M{x},{top + .6}l{width * .34},-.8l{width * .3},.7l{width * .36},-.5V23.2H{x}Z', material, 1, .45)
    for i in range(1, 5):
        a = x + i * width / 5
        line(f'M{a},{top + .8}V23', material[1], .55)
        line(f'M{a + .5},{top + .8}V23', mix(material[0], PAPER, .3), .25, .7)
    rivets(*[(x + a, y) for a in (.9, width - .9) for y in (top + 2, 22)], opacity=.8)


def pan_lid(x, y, r, material):
    cut(circle(x, y, r), material, .9, .4)
    line(circle(x, y, r * .74), material[1], .4)
    cut(circle(x, y, r * .2 + .4), WOOD, .3, .25)


def patch(x, y):
    with at(x, y, turn=-8):
        cut(box(0, 0, 5, 3.8, .3), RUST, .4, .3)
        for a, b in ((.8, .8), (4.2, .8), (.8, 3), (4.2, 3)): flat(circle(a, b, .3), BRASS[0])


@room(light='glass', lamp=(12.5, 4.8), reach=21, strength=.75, hang=.5)
def barnacle_plate(room):
    """A rib of the hull, and who lives on it. Higher levels: more of them, a second rib, a starfish."""
    level = room.level
    with room.back: seams(25, 9, 16)
    with room.objects:
        n = (3, 5, 7, 7)[level - 1]
        for i in range(n):
            turn = (i - (n - 1) / 2) * (32 if n < 7 else 25)
            with at(12.5, 22.4, turn=turn), at(0, -8.6, 1 + .2 * (i % 2)): barnacle(i == 1 or i == 5)
        for r, material in ((9.4, OLD_TIN), (6, BLUE))[:1 if level < 3 else 2]:
            rib = f'M{12.5 - r},23.2V22.4A{r},{r} 0 0 1 {12.5 + r},22.4V23.2Z'
            cut(rib, material, 1.3, .45)
            rivets(*[(12.5 + (r - 1.4) * math.sin(a), 22.4 - (r - 1.4) * math.cos(a)) for a in (-1.3, -.65, 0, .65, 1.3)], opacity=.8)
        if level == 4:
            with at(12.5, 18.6): starfish(4)


def barnacle(awake):
    """A small volcano. When it is awake, a hand looks out for supper."""
    if awake: line('M0,-3.2Q-.6,-5.4 -2.2,-5.6M0,-3.2Q0,-5.8 -.4,-6.4M0,-3.2Q.8,-5.4 2,-5.4', '#E9A58C', .35)
    cut('M-2.3,0Q-1.8,-2.6 -1.1,-3.4H1.1Q1.8,-2.6 2.3,0Z', SHELL, .5, .3)
    line('M-.9,-.3L-.5,-3M.9,-.3L.5,-3', SHELL[1], .3)
    flat(circle(0, -3.4, 1, .45), '#3A2F42')


def starfish(r):
    points = [((r if i % 2 == 0 else r * .46) * math.sin(i * math.pi / 5 + .2), -(r if i % 2 == 0 else r * .46) * math.cos(i * math.pi / 5 + .2)) for i in range(10)]
    cut(smooth(*points), RED, .8, .4)
    for x in (-.8, .8): flat(circle(x, -.3, .3), '#1A1524')


@room(light='glass', lamp=(37.5, 27), reach=50, strength=.85, hang=0, arch='scallop')
def bell_jar(room):
    """The ship under glass, very small; what hits it there does not hit it here. Higher levels: hoops and a clapper, more jars."""
    level, x = room.level, 37.5
    with room.rays:
        for turn in range(-80, 81, 20):
            with at(x, 30, turn=turn): flat('M0,0L-4,-60H4Z', '#D8FFF0', .08)
    with room.back: seams(75, 38)
    with room.objects:
        if level == 3:
            for side in (-1, 1):
                with at(x + side * 26.6, 40, .5): glass_dome(0)
                pipe(f'M{x + side * 26.6},42V48', BRASS, 1.4)
                cut(circle(x + side * 26.6, 48.2, 3.6, 1.4), BRASS, .3, .3)
                pipe(f'M{x + side * 20.6},44H{x + side * 14}', COPPER, 1.2)
        cut(f'M{x - 20},48.2L{x - 15},42H{x + 15}L{x + 20},48.2Z', OAK, 1.1, .45)
        with at(x, 45.2): gauge(1.7, 20)
        for side in (-1, 1): cut(circle(x + side * 11, 45.3, 1.3), BRASS, .3, .25)
        with at(x, 42, .84 if level == 1 else 1): glass_dome(level)
        if level >= 2:
            pipe(f'M{x + 19.4},48V21', BRASS, 1.3)
            pipe(f'M{x + 19.4},22L{x + 15.4},15', WOOD, 1)
            cut(circle(x + 15.2, 14.6, 2), RED, .5, .35)


def glass_dome(level):
    """Stands on 0,0, 30 wide and 36 high."""
    dome = 'M-14.6,0V-17Q-14.6,-33 0,-33T14.6,-17V0Z'
    flat(dome, '#26586A')
    solid(dome)
    with inside(dome):
        flat('M-16,-7Q-8,-9 0,-7T16,-7V1H-16Z', '#2F8A88')
        with at(0, -9.6): little_ship()
    glow(dome, '#4FB6A4', .3)
    line(dome, '#8FE0CC', .7)
    for path, width in (('M-11,-6V-17Q-11,-27 -3.4,-29.4', 1), ('M10.6,-20Q10,-24.4 7,-27', .6)):
        line(path, '#C9FBE8', width, .5)
        glow(ribbon(path, width), '#F2FFF4', .7)
    halo(0, -14, 27, 'glass', .45)
    cut(circle(0, -34.4, 2), BRASS, .5, .35)
    if level >= 2:
        for y, w in ((-9.4, 14.9), (-21, 14.3)): cut(box(-w, y, w * 2, 1.3, .4), BRASS, .3, .3)
    cut(box(-16.4, -1.4, 32.8, 2.4, .8), BRASS, .6, .4)


def little_ship():
    """So small that the crew has to be imagined. Its lamp is lit."""
    cut('M-9,-2.4Q-8.4,2.4 -4,3H4.6Q9,1.6 10.6,-3.4L5,-2.2Z', RED, .9, .35)
    cut(box(-5, -5.4, 6.6, 3.4, .5), LINEN, .5, .3)
    pipe('M-1,-5.4V-13', WOOD, .7)
    cut('M-.4,-12.8Q6.4,-11 6.6,-5.8H-.4Z', STRAW, .6, .3)
    for x in (-3.6, -1): glow(box(x, -4.6, 1.4, 1.4, .2), '#FFE9B0')
    glow(circle(9.6, -5, .8), '#FFE9B0')
    halo(9.6, -5, 5, 'lamp', .9)
