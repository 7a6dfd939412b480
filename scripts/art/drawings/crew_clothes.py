"""What is worn below the neck. Each trade has its colours: cream and yellow on deck, blue and green with leather in the engine room, white and green for
those who heal, teal on the bridge, plum for fighters, lamps for the keepers."""
from drawings.crew import *
from drawings.crew_heads import FLAME, SPARK

TAR, KNIT, PITCH = ('#3A4260', '#1F2640'), ('#5F7FA8', '#37517A'), ('#54413F', '#2F2630')
MINT, CHART, WINE, HIDE = ('#A9D3BE', '#5E8F88'), ('#3F9E90', '#24585F'), ('#7E3F52', '#4A2639'), ('#9A6240', '#5C382F')
FLEET, KEEPER, REED, ROBE = ('#3B5080', '#22304F'), ('#5D5590', '#352F5C'), ('#7FA551', '#466B3F'), ('#B65A78', '#6E3556')
VEST, PELT = ('#5877B0', '#34497A'), ('#B56D42', '#6C4031')
GOLD, IRONPLATE, WAX = ('#E0A83F', '#8F6030'), ('#8793B0', '#4E5A7C'), ('#D9913A', '#8A5430')


def buttons(x, *heights, colour=GOLD[0], r=1.15):
    for y in heights: flat(circle(x, y, r), colour)


def belt(y, material=HIDE, buckle=GOLD[0]):
    line(f'M-15,{y}Q0,{y + 3} 16,{y}', material[1], 3.2)
    line(f'M-15,{y - .4}Q0,{y + 2.6} 16,{y - .4}', material[0], 2.4)
    if buckle: flat(box(5, y - .8, 3.6, 3.4, .7), buckle)


def cuff(colour, height=4.6):
    return lambda: flat(box(-5, 26.4 - height, 10, height, 0), colour)


def patch(x, y, colour, turn=8):
    """Sewn on in a hurry."""
    with at(x, y, turn=turn):
        flat(box(-2.9, -2.7, 5.8, 5.4, .6), colour)
        line(box(-2.2, -2, 4.4, 4, .3), PAPER, .5, .7, dash='.2 .22')


def long_coat(material, hem=15, wide=1):
    """Its hem swings around the knees."""
    a = 12 * wide
    outline = (f'M{-a - .6},{hem}C{-a - 2.4},-2 {-a},-21 -6,-24.5C-2,-26.5 5,-26.5 8,-23.5C{a},-19 {a + 2},-4 {a + 2.6},{hem}'
               f'Q{a / 2},{hem + 3.4} 1,{hem + 2}Q{-a / 2},{hem + 3} {-a - .6},{hem}Z')
    cut(outline, material, 3.6)
    return outline


def lapels(material):
    cut('M-6,-24.6C-1,-28 6,-28 9,-23.6L5.6,-15L2.6,-20L-2.6,-17.6Z', material, 1)


# ---------------------------------------------------------------------------------------------------- on deck

@part('clothes', 'DeckJumper_clothes')
def deck_jumper():
    with inside(coat(LINEN, .98, 3)):
        for y in -15, -8.4, -1.8: line(f'M-12.4,{y}Q0,{y + 3.4} 13,{y}', KNIT[0], 2.7)
    cut('M-6.6,-24.4C-2,-28 6,-28 9.4,-23.6C5,-20.6 -3,-20.6 -6.6,-24.4Z', KNIT, 1)


def hoops():
    for y in 3, 9.6, 16.2: line(f'M-5,{y}H5', KNIT[0], 2.6)
    flat(box(-5, 23, 10, 4, 0), KNIT[0])


sleeves('DeckJumper', LINEN, trim=hoops)


@part('clothes', 'PatchedJumper_clothes')
def patched_jumper():
    coat(('#7C9A5B', '#455F3F'), 1.02, 3)
    patch(5.4, -12, '#D9913A', -8)
    patch(-4.4, -4.4, '#B65A78', 12)
    patch(7, 0, '#5F7FA8', 5)
    cut('M-7,-24.4C-2,-29 6,-29 9.6,-23.6C5,-20 -3,-20 -7,-24.4Z', ('#93B06C', '#55724A'), 1)


sleeves('PatchedJumper', ('#7C9A5B', '#455F3F'), trim=lambda: patch(0, 14, '#CF5742', -6))


@part('clothes', 'OilskinCoat_clothes')
def oilskin_coat():
    long_coat(WAX, 11, 1.04)
    line('M4,-22C7,-10 7.4,0 7.4,13', WAX[1], 1.3)
    for y in -15, -8, -1: line(f'M3.6,{y}H9.6', WAX[1], 1.5)
    cut('M-11,-21C-9,-29 7,-30 11,-22.6C5,-17.6 -4,-16.6 -11,-21Z', ('#B9752F', '#724329'), 1.6)


