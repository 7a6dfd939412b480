"""What lies in the Sea Chest: finds, provisions and papers."""
from picture import *
from props import *

GLASSY = '#8CCFC4', '#3D7C84'


# ---------------------------------------------------------------------------------------------------- worn

@item
def crown_of_the_tidewrack():
    """Driftwood, coral, and one pearl too many."""
    for x, y, turn in ((5, 13, -18), (9.4, 11.6, -6), (14.6, 11.6, 6), (19, 13, 18)):
        with at(x, y, turn=turn):
            cut('M-1.5,2L-1.2,-5L-3,-7.6L-.8,-6.6L.4,-10L1.2,-6L3,-7L1.5,-4V2Z', RED, .6, .35)
    cut('M2.4,12Q12,16.4 21.6,12L20.4,20Q12,23.4 3.6,20Z', GOLD, 1.5, .55)
    line('M3.6,18.6Q12,22 20.4,18.6', GOLD[1], .8)
    for x, y, r in ((6.4, 16, 1.3), (12, 17, 2), (17.6, 16, 1.3)): cut(circle(x, y, r), ('#E6F4F0', '#7FA6BE'), .4, .3)
    line('M3,14Q1.6,17.6 3.6,21.4', GREEN[0], 1.2)


@item
def coat_of_small_lamps():
    cut('M8.4,2.6H15.6L20.4,5L23,15.4L19.4,16.4L18.4,12V21.8H5.6V12L4.6,16.4L1,15.4L3.6,5Z', NAVY, 1.5, .55)
    flat(poly((9, 2.8), (15, 2.8), (12, 8)), PLUM[1])
    line('M12,8V21.4', NAVY[1], .8)
    for x, y in ((7.6, 8.4), (16.4, 8.4), (8.6, 13.4), (15.4, 13.4), (7.8, 18.4), (16.2, 18.4), (4, 12.4), (20, 12.4)):
        halo(x, y, 3.4, strength=.6)
        flat(circle(x, y, 1.1), '#FFE3A0')


@item
def canvas_trousers_item():
    cut('M6,2.6H18L20.4,21.4H13.6L12,10L10.4,21.4H3.6Z', STRAW, 1.5, .55)
    line('M6.2,5H17.8', WOOD[0], 1.6)
    cut(box(10.6, 3.8, 2.8, 2.4, .5), BRASS, .3, .25)
    cut(poly((14.8, 13), (18, 12.4), (18.6, 16), (15.4, 16.6)), BLUE, .4, .3)
    line('M4.2,19.4H10.2M13.8,19.4H19.8', STRAW[1], .8)


@item
def lucky_bolt():
    """The nut has four leaves."""
    with at(8.6, 15.4, turn=40):
        cut('M-2,-4H2V8.4H-2Z', ('#A9B5CC', '#56648A'), .9, .4)
        for y in (0, 2.6, 5.2): line(f'M-2,{y}L2,{y + .9}', '#56648A', .7)
        cut(poly((-4.4, -8), (4.4, -8), (5, -6), (4.4, -4), (-4.4, -4), (-5, -6)), ('#A9B5CC', '#56648A'), .8, .4)
    with at(16, 14.6):
        for turn in range(20, 380, 90):
            with at(0, 0, turn=turn): cut('M0,0C-4.6,-2.4 -3.6,-6.6 -1.4,-6.4Q0,-6.2 0,-5Q0,-6.2 1.4,-6.4C3.6,-6.6 4.6,-2.4 0,0Z', ('#8DBB5A', '#4C7A44'), .8, .35)
        flat(circle(0, 0, 1), '#4C7A44')


@item
def letter_from_home():
    with at(12, 12.6, turn=-8):
        cut(box(-10, -6.6, 20, 13.6, .8), PAGE, 1.2, .5)
        line('M-9.6,-6L0,2L9.6,-6', PAGE[1], .9)
        line('M-9.4,6.4L-3,0M9.4,6.4L3,0', PAGE[1], .6)
        cut('M0,5.4C-4,2.8 -4.2,.6 -3.2,-.6C-2,-1.8 -.6,-1.2 0,.4C.6,-1.2 2,-1.8 3.2,-.6C4.2,.6 4,2.8 0,5.4Z', RED, .6, .35)


