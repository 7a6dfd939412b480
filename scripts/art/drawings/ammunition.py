"""What is fired: the words and noises of the guns, rockets (the crew insists that they are fish), dumplings and parcels."""
from picture import *
from props import *

SICK = '#8DA34A', '#4C5E34'

# ---------------------------------------------------------------------------------------------------- lamps

@item
def ore_beam():
    cut(poly((13, 3), (18, 2), (22, 7), (21, 13), (15.4, 12), (11.6, 8)), STONE, 1.6, .5)
    flat(poly((2, 19), (14.6, 7.6), (16, 9), (4.4, 22)), '#2F8A88')
    flat(poly((2.6, 20), (15, 7.6), (15.8, 8.4), (3.8, 21.4)), '#C9FBE8')
    with at(15.4, 8.2): flat(star(6, 5, 1.5), '#F2FFF9')
    for x, y in ((18.5, 16.5), (21, 18.5), (15.8, 18)): cut(poly((x - 1, y), (x, y - 1.4), (x + 1.1, y + .4), (x, y + 1.2)), (GLASS, '#2F8A88'), .3, .2)


def balloon(width, height):
    """What somebody says; its tip is at 0,0."""
    return f'M0,0L1.4,-4H-1Q-4,-4 -4,-7V{-height + 3}Q-4,{-height} -1,{-height}H{width - 7}Q{width - 4},{-height} {width - 4},{-height + 3}V-7Q{width - 4},-4 {width - 7},-4H5.4Z'


@item
def bright_word():
    with at(6, 21.6):
        cut(balloon(20, 19), ('#FFE3A0', '#E0903C'), 1.6, .6)
        with at(6, -11.5): flat(star(4, 5.6, 1.5), '#E0703C')


@item
def double_word():
    with at(17.6, 22, flip=True):
        cut(balloon(15.4, 15), (CORAL, '#9C3B3E'), 1.2, .5)
        with at(3.8, -9.4): flat(star(4, 4, 1.1), '#FFE3A0')
    with at(6, 15.4):
        cut(balloon(15, 13.4), ('#FFE3A0', '#E0903C'), 1.2, .5)
        with at(3.4, -8.6): flat(star(4, 3.6, 1), '#E0703C')


@item
def greeting_flare():
    for width, colour in ((3.4, '#3B5B3E'), (1.8, MOSS), (.7, '#FBFFE0')): line('M3.6,21.4Q4.6,13.4 12,10', colour, width)
    with at(14.2, 9.2):
        cut(star(8, 7.6, 4.2), (MOSS, '#4C7A44'), 1, .5)
        flat(star(8, 4.4, 2.4), '#E6F7B0')
    for x, y in ((9.6, 19.6), (20, 19)):
        with at(x, y): flat(star(4, 1.7, .5), '#C9DE8C')


# ---------------------------------------------------------------------------------------------------- noises

@item
def cold_note():
    """Icicles hang from it."""
    for x, w, h in ((10.4, 1.5, 5.2), (13.6, 1.7, 7.4), (16.8, 1.4, 4.6)): cut(poly((x - w, 6), (x + w, 6), (x, 6 + h)), ICE, .4, .25)
    cut('M7,3.6L20.4,2V7.4L9.4,8.6V18H7Z', ICE, .7, .4)
    cut('M18,6H20.4V15.4H18Z', ICE, .5, .3)
    for x, y in ((6.2, 18.2), (17.2, 15.8)):
        with at(x, y, turn=-18): cut(circle(0, 0, 4, 3.2), ('#7FC0D6', '#3F6F94'), 1, .5)
    flat(box(8, 4.4, 11, .8, .4), '#EAF7FB')


@item
def thunder_chord():
    """Three pipes of the organ, played at once."""
    for x, top, material in ((3, 8, TIN), (9, 2.4, LILAC), (15, 5.6, TIN)):
        cut(f'M{x},{top}Q{x + 2.8},{top - 1.6} {x + 5.6},{top}V18L{x + 3.8},22H{x + 1.8}L{x},18Z', material, 1.2, .4)
        flat(poly((x + 1, 17.4), (x + 4.6, 17.4), (x + 3.6, 14.6), (x + 2, 14.6)), DARK)
    with at(12.4, 11, 1.5, 18): zigzag()


