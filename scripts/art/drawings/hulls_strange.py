"""The hulls of others: pirates, a fleet at its table, and the buoy that waits for a captain."""
from hull import *
from props import *
from drawings.hulls import NIGHT_BLUE, chimney, engine, mast, patch, porthole, railing, sides, washing_line
from drawings.hulls_grown import eye, lantern, roof


def black_flag(x, y):
    """A pirate has something else on it than a skull: a fork."""
    line(f'M{x},{y + 10}V{y - 56}', '#0D1424', 2.4)
    cut(f'M{x + 1},{y - 55}q12,-5 22,0t22,-2l-4,9l5,8q-10,7 -22,4t-23,3Z', ('#241C2C', '#120F1A'), 1.2, .5)
    line(f'M{x + 20},{y - 41}v-9M{x + 16},{y - 52}v5q4,4 8,0v-5', PAPER, 1.2, .8)
    cut(circle(x, y - 57, 1.8), BRASS, .4, .3)


# ---------------------------------------------------------------------------------------------------- Tin Whistle

WHISTLE = 'M-16,44Q-16,40 -12,38L42,-4Q48,-9 56,-9H276Q284,-9 290,-6L334,16H362Q372,16 380,22L424,48Q432,56 426,66L396,78H360L318,106Q312,111 304,111H-8Q-18,111 -18,102Z'
WHISTLE_WATER = 'M-200,96H296Q330,90 366,66L520,40'


@hull(left=80, top=80, right=110, bottom=36)
def tin_whistle(ship):
    """Two decks of trouble and one tune."""
    with ship.move('engine', -22, 74): engine(-22, 74)
    with ship.move('flag', 96, -6): black_flag(96, -6)
    with ship.back:
        moonlight()
        chimney(180, -8)
        cut('M60,106H250L244,122H68Z', ('#36213A', '#1E1526'), 1.6, .5)
    sides(ship, WHISTLE, WHISTLE_WATER, '#4A2A2C', (196, 48), (64, 76), '#44505F',
          ('M336,20V60', 'M380,24L372,74'))
    with ship.front:
        for x in range(70, 280, 34): cut(circle(x, -8, 5, 2.2), ('#151B28', '#0D1118'), .6, .3)
        cut('M344,17L366,17L360,34H350Z', ('#151B28', '#0D1118'), .6, .3)
        patch(398, 60, 22, 14, 24)
        patch(300, 12, 12, 16, -6)
        lantern(420, 52, 446, 34)
    wash(WHISTLE, (446, 48, 110, 1), (-40, 74, 70, .9))


# ---------------------------------------------------------------------------------------------------- Rust Gull

GULL = ('M-14,46L38,20L64,-7Q68,-10 74,-10H306Q312,-10 316,-7L356,18L404,40Q424,30 444,36Q462,42 466,58L502,76L464,86Q452,104 416,112L360,136'
        'L292,158Q288,160 282,160H72Q66,160 62,157L36,134L-14,112Q-26,104 -26,80Q-26,54 -14,46Z')
GULL_WATER = 'M-200,122H0L66,146H284L360,126L460,96L560,90'


@hull(left=100, top=96, right=80, bottom=40)
def rust_gull(ship):
    """Held together by paint and bad intentions."""
    with ship.move('engine', -30, 86): engine(-30, 86)
    with ship.move('flag', 250, -8): black_flag(250, -8)
    with ship.back:
        moonlight()
        for x, y, turn, k, material in ((112, 0, -62, 1, RUST), (90, 4, -78, .86, NIGHT_BLUE), (66, 10, -94, .7, RUST)): wing(x, y, turn, k, material)
        for turn in (8, 30): wing(-16, 104, 180 - turn, .5, NIGHT_BLUE)
    sides(ship, GULL, GULL_WATER, '#5A2E2C', (214, 72), (110, 124), '#4A3E57',
          ('M404,42Q412,70 402,110',))
    with ship.front:
        eye(438, 56, 6)
        line('M430,48L448,51', INK, 1.6)
        cut('M462,60L503,76L464,86Q470,73 462,60Z', ('#B5762E', '#6E4226'), 1.4, .5)
        line('M466,75L496,76', INK, .7)
        patch(310, 136, 20, 14, -12)
        patch(33, 38, 16, 12, 14, NAVY)
        railing(318, 352, 16)
    wash(GULL, (-50, 86, 80, .9), (250, -20, 60, .5))


def wing(x, y, turn, k, material):
    with at(x, y, k, turn):
        cut('M0,-13C30,-24 70,-20 104,0C76,10 34,18 0,13Z', material, 2, .5)
        for a in (28, 54, 78): line(f'M{a},{-16 + a * .1}Q{a + 4},0 {a},{13 - a * .06}', INK, .7, .5)


# ---------------------------------------------------------------------------------------------------- Black Larder

POT = smooth((-20, 100), (-14, 54), (38, 14), (94, -10), (250, -16), (406, -10), (462, 14), (512, 50), (520, 100), (506, 134), (462, 158), (430, 184),
             (356, 212), (230, 218), (94, 210), (38, 184), (-8, 152))