@item
def brass_compass():
    """North is a fork."""
    cut(circle(12, 3.4, 2.2), BRASS, .4, .3)
    flat(circle(12, 3.2, 1), INK)
    cut(circle(12, 13.2, 9), BRASS, 1.5, .6)
    flat(circle(12, 13.2, 7), PAGE[0])
    for turn in range(0, 360, 90):
        with at(12, 13.2, turn=turn): line('M0,-6.4V-5.4', WOOD[0], .8)
    with at(12, 13.2, turn=38):
        flat(poly((-1.5, 0), (0, 5.6), (1.5, 0)), NAVY[0])
        line('M0,0V-3', RED[0], 1.2)
        line('M-1.4,-5.4V-3.8Q-1.4,-2.8 0,-2.8Q1.4,-2.8 1.4,-3.8V-5.4M0,-5.4V-3', RED[0], .7)
        flat(circle(0, 0, .9), BRASS[1])


@item
def spare_fuse():
    with at(12, 12, turn=-38):
        flat(box(-6, -3.6, 12, 7.2, .6), '#C9EEE6', .35)
        line('M-6,0Q-3,-3 0,0T6,0', LAMP, 1)
        line('M-5,-2.6H5', '#F2FFF9', .7, .8)
        for x in (-10.4, 5.4): cut(box(x, -4.2, 5, 8.4, .9), SILVER, 1, .45)
        line(box(-5.8, -3.5, 11.6, 7, .4), GLASSY[0], .7)


@item
def first_match():
    """In a bottle, like a relic."""
    halo(12, 9.4, 9, strength=.5)
    flat('M8,3.6H16V6Q19,7.4 19,11V18Q19,20 17,20H7Q5,20 5,18V11Q5,7.4 8,6Z', '#8CCFC4', .3)
    pipe('M12,19V11.4', STRAW, 1.5)
    with at(12, 12.4): flame(6, .7)
    line('M8,4V6Q5,7.4 5,11V18', GLASSY[0], .9)
    line('M16,4V6Q19,7.4 19,11V18', GLASSY[1], .9)
    cut(box(7.2, 1.8, 9.6, 2.8, .7), OAK, .6, .35)
    cut(box(3.6, 19, 16.8, 3, .8), BRASS, .7, .4)


# ---------------------------------------------------------------------------------------------------- gas and mineral

def drop(x, y, size, colour=('#A79CF0', '#6A5FB8')):
    """The sign of gas; its middle is at x,y."""
    with at(x, y, size): cut('M0,-3.6Q3,-.4 2.7,1.2A2.7,2.7 0 0 1 -2.7,1.2Q-3,-.4 0,-3.6Z', colour, .6, .3)


@item
def gas_can():
    cut('M5,8H13L19,12.4V22H5Z', RED, 1.5, .55)
    line('M6.6,8V5H13V8', RED[0], 1.6)
    with at(17, 9.6, turn=40): cut(box(-1.6, -4, 3.2, 5.4, .5), STEEL, .5, .35)
    drop(11.4, 16.4, 1.2)


@item
def gas_drum():
    cut(box(4.4, 3.4, 15.2, 18.6, 1.6), TEAL, 2, .6)
    for y in (8, 17.4): line(f'M4.6,{y}H19.4', TEAL[1], 1.3)
    cut(box(13.4, 1.8, 3.4, 2.2, .5), BRASS, .4, .3)
    drop(12, 12.8, 1.15)


@item
def gas_tank():
    """Two bands, four feet, one gauge."""
    for x in (5, 17): cut(poly((x - 1.4, 22), (x - .6, 17), (x + 2.4, 17), (x + 3, 22)), IRON, .5, .35)
    pipe('M12,6V2.4H16.6', BRASS, 1.7)
    cut(box(1.6, 5.4, 20.8, 13.6, 6.4), LILAC, 2, .6)
    for x in (6.6, 17.4): line(f'M{x},5.8V18.6', LILAC[1], 1.1)
    drop(12, 12.6, 1.25, (PAPER, '#A89FC8'))