@item
def clap():
    """The nail is in the middle."""
    with at(11.6, 12.4):
        cut(star(9, 10, 5.4), (CORAL, '#9C3B3E'), 1.2, .5)
        flat(star(9, 6.6, 3.8), '#FFD27A')
    with at(12, 12, turn=42):
        cut('M-1.1,-8H1.1V7L0,10.6L-1.1,7Z', SILVER, .6, .3)
        cut(box(-3.4, -9.8, 6.8, 2.2, .8), SILVER, .5, .3)


@item
def rivet():
    with at(11.6, 12.6, turn=38):
        cut('M-2.9,-3H2.9V8.6Q2.4,10.6 0,10.6Q-2.4,10.6 -2.9,8.6Z', ('#A9B5CC', '#56648A'), 1.6, .5)
        cut('M-7,-3Q-6.6,-10 0,-10Q6.6,-10 7,-3Q0,-1.6 -7,-3Z', ('#A9B5CC', '#56648A'), 1.8, .6)
        for y in (1, 4, 7): line(f'M-2.2,{y}H2.2', '#56648A', .5)
        flat('M2.4,-8.4L4.6,-6.2L2.8,-5.6Z', '#56648A')


# ---------------------------------------------------------------------------------------------------- weather and leftovers

@item
def static():
    """Somebody pulled it over his head too fast."""
    cut('M8,4Q12,6.4 16,4L19.6,5.6L22.4,13L19,14.4L17.6,11V20.6H6.4V11L5,14.4L1.6,13L4.4,5.6Z', LILAC, 1.4, .5)
    line('M6.8,18.6H17.2', LILAC[1], 1)
    line('M8.6,4.6Q12,7.4 15.4,4.6', LILAC[1], 1)
    with at(12, 12.4, .92): zigzag()
    for path in ('M3,2L4,3.4L2.6,4L4,5.8', 'M21.4,1.8L20,3.2L21.6,4L20.4,5.4', 'M2.4,17L4,18L2.8,19.4L4.4,20.6'): line(path, '#FFE3A0', .7)


@item
def ember():
    with at(12.6, 14.4): flame(12.6, .8)
    cut(poly((3.6, 17.4), (7, 12.4), (12.6, 13), (17.4, 11.8), (20.6, 17), (17.6, 21.6), (7, 21.8)), ('#4A3644', '#17182A'), 1.6, .5)
    for width, colour in ((1.5, CORAL), (.7, '#FFE3A0')): line('M7.4,17L11,16.4L12.6,19.4M11,16.4L13.6,14.6M15,20L16.4,17.2L18.4,17', colour, width)


@item
def bilge_water():
    """Something has been in it for a while."""
    cut('M12,1.8C14.6,6.8 20.2,10 20.2,15.2A8.2,7.2 0 0 1 3.8,15.2C3.8,10 9.4,6.8 12,1.8Z', SICK, 2, .6)
    line('M7.6,15.6H14.6', '#E6E8B4', .9)
    for x in (9, 11, 13): line(f'M{x},13.6V17.6', '#E6E8B4', .8)
    flat(poly((7.8, 15.6), (5.8, 13.8), (5.8, 17.4)), '#E6E8B4')
    flat('M14.2,13.2Q18.2,14 18.2,15.8Q17,17.6 14.2,18Z', '#E6E8B4')
    flat(circle(15.9, 15.2, .6), SICK[1])


@item
def tame_comet():
    """It has a collar and a bell."""
    for path, colour in (('M1.6,22.4Q4,11 12,5L19,12Q12.4,19.6 1.6,22.4Z', '#3F6F94'), ('M3.6,20.6Q7,12 13,7L17,11.4Q11.4,17.6 3.6,20.6Z', '#7FC0D6'), ('M7,17.4Q9.4,12.4 13,9.4L15,11.6Q12,15.2 7,17.4Z', '#DFF6FA')): flat(path, colour)
    cut(circle(15.6, 8.6, 6.4), ('#DFF6FA', '#7FB3CC'), 1.4, .5)
    for x, y, r in ((17.8, 5.4, 1), (13.6, 5, .7), (19.4, 8, .6)): flat(circle(x, y, r), '#9CC8DA')
    with inside(circle(15.6, 8.6, 6.6)): line('M9.6,6.6Q12,12.6 19.4,15', RED[0], 2.4)
    cut(circle(13.4, 13.6, 2), GOLD, .5, .3)
    flat(circle(13.4, 14.2, .5), DARK)


# ---------------------------------------------------------------------------------------------------- fish

