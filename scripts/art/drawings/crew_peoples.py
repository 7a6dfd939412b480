"""Those who are not human: machines, animals that signed on, the Zelvari who grow, and the Gray. Eyes and mouth are those of
everybody and lie where a human has them. The Zelvari and the Gray are coloured by the game, from the tones of skin."""
from drawings.crew import *
from drawings.crew_heads import FLAME, SPARK

TIN, OTTER, SHELL, TABBY = ('#A9B5CC', '#616E90'), ('#8A6148', '#523830'), ('#E0604A', '#93353A'), ('#E39A4E', '#9A5A3C')
CREAM, LEAF, PALE = '#F1DDBD', ('#C98A62', '#8A5444'), '#F6E3D2'


def limb(width, length):
    a, b = width / 2, width * .4
    return lambda tone: cut(f'M{-a},0A{a},{a} 0 0 1 {a},0L{b},{length}H{-b}Z', tone, 2)


def arms(name, material, width): pair('arm', name, material, limb(width, 28))
def legs(name, material, width): pair('leg', name, material, limb(width, 21))
def paws(name, material, r): pair('hand', name, material, lambda tone: cut(circle(0, 0, r), tone, 1.6))


def feet(name, material, long=1):
    pair('foot', name, material, lambda tone: cut(f'M-4,-2.6C-5,1 -4.6,3 -3.6,4.2H{8 * long}C{9.6 * long},1 {6 * long},-1.4 3.4,-2.4Z', tone, 1.4))


# ---------------------------------------------------------------------------------------------------- machines

def lit_window():
    """Whatever thinks in a machine, it keeps a lamp lit."""
    cut(box(1, -18.6, 15.4, 15.6, 4), COPPER, 1)
    flat(box(2.4, -17.2, 12.6, 12.8, 3), '#F8C861')
    flat(box(3.4, -16, 8.6, 9, 3), SPARK, .8)


@part('head', 'PotHead')
def pot_head():
    cut(box(-3, -3, 9, 5, 1), IRON, 1)
    line('M-14,-17H-18V-9H-14', COPPER[1], 2.4)
    line('M-14,-17.4H-18V-9.4H-14', COPPER[0], 1.4)
    cut('M-14,-2.6C-15,-19 -10,-24 1,-24C12,-24 17,-19 16.4,-2.6Z', TIN, 3)
    cut(box(-15.6, -4.6, 34, 4.4, 2), TIN, 1.2)
    cut('M-4,-24C-4,-29 6,-29 6,-24Z', COPPER, 1)
    lit_window()


@part('head', 'KettleHead')
def kettle_head():
    cut(box(-3, -3, 9, 5, 1), IRON, 1)
    line('M-8,-23C-9,-34 11,-34 10,-23', WOOD[1], 3)
    line('M-8,-23.4C-9,-34.4 11,-34.4 10,-23.4', WOOD[0], 1.8)
    cut('M14,-5C19,-6 18,-13 23,-14L24,-11.4C21,-10 22,-3 14,0Z', COPPER, 1)
    cut('M-14,0C-18,-14 -10,-23.6 1,-23.6C13,-23.6 19,-14 15.4,0Z', ('#C9743F', '#7A3F33'), 3.4)
    cut('M-7,-22.6C-6,-26.4 8,-26.4 9,-22.6Z', ('#C9743F', '#7A3F33'), 1)
    flat(circle(1, -27, 2), LAMP)
    lit_window()


@part('body', 'BoilerBody_body')
def boiler_body():
    cut('M-8,-25H9C16,-19 17,-4 11,4H-10C-16,-4 -15,-19 -8,-25Z', TIN, 3.4)
    for y in -18, -2: line(f'M-12.6,{y}Q0,{y + 3.6} 14,{y}', COPPER[0], 2.4)
    cut(circle(4, -9, 4.6), IRON, .8)
    flat(circle(4, -9, 3.2), FLAME)
    line('M1,-9.6H7M1,-7.4H7', IRON[1], 1)


def steel_arm(tone):
    pipe('M0,0V28', tone, 4.6)
    for y in 0, 13.6: cut(circle(0, y, 3.6), COPPER, 1)


def grabber(tone):
    cut('M-4.6,-3H4.6V1L5.4,6L2.4,6L1.4,2H-1.4L-2.4,6L-5.4,6L-4.6,1Z', tone, 1.2)


def steel_leg(tone):
    pipe('M0,0V21', tone, 5)
    for y in 0, 10.4: cut(circle(0, y, 3.8), TIN, 1)


