"""What lies behind whole screens: night clouds cut from card, the lamps between them, and places to come home to.

They are drawn at 1920 to 1080 and keep quiet in the middle, where the thing itself stands."""
import random

from kit import *
from hull import moonlight
from room import shadow

from world import camel, drawings

WIDTH, HEIGHT = 1920, 1080


def sky(draw):
    """Says that a function draws the sky of its name: `open_night` draws SkyOpenNight."""

    def svg():
        picture = Layer()
        begin(picture)
        with picture: draw()
        return document(0, 0, WIDTH, HEIGHT, picture.svg())

    drawings['Sky' + camel(draw)] = svg
    return draw


@sky
def open_night():
    """Where ships lie at home: a far beacon, and the edge of a world with its harbours."""
    stars(3)
    clouds()
    world(1420, 2290, 1390)
    beam(150, 226, ((1540, 70), (1540, 172)), ((-100, 256), (-100, 290)))
    with at(150, 226): lighthouse()
    halo(150, 226, 64, strength=.8)


@sky
def harbour():
    """The light that is lit for somebody who is not there yet."""
    stars(143)      # none of it where the title stands
    clouds()
    world(1240, 2440, 1560)
    x, y = 1440, 366
    beam(x, y, ((-60, 250), (-60, 610)), ((2000, 306), (2000, 404)))
    halo(x, y, 460, strength=.75)
    with at(x, y, 4.6): keepers_rock()
    halo(x, y, 110, strength=.9)
    with at(590, 470, .72): homecomer()


@sky
def kettle():
    """Around the house where newcomers arrive."""
    stars(21)
    clouds()
    world(1500, 2440, 1470)
    beam(1790, 132, ((-100, 96), (-100, 470)), ((2100, 112), (2100, 160)))
    with at(1790, 132, .8): lighthouse()
    halo(1790, 132, 60, strength=.8)


def stars(seed):
    flat(f'M0,0H{WIDTH}V{HEIGHT}H0Z', INK)
    dice = random.Random(seed)
    for _ in range(34): flat(circle(dice.uniform(20, 1900), dice.uniform(20, 900), dice.choice((1, 1.2, 1.5, 2.1))), PAPER, .8)


def clouds(far=('#0B111E', '#1C2742'), near=('#080C17', '#172038')):
    """Two sheets, cut away in the middle; each has a colour and one for its edge."""
    frame = f'M-20,-20H{WIDTH + 20}V{HEIGHT + 20}H-20Z'
    for hole, (colour, edge) in (
            ('M-40,330C40,330 70,262 150,268C190,196 330,214 400,168C470,96 640,132 740,100C820,44 1010,44 1090,92C1180,58 1320,70 1390,118'
             'C1500,92 1640,120 1690,190C1790,150 1880,160 1930,216L1960,220V1000H900C800,1010 700,1060 600,1010C500,1040 380,1010 350,950'
             'C250,970 150,930 120,860C60,870 0,840 -40,800Z', far),
            ('M-60,190C20,200 60,150 140,152C200,92 340,110 400,74C520,20 700,52 800,30C1000,-10 1300,4 1400,50C1560,30 1720,60 1760,120'
             'C1860,130 1920,190 1960,240V1040H760C660,1090 480,1084 420,1040C300,1060 180,1030 140,970C60,980 0,940 -60,930Z', near)):
        for width, opacity in ((44, .1), (30, .13), (18, .18), (8, .25)): line(hole, '#05080F', width, opacity)
        add(f'<path d="{frame}{placed(hole)}" fill="{colour}" fill-rule="evenodd" stroke="{edge}" stroke-width="1.2"/>')


def world(x, y, r):
    """The edge of a world below, and the lamps of its harbours."""
    for move, colour in ((0, '#3C5080'), (8, '#22304F'), (40, '#18223B'), (120, '#121A2E')): flat(circle(x + move, y + move * .9, r), colour)
    dice = random.Random(5)
    for _ in range(9):
        angle, depth = math.radians(dice.choice((-82, -80, -74)) + dice.uniform(-1.4, 1.4)), dice.uniform(40, 82)
        flat(circle(x + (r - depth) * math.cos(angle), y + (r - depth) * math.sin(angle), dice.uniform(1, 1.8)), '#FBC765', .9)


def beam(x, y, *sides):
    """Is gone before its sheet ends."""
    far = .94 * max(abs(above[0] - x) for above, _ in sides)
    fill = gradient(x, y, far, [(0, '#FFEFC4', .42), (.18, '#FBC765', .2), (.5, '#E08A3E', .09), (1, '#C9743A', 0)])
    for above, below in sides: flat(poly((x, y - 2), above, below, (x, y + 2)), fill)


