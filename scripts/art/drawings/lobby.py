"""The Copper Kettle from the hall. One unit is one of its back wall; whatever stands has its place at 0,0, and whatever lies is seen from
above, with the back wall at y = 0."""
from drawings import signs
from picture import inserted, thing
from pub import *
from room import over

GATES, WAY, ARCH = (-55.5, -18.5, 18.5, 55.5), 16.5, 70         # where they are, half as wide as one can walk, how high
TUB = 115
LIGHTS = 'coral', 'lamp', 'moss', 'iris'                        # each people has a harbour light of its own
HOLE = f'M{-WAY},0V{WAY - ARCH}A{WAY},{WAY} 0 0 1 {WAY},{WAY - ARCH}V0Z'


def moved(path, x, y=0): return written([(kind, [(px + x, py + y) for px, py in points]) for kind, points in segments(path)])


# ---------------------------------------------------------------------------------------------------- the room

BATH = 'M-20,0V-50Q-20,-62 -8,-62H8Q20,-62 20,-50V0Z'
ROOM = 'M-220,-130H220V0H-220Z'


@thing(220, 130, 220, 0)
def lobby_wall(self):
    """The kettle keeps the house warm, and heats the baths."""
    with outside(''.join(moved(HOLE, x) for x in GATES)):
        wall(-220, 220, -130, 0)
        for x, y, r in (-120, -22, 92), (-74, -48, 50), (-37, -48, 40), (0, -48, 40), (37, -48, 40), (74, -48, 58): wall_light(ROOM, x, y, r)
        flat(moved(BATH, TUB), '#1F5560')
        with inside(ROOM), at(TUB, 0): bathroom()
        steam_pipe()
        dusk(ROOM, 0, 20, 230)
    with at(-117, -2, .93): copper_kettle((None, None))
    for name, x, turn in ('needle1', -126, -46), ('needle2', -108, 30):
        with self.move(name, x, -38.3), at(x, -38.3, .93): needle(4.4, turn)
    with self.warmth: halo(TUB + 2, -50, 60, 'glass', .5)
    with self.move('fire', -117, -10): halo(-117, -11, 70, strength=.5)


@thing(220, 130, 220, 0)
def lobby_sconces(self):
    """Between the gates; their light lies over everything on the wall."""
    for x in -74, -37, 0, 37, 74:
        sconce(x, -48)
        halo(x, -48, 34, strength=.42)


def sconce(x, y):
    """A lamp on an arm; it lights the wall behind it."""
    line(f'M{x - 2.6},{y + 5}Q{x},{y + 6.4} {x},{y + 2.4}', BRASS[1], .8)
    with sheet(0): hanging_lamp(x, y, top=y - 3)


def bathroom():
    """Steam, tiles and a tub: where one becomes presentable."""
    with inside(BATH):
        for x in range(-24, 25, 4): line(f'M{x},-62V0', '#17424E', .3)
        for y in range(-62, 0, 4): line(f'M-20,{y}H20', '#17424E', .3)
        flat(BATH, gradient(*spot(0, -44), 44, [(0, '#F2FFF4', .95), (.2, '#9CE6CF', .8), (.55, '#2F8A88', .5), (1, '#1B3E56', 0)]))
        with sheet(.5, 2):
            cut(circle(-8, -38, 6.4, 8.4), BRASS, .6, .3)
            flat(circle(-8, -38, 5.2, 7.2), '#D8FBEF')
            flat(poly((-11, -35), (-6, -44), (-4.6, -43), (-9.6, -33)), '#FFFFFF', .8)
            with at(4, -.4, .95): tub()
            pipe('M16,-62V-20q0,3 -3,3', BRASS, 1.3)
        with sheet(0): hanging_lamp(2, -54, 'glass', .9, -62)
        for x, y, k in (-12, -12, 1), (8, -26, 1.3), (14, -40, 1.1):
            with at(x, y, k): flat(smooth((-7, 0), (-3, -3), (2, -2), (7, -3), (5, 1.4)), '#EAFBF4', .16)
    frame = f'M-23,0V-51Q-23,-65 -9,-65H9Q23,-65 23,-51V0H20V-50Q20,-62 8,-62H-8Q-20,-62 -20,-50V0Z'
    with sheet(.6, 3): cut(frame, ('#3F7F86', '#1D3F4C'), .8, .4)


