"""What stands in a room and waits for boarders, and what is left of it afterwards. Feet are at 22."""
from picture import *
from props import *

MARBLES = (GLASS, '#2F6F78'), GOLD, (CORAL, '#8C3540'), (IRIS, '#48427F')
FLOUR, SAND = ('#EADFC8', '#A8967F'), ('#C79A54', '#7A5638')


@item
def bucket_of_marbles():
    """It waits for somebody to pull the string."""
    with at(10, 10.4, turn=38):
        line('M-6.4,-4.6Q0,-13 6.4,-4.6', TIN[0], 1.1)
        cut(poly((-7, -5), (7, -5), (5, 7.4), (-5, 7.4)), TIN, 1.5, .5)
        line('M-6,.6H6', TIN[1], 1)
        cut(circle(0, -5, 7, 1.9), ('#333F60', '#1A2139'), .5, .4)
        for i, x in enumerate((-3.8, 0, 3.8)): marble(x, -5.8, 2, *MARBLES[i])
    marble(19.6, 11.4, 2.1, *MARBLES[3])
    marble(20.2, 19.8, 2.2, *MARBLES[0])
    marble(14.8, 20, 2, *MARBLES[1])


@item
def scattered_marbles():
    with at(13, 13.6, turn=-100):
        line('M-5,-5Q-11,-1 -9,5', TIN[0], 1.1)
        cut(poly((-5.6, -6), (5.6, -6), (4, 6), (-4, 6)), TIN, 1.3, .45)
        line('M-4.8,0H4.8', TIN[1], .9)
        cut(circle(0, -6, 5.6, 1.8), ('#333F60', '#1A2139'), .5, .4)
    for i, (x, y, r) in enumerate(((3, 20, 2), (8, 20.4, 1.7), (20.6, 20.2, 2), (6, 14.6, 1.7))): marble(x, y, r, *MARBLES[i])


def puddle(water, dark):
    cut(smooth((1.6, 18.4), (5, 15.4), (11, 16), (17, 14.8), (22.4, 18), (19, 21.4), (12, 20.8), (5, 22)), (water, dark), .9, .4)


@item
def cold_puddle():
    """A boot that somebody left."""
    puddle('#A9DDE6', '#5B93B0')
    for x, h in ((3.6, 4), (20, 5), (17, 7)): cut(poly((x - 1.3, 18), (x + .3, 18 - h), (x + 1.4, 18)), ICE, .4, .3)
    cut('M7.4,4H13V13L17,14.6Q18.6,15.4 18.4,18H7.4Z', RED, 1.2, .5)
    line('M7.8,6H12.6', RED[1], 1.2)
    cut('M6,18L7,13.6L9.4,15.6L11.4,12.6L14,15.8L16.6,13.8L19.6,18.4Q13,20.4 6,18Z', ICE, .7, .4)
    line('M8,18.4Q13,19.4 17.6,18.2', '#FFFFFF', .7, .8)


@item
def wet_patch():
    puddle('#5B8DB0', '#35587F')
    line('M7,18.4Q9,17.2 11,18.4M14,18Q16,17 18,18', '#CDE8EE', .8, .8)
    cut('M12,4Q15,8 15,10A3,3 0 0 1 9,10Q9,8 12,4Z', ('#7FB9D6', '#3F6F94'), .8, .4)


def sacks(material, mark):
    """Three of them, one on top."""
    for x, y in ((6.8, 21.8), (17.2, 21.8), (12, 12.8)):
        with at(x, y):
            cut(smooth((-5.2, -.6), (-5.4, -5), (-2.2, -8), (-3, -10), (0, -9.2), (3, -10), (2.2, -8), (5.4, -5), (5.2, -.6), (0, .2)), material, 1.4, .45)
            line('M-2.2,-7.7H2.2', RED[0], 1)
            with at(0, -3.4): mark()


@item
def flour_sacks():
    """An ear of wheat on each."""
    def wheat():
        line('M0,2.4V-2', SAND[1], .6)
        for y in (-1.6, 0, 1.4): line(f'M-1.5,{y - .9}L0,{y}L1.5,{y - .9}', SAND[1], .7)
    sacks(FLOUR, wheat)


