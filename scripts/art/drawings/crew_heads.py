"""Faces, hair, and what is worn on a head. Hats are wide enough for the hair below them."""
from drawings.crew import *

FLAME, SPARK = '#F4A22E', '#FFE9B0'


def strand(path, width=1.1):
    """A line between locks."""
    line(path, HAIR[1], width)


# ---------------------------------------------------------------------------------------------------- eyes and mouths

def sleepy_eyes():
    flat('M4.4,-12.8H7.6C7.6,-10.4 4.4,-10.4 4.4,-12.8ZM10.8,-12.8H13.4C13.4,-10.4 10.8,-10.4 10.8,-12.8Z', DARK)
    line('M3.6,-12.4Q6,-13.8 8.4,-12.4M10.4,-12.4Q12.2,-13.8 14,-12.4', DARK, 1.1)


def big_eyes(light=PAPER):
    for x, r in (6, 2.1), (12, 1.9):
        flat(circle(x, -13, r, r * 1.25), DARK)
        flat(circle(x + .7, -13.9, .75), light)


def stars():
    big_eyes()
    for x in 6, 12: flat(f'M{x},-15.4L{x + .6},-13.6L{x + 2},-13L{x + .6},-12.4L{x},-10.6L{x - .6},-12.4L{x - 2},-13L{x - .6},-13.6Z', '#FFE9B0')


def rims():
    for x, r in (6.2, 4.1), (13.4, 3.4): line(circle(x, -13, r), PAPER, 1.2)
    line('M2,-13.6L-4,-15', PAPER, 1)


eyes('CalmEyes')
eyes('RoundEyes', rest=big_eyes)
eyes('SleepyEyes', rest=sleepy_eyes)
eyes('SharpEyes', rest=lambda: [(flat(circle(x, -13, 1.25, 2.5), DARK), flat(circle(x + .4, -14, .6), PAPER)) for x in (6, 12)])
eyes('Spectacles', over=rims)
eyes('StarEyes', rest=stars)


def moustache():
    cut('M2.6,-6.4C6,-9.6 12,-9.4 16.6,-5.4C19,-3.4 17.6,-1 16,-1.8C12,-5 9,-3.6 6,-3.4C3,-3.2 .6,-.6 -.6,-2C-1.4,-3.6 .6,-4.8 2.6,-6.4Z', BEARD, 1)


def beard():
    cut('M-10.6,-13C-8.4,-12 -8,-5 -4,-4C0,-3.6 3,-6.6 6,-7.4C9,-9 14,-8 16.4,-5.2C16.6,-2 14.6,-.4 14.4,1.6C12,2 11,5 8.4,5.8C6,5.6 4.6,8.2 2,8'
        'C0,6.4 -3.6,7 -5.4,4.6C-6,2.4 -9,2 -9.2,-1C-11.4,-4 -12,-9 -10.6,-13Z', BEARD, 2)
    cut('M3.4,-5.4C6,-8.8 12,-9 16.8,-5C13,-3.6 11,-5 9.6,-4.8C7,-4.4 5,-3 3.4,-5.4Z', (mix(BEARD[0], PAPER, .14), BEARD[0]), .7)


BEARD = ('#80523F', '#51322E')
mouth('EasySmile', smile)
mouth('StraightLine', lambda: line('M6.2,-5H11.4', LIPS, 1.4))
mouth('CrookedGrin', lambda: (flat('M5.6,-5.6Q9,-5 12.6,-7.8Q12.4,-2.6 8.4,-2.8Q6.4,-3.2 5.6,-5.6Z', LIPS),
                              flat('M7,-5.2Q9.6,-5 12,-6.8L11.6,-5.2Q9.6,-4 7.6,-4.2Z', '#FFF8EA')))
mouth('GreatMoustache', lambda: line('M7,-2.6Q9,-1.6 11,-2.8', LIPS, 1.3), over=moustache)
mouth('Whistle', lambda: (flat(circle(11, -4.8, 1.5, 1.7), LIPS), line('M7.4,-7Q6.4,-5 7.4,-3', SKIN[1], 1)))
mouth('FullBeard', lambda: line('M7.4,-2.4Q9.4,-.8 11.6,-2.6', '#3A1C20', 1.4), under=beard)