def tub():
    """On lion's feet, and fuller than it should be."""
    for x in -8, 8: cut(f'M{x - 1.4},-3H{x + 1.4}L{x + .6},0H{x - .8}Z', BRASS, .3, .25)
    for x, y, r in (-8, -11.4, 2.2), (-4.6, -12.6, 2.6), (-.6, -12, 2.2), (3, -12.8, 2.5), (6.8, -11.6, 2.4):
        cut(circle(x, y, r), ('#E4F0EA', '#9CC4C4'), .5, .3)
    cut('M-11.4,-11.4H11.4Q11,-2.4 6,-2.4H-6Q-11,-2.4 -11.4,-11.4Z', LINEN, 1.3, .45)
    cut(box(-12.2, -12, 24.4, 1.6, .8), BRASS, .4, .35)


def steam_pipe():
    """From the kettle to the baths, above all doors."""
    with sheet(.6, 3, .6, 1.6):
        pipe(f'M-120,-64V-74.5Q-120,-78 -116.5,-78H{TUB + 12}Q{TUB + 16},-78 {TUB + 16},-74.5V-65', COPPER_SKIN, 3)
        for x in -92, -46, 0, 46, 92: cut(box(x - 1.4, -80.4, 2.8, 4.8, .6), BRASS, .5, .35)
        with at(80, -78): wheel(3.4, RED, 5, .9)
    with sheet(.5, 2), at(26, -79.6, .9): props.gull()          # it is warm up there


@thing(240, 0, 240, 130)
def lobby_floor(self):
    """The middle of the harbour, where people meet."""
    boards = 'M-240,0H240V130H-240Z'
    dice = random.Random(4)
    for i in range(58):
        x = i * 8.4 - 243.6
        flat(f'M{x},0h8.4V130h-8.4Z', dice.choice(('#4E3743', '#4A3440', '#45313F', '#503844', '#4A3440')))
        line(f'M{x},0V130', '#281C2C', .34, .8)
        for y in dice.uniform(2, 60), dice.uniform(60, 126): line(f'M{x},{y}h8.4', '#281C2C', .34, .8)
    flat(boards, gradient(0, 30, 180, [(0, '#F0A85C', .42), (.4, '#B4603E', .26), (1, '#3A2A48', 0)], .6))
    flat(boards, gradient(-120, 14, 90, [(0, '#F0A050', .4), (.4, '#B4603E', .2), (1, '#3A2A48', 0)], .7))
    with at(0, 42.5): rose(24)
    dusk(boards, 0, 26, 230, .9)


def rose(r):
    """Brass in the boards."""
    for k, width, opacity in (1, .8, .8), (.86, .36, .6), (.4, .36, .6): line(circle(0, 0, r * k), '#B07A3C', width, opacity)
    for i in range(16):
        a, long = i * math.pi / 8, (1.06, .5, .72, .5)[i % 4] * r
        for side, tone in (-1, '#C48A3A'), (1, '#7A4B2E'):
            b = a + side * math.pi / 8
            flat(poly((0, 0), (long * math.sin(a), -long * math.cos(a)), (r * .2 * math.sin(b), -r * .2 * math.cos(b))), tone, .8 if i % 2 == 0 else .5)


# Where guests hang up their lamps, on ropes below the beams: from and to, how deep they hang, how many.
ROPES = (-174, -94, -52, -94, 9, 14), (-52, -94, 54, -94, 8, 13), (54, -94, 174, -94, 9, 13)


