"""Small crafts, built like the birds that they are named after, and the metal people that come in a crate. They fly to the right."""
from picture import *
from props import *

WHITE, DUSK, GREY = ('#E6E9F2', '#8793B0'), ('#6C7AAA', '#39456E'), ('#8FA0BE', '#4C5A7C')


def exhaust(x, y, size=4.0):
    with at(x, y, turn=-90): flame(size, .8)


def window(x, y, r):
    """Somebody sits behind it."""
    cut(circle(x, y, r), BRASS, .4, .3)
    flat(circle(x, y, r * .68), DARK)
    flat(circle(x + r * .2, y + r * .2, r * .4), '#FFE3A0')


def riveted(*points):
    line('M' + 'L'.join(f'{x},{y}' for x, y in points), INK, .45, .45)
    for x, y in points: flat(circle(x - .8, y, .3), INK, .5)


def wing(length, width, material, turn=0.0, tip=None):
    """Canvas on three ribs; it grows from 0,0 upwards."""
    with at(0, 0, turn=turn):
        cut(f'M{-width / 2},0Q{-width * .8},{-length * .6} {-width * .1},{-length}Q{width * .9},{-length * .5} {width / 2},0Z', material, .8, .4)
        if tip: flat(f'M{-width * .42},{-length * .68}Q{-width * .3},{-length * .9} {-width * .1},{-length}Q{width * .2},{-length * .86} {width * .3},{-length * .7}Z', tip)
        for x in (-.12, .2): line(f'M{width * x},-.4L{-width * .05},{-length * .8}', material[1], .45)


def little_gull_craft():
    exhaust(-8, .6)
    wing(9, 5, GREY, -16, DARK)
    cut('M-8.6,-.6L-4,-2.6Q0,-4.6 4,-4Q8.4,-3.6 8.6,0Q7,3.6 0,4Q-5,3.4 -8.6,1.6Z', WHITE, 1.3, .5)
    cut(poly((8, -1.6), (12, .2), (8, 1.8)), GOLD, .5, .3)
    riveted((-3.4, -2.6), (-2.8, .4), (-3.4, 3.2))
    window(4.6, -1, 2.3)
    with at(-1, 1.4): wing(6.4, 4.4, GREY, 200, DARK)


def night_tern_craft():
    """Long wings and a forked tail."""
    with at(-6.4, .2, turn=-90): flame(3.4, .9)
    for y in (-1, 1): cut(f'M-5,{y * .6}L-12,{y * 4}L-6.6,{y * 2.4}Z', DUSK, .5, .35)
    with at(0, -1.4): wing(10.4, 4.4, DUSK, -34)
    with at(0, 1): wing(9.4, 4, DUSK, 212)
    cut('M-7,0Q-2,-3.6 5,-2.8Q8.6,-2 9.4,.2Q6,2.8 -1,2.6Q-5,2 -7,0Z', LILAC, 1, .45)
    cut('M2.8,-2.9Q7.6,-2.8 9,-.6L3.4,-.8Z', NIGHT, .4, .3)
    cut(poly((8.8, -.6), (12.6, .4), (8.8, 1)), (CORAL, '#84333A'), .3, .25)
    flat(circle(5.8, -1.7, .55), '#C9FBE8')
    riveted((-2.8, -1.6), (-2.4, 1.6))
    window(1, .2, 1.3)


def fire_robin_craft():
    """One coal, in tongs."""
    exhaust(-7.6, -.6)
    wing(8, 5.4, RUST, -24)
    cut('M-8,-1.6Q-4,-6 2,-5.6Q8,-4.8 8.4,0Q7,5.4 .6,5.6Q-5.4,4.8 -8,-1.6Z', RUST, 1.4, .5)
    cut('M3,-4.4Q8.2,-3.4 8.2,.4Q7,5 1.6,5.2Q-1,.6 3,-4.4Z', (CORAL, '#A8443C'), 1, .4)
    cut(poly((8, -2), (11.4, -.4), (8, .8)), BRASS, .4, .3)
    riveted((-4.6, -3.4), (-4, .2), (-4.4, 3))
    window(5, -2, 1.7)
    for x in (.4, 3.4): line(f'M{x},5L{x + (1.9 - x) * .4},8', TIN[0], .8)
    with at(1.9, 9.4, .9):
        coal()
        flat(ribbon('M-1.2,-.8L.2,.2L-.2,1.4M.2,.2L1.6,-.4', .8), '#FFB45A')


