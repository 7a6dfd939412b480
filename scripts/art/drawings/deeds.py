"""What a captain has done stands, hangs and is nailed up on the quay: an achievement is a ship in a bottle, a collection a coat with a patch,
an objective a note on a board. Lengths are those of the screen."""
from pub import *

GLASS_SHAPE = 'M-150,-78H66Q92,-78 104,-50Q112,-30 134,-28H160V28H134Q112,30 104,50Q92,78 66,78H-150Q-182,78 -182,46V-46Q-182,-78 -150,-78Z'
HULL_SHAPE = 'M-76,-34Q-66,2 -46,6H44Q62,2 78,-40L62,-34H-60Z'
WAVES = 'q20,-9 40,0' + 't40,0' * 7 + 'V90H-200Z'
bottle_part = piece(-190, -86, 420, 186, (-40, -60))        # all parts of a bottle lie over each other


def bottle(lit):
    with inside(GLASS_SHAPE):
        flat(GLASS_SHAPE, '#5A3A3A' if lit else '#24334F')
        if lit: flat(GLASS_SHAPE, gradient(-40, -10, 210, [(0, '#FFE0A0', .95), (.4, '#F0A452', .7), (1, '#7A4640', .5)]))
        else: flat(GLASS_SHAPE, gradient(-60, -60, 260, [(0, '#4A6A8A', .5), (1, '#1A2540', .4)]))
        flat('M-200,44' + WAVES, '#3F8C96' if lit else '#27496A')
    for x in (-128, 34): cut(poly((x, 74), (x + 38, 74), (x + 50, 96), (x - 12, 96)), OAK, 4, 1.6)


def glass(lit):
    """What lies before the ship."""
    with inside(GLASS_SHAPE): flat('M-200,54' + WAVES, '#2F6F80' if lit else '#1F3B59')
    line(GLASS_SHAPE, '#FFF0CC' if lit else '#8FB6C8', 3, .95 if lit else .6)
    line('M-150,-62H40', '#FFFFFF', 6, .5 if lit else .22)
    line('M-168,-40V-10', '#FFFFFF', 6, .3 if lit else .14)
    if not lit: cut(box(156, -24, 22, 48, 5), STRAW, 4, 1.6)


@bottle_part
def bottle_dark(): bottle(False)


@bottle_part
def bottle_lit(): bottle(True)


@bottle_part
def bottle_glass_dark(): glass(False)


@bottle_part
def bottle_glass_lit(): glass(True)


@piece(-190, -86, 420, 186)
def bottle_string():
    """Masts and sails lie on the deck until somebody pulls."""
    with at(-42, 44):
        for x in (-34, 6):
            line(f'M{x},-36L{x + 56},-50', OAK[0], 4)
            flat(f'M{x + 8},-40Q{x + 30},-58 {x + 58},-51L{x + 54},-46Z', PAGE[0])
    line('M20,-4Q70,-14 100,-2H186Q204,0 206,30V44', PAPER, 2.4)
    line(circle(206, 56, 11), LAMP, 4.5)


# Nearly as wide as the hull: a picture shows it as far as it is planked.
hull_part = dict(x=-80, y=-46, width=160, height=56, lit_from=(-20, -60))


@piece(**hull_part)
def bottle_ribs():
    with inside(HULL_SHAPE):
        for i in range(10): line(f'M{-62 + i * 14},-40Q{-60 + i * 13},-6 {-52 + i * 11.6},8', STRAW[0], 3.4)
        line('M-70,-30H74M-52,4H52', STRAW[0], 3)


for kind, paint in enumerate((RED, TEAL, ('#D9A040', '#8F6030'), LILAC)):
    @piece(**hull_part, name=f'BottleHull{kind + 1}')
    def draw(paint=paint):
        cut(HULL_SHAPE, paint, 5, 1.6)
        with inside(HULL_SHAPE): line('M-80,-24H80', PAGE[0], 3, .8), line('M-80,-8H80', paint[1], 1.4, .8)


@piece(-80, -136, 160, 106, (-20, -140))
def bottle_sails():
    for x, height in ((-34, 68), (8, 84), (44, 60)):
        line(f'M{x},-36V{-36 - height}', OAK[0], 4)
        cut(f'M{x + 3},{-32 - height}Q{x + 38},{-40 - height * .4} {x + 32},-42H{x + 3}Z', PAGE, 4, 1.4)
    line('M8,-118l-14,-5l14,-5', CORAL, 3)


@piece(-70, -20, 140, 156, (-40, -60))
def coat():
    """White, since it takes the colour of those who wear it. A patch goes on its chest."""
    cloth = '#E6E0DA', '#8C8494'
    line('M0,-18Q10,-18 10,-10T0,0', BRASS[0], 4)
    for side in (-1, 1): cut(f'M{side * 30},4Q{side * 56},12 {side * 66},96L{side * 46},100L{side * 34},40Z', cloth, 8, 2)
    cut('M-14,-2Q-34,4 -42,16L-40,130Q0,140 40,130L42,16Q34,4 14,-2L0,12Z', cloth, 10, 2)
    line('M0,14V134', cloth[1], 2.4)
    cut('M-16,-4L-26,22L0,40L26,22L16,-4L0,14Z', ('#CFC7C4', cloth[1]), 6, 1.6)
    for y in (58, 82, 106):
        for x in (-10, 10): flat(circle(x, y, 3.6), GOLD[0])
    for side in (-1, 1): line(f'M{side * 18},108H{side * 36}', cloth[1], 3)


@piece(-9, -9, 18, 18, (-6, -8))
def nail():
    flat(circle(1, 3, 7), INK, .4)
    cut(circle(0, 0, 6), BRASS, 3, 1.4)
    flat(circle(-2, -2, 1.6), PAPER, .8)


@piece(-60, -26, 120, 52, (-40, -60))
def stamp():
    """The ring of a stamp; it takes the colour of its ink."""
    line(box(-55, -21, 110, 42, 6), '#FFFFFF', 3.4, .95)
    line(box(-50, -16, 100, 32, 4), '#FFFFFF', 1.2, .8)
