"""The Nursery of the Zelvari: a young ship has taken root in your hull."""
from stage import *

LEAF, YOUNG, BARK = ('#6FA256', '#3A6044'), ('#A9C46A', '#5E8450'), ('#7A6A4A', '#45402F')


@stage
def nursery(lit):
    night_sky(21, '#0B1A2A', '#245050', 30)
    if lit: lamplight(147, 44, 130, 'moss', .95, '#143238')
    far_garden(lit)
    lamp(*((147, 44, 'moss', 1, 100) if lit else (84, 24, 'lamp', .7, 150)))
    clouds()
    with sheet(.4, .9, 3, .5):
        if lit: in_bloom()
        else: asleep()
    with sheet(0, -.6, 3, .5): own_hull(lit)
    with sheet(.3, .6, 1.6, .5): roots()
    with sheet(.3, .5, 1.6, .45):
        with at(112, 81.4, 1.05): somebody(GREEN, 'green', leaf_hair, 1, 'happy' if lit else 'open', 20, can)
        with at(184, 81, 1): somebody(GOLD, 'brown', cap, -1, 'happy' if lit else 'wide', 34 if lit else 0)
    if lit:
        for x, y in ((104, 30), (118, 54), (126, 20), (174, 22), (186, 44), (176, 62), (164, 70), (198, 30), (110, 70), (134, 66)):
            halo(x, y, 5, 'moss', .9)
            flat(circle(x, y, .5), '#FBFFE0')


def far_garden(lit):
    """Others sway on their stalks, asleep already."""
    with sheet(.3, .5, 2.4, .35):
        for x, y, s, lean in ((100, 40, .8, -5), (196, 34, .95, 6), (222, 52, 1.1, -4)):
            pipe(f'M{x - lean},100Q{x - lean * 2},{y + 30} {x},{y + 6}', ('#2E5A52', '#1A3A40'), 1.3 * s)
            with at(x, y, s):
                cut('M-11,0C-10,7 -5,10 1,10C8,10 12,5 13,-1C8,1 -5,1 -11,0Z', ('#38685A', '#1E4446'), 1.4, .24)
                cut('M1,0C-2,-8 0,-15 6,-19C10,-12 8,-5 2,0Z', ('#2F5E54', '#1B3F44'), 1, .2)
                for a in -5, 1, 7: flat(circle(a, 4.4, 1), '#C9DE8C' if lit else '#1A3A40')


def clouds():
    """Warm ones. One could walk on them, if one were a seed."""
    for y, tone, edge, shift in ((84, '#1D4448', '#356A66', 0), (92, '#17363E', '#2A5556', -17)):
        with sheet(0, -.4, 3, .35):
            path = f'M{shift - 30},{y}' + 'q5,-9 15,-6q9,-8 19,1q10,-4 14,5' * 7 + 'V112H-40Z'
            solid(path)
            flat(path, tone)
            line(path, edge, .3, .7)


def asleep():
    """Still a bud, and it has kicked the blanket off."""
    pipe('M147,82C139,72 154,66 147,56', LEAF, 2.6)
    with at(147, 42):
        for turn, tone in ((-21, .16), (21, .1)):
            with at(0, 14, turn=turn): cut('M0,2C-9,-6 -9,-22 0,-36C9,-22 9,-6 0,2Z', (mix(LEAF[0], INK, tone), LEAF[1]), 2, .3)
        cut('M0,16C-13,10 -13,-12 0,-27C13,-12 13,10 0,16Z', YOUNG, 3, .36)
        line('M0,-25C-4,-12 -4,2 0,14', YOUNG[1], .5)
        for x in -5.4, 4.4: line(f'M{x - 2.2},0q2.2,2 4.4,0', '#3A5A3E', .7)


