"""What crew members can do once in a battle: a round piece of night, and one thing in it."""
from picture import *
from props import *
from world import camel


def ability(draw):
    @picture(24, 24, f'Ability{camel(draw)}')
    def medal():
        cut(circle(12, 12, 11.2), ('#6A62B4', '#37306A'), 1.4, .6)
        flat(circle(12, 12, 9.6), '#2B2858')
        with at(12, 12): draw()


@ability
def hot_compress():
    """A hot-water bottle with a heart."""
    for x in (-4.6, 4.8): line(f'M{x},-4.6q-1,-1 0,-2t0,-1.6', PAPER, .8, .7)
    cut(box(-1.8, -7.4, 3.6, 3, .6), BRASS, .5, .35)
    cut('M-2,-5H2Q5.6,-4 5.4,0L6,5Q5.6,7.4 3,7.4H-3Q-5.6,7.4 -6,5L-5.4,0Q-5.6,-4 -2,-5Z', RED, 1.2, .5)
    flat('M0,5C-3.6,2.6 -3.8,.8 -3,-.2C-2,-1.3 -.6,-.9 0,.5C.6,-.9 2,-1.3 3,-.2C3.8,.8 3.6,2.6 0,5Z', PAPER)


@ability
def soft_rain():
    for x, y in ((-4.4, 4.6), (0, 6.8), (4.4, 4.6)):
        cut(f'M{x},{y - 3}Q{x + 1.7},{y - .6} {x + 1.5},{y + .4}A1.5,1.5 0 0 1 {x - 1.5},{y + .4}Q{x - 1.7},{y - .6} {x},{y - 3}Z', (GLASS, '#2F8A88'), .5, .3)
    cut(smooth((-7.6, -.6), (-6.8, -3.6), (-3.8, -4), (-.8, -7), (3, -6), (4.4, -3.4), (7.2, -2.6), (7.6, .2), (5, 1.2), (-5.4, 1.2)), ('#DDE4F0', '#8FA0BE'), 1.1, .5)


@ability
def all_hands():
    """A speaking trumpet."""
    with at(-1, .6, turn=-24):
        line('M-3.4,1.6Q-3.6,5.6 -.4,5.4L.4,2.4', BRASS[1], 1)
        cut('M-6.6,-1.2L4.4,-5Q6.4,0 4.4,5L-6.6,1.2Z', GOLD, 1.1, .5)
        cut(circle(4.5, 0, 1.5, 5), ('#7A4B2E', '#4A2F36'), .3, .3)
        cut(box(-8, -1.7, 1.9, 3.4, .5), RED, .4, .3)
        for y, turn in ((-3.4, -20), (0, 0), (3.4, 20)):
            with at(7.4, y, turn=turn): line('M0,0H1.7', PAPER, .9)


@ability
def loose_wire():
    line('M-9,5Q-6.4,7.4 -5.4,3.6T-2.6,1', GLASS, 1.5)
    with at(-1, -.4, turn=-38):
        cut('M-3,-2.6H.4Q2.4,-2.6 2.4,0Q2.4,2.6 .4,2.6H-3Z', LINEN, .8, .4)
        for y in (-1.3, 1.3): cut(box(2.2, y - .5, 2.6, 1, .2), STEEL, .3, .2)
    with at(5.6, -4.4): flat(star(7, 3.6, 1.2), '#FFE3A0')
    line('M4,3.4L5.6,5.2L4.6,6.2L6.2,7.4', LAMP, .8)


@ability
def rope_and_resin():
    """Two halves of a beam."""
    with at(0, 0, turn=-34):
        cut(poly((-9, -2.8), (-.6, -2.8), (.4, -1), (-.8, .6), (.2, 2.8), (-9, 2.8)), OAK, .9, .4)
        cut(poly((9, -2.8), (.8, -2.8), (1.8, -1), (.6, .6), (1.6, 2.8), (9, 2.8)), OAK, .9, .4)
        for x in (-3, -.9, 1.2, 3.3): pipe(f'M{x - .5},-3.6L{x + .6},3.6', STRAW, 1.7)
        pipe('M3.6,3.4Q6.4,4.6 5.4,7', STRAW, 1.3)
    flat('M-4,4.4Q-3,6.4 -3,7.2A1.1,1.1 0 0 1 -5,7.2Q-5,6.4 -4,4.4Z', LAMP)


@ability
def spring_cleaning():
    with at(-1, 1, turn=36):
        pipe('M0,-9V1', STRAW, 1.3)
        cut('M-2,0H2L4.4,7Q0,8.4 -4.4,7Z', GOLD, .9, .45)
        line('M-1,2.6L-2,6.6M1,2.6L2,6.6', '#A8692C', .6)
        cut(box(-2.4, -.9, 4.8, 1.7, .5), RED, .4, .3)
    with at(4.6, 4.4, .54): gear(4.8, 8, SILVER, 1.3)
    with at(6.4, -1.6, .36): gear(4.8, 7, SILVER, 1.3)


@ability
def bad_mussels():
    """Nobody should breathe here."""
    for x in (-3.6, 0, 3.6): line(f'M{x},-2q-1.5,-1.2 0,-2.4t0,-2.4', '#A9CC5A', 1.2)
    cut('M-7.4,3Q-6,-2.4 0,-2Q6,-2.4 7.4,3Q3,.6 -7.4,3Z', ('#4C5C94', '#2A3260'), .9, .45)
    flat('M-6.4,3.4Q0,-.4 6.8,3.2Q0,5.4 -6.4,3.4Z', '#F0B070')
    cut('M-7.4,3Q0,5.2 7.4,3Q5,8 0,8Q-5,8 -7.4,3Z', ('#4C5C94', '#2A3260'), .9, .45)
    line('M-4,5.4Q0,7 4,5.4', BLUE[0], .6)


