"""The bar of the Copper Kettle: behind the counter, and the door through which people come."""
from pub import *

WIDE, HIGH = 34, 108              # half the hole of the door, and its height
HOLE = f'M{-WIDE},0V{12 - HIGH}Q{-WIDE},{-HIGH} {12 - WIDE},{-HIGH}H{WIDE - 12}Q{WIDE},{-HIGH} {WIDE},{12 - HIGH}V0Z'
FRAME = (f'M{-WIDE - 6},0V{11 - HIGH}Q{-WIDE - 6},{-HIGH - 6} {11 - WIDE},{-HIGH - 6}H{WIDE - 11}'
         f'Q{WIDE + 6},{-HIGH - 6} {WIDE + 6},{11 - HIGH}V0Z')


@piece(-160, -156, 470, 156)
def bar_room():
    """The wall with its door, a shelf, and the lamp over the tables."""
    everything = 'M-160,-160H310V4H-160Z'
    with outside(HOLE):
        wall(-160, 310, -160, 4)
        wall_light(everything, 0, -46, 130, strength=.7)
        wall_light(everything, -66, -62, 84, strength=.8)
        wall_light(everything, 142, -104, 110, strength=.8)
        with at(98, -66, 1.4): shelf_of_bottles(62, 4)
        with sheet(.8, 5): cut(FRAME, ('#7A4E46', '#33222C'), 1.4, .5)
        dusk(everything, 10, -46, 250, .9)
        with sheet(0): hanging_lamp(142, -104, 'lamp', 1.9, -160)


@piece(-1, -HIGH - 1, WIDE + 2, HIGH + 2)
def bar_door_leaf():
    """The left one, on its hinge. One sees through its glass."""
    pane = box(4, 5 - HIGH, WIDE - 6, HIGH - 40, 4)
    leaf = f'M0,0V{12 - HIGH}Q0,{-HIGH} 12,{-HIGH}H{WIDE}V0Z'
    add(f'<path d="{placed(leaf)}{placed(pane)}" fill="#57383A" fill-rule="evenodd"/>')
    cut(box(4, -30, WIDE - 6, 24, 1.4), ('#6A4440', '#3A2630'), .8, .4)
    line(pane, '#FBC765', .5, .9)
    line(f'M{WIDE - .3},{-HIGH}V0', '#2A1A22', .6)
    cut(circle(WIDE - 3.4, -32.6, 1.5), BRASS, .4, .3)


@piece(-WIDE - 6, -HIGH - 6, 2 * WIDE + 12, HIGH + 6)
def bar_doorway():
    """The light outside."""
    flat(f'M{-WIDE - 6},{-HIGH - 6}H{WIDE + 6}V0H{-WIDE - 6}Z',
         gradient(0, -40, 96, [(0, '#FFEFC4', 1), (.2, '#FDD68C', 1), (.5, '#E2975A', 1), (1, '#B4684C', 1)]))


@piece(-160, -30, 470, 150)
def bar_floor():
    """Seen from above; it goes on behind the door."""
    everything = 'M-160,-30H310V120H-160Z'
    dice = random.Random(4)
    for x in range(-160, 310, 12):
        flat(f'M{x},-30h12V120h-12Z', dice.choice(('#4E3743', '#4A3440', '#45313F', '#503844', '#4A3440')))
        line(f'M{x},-30V120', '#281C2C', .6, .9)
        for _ in range(2):
            y = dice.uniform(-24, 116)
            line(f'M{x},{number(y)}h12', '#281C2C', .5, .8)
    flat(everything, gradient(0, 0, 170, [(0, '#F4B45C', .5), (.4, '#B4603E', .24), (1, '#1A1424', .55)]))


def counter(width, end):
    """From 0 to the left: the top lies between 0 and -9, the front below. Without its end it can be put together."""
    x0, x1 = -width, 0
    flat(f'M{x0},-3H{x1}' + ('L4,2' if end else '') + f'V85H{x0}Z', '#4C3136')
    with lying():
        for x in range(x0 + 2, x1, 26):
            line(box(x, 11, 22, 60, 1.4), '#341F2A', .9)
            line(box(x + .8, 11.8, 20.4, 58.4, 1), '#8A5A48', .35, .6)
    top = f'M{x0},-9H{x1}' + ('L8,0' if end else 'V0') + f'H{x0}Z'
    flat(top, '#A87048')
    for y in (-6.6, -4, -1.6): line(f'M{x0},{y}H{x1 + (9 + y) * .8 * end}', '#7E5040', .22, .7)
    flat(f'M{x0},0H{x1 + 8 * end}V1H{x0}Z', '#6E4438')
    flat(f'M{x0},-9H{x1}v.5H{x0}Z', '#E0A96C')


@piece(-208, -10, 218, 96)
def bar_counter_end(): counter(208, True)


@piece(-260, -10, 260, 96)
def bar_counter(): counter(260, False)


@piece(-6, -6, 12, 12, (0, -2))
def bar_lamp(): star_lamp(True)


@piece(-6, -6, 12, 12)
def bar_lamp_out(): star_lamp(False)


def star_lamp(lit):
    """One for each star that somebody can have."""
    cut(circle(0, 0, 3.9), BRASS if lit else IRON, .7, .4)
    flat(circle(0, 0, 3), '#FFF3CF' if lit else '#1A2240')
    with at(0, .2): flat(star(5, 2.2, .95), '#E08A2A' if lit else '#33415F')


@piece(-200, -150, 400, 152)
def bar_back():
    """The big kettle from near, and all that can be poured."""
    everything = 'M-200,-150H200V2H-200Z'
    wall(-200, 200, -150, 2)
    for x, y, r, k in ((0, -72, 160, 1.15), (-98, -114, 100, .95), (98, -114, 100, .95)): wall_light(everything, x, y, r, strength=k)
    for x, y, width, seed in ((-158, -92, 66, 3), (-158, -65, 62, 5), (92, -92, 68, 8), (98, -65, 62, 11)):
        with at(x, y, 1.3): shelf_of_bottles(width / 1.3, seed)
    with at(0, -20, 1.98): copper_kettle()
    glowing(0, -42, 90, '#F79A4A', .5)
    dusk(everything, 0, -56, 230, .7)
    with sheet(0):
        for x in (-98, 98): hanging_lamp(x, -116, 'lamp', 2, -156)


@piece(-11, -14, 22, 17)
def bar_table(): table()


@piece(-5, -7, 10, 9)
def bar_stool():
    with sheet(.5, 2): barrel(5.6, 4.4)
