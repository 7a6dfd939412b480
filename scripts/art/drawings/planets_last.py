"""Planets of Last Light: where the charts end."""
from planet import *

STRIKER, CARDBOARD = ('#6A3F3E', '#38222C'), ('#D9A850', '#8A5B36')
DUSK, QUAY = ('#5A5088', '#2A2850'), ('#6E6480', '#38324E')


def match(length=20.0, state=0, head=RED):
    """Stands on 0,0. 0 is new, 1 burns, 2 is over."""
    h = length
    if state == 2:
        line(f'M0,0L{h * .03},{-h * .5}Q0,{-h * .8} {h * .16},{-h * .92}', '#2A2430', h * .1)
        line(f'M0,0V{-h * .4}', STRAW[0], h * .1)
        return
    cut(box(-h * .055, -h * .9, h * .11, h * .92, .2), STRAW, h * .03, .3)
    if state == 1:
        halo(0, -h, h * 1.6, 'lamp', 1)
        with Pen.light, at(0, -h * .84): flame(h * .56)
    cut(circle(0, -h * .92, h * .105, h * .14), head if not state else IRON, h * .04, .4)


def bucket_of_sand():
    bucket(8, 7, RED)
    flat(circle(0, -7, 3.6, 1.2), SAND[0])


@planet
def matchbox(planet):
    """He has counted them. He counts them every evening."""
    dice = planet.dice
    with planet.edge:
        for i in range(32):
            if i % 8 != 7:
                with on(i * 11.25, 98), at(0, 0, turn=dice.uniform(-5, 5)): match(dice.uniform(27, 34), 1 if i == 0 else 2 if i in (5, 12, 21) else 0)
        for degrees in (78, 168, 258):
            with on(degrees, 100, 1.2): bucket_of_sand()
        with on(349, 100, 1.15): somebody('OilskinCoat FireWatchHelmet FullBeard 172 194', 15)
    with planet.inside:
        cut(ring(100, .3, 12), STRIKER, 3, .8)
        for _ in range(160):
            with on(dice.uniform(0, 360), dice.uniform(92, 98.6)): flat(circle(0, 0, dice.uniform(.3, .8)), '#B07A6A')
        opening(90, CARDBOARD[0], .3, 12, depth=2, rim='#F4D890')
        for i in range(60): flat(slice_(i * 6, i * 6 + 3, 84, 89), '#B4843C', .6)
        opening(83, '#5A3F44', .4, 12, rim='#8A5B36')
        minerals(78, 9, dice, 10, .85)
        gases(78, 9, dice, 30, .85)
        tray = opening(71, '#3E2C3C', 0, 12, depth=2.8, rim='#C48A3A', rule=1.1)
        with inside(tray): pool(80, 'lamp', 1.3)
        lamp(0, -10, 'lamp', 1, 120)
        for i in range(28):             # each in its bed
            with on(i * 360 / 28, 42):
                flat(box(-3.2, -25, 6.4, 25, 1.4), '#2A1E2C', .8)
                if i in (3, 11, 18): match(23, 2)
                elif i != 22: match(23)
        floor(41, OAK, 32, 3.2)
        flat(ring(37.6), '#4A3040')
        with inside(ring(37.6)): pool(44, 'lamp', 1.2)
        line(ring(37.6), BRASS[0], .7)
        with on(0, 14):                 # the one that is missing above
            with at(6.4, -8): match(11, 1)
            somebody('OilskinCoat WoolWatchCap FullBeard PotatoNose 172 194', 21)
            line('M1,-10L5.6,-7.4', ('#D9A441'), 2)
            flat(circle(6.2, -7.6, 1.3), '#D9A480')
        for degrees in (-66, 66, 132, 228):
            with on(degrees, 14, 1.2): bucket_of_sand()
        with on(180, 14):
            somebody(CAT, 14)
            line('M-5,-15.4Q0,-20 5,-15.4', IRON[0], 2.4)
        for degrees in (100, 262):      # everything here is dry
            with on(degrees, 14):
                line('M0,0V-17', WOOD[0], .9)
                cut(box(-6, -21, 12, 8, 1), PAGE, .6, .35)
                cut('M0,-19.6Q2.4,-16.8 0,-15Q-2.4,-16.8 0,-19.6Z', BLUE, .3, .2)
                line('M-4,-20L4,-14', CORAL, 1.1)
        cut(ring(14.4), CARDBOARD, 1.4, .7)
        flat(ring(11), '#B4503E')
        flat(star(8, 9, 4), '#F4D890')
        flat(circle(0, 0, 2.6), '#B4503E')
    with planet.side:
        card = ball(*CARDBOARD, .3, 12)
        with inside(card):
            for y in (-104, 66):
                flat(box(-104, y, 208, 40, 0), STRIKER[0])
                for _ in range(110): flat(circle(dice.uniform(-100, 100), y + dice.uniform(2, 38), dice.uniform(.5, 1.3)),
                        ('#8A564E', '#4A2C34')[dice.random() < .5])
                for _ in range(4):
                    x, b = dice.uniform(-60, 40), y + dice.uniform(8, 30)
                    line(f'M{x:.0f},{b:.0f}l{dice.uniform(16, 34):.0f},-3', '#C98A70', 1.3, .7)
            for y in (-62, 63): line(f'M-104,{y}H104', '#F4E0A8', 2.4)
            cut(circle(0, 0, 50), ('#B4503E', '#6A2E3A'), 2.4, .6)       # the label
            line(circle(0, 0, 45), '#F4E0A8', 1.6)
            with inside(circle(0, 0, 43)):
                flat(circle(0, 0, 44), '#2E4468')
                for i in range(12):
                    with at(0, -12, turn=i * 30 + 8): flat(poly((0, 0), (-5, -70), (5, -70)), '#F4D890', .5)
                flat('M-50,26Q-20,16 0,20T50,18V50H-50Z', '#1B2A4A')
                with at(0, 22, 1.45): lighthouse(20)
            for side in (-1, 1):
                for i, x in enumerate((62, 71, 80)):
                    with at(side * x, 18 - i * 2, turn=side * 4): match(32 - i * 4)


