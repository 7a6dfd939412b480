"""Planets of Whistling Deep: one is too low to hear, the other too high for glass."""
from planet import *

LILAC_CLOUD, CRYSTAL = ('#8A82C4', '#3E3A70'), ('#6FB8B8', '#2C5A70')
HORN = ('#D09A44', '#7A4A30')


def tube(points, material=HORN):
    """A pipe that grows wider: x, y and its width."""
    sides = [], []
    for i, (x, y, w) in enumerate(points):
        (x0, y0, _), (x1, y1, _) = points[max(0, i - 1)], points[min(len(points) - 1, i + 1)]
        far = math.hypot(x1 - x0, y1 - y0) or 1
        for k, side in ((1, 0), (-1, 1)): sides[side].append((x - k * (y1 - y0) / far * w / 2, y + k * (x1 - x0) / far * w / 2))
    outline = lambda a, b: smooth(*[(round(p[0] + (q[0] - p[0]) * a, 2), round(p[1] + (q[1] - p[1]) * a, 2)) for p, q in zip(*sides)],
        closed=False) + 'L' + smooth(
        *[(round(p[0] + (q[0] - p[0]) * b, 2), round(p[1] + (q[1] - p[1]) * b, 2)) for p, q in reversed(list(zip(*sides)))], closed=False)[1:] + 'Z'
    line(outline(0, 1), '#2A1A2C', 2.2)
    flat(outline(0, 1), material[1])
    flat(outline(.08, .74), material[0])
    flat(outline(.16, .34), mix(material[0], '#FFE9B0', .6))
    solid(outline(0, 1))


def coil(start, end, low, high, thin, wide, steps=60):
    """Turns around the middle and comes nearer to the edge."""
    points = []
    for i in range(steps + 1):
        t = i / steps
        x, y = spot_at(start + (end - start) * t, low + (high - low) * t)
        points.append((x, y, thin + (wide - thin) * t ** 1.5))
    return points


def dancing_boots(material, lift=2.0):
    """Nobody is in them."""
    with at(-4, -lift, turn=-14): boots_pair(material)
    with at(1.6, 0, turn=8): boots_pair(material)
    for x in (-6, 6): line(f'M{x},{-lift - 7}q{x * .2},-1.6 0,-3M{x * 1.4},{-lift - 5.4}q{x * .26},-2.4 0,-4.6', PAPER, .5, .6)


def boots_pair(material):
    cut('M0,0v-6.4q0,-.6 .6,-.6h2.2q.6,0 .6,.6v3.2l2.4,.9q1,.4 1,2.3Z', material, .5, .3)
    flat('M0,-6.6h3.4v1.4H0Z', material[1])


def waves(r, width, colour=PAPER):
    """What one cannot hear yet."""
    for i in range(3):
        line(f'M{-width - i * 5},{-r - i * 8}Q0,{-r - 6 - i * 10} {width + i * 5},{-r - i * 8}', colour, 1.5 - i * .3, .55 - i * .14)