sleeves('OilskinCoat', WAX, width=8.6, trim=cuff(WAX[1], 2))


# ---------------------------------------------------------------------------------------------------- in the engine room

@part('clothes', 'BoilerVest_clothes')
def boiler_vest():
    coat(LINEN, 1, 3)
    cut('M-12,4C-13.4,-8 -12,-20 -7,-23.4L0,-12L5.6,-23.6C11,-19 13,-5 12,4Q0,7.4 -12,4Z', VEST, 3)
    line('M.4,-11.6C2,-6 2.4,0 2,5.8', VEST[1], 1.2)
    buttons(5, -9, -3.4, 2)
    cut('M-6.4,-24.4C-2,-28.6 6,-28 9,-23.8C5,-20 -2,-20 -6.4,-24.4Z', ('#E2B34B', '#94632F'), 1)


sleeves('BoilerVest', LINEN, cuff=14, trim=lambda: flat(box(-5, 10.6, 10, 4, 0), LINEN[1]))


@part('clothes', 'ToolHarness_clothes')
def tool_harness():
    with inside(coat(('#5C8A72', '#31534D'), 1, 3)):
        line('M-6,-23C0,-14 6,-8 14,-3M8,-23C5,-16 -2,-8 -13,-3', HIDE[1], 3)
        line('M-6,-23.4C0,-14.4 6,-8.4 14,-3.4M8,-23.4C5,-16.4 -2,-8.4 -13,-3.4', HIDE[0], 2.2)
        flat(circle(2.2, -12.4, 2), GOLD[0])
        belt(-1.6)
    cut(box(-7, -1, 7, 7, 1.2), HIDE, 1)
    line('M-5,-1V-6.4M-2.2,-1V-5', IRONPLATE[0], 1.5)
    flat(box(-6.6, -8, 3.2, 2, .6), CORAL)


sleeves('ToolHarness', ('#5C8A72', '#31534D'), cuff=17, trim=lambda: flat(box(-5, 13.6, 10, 4, 0), '#7FA98D'))


@part('clothes', 'BoilerPlateVest_clothes')
def boiler_plate_vest():
    coat(PITCH, 1, 3)
    cut('M-12.6,-3C-14,-12 -11,-21 -7,-24L-1,-21H4L8,-24C12.6,-19 14.6,-9 13,-2.6Q0,1 -12.6,-3Z', COPPER, 3)
    cut('M-12.4,-3.4Q0,.6 13,-3V4Q0,7.4 -12.4,4Z', IRONPLATE, 1.4)
    for x, y in (-8, -18), (8.6, -17.6), (-10, -6), (10.6, -6), (-9, 2), (9.6, 2), (.6, 3.4): flat(circle(x, y, 1), SPARK, .8)
    cut(circle(2, -11, 4.4), IRONPLATE, 1)
    line('M2,-11L4.4,-13', CORAL, 1.2)


sleeves('BoilerPlateVest', PITCH, trim=lambda: (flat('M-6,-6H6V4Q0,8 -6,4Z', COPPER[0]), flat(circle(0, 2.6, .9), SPARK), flat(box(-5, 21, 10, 6, 0), COPPER[1])))


# ---------------------------------------------------------------------------------------------------- those who heal

@part('clothes', 'WardCoat_clothes')
def ward_coat():
    long_coat(('#EFE6D6', '#A9A4A4'), 9)
    line('M3.4,-20C5.4,-10 5.8,0 5.6,11', '#A9A4A4', 1.1)
    lapels(MINT)
    cut(box(-5, -3.4, 7, 6.4, 1), ('#DDEBE0', '#8FB3A8'), .8)
    line('M-3,-3.4V-7', CORAL, 1.3)
    with at(9, -12): flat('M0,-3C3.4,-2.4 3,2 0,3.4C-3,2 -3.4,-2.4 0,-3Z', '#3F9E90')


sleeves('WardCoat', ('#EFE6D6', '#A9A4A4'), trim=cuff(MINT[0], 3.6))


