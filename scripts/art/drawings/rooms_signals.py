"""Rooms that listen, hide and surprise."""
from props import *
from room import *


@room(light='iris', lamp=(9, 10), reach=37, strength=.9)
def long_ear(room):
    """A horn that turns, and hoses for two ears. Higher levels: a larger horn on gears, then one for each side."""
    level, x = room.level, 24
    with room.back:
        seams(50, 37)
        rivets(*[(i, 38.6) for i in range(4, 50, 5)], opacity=.3)
    with room.objects:
        if level == 1:
            for side in (-1, 0, 1): pipe(f'M{x},30L{x + side * 8},48', WOOD, 1.5)
        else:
            cut(f'M{x - 9},48.2L{x - 4.6},39H{x + 4.6}L{x + 9},48.2Z', IRON, 1.2, .45)
            cut(box(x - 1.8, 28, 3.6, 12, .5), BRASS, .8, .4)
            with at(x, 43.6): gear(3.6, 10)
            with at(x + 7, 44.4): gear(3, 9, STEEL)
        line(f'M{x - 3},28Q{x - 10},30 10,37', '#11182B', 1)
        line(f'M{x - 3.2},27.8Q{x - 10.2},29.6 9.8,36.6', LILAC[0], .4)
        with at(8.4, 48.2): stool(8.6)
        with at(8.4, 39.2): ear_pieces()
    with room.move('horn', x, 27):
        if level == 3:
            with at(x, 27, .62, turn=-158): ear_horn(COPPER)
        with at(x, 27, (.8, .98, .98)[level - 1], turn=-38): ear_horn(BRASS)
        cut(circle(x, 27, 2.6), STEEL, .6, .35)


def ear_horn(material):
    """Eight petals of brass; opens to the right, 26 long."""
    cut('M-5,-1.6H4Q14,-2.6 19.4,-12.6Q22.6,-8 22.8,0T19.4,12.6Q14,2.6 4,1.6H-5Z', material, 1.6, .55)
    for y in (-7.6, -2.6, 2.6, 7.6): line(f'M5,{y * .1}Q15,{y * .2} 20.6,{y}', material[1], .4)
    mouth = circle(20, 0, 3.6, 12.8)
    cut(mouth, (mix(material[0], PAPER, .2), material[1]), .6, .4)
    flat(circle(20.4, 0, 2.7, 11.4), '#2B1E33')
    flat(circle(19.4, 0, 1.2, 4.6), '#14101F')
    glow(ribbon(circle(20.4, 0, 2.7, 11.4), .3), '#BDB2F2', .7)


def ear_pieces():
    """Still warm. Something giggles in them."""
    line('M-3,-.6Q-3,-5 0,-5T3,-.6', IRON[0], .8)
    for x in (-3, 3): cut(box(x - 1.1, -2.4, 2.2, 3, .9), RED, .4, .3)


@room(light='paper', lamp=(8, 10), reach=39, strength=.95)
def fog_machine(room):
    """A washtub, a fan and a horn. Higher levels: more fog, until one hardly sees the machine."""
    level, x = room.level, 18
    with room.back:
        planks(50, 0, 50, 6.2, .14)
        seams(50, 36)
    with room.objects:
        if level == 3: fog((31, 40, 3.4), (35.6, 36.6, 4.6), (41, 38.4, 4))
        top = 20 if level == 1 else 13
        pipe(f'M{x},30V{top + 6}Q{x},{top} {x + 6},{top}', COPPER, 3.4)
        cut(f'M{x + 5},{top - 2}L{x + 11},{top - 5.4}V{top + 5.4}L{x + 5},{top + 2}Z', BRASS, .8, .45)
        cut('M4,48.2L5.4,30H30.6L32,48.2Z', OAK, 1.5, .5)
        for y in (33, 44): line(f'M5.2,{y}H30.8', IRON[0], 1.2)
        for i in range(1, 6): line(f'M{5 + i * 4.4},30V48', OAK[1], .35)
        cut(box(3.8, 28.4, 28.4, 2.4, .8), BRASS, .5, .35)
        with at(10.4, 38.6): gauge(2, 60)
        with at(21.4, 38.6):
            cut(circle(0, 0, 4.6), IRON, .7, .4)
            flat(circle(0, 0, 3.6), '#1A2139')
    with room.move('fan', 21.4, 38.6), at(21.4, 38.6):
        for turn in range(20, 380, 90):
            with at(0, 0, turn=turn): cut('M0,0Q-1.8,-1.6 -.6,-3.4Q1.6,-3 0,0Z', STEEL, .3, .25)
        flat(circle(0, 0, .7), BRASS[0])
    with room.move('fog', x + 10, top):
        fog((x + 13.4, top + .4, 3.6), (x + 18, top - 2, 4.6), (x + 23.6, top - .6, 4), (x + 19, top + 2.6, 3.6))
        if level > 1: fog((36, 25.6, 3), (40, 23.4, 4), (44.4, 25.4, 3))
    with room.front:
        if level == 3: fog(*[(i * 6.4 + 8.6, 45.4 - i % 2 * 1.6, 4.2) for i in range(6)], tone=FOG_NEAR)
        else: fog(*[(44 - i * 5, 46.6 - i % 2 * 1.2, 3) for i in range(2 * level)][::-1], tone=FOG_NEAR)


