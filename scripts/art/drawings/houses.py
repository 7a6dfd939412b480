"""The quay at night, with a house for each tab of the harbour: each lit, for who is in, and dark."""
from picture import *
from props import *

LIT = [True]
GLOW = '#FFD27A'


def house(draw):
    """A house stands on 0,0 and is about 26 wide and 24 high. It is drawn twice: QuayPub, and QuayPubDark."""
    for lit in (True, False):
        def stand(lit=lit):
            LIT[0] = lit
            lamp(5, -14, 'lamp', .9 if lit else .25, 120)
            with at(20, 29): draw()
        picture(40, 30, f'Quay{camel(draw)}{"" if lit else "Dark"}', dark=0)(stand)
    return draw


def tone(material, k=.5):
    """Houses that are closed sink back into the hull."""
    return material if LIT[0] else tuple(mix(colour, '#26324F', k + .16) for colour in material)


def part(path, material, shade=.9): cut(path, tone(material), shade, .4)


def pane(path):
    """A window: warm when somebody is in."""
    flat(path, GLOW if LIT[0] else '#151E35')


def roof(left, right, top, eaves, material, peak=None):
    part(poly((left, eaves), (peak or (left + right) / 2, top), (right, eaves)), material)


def smoke(x, y):
    if LIT[0]: line(f'M{x},{y}q-1.6,-1.6 0,-3t0,-3', PAPER, .8, .5)


@house
def pub():
    part(box(4.4, -20.6, 3, 8, .2), RED)
    smoke(5.9, -21.4)
    part(box(-9, -11, 18, 11, .3), OAK)
    roof(-11, 11, -20, -10.4, PLUM)
    pane(box(-6.6, -8, 4, 4, .5)), pane(box(2.4, -8, 4, 4, .5))
    flat(box(-1.8, -6.4, 3.4, 6.4, .4), '#2A1E28')
    # its sign is a mug
    line('M-9,-13.4H-13.6V-11.6', tone(IRON)[0], .7)
    part(box(-15.4, -11.4, 3.8, 4.4, .4), GOLD, .5), line('M-11.8,-10.6q1.6,0 1.4,1.2t-1.4,1', tone(GOLD)[0], .7)


@house
def club():
    line('M0,-17V-25', tone(STRAW)[0], .8)
    part('M.3,-25H8.4L6.8,-22.6L8.4,-20.2H.3Z', RED, .5)
    part(box(-12, -9.6, 24, 9.6, .3), BLUE)
    part(poly((-14, -9), (-10, -15.4), (10, -15.4), (14, -9)), NAVY)
    roof(-5, 5, -18.6, -12, BLUE)
    for x in (-10, -5.4, 2.6, 7.2): pane(box(x, -7, 2.9, 3.8, 1.4))
    flat(box(-1.7, -6, 3.4, 6, 1.6), '#1A2036')
    pane(circle(0, -14, 1.1))


@house
def friends():
    """Two houses that lean on each other."""
    with at(0, 0, turn=5):
        part(box(-10.6, -11.4, 9.4, 11.8, .3), TEAL), roof(-12, .2, -18.6, -11, NAVY)
        pane(box(-8.8, -9, 3, 3.4, .4)), flat(box(-4.6, -5.6, 2.6, 5.6, .3), '#1A2036')
    with at(0, 0, turn=-5):
        part(box(1.2, -12.8, 9.4, 13.2, .3), COPPER), roof(-.2, 12, -20.2, -12.4, PLUM)
        pane(box(5.6, -10.2, 3, 3.4, .4)), flat(box(2, -5.6, 2.6, 5.6, .3), '#2A1E28')


@house
def post():
    """Letters come down the pipe."""
    line('M7,-12V-19Q7,-22 10.4,-22H12.4', tone(BRASS)[1], 2.8), line('M7,-12V-19Q7,-22 10.4,-22H12.4', tone(BRASS)[0], 1.8)
    part(box(-10, -11, 20, 11, .3), LINEN)
    part('M-12,-10.4Q-11,-17 0,-17T12,-10.4Z', RED)
    part(box(-7.6, -8, 8, 5.4, .4), PAGE, .4), line('M-7.2,-7.6L-3.6,-4.6L0,-7.6', CORAL if LIT[0] else '#5B4A5E', .7)
    pane(box(3, -8, 4.4, 8, .5))
    with at(-4, -16.4, .62):
        if LIT[0]: gull()


