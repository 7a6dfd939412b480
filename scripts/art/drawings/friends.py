"""What the harbour gives to its friends, from a door that is open to a place of one's own."""
from picture import *
from props import *


@picture(24, 24, 'VipTier0')
def open_door():
    cut(box(5, 2, 14, 20, 1.2), OAK, 1, .5)
    flat(box(7, 4, 10, 18, .4), '#F9B65A')
    flat(box(7, 4, 10, 18, .4), '#FFEFC4', .5)
    cut(poly((7, 4), (11.4, 6), (11.4, 23.4), (7, 22)), RED, .7, .45)
    flat(circle(10.3, 14.6, .6), LAMP)


@picture(24, 24, 'VipTier1')
def regular():
    """The stool that is kept free."""
    with at(12, 22, 2.1): stool(7)


@picture(24, 24, 'VipTier2')
def friend():
    with at(.6, 20, 1.5): boots()
    with at(12.6, 20, 1.15): boots(TEAL)


@picture(24, 24, 'VipTier3')
def window_seat():
    porthole(12, 9, 6.6)
    cut(box(2.4, 18, 19.2, 4, 1.6), RED, .8, .45)
    cut(box(4, 14.8, 6.4, 4.4, 1.6), STRAW, .7, .4)


@picture(24, 24, 'VipTier4')
def own_mug():
    with at(9.8, 21.6, 6.2): mug()
    with at(9.4, 15): flat(star(5, 3, 1.3), CORAL)
    with at(9, 6): steam(4)


@picture(24, 24, 'VipTier5')
def cellar_key():
    """Nobody has to ask for it."""
    line(circle(12, 5.4, 3), GOLD[0], 2)
    solid(circle(12, 5.4, 4))
    pipe('M12,9V19', GOLD, 2.2)
    pipe('M12,15H15.2M12,18.4H16', GOLD, 1.7)
    with at(12, 2.6): hook()


@picture(24, 24, 'VipTier6')
def name_on_the_wall():
    line('M4,9L12,2.6L20,9', STRAW[1], .6)
    cut(box(2, 8, 20, 12, 1.6), BRASS, 1.2, .55)
    for x in (4, 20):
        for y in (10, 18): flat(circle(x, y, .6), BRASS[1])
    with at(12, 2.6): hook()
    line('M6.6,16.4q1.6,-6 2.6,-3t1.4,2.2t1.8,-2t2,1.8t2.6,-1.6', INK, 1, .8)


@picture(24, 24, 'VipTier7')
def part_of_the_house():
    """Small, and the lamp is on."""
    cut(box(15, 3.4, 2.8, 6, .3), RED, .6, .35)
    cut(box(5, 11, 14, 11, .5), LINEN, 1.1, .5)
    cut(poly((2.6, 12), (12, 3), (21.4, 12)), NAVY, 1, .5)
    glow(box(7.2, 14, 4, 4, .4), '#FFD98A')
    cut(box(13.4, 14.4, 3.6, 7.6, .4), OAK, .5, .35)
    halo(9.2, 16, 7, strength=.6)