@part('clothes', 'WardApron_clothes')
def ward_apron():
    coat(MINT, 1, 4)
    cut('M-3,-20H9C14,-10 14.6,0 12.6,9Q3,12.6 -7,10C-8,-2 -6,-12 -3,-20Z', ('#F4EBDA', '#B5A596'), 2)
    line('M-3,-20L-5,-24M9,-20L7,-24', '#B5A596', 1.4)
    for x, y in (-4, -6), (3, -6), (-5, 2), (2.4, 2.6), (8.6, 2): cut(box(x, y, 5, 5.2, .8), ('#E3D6C0', '#A8968A'), .6)
    for x, y, colour in (5.4, -6, CORAL), (-2.6, 2, GLASS), (-2, -6, LAMP): line(f'M{x},{y}v-2.8', colour, 1.3)
    flat(circle(10.6, 1.6, 1.9), '#C98A4A')


sleeves('WardApron', MINT, cuff=15, trim=lambda: flat(box(-5, 11.4, 10, 4, 0), PAPER))


# ---------------------------------------------------------------------------------------------------- on the bridge

@part('clothes', 'ChartCoat_clothes')
def chart_coat():
    with inside(coat(CHART, .98, 7)): belt(-3)
    lapels(('#F0E2C6', '#B09A7E'))
    line('M4,-15C5,-10 5,-6 5,-3M5,1L5.4,8.6', CHART[1], 1.1)
    with at(-7, -9, turn=-14):
        cut(box(-1.8, -8, 3.8, 12, 1.2), ('#EADCBC', '#A98F72'), .8)
        line('M-1.8,-4H2', CORAL, 1)


sleeves('ChartCoat', CHART, trim=cuff('#F0E2C6', 2.6))


@part('clothes', 'BrassButtons_clothes')
def brass_buttons():
    coat(FLEET, 1, 4)
    cut('M-4,-22L8,-22L11,5Q4,7 -2,6.4Z', ('#4C649A', '#2C3E68'), 1.6)
    for x in 0, 7.4: buttons(x, -17, -11, -5, 1, r=1.3)
    lapels(('#F4EBDA', '#A9A0A4'))


sleeves('BrassButtons', FLEET, trim=lambda: (flat(box(-5, 20, 10, 1.4, 0), GOLD[0]), flat(box(-5, 22.8, 10, 1.4, 0), GOLD[0])))


@part('clothes', 'CaptainCoat_clothes')
def captain_coat():
    with inside(long_coat(('#34456F', '#1D2846'), 12, 1.04)):
        captain_lining()
    cut('M-7,-24.4C-3,-30 8,-30 10.4,-23.4C6,-19.6 -3,-19.6 -7,-24.4Z', ('#F4EBDA', '#B5A596'), 1.2)


def captain_lining():
    cut('M2,-23H8C12,-14 13.6,0 14,12.6L7.4,14.6C7,2 5,-12 2,-23Z', ('#CF5742', '#84333A'), 1)
    for y in -15, -8, -1, 6: line(f'M-1,{y}L5,{y + .6}', GOLD[0], 1.6)
    belt(-4, buckle=SPARK)


sleeves('CaptainCoat', ('#34456F', '#1D2846'), width=8.2,
        trim=lambda: (flat('M-6,-6H6V1Q0,4 -6,1Z', GOLD[0]), flat(box(-5, 20, 10, 7, 0), '#CF5742'), flat(box(-5, 19.4, 10, 1.4, 0), GOLD[0])))


@part('clothes', 'HarbourMasterCoat_clothes')
def harbour_master_coat():
    with inside(long_coat(('#2E6670', '#183C4A'), 14, 1.06)): line('M-15,11Q0,15.4 17,11', GOLD[0], 1.4)
    line('M4,-18C7,-8 7.6,2 7.6,15', GOLD[0], 1.3)
    buttons(4, -11, -4, 3, r=1.4)
    cut('M-13,-11C-12,-21 -9,-26 -5,-26C0,-28 6,-28 9,-25C13,-21 14,-16 14.6,-11Q1,-5.6 -13,-11Z', ('#3F8590', '#235260'), 2.4)
    line('M-11.6,-12.2Q1,-7.2 13.2,-12.2', GOLD[0], 1.2)
    line('M0,-24Q3,-16 7,-16', PAPER, .8)
    flat(box(5.6, -17, 4.6, 2.6, 1), '#C5CFDF')


sleeves('HarbourMasterCoat', ('#2E6670', '#183C4A'), width=8.4, trim=cuff(GOLD[0], 3))


# ---------------------------------------------------------------------------------------------------- fighters