@thing(230, 130, 230, 40)
def lobby_ceiling(self):
    """Beams that no lamp reaches. 0,0 is 98 above the floor."""
    with sheet(.7, 5, 0, 2):
        for x in -168, -74, -24, 24, 74, 168: cut(f'M{x - 3},-30H{x + 3}V8L{x + 1.6},12H{x - 1.6}L{x - 3},8Z', ('#281C2E', '#140F1A'), .8, .3)
        cut('M-230,-130H230V2.4H-230Z', ('#1D1627', '#0E0B16'), .8, .3)
    with lying():               # seen only when one looks up
        for y in range(-4, -130, -9): line(f'M-230,{y}H230', '#120D1A', .5)
        for x in -168, -74, -24, 24, 74, 168: cut(poly((x - 4, 0), (x + 4, 0), (x * 1.3 + 6, -130), (x * 1.3 - 6, -130)), ('#2A1E32', '#140F1A'), .9, .3, .2)
        for i in range(12): flat(f'M-230,-130H230V{-i * 7 - 12}H-230Z', INK, .14)
    for x0, y0, x1, y1, sag, _ in ROPES:
        line(smooth(*[(x0 + (x1 - x0) * i / 12, y0 + 98 + 4 * sag * i / 12 * (1 - i / 12)) for i in range(13)], closed=False), '#120F1E', .4)


def guest_lamp(lit):
    """Everybody who comes in hangs up a lamp, and takes it along. Hangs from 0,0."""
    line('M0,0V1.2', '#120F1E', .3)
    flat('M-1.5,2.2Q0,.2 1.5,2.2Z', '#5B3A34' if lit else '#232A44')
    flat('M-1.2,2.2H1.2L1.5,3.8L1.1,5.2H-1.1L-1.5,3.8Z', '#FFE9B0' if lit else '#1E2742')
    if lit: flat('M0,2.7Q1,4 0,4.9Q-1,4 0,2.7Z', '#F4A22E')
    flat(box(-1.3, 5.1, 2.6, .6, .2), '#5B3A34' if lit else '#232A44')
    if lit: halo(0, 3.8, 11, strength=.7)


@thing(11, 8, 11, 16)
def lobby_lamp(self): guest_lamp(True)


@thing(3, 1, 3, 7)
def lobby_lamp_out(self): guest_lamp(False)


@thing(170, 34, 5, 2)
def lobby_counter(self):
    """Where one leans. Its right end stands at 0,0; four taps for four drinks."""
    with sheet(.5, 1.6):
        pipe('M-66,-28H-39', BRASS, 1.7)
        for i, tone in enumerate((LAMP, CORAL, IRIS, GLASS)):
            x = i * 7 - 63
            pipe(f'M{x},-28V-25q0,1.6 1.8,1.8', BRASS, 1.1)
            cut(box(x - .9, -34, 1.8, 5.4, .8), (tone, mix(tone, INK, .5)), .3, .25)
    with sheet(.7, 4):
        cut('M-170,-19H-2L0,-16V0H-170Z', ('#5C3B3C', '#2C1D28'), 1, .4)
        with lying():
            for x in range(-167, -10, 14):
                line(box(x, -13, 11, 10, .8), '#341F2A', .6)
                line(box(x + .5, -12.5, 10, 9, .6), '#8A5A48', .2, .6)
        pipe('M-170,-2.4H-.6', BRASS, 1)
        cut('M-172,-21.4H1L3,-17.6H-172Z', ('#9A6A44', '#55363A'), .6, .4)


# ---------------------------------------------------------------------------------------------------- gates

@thing(22, 76, 22, 0)
def lobby_gate(self):
    """The frame of a way out."""
    r = WAY + 2.4
    with inside(ROOM), sheet(.6, 3): cut(f'M{-r},0V{WAY - ARCH}A{r},{r} 0 0 1 {r},{WAY - ARCH}V0H{WAY}V{WAY - ARCH}A{WAY},{WAY} 0 0 0 {-WAY},{WAY - ARCH}V0Z',
                           ('#7A4E46', '#33222C'), .9, .35)


@thing(1, 72, 18, 1)
def lobby_gate_leaf(self):
    """The left one; it hangs at 0,0. Closed, a gate is only a window."""
    spring = WAY - ARCH
    with inside(moved(HOLE, WAY)), sheet(.35, 1.4):
        line(f'M.4,0V{spring}H{WAY}M{WAY},0V{-ARCH}M.4,{spring}A{WAY},{WAY} 0 0 1 {WAY},{-ARCH + .4}', '#4A2F36', 1.3)
        line(f'M{WAY},{spring}L{WAY - 13.6},{spring - 10}', '#4A2F36', .8)
        cut(f'M0,-12H{WAY}V0H0Z', ('#6A4440', '#33222C'), .6, .3)
        line(box(2, -9.6, WAY - 4, 7.4, .6), '#3A2630', .5)
        cut(circle(WAY - 2.4, -16, .9), BRASS, .3, .2)


