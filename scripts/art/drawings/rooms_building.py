"""A place where a room will be: boards, a scaffold, and the room in chalk. And an empty one, which stands in for a room
whose picture is not there."""
from props import *
from room import *


def building_site(room):
    width, floor = room.width, room.floor
    with room.back:
        for row in range(int(floor / 5.6) + 1):
            y = floor - 5.6 * (row + 1)
            for x in range(-1 - row % 3 * 9, width, 27):
                if (row * 3 + x) % 5: cut(box(x, y, 26.4, 5.2, .2), ('#3A3F58', '#262B44'), .5, .25)
                else:                                                   # a board is missing: one sees the night
                    flat(box(x, y, 27, 5.6, 0), '#0C1222')
                    for dx in (5, 16, 21): flat(circle(x + dx, y + 1 + dx % 4, .2 + dx % 3 * .12), PAPER, .9)
        rivets(*[(x, floor - 2.8 - 5.6 * row) for row in range(int(floor / 5.6)) for x in range(4, width, 9)], opacity=.5)
    with room.rays:
        margin = min(width, floor) * .2
        line(f'M{margin},{floor - margin * .6}V{margin + 4}Q{margin},{margin} {margin + 4},{margin}H{width - margin - 4}'
             f'Q{width - margin},{margin} {width - margin},{margin + 4}V{floor - margin * .6}Z', '#9CE6CF', .5, .8, dash='1.6 1.2')
    with room.objects:
        posts = range(5, width, 20 if width > 25 else 15)
        for x in posts: pipe(f'M{x},1V{floor}', OAK, 1.3)
        for y in range(int(floor) - 13, 4, -15): cut(box(2, y, width - 4, 1.3, .2), STRAW, .4, .35)
        line(f'M5,{floor}L{posts[1]},{max(4, floor - 14)}', OAK[1], .8)
        if width > 25:
            with at(width - 16, floor): crate(9, 6.4)
            with at(width - 13, floor - 6.4): bucket(4, 3.4)
            if room.height > 25: ladder(width - 24, floor - 26, floor, 4)


def empty_room(room):
    width, floor = room.width, room.floor
    with room.back: panelling(width, room.height, floor - 9, floor, 12)
    with room.objects:
        with at(width * .3, floor): crate(min(9, width * .26), 6.4)
        if width > 25:
            with at(width * .3 + 2, floor - 6.4): crate(5.6, 4.4, OAK)
            with at(width * .72, floor): bucket(4.4, 3.8)
        with at(width * .84, floor, turn=9):                               # a broom leans at the wall
            pipe('M0,-3V-13', OAK, .8)
            cut('M-.9,-3.6H.9L2,0H-2Z', STRAW, .4, .3)


for size in '1x1 2x1 2x2 3x2 3x3 4x2 4x3'.split():
    columns, rows = map(int, size.split('x'))
    for name, draw in ('prefab_construction', building_site), ('placeholder_room', empty_room):
        drawings[name + size] = lambda draw=draw, columns=columns, rows=rows: \
            Room(draw, 1, columns, rows, 'paper', (columns * 14, 9 if rows > 1 else 6.4), reach=20 + 9 * rows + 4 * columns,
                 strength=.7, arch='', hang=1 if rows > 1 else .72).svg()