@item
def sand_sacks():
    """A wall of them, with an anchor of wire in front."""
    for y, xs in ((22, (4.8, 12, 19.2)), (16.8, (8.4, 15.6)), (11.6, (12,))):
        for x in xs:
            cut(smooth((x - 4.4, y - .8), (x - 4.6, y - 3.4), (x - 2, y - 5), (x + 2.2, y - 5), (x + 4.6, y - 3.4), (x + 4.4, y - .8), (x, y)), SAND, 1.2, .45)
            line(f'M{x - 1.4},{y - 2.5}H{x + 1.4}', SAND[1], .7)
    pipe('M12,7V1.8', WOOD, .9)
    cut('M12.4,2L18,3.6L12.4,5.4Z', RED, .4, .3)


@item
def burst_sacks():
    cut(smooth((1.6, 21.6), (5, 17.8), (10, 16.4), (15, 15), (20, 18.4), (22.4, 21.6)), ('#FFFFFF', '#CFC4B4'), .8, .4)
    with at(9, 18, turn=-24):
        cut(smooth((-5.4, 1), (-5.4, -5), (-2, -8), (-3, -10.4), (2.6, -10), (2, -8), (5.2, -5.4), (2.6, -3), (4.6, -.8), (1.6, 1)), FLOUR, 1.3, .45)
        line('M-2.2,-7.8H2.2', RED[0], 1)
    for x, y, r in ((17.6, 10, 1.7), (20.6, 12.8, 1), (15, 6.8, 1), (19, 6, .7)): flat(circle(x, y, r), '#F6EFE0', .75)


@item
def empty_sacks():
    """And two shoes."""
    cut(smooth((1.8, 21.8), (3, 17.4), (7.6, 18.4), (11, 16), (16, 18), (20.6, 16.6), (22.2, 21.8)), SAND, 1, .45)
    line('M5,20Q8,18.6 12,20.2M14,19.6Q17,18.8 20,20', SAND[1], .7)
    for x, turn in ((6.4, -8), (15, 12)):
        with at(x, 17, 2, turn):
            flat(circle(1, -3.6, 1, .8), SAND[0])
            cut('M0,0V-3.6H2V-1.6L3.6,-1Q4.2,-.8 4.1,0Z', OAK, .4, .25)
            line('M.6,-2.8H1.6M.6,-2.1H1.6', LINEN[0], .25)


@item
def brass_plate():
    """Polished every Sunday."""
    cut('M3,5Q12,1 21,5V14.6Q19,20 12,22.4Q5,20 3,14.6Z', BRASS, 2, .6)
    line('M5.4,6.8Q12,3.8 18.6,6.8V14Q17,18 12,19.8Q7,18 5.4,14Z', BRASS[1], .8)
    with at(12, 11.6): wheel(3.6, ('#F0C873', '#7A4B2E'), 8, 1.2)
    for x, y in ((4.6, 6), (19.4, 6), (12, 21)): flat(circle(x, y, .7), '#F0C873')


@item
def tuning_fork():
    cut('M7,2H9.4V9.6Q9.4,12.4 12,12.4Q14.6,12.4 14.6,9.6V2H17V10Q17,14.4 13.2,15V19H10.8V15Q7,14.4 7,10Z', SILVER, 1, .45)
    cut(poly((6, 22), (7.4, 18.4), (16.6, 18.4), (18, 22)), OAK, .9, .4)
    for x, side in ((4.6, -1), (19.4, 1)):
        line(f'M{x},4Q{x + side * 1.6},7 {x},10', GLASS, 1.1)
        line(f'M{x + side * 1.6 + side},2.6Q{x + side * 3.4},7 {x + side * 2.6},11.4', GLASS, .9, .6)


@item
def leaky_pipe():
    pipe('M2,7H12Q16,7 16,11V15', COPPER, 4.6)
    cut(box(5, 3.8, 2.6, 6.4, .8), BRASS, .5, .35)
    cut(box(12.8, 14, 6.4, 2.8, .8), BRASS, .6, .35)
    with at(9.6, 2.8, .62): wheel(3, RED, 4, 1.3)
    line('M9.6,3V5', BRASS[1], 1)
    for x, y, r in ((16, 20.4, 1.6), (10.8, 13, 1.3), (10.4, 18.4, 1.1)):
        cut(f'M{x},{y - r * 2}Q{x + r},{y - r * .6} {x + r},{y}A{r},{r} 0 0 1 {x - r},{y}Q{x - r},{y - r * .6} {x},{y - r * 2}Z', ('#7FC0D6', '#3F6F94'), .4, .3)