def gems(*places):
    """Mineral in the hold. It does not glow: that would shine through whatever it lies in."""
    for x, y, w, h, turn in places:
        with at(x, y, turn=turn):
            cut(poly((-w * .4, 0), (-w * .5, -h * .6), (-w * .05, -h), (w * .5, -h * .68), (w * .35, 0)), (GLASS, '#2A6F78'), w * .22, .35)
            flat(poly((-w * .5, -h * .6), (-w * .05, -h), (w * .08, -h * .52), (-w * .16, -h * .4)), '#B4F2E0')


@item
def mineral_sack():
    gems((8, 9.6, 4.4, 6, -18), (15.6, 9.6, 4.4, 5.4, 20), (12, 9.4, 5, 7.4, 2))
    cut(smooth((3.4, 20.4), (3.8, 13), (7, 8.4), (12, 9.4), (17, 8.4), (20.2, 13), (20.6, 20.4), (12, 22)), STRAW, 1.7, .55)
    line('M6.4,10.6Q12,12.4 17.6,10.6', RED[0], 1.3)
    cut(poly((13.4, 15), (17.6, 14.4), (18.2, 18.4), (14, 19)), BLUE, .4, .3)


@item
def mineral_crate():
    gems((5.6, 11, 5, 6.4, -16), (18.2, 11, 5, 6, 18), (9.8, 11, 5.4, 8.4, -4), (14.4, 11, 5, 7.4, 8))
    with at(2, 22): crate(20, 12, OAK)
    line('M5.4,20.6L18.6,11.4', OAK[1], 1.2)


@item
def mineral_hold():
    """A whole cart on rails."""
    gems((5, 10.6, 5.4, 6, -26), (19, 10.6, 5.4, 6, 26), (8.6, 10.4, 6, 8.4, -12), (15.6, 10.4, 6, 8, 12), (12, 10.4, 6, 9, 0))
    cut('M1.6,9.6H22.4L19.6,18.4H4.4Z', ('#56648A', '#2E3857'), 1.7, .55)
    for x in (7, 12, 17): line(f'M{x},10.4L{x * .9 + 1.2},17.8', '#2E3857', .8)
    line('M1.4,22H22.6', RUST[0], 1)
    for x in (7.4, 16.6):
        with at(x, 19): wheel(2, BRASS, 4, 1)


@item
def full_bunker():
    """To the brim, and a little higher."""
    gems((7.4, 10.6, 5, 5.6, -20), (16.6, 10.6, 5, 5.6, 20), (12, 10, 6.4, 8, 0))
    cut('M2.4,9.4H21.6V13L15.4,18V22H8.6V18L2.4,13Z', STEEL, 1.5, .55)
    line('M2.8,11.8H21.2', BRASS[0], 1.2)
    with at(12, 17): flat(poly((-2.6, -1.2), (2.6, -1.2), (0, 2)), GLASS)


@item
def full_gasometer():
    """The bell has risen to the top."""
    for x in (2.6, 21.4): pipe(f'M{x},22V2.4', BRASS, 1.5)
    line('M2.6,3.4H21.4', BRASS[0], 1.1)
    cut('M5,8Q12,1.6 19,8V15H5Z', LILAC, 1.5, .55)
    cut(box(3.8, 14, 16.4, 8, .8), TIN, 1.2, .5)
    line('M4.4,17H19.6', '#465074', .9)
    drop(12, 10.4, 1, (PAPER, '#A89FC8'))


# ---------------------------------------------------------------------------------------------------- provisions

@item
def rearming_crew():
    """Their trolley."""
    pipe('M2,5H4.6L6.4,18.6', BRASS, 1.5)
    for x, colour in ((9, RED), (13.6, TEAL), (18.2, BRASS)):
        cut(f'M{x - 2},16.4V8Q{x - 2},4.6 {x},2.8Q{x + 2},4.6 {x + 2},8V16.4Z', colour, .8, .4)
        line(f'M{x - 1.8},12.8H{x + 1.8}', colour[1], .9)
    cut(box(5.4, 15.8, 17, 2.6, .6), OAK, .6, .4)
    for x in (9, 18.4):
        with at(x, 20): wheel(1.8, STEEL, 4, 1)


