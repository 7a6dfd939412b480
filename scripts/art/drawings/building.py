"""What builds ships: the drones, and the scaffolds around a hull that grows."""
from hull import *
from picture import *
from props import *
from room import hanging_lamp


@picture(20, 18, lit_from=(0, 4), light='paper', dark=0)
def builder_drone():
    """A kettle that learnt to weld; it hangs under its rotor and holds the torch in its spout."""
    flat(circle(11, 2.4, 8, .8), '#C9D4E8', .3)
    line('M11,2.6V5.6', STEEL[0], .7)
    flat(circle(11, 2.4, .9), STEEL[0])
    line('M7.4,11.6Q4.4,16 1.8,14.4', STEEL[0], 1)
    line('M14,12.4Q15.6,16.2 13.6,17.2', STEEL[0], .7)
    cut('M5.4,10C5.4,6.2 8,4.8 11,4.8C14,4.8 16.6,6.2 16.6,10C16.6,13 14.4,14 11,14C7.6,14 5.4,13 5.4,10Z', BRASS, 1.4, .6)
    line('M16.2,7.4Q19.4,6.6 19.2,9.6T16.4,11.6', BRASS[1], .9)
    flat(circle(8.4, 9.4, 2.1), STEEL[1])
    flat(circle(8, 9.3, 1.25), '#9CE6CF')
    flat(circle(7.6, 8.8, .45), '#FFFFF2')


def scaffold(left, top, right, bottom):
    """Its origin is where it touches the hull. `exterior` stands before the hull, and fades with it."""

    def remember(draw):
        drawings[camel(draw)] = lambda: Hull(draw).svg(left, top, right - left, bottom - top)
        return draw

    return remember


def pole(x, y0, y1): cut(box(x - .7, y0, 1.4, y1 - y0, .4), STRAW, .5, .3)
def plank(x, y, width): cut(box(x, y, width, 1.8, .4), OAK, .7, .4)


@scaffold(-34, -52, 34, 46)
def scaffold_a(hull):
    """Stands on the deck, with a hoist, and planks let down over the side."""
    with hull.front:
        lamp(4, -30, 'lamp', 1, 60)
        for x in (-20, 0, 20): pole(x, -38, -4)
        line('M-20,-8L0,-20L20,-8M-20,-24L0,-36', STRAW[1], .8)
        for y in (-20, -36): plank(-25, y, 50)
        line('M-14,-36V-42H22V-30', STEEL[0], .8)
        with at(22, -41): wheel(2.2)
        with at(22, -28): cut(poly((-3.4, 0), (3.4, 0), (2.6, 6), (-2.6, 6)), WOOD, .7, .4)
        cut(box(-22, -25.4, 6, 5.4, .4), WOOD, .7, .4)
        hanging_lamp(4, -30, 'lamp', 1.3, -34)
    with hull.exterior:
        moonlight()
        for x in (-20, 20): line(f'M{x},-4V36', STRAW[1], .6)
        for y in (14, 36): plank(-25, y, 50)
        cut(box(6, 28, 5, 8, 1), RED, .7, .4)
        line('M12,36L18,14M15,36L21,14M13,32h3M14,28h3M15.2,24h3M16.2,20h3', OAK[0], .7)


@scaffold(-34, -46, 34, 44)
def scaffold_b(hull):
    """Hangs below the keel on ropes."""
    with hull.back:
        moonlight()
        for x in (-22, 22): line(f'M{x},-10V26', STRAW[1], .7)
    with hull.front:
        lamp(-6, 18, 'lamp', 1, 60)
        plank(-28, 26, 56)
        plank(-28, 31, 56)
        line('M-26,27V33M26,27V33M-8,27V33M8,27V33', OAK[1], 1)
        cut(box(10, 19, 8, 7, .6), WOOD, .7, .4)
        cut(circle(-18, 22.6, 3.4), RUST, .8, .4)
        hanging_lamp(-6, 20, 'lamp', 1.3, 14)
    with hull.exterior:
        moonlight()
        for x in (-22, 22): line(f'M{x},-44V-10', STRAW[1], .7)
        plank(-26, -22, 52)
        cut(box(-20, -28, 6, 6, .4), WOOD, .7, .4)