FOG_FAR, FOG_NEAR = ('#B9BDCE', '#7C84A0'), ('#8A91AC', '#566080')


def fog(*puffs, tone=FOG_FAR):
    """Cut from card in one piece: puffs at x, y with a size, and a flat foot."""
    left, right = min(x - r for x, _, r in puffs), max(x + r for x, _, r in puffs)
    foot = max(y + r * .6 for _, y, r in puffs)
    steps = round((right - left) * 4)
    above, below = [], []
    for place in (left + (right - left) * (i + .5) / steps for i in range(steps)):
        here = [(y, math.sqrt(r * r - (place - x) ** 2)) for x, y, r in puffs if abs(place - x) < r]
        above.append((place, min(y - half for y, half in here)))
        below.append((place, min(foot, max(y + half for y, half in here))))
    cut(poly(*above, *below[::-1]), tone, 1.2, .35)
    for x, y, r in puffs[1:-1]: line(f'M{x + r * .5},{y - r * .55}Q{x + r * .95},{y - r * .1} {x + r * .6},{y + r * .3}', tone[1], .5, .6)


@room(light='coral', lamp=(38, 9), reach=37, strength=.85)
def loose_floor(room):
    """Who steps on the red board meets the glove. Higher levels: a bell that tells the crew, then an anvil that adds to it."""
    level = room.level
    with room.back:
        seams(50, 17, 34)
        line('M7,9v4M8.4,9v4M9.8,9v4M11.2,9v4M6.4,12.6L12,9.6M15,9v4M16.4,9v4', '#F4D9C0', .35, .6)
    with room.objects:
        if level == 3:
            with at(12, 4): wheel(1.7, BRASS, 4, .6)
            line('M12,5.6V14', '#8A7058', .6)
            with at(12, 14): anvil()
        if level >= 2:
            pipe('M45,30V25Q45,22.6 42,22.6', IRON, .9)
            with at(42, 22.6): little_bell()
            line('M45,30V44', '#8A7058', .45)
        flat(box(15, 42, 17, 6.2, 0), '#140F1E')
        for x, width in ((1, 14), (32, 17)):
            flat(box(x, 44, width, 4.2, 0), '#140F1E')
            for px in range(2, width, 5): cut(box(x + px, 44, 1.8, 4.2, .2), WOOD, .4, .3)
            cut(box(x, 42.4, width, 2.2, .3), OAK, .5, .4)
            rivets(*[(x + px + .9, 43.4) for px in range(2, width, 5)], opacity=.7)
        with at(15.4, 43.4, turn=-56):
            cut(box(0, -1.2, 15, 2.4, .4), RED, .7, .4)
            for px in (3, 12): flat(circle(px, 0, .45), BRASS[0])
        cut(circle(15.4, 43.6, 1.5), BRASS, .4, .3)
    with room.move('glove', 26, 47), at(26, 47.4, turn=7):
        height = 15 if level == 1 else 18
        coil(height)
        with at(0, -height, 1.05 if level == 1 else 1.25): boxing_glove()


def coil(height, turns=5):
    """A spring that stands on 0,0."""
    step = height / turns
    for i in range(turns): line(f'M-3.4,{-i * step - step * .1}Q0,{-i * step - step * .5} 3.4,{-i * step - step * .6}', STEEL[1], 1.5)
    for i in range(turns): pipe(f'M3.4,{-i * step - step * .6}Q0,{-i * step - step * .5} -3.4,{-(i + 1) * step - step * .1}', ('#8792B4', '#434F74'), 1.5)


def boxing_glove():
    """Made by somebody's grandmother."""
    cut(box(-3.6, -4, 7.2, 4.6, .9), LINEN, .6, .35)
    line('M-3.2,-1.6H3.2', RED[0], .6)
    cut('M-4,-3.6Q-7,-7 -6,-11.6Q-4.6,-15.4 .4,-15.2T7,-10.6Q7,-6 4,-3.6Z', RED, 1.5, .5)
    cut('M-4.4,-4Q-8.4,-4.6 -8.4,-8T-5.4,-10.6Q-3,-9.6 -3.4,-6.6Z', RED, .8, .4)
    line('M.6,-13.8Q3.6,-13.4 4.8,-10.8', mix(RED[0], PAPER, .5), .7)


def little_bell():
    cut('M-2.6,5Q-1.8,3.6 -1.7,1.8Q-1.4,0 0,0T1.7,1.8Q1.8,3.6 2.6,5Z', BRASS, .5, .35)
    flat(circle(0, 5.5, .7), BRASS[1])


def anvil():
    line('M-3,3L0,0L3,3', IRON[0], .6)
    cut('M-7,3H6.4V5.4Q3,6 2.6,8H4.4V10.4H-4V8H-2.4Q-2.4,6 -7,3Z', STEEL, .8, .4)