# ---------------------------------------------------------------------------------------------------- goodbye

def waving(who, flip=False, size=15):
    somebody(who, size, flip)
    side = -1 if flip else 1
    line(f'M{side * 1.6},-8L{side * 6},-14', '#D9A480', 1.4)
    cut(f'M{side * 5.4},-14.6L{side * 11},-17L{side * 10},-12.4Z', PAGE, .4, .3)


def luggage():
    for x, w, h, material in ((-5, 9, 7, OAK), (4, 7, 5, NAVY)):
        cut(box(x - w / 2, -h, w, h, .8), material, .6, .4)
        line(f'M{x - w * .24},{-h}V0M{x + w * .24},{-h}V0', material[1], .6)
        line(f'M{x - 1.4},{-h}q1.4,-2 2.8,0', material[1], .7)


def tavern():
    with at(0, 0, 1.5):
        house(26, 13, PLASTER, TILES, 5)
        cut(box(-3, -8, 6, 9, 2.6), OAK, .5, .35)
        pipe('M13,-12H20', IRON, .8)
        cut(box(15, -11, 6, 6, .6), OAK, .5, .4)
        with at(18, -5.8, .8): mug()
    halo(0, -10, 44, 'lamp', .7)


def table():
    cut(box(-6, -6.6, 12, 1.6, .5), OAK, .5, .35)
    pipe('M0,-5V0', OAK, 1.2)
    for x in (-3, 2.6):
        with at(x, -6.6): mug()


