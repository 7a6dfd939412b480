"""What hands hold, and who comes along. An arm that hangs down holds a gun towards the floor; sticks stand out forwards."""
from drawings.crew import *
from drawings.crew_heads import FLAME, SPARK, small_lantern

GOLD = '#E0A83F', '#8F6030'


STICK = -105        # stands out forwards, and a little up


@part('weapon', 'SoupLadle', turn=STICK)
def soup_ladle():
    pipe('M0,-5V19', STEEL, 2.2)
    cut('M-6.4,18H6.4C6.4,27 -6.4,27 -6.4,18Z', ('#A9B5CC', '#616E90'), 1.4)
    flat(circle(0, 18, 6.4, 1.8), '#D98A3D')


@part('weapon', 'BoatHook', turn=STICK)
def boat_hook():
    pipe('M0,-22V32', OAK, 2.6)
    cut('M-2,30H2L2.4,36L0,44L-2,37.4C-5,38 -9,37 -9,32C-9,30 -6.6,30 -6.4,32C-6,34 -4,34 -2,33Z', ('#8793B0', '#4E5A7C'), 1)
    line('M-1.4,26H1.4M-1.4,23.6H1.4', CORAL, 1.4)


@part('weapon', 'FlarePistol')
def flare_pistol():
    cut('M-2,-2L-9,-4L-8,1.4L0,4Z', OAK, 1)
    cut('M-2.4,-4H5V12H-1.4Z', GOLD, 1.2)
    cut(box(-3, 11, 9.6, 6, 1.4), ('#EC6A50', '#A8443C'), 1.2)
    flat(box(-1.6, 16, 6.8, 1.6, .6), SPARK)


@part('weapon', 'RivetGun')
def rivet_gun():
    cut('M-2,-2L-9.4,-3L-8.6,3L0,4Z', RUST, 1)
    cut(box(-2, -6, 8.4, 17, 2), STEEL, 1.4)
    cut(circle(7.4, 2, 4.4), COPPER, 1)
    flat(circle(7.4, 2, 1.4), SPARK)
    pipe('M2,11V19', STEEL, 3.6)
    cut(box(-.6, 18, 5.2, 2.6, .8), GOLD, .6)


@part('weapon', 'IcePick', turn=STICK)
def ice_pick():
    pipe('M0,-6V22', OAK, 2.8)
    cut('M-11,14C-6,17 -3,17.4 3,17L4,22.4L-3,22.4C-8,21.6 -10,18.6 -11,14Z', ('#BFE6EA', '#5E9CB0'), 1.2)
    line('M-1.4,-4H1.4M-1.4,-1.6H1.4', CORAL, 1.4)


@part('weapon', 'SparkFork', turn=STICK)
def spark_fork():
    pipe('M0,-14V22', COPPER, 2.6)
    line('M-5,36V28Q-5,23 0,23Q5,23 5,28V36M0,23V36', '#616E90', 2.4)
    line('M-5,36V28Q-5,23 0,23Q5,23 5,28V36M0,23V36', '#C5CFDF', 1.3)
    line('M-7,40L-4,38L-3,42L1,38L3,42L6,39', '#9BE3D3', 1.4)


def stock():
    """Behind the hand, to the shoulder."""
    cut('M-2,-4L3,-4L3.4,-18L-5.4,-20L-5,-10Z', OAK, 1.2)
    cut('M-2,0L-7,-1L-6.4,4L-1,6Z', OAK, .8)


@part('weapon', 'BilgeSprayer')
def bilge_sprayer():
    stock()
    cut(box(-3, -5, 7.6, 13, 2), ('#3F8C86', '#24585F'), 1.2)
    cut(circle(8, 1.6, 6), ('#6C9647', '#3B5B3E'), 1.6)
    flat(circle(6.6, -.4, 1.6), '#D5DC7C')
    pipe('M1,8V21', COPPER, 3)
    cut('M-1,20H3L6,27H-4Z', GOLD, 1)
    flat(circle(1, 30, 1.6, 2.2), '#8DBB5A')


