"""Small signs in full colour: what is paid, won and counted, and who flies which flag."""
from picture import *
from props import *


@picture(24, 24, 'tickIcon')
def tick():
    cut(circle(12, 12, 9.8), (GLASS, '#2F8A88'), 1.5, .6)
    line('M7.4,12.4L10.8,15.8L16.8,8.8', INK, 2.6)


@picture(24, 24, 'crossIcon')
def cross():
    cut(circle(12, 12, 9.8), (CORAL, '#9C3B3E'), 1.5, .6)
    line('M8.2,8.2L15.8,15.8M15.8,8.2L8.2,15.8', INK, 2.6)


@picture(24, 24, 'freerush')
def free_rush():
    """A flash in a hurry."""
    for y, x in ((8, 3.4), (12.4, 2), (16.8, 3.8)): line(f'M{x},{y}H{x + 4.4}', GLASS, 1.4)
    with at(14, 12, 1.66, 10): zigzag()


@picture(24, 24, 'supplyicon')
def supply():
    with at(3, 21.6): crate(18, 13, OAK)
    cut(poly((3, 8.6), (6, 4), (18, 4), (21, 8.6)), STRAW, .8, .45)
    cut(poly((10, 4), (14, 4), (14.6, 14), (12, 12.4), (9.4, 14)), RED, .6, .35)


@picture(24, 24, 'iconFuel')
def fuel():
    """Coal, and what it thinks of."""
    with at(12, 15): flame(13, .8)
    for x, y, scale in ((6.6, 18, 2), (17.2, 18.2, 2), (12, 18.6, 2.1)):
        with at(x, y, scale): cut(poly((-2.2, .4), (-1, -1.9), (1.2, -2), (2.4, -.2), (1.9, 1.8), (-1.6, 1.8)), ('#565C80', '#2A2E48'), .6, .25)


@item
def trophy_item_icon():
    for side in (-1, 1): line(f'M{12 + side * 6},5.4Q{12 + side * 11.4},5 {12 + side * 9},10Q{12 + side * 8},12 {12 + side * 4.4},12.4', GOLD[1], 1.7)
    cut('M5.4,2.6H18.6Q18.6,13.6 13.6,15V18H10.4V15Q5.4,13.6 5.4,2.6Z', GOLD, 1.6, .6)
    cut(box(6.4, 18, 11.2, 4, .8), OAK, .8, .45)
    with at(12, 8.2): flat(star(5, 3.6, 1.6), '#FFF3CE')


@item
@picture(24, 24, 'tourPointIcon')
def dove_item_icon():
    """Folded from one sheet."""
    cut(poly((2, 12.6), (9.4, 13), (15, 19.6), (7, 18)), PAGE, .8, .4)
    cut(poly((9, 13), (5.4, 2.4), (16, 10.4), (15, 19.6)), ('#FFFFFF', '#C8BFCE'), 1.2, .5)
    cut(poly((11, 12.6), (15.4, 3), (17.4, 12)), ('#DDE4F0', '#9AA7BF'), .8, .4)
    cut(poly((14.4, 12.4), (18, 8.4), (22, 10.4), (18.6, 11.6), (15, 19.6)), ('#FFFFFF', '#C8BFCE'), .8, .4)


@picture(24, 24, 'researchPointIcon')
def research_point():
    """Field notes, with a lamp that had an idea."""
    with at(10.6, 12, turn=-6):
        cut(box(-7.6, -9.4, 15, 18.8, 1), PAGE, 1.1, .5)
        for y in (-6, -2.8): line(f'M-4.8,{y}H4.4', PAGE[1], 1)
        line('M-4.8,.4H-.6', PAGE[1], 1)
    cut(circle(16, 14.4, 5), (IRIS, '#4C468E'), 1, .5)
    cut(box(13.8, 18.4, 4.4, 3.4, .7), BRASS, .5, .35)
    line('M14,14.6L15.2,16.2L16,13.6L16.8,16.2L18,14.6', PAPER, .8)


@picture(24, 24, 'trainingPointIcon')
def training_point():
    """An hour glass that lifts."""
    pipe('M3,12H21', STEEL, 1.6)
    for x in (1.6, 19): cut(box(x, 6.4, 3.4, 11.2, 1), IRON, .7, .45)
    cut('M7.6,4H16.4Q16.4,9.4 13,12Q16.4,14.6 16.4,20H7.6Q7.6,14.6 11,12Q7.6,9.4 7.6,4Z', ('#DFF6F0', '#7FB3B4'), .9, .45)
    flat('M9.4,8H14.6Q14,10 12,11.4Q10,10 9.4,8Z', LAMP)
    flat('M9,19Q9.6,15.6 12,15.4Q14.4,15.6 15,19Z', LAMP)
    for y in (2.2, 19.6): cut(box(6.6, y, 10.8, 2.4, .8), OAK, .5, .4)


