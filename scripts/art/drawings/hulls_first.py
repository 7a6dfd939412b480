"""The first ships, one for each people: a thing from the kitchen, the shore, the garden or the bedroom that nobody mistakes for another.

Each wears the paint of its people in the harbour: what is blue takes it, the rest stays as it is drawn."""
from figure import head
from hull import *
from props import *
from drawings.hulls import engine, opening, porthole
from drawings.hulls_grown import eye, lantern


def both_sides(ship, outline, body, windows=(), window=porthole):
    """The sheet that its rooms stand before, and the closed one, with a window for each room."""
    with ship.interior:
        body()
        with inside(outline): opening(ship.cells)
    with ship.exterior: body()
    with ship.windows:
        for y, places in windows:
            for x in places: window(x, y)


def keel(x0, x1, y):
    cut(f'M{x0},{y - 12}H{x1}L{x1 - 10},{y + 8}Q{x1 - 11},{y + 11} {x1 - 14},{y + 11}H{x0 + 14}Q{x0 + 11},{y + 11} {x0 + 10},{y + 8}Z', ('#36213A', '#1E1526'), 2, .5)
    for i in range(3): flat(box(x0 + 18 + i * 32, y, 18, 4.6, 2.3), INK)


# ---------------------------------------------------------------------------------------------------- pirates: a tin with a fish in it

TIN = box(-14, -7, 328, 166, 22)
FISH, BELLY = ('#66789F', '#2C3A60'), '#A9B5CC'
PENNANT = 'M44,-112Q60,-120 74,-112T106,-114L98,-103L108,-92Q92,-84 76,-91T44,-88Z'
COUSINS = ((100, ('Wool Cap', 'Easy Smile', 'Honey')), (130, ('Cook Hat', 'Crooked Grin', 'Walnut')), (158, ('Head Scarf', 'Full Beard', 'Sand')),
           (216, ('Dented Saucepan', 'Whistle', 'Chestnut')), (248, ('Goggles', 'Easy Smile', 'Wheat')))


@hull(left=90, top=150, right=170, bottom=40)
def sprat(ship):
    """The fish was there first and is too long. The lid is the sail, its key is the mast, and the cousins share the rest."""
    with ship.move('engine', -11, 100): engine(-11, 100)
    with ship.move('flag', 40, -44): key()
    with ship.back:
        moonlight()
        with at(-8, 34, 1, -24): fish_tail()
        keel(84, 234, 162)
        with at(8, 0): fish_head()
        for x, traits in COUSINS:
            with at(x, 15, 1.9): head('Short Crop', 'Calm Eyes', *traits)
    both_sides(ship, TIN, tin, ((34, (28, 78, 128, 178, 228, 278)), (84, (28, 78, 178, 228, 278)), (126, (78, 128, 228))))
    with ship.front:
        moonlight()
        for y in -11.4, 152.6: cut(box(-18, y, 336, 8.6, 4.3), ('#7C89A8', '#3A4668'), 1.4, .7)
        lid()
        lantern(400, 36, 460, 6)
    wash(TIN, (452, 20, 130, 1), (-30, 100, 80, .8), (170, -20, 90, .5))


def fish_tail():
    cut('M14,-12C-6,-14 -30,-30 -58,-34C-50,-18 -46,-8 -48,2C-50,14 -54,22 -60,34C-32,32 -6,18 14,14Z', FISH, 2.4, .8)


def fish_head():
    lamp(330, -80, 'lamp', .9, 300)
    cut('M282,2C330,-6 384,18 416,58C420,63 419,67 414,70L398,79L416,84C420,86 420,90 416,93C386,132 332,150 282,148Z', FISH, 3, .9)
    flat('M286,112C330,120 372,110 402,90L416,86C418,90 418,92 414,95C384,132 332,150 286,146Z', BELLY, .34)
    line('M398,79Q380,82 366,76', '#1E2746', 1.6)
    line('M326,8Q344,74 322,142', '#2C3A60', 2.2)
    for y in 40, 62, 84: line(f'M300,{y}q8,6 0,12', '#8C9BC0', 1, .4)
    eye(364, 50, 11)


