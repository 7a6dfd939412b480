"""The stair of the captains leads up to a lamp: who stands higher stands in more light. Lengths are those of the screen."""
import random

from pub import *
from drawings import houses

W, H = 1856, 936
LENS = 508, 208


def fade(x0, x1, colour, *stops):
    """From one side to the other."""
    name = new_id()
    add(f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="{x0}" y1="0" x2="{x1}" y2="0">'
        + ''.join(f'<stop offset="{where}" stop-color="{colour}" stop-opacity="{strength}"/>' for where, strength in stops) + '</linearGradient>')
    return f'url(#{name})'


@piece(0, 0, W, H, LENS)
def ladder_night():
    """Two beams go out over the harbour that everybody came from."""
    houses.LIT[0] = True
    sky = box(0, 0, W, H, 12)
    with inside(sky):
        flat(sky, '#0F1626')
        dice = random.Random(12)
        for _ in range(60): flat(circle(dice.uniform(0, W), dice.uniform(0, H * .8), dice.choice((1.2, 1.6, 2.2))), PAPER, .5)
        flat(sky, gradient(*LENS, 1000, [(0, '#D98A4A', .55), (.25, '#8A4F43', .4), (.6, '#3A2A44', .26), (1, INK, 0)]))
        x, y = LENS
        for path, end in ((f'M{x},{y - 100}L{W},-16V448L{x},{y + 90}Z', x + 1380), (f'M{x},{y - 100}L0,68V358L{x},{y + 90}Z', x - 1380)):
            add(f'<path d="{path}" fill="{fade(x, end, "#F4B45C", (0, .5), (.25, .26), (.7, .08), (1, 0))}"/>')
        flat('M1068,968Q1528,788 1888,818V968Z', '#18223B')
        line('M1068,968Q1528,788 1888,818', '#3C5080', 2)
        for x, y, house in ((1568, 847, houses.post), (1648, 836, houses.pub), (1732, 828, houses.market), (1808, 825, houses.friends)):
            glowing(x, y - 18, 76, strength=.3)
            with at(x, y, 2.3): house()


@piece(0, 0, 1020, 358, LENS)
def lamp_room():
    """Roof, lens and railing; the first three stand before it, the best of them on a chest."""
    with sheet(.5, 8): cut('M118,34Q508,-92 898,34L886,48H130Z', NAVY, 6, 2)
    with at(508, 188, 10):
        for x in (-33, 33): cut(box(x - .8, -15, 1.6, 32, .2), IRON, .5, .25)
        cut(box(-11, 17.4, 22, 4.6, .5), BRASS, .9, .4)
        cut('M-12,-12.4Q-12,-19 0,-19T12,-12.4Z', BRASS, .9, .4)
        glass = 'M-11,-12.4H11Q15,2 11,17.4H-11Q-15,2 -11,-12.4Z'
        flat(glass, '#FFE9B4')
        with inside(glass):
            flat(glass, gradient(*spot(0, 0), 21 * size(), [(0, '#FFFFFF', 1), (.4, '#FFF3D0', 1), (.72, '#FFD98A', .9), (1, '#F0A452', .9)]))
            for i in range(9): line(f'M-16,{-10.6 + i * 3.2}Q0,{-10.6 + i * 3.2 + (i - 4) * .5} 16,{-10.6 + i * 3.2}', '#D9924A', .3, .45)
        for x in (-7, 0, 7): line(f'M{x * .9},-12.4Q{x * 1.3},2 {x * .9},17.4', '#B4733A', .4, .55)
    glowing(508, 190, 320, strength=.4)
    for x in range(20, 1008, 58):
        if not 398 < x < 618: line(f'M{x},358V302', '#2A2233', 4)
    line('M0,302H396M620,302H1002', '#2A2233', 5)
    cut(box(416, 324, 184, 34, 4), OAK, 4, 1.6)