def lighthouse():
    """Stands on a rock of its own, with the keeper's house."""
    lamp(*spot(0, 0), 'lamp', 1, 60 * size())
    for path, colour in (('M-46,44L-34,36H30L44,46L34,58L20,62L8,84L-4,70L-22,66L-38,56Z', '#1E2A48'), ('M-46,44L-34,36H4L-8,48L-4,70L-22,66L-38,56Z', '#2B3A60'),
                         ('M-46,44L-34,36H-12L-26,46L-30,60L-38,56Z', '#3D4F7C'), ('M12,36V25L19,19L26,25V36Z', '#33415F'), ('M10,26L19,17.4L28,26Z', '#22304F'),
                         (box(17, 27.4, 4, 5, .5), '#FBC765'), ('M-9,37L-5.4,5H5.4L9,37Z', '#3A4A70'), ('M-9,37L-5.4,5H-1.4L-3.4,37Z', '#6A7BA4'),
                         ('M-7.4,23.4L-6.4,14.4H6.4L7.4,23.4Z', '#7A3A40'), ('M-7.4,23.4L-6.4,14.4H-2L-2.6,23.4Z', '#B5514A'), (box(-8, 3, 16, 2.6, .6), '#22304F'),
                         (box(-4.4, -6.4, 8.8, 9.6, 1), '#FFEFC4'), ('M-6.4,-6L0,-13L6.4,-6Z', '#22304F')): flat(path, colour)


def keepers_rock():
    """The same from near: somebody lives here, and has put the kettle on."""
    lamp(*spot(0, 0), 'lamp', 1, 420)
    rock = 'M-46,44L-36,36.6L-12,35.4L14,36.2L32,35.6L45,45L36,57L22,61L15,74L8,84L1,76L-5,69L-22,66L-38,57Z'
    cut(rock, ('#2C3B62', '#161F38'), 2.2, .3)
    with inside(rock):
        for path, colour in (('M-50,44L-34,35L-14,35L-26,46L-31,60L-44,58Z', '#3A4B78'), ('M-26,46L-12,36H6L-8,48L-5,70L-31,60Z', '#314170'),
                             ('M22,61L30,48L46,44V70Z', '#1B2542'), ('M-5,70L2,56L14,52L15,74L8,86Z', '#212D50')): flat(path, colour)
        line('M-48,43.4L-36,37.2L-12,36L14,36.8L32,36.2L46,45', '#8C7A6A', .5, .8)
    for x, y, w in ((-33, 38.4, 9), (-24, 37.6, 6), (36, 39.6, 7)): flat(smooth((x - w / 2, y), (x - w / 4, y - 2.2), (x, y - 1.2), (x + w / 4, y - 2.6), (x + w / 2, y)), '#3B5B3E')
    # the keeper's house
    puffs = ((25, 11, 1.3), (26.4, 7.6, 1.8), (29.4, 4.6, 2.3), (33.6, 2.6, 2.5), (37.6, 2.2, 1.8))
    flat(''.join(circle(*puff) for puff in puffs), '#3A4768')
    cut(box(23.4, 13.4, 2.8, 8, .3), ('#7A3F3C', '#3F2430'), .5, .2)
    cut('M12,36.4V25L20,19L28,25V36.2Z', ('#5B5568', '#2B2C48'), 1.4, .25)
    cut('M10,26.4L20,17.4L30,26.4L28.4,27.6L20,20.4L11.6,27.6Z', ('#33436C', '#1A2440'), .7, .25)
    cut(box(14.4, 28.4, 4.2, 7.9, 1.6), ('#7E4A38', '#452834'), .5, .2)
    flat(box(21.2, 27.4, 4.4, 4.6, .5), '#FBC765')
    line('M23.4,27.4v4.6M21.2,29.6h4.4', '#6A4434', .4)
    # the tower
    tower = 'M-9.4,36.6L-5.4,5H5.4L9.4,36.6Z'
    cut(tower, ('#A79C94', '#4A4C6C'), 4.6, .3)
    with inside(tower):
        for top in (12, 26): cut(f'M-12,{top}H12V{top + 7}H-12Z', ('#C2553F', '#6A3040'), 4.6, .01)
        flat('M3.4,4H12V38H6.4Z', '#1C2440', .3)
    for x, y in ((-.6, 9), (.6, 22.6)):
        flat(box(x - 1, y - 1.4, 2, 3, 1), '#2A2238')
        flat(box(x - .7, y - 1, 1.4, 2.5, .7), '#FBC765')
    cut(box(-2.2, 30.4, 4.4, 6.4, 2.1), ('#5A3B38', '#33222E'), .5, .2)
    # the gallery and its lamp
    cut(box(-8.6, 3.2, 17.2, 2, .5), ('#3A4A74', '#1A2440'), .6, .2)
    line('M-8,-.4H8M-8,-.4V3.2M-5,-.4V3.2M5,-.4V3.2M8,-.4V3.2', '#55648E', .4)
    flat(box(-4.6, -6.4, 9.2, 9.7, 1), '#FFEFC4')
    line('M-1.6,-6.4V3.2M1.6,-6.4V3.2', '#C9873E', .35)
    cut('M-6.8,-6Q-5,-12.4 0,-13.4Q5,-12.4 6.8,-6Z', ('#33436C', '#1A2440'), .9, .25)
    line('M0,-13.4V-17', '#55648E', .5)
    flat('M0,-17L5,-15.8L0,-14.6Z', CORAL)
    # the jetty, with a lamp for small boats
    line('M-38,42V50M-50,42V47', '#3F2931', 1)
    cut(box(-54, 40, 20, 1.8, .4), OAK, .6, .2)
    line('M-51,40V31.4Q-51,29.6 -53,29.6', '#55648E', .5)
    flat(box(-54.2, 29.8, 2.4, 3, .7), '#FFE6B0')
    halo(-53, 31.4, 13, strength=.7)
    keeper(-43, 40)