def tin():
    moonlight()
    cut(TIN, ('#3A4A76', '#171E36'), 3, 1)
    with inside(TIN):
        for i in range(8):
            for j in range(4): line(box(i * 46 - 10.6, j * 42 - .6, 39, 35, 3), PAPER, .8, .13, '4 3.4')
        flat(box(-20, -8, 350, 90, 0), '#8FA0CC', .06)
        flat(box(-20, 138, 350, 40, 0), '#4A2A40')


def key():
    """It opened the tin, and stayed as the mast."""
    moonlight()
    pipe('M40,-44V-130', STEEL, 4)
    for side in -1, 1: line(circle(40 + side * 9, -136, 9, 7), STEEL[0], 3.4)
    lamp(60, -20, 'lamp', .9, 160)
    cut(PENNANT, RED, 1.6, .6)
    with inside(PENNANT):
        flat(box(66, -120, 18, 40, 0), TEAL[0])
        line('M66,-120V-80M84,-120V-80', PAPER, .9, .7, '3 2.4')


def lid():
    lamp(60, -20, 'lamp', .9, 160)
    cut('M-14,-6C-34,-36 -14,-88 34,-88C76,-88 92,-54 78,-30C68,-14 42,-12 34,-28C28,-42 42,-54 52,-46C46,-48 40,-42 43,-35C48,-26 62,-30 66,-42C70,-60 54,-72 32,-72'
        'C2,-72 -12,-38 6,-6Z', ('#9AA7C2', '#46557C'), 3, 1)
    line('M-4,-16C-18,-46 2,-79 34,-79C62,-79 82,-58 72,-38', '#C9D3E6', 1, .5)


# ---------------------------------------------------------------------------------------------------- the Federation: a lighthouse that lay down

TOWER = 'M-16,-28L350,2V148L-16,178Z'


@hull(left=110, top=100, right=140, bottom=50)
def keeper(ship):
    """It guarded one rock for two hundred years, then asked for a transfer. The light still goes up and down."""
    with ship.move('engine', -44, 76): engine(-44, 76)
    with ship.back:
        moonlight()
        keel(90, 240, 168)
        cut('M-46,-42L-30,-50H-10V200H-30L-46,192Z', ('#4C5470', '#232A44'), 3, 1)
        for y in range(-30, 192, 26): line(f'M-46,{y}H-10', '#232A44', 1, .6)
    both_sides(ship, TOWER, tower, ((28, (54, 104, 176, 230)), (76, (54, 176, 230, 286, 330)), (124, (54, 104, 176, 286))))
    with ship.front:
        with at(0, -16): wheelhouse()
        lantern_room()
    with ship.warmth:
        fade = gradient(388, 75, 300, [(0, '#FFEFC4', .42), (.2, '#FBC765', .2), (.6, '#C9743A', .06), (1, '#C9743A', 0)])
        for way in -1, 1: flat(poly((380, 75), (352, 75 + way * 330), (440, 75 + way * 330), (396, 75)), fade)
    wash(TOWER, (382, 75, 130, 1), (-66, 76, 80, .9), (97, -34, 60, .7))


def tower():
    moonlight()
    cut(TOWER, ('#958F93', '#35324A'), 4, 1)
    with inside(TOWER):
        for x, w in (-16, 40), (84, 62), (206, 58), (318, 40):
            stripe = f'M{x},-40H{x + w}V200H{x}Z'
            flat(stripe, '#35456E')
            for y in range(-26, 190, 16): line(f'M{x},{y}h{w}', '#1F2A4A', .8, .6)
            flat(f'M{x},{124 - x * .05}h{w}V200h{-w}Z', '#16203E', .45)
        flat('M-20,126L360,108V240H-20Z', '#241A1E', .2)
    line('M-16,-28L350,2', '#C9CBDC', 1, .5)