@part('clothes', 'BoardingJacket_clothes')
def boarding_jacket():
    with inside(coat(WINE, 1.04, 1)):
        line('M3,-22C5,-14 5.6,-6 5.4,3', WINE[1], 1.4)
        line('M-10,-24C-2,-12 6,-6 16,-2', HIDE[1], 3.6)
        line('M-10,-24.4C-2,-12.4 6,-6.4 16,-2.4', HIDE[0], 2.8)
    for x, y in (-4.6, -17.4), (-.8, -13.2), (3.4, -9.6), (8, -6.6): flat(circle(x, y, 1.2), GOLD[0])
    cut('M-7,-24.4C-2,-29 6,-29 9.6,-23.6C5,-20 -3,-20 -7,-24.4Z', ('#D8C3A2', '#927962'), 1)


sleeves('BoardingJacket', WINE, width=8, trim=lambda: (flat(box(-5, 12, 10, 5, 1), HIDE[0]), flat(box(-5, 23, 10, 4, 0), HIDE[1])))


@part('clothes', 'PatchedLeather_clothes')
def patched_leather():
    with inside(coat(PELT, 1.06, 3)): belt(0, TAR)
    line('M2,-22C5,-14 6,-4 5.6,5.4', PELT[1], 1.4)
    patch(9, -13, '#7E3F52', 6)
    patch(-5, -8, '#C48A5A', -10)
    cut('M-9,-22.6C-7,-29 8,-30 11,-22.6C6,-18.6 -3,-18.4 -9,-22.6Z', ('#E6D3B3', '#9D8468'), 1.6)


sleeves('PatchedLeather', PELT, width=8, trim=lambda: (flat(circle(0, 14, 3), '#C48A5A'), cuff('#E6D3B3', 3)()))


# ---------------------------------------------------------------------------------------------------- other peoples, and keepers

@part('clothes', 'ReedMantle_clothes')
def reed_mantle():
    for x in -8.4, -4, .4, 4.8, 9: cut(leaf(x, 3), REED, 1.2)
    with inside(coat(REED, 1.02, 3)):
        for y, shift, light in (-4, 2.6, .1), (-10, 0, .2), (-16, 2.6, .3), (-22, 0, .4):
            for x in range(-15, 17, 5):
                flat(leaf(x + shift, y), REED[1])
                flat(leaf(x + shift - .6, y - .9), mix(REED[0], '#DDF0A0', light))
    cut('M-8,-23.6C-3,-28.6 7,-28.6 10,-23C5,-18.6 -4,-18.6 -8,-23.6Z', ('#E2C27A', '#94703F'), 1.2)


def leaf(x, y):
    return f'M{x - 3},{y - 7}C{x - 3.6},{y + 1} {x - 2},{y + 4} {x},{y + 6.4}C{x + 2},{y + 4} {x + 3.6},{y + 1} {x + 3},{y - 7}Z'


sleeves('ReedMantle', REED, width=7, cuff=13, trim=lambda: line('M0,-3V12M-2,2L0,5L2,2M-2,7L0,10L2,7', REED[1], .9))


@part('clothes', 'GrayRobe_clothes')
def gray_robe():
    with inside(long_coat(ROBE, 13, .96)):
        line('M2,-21C4,-8 4.4,4 3.6,15', ROBE[1], 1.2)
        line('M-14,-4.6Q1,1 15,-4.6', '#E3A9B4', 2)
    flat(circle(4, -16, 2.9), '#F0E2C6')
    flat(circle(5.3, -16.8, 2.4), ROBE[0])
    cut('M-8,-23.6C-4,-28.6 6,-29 9.4,-23C5,-19.4 -4,-19.4 -8,-23.6Z', ('#D27A8E', '#8A4862'), 1)


sleeves('GrayRobe', ROBE, width=8.6, trim=cuff('#E3A9B4', 2.4))


def bulb(x, y, turn=0, scale=1):
    """One of the small lamps on a coat."""
    with at(x, y, scale, turn):
        line('M0,-4.6V-3', COPPER[0], .7)
        flat('M-2,-3H2L2.4,-1.8H-2.4Z', COPPER[0])
        flat('M-1.9,-1.8H1.9L2.3,.6L1.5,2.6H-1.5L-2.3,.6Z', SPARK)
        flat('M0,-1.2C1.2,.2 1.1,1.2 .8,1.8A1,1 0 0 1 -.8,1.8C-1,.8 -.4,.2 0,-1.2Z', FLAME)
        flat(box(-2, 2.4, 4, .9, .3), COPPER[1])


@part('clothes', 'LanternCloak_clothes')
def lantern_cloak():
    with inside(long_coat(KEEPER, 10, 1.02)): line('M-15,7.2Q0,11.4 17,7.2', GOLD[0], 1.1)
    line('M4,-20C6.4,-8 6.8,0 6.6,12', KEEPER[1], 1.2)
    bulb(9.4, -8, scale=1.4)
    scarf()


