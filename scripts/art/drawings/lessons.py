"""What the gym and the laboratory teach."""
from picture import *
from props import *


def lesson(kind):
    """The drawing is named like its function, after the word that says who teaches it."""
    return lambda draw: picture(24, 24, kind + camel(draw))(draw)


training, research = lesson('Training'), lesson('Research')


# ---------------------------------------------------------------------------------------------------- in the gym

@training
def sack_lifting():
    """Two sacks on a broom stick."""
    pipe('M3,8.6H21', OAK, 1.5)
    for x in (5.6, 18.4):
        with at(x, 17): sack(8, 10.4)
    for x in (10.6, 13.4): cut(box(x - 1, 7.2, 2, 3, .7), ('#E0A77E', '#9C6650'), .4, .3)
    line('M5,20.6H19', PLUM[0], 1.2)


@training
def ladder_running():
    ladder(8, 2, 22, 10)
    for x, y in ((8.8, 8.8), (12, 16.8)):
        with at(x, y, 1.6): cut('M0,0v-3.6q0,-.4 .4,-.4h1.3q.4,0 .4,.4v2l1.6,.5q.6,.2 .6,1.5Z', RED, .3, .2)
    for y, x in ((8, 2.6), (12, 1.8), (16, 2.6)): line(f'M{x},{y}h3', GLASS, 1.2)


@training
def knot_school():
    """It is still holding."""
    for width, colour in ((3.8, STRAW[1]), (2.8, STRAW[0])):
        line('M2,17.4Q9,20.4 14.4,14T12,4.4Q7.4,5.4 9.6,14', colour, width)
        line('M9.6,14Q12,20.6 22,17.4', colour, width)
    for x, y in ((3, 17.8), (20.8, 17.8)): line(f'M{x},{y - 1.6}V{y + 1.4}', RED[0], 1.6)
    line('M9.2,8.4l2,-.6M9,11l2,-.4M13.6,14.6l1.6,1.2M14.6,8.6l2,.2', STRAW[1], .7)


@training
def lamp_reading():
    halo(12, 6, 9, strength=.55)
    flat(circle(12, 8.2, 3), '#FFF3CE')
    cut(poly((5.6, 8.4), (9, 2), (15, 2), (18.4, 8.4)), GREEN, 1, .5)
    cut('M12,14.4Q7,11.4 2,13.4V20.6Q7,18.8 12,21.6Q17,18.8 22,20.6V13.4Q17,11.4 12,14.4Z', RED, .7, .4)
    for side in (-1, 1):
        cut(f'M12,14.2Q{12 + side * 4.6},11 {12 + side * 8.8},12.6V18.8Q{12 + side * 4.4},17.6 12,20Z', PAGE, .7, .35)
        for y in (14.8, 16.8): line(f'M{12 + side * 2},{y + .4}L{12 + side * 7},{y - .4}', PAGE[1], .7)


# ---------------------------------------------------------------------------------------------------- in the laboratory

@research
def long_glass():
    with at(12, 11, turn=-28):
        cut(box(-10.4, -2, 7, 4, .5), OAK, .7, .4)
        cut(box(-4, -2.8, 7, 5.6, .5), BRASS, .9, .4)
        cut(box(2.4, -3.8, 7.6, 7.6, .6), NAVY, 1.1, .45)
        cut(box(9.2, -4.2, 1.9, 8.4, .5), BRASS, .4, .35)
    for a, b in ((11, 6), (12, 12.4), (13, 18.6)): line(f'M{a},14L{b},22', OAK[0], 1.3)
    with at(20.6, 3.2): flat(star(4, 2.6, .7), PAPER)


@research
def master_class():
    """A hat for those who can do it asleep."""
    cut('M6,11V17Q12,21 18,17V11Z', NAVY, 1, .45)
    cut(poly((1.4, 9.4), (12, 4), (22.6, 9.4), (12, 14.8)), BLUE, 1.2, .55)
    line('M12,9.4L19.6,11.4V17', LAMP, 1.1)
    cut(poly((18.4, 16.4), (20.8, 16.4), (21.4, 20.6), (17.8, 20.6)), GOLD, .4, .3)


def stall(width, top):
    """The striped roof of a market stall, from its middle."""
    w = width / 2
    cut(poly((-w + 1.6, top), (w - 1.6, top), (w, top + 6), (-w, top + 6)), PAGE, .7, .45)
    for i in range(0, 6, 2):
        a, b = -1 + i / 3, -1 + (i + 1) / 3
        flat(poly((a * (w - 1.6), top + .4), (b * (w - 1.6), top + .4), (b * w, top + 6), (a * w, top + 6)), CORAL)
    for i in range(6):
        x = (-1 + (i + .5) / 3) * w
        flat(circle(x, top + 6, w / 6), CORAL if i % 2 == 0 else PAPER)