def wheelhouse():
    """It was built later, and upright."""
    lamp(150, -60, 'lamp', .9, 120)
    cut(box(66, -80, 13, 32, 1), RED, 1.6, .6)
    cut(box(54, -46, 86, 46, 2), ('#6A6478', '#2E3050'), 2.4, .8)
    cut('M44,-44L66,-70H126L148,-44Z', ('#33436C', '#1A2440'), 2, .8)
    for x in 64, 88, 112:
        flat(box(x, -35, 17, 17, 2), '#FBC765')
        glow(box(x, -35, 17, 17, 2), '#C9743A', .4)
        line(f'M{x + 8.5},-35v17M{x},-26.5h17', '#6A4434', 1.2)
    halo(97, -26, 60, strength=.35)
    line('M50,0H144', '#7C89A8', 3)


def lantern_room():
    lamp(382, 75, 'lamp', 1, 120)
    for y in 5, 25, 47, 103, 125, 145: line(f'M360,{y}H384', '#7C89A8', 1.6)
    line('M384,2V148', '#7C89A8', 2)
    cut(box(348, -14, 13, 178, 4), ('#3A4A74', '#1A2440'), 2, .9)
    flat(box(361, 41, 42, 68, 3), '#FFEFC4')
    for y in 58, 75, 92: line(f'M361,{y}h42', '#C9873E', 1.6)
    cut('M400,34Q436,48 440,75Q436,102 400,116Z', ('#8A4A40', '#45263A'), 3, 1)
    cut(circle(442, 75, 5), BRASS, 1, .5)
    halo(382, 75, 130, strength=.75)


# ---------------------------------------------------------------------------------------------------- the Zelvari: a pod that looked up

POD = 'M-54,42C-46,0 -24,-16 30,-18H272C336,-18 388,-10 432,-38C440,-42 446,-37 443,-30C434,40 390,122 300,160C236,184 124,184 62,164C-8,140 -42,98 -54,42Z'
SEAM = 'M-6,54C60,22 290,18 372,32C330,64 280,84 186,88C96,90 30,76 -6,54Z'
PEAS = (42, 15), (88, 20), (140, 23), (194, 24), (247, 22), (295, 18), (333, 12)


@hull(left=120, top=150, right=170, bottom=44)
def seedling(ship):
    """It has five rooms so far and is still growing."""
    with ship.move('engine', -44, 92): engine(-44, 92)
    with ship.back:
        lamp(180, -60, 'moss', 1, 240)
        for turn, k in (-34, 1.1), (-2, .9):
            with at(-40, 30, k, turn + 180): leaf(92, 24)
        for x, turn, k in (96, -16, 1.1), (150, 14, 1.36), (206, 34, .96):
            with at(x, -8, k, turn - 90): leaf(100, 26)
    both_sides(ship, POD, pod)
    with ship.windows:
        lamp(186, 50, 'moss', 1, 200)
        cut(SEAM, ('#A3BE5C', '#4A6B3E'), 3, 1)
        flat('M8,54C70,32 286,28 352,37C316,60 272,76 186,79C104,81 46,70 8,54Z', '#33422A')
        for i, (x, r) in enumerate(PEAS): pea(x, 55 - (x - 180) * .03, r, i)
        halo(186, 50, 210, 'moss', .3)
    with ship.front: flower()
    wash(POD, (484, -20, 130, 1), (-70, 92, 80, .9), (170, -40, 110, .5, 'moss'))


def pod():
    moonlight()
    cut(POD, ('#34426E', '#161C38'), 4, 1)
    with inside(POD):
        flat('M-70,124C30,176 270,180 450,50V240H-70Z', '#121832', .5)
        line('M-40,34C14,0 110,-4 200,-4S380,4 432,-30', '#7A86B0', 1.4, .6)