@item
def smelling_salts():
    line('M12,5.6q-1.7,-1.2 0,-2.2t0,-2M15.4,6q-1.4,-1 0,-2t0,-1.7M8.6,6q-1.4,-1 0,-2t0,-1.7', '#A9CC5A', 1)
    cut(box(9.4, 6.6, 5.2, 4, .6), OAK, .6, .35)
    cut('M9.6,10H14.4L19,13V20Q19,22 17,22H7Q5,22 5,20V13Z', GLASSY, 1.5, .55)
    cut(box(7.4, 14, 9.2, 5.6, .5), PAGE, .5, .3)
    line('M11.2,15Q11.4,17 10,18Q11.4,19 13.4,18.2', RED[0], 1)


@item
def quiet_harbour_pass():
    """An anchor asleep under a moon."""
    with at(12, 12, turn=-8):
        cut('M-10.4,-6.6H10.4V-2A2,2 0 0 0 10.4,2V6.6H-10.4V2A2,2 0 0 0 -10.4,-2Z', TEAL, 1.2, .5)
        line('M5,-5.6V5.6', TEAL[1], .8, 1, '1.4 1.4')
        line('M-3,-3V3.6M-6.6,.6Q-6,3.8 -3,3.8Q0,3.8 .6,.6M-4.8,-1.2H-1.2', PAPER, 1.2)
        line(circle(-3, -4, 1), PAPER, .8)
        flat('M8.4,-2.4A2.6,2.6 0 1 0 8.6,2A3,3 0 0 1 8.4,-2.4Z', '#FFE3A0')


@item
def new_papers():
    """The photograph could be anybody."""
    with at(13.4, 12, turn=9): cut(box(-7.4, -9.4, 14.8, 18.8, .8), NAVY, .9, .45)
    with at(11, 12, turn=-5):
        cut(poly((-7.5, -9), (3.9, -9), (7.5, -5.4), (7.5, 9), (-7.5, 9)), PAGE, 1, .45)
        flat(poly((3.9, -9), (3.9, -5.4), (7.5, -5.4)), PAGE[1])
        cut(box(-5.4, -6.8, 6.4, 7.4, .4), BLUE, .4, .3)
        flat(circle(-2.2, -3.8, 1.6), PAPER)
        flat('M-5,.2Q-4.6,-2 -2.2,-2Q.2,-2 .6,.2Z', PAPER)
        line('M-5,3H4.6M-5,5.8H1', PAGE[1], 1)
        cut(circle(4, 5, 2.8), RED, .5, .35)


@item
def hammock():
    for x, y in ((2, 22), (22, 22)): pipe(f'M{x},{y}V3', WOOD, 1.9)
    for a in (9, 11.6, 14): line(f'M2.4,6.4L{a - 3},{13 + (a - 9) * .3}M21.6,6.4L{24 - a + 3},{13 + (a - 9) * .3}', STRAW[0], .6)
    flat('M7,11Q9.6,8.4 12,11.6L11,14H7Z', PAPER)
    cut('M4.4,11Q12,17.4 19.6,11Q18.4,20 12,20Q5.6,20 4.4,11Z', RED, 1.4, .5)
    for x in (-3, 0, 3): line(f'M{12 + x},{14.9 - abs(x) * .2}Q{12 + x * .9},17 {12 + x * .7},19.6', PAPER, .9, .8)


@item
def fresh_start():
    """A slate, wiped clean."""
    with at(11.4, 11.6, turn=-6):
        cut(box(-9, -8.4, 18, 17, 1), OAK, 1, .5)
        flat(box(-7.2, -6.6, 14.4, 13.4, .3), '#3A5A78')
        line('M-5,-3Q0,-5 5,-2.4M-5,1Q-1,-1 3,1', PAPER, 1.8, .28)
        line('M-4.6,4H1.4', PAPER, .9)
    with at(18.2, 18.6, turn=-24): cut(box(-4, -2.2, 8, 4.4, 1.6), GOLD, .8, .4)


