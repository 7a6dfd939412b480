"""Harbour House: a pier so long that its two ends keep different time."""
from stage import *

DECK = 84
LANTERNS = range(129, 168, 9)


@stage
def harbour_house(lit):
    night_sky(12, '#0E162E', '#2B3E6C')
    with sheet(.3, .5, 3, .35): far_shore()
    if lit: lamplight(146, 66, 130, strength=.55)
    lamp(*((146, 40, 'lamp', .9, 120) if lit else (84, 24, 'lamp', .7, 150)))
    with sheet(dark=0): waves(87, 1.8, 12, '#1D2B52', '#41568A', 4)
    with sheet(0, .8, 2.6, .5): posts()
    with sheet(.4, .9, 2.6, .5):
        tower(113, 1, lit, (10, 10) if lit else (11, 55))
        tower(178, -1, lit, (10, 10))
        cut(f'M94,{DECK}H232V{DECK + 3}H94Z', OAK, .8, .3)
        line(''.join(f'M{x},{DECK + .4}v2.3' for x in range(98, 232, 6)), OAK[1], .3)
    with sheet(.2, .3, 1, .45):
        for x in LANTERNS: lantern(x, lit)
    if lit:
        for x in LANTERNS: lamplight(x + 2.6, DECK - 16.4, 22, strength=.75, wall='#3A3450')
    with sheet(.3, .5, 1.4, .45): post_office(lit)
    with sheet(0, -.4, 3, .4): waves(98, 2.8, 16, '#172342', '#34466F', 9)


def far_shore():
    flat('M-4,88V78Q20,72 52,76T120,74T190,77T244,72V90Z', '#1E2C52')
    for x, y in ((30, 76.4), (58, 77.6), (66, 78.6), (122, 76.6), (160, 78), (214, 76), (222, 77)): flat(circle(x, y, .3), '#FBC765', .8)


def posts():
    for i, x in enumerate(range(98, 232, 12)):
        pipe(f'M{x},{DECK + 2}V112', ('#5A4450', '#2C2034'), 2)
        if i % 3 == 1: line(f'M{x},{DECK + 3}L{x + 12},{DECK + 13}', '#3A2A3C', .8)


def lantern(x, lit):
    pipe(f'M{x},{DECK}V{DECK - 18}Q{x},{DECK - 20} {x + 2.6},{DECK - 20}', IRON, .8)
    cut(f'M{x + 1},{DECK - 19.4}H{x + 4.2}L{x + 5},{DECK - 18}H{x + .2}Z', IRON, .3, .16)
    flat(f'M{x + .8},{DECK - 18}H{x + 4.4}L{x + 3.9},{DECK - 14.6}H{x + 1.3}Z', '#FFEFC4' if lit else '#22305A')
    if lit: flat(f'M{x + 2.6},{DECK - 17.6}q1.2,1.5 0,2.4q-1.2,-.9 0,-2.4Z', '#F4A22E')


def tower(x, side, lit, time):
    """A harbour house at either end. Both are sure of their clock."""
    with at(x, DECK, flip=side < 0):
        pipe('M0,-50V-59', IRON, .5)
        with inside('M-40,-90H40V0H-40Z'): flat('M0,-59L8,-57L0,-54.8Z', CORAL)
        wall = box(-11, -38, 22, 38, .4)
        cut(wall, ('#8D8096', '#454465'), 3, .34)
        with inside(wall):
            for y in range(-34, 0, 4): line(f'M-11,{y}H11', '#454465', .3, .55)
            flat(box(4, -40, 12, 42), INK, .22)
        cut('M-13.6,-37L0,-51L13.6,-37Z', ('#A04C44', '#54293C'), 2, .3)
        line('M-9.6,-39.6H9.6M-5,-44.4H5', '#54293C', .34, .8)
        cut(circle(0, -27.4, 8.6), BRASS, .8, .3)
        flat(circle(0, -27.4, 7.2), '#FFF3D0' if lit else '#AEB4C8')
    with at(x, DECK - 27.4):          # clocks are never mirrored
        hour, minute = time
        point = lambda angle, far: f'{far * math.sin(angle):.2f},{-far * math.cos(angle):.2f}'
        for angle in range(12): line(f'M{point(angle * math.pi / 6, 6.2)}L{point(angle * math.pi / 6, 5.2)}', '#3A3450', .5)
        line(f'M0,0L{point((hour + minute / 60) * math.pi / 6, 3.4)}', '#2A2038', 1)
        line(f'M0,0L{point(minute * math.pi / 30, 5)}', '#2A2038', .7)
        flat(circle(0, 0, .8), RED[0])
    with at(x, DECK, flip=side < 0):
        cut(box(-3.2, -12.6, 6.4, 12.6, 3), ('#6A4440', '#3A2632'), .6, .24)
        flat(circle(1.8, -6, .5), GOLD[0])
        for a in -8, 8: flat(box(a - 1.6, -11, 3.2, 5, .4), '#FBC765' if lit or a < 0 else '#2A3158'), line(f'M{a},-11v5M{a - 1.6},-8.6h3.2', '#4A3448', .3)


def letter():
    cut(box(-2, -1.4, 4, 2.8, .2), PAGE, .3, .12)
    line('M-1.8,-1.2L0,.3L1.8,-1.2', PAGE[1], .22)
    flat(circle(0, .3, .45), RED[0])


def post_office(lit):
    """Somebody has to carry the letter, and to wonder about it."""
    if lit:
        with at(156, DECK): somebody(NAVY, 'golden', cap, 1, 'happy', 30, letter)
        with at(165, DECK): somebody(PLUM, 'fair', bun, -1, 'happy', 40)
    else:
        with at(140, DECK): somebody(NAVY, 'golden', cap, 1, 'wide', 4, letter)
        with at(159.6, DECK - 20.2, .56): watching_gull()
