"""Weapons that stand on a closed hull: a mount, and barrels that turn on it. Barrels point to the right; 0,0 is where they turn."""
from hull import *
from props import *


def outside(left, top, right, bottom):
    """They fade with the closed side of the ship."""

    def remember(draw):
        def layers(hull):
            moonlight()
            with hull.exterior: draw()

        drawings[camel(draw)] = lambda: Hull(layers).svg(left, top, right - left, bottom - top)
        return draw

    return remember


@outside(-18, -24, 18, 18)
def weapon_mount():
    """A gun port with its lid up."""
    line('M-9,-11V-17M9,-11V-17', STRAW[0], .8)
    cut('M-12,-14L-13.4,-19H13.4L12,-14Z', OAK, 1.4, .5)
    cut(box(-12.6, -11.4, 25.2, 24, 2), OAK, 1.4, .5)
    flat(box(-10.8, -9.6, 21.6, 20.4, 1), '#12182B')
    cut(circle(0, 1, 8.4), BRASS, 1.6, .5)
    cut(circle(0, 1, 5.8), IRON, 1.4, .5)


@outside(-12, -14, 30, 14)
def barrel_lamp():
    """Speaks in light."""
    cut(box(-8, -5, 12, 10, 2), NAVY, 1.6, .5)
    cut(poly((3, -5), (17, -8.6), (17, 8.6), (3, 5)), STEEL, 2, .5)
    cut(box(16, -9.4, 2.6, 18.8, 1), BRASS, .9, .4)
    flat('M18.6,-7.6Q22.6,0 18.6,7.6Z', '#FFF1C9')


@outside(-12, -12, 32, 12)
def barrel_gun():
    """Two tubes that hammer in turn."""
    for y in (-3.4, 3.4):
        cut(box(2, y - 1.7, 22, 3.4, .6), GUN, 1, .45)
        cut(box(22, y - 2.2, 3, 4.4, .6), COPPER, .7, .35)
    cut(box(-8, -6.6, 13, 13.2, 2.4), COPPER, 2, .5)
    rivets((-5.6, -4.4), (2.4, -4.4), (-5.6, 4.4), (2.4, 4.4))


@outside(-14, -16, 32, 16)
def barrel_horn():
    """What is too loud for a room."""
    cut('M-6,-2.4H6Q16,-3 24,-11.6V11.6Q16,3 6,2.4H-6Z', BRASS, 2.2, .55)
    flat('M23,-11Q27,0 23,11Q25,0 23,-11Z', '#4A2F36')
    cut(circle(-3, 0, 5), COPPER, 1.4, .45)


@outside(-12, -14, 32, 14)
def barrel_spout():
    """It drips even when nobody is at it."""
    cut(circle(-1, 0, 7.4), COPPER, 2, .5)
    with at(-1, 0): gauge(3.2)
    cut('M5,-4H14Q18,-3.6 22,-6.4L24,-3.6Q20,1.6 14,4H5Z', COPPER, 1.6, .5)
    cut(box(21.4, -8.2, 3.2, 6.4, .8), BRASS, .7, .35)


@outside(-14, -18, 32, 18)
def barrel_sling():
    """Two arms and a band; what it throws comes from inside."""
    for side in (-1, 1): cut(f'M-2,{side * 2}Q8,{side * 13} 18,{side * 13.4}L18.6,{side * 10}Q10,{side * 9} 3,{side * .6}Z', OAK, 1.2, .45)
    line('M18,-12L3,0L18,12', STRAW[0], .9)
    cut(circle(0, 0, 4.4), IRON, 1.2, .45)


@outside(-12, -14, 32, 14)
def barrel_ore():
    """A keg with a crystal for a lens."""
    with at(16, 0, 1, 90): crystal(9, 14, (GLASS, '#2F8A88'))
    cut('M-8,-6Q4,-10.4 16,-7V7Q4,10.4 -8,6Z', OAK, 2, .5)
    for x in (-4, 11): line(f'M{x},-8Q{x + 1.4},0 {x},8', IRON[0], 1.6)


@outside(-12, -16, 32, 16)
def barrel_twin():
    """One lamp for each eye."""
    cut(box(-8, -8, 9, 16, 2), NAVY, 1.6, .5)
    for y in (-6.4, 6.4):
        cut(poly((0, y - 3), (15, y - 5.4), (15, y + 5.4), (0, y + 3)), STEEL, 1.4, .5)
        cut(box(14, y - 5.8, 2.2, 11.6, .8), BRASS, .7, .4)
        flat(f'M16.2,{y - 4.6}Q19.6,{y} 16.2,{y + 4.6}Z', '#FFF1C9')


@outside(-14, -14, 32, 14)
def barrel_pot():
    """As wide as its voice."""
    cut('M-9,-6.6Q-12,0 -9,6.6L18,9.4V-9.4Z', GUN, 2.4, .55)
    cut(box(17, -10.8, 4.4, 21.6, 1.6), COPPER, 1.2, .5)
    flat(circle(21.6, 0, 1.8, 7.6), INK)
    line('M-1,-7.4V7.4M7,-8.2V8.2', COPPER[0], 1.4)


@outside(-12, -12, 34, 12)
def barrel_harpoon():
    """The fish looks out of its tube."""
    cut('M16,-3.4Q27,-4 31,0Q27,4 16,3.4Z', RED, 1.2, .5)
    flat(circle(25.4, -1.2, .9), PAPER)
    cut(box(-8, -5.4, 26, 10.8, 2), NAVY, 2, .5)
    for x in (-3, 12): cut(box(x, -6.2, 2.6, 12.4, .6), BRASS, .6, .4)


@outside(-14, -16, 32, 16)
def barrel_bell():
    """Rings, and the air freezes."""
    cut('M-4,-3.4Q6,-4.4 11,-9.6L20,-12.4V12.4L11,9.6Q6,4.4 -4,3.4Z', ('#8CCFC4', '#3F7A86'), 2.2, .55)
    for y, length in ((-9, 4), (-3, 7), (4, 5), (10, 3)): flat(poly((20, y - 1.6), (20 + length, y), (20, y + 1.6)), '#D4F4EC')
    cut(circle(-4, 0, 5), BRASS, 1.4, .45)


@outside(-12, -14, 32, 14)
def barrel_comb():
    """Its teeth never quite touch."""
    cut(box(-8, -6, 12, 12, 2), LILAC, 1.8, .5)
    for y in (-7, 0, 7):
        pipe(f'M2,{y * .7}L19,{y}', COPPER, 1.8)
        cut(circle(20.4, y, 2.5), BRASS, .7, .4)
    line('M20.4,-4.6l1.8,1.2l-2.6,1M20.4,2.4l1.8,1.2l-2.6,1', '#E6DCFF', .8)


@outside(-12, -14, 32, 14)
def barrel_hose():
    """A nozzle on a long green neck."""
    line('M-6,4Q2,-10 9,-2T22,0', GREEN[1], 6.4)
    line('M-6,3.4Q2,-10.6 9,-2.6T22,-.6', GREEN[0], 4.4)
    cut(circle(-5, 3, 5.6), NAVY, 1.6, .5)
    cut(poly((18, -4), (28, -2.2), (28, 2.2), (18, 4)), BRASS, 1, .45)