def grey_heron_craft():
    """All neck and beak, and legs that fold."""
    for y in (1.4, 2.8): pipe(f'M-4,{y}L-11.6,{y + 2}', BRASS, 1)
    exhaust(-7.6, .4, 3.4)
    with at(-2, -1): wing(9.6, 6.4, GREY, -26, DUSK[0])
    cut('M-8.6,1.6Q-5,-3.4 0,-3Q3,-2.6 4,0Q2,4 -3,4Q-7,3.6 -8.6,1.6Z', GREY, 1.1, .45)
    riveted((-5, -1.2), (-4.6, 3))
    window(-1.4, .8, 1.6)
    pipe('M2,.4Q7.4,1.6 5.4,-2.8T7.4,-7', GREY, 2.4)
    cut('M5.4,-8.6Q7,-10.6 9.4,-9.4L10.4,-7.6L9,-5.8Q6,-5.6 5.4,-8.6Z', WHITE, .6, .4)
    cut(poly((9.4, -8.9), (14.4, -6), (9.2, -6.3)), GOLD, .4, .3)
    line('M7,-9.2L2.4,-9.6', DARK, 1)
    flat(circle(8.2, -7.9, .55), DARK)


def petrel():
    exhaust(-4.4, .2, 3)
    with at(0, -.6): wing(6.4, 3.4, DUSK, -30)
    cut('M-5,0Q-1,-2.8 3.4,-2Q5.4,-1 5.4,.4Q3,2.4 -1,2.2Q-4,1.8 -5,0Z', DUSK, .8, .4)
    flat('M-4.6,-.4L-2.6,-1.4L-2,1.6L-3.4,1.2Z', PAPER)
    flat(poly((5.2, -.6), (7.2, .6), (5, 1)), LAMP)
    window(2.6, -.1, 1.2)


def storm_petrels_craft():
    for x, y, turn in ((-4.5, -3, -12), (5.5, -4.6, 10), (.9, 5.6, -4)):
        with at(x, y, 1.08, turn): petrel()


FLOCK = ((little_gull_craft, 'LittleGull', .93), (night_tern_craft, 'NightTern', .85), (fire_robin_craft, 'FireRobin', .96),
         (grey_heron_craft, 'GreyHeron', .86), (storm_petrels_craft, 'StormPetrels', .88))


def both(draw, name, scale):
    """In the crate and in the air it is the same bird; in the air it is level."""
    @picture(24, 24, name)
    def stored():
        with at(11.4, 12, scale, -14): draw()

    @picture(24, 24, f'Craft{name}', dark=0)
    def flying():
        with at(11.4, 12.4, scale): draw()


for bird in FLOCK: both(*bird)


@item
def tin_porter():
    """He carries his own crate."""
    for x in (8.6, 13.4): cut(box(x - 1.3, 17, 2.6, 5, .6), IRON, .5, .3)
    with at(17, 13.6, .62, 90): key()
    cut(box(6, 9.6, 10, 8.6, 1.4), TIN, 1.3, .5)
    cut(box(8.4, 11.8, 5.2, 4, .6), RED, .6, .35)
    cut('M6.6,10V7.4Q6.6,3.6 11,3.6Q15.4,3.6 15.4,7.4V10Z', ('#8793B0', '#4C587E'), 1, .45)
    flat(box(7.8, 6, 6.4, 2.6, 1.2), DARK)
    for x in (9.4, 12.6): flat(circle(x, 7.3, .8), '#FFE3A0')
    line('M11,3.6V1.8', TIN[0], .8)
    flat(circle(11, 1.8, .9), CORAL)
    for x, side in ((5.4, -1), (16.6, 1)): line(f'M{x},11.4Q{x + side * 2.6},13 {x + side * 1.4},16.4', TIN[0], 1.5)


@item
def travelling_whistle():
    """A kettle with a hat and a trunk."""
    for x in (3.6, 6.2, 8.8): line(f'M{x},{8 - x * .2}q-1.2,-1.1 0,-2.2t0,-2.2', PAPER, .9, .7)
    for x in (10.4, 16): cut(box(x - 1.2, 18, 2.6, 4, .5), IRON, .5, .3)
    pipe('M9,14.4Q5.4,14 5,9.6', BRASS, 2.2)
    cut(smooth((8, 18.4), (7.6, 12), (13.2, 7.4), (18.8, 12), (18.4, 18.4), (13.2, 20)), ('#D0913A', '#7A4B2E'), 1.7, .55)
    cut('M9.6,7.8H16.8L16,3.4Q13.2,1.6 10.4,3.4Z', NAVY, .8, .4)
    cut(box(8.4, 7, 9.6, 1.7, .8), NAVY, .4, .3)
    for x in (11, 15.4): flat(circle(x, 12.4, 1.2), DARK)
    line('M11.4,16Q13.2,17.4 15,16', DARK, .8)
    cut(box(18.4, 16.4, 4.6, 5, .6), OAK, .6, .35)
    line('M19.8,16.4V15H21.6V16.4', OAK[1], .7)