def herring(body=STEEL, fins=RED, marks=3):
    """Around 0,0, its nose to the right."""
    for side in (-1, 1): cut(f'M-7,{side}L-11.6,{side * 5}L-10,{side * .4}Z', fins, .6, .3)
    cut(smooth((-8.6, 0), (-4, -3.8), (3, -4), (9.6, -.6), (9.6, .8), (3, 4), (-4, 3.8)), body, 1.7, .5)
    cut('M3.6,-4Q8,-3.4 10.4,.1Q8,3.6 3.6,4Q5.4,0 3.6,-4Z', fins, 1, .4)
    cut('M-2,-3.9L-5.4,-7L1.4,-4.2Z', fins, .5, .3)
    for i in range(marks): line(f'M{-3.6 + i * 2.6},-1.4q-1,1.4 0,2.8', body[1], .5)
    eye(6.4, -1)


@item
def tin_herring():
    """The plain one."""
    with at(12, 12, turn=-32): herring()


@item
def pepper_herring():
    with at(12.6, 11.6, turn=-32):
        with at(-6.4, 0, turn=-90): flame(6.4, .9)
        cut('M-6,0C-5,-6 2,-5.6 10.6,-1.4C8,4 -5,6.6 -6,0Z', RED, 1.7, .5)
        cut('M-6.6,0Q-6.4,-4.4 -3,-4.8Q-3.8,-2.6 -1.8,-1.6Q-3.6,-.4 -2,1.4Q-4,1.8 -3.2,4.4Q-6.4,3.6 -6.6,0Z', GREEN, .8, .4)
        cut('M.4,-4.4L-1.4,-8L4.6,-3.8Z', GREEN, .5, .3)
        line('M3,-3Q1.8,0 3,2.6', RED[1], .6)
        eye(5.8, -1.2, 1.1)


@item
def frozen_herring():
    """As it came out of the sea."""
    with at(12, 12, turn=-14):
        cut(poly((-10, -6.4), (-7, -8.2), (8, -7.6), (10.2, -5), (9.6, 6), (7, 7.8), (-8.6, 7.2), (-10.2, 4.6)), ICE, 1.6, .6)
        with at(0, .2, .84): herring(('#5E86AA', '#3D5E84'), ('#4C6E96', '#33507A'))
        flat(poly((-10, -6.4), (-7, -8.2), (8, -7.6), (6, -5.6), (-7.4, -5.8)), '#EAF7FB', .8)
        line('M-8,4.6L-4.6,-3.4M6.4,5.6L8,1.4', '#FFFFFF', .8, .65)


@item
def buzzing_herring():
    """Half of it is a wasp."""
    with at(11.6, 13, turn=-32):
        for x, turn in ((0, -34), (2, 8)):
            with at(x, -3, turn=turn): cut(smooth((0, 0), (-2.4, -4), (-1, -8.4), (1.8, -8), (2.2, -4)), ('#CDE8EE', '#7FA6BE'), .7, .35)
        body = smooth((-9.4, 0), (-4, -4.4), (3, -4.6), (9.8, -.6), (9.8, .8), (3, 4.6), (-4, 4.4))
        cut(body, GOLD, 1.7, .5)
        with inside(body):
            for x in (-6, -1.8, 2.4): line(f'M{x},-5q1.4,5 0,10', '#2A2033', 1.9)
        line('M-9,0L-12,0', '#2A2033', .9)
        line('M8.4,-2.4L9.4,-5.4L10.6,-4.4L11.6,-6.6', '#9CE6CF', .6)
        eye(6.8, -1, 1.1)


@item
def old_herring():
    """What is left of it, and what is left of the smell."""
    bone = ('#DCD7B4', '#8C9270')
    with at(11.6, 13.6, turn=-32):
        pipe('M-8,0H5', bone, 1.3)
        for x, h in ((-5, 2.8), (-2.2, 3.8), (.6, 4.4)): pipe(f'M{x + .8},{-h}Q{x - 1},0 {x + .8},{h}', bone, 1.1)
        cut('M-7.4,0L-12,-4.4L-10.4,0L-12,4.4Z', bone, .6, .35)
        cut('M3,-4.6Q9.4,-4 11,.2L8.4,.8L10.4,2Q7.6,4.6 3,4.6Q5,0 3,-4.6Z', SICK, 1, .4)
        line('M5.8,-2.4L7.8,-.6M7.8,-2.4L5.8,-.6', DARK, .7)
    for x in (3.4, 7, 10.6): line(f'M{x},8q-1.6,-1.5 0,-3t0,-3', '#A9BC5A', .9, .85)