# The game dresses those with them for whom nothing more can be done.
eyes('LastWatch', rest=lambda: line('M4,-15L8,-11M8,-15L4,-11M10.6,-15L13.8,-11M13.8,-15L10.6,-11', DARK, 1.4))
mouth('LastWord', lambda: (line('M5.6,-5Q7.2,-6.6 8.8,-5T12,-5', LIPS, 1.3), flat('M9.4,-4.6H12C12.4,-1.4 9.8,-1 9.4,-4.6Z', '#E8604C')))


# ---------------------------------------------------------------------------------------------------- hair

@part('hair', 'SilverBun')
def silver_bun():
    cut('M-13.6,-7.5C-17,-24 -6,-31 3,-31C12,-31 16.5,-25 15,-18.5C9,-18 6,-23 3,-22C1,-17 -5,-19 -6,-14C-8,-9.5 -11,-7.5 -13.6,-7.5Z', HAIR, 2.4)


@part('hair', 'SilverBun-bun', pivot=(-8.4, -16.4))
def bun():
    cut('M-5,-24C-13,-32 -24,-25 -22,-17C-28,-12 -23,-2 -16,-3C-12,3 -4,0 -3,-5Z', HAIR, 2.4)


@part('hair', 'SeaBraid')
def sea_braid():
    cut('M-13.8,-7C-17,-24 -6,-31 3,-31C12,-31 16,-24 15,-17C8,-18 4,-25 0,-25C-1,-18 -7,-14 -8,-8C-10,-5 -12,-5 -13.8,-7Z', HAIR, 2.4)
    strand('M-1,-26C-6,-22 -10,-16 -11.4,-9')


@part('hair', 'SeaBraid-braid', pivot=(-11, -9))
def braid():
    for i, y in enumerate((15, 9.6, 4, -1.6, -7)):
        cut(circle(-12.5 - i % 2 * .8, y, 3.2 + i * .24, 3.8), HAIR, 1.2)
    cut(box(-15, 16, 5, 3, 1), ('#56C7B2', '#2C8078'), .6)
    cut('M-14.6,19H-10.6L-9,25L-12.6,23.6L-16,25.4Z', HAIR, 1)


@part('hair', 'ShortCrop')
def short_crop():
    cut('M-13.4,-9C-16,-22 -7,-30 2,-30C10,-30.4 16,-26 15.2,-19.6L12,-21L9,-19.4L5.6,-21.6L2,-19.6L-1.6,-21C-3,-17 -6,-17 -7,-13.6L-9,-9.6Z', HAIR, 2.4)


@part('hair', 'StormCurls')
def storm_curls():
    for x, y, r in ((-12, -7, 4.4), (-15, -13, 4.6), (-14, -20, 5), (-9.6, -26, 5.4), (-2.6, -29.4, 5.6), (5, -29.6, 5.4), (11.6, -26, 4.8), (14.4, -20.6, 3.6)):
        cut(circle(x, y, r), HAIR, 1.6)
    flat('M-12,-10C-14,-20 -6,-28 3,-28C10,-28 14,-24 14,-20C8,-21 4,-24 1,-23C-2,-18 -6,-18 -7,-12Z', HAIR[0])
    strand('M-8,-17C-7,-21 -3,-20 -4.4,-17.4M0,-24C2,-27 6,-25 4,-22.6')


@part('hair', 'RopeKnot')
def rope_knot():
    cut('M-13.8,-8C-17,-24 -6,-30.6 3,-30.6C12,-30.6 16,-24 15,-18C8,-24 0,-22 -5,-16C-7,-11 -11,-8 -13.8,-8Z', HAIR, 2.4)
    strand('M-11,-12C-10,-20 -5,-26 1,-28')


