"""Rooms with a way out: for boarders and for small crafts. Outside is to the right."""
from props import *
from room import *

GREY, FIRE = ('#7C89A8', '#414F74'), ('#C66A50', '#7A3338')


@room(light='coral', lamp=(22, 10), reach=52, strength=.85)
def side_door(room):
    """A round door that fits any hull, a mat, and boat hooks for bad weather. The second level has a corkscrew."""
    level, x, y = room.level, 55, 26.6
    with room.back:
        seams(75, 16, 36)
        rivets(*[(i, 17.4) for i in range(4, 36, 5)], opacity=.3)
    with room.objects:
        if level == 2:
            for side in (-1, 1): pipe(f'M23,28L{23 + side * 6},48', IRON, 1.7)
            cut(box(14, 45.4, 18, 2.8, .6), IRON, .6, .4)
        else:
            for px, turn in ((9, -8), (12, 2), (15, 9)):
                with at(px, 46, turn=turn):
                    pipe('M0,0V-21', OAK, .9)
                    line('M0,-20.6V-24M0,-21.6Q3,-22 2.6,-24.6', STEEL[0], .8)
            with at(12, 48.2): barrel(9.4, 10)
        cut(circle(x, y, 19.4), IRON, 1.6, .5)
        for i in range(16):
            a = i * math.pi / 8
            cut(circle(x + 17.6 * math.cos(a), y + 17.6 * math.sin(a), .8), BRASS, .2, .2)
        cut(f'M{x - 20.6},48.2L{x - 17},40H{x + 17}L{x + 19.4},48.2Z', IRON, 1, .4)
    with room.move('door', x - 15.6, y):
        door = circle(x, y, 15.6)
        cut(door, OAK if level == 1 else STEEL, 1.8, .55)
        with inside(door):
            for px in range(-12, 13, 4): line(f'M{x + px},{y - 16}V{y + 16}', OAK[1] if level == 1 else STEEL[1], .45)
            for dy in (-9, 9): cut(box(x - 17, y + dy - 1.4, 34, 2.8, .3), IRON if level == 1 else BRASS, .5, .35)
        with at(x, y - 3.4): knocker()
        with at(x, y + 4): wheel(3.6, RED, 5, .9, 18)
        for dy in (-7, 7): cut(box(x - 19, y + dy - 2.4, 5, 4.8, .8), BRASS, .6, .35)
    if level == 2:
        with room.move('corkscrew', 23, 27), at(23, 27): corkscrew()
    with room.front:
        cut('M38,48.8L39.4,46.8H56L57.4,48.8Z', RED, .4, .3)
        line('M41,47.8H54.6', LINEN[0], .4, dash='1.2 .8')


def knocker():
    """Polite, but not required."""
    cut(circle(0, -2.4, 1.5), BRASS, .4, .3)
    line(circle(0, .6, 2.4), BRASS[1], 1.1)
    line(circle(-.1, .5, 2.4), BRASS[0], .6)


def corkscrew():
    """Opens what does not want to be opened; it points to the right."""
    screw = 'M2,0' + 'q1.5,-6.4 2.6,0t2.2,0' * 2 + 'l4.4,0'
    pipe(screw, STEEL, 1.7)
    pipe('M-10,0H2', BRASS, 2.4)
    cut(box(-2.6, -3.4, 5.4, 6.8, 1.2), BRASS, .7, .4)
    pipe('M-10.6,-8V8', OAK, 3)
    for y in (-8, 8): cut(circle(-10.6, y, 1.9), RED, .5, .3)


def bird(material, pose='standing'):
    """A small craft with a key in its back, 28 long. It looks to the right and stands on 0,0, unless it is asleep or flying."""
    if pose == 'standing':
        for x in (-1, 2.6): line(f'M{x},-4V0M{x},0h2', BRASS[1], .8)
    if pose != 'asleep':
        with at(-1.4, -10.4, .8, turn=-14): key()
    cut('M-13,-4.6Q-7,-8 -2,-10.8Q2,-14.2 6.4,-12.4Q9.8,-11 9.2,-7.4Q8,-2.6 1,-2.2Q-7,-2 -13,-4.6Z', material, 1.3, .45)
    wing = 'M-1,-5Q-12,-9 -15,-19Q-4,-17.6 4,-6.4Q2,-4.4 -1,-5Z' if pose == 'flying' else 'M-16,-4.6Q-8,-9 1.4,-8Q4,-5.6 1,-3.8Q-7,-2.4 -16,-4.6Z'
    cut(wing, GREY, .8, .35)
    rivets(*(((-9, -14), (-6, -11), (-2.4, -8)) if pose == 'flying' else ((-8, -5.4), (-4, -6), (0, -6))), opacity=.7)
    cut(poly((8.8, -10.4), (13.6, -8.4), (9, -7.4)), BRASS, .4, .2)
    if pose == 'asleep': line('M5.4,-9.8q1.2,.9 2.4,0', INK, .4)
    else:
        flat(circle(6.4, -9.8, 1.6), '#1A2139')
        flat(circle(6.7, -10, .8), '#8A6A4A')
        glow(circle(6.7, -10, .85), '#FFE3A0')