@planet
def farewell(planet):
    """Somebody has painted one on the wall, so that it looks complete. People still try."""
    dice = planet.dice
    with planet.edge:
        with on(0, 100): tavern()
        for start, end in ((22, 52), (96, 126), (230, 262), (300, 332)): jetty(start, end)
        for degrees, who, flip in ((30, 'WardCoat SilverBun 174', False), (40, 'DeckJumper WoolCap StormCurls 176', False), (106, COOK, False),
                (240, ZELVARI, True), (251, 'CaptainCoat PeakedCap FullBeard 172 194', True),
                (310, OTTER, True), (323, 'ChartCoat LongNight Spectacles 175 193', True)):
            with on(degrees, 103.4, 1.1): waving(who, flip)
        with on(117, 103.4, 1.1): luggage()
        for degrees, r, length, sail in ((62, 101, 17, RED), (74, 103, 13, LINEN), (85, 106, 10, TEAL), (140, 101, 15, LINEN), (272, 102, 15, LINEN),
                (284, 104, 12, RED)):
            with on(degrees, r): boat(length, sail)
        for degrees, height in ((-24, 8), (160, 10), (182, 8), (206, 12)):
            with on(degrees, 100): house(9, height, (SLATE, BRICK, PLASTER)[int(height) % 3], ROOF)
        with on(171, 100): lighthouse(16)
    with planet.inside:
        cut(ring(100, .8, 24), DUSK, 3, .8)
        line(ring(96, .8, 22, 1), '#9A90C8', .7, .6)
        opening(91, '#453C5C', .9, 15, rim='#9A90C8')
        minerals(85, 9, dice, 10, .9)
        gases(85, 9, dice, 30, .9)
        room = opening(77, '#6A4448', 0, 12, depth=3, rim='#C48A3A', rule=1.3)
        with inside(room):
            pool(88, 'lamp', 1.7)
            for i in range(48):
                (x0, y0), (x1, y1) = spot_at(i * 7.5, 40), spot_at(i * 7.5, 60)
                line(f'M{x0},{y0}L{x1},{y1}', '#4E3038', .7)
            line(ring(60), '#8A5A48', 1.2)
        lamp(0, 0, 'lamp', 1, 130)
        for degrees in (24, 84, 144, 264, 324):      # the harbour, through windows
            with on(degrees, 62):
                cut(box(-8, -11, 16, 12, 6), OAK, .8, .4)
                pane_ = box(-6.6, -9.6, 13.2, 9.4, 5)
                flat(pane_, '#1B2A4A')
                with inside(pane_):
                    flat('M-8,-3Q0,-5 8,-3V2H-8Z', '#2E4468')
                    with at(dice.uniform(-3, 3), -1.6, .46): boat(12, LINEN)
                line('M0,-9.6V0M-6.6,-4.6H6.6', OAK[1], .7)
        with on(204, 41):               # the back door
            flat('M-8,0V-19Q0,-27 8,-19V0Z', '#7A4B40')
            for x in (-4, 0, 4): line(f'M{x},-.6V-21', '#5A3436', .7)
            line('M-8,0V-19Q0,-27 8,-19V0', PAPER, 1.1, .9, '3 1.4')
            line(circle(5, -10, 1), PAPER, .7)
            flat('M3,-15l3,1.4M-5,-5l3,1', PAPER)
        with on(188, 41):
            with at(0, 0, turn=12): somebody('BoardingJacket HeadScarf LongNose LastWord SleepyEyes 176', 18, True)
            for x, y in ((-6, -19), (-2, -22), (3, -20)):
                with at(x, y): flat(star(4, 1.7, .6), '#FFE3A0')
        with on(221, 41): somebody('DeckJumper BareHead GreatMoustache CrookedGrin 172', 17)
        with on(231, 41): somebody('WardCoat SilverBun RoundEyes 174', 17, True)
        for degrees, who, flip in ((8, OTTER, False), (36, 'CaptainCoat PeakedCap FullBeard 173 194', True), (70, GRAY, False),
                (98, 'PatchedJumper StormCurls 176 191', True), (132, ROBOT, False), (158, 'ChartCoat SeaBraid 175 193', True),
                (256, ZELVARI, False), (284, CAT, True), (318, 'Oilskin WoolCap PotatoNose 171', False), (346, CRAB, True)):
            with on(degrees, 41): somebody(who, 16.4, flip)
        for degrees in (22, 84, 145, 270, 332):
            with on(degrees, 41, 1.15): table()
            with on(degrees, 41): lantern(0, -19, cord=6, reach=20)
        floor(41, OAK, 34, 3.4)
        bar = opening(37, '#4A2C34', 0, 12, depth=2, rim='#C48A3A', rule=1)
        with inside(bar): pool(42, 'coral', 1)
        for i in range(16):             # barrels all round
            with on(i * 22.5, 20), at(0, 0, turn=0):
                if i not in (0, 5, 10):
                    cut(circle(0, -7, 5.4), OAK, 1, .5)
                    line(circle(0, -7, 4.2), IRON[0], .9)
                    pipe('M0,-9V-12.4', BRASS, 1.1)
        for degrees, who, flip in ((0, COOK, False), (112, 'WardApron RopeKnot EasySmile 175 192', False),
                (225, 'WardApron SideParting Whistle 176', True)):
            with on(degrees, 19): somebody(who, 16, flip)
        cut(ring(19.4), OAK, 1.4, .6)
        cut(ring(14), BRASS, 1.4, .7)
        flat(ring(11.4), '#2E2238')
        halo(0, 0, 30, 'lamp', .7)
        with at(0, 7, 1.3):             # last orders
            cut('M-6,-2Q-5,-4 -4.4,-8Q-3.6,-12 0,-12Q3.6,-12 4.4,-8Q5,-4 6,-2Z', GOLD, 1, .6)
            flat(circle(0, -1.2, 1.4), BRASS[1])
    with planet.side:
        sea = ball('#433B70', '#201F44', .8, 24)
        with inside(sea):
            for i, y in enumerate(range(-90, 100, 17)): line(smooth(*((x, y + 2.6 * math.sin(x / 13 + i * 1.7)) for x in range(-104, 110, 13)),
                    closed=False), '#7A70B0', 1.1, .45)
            land = smooth((-110, -40), (-66, -46), (-30, -34), (-6, -10), (-16, 12), (4, 30), (-12, 56), (-44, 62), (-66, 90), (-110, 84))
            with at(2, 3.4): flat(land, '#1A1A3C', .6)
            cut(land, QUAY, 3, .6)
            for x, y in ((-84, -24), (-66, -30), (-48, -22), (-30, -8), (-76, -4), (-54, 2), (-34, 14), (-84, 20), (-62, 26), (-40, 36), (-20, 34),
                    (-78, 46), (-56, 50), (-74, 68)):
                with at(x, y, 1.15): house(8, 6 + (x * y) % 4, dice.choice((PLASTER, BRICK, SLATE)), dice.choice((ROOF, TILES)))
            for y, x in ((-4, -8), (40, -2)): cut(box(x, y, 24, 3, .6), OAK, .7, .5)
            with at(2, 24, 1.3): lighthouse(18)
            for i in range(7):          # and out
                t = i / 6
                x, y = 24 + 66 * t, 4 - 50 * t ** 1.4
                halo(x, y, 9, 'lamp', .9 - .5 * t)
                flat(circle(x, y, 1.9 - t * .9), '#FFE3A0')
            for x, y, s, sail in ((34, 22, 1.6, RED), (58, -6, 1.25, LINEN), (76, -32, .9, TEAL), (40, 62, 1.3, LINEN)):
                with at(x, y, s): boat(15, sail)
