"""The Copper Kettle from outside, and the book at its door: the first things that a newcomer sees. 0,0 is the sill of the house."""
from drawings.lobby import SHIPS, guest_lamp
from figure import somebody
from hull import moonlight
from picture import inserted, picture, thing
from pub import *

TERN = 'Tern Face', 'Tern Beard', 'Tern Cap', 'Tern Coat', 'Tern Trousers', 'Tern Boots'


@thing(180, 124, 170, 62)
def lobby_house(self):
    """Piers on both sides, a ship at each, and the rock that holds them."""
    for i, ((ship, dress), x, y, k) in enumerate(zip(SHIPS, (-107, -150, 70, 74), (-16.6, -63, -42.6, 12), (.127, .127, .13, .11)), 1):
        with self.move(f'ship{i}', x + 27, y + 12), at(x, y, k): dress(ship)
    with self.move('house', 0, 0):
        for x0, x1, y in (-44, -150, -34.6), (45, 140, -14.6), (-53, -115, 9.6), (44, 132, 35): arm(x0, x1, y)
        rock()
        with at(0, 0, 1.42): copper_house()
        puffs = (67, -69, 3.6), (70, -75, 5), (76, -81, 6.4), (84, -86, 7.6), (94, -89, 7.4), (103, -90, 5.6), (111, -89, 3.4)
        flat(''.join(circle(*puff) for puff in puffs), '#46567E')
        flat(''.join(circle(x + .7, y + 1, r * .9) for x, y, r in puffs), '#2A3756')
        for i in range(6): glow(poly((i - 9, 0), (9 - i, 0), (26 - i * 2, 3.6), (i * 2 - 26, 3.6)), '#FBC765', .14)
        for x, left, wave, looks in (26, True, 150, TERN), (-24, False, 0, ('Cat Head', 'Cat Body', 'Cat Legs')):
            flat(circle(x, .7, 3.6, .8), '#070A14', .4)
            with at(x, .6, .72, flip=left): somebody(*looks, wave=wave)


def arm(x0, x1, y):
    """A pier: planks, posts that end in nothing, and a lamp for late comers."""
    left, right = min(x0, x1), max(x0, x1)
    with sheet(.7, 1.7, 0, .8):
        moonlight()
        for x in range(int(left) + 5, int(right) - 2, 15): cut(box(x, y + 1, 1.5, 7.4 + x * 7 % 37 / 6, .3), ('#4A3540', '#1E1726'), .4, .16)
        cut(box(left, y, right - left, 2, .5), ('#7A5544', '#3A2630'), .5, .24)
    end = x1 + (2.4 if x1 < x0 else -2.4)
    line(f'M{end},{y}v-10', '#3A4A70', .7)
    with sheet(0): hanging_lamp(end, y - 11, scale=1.1, top=y - 11.6)
    halo(end, y - 10.6, 16, strength=.6)


def rock():
    with sheet(.8, 3.4, 0, 2):
        moonlight()
        path = 'M-70,2.6L-53,-1H51.6L70,3.2L63.4,14L41.6,19.6L28.4,37L11.6,47L-1.6,32L-23.4,23.2L-55,17Z'
        cut(path, ('#33436E', '#151E38'), 1.4, .4)
        with inside(path), lying():
            for shape, tone in (('M-70,2.6L-53,-1H-20L-33.4,12L-55,17Z', '#41548A'), ('M-33.4,12L-20,-1H13.4L3.4,17L-1.6,32L-23.4,23.2Z', '#394A7A'),
                                ('M28.4,37L23.4,17L46.6,-1H70V17Z', '#22304F'), ('M3.4,17H23.4L28.4,37L11.6,47L-1.6,32Z', '#2A3960')): flat(shape, tone)
            flat(path, gradient(0, -.6, 70, [(0, '#F4A95A', .5), (.4, '#8A5A4A', .2), (1, '#1B1630', 0)], .3))