@room(lamp=(36, 9), reach=52, strength=.95)
def gull_loft(room):
    """Nests, feathers, and a way out. Higher levels: more nests with somebody in them, then a craft that comes home."""
    level = room.level
    with room.back:
        planks(75, 0, 50, 8.3, .22)
        night('M50,49V15Q50,4 62,4H76V49Z', (56, 15, .4), (68, 9, .5), (64, 21, .35), (71, 17, .3))
    with room.objects:
        nests = ((5, 21),) if level == 1 else ((5, 7.6), (5, 21.4), (21.6, 21.4))
        for i, (x, y) in enumerate(nests): nest(x, y, (LINEN, FIRE, GREY)[i])
        if level == 1:
            with at(23.4, 48.2): sack(9, 10)
        cut('M36,48.2L41,41H76V48.2Z', STEEL, 1, .4)
        line('M45,43.6H75', IRON[1], .5, .7)
        pipe('M30.6,48L27,36.4', OAK, .9)
        cut('M24.2,36.4H29.8L29,41Q26.8,41.8 25,40.6Z', BRASS, .4, .25)
        if level == 3:
            with at(62, 19.6, .56): bird(FIRE, 'flying')
    with room.move('craft', 57, 41), at(57, 41, .9 if level == 1 else 1.08): bird(LINEN)
    with room.front:
        for x, y, turn in ((6, 48.2, 0), (13, 47.6, 12), (19, 48.2, -8), (34, 48, 6)):
            with at(x, y, turn=turn): flat('M0,0Q2.4,-2 4.8,-.6Q2.6,1 0,0Z', LINEN[0], .9)


def nest(x, y, material):
    """A box with a round hole and somebody asleep."""
    cut(box(x, y, 15, 12.8, .5), WOOD, .9, .4)
    hole = box(x + 1.5, y + 1.6, 12, 9.8, 4)
    flat(hole, '#1F1420')
    with inside(hole), at(x + 8, y + 12, .42): bird(material, 'asleep')
    for i in range(5): line(f'M{x + 2 + i * 2.4},{y + 11.6}l{2.6 - i % 2},{-1 - i % 2}', STRAW[0], .5)


@room(light='paper', lamp=(43, 9), reach=62, strength=1, arch='')
def heron_deck(room):
    """No roof, for crafts with long legs. The second level has room for two."""
    level = room.level
    with room.back:
        flat('M0,0H100V50H0Z', '#121D38')
        for r, colour in ((19, '#1E2E55'), (17, '#2B3F6E')): flat(circle(70, 24, r), colour)
        for x, y, r in ((62, 17, 3), (76, 33, 2.4), (79, 18, 1.6)): flat(circle(x, y, r), '#23355F')
        for i in range(16): flat(circle(5 + i * 41 % 92, 4 + i * 17 % 23, .25 + i % 3 * .12), PAPER, .9)
        flat('M0,38Q24,28 52,34T100,27V50H0Z', '#1D2F54')
        for x in range(3, 100, 12): line(f'M{x},36V50', OAK[0], .9, .8)
        for y in (36, 41): line(f'M0,{y}H100', OAK[0], .8, .8)
    with room.objects:
        line('M2,7Q26,15 50,8T98,7', '#0B1122', .45)
        for x, y in ((10, 9.6), (21, 11.2), (32, 10.8), (54, 7.6), (65, 6.4), (76, 5.8), (93, 6)):
            flat(circle(x, y, 1.1), '#6A5A58')
            halo(x, y, 7, 'lamp', .7)
            glow(circle(x, y, 1.1), '#FFEFC4')
        if level == 2:
            with at(30, 48.2, .8): heron(('#7286B5', '#3D4C78'))
        else:
            with at(22, 48.2): barrel(9, 11)
            with at(31, 48.2): bucket(6, 5)
            with at(13, 48.2): stool(7)
    with room.move('craft', 68, 48), at(68, 48.2): heron(('#A3AEC6', '#5B6889'))


def heron(material):
    """A craft on legs, 40 high. It stands on 0,0 and thinks."""
    for x, knee in ((-2, -12), (4, -10)):
        pipe(f'M{x},-22L{x + 2.4},{knee}L{x},0', BRASS, 1.1)
        cut(circle(x + 2.4, knee, 1.2), IRON, .3, .25)
        cut(box(x - 2, -1, 5, 1, .4), BRASS, .3, .2)
    with at(-5, -27, 1.05, turn=-18): key()
    pipe('M9,-25Q16,-26 13.4,-32T17,-40', material, 2.6)
    cut('M-19,-18.6Q-12,-25 -3,-29Q7,-31.4 11.4,-27Q12.4,-21 4,-19.4Q-8,-17 -19,-18.6Z', material, 1.7, .5)
    cut('M-23,-16.6Q-12,-24 2,-25.4Q6,-22.6 2,-20Q-10,-16 -23,-16.6Z', NAVY, 1, .4)
    rivets((-12, -19.6), (-7, -21), (-2, -22), opacity=.8)
    cut(circle(17, -41.4, 3.2, 2.7), material, .8, .4)
    cut(poly((19.4, -42.6), (29, -39.4), (19.2, -39.8)), BRASS, .5, .3)
    cut(poly((15, -43.4), (6.6, -44), (14.4, -41)), NAVY, .3, .25)
    flat(circle(18, -41.8, 1.1), '#1A2139')
    glow(circle(18.2, -41.9, .6), '#FFE3A0')