@planet
def low_note(planet):
    """A tuba as large as the planet, and one short man who plays it."""
    dice = planet.dice
    with planet.edge:
        with on(38, 96):
            waves(40, 28, '#BDB2F2')
            cut('M-11,8C-10,-10 -14,-22 -31,-34Q0,-26 31,-34C14,-22 10,-10 11,8Z', HORN, 3, .8)
            flat(circle(0, -34, 31, 5.4), '#5B3A2C')
            flat(circle(0, -33.4, 26, 3.8), '#2A1A2C')
            line(circle(0, -34, 31, 5.4), '#F0C878', 1.4)
        for i, degrees in enumerate((-8, 72, 96, 122, 148, 176, 204, 230, 256, 282, 308, 334)):
            with on(degrees, 100.6, 1.2):
                if i % 3 == 1: dancing_boots((RED, TEAL, NAVY, GREEN)[i // 3 % 4], 3)
                else:
                    with at(0, -1.4, turn=(-9, 0, 8)[i % 3]): house(9, 7 + i % 4 * 2, (SLATE, PLASTER, BRICK)[i % 3], (ROOF, TILES)[i % 2])
    with planet.inside:
        cut(ring(100, 1.4, 17), LILAC_CLOUD, 3, .7)
        with inside(ring(100, 1.4, 17)):
            line(ring(95, 1.2, 15, 1), '#B9B0E6', 2, .6)
        opening(91, '#4A4478', 1, 15, rim='#A49CD6')
        gases(86, 18, dice, 4, .9)
        minerals(86, 2, dice, 100, .8)
        room = opening(80, '#382E54', 0, 12, depth=2.6, rim='#8E86E0', rule=1)
        with inside(room):
            pool(90, 'lamp', 1.1)
            for r in (74, 52, 33): line(ring(r, 1, 22, r), '#5F56A8', .9, .8)
        lamp(-20, -30, 'lamp', 1, 160)
        # from the mouthpiece to the bell
        turns = coil(31, 730, 31, 66, 4, 18, 90)
        tube(turns + [(*spot_at(degrees, r), width) for degrees, r, width in ((19, 68.6, 18.6), (27, 73.6, 19.2), (33.4, 82, 20), (37, 92, 21),
            (38, 102, 22))])
        for degrees, r in ((150, 36.8), (230, 41), (320, 45.4)):
            with on(degrees, r): cut(box(-2.2, -5.4, 4.4, 10.8, 1), SILVER, .6, .4)
        for i, step in enumerate((16, 27, 37, 47, 56, 65, 75, 84)):         # they feel it
            x, y, width = turns[step]
            with on(math.degrees(math.atan2(x, -y)), math.hypot(x, y) + width / 2,
                    .86): dancing_boots((RED, TEAL, ('#D9A441', '#8A5B36'), GREEN, LILAC, BLUE)[i % 6], 1 + i % 3)
        floor(17, OAK, 16, 4)
        flat(ring(13), '#3A2844')
        line(ring(13), HORN[0], .7)
        with on(20, 17):
            somebody('PotatoNose BareHead GreatMoustache BoilerVest Whistle SleepyEyes', 20)
            cut(circle(3.4, -15, 2.6), ('#D99A78', '#9A5C50'), .5, .3)     # one cheek
        with on(200, 17): lantern(0, -6, scale=.8, reach=22)
        with on(-90, 17, .6): cat()
    with planet.side:
        cloud = ball('#7F78B4', '#3A3668', 1.2, 17)
        with inside(cloud):
            for i, (y, h, colour) in enumerate(((-92, 22, '#5F589C'), (-66, 20, '#A49CD6'), (-42, 11, '#5F589C'), (-24, 26, '#B9B0E6'),
                    (8, 12, '#6C64A8'), (24, 20, '#A49CD6'), (50, 12, '#524B8C'), (66, 30, '#9088C8'))):
                bend = lambda x, p: round(5 * math.sin(x / 11 + i * .9 + p) * (1 - abs(x) / 160), 1)
                path = smooth(*((x, y + bend(x, 0)) for x in range(-112, 113, 8)), *((x, y + h + bend(x, .6)) for x in range(112, -113, -8)))
                with at(0, 2): flat(path, '#2E2A5A', .45)
                flat(path, colour)
            with at(-22, 34, 1):
                flat(circle(0, 0, 26, 11), '#3A3668')
                for k, colour in ((1, '#C9743A'), (.72, '#D09A44'), (.42, '#F0C878')): flat(circle(-1, -1, 22 * k, 8.6 * k), colour)


# ---------------------------------------------------------------------------------------------------- and the high one

def wine_glass(height=10.0, broken=0.0, material=('#A9DDE6', '#5B93B0')):
    """Stands on 0,0. `broken`: how much of it."""
    h = height
    flat(f'M{-h * .2},0H{h * .2}L{h * .05},{-h * .06}H{-h * .05}Z', material[0])
    line(f'M0,{-h * .04}V{-h * .45}', material[0], h * .06)
    if broken:
        flat(poly((-h * .1, -h * .46), (-h * .24, -h * .62), (-h * .1, -h * .6), (-h * .02, -h * .72), (h * .08, -h * .56), (h * .2, -h * .66),
            (h * .1, -h * .46)), material[0], .9)
        for x, y, s in ((-.34, -.86, .13), (-.04, -1.02, .16), (.3, -.9, .12), (.42, -.6, .09), (-.44, -.5, .09)):
            with at(x * h, y * h, turn=x * 170): flat(poly((0, -s * h), (s * h * .6, s * h * .5), (-s * h * .7, s * h * .4)), '#D9F2F4', .95)
    else:
        cut(f'M{-h * .24},{-h}H{h * .24}Q{h * .26},{-h * .44} 0,{-h * .44}Q{-h * .26},{-h * .44} {-h * .24},{-h}Z', material, h * .06, .5)
        flat(f'M{-h * .22},{-h * .76}H{h * .22}Q{h * .2},{-h * .47} 0,{-h * .47}Q{-h * .2},{-h * .47} {-h * .22},{-h * .76}Z',
            ('#B4503E', '#D9A441', '#6A4A8A')[int(h * 7) % 3], .8)
        line(f'M{-h * .13},{-h * .94}V{-h * .6}', '#FFFFFF', h * .05, .7)


@planet
def high_note(planet):
    """A concert hall with a bar. One has to choose."""
    dice = planet.dice
    with planet.edge:
        for i, (degrees, h) in enumerate(((0, 44), (21, 26), (43, 34), (70, 22), (100, 36), (128, 24), (158, 32), (186, 22), (214, 36), (242, 26),
                (270, 34), (300, 22), (330, 32))):
            with on(degrees, 99):
                if i in (0, 4, 8): wine_glass(h * 1.1, i == 4)
                else:
                    for dx, k in ((-5, .62), (5, .5), (0, 1)):
                        with at(dx, 2, turn=dx * 2.4): crystal(7 * k + 2, h * k, CRYSTAL)
    with planet.inside:
        cut(poly(*(spot_at(i * 20, 100 if i % 2 else 97) for i in range(18))), CRYSTAL, 3, .8)
        for i in range(18): flat(poly(spot_at(i * 20, 99), spot_at(i * 20 + 20, 99), spot_at(i * 20 + 10, 86)), ('#8FD0CC', '#4E94A0')[i % 2], .6)
        opening(88, '#2E4A62', .4, 9, rim='#A9DDE6')
        minerals(82, 16, dice, 0, 1)
        gases(82, 2, dice, 50, .8)
        hall = opening(75, '#4E2C44', 0, 12, depth=2.8, rim='#C48A3A', rule=1.2)
        with inside(hall): pool(86, 'lamp', 1.3)
        lamp(0, 0, 'lamp', 1, 120)
        for r, n, h in ((58, 22, 13), (40, 16, 13)):
            for i in range(n):
                flat(slice_(i * 360 / n + .4, (i + 1) * 360 / n - .4, r - 2, r), ('#8A5E3A', '#7A5038')[i % 2])
                degrees = i * 360 / n + 180 / n
                if r == 40 and i in (5, 6, 9): continue
                hit = abs((degrees - 62 + 180) % 360 - 180) < (46 if r == 58 else 56)
                with on(degrees, r): wine_glass(h, hit)
        for k in range(5):              # this way it went
            a = 62 + (k - 2) * 17
            line(curve(a - 5, a + 5, 32 + 2 * (k % 2)), PAPER, .9, .7)
        with on(146, 40): somebody(ROBOT, 13, True)
        with on(147, 40):
            line('M-5,0L-9,-12', OAK[0], .9)
            cut('M-7,0.4L-4,-4L-2.4,.4Z', STRAW, .4, .3)
        with on(214, 40):               # one is prepared
            wine_glass(12)
            line('M-3,-9.4Q0,-8 3,-9.4M-3,-7.2Q0,-5.8 3,-7.2', RED[0], 1.9)
            cut('M2,-8L6,-9L6.4,-3.6L4,-3.4Z', RED, .4, .3)
        cut(ring(25), PLUM, 1.6, .7)
        line(ring(23.4), LAMP, .8)
        for i in range(16):
            with on(i * 22.5, 21.4):
                halo(0, 0, 5, 'lamp', .5)
                flat(circle(0, 0, .9), '#FFE3A0')
        cut(ring(17), OAK, 1.2, .6)
        for r in (13, 9, 5): line(ring(r), OAK[1], .6)
        with on(14, 16):                # sings
            halo(0, -10, 30, 'paper', .8)
            cut('M-6,0Q-4,-9 0,-11Q4,-9 6,0Z', RED, 1, .4)
            somebody('RopeKnot LongNose CoatofSmallLamps Whistle SleepyEyes', 21)
            for x, y, s in ((13, -17, 1), (20, -22, 1.3)):
                with at(x, y, s * .8):
                    line('M0,0V-7L4,-8.4V-1.6', PAPER, .9)
                    flat(circle(-1.2, .2, 1.7, 1.2) + circle(2.8, -1.4, 1.7, 1.2), PAPER)
        with on(196, 16): somebody('GrayRobe LongHem MoonHead MoonBody MoonLegs SleepyEyes', 15)
    with planet.side:
        crystal_ball = poly(*(spot_at(i * 20, 100 if i % 2 else 97) for i in range(18)))
        cut(crystal_ball, ('#63ACB0', '#265068'), 4, .8)
        with inside(crystal_ball):
            corners = [[spot_at(i * 360 / n + r, r * dice.uniform(.94, 1.06)) for i in range(n)] for r, n in ((100, 9), (66, 9), (34, 9))]
            outer, middle, inner = corners
            tones = '#8FD0CC', '#4E94A0', '#3A7488', '#B9E6E2', '#63ACB0'
            for i in range(9):
                j = (i + 1) % 9
                for k, path in enumerate((poly(outer[i], outer[j], middle[i]), poly(outer[j], middle[j], middle[i]),
                        poly(middle[i], middle[j], inner[i]), poly(middle[j], inner[j], inner[i]), poly(inner[i], inner[j], (4, -3)))):
                    flat(path, tones[(i * 2 + k * 3) % 5], .85)
                    line(path, '#D9F2F4', .7, .45)
            crack = 'M96,-40L62,-26L54,-34L34,-14L20,-18L6,0M62,-26L58,-8L70,4M34,-14L36,6L24,16'
            with at(.8, 1.4): line(crack, '#1E3C52', 2.4)
            line(crack, '#F4FFFF', 1)
            halo(-36, -40, 50, 'glass', .6)
