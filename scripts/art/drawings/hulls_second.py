"""The second ships, one for each people: a tern that keeps something of the first one."""
from hull import *
from drawings.hulls import engine
from drawings.hulls_first import dome, fish_tail, flower, folded_night, key, lantern_room, leaf, lid, sole, tassel, warm_edge
from drawings.hulls_grown import TERN, bird, feathers, lantern


@hull(left=110, top=150, right=110, bottom=56)
def tin_tern(ship):
    """The lid is the sail again, and the fish lent its tail."""
    with ship.move('engine', -43, 112): engine(-43, 112)
    with ship.move('flag', 168, -52), at(128, -8): key()
    with ship.back:
        moonlight()
        with at(-22, 176, 1.1, -30): fish_tail()
    bird(ship)
    with ship.front:
        with at(128, -8): lid()
        lantern(500, 30, 540, 4)
    wash(TERN, (540, 16, 130, 1), (-60, 112, 80, .9), (168, -20, 70, .6))


@hull(left=110, top=110, right=110, bottom=56)
def beacon_tern(ship):
    """Its light stands upright now, and sees further."""
    with ship.move('engine', -43, 112): engine(-43, 112)
    with ship.back:
        moonlight()
        feathers()
        with at(154, 198, .62, -90): lantern_room()
    bird(ship, bands)
    with ship.front: lantern(500, 30, 540, 4)
    wash(TERN, (540, 16, 130, 1), (-60, 112, 80, .9), (200, -40, 110, .9))


def bands():
    """Striped like a lighthouse. No paint covers what is neither blue nor dark."""
    with inside(TERN):
        for x, bottom in (-50, 186), (78, 202.6), (206, 202.6):
            flat(f'M{x},-20h54V{bottom}h-54Z', '#9C9698')
            flat(f'M{x},156h54V{bottom}h-54Z', '#8A8486')


@hull(left=120, top=130, right=130, bottom=56)
def leaf_tern(ship):
    """It has leaves where others have canvas, and turns them to the light."""
    with ship.move('engine', -43, 112): engine(-43, 112)
    with ship.back:
        lamp(180, -60, 'moss', 1, 240)
        for turn, k in ((-34, 1), (-4, .9)):
            with at(-16, 176, k, turn + 180): leaf(92, 24)
        for x, turn, k in ((130, -18, 1), (186, 10, 1.24), (240, 32, .9)):
            with at(x, -8, k, turn - 90): leaf(100, 26)
    bird(ship)
    with ship.front, at(66, 66): flower()
    wash(TERN, (550, 46, 130, 1), (-60, 112, 80, .9), (186, -20, 110, .6, 'moss'))


@hull(left=110, top=110, right=110, bottom=56)
def hush_tern(ship):
    """Two decks, one pair of slippers."""
    with ship.move('engine', -36, 112): folded_night(-36, 112)
    with ship.back:
        with at(110, 0): dome()
        moonlight()
        feathers()
    bird(ship)
    with ship.front:
        with at(110, 0): warm_edge(-16, 158)
        with at(24, 88, .74): sole()
        tassel(508, 56)
    wash(TERN, (508, 56, 120, .8), (180, -30, 110, .7), (-50, 112, 90, .6), light='iris')