@item
def humble_pie():
    for x in (8.6, 12, 15.4): line(f'M{x},{6.4 if x == 12 else 7.4}q-1.3,-1 0,-2t0,-2', PAPER, 1, .7)
    cut('M3.4,14Q4,8.4 12,8.4Q20,8.4 20.6,14Z', ('#D79A55', '#8A5238'), 1.3, .55)
    for x, turn in ((8.4, -22), (12, 0), (15.6, 22)):
        with at(x, 11.2, turn=turn): flat(box(-.5, -1.4, 1, 2.6, .4), '#6A3A34')
    cut(smooth((2, 14.2), (4, 12.8), (6.8, 14), (9.4, 12.8), (12, 14), (14.6, 12.8), (17.2, 14), (20, 12.8), (22, 14.2), (20, 15.6), (4, 15.6)), ('#E8B46C', '#9C6038'), .6, .4)
    cut(poly((3.4, 15.4), (20.6, 15.4), (18.4, 21.6), (5.6, 21.6)), BLUE, 1.2, .45)


@item
def night_school():
    """A candle on a pile of books."""
    halo(12, 4.6, 8, strength=.6)
    with at(12, 7.6): flame(5.6, .7)
    cut(box(10.4, 7.4, 3.2, 6, .4), PAGE, .6, .35)
    for y, x, width, colour in ((13, 5.4, 13, TEAL), (16, 3.6, 16, RED), (19, 4.6, 16, NAVY)):
        cut(box(x, y, width, 3, .6), colour, .6, .4)
        flat(box(x + width - 3.6, y + .7, 3.2, 1.6, .2), PAPER)


@item
def scratch_card():
    with at(12, 12, turn=-8):
        cut(box(-10, -7.4, 20, 14.8, 1.2), GOLD, 1.2, .55)
        for x in (-6, 0, 6): cut(circle(x, .8, 2.6), ('#C3CCDF', '#8793B0'), .4, .3)
        flat(circle(6, .8, 2.6), PAPER)
        line('M6,-.9V2.4M4.4,1Q4.6,2.6 6,2.6Q7.4,2.6 7.6,1', RED[0], .7)
        line('M-6.6,-4.8H6.6', GOLD[1], 1.2)
    for x, y in ((18, 20), (20.4, 18), (15.4, 21)): flat(poly((x, y), (x + 1.2, y - .6), (x + .8, y + .8)), '#C3CCDF')


@item
def message_in_a_bottle():
    with at(11.6, 12.4, turn=48):
        flat('M-2,-7H2V-4.4Q4.8,-3 4.8,0V8Q4.8,10 3,10H-3Q-4.8,10 -4.8,8V0Q-4.8,-3 -2,-4.4Z', '#8CCFC4', .38)
        cut(box(-2.4, -1.6, 4.8, 9.4, .8), PAGE, .7, .4)
        line('M-2.4,3H2.4', RED[0], 1)
        line('M-2,-7V-4.4Q-4.8,-3 -4.8,0V8Q-4.8,10 -3,10H3Q4.8,10 4.8,8V0Q4.8,-3 2,-4.4V-7Z', GLASSY[0], 1)
        cut(box(-2, -10.4, 4, 4.2, .5), OAK, .6, .35)
    line('M1.6,20.6Q4,18.8 6.4,20.6T11.2,20.6T16,20.6T20.8,20.6', '#5B8DB0', 1.3)


@item
def hot_cocoa():
    for x in (7.4, 11.6): line(f'M{x},5.6q-1.3,-1 0,-2t0,-1.9', PAPER, 1, .7)
    line('M16,11Q21.6,10 21,14.4Q20,18 15.6,17.6', RED[0], 2)
    cut('M3.4,8H16.4L15.4,20Q15.2,22 13,22H6.8Q4.6,22 4.4,20Z', RED, 1.5, .55)
    cut(circle(9.9, 8, 6.5, 1.9), ('#6A4034', '#3F2931'), .4, .4)
    for x, y in ((8, 7.2), (11.4, 7.4)): cut(box(x - 1.3, y - 1.2, 2.6, 2, .6), PAGE, .3, .25)
    with at(9.8, 15): flat(star(5, 3, 1.4), PAPER)


@item
def rule_book():
    with at(12, 12, turn=-6):
        flat(box(-6.6, -8.4, 14.4, 17.6, .6), PAPER)
        cut(box(-8, -9.6, 15, 18, 1), TEAL, 1.1, .5)
        line('M-5,-9.2V8', TEAL[1], 1)
        for y in (-5, -1, 3):
            line(f'M-2.8,{y}l1,1.1l1.7,-2.2', LAMP, 1.1)
            line(f'M1.8,{y}H4.6', PAPER, 1.1)
        cut('M2.4,7.4H5V12L3.7,10.8L2.4,12Z', RED, .3, .25)