@research
def harbour_market():
    for x in (4, 20): pipe(f'M{x},22V8', OAK, 1.3)
    with at(12, 0): stall(21, 2.6)
    cut(box(2.4, 15.4, 19.2, 6.6, .6), OAK, .9, .45)
    for x, colour in ((6.4, RED), (10.2, GREEN), (13.8, GOLD), (17.6, RED)): cut(circle(x, 14.4, 1.9), colour, .5, .3)


@research
def bigger_stall():
    """It needs a second roof."""
    for x in (3.4, 20.6): pipe(f'M{x},22V9', OAK, 1.2)
    with at(12, 6): stall(21, 2.6)
    with at(12, 1): stall(13, .8)
    cut(box(2.4, 17.4, 19.2, 4.6, .6), OAK, .8, .45)
    cut(circle(12, 18.4, 3.4), GOLD, .8, .4)
    line('M12,16.8V20M10.4,18.4H13.6', GOLD[1], 1)


@research
def secret_doors():
    """Behind the books."""
    cut(box(2.4, 2, 19.2, 20, .8), WOOD, 1.1, .5)
    flat(box(12.6, 3.6, 7.2, 18.4, .2), '#FFE3A0')
    flat(poly((14, 22), (14, 8), (16.2, 6), (18.4, 8), (18.4, 22)), '#D98A45')
    cut(poly((4, 3.6), (14.4, 5), (14.4, 22.6), (4, 20.6)), OAK, .9, .45)
    for y in (9.6, 14.8, 20):
        with at(5.2, y, 1.06, 6): books(3.8, 3.2, 4, 3.4, 3.8)


@research
def star_charts():
    with at(12, 12, turn=-5):
        cut(box(-9, -7.6, 18, 15.2, .4), NAVY, 1, .5)
        line('M-6,3.4L-2.4,-2.4L2,1L6.4,-4', FOG, .7, 1, '1.2 1.2')
        for x, y, r in ((-6, 3.4, 1.9), (-2.4, -2.4, 1.5), (2, 1, 1.5), (6.4, -4, 2.4)):
            with at(x, y): flat(star(4, r, r * .35), '#FFE3A0')
        for x in (-10.6, 8): cut(box(x, -8.8, 2.8, 17.6, 1.2), OAK, .6, .4)


def key_shape(bow, teeth):
    line(circle(0, -5.4, 3), bow[0], 2)
    line(circle(0, -5.4, 3.7), bow[1], .5)
    cut(box(-1, -2.6, 2, 12, .4), bow, .5, .35)
    for y, w in teeth: cut(box(.8, y, w, 1.7, .3), bow, .3, .25)


@research
def master_keys():
    for turn, metal, teeth in ((-32, SILVER, ((4, 2.4), (7, 3.2))), (32, ('#C07A4E', '#74403A'), ((3.6, 3), (6.8, 2))), (0, GOLD, ((3.4, 2.6), (6.8, 3.4)))):
        with at(12, 10.6, 1.02, turn): key_shape(metal, teeth)


@research
def easy_lessons():
    """An apple on two thin books."""
    cut(box(3.6, 18.6, 17, 3.4, .6), TEAL, .7, .4)
    flat(box(16.4, 19.4, 3.8, 1.8, .2), PAPER)
    cut(box(5, 15.4, 14, 3.4, .6), NAVY, .7, .4)
    cut('M12,6.2Q18,3.4 18.4,8.6Q18,14.6 14.4,15.4Q12,14.8 9.6,15.4Q6,14.6 5.6,8.6Q6,3.4 12,6.2Z', RED, 1.4, .55)
    line('M12,6.4Q12,4 13.2,2.2', WOOD[0], 1.1)
    cut('M13,4.4Q15,1.4 18.4,2.4Q17,5.4 13,4.4Z', GREEN, .4, .3)


@research
def builder_drones():
    """A kettle with a propeller and a hammer."""
    for side in (-1, 1): cut(smooth((12, 4), (12 + side * 5, 2.2), (12 + side * 9, 3.8), (12 + side * 5, 5)), SILVER, .5, .3)
    pipe('M12,4V8', IRON, 1.2)
    cut(smooth((5, 15), (5.4, 10), (12, 7.4), (18.6, 10), (19, 15), (12, 18.4)), GOLD, 1.5, .55)
    cut(circle(12, 12.4, 3.2), IRON, .5, .35)
    flat(circle(12, 12.4, 1.8), '#C9FBE8')
    line('M7,16.6L5.4,20M17,16.6L18.4,19', IRON[0], 1.2)
    with at(18.6, 19.4, turn=28): cut(box(-3, -1.5, 6, 2.9, .5), SILVER, .5, .35)