@item
def pilot_fish():
    """A cap, a scarf and a good eye."""
    with at(12, 13.4, turn=-20):
        for i in (0, 1): cut(f'M4,{2.6 - i}Q-1,{6.4 - i * 2} -6.4,{6.6 - i * 4}L-5.4,{8.8 - i * 4}Q1,{8.6 - i * 2} 5.6,{3.8 - i}Z', RED, .5, .3)
        herring(('#5E9CB4', '#2F5C7C'), NAVY, 2)
        cut('M1.8,-4.2Q2.4,-8.4 6,-7.4Q8.8,-6.4 8.6,-2.4Z', OAK, .8, .4)
        line('M2,-3.4L8.6,-1.6', WOOD[1], .9)
        cut(circle(6.8, -1, 2), BRASS, .4, .3)
        flat(circle(6.8, -1, 1.3), '#DFFBF2')
        flat(circle(7.2, -1, .6), DARK)


@item
def swordfish():
    with at(9.6, 14.4, turn=-40):
        cut(poly((6, -1), (17, -.2), (17, .2), (6, 1.2)), ('#DDE4F0', '#7C89A8'), .5, .3)
        cut(box(5.2, -2.8, 1.4, 5.6, .6), BRASS, .4, .3)
        for side in (-1, 1): cut(f'M-6,{side}Q-8,{side * 6} -11,{side * 7}Q-9.6,{side * 3} -9.6,0Z', NAVY, .6, .35)
        cut('M-2.6,-3Q-3.4,-8 -6.4,-9.4Q1,-8.6 2.6,-3.2Z', NAVY, .6, .35)
        body = smooth((-8.6, 0), (-3, -3.6), (2.6, -3.4), (6, -.8), (6, 1), (2.6, 3.4), (-3, 3.6))
        cut(body, BLUE, 1.4, .5)
        with inside(body): flat('M-10,1.4Q0,3 7,.6V6H-10Z', '#C3CCDF')
        eye(3.2, -1)


@item
def heavy_pike():
    """More jaw than fish."""
    with at(11.6, 12.6, turn=-16):
        cut('M-6,0L-11.4,-6.4L-9.6,0L-11.4,6.4Z', RUST, .8, .4)
        cut('M-5,-5L-6.4,-9L1,-6.4Z', RUST, .6, .35)
        cut('M-8.4,0Q-6,-6.8 1,-7Q8.4,-6.4 11.6,-2.4L3,1L10.8,3.8Q7,7.4 0,7.2Q-6,6.6 -8.4,0Z', ('#4C7058', '#26403C'), 2, .5)
        for x, y, side in ((9.4, -1.6, 1), (7, -.6, 1), (4.8, .3, 1), (8.6, 3, -1), (6, 2.1, -1)): flat(poly((x - 1, y), (x + .9, y - .3 * side), (x, y + side * 1.9)), PAPER)
        for x, y in ((-4, -1.6), (-1, 2.8), (-3.6, 3), (-.4, -3.8)): flat(circle(x, y, .8), '#26403C')
        line('M1.2,-5.6Q-1,0 1,5.8', '#26403C', .6)
        eye(5, -4, 1.2)


# ---------------------------------------------------------------------------------------------------- out of the pot

def dumpling(dough):
    """A cannon ball that was folded by hand; around 0,0."""
    cut(circle(0, 1.4, 8.8, 8), dough, 2.2, .6)
    for x in (-5, -2.4, 2.4, 5): line(f'M{x * .3},-5.4Q{x},-4 {x * 1.25},.6', dough[1], .8)
    cut(smooth((-3.2, -5.6), (-2, -8.8), (0, -7.6), (2, -9), (3.2, -5.6), (0, -4.6)), dough, .7, .45)


@item
def iron_dumpling():
    with at(12, 12.4):
        dumpling(('#8E9AB8', '#465074'))
        line('M-8.4,3.4Q0,7 8.4,3.4', '#465074', 2.6)
        for x, y in ((-6.2, 4.4), (-2.2, 5.3), (2.2, 5.3), (6.2, 4.4)): flat(circle(x, y, .75), '#C3CCDF')


@item
def hot_dumpling():
    with at(12, 14.4, .84):
        dumpling(('#E0703C', '#7E2E34'))
        for x in (-5, -2, 2, 5): line(f'M{x * .3},-4.8Q{x},-3.6 {x * 1.2},.8', '#FFD27A', .6)
    for x in (7, 12, 17): line(f'M{x},{5 if x == 12 else 7}q-1.4,-1 0,-2t0,-2.4', PAPER, 1, .75)