@house
def market():
    line('M-10,0V-11M10,0V-11', tone(OAK)[0], 1)
    pane(box(-9.4, -10, 18.8, 5.6, 0))
    for x, c in ((-6, MOSS), (-2.6, CORAL), (1, LAMP), (4.6, IRIS)): flat(circle(x, -5.2, 1.5), c if LIT[0] else '#2E3B5C')
    part(box(-11, -4.6, 22, 4.6, .3), OAK)
    n, w = 6, 4
    part(f'M-10,-17.6H10L12,-10.6H-12Z', PAGE)
    for i in range(0, n, 2):
        a, b = -10 + i * 20 / n, -10 + (i + 1) * 20 / n
        flat(f'M{a},-17.6H{b}L{-12 + (i + 1) * w},-10.6H{-12 + i * w}Z', tone(RED)[0])
    for i in range(n): flat(f'M{-12 + i * w},-10.8h{w}a{w / 2},{w / 2} 0 0 1 {-w},0Z', tone(RED if i % 2 == 0 else PAGE)[0])


@house
def log():
    """The harbour office keeps a book of everything; it is also the roof."""
    part(box(-9, -9, 18, 9, .3), STONE)
    pane(box(-6.6, -6.8, 4, 3.6, .4)), pane(box(2.6, -6.8, 4, 3.6, .4)), flat(box(-1.6, -5.6, 3.2, 5.6, .3), '#1A2036')
    part('M0,-14Q-6,-20 -13,-16.4V-8.6Q-6,-11.6 0,-8Q6,-11.6 13,-8.6V-16.4Q6,-20 0,-14Z', PAGE)
    line('M0,-14V-8M-10.6,-14.6Q-6,-16.6 -2,-13.4M-10.6,-12Q-6,-14 -2,-11M10.6,-14.6Q6,-16.6 2,-13.4M10.6,-12Q6,-14 2,-11', tone(PAGE)[1], .6)


@house
def lighthouse():
    part('M-3.8,-18H3.8L6,0H-6Z', PAGE)
    for a, b in ((-14, -9.6), (-5.2, -.6)): flat(f'M{-3.8 + a * -0 - (a + 18) * .122},{a}H{3.8 + (a + 18) * .122}L{3.8 + (b + 18) * .122},{b}H{-3.8 - (b + 18) * .122}Z', tone(RED)[0])
    part(box(-5.4, -18.8, 10.8, 1.4, .3), IRON, .3)
    pane(box(-2.8, -23, 5.6, 4.2, .3))
    part('M-3.8,-22.6Q0,-28 3.8,-22.6Z', RED, .4)
    if LIT[0]:
        for s in (-1, 1): add(f'<path d="{placed(f"M{s * 2.8},-22L{s * 17},-25.4V-16.6L{s * 2.8},-20Z")}" fill="#FFD98A" fill-opacity=".28"/>')


@house
def board():
    """What there is to do, nailed up."""
    line('M-8,0V-15M8,0V-15', tone(OAK)[0], 1.5)
    part(box(-10, -14, 20, 10, .4), OAK)
    for x, y, t, c in ((-7.4, -12.4, -5, PAGE[0]), (-1.8, -12, 4, '#F5C76A'), (3.6, -12.6, -3, PAGE[0])):
        with at(x, y, turn=t): flat(box(0, 0, 4.4, 5.8, .2), c if LIT[0] else '#46506E')
    roof(-13, 13, -20.6, -14.4, PLUM)


@house
def bottle():
    """A ship that came to rest."""
    body = 'M-13,-12Q-13,-15 -10,-15H4Q7,-15 8.4,-12.4H13V-7H8.4Q7,-4.4 4,-4.4H-10Q-13,-4.4 -13,-7.4Z'
    flat(body, '#2F6A74' if LIT[0] else '#1E2A45')
    flat(poly((-9, -7.6), (3, -7.6), (1.4, -5.4), (-7.4, -5.4)), tone(RED)[0])
    flat('M-3,-8.2V-13.6Q2.4,-11 2.2,-8.2Z', tone(PAGE)[0]), flat('M-3.6,-8.2V-12.6L-8,-8.2Z', tone(PAGE)[0])
    line(body, '#BFEFE4' if LIT[0] else '#54648C', .8, .9)
    part(box(12.4, -12.2, 2.4, 5, .4), STRAW, .4)
    part('M-10,-4.6H-6L-5,0H-12ZM1,-4.6H5L7,0H0Z', OAK)


@house
def patches():
    """Who belongs together sews it on."""
    part('M-5,-18L-12,-14V-5H-8V0H8V-5H12V-14L5,-18Q0,-15 -5,-18Z', NAVY)
    for x, y, c in ((-3.6, -9.6, LAMP), (4, -11, CORAL), (2.4, -4.6, GLASS)):
        flat(circle(x, y, 2.7), c if LIT[0] else '#46557C'), line(circle(x, y, 1.7), INK, .5, .5, '.9 .8')
