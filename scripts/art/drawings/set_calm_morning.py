"""A calm morning, an empty hull, and a target that somebody painted with love."""
from stage import *


@stage
def calm_morning(lit):
    fade(WHOLE, (0, '#1B2348'), (.45, '#4A3A66'), (.78, '#A4606A'), (.86, '#E39A6E'), (1, '#E39A6E'))
    lamplight(206, 84, 110, strength=.85, wall='#8A5066')
    flat(circle(206, 84, 9), '#FFEFC4')
    for x, y in (60, 18), (96, 30), (126, 14), (162, 24), (34, 40): flat(circle(x, y, .24), PAPER, .6)
    for x, y, w in (112, 26, 26), (176, 40, 34), (72, 52, 22), (214, 24, 20):
        flat(smooth((x - w / 2, y + 1), (x - w / 4, y - 2.4), (x, y - 1.2), (x + w / 5, y - 3), (x + w / 2, y + 1), (x, y + 2)), '#C9827A', .4)
    lamp(206, 70, strength=.9, reach=150)
    with sheet(dark=0): waves(84, 1, 15, '#4A4474', '#D98F7A', 4)
    with sheet(.3, 1, 2.6, .4), at(148, 86, turn=11 if lit else 0): hull(lit)
    if lit:
        steam((150, 52, 8), (158, 40, 10), (152, 26, 12), (165, 16, 13), colour='#5A4A66', opacity=.7)
        with sheet(.2, .4, 1, .3):
            for x, y, turn in ((118, 44, -30), (180, 40, 24), (128, 66, 70), (174, 64, -50)):
                with at(x, y, turn=turn): cut(box(-3, -.8, 6, 1.6, .2), OAK, .3, .16)
        with sheet(.1, .3, 1, .3), at(122, 24, .9, -14): watching_gull()
    with sheet(.1, .3, 1.4, .35):
        for x, y, s in (104, 92, 1), (192, 91, .9): buoy(x, y, s)
    with sheet(0, -.3, 3, .35): waves(95, 1.6, 20, '#2F3260', '#8A6284', 9)


def buoy(x, y, size):
    with at(x, y, size):
        cut('M-3,0L-1.2,-9H1.2L3,0Z', RED, .7, .24)
        flat('M-2.2,-4H2.2L2.6,-2H-2.6Z', PAPER)
        flat(circle(0, -10, 1.2), '#FBC765')


def hull(lit):
    """Somebody's uncle used to live here."""
    pipe('M-14,-12V-46', WOOD, 1.4)
    line('M-14,-44L16,-12M-14,-44L-34,-10', '#4A3448', .34)
    if not lit:
        with at(-14.4, -46.2, .62): watching_gull()
    cut('M-13,-42L-2,-39.6L-13,-36.6Z', LINEN, .4, .2)
    cut(box(8, -24, 15, 13, .6), ('#7A5A72', '#443350'), 1.4, .3)
    cut('M6,-23L9,-27H23L25,-23Z', RUST, .6, .24)
    for x in 12, 19: flat(box(x - 2, -20, 4, 4.6, .5), '#2A2444')
    body = 'M-38,-13H34L42,-18C43,-4 34,9 20,11H-22C-33,9 -38,-1 -38,-13Z'
    cut(body, ('#5F5884', '#332F58'), 3, .4)
    with inside(body):
        flat('M-42,3Q0,7 46,-1V20H-42Z', '#4E2E48')
        line('M-40,-7H42M-30,-13V-7M-12,-7V2M24,-7V2', '#332F58', .34)
    for r, tone in ((11.4, PAPER), (8.6, RED[0]), (5.8, PAPER), (3, RED[0])): flat(circle(2, -2.4, r, r * .94), tone)
    if lit:      # well aimed
        with at(2, -2.4):
            flat(star(9, 8, 4.8), '#1A1430')
            flat(star(9, 5, 3), '#7A3A44')
            halo(0, 0, 12, 'coral', .7)