# ---------------------------------------------------------------------------------------------------- flags

def flag(colours, draw):
    """Cut from cloth, with a notch, on a short pole."""
    pipe('M12,1.6V4', OAK, 1.4)
    cut('M3,3.6H21V19.4L16.5,22.4L12,19.4L7.5,22.4L3,19.4Z', colours, 1.4, .55)
    with at(12, 11.2): draw()
    cut(box(1.6, 2.6, 20.8, 2.2, 1), OAK, .5, .4)


@item
def pirate_icon():
    """A cooking pot over two spoons."""
    def pot_and_spoons():
        for side in (-1, 1):
            with at(0, .4, turn=side * 50):
                line('M0,-5V7.4', '#F0C8A0', 1.3)
                flat(circle(0, -6.2, 1.7, 2.3), '#F0C8A0')
        flat('M-4.4,-1.4H4.4Q5,5.6 0,5.6Q-5,5.6 -4.4,-1.4Z', PAPER)
        flat(box(-5.6, -3, 11.2, 1.9, .9), PAPER)
        flat(box(-1.2, -4.6, 2.4, 1.4, .6), PAPER)
        line('M-5.4,.4H-4.6M5.4,.4H4.6', PAPER, 1.3)
        for x in (-1.8, 1.8): flat(circle(x, 1.4, .9), '#84333A')
    flag(('#C24E42', '#7A2E38'), pot_and_spoons)


@item
def federation_icon():
    """A lighthouse that everybody pays for."""
    def lighthouse():
        flat(poly((-1.6, -4), (-8, -6.4), (-8, -1)), LAMP, .8)
        flat(poly((1.6, -4), (8, -6.4), (8, -1)), LAMP, .8)
        flat(poly((-2, -1.6), (2, -1.6), (3.2, 6.4), (-3.2, 6.4)), PAPER)
        flat(box(-1.7, -5.2, 3.4, 3, .3), LAMP)
        flat(poly((-2.6, -5), (0, -7.2), (2.6, -5)), PAPER)
        line('M-2.3,1.2H2.3M-2.7,4H2.7', NAVY[0], 1.1)
    flag(('#3E5690', '#22315A'), lighthouse)


@item
def zelvari_icon():
    """A ship that has just come up."""
    def seedling():
        line('M0,6.4V-2', PAPER, 1.4)
        for side in (-1, 1): flat(f'M0,0Q{side * 1},-6 {side * 7},-5.6Q{side * 6.6},.4 0,0Z', PAPER)
        flat('M-5,4H5Q4,7.4 0,7.4Q-4,7.4 -5,4Z', PAPER)
    flag(('#5F8A48', '#34543C'), seedling)


@item
def gray_icon():
    """Space, bent politely."""
    def ripples():
        for r in (6.4, 3.8): line(f'M{-r},0A{r},{r} 0 0 1 {r},0M{-r + 1.4},2.4A{r},{r * .9} 0 0 0 {r - 1.4},2.4', PAPER, 1.1)
        flat(circle(0, .6, 1.6), PAPER)
    flag(('#77809C', '#454C68'), ripples)


@picture(24, 24, 'LoadingTower')
def loading_tower():
    """The beacon that one waits at. Its lamp is in the middle, where the beam turns."""
    cut(poly((9.9, 14), (14.1, 14), (15.6, 23), (8.4, 23)), LINEN, 1, .4)
    flat(poly((9.4, 16.6), (14.6, 16.6), (15.1, 19.6), (8.9, 19.6)), RED[0])
    cut(box(8.6, 13.4, 6.8, 1.3, .3), STEEL, .3, .25)
    flat(box(10, 10, 4, 3.6, .3), '#FFEFC4')
    cut('M8.8,10.2Q12,5.4 15.2,10.2Z', RED, .7, .35)


@picture(24, 24, 'LoadingBeam', dark=0)
def loading_beam():
    light = [(0, '#FFEFC4', .95), (.3, '#FBC765', .6), (1, '#C9743A', 0)]
    flat(poly((12, 12), (24, 7.4), (24, 16.6)), gradient(12, 12, 12, light))
    flat(poly((12, 12), (0, 9.6), (0, 14.4)), gradient(12, 12, 7, light))