# ---------------------------------------------------------------------------------------------------- for a day

@item
def sharp_picks():
    for side in (-1, 1):
        with at(12, 13, turn=side * 38):
            pipe('M0,-6V9', OAK, 1.9)
            cut('M-8.4,-4.4Q-4,-9 0,-8.6Q4,-9 8.4,-4.4Q3,-6.4 0,-5.6Q-3,-6.4 -8.4,-4.4Z', SILVER, .7, .4)
    with at(12, 3.8): flat(star(4, 2.8, .8), '#F2FFF9')


@item
def deep_pipes():
    """They go down as far as there is a down."""
    pipe('M5,2V12Q5,15.4 8.4,15.4H12', COPPER, 3.4)
    pipe('M12,2V21', BRASS, 3.8)
    pipe('M19,2V10Q19,12.4 16.6,12.4H12', TEAL, 3.4)
    for x, y in ((5, 5.4), (12, 7.4), (19, 5.4)): cut(box(x - 2.4, y - 1, 4.8, 2, .5), IRON, .4, .3)
    cut(poly((8.6, 17.4), (15.4, 17.4), (12, 22.6)), STEEL, .8, .4)


@item
def old_logbook():
    """More bookmarks than pages."""
    cut('M12,6Q7,2.8 2,5V20Q7,18 12,21Q17,18 22,20V5Q17,2.8 12,6Z', OAK, .8, .45)
    cut('M12,6.4Q7.4,3.6 3.4,5.2V18.2Q7.6,16.8 12,19.4Z', PAGE, .8, .35)
    cut('M12,6.4Q16.6,3.6 20.6,5.2V18.2Q16.4,16.8 12,19.4Z', PAGE, .8, .35)
    for y in (8, 10.6, 13.2): line(f'M5.4,{y}Q8,{y - .6} 10.4,{y + .8}', PAGE[1], .8)
    line('M14,10Q15,8 16.4,9.6T18.6,13', RED[0], .9)
    line('M17.6,12L19.6,14M19.6,12L17.6,14', RED[0], .9)
    for x, colour in ((8.6, GLASS), (15, LAMP), (17.8, CORAL)): flat(poly((x, 18), (x + 1.7, 18), (x + 1.7, 22), (x + .85, 21), (x, 22)), colour)


@item
def wide_nets():
    hoop = 'M5.4,9Q12,5.4 18.6,9Q19.4,19 12,21.4Q4.6,19 5.4,9Z'
    with inside(hoop):
        for i in range(-4, 9): line(f'M{i * 3},4L{i * 3 + 14},22M{i * 3 + 12},4L{i * 3 - 2},22', STRAW[0], .7)
    gems((12, 18.4, 6, 8, 8))
    line(hoop, STRAW[0], 1)
    pipe('M2.4,7.4Q12,2.4 21.6,7.4', OAK, 2)
    for x, y in ((6, 6.4), (12, 5), (18, 6.4)): cut(circle(x, y, 1.7), RED, .5, .3)


@item
def second_hose():
    """The first one is also here."""
    for r, colour in ((8.6, TEAL), (5.4, RED)):
        solid(circle(10.4, 12.6, r + 1.2))
        line(circle(10.4, 12.6, r), colour[1], 2.8)
        line(circle(10.2, 12.3, r), colour[0], 1.9)
        line(circle(10, 12, r + .2), mix(colour[0], '#FBC765', .4), .4)
    pipe('M10.4,4Q16,2.6 18.4,5', TEAL, 2.4)
    with at(19.4, 6, turn=40): cut(poly((-1.4, -1.7), (3, -.9), (3, .9), (-1.4, 1.7)), BRASS, .5, .35)
    drop(20.8, 12.4, .72)