@part('weapon', 'HarpoonRifle')
def harpoon_rifle():
    stock()
    cut(box(-2, -6, 6, 20, 1.4), STEEL, 1.2)
    line('M-7,11Q1,16 9,11', COPPER[0], 2.2)
    pipe('M1,6V29', ('#C5CFDF', '#717E9E'), 1.8)
    cut('M1,36L4.6,27L1,29L-2.6,27Z', ('#EC6A50', '#A8443C'), .8)
    line('M4,0C9,2 9,7 4,9', STRAW[0], 1.3)


@part('weapon', 'Lamplighter')
def lamplighter():
    pipe('M0,-28V32', OAK, 2.8)
    for y in -20, 20, 23: line(f'M-1.7,{y}H1.7', COPPER[0], 1.6)
    cut('M-4.6,34H4.6L3,28H-3Z', COPPER, 1)
    with at(0, 36, turn=180):
        flat('M0,-14C6,-7 7,-1 6,2A6,6 0 0 1 -6,2C-7,-3 -2,-5 0,-14Z', '#F08A34')
        flat('M0,-8C4,-3 4.4,0 3.6,2.2A3.7,3.7 0 0 1 -3.6,2.2C-4,-1 -1,-3 0,-8Z', '#FFD780')


# ---------------------------------------------------------------------------------------------------- what flies along

def rotor(y, wide=9):
    line(f'M0,{y}v3', '#616E90', 1.4)
    flat(circle(0, y, wide, 1.4), FOG, .8)


@part('drone', 'HummingLantern')
def humming_lantern():
    for side in -1, 1: cut(f'M{side * 3},-4C{side * 8},-12 {side * 15},-10 {side * 14},-6C{side * 13},-2 {side * 7},-1 {side * 3},-4Z', ('#B6B0F0', '#6F68B4'), .8)
    small_lantern(0, 7, 1.5)
    for x in -2, 2: flat(circle(x, 1.4, .9, 1.3), DARK)


@part('drone', 'SpannerFinch')
def spanner_finch():
    cut('M-7,0L-17,-3L-15,1L-17,4.6L-7,4Z', COPPER, .8)
    cut('M-9,2C-8,-7 0,-9 5,-7C10,-7 11,-2 9,1C7,7 -6,9 -9,2Z', GOLD, 1.8)
    cut('M-6,-1C-3,-9 -8,-14 -13,-14C-12,-8 -10,-4 -6,-1Z', TEAL, 1)
    cut(poly((9.4, -5), (14, -2.4), (9.4, -1)), ('#EC6A50', '#A8443C'), .5)
    flat(circle(6, -3.6, 1.2), DARK)
    line('M13,-6V7', '#C5CFDF', 1.8)
    for y in -7.6, 8.6: line(f'M11,{y - 1 if y > 0 else y - 1}L13,{y}L15,{y - 1}', '#C5CFDF', 1.8)


@part('drone', 'RangeFinder')
def range_finder():
    rotor(-11)
    cut(box(-8, -8, 12, 13, 4), ('#5B6F9C', '#35446A'), 1.6)
    cut('M3,-6L12,-8V5L3,3Z', GOLD, 1)
    flat(circle(12, -1.5, 1.8, 6.4), '#9BE3D3')
    flat(circle(-2, -2.6, 2.8), PAPER)
    flat(circle(-1.2, -2.6, 1.4), DARK)
    line('M-4,5V9M0,5V9', FOG, 1.2)


@part('drone', 'LittleMoon')
def little_moon():
    for r, opacity in (15, .1), (11.6, .16): flat(circle(0, 0, r), '#FFF3CC', opacity)
    cut(circle(0, 0, 8.4), ('#F6EBC8', '#B9A0A8'), 3)
    for x, y, r in (-3.6, -3, 1.8), (-1.6, 4, 1.3), (-5, 2.6, .9): flat(circle(x, y, r), '#D8C4AE')
    line('M1,-1.4Q2,-.4 3,-1.4M5,-1.4Q5.8,-.6 6.6,-1.4M2.4,2Q4,3.2 5.6,2', DARK, .9)


# ---------------------------------------------------------------------------------------------------- what walks along