def copper_house():
    """The pub is a kettle. In it stands a kettle, and the one who serves there is a kettle too. 60 wide."""
    with sheet(.7, 3):
        moonlight()
        line('M-15,-52C-18,-78 18,-78 15,-52', '#2C1D28', 3.2)
        line('M-15,-52.6C-18,-78.6 18,-78.6 15,-52.6', '#6A4440', 1.9)
        cut('M23,-26C35,-26 33,-42 43,-46L46.6,-42C39,-38 41,-18 23,-16Z', COPPER_SKIN, 1.4, .4)
    with sheet(.7, 3):
        lamp(-4, -2, 'lamp', .8, 60)
        body = 'M-29,0C-38,-34 -19,-54 0,-54C19,-54 38,-34 29,0Z'
        cut(body, ('#8E4C34', '#3A2230'), 3.4, .4)
        with inside(body), lying():
            for y in -38, -25, -12:
                line(f'M-40,{y - 3}Q0,{y + 3} 40,{y - 3}', '#4E2A30', .5, .8)
                line(f'M-40,{y - 2.4}Q0,{y + 3.6} 40,{y - 2.4}', '#C9804E', .2, .6)
            flat(body, gradient(*spot(0, 2), 46 * size(), [(0, '#F4A95A', .75), (.3, '#C9743A', .45), (.7, '#56324A', .12), (1, '#1B1630', .45)]))
            flat(smooth((-23, -16), (-25, -32), (-14, -46), (-17, -38), (-20, -28)), '#F0B57C', .32)
        for x, y, lit in ((-6.7, -40.5, 1), (0, -40.4, 1), (6.7, -40.5, 1), (-16.8, -29.1, 1), (0, -28, 1), (16.8, -29.1, 0),
                          (-22.5, -17.4, 0), (-13.5, -16, 1), (13.5, -16, 1), (22.5, -17.4, 1)):
            cut(circle(x, y, 2.1), BRASS, .4, .25)
            flat(circle(x, y, 1.6), '#FFDF96' if lit else '#3A2A3C')
        for x, turn in (-9, -46), (9, 30):
            with at(x, -29.6): gauge(4, turn)
        cut('M-7.4,0V-9Q-7.4,-15 0,-15T7.4,-9V0Z', ('#4E2A30', '#241624'), .6, .3)
        flat('M-6,0V-9Q-6,-13.6 0,-13.6T6,-9V0Z', gradient(*spot(0, -4), 12 * size(), [(0, '#FFF6DC', 1), (.5, '#FBC765', 1), (1, '#E08A3A', 1)]))
    with sheet(.6, 2):
        moonlight()
        cut('M-14,-54.6C-11,-62 11,-62 14,-54.6Z', ('#9A5438', '#45263A'), 1.2, .4)
        cut(circle(0, -62, 2.6), GOLD, .7, .4)
    flat(box(-13, -54.9, 26, .9, .4), '#FFE3A0')            # the lid never closes quite
    halo(0, -54, 16, strength=.6)
    for i in range(-3, 4):
        with at(i * 4.6, -71 + i * i * .72, .7): guest_lamp(True)
    halo(0, -4, 40, strength=.6)


@thing(13, 24, 14, 42)
def lobby_buoy(self):
    """Who comes from nowhere comes in this. One stands on it at 0,0."""
    with at(-8.7, 1.2, .174): inserted('ShipRescueBuoy', lambda group, svg: '' if group == 'interior' else svg)
    with at(5, 1.4, .86): somebody('Short Crop', 'Calm Eyes', 'Easy Smile', 'Honey', 'Wool Cap', 'Oilskin', 'Canvas Trousers', 'Deck Boots', wave=122)


# ---------------------------------------------------------------------------------------------------- the book

LEFT, RIGHT = 'M24,14Q73,3 120,18L121,132Q70,120 18,132Z', 'M120,18Q170,3 220,12L226,128Q172,119 121,132Z'


def page(path, tone, fold):
    flat(path, tone)
    flat(path, gradient(fold, 76, 34, [(0, '#6A4A44', .5), (.3, '#8A6A54', .16), (1, '#8A6A54', 0)], 9))


@picture(240, 160, lit_from=(-20, -50), dark=.8)
def lobby_book():
    """Everybody has signed who ever left with a ship. The right page is free, from 132,20 to 216,118."""
    cut('M12,136L226,128L240,160H0Z', OAK, 1.6, .5)
    cut('M20,14Q70,2 120,16Q172,2 224,12L230,134Q174,124 122,138Q70,126 14,138Z', ('#7A3F3C', '#3F2430'), 1.6, .5)
    page(LEFT, '#E8DBC2', 120.6)
    page(RIGHT, '#F4EBDA', 120.6)
    for i in range(3):
        with at(0, i * 1.4): line(f'M{18 - i * .8},132Q70,120 121,132Q172,119 {226 + i * .8},128', '#B8A88E', .4)
    for i in range(4):
        y = 36 + i * 22
        line(f'M31.4,{y + 2}Q70,{y - 2} 111.6,{y + 2.6}', '#B8A88E', .27)
    with at(43, 100, .54):                                   # who came with the ship
        flat(smooth((-5, 3), (-4, -1), (0, -3), (4, -1), (5, 3), (0, 5)), '#5A3B40')
        for x, y in (-6, -4), (-2, -7.6), (2.6, -7.6), (6.4, -4): flat(circle(x, y, 1.8, 2.4), '#5A3B40')