@part('hair', 'RopeKnot-bun', pivot=(-3, -27))
def knot():
    cut(circle(-5, -33.6, 7), HAIR, 2)
    strand('M-11,-33C-8,-37 -3,-37 0,-34M-10,-30C-7,-34 -2,-33 1,-31')
    cut('M-9.6,-29.4L2,-31.4L2.6,-28.4L-9,-26.4Z', ('#EC6A50', '#A8443C'), .8)


@part('hair', 'SideParting')
def side_parting():
    cut('M-13.6,-9C-16.6,-23 -8,-30 1,-30.6C3,-33.6 16,-31 16.4,-20C12,-18.6 4,-20 -.4,-25.4C-2,-19 -6,-18 -7,-13L-9,-9.4Z', HAIR, 2.4)
    strand('M1,-30C-1,-28.4 -1,-26.6 -.4,-25.4C3,-24 9,-25.6 12.6,-22.6')


@part('hair', 'LampGlow')
def lamp_glow():
    cut('M-13.6,-8C-19,-20 -13,-26 -8,-30C-8,-26 -5,-27 -4,-33C0,-37 6,-36 9.4,-41C10,-36 15,-32 14.6,-26C16.4,-23 16,-20 14.8,-18C9,-19 6,-24 2,-22C0,-17 -5,-19 -6,-14C-8,-9.5 -11,-8 -13.6,-8Z', HAIR, 2.6)
    flat('M-2,-25C-1,-30 5,-30 8.4,-35C8.6,-30 12,-27 12,-22.4C8,-23 4,-27 -2,-25Z', '#D98F6A')


@part('hair', 'BareHead')
def bare_head():
    line('M2,-24.4Q7,-24.4 10,-21.6', PAPER, 1.3, .55)
    cut('M-13.2,-13C-15,-5 -11,0 -6.4,-1C-5,-4 -7,-6.4 -8,-9C-8.4,-12 -10,-14 -13.2,-13Z', HAIR, 1.4)


@part('hair', 'WideCloud')
def wide_cloud():
    cut('M-10,-3C-17,0 -23,-6 -20.6,-12C-26,-18 -22,-27 -16,-27.4C-16,-35 -7,-39 -1,-36.4C5,-41 15,-38 16.4,-31C21,-28 20,-20.6 15,-18.4C8,-18 6,-22.6 2,-21.4C0,-17 -5,-18 -6,-13.6C-7,-9 -7,-5 -10,-3Z', HAIR, 3.4)
    strand('M-14,-22C-12,-26 -8,-25 -8.6,-21.6M-2,-31C0,-34.6 5,-33 4,-29.6M-16,-11C-14,-14 -11,-13 -11.4,-10')


@part('hair', 'LongNight')
def long_night():
    cut('M-12,4C-17,-2 -18,-26 -4,-30.6C4,-33 16,-30 15.4,-17.6C10,-18 5,-22 2,-25C1,-19 -5,-18 -6.4,-11C-6.6,-4 -8,2 -12,4Z', HAIR, 2.6)
    strand('M0,-26C-7,-22 -11,-14 -11,-2')


@part('hair', 'LongNight-ribbon', pivot=(-9, -8))
def long_lock():
    cut('M-14.6,-10H-4C-3,2 -4,14 -6.6,21L-9.6,19L-12.4,24L-14.4,19.6L-18,21.4C-19,10 -18,-2 -14.6,-10Z', HAIR, 2.4)


# ---------------------------------------------------------------------------------------------------- hats

@part('headdress', 'HeadScarf')
def head_scarf():
    cut('M-15,-17C-9,-24 4,-29 15.6,-23.4L15.4,-19C5,-25 -7,-19 -14.6,-12Z', ('#56C7B2', '#2C8078'), 1.4)


@part('headdress', 'HeadScarf-ribbon', pivot=(-14.8, -14))
def head_scarf_ends():
    cut('M-15,-16.5L-13.6,-12.5L-27.6,-1.2L-27,-6.4L-31.6,-6.2Z', ('#3FA596', '#24665F'), 1.2)


