"""Badges of leagues, and patches of crews that belong together."""
from picture import *
from props import *

BRONZE = '#C07A4E', '#74403A'


def league(name, metal, ground):
    """A shield of the metal that the league is worth; the drawing is around 0,0 and 7 units to each side."""
    def remember(draw):
        @picture(24, 24, f'League{name}')
        def shield():
            cut('M2.4,3.4Q12,-.4 21.6,3.4V12Q20.6,19 12,23Q3.4,19 2.4,12Z', metal, 1.6, .65)
            flat('M4.4,5Q12,1.8 19.6,5V12Q18.8,17.6 12,20.8Q5.2,17.6 4.4,12Z', ground)
            with at(12, 11): draw()

        return shield

    return remember


@league('RowingLeague', BRONZE, '#3B2A3A')
def rowing():
    for side in (-1, 1):
        with at(0, .6, turn=side * 40):
            pipe('M0,7.4V-2', STRAW, 1.3)
            cut('M-.8,-1L-2,-4V-8Q0,-9 2,-8V-4L.8,-1Z', PAGE, .5, .35)
            flat(box(-1.9, -6.8, 3.8, 1.7, .1), CORAL)


@league('SailingLeague', SILVER, '#22335A')
def sailing():
    line('M-.4,4V-6.6', PAGE[0], 1)
    cut('M.6,-6.4Q6.4,-2 5.6,2.8H.6Z', PAGE, .7, .4)
    cut('M-1.2,-4.4L-5,2.8H-1.2Z', (GLASS, '#2F8A88'), .6, .35)
    cut('M-6,4H6.2L4.2,7H-4Z', RED, .6, .4)


@league('StormLeague', GOLD, '#2B2858')
def storm():
    with at(.4, 3.4, .92, 8): zigzag()
    cut(smooth((-6.6, .2), (-6, -2.4), (-3.2, -2.8), (-.4, -5.6), (3, -4.6), (4.2, -2.2), (6.4, -1.4), (6.6, .8), (4.4, 1.6), (-4.8, 1.6)), ('#DDE4F0', '#8FA0BE'), .9, .4)


@league('FleetRegatta', (GLASS, '#2F7A80'), '#1C2740')
def regatta():
    """Three in line."""
    for x, y, s, colour in ((-3.6, -1.4, .6, GOLD), (3.6, -1.4, .6, PAGE), (0, 4, .82, RED)):
        with at(x, y, s):
            cut('M0,-6.6Q5.4,-2 4.4,1.6H0Z', colour, .7, .4)
            cut('M-.9,-5L-4.4,1.6H-.9Z', colour, .6, .35)
            cut('M-5.4,2.6H5.6L4,5.2H-4Z', BLUE, .5, .35)


def patch(name, cloth, thread):
    """Sewn on a sleeve."""
    def remember(draw):
        @picture(24, 24, f'Collection{name}')
        def round_patch():
            cut(circle(12, 12, 10.6), cloth, 1.4, .5)
            line(circle(12, 12, 9), thread, .7, 1, '1.7 1.3')
            with at(12, 12): draw()

        return round_patch

    return remember


@patch('KeepersoftheLamps', NAVY, LAMP)
def keepers():
    halo(0, .6, 8, strength=.5)
    line('M-2.4,-3.6Q0,-7.4 2.4,-3.6', BRASS[0], 1)
    cut(box(-3.6, -4, 7.2, 1.9, .6), BRASS, .4, .35)
    flat(box(-2.9, -2, 5.8, 6, .6), '#FFE3A0')
    with at(0, 3.4): flame(4.4, .8)
    cut(box(-3.9, 4, 7.8, 2, .6), BRASS, .4, .35)


@patch('KettleCrew', ('#9C5138', '#5B2C30'), '#F0D0A0')
def kettle():
    line('M-3,-2.4Q0,-8 3,-2.4', PAGE[0], 1.1)
    line('M3.6,2.8Q6.4,2 6.6,-1.4', PAGE[0], 1.8)
    cut('M-4.4,5.4Q-6,-2.4 0,-2.8Q6,-2.4 4.4,5.4Z', PAGE, .9, .45)
    flat('M0,3.8C-2.9,2 -3,.3 -2.3,-.5C-1.5,-1.3 -.4,-.9 0,.2C.4,-.9 1.5,-1.3 2.3,-.5C3,.3 2.9,2 0,3.8Z', CORAL)


@patch('NightShift', ('#37306A', '#1F1B42'), IRIS)
def night_shift():
    """The moon takes aim."""
    cut('M2.4,-6A6.4,6.4 0 1 0 6,3.4A6,6 0 0 1 2.4,-6Z', ('#FFE3A0', '#C98A45'), .8, .45)
    line(circle(3.4, -1, 2.4), PAGE[0], .8)
    line('M3.4,-4.6V-2.4M3.4,.4V2.6M-.2,-1H2M4.8,-1H7', PAGE[0], .8)


@patch('TideRunners', TEAL, '#DFFBF2')
def tide():
    """A boot with a wave behind it."""
    cut('M-2.4,-5.6H1.8V.6L5,1.6Q6.6,2.4 6.4,4.2H-2.4Z', RED, .8, .4)
    line('M-7,5.8Q-5.2,4.4 -3.4,5.8T.2,5.8T3.8,5.8T7,5.8', PAGE[0], 1.1)
    for y, x in ((-3.4, -5.4), (-.8, -6.4), (1.8, -5.4)): line(f'M{x},{y}h2', PAGE[0], .9)


@patch('BrassSection', PLUM, LAMP)
def brass_section():
    with at(0, 0, turn=-18):
        line(box(-3.6, -2, 6, 4.4, 2), GOLD[0], 1.1)
        pipe('M-7,-2H3', GOLD, 1.3)
        cut('M2,-2.8Q5,-2.8 6.6,-5.4V1.4Q5,-1.2 2,-1.2Z', GOLD, .6, .4)
        for x in (-2, -.2, 1.6): line(f'M{x},-4.4V-2.6', GOLD[0], .9)
    with at(4.2, 4.4, .42): zigzag(GLASS, '#2F8A88')


@patch('ColdHarbour', ('#4C6E96', '#2A4468'), '#DFF6FA')
def cold_harbour():
    """An anchor that froze in."""
    line('M0,-3.4V5.4M-5,1.4Q-4.4,5.6 0,5.6Q4.4,5.6 5,1.4M-2.6,-1.4H2.6', PAGE[0], 1.5)
    line(circle(0, -4.8, 1.4), PAGE[0], 1)
    for x, h in ((-5, 2.4), (-2.4, 3.2), (2.4, 2.8), (5, 2)): cut(poly((x - .8, -1.2 if abs(x) < 3 else 1.6), (x + .8, -1.2 if abs(x) < 3 else 1.6), (x, (-1.2 if abs(x) < 3 else 1.6) + h)), ICE, .2, .15)