@part('clothes', 'LanternCloak_clothes-ribbon', pivot=(-6, -22))
def cloak_scarf_ends():
    cut('M-7,-24L-5,-20L-14.5,-8.5L-16.5,-12L-19.6,-12.5Z', ('#C9574A', '#8E3A3A'), 1.2)


sleeves('LanternCloak', KEEPER, width=8, trim=cuff(GOLD[0], 1.6))


@part('clothes', 'CoatofSmallLamps_clothes')
def coat_of_small_lamps():
    with inside(long_coat(('#3F3968', '#241F42'), 17, 1.04)): line('M-15,13.6Q0,18 17,13.6', GOLD[0], 1.2)
    line('M5,-22C7,-8 7.6,4 7.6,18.6', '#241F42', 1)
    for lamp_at in (-8, -11, 4), (2.6, -9, 0), (9.6, -12, -4), (-7.4, 0, 3), (9.8, -1, -5), (1.4, 3.6, 0), (-9.6, 9.6, 5), (11, 9.6, -4), (3.4, 12, 0), (-3.6, 10, 2): bulb(*lamp_at)
    scarf()


@part('clothes', 'CoatofSmallLamps_clothes-ribbon', pivot=(-6, -22))
def lamp_coat_scarf_ends():
    cut('M-7,-24L-5,-20L-14.5,-8.5L-16.5,-12L-19.6,-12.5Z', ('#C9574A', '#8E3A3A'), 1.2)


sleeves('CoatofSmallLamps', ('#3F3968', '#241F42'), width=8.2, trim=lambda: (bulb(0, 12), cuff(GOLD[0], 1.6)()))


# ---------------------------------------------------------------------------------------------------- trousers

def knee(colour):
    return lambda: flat(box(-3, 8, 7, 6, 1.4), colour)


def stripe(colour):
    return lambda: line('M2.6,-4L2.2,21', colour, 1.2)


trousers('BoilerTrousers', TAR, width=9.6, trim=knee('#586386'))
trousers('PressedTrousers', ('#42527E', '#232F50'), width=8.4, trim=stripe('#6B7CA8'))
trousers('BoardingTrousers', ('#5A4A50', '#32293A'), width=9.6, trim=lambda: (flat(box(-5, 6, 10, 2, 0), HIDE[0]), flat(box(-5, 15, 10, 6, 0), HIDE[1])))
trousers('KeeperTrousers', ('#4A4170', '#29244A'), trim=lambda: flat(box(-5, 17, 10, 1.6, 0), GOLD[0]))
trousers('RopeBeltBreeches', ('#A98A5E', '#665040'), width=10, length=14, trim=lambda: (line('M-5,-2.4L5,-1', PAPER, 1.5), flat(box(-5, 12, 10, 3, 0), '#665040')))
trousers('EngineRoomOveralls', ('#B5643F', '#6C3A34'), width=9.8, trim=lambda: (knee('#E0A83F')(), line('M-3.4,1V6', IRONPLATE[0], 1.4)))
trousers('EmberBoots', PITCH, trim=lambda: (flat('M-6,9Q0,12 6,9V22H-6Z', '#CF5742'), flat('M-6,15Q0,18 6,15V22H-6Z', FLAME), flat(box(-5, 9.4, 10, 1.4, 0), '#84333A')))
trousers('LongPierStriders', ('#3F8590', '#1E4A58'), width=8, trim=lambda: [line(f'M-4,{y}L4,{y + 1.4}', PAPER, 1.3) for y in (5, 10, 15)])


def skirt(name, material, hem, fringe):
    """Wide enough that both halves close in front of each other."""
    pair('clothes_pants', name, material, lambda tone: cut(f'M-6,-2H6L7.4,{hem}{fringe}L-7.4,{hem}Z', tone, 2.4), .45)


skirt('ReedSkirt', REED, 10, 'L5.4,15L3.6,10.6L1.8,16L0,10.6L-1.8,15.6L-3.6,10.6L-5.6,15')
skirt('LongHem', ('#8E4A68', '#55304C'), 18.6, 'Q0,20.6 0,20')


# ---------------------------------------------------------------------------------------------------- shoes

shoes('QuietShoes', ('#6E6A8C', '#3C3A58'), high=3.4, trim=lambda: line('M1,-3.4L4,-1.4', PAPER, .9))
shoes('PolishedBoots', ('#3A3450', '#1B1930'), high=9, trim=lambda: (line('M-4.4,-8L3.8,-8.6', GOLD[0], 1.4), line('M5.4,-1.6Q7.4,-1.2 8,.2', PAPER, .9)))