@item
def split_peas():
    with at(12, 12.4, turn=-30):
        cut('M-11,0Q-5,-7.4 5,-5Q9,-4 11.4,-1Q4,7.6 -4,5.6Q-8.6,4.4 -11,0Z', GREEN, 1.4, .5)
        flat('M-9,-.2Q-4,-5 4,-3.4Q7,-2.8 9.4,-1Q3,4.6 -3.6,3.6Q-7,3 -9,-.2Z', GREEN[1])
        for x, r in ((-5, 2.3), (-.2, 3), (5, 2.4)): cut(circle(x, 0, r), ('#C9DE8C', '#7FA04C'), .8, .4)
        line('M-11,0q-1.6,-.4 -2,-2', GREEN[0], 1)
    for x, y in ((18.8, 19), (21, 14.6)): cut(circle(x, y, 1.5), ('#C9DE8C', '#7FA04C'), .5, .3)


@item
def chain_and_spoon():
    for i, (x, y) in enumerate(((6, 11.4), (5.4, 8.4), (6.6, 5.4), (9.4, 3.6), (12.6, 3.8), (15, 5.6))):
        with at(x, y, turn=(90, 100, 130, 160, 20, 50)[i]): line(circle(0, 0, 2, .8 if i % 2 else 1.4), '#A9B5CC', .9)
    cut(circle(6.8, 16.8, 5), ('#7482A8', '#39456A'), 1.5, .5)
    with at(16.6, 14.8, turn=-20):
        cut('M-1,-9.4H1V2H-1Z', SILVER, .4, .3)
        cut(circle(0, 3.4, 3.8, 4.8), SILVER, .9, .4)
        flat(circle(.2, 3.6, 2.4, 3.3), '#8793B0')


@item
def loose_marbles():
    for x, y, r, colour, dark in ((6.6, 8, 4.6, GLASS, '#2F6F78'), (16.8, 6.4, 3.4, LAMP, '#A8692C'), (15, 15.8, 5.8, CORAL, '#8C3540'), (5, 18.2, 3.2, IRIS, '#48427F')):
        marble(x, y, r, colour, dark)


# ---------------------------------------------------------------------------------------------------- parcels

def parcel(paper=STRAW, string=RED):
    """16 wide, on 12,22."""
    cut(poly((3.4, 8), (20.6, 8), (20, 22), (4, 22)), paper, 1.5, .5)
    line('M12,8.4V21.6M4,14.6H20', string[0], 1.3)


@item
def ticking_parcel():
    parcel()
    for side in (-1, 1): cut(f'M12,8Q{12 + side * 2},2.6 {12 + side * 6},3.4Q{12 + side * 7},6.6 12,8Z', RED, .6, .35)
    cut(circle(12, 14.8, 5.2), BRASS, .8, .4)
    flat(circle(12, 14.8, 4), PAPER)
    line('M12,14.8V11.8M12,14.8L14.2,15.8', DARK, .8)


@item
def warm_parcel():
    """The ribbon is a wick."""
    with at(13.4, 6): flame(5.6, .8)
    parcel(('#A8663A', '#5E3630'), (LINEN[0], LINEN[1]))
    line('M12,8.6Q10.4,5.4 13.4,5.6', LINEN[0], 1.3)
    for x, y, r in ((7, 18, 1.7), (17, 11.2, 1.2), (16.6, 18.6, .9)): flat(circle(x, y, r, r * .8), '#5E3630', .6)


@item
def fragrant_parcel():
    """The cheese looks out."""
    for x in (6, 18.4): line(f'M{x},6.6q-1.8,-1.4 0,-2.6t0,-2.4', '#A9BC5A', 1.1)
    cut(poly((6.4, 9), (12.4, 2.4), (18, 9)), (LAMP, '#B87A34'), .9, .45)
    for x, y, r in ((11.4, 6.4, 1.1), (14.4, 7.4, .8)): flat(circle(x, y, r), '#B87A34')
    parcel(LINEN, GREEN)
    cut(poly((3.4, 8), (9, 8), (6.4, 11.6)), LINEN, .4, .3)
    cut(poly((20.6, 8), (15, 8), (17.6, 11.6)), LINEN, .4, .3)


@picture(24, 24, dark=0)
def missile_impact():
    with at(12, 12):
        for size, colour in ((11.4, CORAL), (8, '#FFB45A'), (4.6, '#FFF8E0')): flat(star(9, size, size * .52), colour)