def in_bloom():
    """Awake. It has portholes, a sail and an opinion."""
    pipe('M147,82C139,74 154,70 148,62', LEAF, 2.8)
    with at(147, 48):
        for turn, size in ((-64, .8), (62, .8)):
            with at(0, 13, size, turn): cut('M0,2C-8,-6 -8,-20 0,-32C8,-20 8,-6 0,2Z', LEAF, 2, .3)
        pipe('M1,0V-36', BARK, 1.2)
        cut('M2,-1C14,-6 21,-18 19,-34C8,-33 1,-26 2,-1Z', ('#E7EFB4', '#8FB068'), 2.4, .34)
        line('M3,-3Q10,-16 18,-32M5,-8Q11,-10 16,-17M5.4,-15Q9,-17 12,-24', '#8FB068', .4)
        cut('M0,-4C-9,-8 -14,-16 -12,-27C-4,-26 1,-20 0,-4Z', ('#C9DE8C', '#6FA256'), 1.8, .3)
        line('M-1,-6Q-7,-14 -11,-25', '#6FA256', .4)
        hull = 'M-23,-1C-21,10 -11,16 2,16C15,16 24,9 27,-5C17,0 -9,1 -23,-1Z'
        cut(hull, YOUNG, 2.6, .4)
        with inside(hull):
            flat('M-24,8Q2,16 28,4V20H-24Z', YOUNG[1], .6)
            line('M-22,3Q2,6 27,-1', YOUNG[1], .4)
        for x, y in (-10, 6.8), (1, 8), (12, 6.4):
            cut(circle(x, y, 3), BARK, .5, .24)
            flat(circle(x, y, 2.1), '#FFF3CF')
        halo(2, 7, 20, 'moss', .6)
        flat('M1,-36L8,-34.4L1,-32.6Z', CORAL)


def own_hull(lit):
    """Yours. It has carried a lot, but never a child."""
    hull = 'M86,104C88,88 98,82 116,81H232L246,78V112H84Z'
    cut(hull, ('#2A3B62', '#172138'), 2.4, .4)
    with inside(hull):
        flat('M80,97Q160,101 250,96V116H80Z', '#3B2338')
        line('M92,88H246M104,81V112M130,81V112M166,81V112M196,81V112M224,81V112', '#172138', .34, .9)
    for x in 117, 181, 211:
        cut(circle(x, 92, 3.6), BRASS, .6, .26)
        flat(circle(x, 92, 2.6), '#FBC765' if lit else '#24325A')
    line('M100,81V76.6H232M116,81V76.6M132,81V76.6M166,81V76.6M200,81V76.6M216,81V76.6M232,81V76.6', '#55648E', .4)


def roots():
    """Through one porthole in, out by the next, and around the kettle."""
    for path, width in (
            ('M147,79C143,84 139,84 137,91S141,101 136,106', 1.9),
            ('M148,79C150,86 156,85 157,93S152,101 158,108', 1.8),
            ('M146,80C138,82 130,83 126,88S117,90 117.4,93', 1.3),
            ('M149,80C158,82 166,84 172,88S180,89 181,92.6', 1.3),
            ('M147,80C147,88 146,94 148,104', 1.4)): pipe(path, BARK, width)
    with at(126, 96.6, .9):
        cut('M-2.6,0C-3.4,-3.6 3.4,-3.6 2.6,0Z', COPPER, .5, .2)
        line('M2.6,-1.2L4.6,-2.6M-2,-2.6Q0,-5.6 2,-2.6', COPPER[1], .5)


def leaf_hair():
    for turn in -34, 0, 30:
        with at(-.4, -12.8, turn=turn): cut('M0,1C-1.6,-1 -1.4,-4 0,-6C1.4,-4 1.6,-1 0,1Z', LEAF, .4, .16)


def can():
    cut(box(-1.4, -2, 3.4, 3.2, .4), TEAL, .4, .16)
    line('M2,.2L4.4,-1.8M-1.4,-1.4Q-3,-.6 -1.4,.8', TEAL[0], .5)