pair('arm', 'BoilerBody', STEEL, steel_arm)
pair('hand', 'BoilerBody', COPPER, grabber)
pair('leg', 'TinLegs', STEEL, steel_leg)
feet('TinLegs', COPPER, 1.05)


# ---------------------------------------------------------------------------------------------------- animals

def furry_head(material):
    cut('M-13.4,-9C-15,-22 -6,-27.4 2,-27.4C12,-27.4 16,-21 16,-13C17.6,-4 10,1 1,1C-8,1 -13,-3 -13.4,-9Z', material, 2.2)


def muzzle(colour=CREAM, nose=DARK):
    flat('M3,-7C4,-11 10,-11.4 16.8,-10C19,-7 17,-1 11,-.4C6,0 2,-3 3,-7Z', colour)
    flat('M14,-11.4C16,-12.8 19,-12 19,-9.8C18.6,-8 15,-8.4 14,-11.4Z', nose)


@part('head', 'OtterHead')
def otter_head():
    cut(circle(-8.4, -23, 4), OTTER, 1.2)
    furry_head(OTTER)
    cut(circle(-2.6, -24.4, 3.8), OTTER, 1)
    flat(circle(-2.4, -24, 2), '#C08A68')
    muzzle()
    line('M8,-6L2,-7M8,-4.6L2.6,-3.4', OTTER[1], .7)


@part('head', 'CatHead')
def cat_head():
    cut('M-11,-20L-12.6,-33L-2,-26Z', TABBY, 1.4)
    furry_head(TABBY)
    cut('M0,-25.6L7,-35L10.6,-24Z', TABBY, 1.4)
    flat('M3.4,-26L7,-31.6L8.8,-25Z', '#F2B7A0')
    for path in 'M-12.6,-14Q-8,-14.6 -6,-13', 'M-12.4,-8Q-8,-8 -6,-6.6', 'M-2,-26.6Q0,-23 -.6,-20': line(path, TABBY[1], 2)
    muzzle(nose='#C9574A')
    line('M8,-6.4L1,-8M8,-4.6L1.6,-3.4', PAPER, .7)


@part('head', 'CrabHead')
def crab_head():
    for x, r in (6, 4.6), (13.4, 4.2):
        pipe(f'M{x - 1},-2L{x},-11', SHELL, 2.6)
        cut(circle(x - .2, -13, r), (PAPER, '#B5A596'), 1)
    cut('M-21,2C-21,-9 -9,-12.4 1,-12C12,-12 20,-8 20,2Q0,7 -21,2Z', SHELL, 2.6)
    for x, y in (-13, -5), (-7, -8.6), (-8, -3): flat(circle(x, y, 1.3), '#F2A07E')


@part('body', 'OtterBody_body')
def otter_body():
    coat(OTTER, .96, 4)
    flat('M2,-23C9,-20 12,-8 10.4,5Q5,6.6 0,6C-2,-4 -3,-16 2,-23Z', CREAM)


@part('body', 'OtterBody_body-tail', pivot=(-7, 1))
def otter_tail():
    cut('M-5,-3C-12,-3 -22,3 -29,10C-31,13 -27,14 -24,13C-16,11 -9,8 -5,6Z', OTTER, 1.8)


@part('body', 'CatBody_body')
def cat_body():
    coat(TABBY, .92, 4)
    flat('M3,-22C9,-19 11,-8 9.6,5Q5,6.4 1.6,6C0,-4 -1,-15 3,-22Z', CREAM)
    for y in -14, -7, 0: line(f'M-11,{y}Q-7,{y + 1.6} -5,{y + .6}', TABBY[1], 2)
    line('M-6,-23Q2,-18.6 9.4,-22.6', '#3F9E90', 3)
    cut(circle(5, -18.4, 3.2), ('#F4B740', '#A56B2E'), 1)
    line('M5,-17.4V-16', DARK, .9)


@part('body', 'CatBody_body-tail', pivot=(-7, 2))
def cat_tail():
    cut('M-4,5C-14,8 -22,4 -25,-5C-28,-13 -24,-19 -20.6,-17C-18,-15 -22,-11 -19,-5C-16,0 -10,-1 -5,-2Z', TABBY, 1.6)