def lobby_view(self, ship, light, dress):
    """Night, a pier that runs away from the threshold, and who lies there."""
    frame = 'M-21,-84H21V0H-21Z'
    flat(frame, gradient(0, -24, 62, [(0, '#2C4270', 1), (.35, '#1E2F56', 1), (.7, '#14203C', 1), (1, '#0E1628', 1)]))
    dice = random.Random(ship)
    for _ in range(12): flat(circle(dice.uniform(-20, 20), dice.uniform(-80, -44), dice.choice((.16, .22, .32))), PAPER, .9)
    flat(poly((-13, 0), (-4.4, -13), (4.4, -13), (13, 0)), '#3A3350')
    for i in range(5): line(f'M{-4.4 - i * 1.8},{i * 2.8 - 12.4}H{4.4 + i * 1.8}', '#1B1830', .4)
    for side in -1, 1:
        for x, y, high in (5.6, -10, 3), (8.8, -6, 4): line(f'M{side * x},{y}v{-high}', '#55648E', .7)
    near, far = (over(colour, '#1E2F56') for colour in LIGHT[light][1:3])
    with self.warmth: flat(frame, gradient(0, -32, 48, [(0, mix(near, far, .4), .8), (.3, far, .6), (.7, far, .22), (1, far, 0)]))
    with self.move('ship', 0, -33), at(-11.6, -37, .056): dress(ship)


def painted(swatch):
    """A ship in the paint of its people, as the game paints hulls."""
    light = lambda colour: sum(int(colour[i:i + 2], 16) * k for i, k in ((1, .299), (3, .587), (5, .114))) / 255

    def cover(found):
        blue = min(1, max(0, (int(found[0][5:], 16) - int(found[0][1:3], 16)) / 12.75))
        k = min(1.3, light(found[0]) / .27)
        return mix(found[0], '#' + ''.join(f'{min(255, round(int(swatch[i:i + 2], 16) * k)):02X}' for i in (1, 3, 5)), blue * blue * (3 - 2 * blue))

    def change(group, svg):
        if group == 'interior': return ''
        return re.sub('#[0-9A-F]{6}', cover, svg) if group == 'exterior' else svg

    return lambda ship: inserted(ship, change)


def patched(ship):
    """The flag is mended with somebody else's flag, and so is the ship."""
    tones = '#3B4E78', '#6A444A', '#4D6148', '#3B4E78', '#7A5A3C', '#4D6148', '#6A444A'
    patches = ''.join(f'<path d="{box(x, y, 41, 36, 0)}" fill="{tones[(i * 3 + j * 5) % 7]}" fill-opacity=".8"/>'
                      for i, x in enumerate(range(-14, 314, 41)) for j, y in enumerate(range(-7, 137, 36)))
    inserted(ship, lambda group, svg: '' if group == 'interior' else svg + patches if group == 'exterior' else svg)


SHIPS = ('ShipSprat', patched), ('ShipKeeper', painted('#334F3B')), ('ShipSeedling', painted('#5A3763')), ('ShipTiptoe', painted('#6F7391'))
for i, ((ship, dress), light) in enumerate(zip(SHIPS, LIGHTS), 1):
    thing(20.5, 84, 20.5, 0, name=f'LobbyView{i}', ship=ship, light=light, dress=dress)(lobby_view)


def carpet(self, light, width):
    """Light that falls out of a door, onto the floor."""
    tone, near = LIGHT[light][:2]
    with self.warmth:
        for i in range(7):
            half = width / 2 + 2.4 - i * .9
            fade = gradient(0, 0, 46, [(0, tone, .16), (.3, near, .1), (.65, near, .04), (1, near, 0)])
            flat(poly((-half, 0), (half, 0), (half * 1.25, 46), (-half * 1.25, 46)), fade)


