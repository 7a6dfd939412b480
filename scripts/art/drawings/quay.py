"""Where the first ships lie, seen from near. 25 units to a cell: the first cell of the ship begins at 0,0."""
from drawings.lobby import LIGHTS
from hull import moonlight
from picture import thing
from pub import *
from room import over

GROUND, PLANK = 176, 27


def wall(left, right):
    """Planks on a wall of stone: quiet, for there are buttons before it."""
    with sheet(.8, 8, 0, -2):
        moonlight()
        cut(f'M{left - 20},{GROUND + 9}H{right + 20}V740H{left - 20}Z', ('#222B45', '#141A2E'), 2, .7, .5)
    with lying():
        for i, y in enumerate(range(GROUND + 36, 730, 27)):
            line(f'M{left - 20},{y}H{right + 20}', '#161D33', 1.2)
            for x in range(left + i % 2 * 31 - 20, right + 20, 62): line(f'M{x},{y - 26}V{y}', '#161D33', 1.2)
    with sheet(.7, 5, 1, 3):
        cut(box(left - 20, GROUND, right - left + 40, 12, 2.5), ('#8A6048', '#3A2630'), 2.6, 1, .6)
        with lying():
            for x in range(left - 4, right + 20, PLANK): line(f'M{x},{GROUND + 1.6}v9', '#3A2630', 1.2, .8)


@thing(0, 20 - GROUND, 37 * PLANK, 620)
def quay_wall(self):
    """It goes on to both sides. One drawing as wide as all of it would be too large from near."""
    wall(0, 37 * PLANK)


@thing(500, 370, 1000, 620)
def quay(self):
    """What holds the ship lies before it."""
    wall(-500, 1000)
    with sheet(.7, 5, 1, 3): lamp(590, GROUND - 100, 'lamp', 1, 500)
    line(f'M62,150Q20,{GROUND - 8} 8,{GROUND - 14}M350,136Q404,{GROUND - 22} 442,{GROUND - 15}', '#A88A70', 2.4)
    for x in 6, 444:
        with sheet(.6, 4, 1.6, 2):
            cut(f'M{x - 6.7},{GROUND}v-13.4Q{x - 10.3},{GROUND - 20.6} {x},{GROUND - 21}T{x + 6.7},{GROUND - 13.4}v13.4Z', STEEL, 2, .8, .5)
    pipe(f'M626,{GROUND}V{GROUND - 242}Q626,{GROUND - 263} 606,{GROUND - 263}H596', ('#4A5A80', '#222C48'), 5.6)
    with sheet(0): hanging_lamp(596, GROUND - 234, scale=10.4, top=GROUND - 262)
    halo(596, GROUND - 232, 300, strength=.55)


def glow_of_the_harbour(self, light):
    """Behind the ship: each people has a harbour light of its own. It has no edge, so a twentieth of its size is enough."""
    near, far, dusk_ = (over(colour, INK) for colour in LIGHT[light][1:])
    with self.warmth: flat('M-25,-19H50V25H-25Z', gradient(13.1, 1, 21, [(0, mix(near, far, .8), .6), (.3, far, .34), (.7, dusk_, .26), (1, dusk_, 0)]))


for i, light in enumerate(LIGHTS, 1): thing(25, 19, 50, 25, name=f'QuayGlow{i}', light=light)(glow_of_the_harbour)