@item
def lucky_coin():
    """One side is always up."""
    cut(circle(12, 12, 10), GOLD, 1.8, .65)
    line(circle(12, 12, 7.8), GOLD[1], .8)
    with at(12, 12.2):
        for turn in range(45, 405, 90):
            with at(0, 0, turn=turn): flat('M0,0C-4.4,-2.2 -3.4,-6 -1.3,-5.8Q0,-5.6 0,-4.6Q0,-5.6 1.3,-5.8C3.4,-6 4.4,-2.2 0,0Z', '#4C7A44')
        line('M0,0Q1,4 3,6', '#4C7A44', 1)


@item
def extra_hands():
    """Wooden ones, on loan."""
    for x, turn, flip in ((8, -14, False), (16, 14, True)):
        with at(x, 19, 1.3, turn, flip): wooden_hand()
    cut(box(2.4, 17.6, 19.2, 4.4, .8), RED, .9, .45)
    line('M5,19.8H19', LAMP, .9, 1, '1.6 1.4')


@item
def strong_coffee():
    """The spoon stands by itself."""
    for x in (6, 9): line(f'M{x},6.6q-1.3,-1 0,-2t0,-1.9', PAPER, 1, .7)
    pipe('M13,13L16.4,2.4', SILVER, 1.3)
    line('M18,12.6Q23,12.4 22,15.8Q21,18.4 17,17.8', LINEN[0], 1.7)
    cut('M3,10H18.4Q18.6,20.4 10.7,20.4Q2.8,20.4 3,10Z', PAGE, 1.5, .55)
    flat(circle(10.7, 10.2, 7.3, 1.8), '#3F2931')
    cut(box(2.4, 20.2, 16.6, 1.8, .9), BLUE, .4, .35)
    with at(9.6, 15.4, .62): zigzag()


def plan(draw):
    """Chalk on blue paper, rolled at one end."""
    with at(11.6, 11.8, turn=-7):
        cut(box(-9.4, -7.6, 18.4, 15.2, .4), BLUE, 1, .5)
        line('M-8,-3.8H8M-8,0H8M-8,3.8H8M-4,-7V7M0,-7V7M4,-7V7', '#8FA0D0', .25, .6)
        draw()
        cut(box(7.4, -8.8, 4, 17.6, 1.6), ('#7C8FC0', '#35446A'), .9, .45)


@item
def hull_drawings():
    plan(lambda: line('M-8,-1H-6L-5,-4H1L2.4,-1H6.4L3.6,3.6H-5.4ZM-2,-4V-6.4', PAPER, 1))


@item
def room_drawings():
    """The ring is where the door should be."""
    def room():
        line('M-7,4.6V-4.6H5V4.6H1M-3,4.6H-7M-1.4,-4.6V0H-7', PAPER, 1)
        line(circle(-.8, 4.4, 2.6), '#B98A5A', 1.1, .9)
    plan(room)


@item
def lantern_sticker():
    """One corner has come loose."""
    cut('M6,1.8H18Q22,1.8 22,6V15L15,22H6Q2,22 2,18V6Q2,1.8 6,1.8Z', PAGE, 1, .5)
    flat('M6.4,3.6H17.6Q20.2,3.6 20.2,6.2V13.6L13.6,20.2H6.4Q3.8,20.2 3.8,17.6V6.2Q3.8,3.6 6.4,3.6Z', NAVY[0])
    line('M8.6,8Q11,3.6 13.4,8', BRASS[0], 1)
    flat(box(7.4, 7.6, 7.2, 2, .5), BRASS[0])
    flat(box(8, 9.8, 6, 6, .8), '#FFE3A0')
    flat(box(7.4, 15.4, 7.2, 2, .5), BRASS[0])
    cut('M22,15L15,22Q15.6,18 14.4,15.4Q18,16.4 22,15Z', ('#C9BFAE', '#8C8274'), .7, .45)


@item
def tin_of_paint():
    """And the cat."""
    line('M4.6,9.4Q12,-1.6 19.4,9.4', STEEL[0], .9)
    cut('M4.4,9H19.6V20Q19.6,22 17.6,22H6.4Q4.4,22 4.4,20Z', ('#A9B5CC', '#56648A'), 1.5, .55)
    cut(circle(12, 9, 7.7, 2.3), TEAL, .5, .4)
    cut('M5,10.2Q9,12.4 12,11.5V15A1.5,1.5 0 0 1 9,15V13.6A1.3,1.3 0 0 1 6.4,13.6V12A.9,.9 0 0 1 5,12Z', TEAL, .5, .35)
    with at(15.4, 17.4):
        flat(circle(0, .8, 1.6, 1.3), TEAL[0])
        for x, y in ((-1.9, -.9), (-.7, -1.8), (.7, -1.8), (1.9, -.9)): flat(circle(x, y, .62), TEAL[0])


