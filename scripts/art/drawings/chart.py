"""What lies on the map: flags, signs, and the spyglass that leads from one view to the next."""
from picture import *
from props import *
from planet import PAPER_SIDE, on_paper
from room import group
from world import camel, drawings

WHITE, FOLD = '#FFFFFF', '#B9BECC'


# ---------------------------------------------------------------------------------------------------- flags
# Pole and cloth lie on each other, the cloth in Glass, or in Paper when it is chosen.

@picture(44, 52, dark=0)
def map_flag_pole():
    """Its foot stands at 4,50."""
    pipe('M4,49V4', BRASS, 3)
    cut(circle(4, 3.6, 2.6), BRASS, .7, .5)
    cut('M.6,51L2,47.6H6L7.4,51Z', BRASS, .6, .3)


def cloth(path, folds):
    flat(path, WHITE)
    with inside(path):
        for x in folds: flat(f'M{x},0Q{x + 3.4},14 {x},30H{x + 4.4}Q{x + 8},14 {x + 4.4},0Z', FOLD, .55)


@picture(44, 52, dark=0)
def map_flag_story():
    """Is told once."""
    cloth('M6,5Q20,7 42,17Q22,24 6,30Z', (14,))
    with at(15.4, 17.4): flat(star(5, 5.6, 2.4), INK)


@picture(44, 52, dark=0)
def map_flag_daily():
    """Comes back every day."""
    cloth('M6,5Q22,8 41,5L33,17L41,29Q22,32 6,29Z', (23,))
    line('M12,17.6H24M20,13.4L24.2,17.6L20,21.8', INK, 2.6)


@picture(44, 52, dark=0)
def map_flag_count():
    """Has room for a number."""
    cloth('M6,5Q22,8 41,5L33,17L41,29Q22,32 6,29Z', (23,))


# ---------------------------------------------------------------------------------------------------- signs

@picture(56, 56, dark=0)
def map_porthole():
    """For what lies beyond the edge of the screen: its planet goes inside."""
    flat(circle(28, 29, 25), '#070A13', .5)
    cut(circle(28, 28, 24), PAGE, 1.4, .3)
    flat(circle(28, 28, 21.6), HULL)
    with inside(circle(28, 28, 21.6)): flat(circle(28, 46, 24), '#22335A')


@picture(84, 84, dark=0)
def map_pointer():
    """Lies under the porthole and turns about its middle."""
    flat('M81,42L66,30Q70,42 66,54Z', PAPER)


@picture(44, 60, dark=0)
def map_goal():
    """Hangs over the planet that the ship sails to; its tip is at the lower edge."""
    flat('M22,60C12,46 3,36 3,22A19,19 0 0 1 41,22C41,36 32,46 22,60Z', '#070A13', .45)
    cut('M22,58C13,45 4,35 4,21.6A18,18 0 0 1 40,21.6C40,35 31,45 22,58Z', BRASS, 1.6, .8)
    flat(circle(22, 21.4, 13.8), LAMP)
    with inside(circle(22, 21.4, 13.8)): flat(circle(19, 17, 14), '#FFD36E')
    line('M22,14.4V29M17.6,18H26.4M14.6,23.4Q15.4,29.4 22,29.6Q28.6,29.4 29.4,23.4', INK, 2.5)
    line(circle(22, 12.4, 2), INK, 1.9)


@picture(24, 24, dark=0)
def map_world():
    """A planet, from so far away that only its colour is left. The star is above."""
    flat(circle(12, 12, 10), '#6E7488')
    with inside(circle(12, 12, 10)):
        flat(circle(12, 6, 10), '#B9BECC')
        flat(circle(12, 3.4, 9), WHITE)


@picture(24, 24, dark=0)
def map_gate():
    """A gate, from as far."""
    line(circle(12, 12, 8.6), '#1A1A2A', 4.4)
    line(circle(12, 12, 8.6), BRASS[0], 2.8)
    for i in range(8):
        a = math.radians(i * 45)
        flat(circle(12 + 8.6 * math.sin(a), 12 - 8.6 * math.cos(a), 1.6), '#FFE6B0')


def for_planets(draw):
    """In the measure of planets, around 0,0."""
    def make():
        card = Layer()
        begin(Layer())
        lamp(-260, -110, 'lamp', 1, 620)
        with card: draw()
        return on_paper(group('objects', card))

    drawings[camel(draw)] = make
    return draw


@for_planets
def planet_frame():
    """Around the one that is meant; white, so that it takes any colour."""
    r = 153
    for side in (-1, 1):
        x, y = round(side * r * math.cos(math.radians(30)), 1), r / 2
        for colour, width, opacity in (('#070A13', 8, .35), (WHITE, 4.4, 1)): line(f'M{x},{-y}A{r},{r} 0 0 {int(side > 0)} {x},{y}', colour, width,
                opacity)


@for_planets
def planet_foot():
    """Planets stand on their rail: from below the wheel down to 0,122."""
    flat(circle(0, 123, 26, 9), '#04060C', .5)
    pipe('M0,92V120', BRASS, 8)
    cut(circle(0, 120, 21, 7), BRASS, 2, .8)
    cut(circle(0, 116, 13, 4.2), BRASS, 1.2, .6)


# ---------------------------------------------------------------------------------------------------- the spyglass
# As it looks from each view: a joint of 76 for each from the ship to the present one, and the light that falls in. What can be
# pulled out next is dashed, a picture of its own.

VIEWS = 'Ship', 'Planet', 'System', 'Galaxy'
half = lambda i: 13 + i * 4.5


def spyglass(last):
    @picture(420, 110, f'Spyglass{VIEWS[last]}', lit_from=(460, -60), dark=0)
    def draw():
        end, h = 14 + 76 * (last + 1), half(last)
        with Pen.light:
            add(f'<linearGradient id="beam" gradientUnits="userSpaceOnUse" x1="{end}" y1="0" x2="{end + 96}" y2="0"><stop stop-color="#FBC765" '
                'stop-opacity=".5"/><stop offset="1" stop-color="#C9743A" stop-opacity="0"/></linearGradient>')
            flat(f'M{end},{55 - h}L{end + 96},{55 - h * 2}V{55 + h * 2}L{end},{55 + h}Z', 'url(#beam)')
        cut(box(1, 38, 12, 34, 3), BRASS, 2, .8)
        line('M4.6,40V70M9.4,40V70', BRASS[1], .9, .7)
        for i in range(last, -1, -1):       # the thin ones slide into the others
            x, h = 14 + 76 * i, half(i)
            cut(box(x - 4, 55 - h, 76, 2 * h, 2), (mix(HULL, BLUE[0], .3 + .12 * i), '#131B30'), 4, .8)
            flat(box(x - 3, 55 - h * .66, 70, h * .34, 1), '#FFFFFF', .07)
            cut(box(x + 66, 55 - h - 2.4, 10, 2 * h + 4.8, 2.4), BRASS, 2, .8)
            line(f'M{x + 69.4},{55 - h}V{55 + h}', BRASS[1], .8, .7)
        flat(circle(end + 1, 55, 3, half(last) - 1), '#FFE3A0')

    if not last: return

    @picture(76, 64, f'Spyglass{VIEWS[last]}Next', dark=0)
    def next_one():
        path = box(5, 32 - half(last), 68, 2 * half(last), 4)
        flat(path, INK, .4)
        line(path, FOG, 1.4, 1, '5 5')


for view in range(4): spyglass(view)