def pea(x, y, r, who):
    """Each is a room; one sees who is at home."""
    cut(circle(x, y, r), ('#9DBB58', '#4C733B'), r * .3, .9)
    inner = circle(x, y, r * .82)
    flat(inner, gradient(x - r * .1, y - r * .2, r * .9, [(0, '#FFFBD8', 1), (.4, '#F1E88E', 1), (1, '#B7C35C', 1)]))
    with inside(inner), at(x, y + r * .82, r / 23): tenant(who)
    halo(x, y, r * 2.2, 'moss', .3)


def tenant(who):
    tone = '#5E6B33'
    if who in (1, 4):
        flat(smooth((-9, 0), (-8, -10), (0, -13), (8, -10), (9, 0)), tone)
        flat(circle(0, -17, 7), tone)
        for turn in -34, 0, 30:
            with at(0, -22, turn=turn): flat('M0,0C-4,-4 -3,-11 0,-14C3,-11 4,-4 0,0Z', tone)
    elif who == 2:
        flat(box(-6, -8, 12, 8, 1), tone)
        line('M0,-8V-20M0,-13l-7,-5M0,-16l7,-5', tone, 2)
    elif who == 3: flat('M-13,0V-5H13V0ZM-2,-5V-14H2V-5ZM-9,-14H9L5,-23H-5Z', tone)
    elif who == 5: flat('M-8,0Q-8,-9 0,-9L2,-14L5,-10Q9,-8 8,0Z', tone)


def leaf(long, wide, material=('#7FA052', '#35553A')):
    cut(f'M0,0C{long * .25},{-wide} {long * .7},{-wide * .9} {long},0C{long * .7},{wide * .8} {long * .25},{wide * .9} 0,0Z', material, 3, .9)
    line(f'M4,0H{long * .86}', material[1], 1.4, .8)
    for i in range(1, 5): line(f'M{long * i / 6},0l{long * .1},{-wide * .5}M{long * i / 6},0l{long * .1},{wide * .5}', material[1], .9, .5)


def flower():
    """The light hangs where the ship likes it."""
    lamp(470, -50, 'lamp', 1, 80)
    line('M434,-34C450,-62 480,-72 492,-54C500,-40 482,-30 476,-42C472,-52 486,-58 488,-48', '#7FA052', 3)
    halo(484, -30, 90, strength=.8)
    for turn, tone in (-34, '#C77AA6'), (34, '#C77AA6'), (0, '#E79AC0'):
        with at(484, -44, 1.2, turn): flat('M0,0C-9,6 -8,18 0,24C8,18 9,6 0,0Z', tone)
    glow(circle(484, -16, 6), '#FFF3C8')


# ---------------------------------------------------------------------------------------------------- the Gray: a slipper

SLIPPER = ('M-20,160C-36,112 -36,40 -22,0Q-18,-14 -4,-14H240C280,-12 304,12 334,38C360,60 386,72 404,62C424,52 430,30 418,14C412,4 400,4 396,10'
           'C394,-6 410,-16 428,-10C458,2 466,44 452,84C440,122 410,152 372,160Z')
DOME = 'M12,-10C4,-72 136,-72 128,-10Z'
LINING = '#D9CFE0', '#8A80A8'


@hull(left=110, top=90, right=140, bottom=46)
def tiptoe(ship):
    """Others come in boots, and one hears them."""
    with ship.move('engine', -36, 92): folded_night(-36, 92)
    with ship.back: dome()
    both_sides(ship, SLIPPER, slipper, [(y, [(x, (x - 10) / 208) for x in places]) for y, places in
                                        ((26, (22, 72, 122, 172, 218)), (76, (22, 72, 122, 172, 218)), (124, (72, 122, 172, 218)))], moon)
    with ship.windows, at(372, 110, 2.2, -12):      # the sign of the flag, in wool
        for r in 8.4, 5: line(f'M{-r},0A{r},{r} 0 0 1 {r},0M{-r + 1.8},3A{r},{r * .9} 0 0 0 {r - 1.8},3', '#E7DFF2', 1.2, .8)
        flat(circle(0, .8, 2), '#E7DFF2', .85)
    with ship.front:
        warm_edge(-16, 158)
        sole()
        tassel(397, 29)
        halo(70, -24, 110, 'iris', .4)
    wash(SLIPPER, (397, 29, 130, .8), (70, -30, 110, .7), (-50, 92, 90, .6), light='iris')