for name, light, width in *((f'LobbyCarpet{i}', light, 33) for i, light in enumerate(LIGHTS, 1)), ('LobbyCarpetBath', 'glass', 38):
    thing(36, 0, 36, 46, name=name, light=light, width=width)(carpet)


@thing(17, 20, 17, 0)
def lobby_pier(self):
    """Lies behind the sill of a gate."""
    with inside('M-16.6,-20H16.6V0H-16.6Z'):
        flat('M-16.6,-20H16.6V0H-16.6Z', '#3A3350')
        for y in range(-18, 0, 3): line(f'M-17,{y}H17', '#1B1830', .4)


def flag(self, sign):
    """Hangs over the gate of a people."""
    with sheet(.5, 1.6), at(-6, 0, .5): sign()


for i, sign in enumerate((signs.pirate_icon, signs.federation_icon, signs.zelvari_icon, signs.gray_icon), 1):
    thing(7, 1, 7, 14, name=f'LobbyFlag{i}', sign=sign)(flag)


# ---------------------------------------------------------------------------------------------------- what shows the way

@thing(16, 30, 16, 16)
def lobby_sign(self):
    """Hangs on two chains, and turns slowly when it is the way to go."""
    near = LIGHT['glass'][1]
    line('M-4,-28V-5M4,-28V-5', '#141A2C', .4)
    with sheet(.5, 2):
        cut(circle(0, 0, 7.4), (mix('#3A2A3C', near, .14), '#1A1424'), .6, .5, .9)
        line(circle(0, 0, 6.2), near, .5, .9)
        flat('M-4,-.6H4Q3.8,3.2 1.8,3.2H-1.8Q-3.8,3.2 -4,-.6Z', near)
        for x in -1.8, 1.8: line(f'M{x},3.2v1', near, .7)
        for x, y, r in (-2.2, -2, .9), (0, -3, 1.1), (2.2, -2.2, .8): flat(circle(x, y, r), near)
    halo(0, 0, 16, 'glass', .5)


@thing(8, 8, 8, 8)
def lobby_stud(self):
    """White, since the way gives it its colour: brass at rest, and light that runs."""
    flat(circle(0, 0, 1.9), '#2A1D2C')
    flat(circle(0, 0, 1.4), '#FFFFFF')


@thing(18, 18, 18, 18)
def lobby_ring(self):
    """Of light, under one's own feet."""
    line(circle(0, 0, 9.4), LAMP, .8)
    halo(0, 0, 17, strength=.4)


@thing(4, 18, 4, 0)
def lobby_ring_point(self):
    """Towards the next step: up, until it is turned."""
    flat(poly((0, -14.8), (3, -10.4), (-3, -10.4)), LAMP)


@thing(6, 6, 6, 6)
def lobby_landing(self):
    """Where the last tap leads."""
    for r, width, opacity in (5.4, .5, .9), (3.2, .34, .6): line(circle(0, 0, r), PAPER, width, opacity)
    flat(circle(0, 0, 1.1), PAPER)


# ---------------------------------------------------------------------------------------------------- furniture

@thing(9, 22, 9, 3)
def lobby_lectern(self):
    """The book in which everybody has signed who ever left with a ship."""
    flat(circle(0, .2, 5, 1.2), '#070A14', .4)
    with sheet(.5, 2):
        cut('M-2.4,0L-1.4,-10H1.4L2.4,0Z', WOOD, .7, .35)
        cut('M-6,-10.4L6,-13.4L6.6,-11.4L-5.6,-8.4Z', OAK, .5, .35)
        cut('M-5.8,-11.2Q-3,-14 0,-12.4Q2.6,-15 5.6,-14L6,-13.6L.4,-12L-5.4,-10.6Z', PAGE, .4, .3)
        line('M3.6,-14L6.6,-20', PAPER, .5)


@thing(13, 15, 13, 4)
def lobby_table(self): table()


@thing(5, 6, 5, 3)
def lobby_seat(self):
    flat(circle(0, .1, 4, 1), '#070A14', .4)
    with sheet(.5, 2): barrel(5.6, 4.4)
