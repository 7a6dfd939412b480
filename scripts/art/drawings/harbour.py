"""Pieces that the screens of the harbour share: frames for portraits, the counter that a thing lies on, and how mail travels.
Lengths are those of the screen."""
from picture import *
from props import *


# ---- Portraits. The frame tells the rank, and whoever rises hangs higher ----

def opening(x, y, width, height): return f'M{x},{y}v{height}h{width}v{-height}Z'


FRAMES = {'Ensign': (PAGE, 6), 'Lieutenant': (WOOD, 7), 'Major': (OAK, 8), 'Commander': (BRASS, 8), 'ViceAdmiral': (GOLD, 9), 'FleetAdmiral': (GOLD, 11)}


def framed(rank, material, width):
    """100 wide and 116 high below a nail; what hangs in it is seen through the hole."""
    @picture(108, 140, f'Portrait{rank}', dark=0)
    def frame():
        lamp(54, -60, 'lamp', .9, 300)
        with at(4, 20):
            if rank != 'Ensign': line('M50,-16L22,2M50,-16L78,2', '#2A2034', 1.6)
            low = 14 if rank == 'Ensign' else width
            cut(box(0, 0, 100, 116, 3 if rank != 'FleetAdmiral' else 14) + opening(width, width, 100 - 2 * width, 116 - width - low), material, 3, 1.4)
            if rank == 'FleetAdmiral':
                for x, y in ((6, 6), (94, 6), (6, 110), (94, 110)): flat(circle(x, y, 2.4), BRASS[1])
            if rank == 'Ensign': cut(circle(50, 2, 4.5), RED, 2, 1)
            else: flat(circle(50, -16, 2.6), BRASS[0])


for rank, how in FRAMES.items(): framed(rank, *how)


@picture(108, 140, 'PortraitNone', dark=0)
def free_place():
    """The wallpaper has kept its colour where a picture used to be."""
    with at(4, 20): flat(box(0, 0, 100, 116, 2), '#7A5A5C', .34), flat(circle(50, 6, 2.8), BRASS[0])


# ---- A thing on a counter below a lamp ----

def bay(name, wall, light):
    @picture(208, 142, name, dark=0, fits='none')
    def stand():
        whole = box(0, 0, 208, 142, 0)
        flat(whole, wall)
        with inside(whole):
            for i in range(1, 7): line(f'M{i * 208 / 7},0V142', INK, 1.5, .3)
            if light:
                flat(whole, gradient(104, 16, 130, [(0, '#FFD98A', .95 * light), (.2, '#F0A452', .75 * light), (.55, '#A65A42', .5 * light), (1, wall, 0)]))
            flat(circle(104, 133, 58, 8), INK, .5)


bay('CounterLit', '#3A2736', .72)
bay('CounterPicked', '#3A2736', 1)
bay('CounterDark', '#1A2036', 0)


# ---- Mail: a glass tube with brass ends, lit as long as there is something in it ----

def capsule(name, lit):
    @picture(330, 96, name, dark=0)
    def tube():
        lamp(120, -60, 'lamp', 1 if lit else .2, 400)
        glass = box(20, 11, 290, 74, 16)
        flat(glass, '#3A2A34' if lit else '#131C31')
        with inside(glass):
            if lit: flat(glass, gradient(165, 40, 180, [(0, '#FFD98A', .95), (.35, '#E89A4C', .75), (.8, '#8A4F43', .7), (1, '#5A3440', .8)]))
            flat(box(0, 70, 330, 20, 0), '#2A1E2C' if lit else '#0D1424', .55)
        line('M34,19H270', '#FFFFFF', 3, .5 if lit else .12)
        line(glass, '#FFE3B0' if lit else '#43557F', 1.6, .8)
        for x in (0, 306):
            cut(box(x, 6, 24, 84, 7), BRASS if lit else ('#5A5060', '#332F42'), 4, 1.4)
            flat(box(x + (16 if x == 0 else 3), 9, 5, 78, 2), '#5B2C30' if lit else '#2A2A3E')


capsule('ParcelLit', True)
capsule('ParcelDark', False)


@picture(190, 60, 'ParcelLetter', dark=0)
def scroll():
    """Only paper and a ribbon."""
    lamp(40, -40, 'lamp', 1, 300)
    with at(8, 34, turn=-4):
        cut(box(0, -17, 168, 34, 8), PAGE, 8, 1.4)
        cut(circle(168, 0, 9, 17), ('#DCCBAF', '#9C8677'), 4, 1)
        flat(circle(168, 0, 4, 9), '#9C8677')
        cut(box(74, -19, 16, 38, 2), RED, 3, 1)
        cut(circle(82, 2, 11), RED, 4, 1.2)


# ---- Small signs ----

@picture(62, 9, 'Pips', dark=0)
def pips():
    """How rare a thing is: as many of them as its rarity counts. They take its colour."""
    for i in range(7): flat(poly((i * 9, 4.5), (i * 9 + 3.5, 0), (i * 9 + 7, 4.5), (i * 9 + 3.5, 9)), '#FFFFFF')


@picture(92, 120, 'FreeSeat', dark=0, fits='none')
def free_seat():
    flat(box(1, 1, 90, 118, 12), '#FFFFFF', .05)
    line(box(1, 1, 90, 118, 12), '#FFFFFF', 2, 1, '8 7')


# ---- The card of a player: through the porthole one sees who is at home ----

@picture(460, 296, 'CardSide', dark=0, fits='xMidYMid slice')
def card_side():
    whole = box(0, 0, 460, 296, 0)
    flat(whole, '#26345E')
    for y in (72, 152, 232): line(f'M0,{y}Q230,{y + 16} 460,{y - 8}', '#18213E', 2.4)
    for x, y in ((32, 40), (424, 40), (32, 264), (424, 264)): flat(circle(x, y, 4), '#4A5C8C')
    flat(whole, gradient(230, 148, 340, [(0, '#FFD98A', .5), (.3, '#F0A452', .26), (.7, '#A65A42', .08), (1, '#26345E', 0)]))
    flat(circle(234, 158, 126), '#0A0D1A', .4)
    lamp(70, -90, 'lamp', .9, 480)
    cut(circle(230, 148, 120), BRASS, 3.2, 3)
    for i in range(8):
        a = math.pi * (i + .5) / 4
        flat(circle(230 + 112 * math.cos(a), 148 + 112 * math.sin(a), 4), BRASS[1])
    flat(circle(230, 148, 104), '#4A3040')


@picture(84, 62, 'CardGull', dark=0)
def card_gull():
    lamp(-60, -80, 'lamp', .8, 300)
    with at(32, 60, 5): watching_gull()