@hull(left=100, top=110, right=120, bottom=44)
def black_larder(ship):
    """What it takes, it keeps. What it keeps, it eats."""
    with ship.move('engine', -26, 112): engine(-26, 112)
    with ship.move('flag', 330, -24): black_flag(330, -24)
    with ship.back:
        moonlight()
        for x in (120, 250, 330): cut(f'M{x - 14},200H{x + 14}L{x + 8},244H{x - 8}Z', ('#241C2C', '#120F1A'), 1.6, .5)
        chimney(150, -26)
        pipe('M430,4C478,-40 540,-40 566,-6', STEEL, 4)
        cut('M548,-10H594Q592,18 571,18T548,-10Z', STEEL, 1.8, .5)
    sides(ship, POT, 'M-200,176H40Q120,200 240,202T430,176L640,140', '#4A2C30', (250, 96), (132, 148), '#3F3653',
          taken=(box(404, 0, 30, 24),))
    with ship.front:
        roof((72, -4), (428, -4), 16)
        cut(circle(250, -32, 12, 8), BRASS, 1.4, .5)
        for x, k in ((412, .6), (427, .75)): ham(x, 5, k)
        for x in (-11, 510):
            cut(circle(x, 82, 6.6), BRASS, 1.2, .4)
            flat(circle(x, 82, 3.8), INK)
    wash(POT, (-46, 112, 80, .9), (250, -30, 80, .5))


def ham(x, y, k):
    line(f'M{x},{y - 14}V{y}', '#8A93AD', .6)
    with at(x, y, k): cut('M-1,0h2l1,5q7,4 5,12q-3,6 -7,6t-7,-6q-2,-8 5,-12Z', ('#A8574A', '#5E2E33'), 1, .4)


# ---------------------------------------------------------------------------------------------------- Round Table

TABLE = smooth((-26, 100), (-14, 44), (44, 8), (96, -14), (250, -20), (404, -14), (456, 8), (514, 44), (526, 100), (514, 156), (456, 192), (404, 214),
               (250, 220), (96, 214), (44, 192), (-14, 156))


@hull(left=110, top=120, right=110, bottom=70)
def round_table(ship):
    """A home for a whole fleet: there is always one more chair."""
    with ship.move('engine', -32, 100): engine(-32, 100)
    with ship.move('flag', 250, -22): mast(250)
    with ship.back:
        moonlight()
        for x in (60, 440): quay(x)
        cut('M196,210H304L288,262H212Z', NIGHT_BLUE, 2.4, .6)
        cut('M160,258H340L330,272H170Z', NIGHT_BLUE, 1.6, .5)
    sides(ship, TABLE, 'M-200,186H44Q140,208 250,208T456,186H700', '#5B3A34', (250, 96), (396, 124))
    with ship.front:
        cloth = 'M84,-8Q250,-30 416,-8L424,2' + ''.join(f'q-9,10 -18,{0 if i % 2 else 1}' for i in range(19)) + 'Z'
        with at(0, -12): cut(cloth, LINEN, 1.4, .5)
        with at(50, -4): washing_line(200, 294)
        lantern(500, 40, 552, 24)
        with at(500, 0, flip=True): lantern(500, 40, 552, 24)
    wash(TABLE, (552, 38, 130, 1), (-52, 38, 130, 1), (250, -30, 60, .5))


def quay(x):
    """Where guests tie up."""
    for side in (-14, 14): pipe(f'M{x + side},16V-34', OAK, 3)
    cut(box(x - 26, -26, 52, 4, 1), OAK, 1, .4)
    cut(circle(x, -30, 4, 3), IRON, .7, .3)


# ---------------------------------------------------------------------------------------------------- Rescue Buoy

BUOY = smooth((-14, 50), (-6, 18), (18, -7), (50, -14), (82, -7), (106, 18), (114, 50), (106, 82), (82, 107), (50, 114), (18, 107), (-6, 82))


@hull(left=60, top=100, right=60, bottom=60)
def rescue_buoy(ship):
    """Bobs in the dark with one new captain aboard."""
    with ship.move('engine', 50, 116): pass
    with ship.back:
        moonlight()
        for side in (-1, 1): pipe(f'M{50 + side * 18},-8L{50 + side * 7},-62', STEEL, 2.4)
        line('M36,-24H64M40,-42H60', STEEL[0], 1.6)
        lamp(50, -70, 'lamp', 1, 100)
        glow(box(42, -78, 16, 16, 2), '#FFE9B0')
        halo(50, -70, 80, 'lamp', .9)
        cut('M38,-77Q50,-92 62,-77Z', RED, 1.2, .5)
        cut(box(38, -63, 24, 4, 1), IRON, .8, .4)
        pipe('M50,112C44,128 60,134 52,152', STRAW, 2)
    with ship.interior: stripes()
    with ship.exterior:
        stripes()
        for x, y in ((30, 38), (70, 38), (50, 76)): porthole(x, y)
    with ship.front:
        for side in (-1, 1): cut(circle(50 + side * 60, 50, 5), BRASS, .9, .4)
    wash(BUOY, (50, -70, 130, 1))


def stripes():
    moonlight()
    cut(BUOY, ('#B4483C', '#5E2A33'), 2, .6)
    with inside(BUOY):
        for angle in range(0, 360, 90):
            a, b = math.radians(angle + 22), math.radians(angle + 68)
            flat(poly((50, 50), (50 + 120 * math.cos(a), 50 + 120 * math.sin(a)), (50 + 120 * math.cos(b), 50 + 120 * math.sin(b))), '#B9AD98')
        flat(circle(50, 50, 54), '#2A2B42')