def keeper(x, y):
    """Waits with a mug, and a cat that pretends not to."""
    with at(x, y, .8):
        cut('M-2.6,0L-2.2,-6Q0,-8 2.2,-6L2.6,0Z', ('#D9A441', '#8A5B36'), .7, .2)
        flat('M-2,0h1.6v1H-2.4ZM.5,0h1.6v1H.3Z', '#2A2238')
        cut(circle(0, -9.4, 2.9), ('#B9795A', '#6E4442'), .7, .2)
        flat(circle(-3, -9, .9, .7), '#B9795A')
        flat('M-3.2,-10.2Q-2.6,-13.6 .4,-13.4Q3.4,-13 3,-9.6Q1.6,-11 -3.2,-10.2Z', '#3F9E90')
        flat(circle(-1.5, -9.6, .36), '#2A1A24')
        line('M-1.6,-5L-4,-4.2', '#D9A441', 1.3)
        flat(box(-5.6, -5.4, 1.6, 1.8, .3), PAPER)
        flat('M5,0Q4.4,-3.4 6,-4.4L5.8,-6.4L7,-5.4H8L9,-6.4L8.8,-4Q9.6,-2 9,0Z', '#33314E')
        line('M9,-.4Q11.4,-.4 11,-3', '#33314E', .7)


def homecomer():
    """A small ship on its way in: an old oil lamp with a sail, its windows lit."""
    moonlight()
    lamp(*spot(232, -30), 'lamp', 1, 260)
    line('M96,-6V-132', '#0D1424', 5)
    cut('M100,-130Q176,-112 190,-24Q146,-30 100,-20Z', ('#8A4A3C', '#4A2A3C'), 3, 1)
    for x in (124, 150): line(f'M100,-128Q{x + 14},-84 {x},-25', '#4A2A3C', 1.6, .8)
    cut('M-8,0C-44,-22 -74,2 -64,30C-56,50 -28,46 -10,36V24C-26,34 -46,34 -50,22C-54,6 -26,0 -4,16Z', ('#2A3B62', '#182340'), 2.4, .8)
    hull = 'M-12,-2H170L178,10Q206,16 226,-14L240,-12C232,34 204,52 168,58C150,78 120,84 84,84C36,84 -4,64 -12,-2Z'
    cut(hull, ('#26355A', '#141D34'), 3, 1)
    with inside(hull): flat('M-20,50Q90,76 250,20V100H-20Z', '#3B2338')
    for x, y in ((16, 24), (50, 24), (84, 24), (118, 24), (150, 22), (66, 50), (100, 50)):
        cut(circle(x, y, 8.4), BRASS, 1, .5)
        flat(circle(x, y, 6.4), '#FBC765')
        flat(circle(x, y + 2.4, 3.6), '#C9743A')
    halo(234, -34, 120, strength=.9)
    glow('M226,-16C220,-28 228,-36 234,-52C238,-38 248,-30 240,-16Q234,-11 226,-16Z', '#EE7A22')
    glow('M230,-17C227,-25 232,-30 235,-40C238,-30 243,-24 237,-17Z', '#FFE6B0')


def room_stage():
    """The nose of a ship in the night, with room for a window in it: menus show a room there."""
    picture, below = Layer(), Layer()
    begin(picture)
    dice = random.Random(11)
    hull = 'M-40,88H520C624,88 664,140 664,230V433C664,523 624,575 520,575H-40Z'
    with picture:
        for _ in range(16): flat(circle(dice.uniform(690, 1070), dice.uniform(20, 580), dice.choice((1, 1.2, 1.5))), PAPER, .7)
        beam(952, 452, ((560, 350), (560, 452)))
        with at(952, 452, .9): lighthouse()
        halo(952, 452, 60, strength=.8)
        moonlight()
        cut(hull, (HULL, '#141D33'), 6, 2, .35)
        with inside(hull):
            flat('M-40,528H620V600H-40Z', '#3B2338')
            line('M-40,528H620', '#5B2C30', 1.6)
            line('M-40,112H590M-40,504H610', '#141D33', 1.4, .8)
            line('M396,88V112M130,504V528M420,504V528', '#141D33', 1.4, .8)
            flat(''.join(circle(632, y, 2) for y in range(236, 440, 24)), '#33415F')
    with below: shadow(picture.outlines[-1:], 3, 6, 22, .5)
    return document(0, 0, 1084, 620, below.svg() + picture.svg())


drawings['RoomStage'] = room_stage