def folded_night(x, y):
    """It does not burn: it folds the night behind it, politely."""
    with Pen.light:
        for i in range(3): line(circle(x - 8 - i * 17, y, 7 + i * 3.4, 30 + i * 12), '#BDB2F2', 2.2 - i * .5, .8 - i * .22)
    halo(x - 10, y, 90, 'iris', .5)


def dome():
    """Who lives under it sleeps with one eye on the stars."""
    moonlight()
    flat(DOME, '#2B2858', .7)
    flat(DOME, gradient(*spot(70, -20), 70, [(0, '#F2E8FF', .5), (.4, '#BDB2F2', .34), (1, '#5F56A8', .2)]))
    lamp(*spot(74, -30), 'iris', .8, 90)
    for x, left in (46, False), (94, True):
        with at(x, 4, 2.1, flip=left): head('Moon Head', 'Sleepy Eyes', 'Fog')
    line(DOME, '#D9D0FF', 1.6)
    line('M24,-22C24,-46 44,-54 58,-55', '#FFFFFF', 2.6, .75)


def warm_edge(x0, x1):
    """Of wool, in dots of a thick pen."""
    solid(box(x0 - 9, -21, x1 - x0 + 6, 19, 9))
    for lower, thick, tone in ((0, 18, LINING[1]), (-1, 15.4, LINING[0]), (-4, 6, '#F1EAF6')):
        line(''.join(f'M{x},{lower - 11.6 + x % 3 * .8}Z' for x in range(x0, x1, 14)), tone, thick)


def sole():
    cut('M-26,154H384Q398,154 394,164Q390,174 376,174H-14Q-28,174 -30,164Q-31,154 -26,154Z', ('#4A3A5C', '#251D38'), 2, .8)
    line('M-18,159H384', '#8E7BA4', 1, .6, '6 5')


def tassel(x, y):
    """Where others wear a bell."""
    line(f'M{x},{y - 20}v11', '#BDB2F2', 1)
    for i in range(9):
        with at(x, y, turn=i * 40): cut('M-4,-3Q-5,-12 0,-13Q5,-12 4,-3Z', ('#F6EEFF', '#A79AD8'), 1, .5)
    flat(circle(x, y, 6), '#FFFFFF')
    halo(x, y, 120, 'iris', .5)


def slipper():
    moonlight()
    lamp(398, 10, 'iris', .9, 420)
    cut(SLIPPER, ('#4A5680', '#262D50'), 4, 1)
    with inside(SLIPPER):
        flat('M-40,118C90,140 260,146 440,90V200H-40Z', '#1A2048', .34)
        line('M268,-14C250,40 252,110 278,162', '#28305A', 1.6)
        line('M273,-14C255,40 257,110 283,162', PAPER, 1, .4, '5 4')


def moon(place, y, r=8):
    """Better glass than a porthole. From heel to toe it waxes."""
    x, phase = place
    cut(circle(x, y, r + 1.8), ('#A9A2C8', '#4A4674'), 1, .5)
    flat(circle(x, y, r), '#2B2858')
    if phase >= 1: flat(circle(x, y, r * .9), '#F6EEFF')
    elif phase > .1:
        k, bulge = r * .9, r * .9 * (1 - 2 * phase)
        flat(f'M{x},{y - k}A{k},{k} 0 0 1 {x},{y + k}A{abs(bulge)},{k} 0 0 {0 if bulge > 0 else 1} {x},{y - k}Z', '#E6DCFF')