def nutcracker_body(jaw, lost=False):
    """A soldier that is mostly jaw; his feet are on 0,0 and his mouth is `jaw` wide open."""
    cut(poly((-5.4, 0), (-4.4, -3), (4.4, -3), (5.4, 0)), IRON, .8, .4)
    cut(box(-4, -7 - jaw * .2, 8, 5, .8), RED, 1, .4)
    cut(f'M-5,{-7}H5L4.4,-4.8H-4.4Z', LINEN, .5, .3)
    flat(box(-4.6, -7.6 - jaw, 9.2, jaw + 1, .4), DARK)
    cut(box(-5.4, -13.4 - jaw, 10.8, 6.2, 1.2), ('#E0A77E', '#9C6650'), 1.1, .4)
    cut(f'M-5.8,{-13 - jaw}V{-19.4 + jaw * .4}H5.8V{-13 - jaw}Z', NAVY, 1.2, .45)
    line(f'M-5.6,{-13.4 - jaw}H5.6', LAMP, 1.1)
    for i, x in enumerate((-3.5, -1.2, 1.1, 3.4)):
        if not (lost and i == 2): flat(box(x - .9, -7.6 - jaw, 1.8, 2, .2), PAPER)
        flat(box(x - .9, -8.4, 1.8, 1.6, .2), PAPER)
    for x in (-2.4, 2.4):
        if lost: line(f'M{x - .9},{-11.4 - jaw}l1.8,1.6m0,-1.6l-1.8,1.6', DARK, .7)
        else: eye(x, -10.6 - jaw, 1.1)


@item
def nutcracker():
    with at(11, 22): nutcracker_body(3)
    pipe('M16.6,15L20.6,9', STEEL, 1.5)
    cut(circle(20.8, 8.4, 1.8), RED, .5, .35)


@item
def broken_nutcracker():
    with at(13.6, 21.4, turn=-24): nutcracker_body(2, lost=True)
    cut(poly((18.6, 22), (19, 18.4), (21.4, 18.4), (21.8, 22)), PAGE, .5, .3)


@item
def watchdog():
    """Wound up, and looking at the door."""
    with at(5.6, 11, .7, -50): key()
    cut('M5,22V13Q5,10 8,10H15L18,13.4V22H14.8V17.4H8.6V22Z', TIN, 1.3, .5)
    line('M5.4,11.4Q2,10 2.4,6.4', TIN[0], 1.5)
    cut('M11,3.4L13,5H17.4L22.4,8.6V11.4Q18,13.6 12.4,13Q10.4,9 11,3.4Z', ('#A3AFC8', '#56648A'), 1.2, .5)
    cut('M11.4,4.4L9,10.4L12.4,9.6L13.4,5.4Z', STEEL, .5, .35)
    line('M11.6,13Q14,14.4 17.4,13.4', RED[0], 1.9)
    cut(circle(14.8, 15.4, 1.5), GOLD, .4, .3)
    flat(circle(21.8, 8.8, 1.1), DARK)
    flat(circle(16.4, 8, 1.3), '#FFE3A0')
    line('M17.4,11.4H21.6', DARK, .8)


@item
def sleeping_watchdog():
    """Its spring has come out."""
    cut('M2,22V17.6Q2,13 7,13H13Q16,13 17,17V22Z', TIN, 1.3, .5)
    line('M6,13Q4.4,11.4 6,10.4T6,8.2T6.4,6', BRASS[0], 1)
    cut('M9.4,15.4Q10,13.6 12,14H17.4L22.6,17.6V20.6Q22,22 20,22H10Q8.6,18.6 9.4,15.4Z', ('#A3AFC8', '#56648A'), 1.1, .5)
    cut('M10.6,14.4L8.4,20.4L11.8,19.8L12.6,15Z', STEEL, .5, .35)
    flat(circle(22, 18, 1), DARK)
    line('M15.2,18q1.2,.9 2.4,0', DARK, .8)
    for x, y, s in ((14.4, 9.4, 1), (18.4, 5, 1.5)): line(f'M{x},{y}h{2 * s}l{-2 * s},{2.2 * s}h{2 * s}', FOG, .9)