def knitted(material, bobble=None, fold=5.2):
    """A cap with a fold, ribbed as it was knitted."""
    dome = 'M-15.4,-16C-18,-30 -8,-37 1,-36.4C11,-36 17.6,-29 16,-19.4Z'
    if bobble: cut(circle(-1.6, -37.6, 4.4), bobble, 1.6)
    cut(dome, material, 2.6)
    with inside(dome): line('M-9,-18C-10,-26 -7,-32 -3,-36M-1.6,-20C-2,-27 -.6,-32 1,-36M6,-20.6C7,-27 6,-32 4,-36', material[1], 1, .7)
    line('M-14.6,-15.4Q0,-22 15,-19.4', material[1], fold + .8)
    line('M-14.8,-16Q0,-22.4 15.2,-19.8', mix(material[0], PAPER, .16), fold)


@part('headdress', 'WoolCap')
def wool_cap():
    knitted(('#E2644C', '#A03F3C'), LINEN)


@part('headdress', 'WoolWatchCap')
def wool_watch_cap():
    knitted(('#3F8C86', '#24585F'), fold=6.6)
    flat(box(5, -22.6, 4.6, 4, .8), LAMP)


@part('headdress', 'CookHat')
def cook_hat():
    cut('M-12,-26C-21,-28 -20,-41 -10,-40C-8,-47 5,-48 8,-41.6C18,-43 21,-30 13,-26.4Z', ('#F4EBDA', '#B9A593'), 3)
    line('M-5,-28C-6,-33 -8,-35 -10,-36M4,-28C4,-33 5,-36 7,-37.4', '#B9A593', 1.2)
    cut('M-13.4,-27.4Q0,-31 14.4,-28L15.4,-19.6Q0,-23.4 -14.4,-17Z', ('#E9DCC4', '#A8937F'), 1.4)


def goggles(band, frame, glass):
    cut('M-15.2,-19.4Q0,-28 15.6,-22.6L15.2,-18.6Q0,-24 -14.8,-14.8Z', band, 1)
    for x, r in (5, 4.4), (12.6, 3.8):
        cut(circle(x, -22.6, r), frame, 1)
        flat(circle(x, -22.6, r * .62), glass)
        flat(circle(x - 1, -23.6, r * .2), PAPER)


@part('headdress', 'Goggles')
def engine_goggles():
    goggles(('#7A4D3C', '#452C2F'), COPPER, '#9BE3D3')


@part('headdress', 'ChartGoggles')
def chart_goggles():
    with at(-9, -22, turn=24):
        cut(box(-3, -13, 6, 15, 2), ('#EADCBC', '#A98F72'), 1.2)
        line('M-3,-6H3', CORAL, 1.4)
    goggles(('#4B5C86', '#2C3A5C'), BRASS, '#F6C95E')


@part('headdress', 'PeakedCap')
def peaked_cap():
    cut('M-15,-18C-19,-30 -6,-36 3,-35.4C14,-35 20,-29 15.4,-19.6Z', ('#3B5080', '#22304F'), 2.6)
    cut('M-14.8,-18.4Q0,-25 15.4,-21.6L15.8,-17.8Q0,-21 -14.8,-13.8Z', ('#E0A83F', '#8F6030'), 1)
    cut('M1,-19.6C8,-21 18,-20 22.6,-15.6C22,-14 14,-17.4 4,-16.4Z', ('#2A3350', '#151B2E'), .8)
    cut(circle(8, -27, 2.9), ('#F4B740', '#A56B2E'), .8)


@part('headdress', 'DentedSaucepan')
def dented_saucepan():
    line('M-14,-23L-29,-27.4', WOOD[1], 4)
    line('M-14,-23.6L-29,-28', WOOD[0], 2.6)
    cut('M-14.6,-17L-13,-34C-12,-36.4 -4,-36.6 0,-35.4C3,-33 6,-33.6 8,-36C13,-36 14.4,-35 14.6,-33L16,-19.6Q0,-23 -14.6,-17Z', ('#9AA7C2', '#5A6787'), 2.6)
    line('M3,-30Q5,-27 9,-29', '#5A6787', 1.2)
    line('M-15.6,-16.4Q0,-23 16.8,-19.2', '#C5CFDF', 2.4)