@part('pet', 'ShipMouse')
def ship_mouse():
    grey = '#A6A2B8', '#635F7E'
    line('M-8,-2C-14,-1 -13,-8 -17,-7', '#D9A3A0', 1.3)
    cut('M-9,0C-10,-9 -2,-12 3,-9C8,-8 10,-4 11,-1.4C9,0 6,0 4,0Z', grey, 1.8)
    cut(circle(1.6, -10.6, 3.6), grey, 1)
    flat(circle(1.8, -10.4, 2), '#E9B7AE')
    flat(circle(6, -5.6, 1), DARK)
    flat(circle(11, -1.8, 1.1), '#E8604C')
    cut('M2.6,-9.6C3,-14 8,-14 8.6,-9.4Z', ('#3B5080', '#22304F'), .6)


@part('pet', 'BilgeDuck')
def bilge_duck():
    line('M-2,-2V0H2M3,-2V0H7', '#E08A34', 1.6)
    cut('M-14,-12C-10,-9 -4,-12 2,-11C4,-12 2,-15 2.4,-18C3,-24 12,-24 12.4,-17.6C12.6,-13 11,-10 10.4,-7C8,0 -9,0 -14,-12Z', ('#F4EBDA', '#B5A596'), 2.4)
    cut('M-9,-8C-4,-10 2,-8 4,-7C1,-2 -6,-2 -9,-8Z', ('#DCCBAF', '#9C8677'), 1)
    cut('M11.6,-19C15,-19 18,-17 18,-15.6C16,-14.4 13,-14.4 11.6,-15.4Z', ('#F0A03C', '#A8622E'), .7)
    flat(circle(9, -18.6, 1.1), DARK)
    line('M3,-12.6Q7,-10.6 11,-12.4', '#3F9E90', 1.8)


@part('pet', 'CoalCat')
def coal_cat():
    coal = '#3A3450', '#1B1830'
    line('M-8,-3C-15,-4 -16,-12 -12,-16', coal[0], 2.6)
    cut('M-10,0C-11,-10 -4,-13 2,-12C6,-12 8,-6 8,0Z', coal, 2)
    cut('M-1,-10L-1.6,-21L3.4,-17.6H7L12,-21L11.6,-12C11,-7 1,-6 -1,-10Z', coal, 1.6)
    for x in 4, 9: flat(circle(x, -13, 1.3, 1.6), FLAME)
    for x, y in (-5, -6), (-1, -3), (-6, -2.4), (3, -4.6): flat(circle(x, y, .9), '#EC6A50')


@part('pet', 'AnchorSnail')
def anchor_snail():
    with at(44, 0):     # on the boot
        cut('M-9,0C-9,-4 -2,-5 4,-4C8,-4 8,-10 10,-11C13,-11 14,-7 13,-4C12,-1 9,0 6,0Z', ('#D8B48C', '#8E6A5A'), 1.2)
        line('M11,-11L10,-15M13,-10.4L14.6,-14', '#D8B48C', 1)
        for x, y in (10, -15.4), (14.8, -14.4): flat(circle(x, y, 1.2), DARK)
        cut(circle(-1, -8, 7), ('#5B6F9C', '#35446A'), 1.8)
        line('M-1,-12.4V-4.4M-3.4,-10H1.4M-5,-7.4Q-4.6,-4.2 -1,-4.2Q2.6,-4.2 3,-7.4', '#C5CFDF', 1.3)


@part('pet', 'GlassHeron')
def glass_heron():
    glass = '#A6E6DC', '#4F9CA8'
    line('M0,0V-16M0,0H3.4M0,-9L5,-12L2,-15', '#E0A83F', 1.3)
    cut('M-15,-13C-9,-20 -3,-25 4,-23C8,-22 7,-15 2,-14C-4,-12 -10,-13 -15,-13Z', glass, 1.8)
    line('M4,-21C11,-24 0,-32 5,-37', glass[1], 3.4)
    line('M3.6,-21.4C10.6,-24.4 -.4,-32.4 4.6,-37.4', glass[0], 2.4)
    cut('M2,-37C2,-41 8,-41 9.4,-38.4L19,-36.6L9,-35.6C6,-34 2,-34 2,-37Z', glass, .8)
    line('M3,-39.6L-3,-41', glass[0], 1.3)
    flat(circle(6.6, -38, .8), DARK)
    line('M-8,-16Q-2,-20 2,-20', PAPER, 1, .8)