@research
def mixed_paint():
    cut(smooth((2, 12.4), (5, 5), (13, 2.6), (20.6, 6.4), (22, 12.6), (17.4, 14.4), (15.4, 17), (16, 20.4), (10.4, 21.6), (4, 18.4)), STRAW, 1.4, .55)
    for x, y, colour in ((7, 9.4, CORAL), (12, 6.8, LAMP), (17, 9, GLASS), (6.4, 14.4, IRIS)): flat(circle(x, y, 2), colour)
    flat(circle(10.8, 17, 1.7), INK)
    with at(15.4, 15, turn=42):
        pipe('M0,7V-1', OAK, 1.3)
        cut('M-1.3,-1H1.3Q1.8,-4 0,-6.4Q-1.8,-4 -1.3,-1Z', (IRIS, '#4C468E'), .4, .3)


@research
def double_walls():
    for x, y, tone in ((6.4, 2.4, ('#7E3B3B', '#4A2530')), (2.4, 6.4, RUST)):
        cut(box(x, y, 15.2, 15.2, .5), tone, 1.1, .5)
        for row in range(4):
            if row: line(f'M{x + .4},{y + 3.8 * row}h14.4', tone[1], .8)
            for i in (0, 1): line(f'M{x + 4 + i * 7.4 + row % 2 * 3.4 - 1},{y + 3.8 * row + .4}v3', tone[1], .8)


@research
def glue_pot():
    pipe('M14.6,10.8L18.2,2.6', OAK, 1.4)
    cut('M4,9H19L17.6,20.4Q17.4,22 15.8,22H7.2Q5.6,22 5.4,20.4Z', BLUE, 1.5, .55)
    cut(box(3, 7.6, 17, 2.8, 1), PAGE, .6, .4)
    cut('M5,9.6H12.6V14.4A1.5,1.5 0 0 1 9.6,14.4V12.4A1.2,1.2 0 0 1 7.2,12.4V11.4A1,1 0 0 1 5,11.4Z', PAGE, .5, .35)
    with at(14.4, 16.6): flat(star(5, 2.9, 1.3), LAMP)


@research
def second_use():
    """A rocket that became a flower pot."""
    line('M12,11V4', GREEN[0], 1.2)
    for turn in range(0, 360, 60):
        with at(12, 4.6, turn=turn): flat(circle(0, -2.1, 1.3, 1.6), CORAL)
    flat(circle(12, 4.6, 1.4), LAMP)
    for side in (-1, 1): cut(f'M12,10.4Q{12 + side * 2},6.4 {12 + side * 5.4},7.4Q{12 + side * 4.4},10.6 12,10.4Z', GREEN, .5, .3)
    for side in (-1, 1): cut(f'M{12 + side * 4},16L{12 + side * 8},22H{12 + side * 3.4}Z', RED, .6, .4)
    cut('M7.4,10.6H16.6V18Q16,22 12,22Q8,22 7.4,18Z', SILVER, 1.3, .5)
    line('M7.6,13.4H16.4', RED[0], 1.4)


def crystal_heap():
    for x, w, h, turn in ((-3, 4.4, 5.4, -14), (4.6, 4.4, 5, 16), (.8, 4.6, 7, 2)):
        with at(x, 0): crystal(w, h, (GLASS, '#2A6F78'), turn)


@research
def long_rake():
    pipe('M10,12L21,2.4', OAK, 1.6)
    with at(12, 21.6): crystal_heap()
    with at(9.4, 12.6, turn=-40):
        for x in (-6.6, -2.2, 2.2, 6.6): pipe(f'M{x},0Q{x + .8},3 {x - .6},5.8', SILVER, 1.4)
        cut(box(-8, -1.6, 16, 3, 1), OAK, .7, .45)


@research
def big_pot():
    """Something in it waves."""
    for x in (7, 17): line(f'M{x},5q-1.2,-.9 0,-1.7t0,-1.6', PAPER, 1, .7)
    cut('M11,9.4Q10,4 12.6,3.4Q14.4,3.2 14.2,5Q13.2,4.8 13,6Q13,8 14.4,9.4Z', (MOSS, '#4C7A44'), .6, .4)
    for x in (2.6, 21.4): line(f'M{12 + (x - 12) * .84},11.4Q{x},11 {x},13.6T{12 + (x - 12) * .8},15.4', IRON[0], 1.4)
    cut('M3.8,9.4H20.2Q21,21 12,21Q3,21 3.8,9.4Z', ('#56648A', '#2E3857'), 1.7, .6)
    cut(circle(12, 9.4, 8.9, 2), ('#6C9647', '#3B5B3E'), .4, .4)
    for x in (7, 17): cut(box(x - 1, 20, 2, 2.4, .5), IRON, .3, .25)


