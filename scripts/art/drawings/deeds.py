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


# ---------------------------------------------------------------------------------------------------- what floats in the bottles

def built(number, shape):
    """One for each chain of achievements, and the ribs that show where it has no planks yet. All have their deck 36 above 0, where the
    masts stand. Nearly as wide as the picture, which shows it as far as it is planked."""
    part = dict(x=-80, y=-46, width=160, height=56, lit_from=(-20, -60))

    @piece(**part, name=f'BottleRibs{number}')
    def ribs():
        with inside(shape):
            line(''.join(f'M{x},-46L{x * .86},10' for x in range(-74, 80, 13)), STRAW[0], 3)
            line(shape, STRAW[0], 5)

    return piece(**part, name=f'BottleHull{number}')


@built(1, HULL_SHAPE)
def longer_hull():
    """Sawn through, and a piece put in."""
    cut(HULL_SHAPE, RED, 5, 1.6)
    with inside(HULL_SHAPE):
        flat(box(-24, -46, 40, 56, 0), OAK[0])
        line('M-24,-46V10M16,-46V10', OAK[1], 2.4)
        line('M-80,-23H-24M16,-23H80', PAGE[0], 3, .8)
        line('M-24,-25H16M-24,-12H16M-80,-8H-24M16,-8H80', OAK[1], 1.6, .8)
        for x in (-30, 22): flat(circle(x, -16, 1.8) + circle(x, -30, 1.8), BRASS[0])


POT = 'M-58,-36H44L40,-6Q38,6 26,6H-40Q-52,6 -54,-6Z'
BARREL = 'M40,-25L72,-37L78,-22L46,-9Z'


@built(2, POT + BARREL)
def pot_with_a_gun():
    line('M-56,-26C-78,-30 -78,-6 -54,-8', STEEL[1], 5)
    cut(BARREL, GUN, 4, 1.4)
    line('M72,-36L78,-23', BRASS[0], 4)
    cut(POT, STEEL, 6, 1.6)
    with inside(POT):
        flat(circle(-18, -10, 13, 10), STEEL[1])           # somebody hit it
        line('M-28,-16Q-18,-25 -8,-16', SILVER[0], 2)
        for x, y in ((16, -20), (26, -6)): line(f'M{x - 4},{y - 4}l8,8M{x + 4},{y - 4}l-8,8', STEEL[1], 2.4)
    cut(box(-62, -39, 110, 7, 3), SILVER, 3, 1.2)


STOOL = box(-56, -39, 112, 13, 6) + 'M-42,-28H-32L-42,8H-52ZM-5,-28H5V8H-5ZM32,-28H42L52,8H42ZM-46,-10H46V-4H-46Z'


@built(3, STOOL)
def bar_stool():
    cut('M-46,-10H46V-4H-46Z', BRASS, 2, 1)
    for leg in 'M-42,-28H-32L-42,8H-52Z', 'M-5,-28H5V8H-5Z', 'M32,-28H42L52,8H42Z': cut(leg, OAK, 3, 1.2)
    cut(box(-56, -39, 112, 13, 6), RED, 5, 1.6)
    for x in range(-46, 50, 13): flat(circle(x, -29, 1.6), GOLD[0])


TOOLBOX = 'M-64,-34H64V2Q64,6 60,6H-60Q-64,6 -64,2Z'


@built(4, TOOLBOX)
def toolbox():
    cut(TOOLBOX, TEAL, 6, 1.6)
    cut(box(-67, -38, 134, 13, 2), TEAL, 4, 1.6)
    for side in (-1, 1): cut(box(side * 34 - 6, -29, 12, 13, 2), BRASS, 3, 1.2)
    with at(0, -6, 1.3, 45): flat('M-3,-12Q-8,-9 -6,-3L-2.4,-1V10Q0,13 2.4,10V-1L6,-3Q8,-9 3,-12V-6H-3Z', PAGE[0])     # a spanner


LANTERN = 'M-66,-37H-54V-33H26L58,-22V-8L26,3H-54V7H-66Z'


@built(5, LANTERN)
def lantern():
    """It lies, and still it burns."""
    line(circle(66, -15, 8), BRASS[0], 3.4)
    cut('M26,-36L58,-22V-8L26,6Z', COPPER, 4, 1.4)
    flat(box(-54, -33, 80, 36, 4), '#F8C860')
    flat(circle(-14, -15, 26, 13), '#FFF3CC')
    flat('M-34,-15Q-20,-27 8,-15Q-20,-3 -34,-15Z', '#F09A36')
    line('M-28,-34V4M0,-34V4', COPPER[1], 3)
    line('M-54,-34H26M-54,4H26', COPPER[0], 4)
    cut(box(-66, -38, 13, 46, 3), COPPER, 4, 1.4)


LETTER = 'M-70,-36H70L56,6H-56Z'


@built(6, LETTER)
def letter():
    cut(LETTER, PAGE, 5, 1.6)
    line('M-56,6L-14,-16M56,6L14,-16', PAGE[1], 2)
    cut('M-70,-36H70L6,-9Q0,-6 -6,-9Z', PAGE, 4, 1.6)
    cut(circle(0, -10, 9), RED, 3, 1.2)
    flat(circle(0, -10, 4), RED[1])


INKWELL = 'M-62,6Q-70,-20 -42,-25Q-28,-27 -28,-36H28Q28,-27 42,-25Q70,-20 62,6Z'


@built(7, INKWELL)
def inkwell():
    cut(INKWELL, LILAC, 6, 1.8)
    with inside(INKWELL):
        flat('M-80,-12q20,-6 40,0t40,0t40,0t40,0V10H-80Z', '#262350')
        line('M-54,-8Q-54,-18 -40,-20', PAPER, 3, .6)
    cut(box(-32, -40, 64, 8, 3), BRASS, 3, 1.2)
    cut('M24,-38Q44,-50 76,-44Q62,-30 34,-33Z', PAGE, 3, 1.2)


BOATS = 'M-78,-36H-8L-18,6H-62ZM10,-36H78L64,6H20Z'


@built(8, BOATS)
def two_boats():
    """On one rope."""
    for boat, paint in (('M-78,-36H-8L-18,6H-62Z', GREEN), ('M10,-36H78L64,6H20Z', ('#D9A040', '#8F6030'))):
        cut(boat, paint, 5, 1.6)
        with inside(boat): line('M-80,-26H80', PAGE[0], 3, .8), line('M-80,-10H80', paint[1], 1.6, .8)
    line('M-16,-30Q1,-8 18,-30', STRAW[0], 3)
    for x in (-16, 18): flat(circle(x, -30, 3), BRASS[0])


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