# ---------------------------------------------------------------------------------------------------- for collectors

@item
def beacon_glass():
    """It has not quite gone out."""
    halo(12, 11, 11, 'lamp', .55)
    cut(poly((9, 2), (15.6, 4.4), (19, 13), (14.4, 20), (7, 18.4), (5, 9)), ('#F7CF7A', '#B46A38'), 1.8, .6)
    flat(poly((9, 2), (15.6, 4.4), (12, 9.4)), '#FFF3CE')
    flat(poly((9, 2), (12, 9.4), (5, 9)), '#FFE3A0')
    flat(poly((12, 9.4), (19, 13), (14.4, 20)), '#D98A45')
    line('M3.6,21.8H20.4', PLUM[0], 1.4)


@item
def ship_in_a_bottle():
    flat(box(1.6, 6, 16.4, 13, 5), '#8CCFC4', .3)
    with inside(box(1.6, 6, 16.4, 13, 5)): flat('M0,15.4Q3,14.4 6,15.4T12,15.4T19,15.4V20H0Z', '#3F6F94')
    cut('M4.6,13.4H14.6L13,16.4H6.4Z', RED, .6, .35)
    line('M9.6,13.4V7.4', WOOD[0], .8)
    cut('M10,7.4Q14.6,9.4 14.4,12.6H10Z', PAGE, .5, .3)
    cut('M9.2,8.6L5.4,12.6H9.2Z', PAGE, .5, .3)
    line(box(1.6, 6, 16.4, 13, 5), GLASSY[0], 1)
    line('M4.4,8.8Q5.6,7.6 7.4,7.5', '#FFFFFF', .8, .9)
    line('M17.6,10.6H20M17.6,14.4H20', GLASSY[0], 1)
    cut(box(19.4, 10, 3.2, 5, .6), OAK, .5, .35)
    for x in (5, 13): cut(poly((x - 1.4, 21.8), (x, 18.6), (x + 2, 18.6), (x + 3.2, 21.8)), WOOD, .5, .35)


@item
def stopped_clock():
    with at(12, 13, turn=-5):
        cut('M-9,9V0Q-9,-9.6 0,-10.6Q9,-9.6 9,0V9Z', OAK, 1.5, .55)
        cut(circle(0, -1, 6.6), BRASS, .7, .4)
        flat(circle(0, -1, 5.4), PAGE[0])
        line('M0,-1L-1.4,-4.8M0,-1L2.6,-2.8', DARK, 1.1)
        line('M3.4,-5.6L1.6,.4L4,2L2.8,4', GLASSY[1], .6)
        cut(box(-10, 8, 20, 2, .6), WOOD, .4, .35)
    line('M9.6,19.6H14.4', BRASS[0], .9)


@item
def singing_stone():
    cut(poly((3, 20), (2, 13.4), (6, 8), (13, 7), (18.6, 11), (19.6, 17.4), (17, 21.6), (6, 22)), ('#7C86A8', '#3F4766'), 2, .6)
    flat(circle(10.6, 16.4, 2.4, 2.8), DARK)
    for x in (6.8, 14.2): line(f'M{x - 1.1},12.4q1.1,-1.2 2.2,0', DARK, 1)
    for x, y, s in ((17.4, 7.4, 1), (21, 11, .7)):
        with at(x, y, s):
            line('M1.2,0V-5.4Q3.8,-5 3.4,-2.6', IRIS, 1.1)
            flat(circle(0, .2, 1.7, 1.3), IRIS)


@item
def default_item():
    """Nobody has unpacked it."""
    with at(2.4, 22): crate(19.2, 17, OAK)
    line('M9.4,12Q9.6,9.4 12,9.4Q14.8,9.4 14.7,11.8Q14.6,13.4 12,14.8V16', PAPER, 1.9)
    flat(circle(12, 18.8, 1.2), PAPER)