@part('body', 'CrabBody_body')
def crab_body():
    cut('M-18,-20C-19,-12 -14,3 -6,5Q2,7 8,5C16,2 22,-12 21,-20Q2,-30 -18,-20Z', SHELL, 3.4)
    flat('M-2,-21C6,-23 16,-20 18,-17C17,-8 13,0 7,3Q2,4.6 -2,4C-6,-4 -6,-15 -2,-21Z', '#F2A07E')
    for y, x in (-14, 16), (-8, 14), (-2, 10): line(f'M-4,{y}Q5,{y + 2.4} {x},{y - .6}', SHELL[1], 1)


def pincer(tone):
    cut('M-4,-4C-8,0 -8,9 -2.4,12L-1,4L2.4,11.6C9,8 8,-1 4,-4Z', tone, 1.8)


def shell_leg(tone):
    pipe('M0,0V21', tone, 4.4)
    cut(circle(0, 10.4, 3), tone, 1)


PAWS, SOCKS = ('#6B4838', '#422D2B'), (CREAM, '#B99A82')
arms('OtterBody', OTTER, 7), paws('OtterBody', PAWS, 4.4), legs('OtterLegs', OTTER, 9), feet('OtterLegs', PAWS, 1.2)
arms('CatBody', TABBY, 7), paws('CatBody', SOCKS, 4.4), legs('CatLegs', TABBY, 9), feet('CatLegs', SOCKS)
arms('CrabBody', SHELL, 5), pair('hand', 'CrabBody', SHELL, pincer), pair('leg', 'CrabLegs', SHELL, shell_leg)
pair('foot', 'CrabLegs', SHELL, lambda tone: cut('M-2.6,-3H2.6L6,4.2H-1Z', tone, 1.2))


# ---------------------------------------------------------------------------------------------------- the Zelvari and the Gray

def leaf(x, y, long, turn, material=SKIN):
    with at(x, y, turn=turn):
        cut(f'M0,0C-5,{-long * .3} -4.4,{-long * .75} 0,{-long}C4.4,{-long * .75} 5,{-long * .3} 0,0Z', material, 1.4)
        line(f'M0,-2V{-long * .8}', LEAF[1], .9)


@part('head', 'ReedHead')
def reed_head():
    leaf(-9, -20, 22, -48, LEAF)
    leaf(2, -25, 20, 14, LEAF)
    cut('M-12,-9C-14,-22 -6,-28 1,-28C11,-28 15.6,-21 14.6,-12C17,-9 16,-6 13,-5C10,0 6,1.6 1,1C-7,1 -11.4,-3 -12,-9Z', SKIN, 2.2)
    leaf(-4, -25, 25, -18)
    line('M-9.6,-15Q-5,-13 -4.4,-7M-6,-19Q-2,-17 -1,-13', LEAF[1], 1)
    flat(circle(4, -7.5, 3.1, 2.1), '#E8604C', .35)


@part('head', 'MoonHead')
def moon_head():
    cut('M-14.6,-15C-15.6,-27 -6,-33 2,-33C13,-33 18.6,-26 17.4,-16C16.4,-6 10,1 4.6,1.4C-4,1.6 -13.6,-6 -14.6,-15Z', SKIN, 2.6)
    for x, r in (5.6, 4.4), (13, 3.6): flat(circle(x, -13, r, r * 1.3), PALE)
    for x, y, r in (-6, -25, 2.6), (-9.4, -18, 1.7), (1, -28, 1.5): flat(circle(x, y, r), SKIN[1], .5)


@part('body', 'ReedBody_body')
def reed_body():
    cut('M-8,5C-10,-8 -9,-20 -5,-24C-2,-26 5,-26 7,-23C10,-19 9,-5 8.4,5Q0,8 -8,5Z', SKIN, 2.4)
    for x, turn in (-8, -130), (-2, -165), (4, 170), (9, 135): leaf(x * .6 + 1, -23, 12, turn, LEAF)


@part('body', 'MoonBody_body')
def moon_body():
    cut('M-7.4,5C-9,-8 -8,-20 -4,-24C-1,-25.6 4,-25.6 6,-23C9,-19 8.6,-5 7.6,5Q0,7.6 -7.4,5Z', SKIN, 2.2)


def twigs(tone):
    cut('M-3.4,-3C-5,1 -4,5 -2,7L-1,3L.6,7.6L1.6,3L4,6C5,2 4.6,-1 3.4,-3Z', tone, 1.2)


arms('ReedBody', SKIN, 5.4), pair('hand', 'ReedBody', SKIN, twigs)
arms('MoonBody', SKIN, 5), paws('MoonBody', SKIN, 3.9), legs('MoonLegs', SKIN, 6.4), feet('MoonLegs', SKIN, .85)