@part('headdress', 'FireWatchHelmet')
def fire_watch_helmet():
    cut('M-13,-31C-12,-42 8,-46 14,-33C8,-38 -4,-38 -13,-31Z', ('#CF5742', '#84333A'), 1.6)
    cut('M-14,-17C-18,-30 -7,-37.4 2,-37.4C12,-37.4 18,-30 15.6,-20Z', ('#D39A3E', '#82502D'), 2.8)
    cut('M-22,-9C-19,-17 -6,-23 4,-22.8C12,-22.8 19,-21 22,-17.4C12,-19.4 0,-20 -8,-15.6C-12,-13 -17,-9 -22,-9Z', ('#E3B04D', '#8F5A2E'), 1.2)
    cut('M4.6,-34C8,-32.4 11,-32.4 13,-33.4C14,-28 12.6,-25 9.4,-23C6,-25 4.4,-28.6 4.6,-34Z', ('#CF5742', '#84333A'), 1)


def small_lantern(x, y, scale=1):
    """A lantern that stands at x,y."""
    with at(x, y, scale):
        line('M-1.6,-11C-1.6,-13.6 1.6,-13.6 1.6,-11', COPPER[0], .9)
        cut('M-3.6,-8.4C-2.6,-11.8 2.6,-11.8 3.6,-8.4Z', COPPER, .6)
        flat('M-3,-8.6H3L4,-4.6L3,-.4H-3L-4,-4.6Z', SPARK)
        flat('M0,-8C2.4,-5 2.8,-3.6 2.2,-2A2.3,2.3 0 0 1 -2.2,-2C-2.8,-4 -.8,-5.4 0,-8Z', FLAME)
        cut(box(-4, -.6, 8, 1.8, .6), COPPER, .4)


@part('headdress', 'StormLanternHat')
def storm_lantern_hat():
    small_lantern(1, -37.4)
    hat = '#3F7480', '#1F4552'
    cut('M-12.4,-21C-14,-33 -6,-38 1,-38C9,-38 15,-33 14.2,-22Z', hat, 2.6)
    line('M-11.8,-25C-4,-28.6 6,-28.8 14,-25.4', '#C48A3A', 2)
    cut('M-22,-14C-18,-21 -8,-25 2,-25C12,-25 19,-22.6 23.6,-18C24.6,-16.6 23.6,-15.6 22,-16C12,-19.6 -2,-20 -10,-16.2C-14,-14.2 -18,-12 -21,-12.2C-22.6,-12.4 -22.8,-13 -22,-14Z', hat, 1.2)


@part('headdress', 'CrownoftheTidewrack')
def crown_of_the_tidewrack():
    wood, kelp = ('#B98A5A', '#6B4638'), ('#4F9A7F', '#275A55')
    for path in 'M-12,-20L-16,-35L-7.4,-24Z', 'M-6,-22L-7,-40L1,-25Z', 'M1,-24L4.6,-43L8,-24Z', 'M8,-22L14,-38L14.6,-22Z': cut(path, wood, 1.2)
    cut('M-15,-17.4Q0,-28 16,-22.6L15.6,-17.8Q0,-22 -14.6,-12Z', wood, 1.2)
    cut('M-13,-16C-9,-21 -3,-20 0,-23C3,-21 -1,-18.4 -5,-17.6C-8,-17 -9,-14 -13,-16Z', kelp, .8)
    cut('M5,-18.6C3.6,-24 7,-27 9.6,-26.6C12.6,-27 14.6,-23 12.6,-18.4Q9,-17 5,-18.6Z', ('#F2C3A4', '#B9705F'), 1)
    line('M9,-18.4V-25M7,-18.8L6.6,-23.4M11,-18.6L11.8,-23.4', '#B9705F', .7)
    for x, y in (4.5, -42), (-7, -39): flat(circle(x, y, 1.9), '#9BE3D3')