@research
def take_it_apart():
    """A clock, and everything that was in it."""
    cut(circle(8.4, 9, 6.4), GOLD, 1.1, .5)
    flat(circle(8.4, 9, 4.8), PAPER)
    line('M8.4,9V5.8M8.4,9L10.6,10', DARK, 1)
    with at(17.4, 14.4): gear(4.4, 8, SILVER, 1.3)
    with at(9, 18.6): gear(3.2, 7, ('#C07A4E', '#74403A'), 1.1)
    line('M17,3q2.6,.6 .4,1.7t.2,1.7t.2,1.7', SILVER[0], 1)
    for x, y in ((14.4, 20.6), (21.4, 20.4)): cut(circle(x, y, 1), GOLD, .3, .2)


@research
def steam_gauge():
    for x in (5, 19): line(f'M{x},6q-1.4,-1 0,-2t0,-2', PAPER, 1, .7)
    pipe('M12,22V17', COPPER, 3)
    cut(circle(12, 11, 8.6), BRASS, 1.4, .6)
    flat(circle(12, 11, 6.8), PAPER)
    line('M7.4,13.4A5.2,5.2 0 0 1 12,5.8', GLASS, 1.5)
    line('M12,5.8A5.2,5.2 0 0 1 16.6,13.4', CORAL, 1.5)
    line('M12,11L15,7.6', DARK, 1.3)
    flat(circle(12, 11, 1.3), DARK)


@research
def second_drawing():
    """The same ship, the other way round."""
    for x, y, turn, tone in ((13.8, 9.6, 8, ('#46527A', '#232C4A')), (10.4, 13.8, -6, BLUE)):
        with at(x, y, turn=turn):
            cut(box(-8.4, -6.4, 16.8, 12.8, .5), tone, .9, .45)
            line('M-6,0L-4.8,-2.8H1.4L3,0H6L3.6,3.4H-4Z', PAPER, 1)


@research
def hard_drill():
    """A sack with a face, and what it thinks of the crew."""
    pipe('M12,1.6V5', STRAW, 1)
    cut(smooth((7, 19.4), (6.6, 9), (9.4, 5), (14.6, 5), (17.4, 9), (17, 19.4), (12, 21.4)), RED, 1.5, .55)
    line('M7,8.4H17M7,17.6H17', LINEN[0], 1)
    for x in (10, 14): line(f'M{x - .9},{11.4}l1.8,1.4m0,-1.4l-1.8,1.4', DARK, .9)
    line('M10,15.4Q12,14 14,15.4', DARK, .9)
    for x, side in ((4.4, -1), (19.6, 1)): line(f'M{x},9l{side * 2},-1.4M{x},12.6h{side * 2.4}M{x},16.2l{side * 2},1.4', LAMP, 1.1)


def glass_of(drink, foam):
    cut('M6.4,8H17.6L16.4,20.4Q16.2,22 14.6,22H9.4Q7.8,22 7.6,20.4Z', drink, 1.3, .5)
    flat('M6.4,8H17.6L17.2,11H6.8Z', foam)


@research
def smoked_tea():
    for x in (9.4, 14.2): line(f'M{x},6q-1.6,-1 0,-2.1t0,-2.1', FOG, 1.4, .8)
    line('M17,11Q21.4,10.6 20.8,14T16.6,17', BRASS[0], 1.3)
    glass_of(('#A8562E', '#5E2E2C'), '#D98A45')
    line('M7,14.6H17M7.4,18.4H16.6', BRASS[0], 1)


@research
def beacon_toddy():
    """It is served burning."""
    halo(12, 6, 9, strength=.5)
    with at(12, 9): flame(7, 1)
    cut('M3.8,8H20.2Q19.4,15.4 12,15.6Q4.6,15.4 3.8,8Z', GOLD, 1.3, .5)
    flat(circle(12, 8.3, 7.4, 1.2), '#FFE9B0')
    pipe('M12,15.4V20.4', SILVER, 1.4)
    cut(box(7.4, 20, 9.2, 2, .9), SILVER, .5, .35)
    cut(circle(18.8, 7, 2.6), RED, .6, .35)