@ability
def last_word():
    """It speaks from a sleeve."""
    for turn in (-40, 0, 40):
        with at(3.4, -1, turn=turn): line('M5.2,0H6.8' if turn else 'M4.8,0H6', LAMP, 1.1)
    with at(-.6, .4, 1.06, -10):
        cut('M-8.4,-2.6H-3.4V3.4H-8.4Z', NAVY, .7, .4)
        cut(box(-4.4, -3.2, 2, 7.2, .6), BRASS, .5, .35)
        cut('M-2.6,-3.4Q0,-5.4 4.4,-4.6Q6.4,-4 6.2,-.6Q6.4,3.6 4,4.4Q0,5 -2.6,3.6Z', (CORAL, '#9C3B3E'), 1.1, .45)
        line('M6,-1.8H3M6.1,.6H3M5.8,2.8H3', '#9C3B3E', .7)
        cut('M-1,-3.4Q3,-4 3.2,-1.6Q2.6,.2 -1,0Z', (CORAL, '#9C3B3E'), .5, .35)


@ability
def tipped_lamp():
    for x, y, size in ((2.6, 6.8, 6), (7, 6, 6), (4.8, 7.4, 9)):
        with at(x, y): flame(size, .8)
    with at(-2.4, 1.4, 1.2, 64):
        line('M-2.2,-4.6Q0,-8 2.2,-4.6', BRASS[0], .9)
        cut('M-2.4,-4.8H2.4L3.4,-2.6H-3.4Z', BRASS, .6, .4)
        flat(box(-2.6, -2.8, 5.2, 5.4, .6), '#FFE3A0')
        line('M0,-2.6V2.6', BRASS[1], .8)
        cut(box(-3.4, 2.3, 6.8, 2, .5), BRASS, .5, .4)


@ability
def side_door():
    """There is no wall around it."""
    cut(box(-4.6, -7.6, 9.2, 15, .8), WOOD, .7, .4)
    flat(box(-3.4, -6.4, 6.8, 13.8, .2), '#FFE3A0')
    cut('M-3.4,-6.4L1.4,-4.6V8.6L-3.4,7.4Z', (TEAL[0], TEAL[1]), .8, .4)
    flat(circle(.2, 2, .65), LAMP)
    for x, y, r in ((-7, -3, 1.5), (7, -5, 1.2), (7.2, 3, 1.6)):
        with at(x, y): flat(star(4, r, r * .3), PAPER)


@ability
def cold_snap():
    for turn in range(0, 360, 60):
        with at(0, 0, turn=turn): line('M0,0V-7.4M-2,-6.6L0,-4.6L2,-6.6M-1.5,-3.6L0,-2.2L1.5,-3.6', '#CDEEF6', 1.2)
    cut(star(6, 2.4, 1.4), ICE, .4, .3)


@ability
def ember_steps():
    for x, y, size in ((-5, 6.4, 7), (5.6, 6.6, 7.4), (0, 6.6, 13)):
        with at(x, y): flame(size, .75)
    cut('M-3.4,-4.6H1.2V1.6L4.6,2.6Q6.4,3.4 6.2,5.6H-3.4Z', NAVY, .9, .45)
    cut(box(-3.9, -5.4, 5.6, 2, .6), STRAW, .4, .35)
    cut(box(-3.8, 5, 10.4, 1.9, .6), WOOD, .4, .35)


@ability
def half_there():
    """One half of somebody."""
    body = 'M0,-7.6A3.8,3.8 0 0 1 2.4,-.8Q6.4,.4 6.4,7H0Z'
    cut('M0,-7.6A3.8,3.8 0 0 0 -2.4,-.8Q-6.4,.4 -6.4,7H0Z', (PAPER, '#A89FC8'), 1, .5)
    line(body, IRIS, .9, 1, '1.6 1.5')
    flat(circle(-1.5, -4, .65), DARK)


@ability
def tea_break():
    """The hands of the clock wait for the tea."""
    for x in (-3, 0): line(f'M{x},-4.6q-1,-1 0,-1.8t0,-1.6', PAPER, .8, .7)
    line('M4.6,-.8Q8.4,-1 7.2,2Q6.2,3.8 3.6,3.6', LINEN[0], 1.3)
    cut('M-6.8,-3H4.8Q5,6.4 -1,6.4Q-7,6.4 -6.8,-3Z', LINEN, 1.2, .5)
    flat(circle(-1, 1.6, 2.7), GLASS)
    line('M-1,1.6V-.4M-1,1.6H.4', DARK, .7)
    cut(box(-7, 6.4, 12, 1.5, .7), TEAL, .4, .3)


@ability
def red_drum():
    cut('M-6,-1.6V5Q0,8.6 6,5V-1.6Z', RED, 1.2, .45)
    line('M-6,0L-3,5.8L0,1.2L3,5.8L6,0', LAMP, .8)
    cut(circle(0, -1.8, 6, 2.3), LINEN, .5, .4)
    for x, side in ((-2, -1), (2, 1)):
        pipe(f'M{x * .5},-2.4L{x + side * 4.2},-7', STRAW, 1)
        cut(circle(x * .5, -2.5, 1), OAK, .3, .25)
