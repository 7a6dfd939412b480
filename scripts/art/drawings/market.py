"""The market at night: awnings over the stalls, the lamps that tell a price, and what stands around whoever sells. Lengths are those
of the screen; scenes have 13 pixels to a unit, of which somebody is 19 high."""
from picture import picture
from pub import *

COPPERY, KEY = ('#A8623E', '#5B2C30'), ('#F4EBDA', '#B8A88E')


def fade(x, y, x2, y2, *stops):
    """Colours along a line, as (where, colour, how strong)."""
    (x, y), (x2, y2), name = spot(x, y), spot(x2, y2), new_id()
    add(f'<defs><linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="{number(x)}" y1="{number(y)}" x2="{number(x2)}" y2="{number(y2)}">'
        + ''.join(f'<stop offset="{where}" stop-color="{colour}" stop-opacity="{strong}"/>' for where, colour, strong in stops) + '</linearGradient></defs>')
    return f'url(#{name})'


# ---- Stalls ----

def awning(name, cloth, lit=True):
    """Stripes of cloth that hang out over the goods. It is night: only the lamp below reaches their hem."""
    @picture(1124, 76, name, dark=0, fits='none')
    def hanging():
        w, h, n, slant = 1124, 40, 12, 10
        step = w / n
        d = f'M{slant},0H{w - slant}L{w},{h}' + f'a{step / 2},{step / 2.9} 0 0 1 {-step},0' * n + 'Z'
        with at(0, 5): flat(d, '#05080F', .35)
        flat(d, cloth[0])
        with inside(d):
            for i in range(0, n, 2):
                a, b = slant + i * (w - 2 * slant) / n, slant + (i + 1) * (w - 2 * slant) / n
                flat(f'M{a},0H{b}L{(i + 1) * step},{h}v40h{-step}v-40Z', PAGE[0])
            dark = .38 if lit else .72
            flat(box(0, 0, w, 80, 0), fade(0, 0, 0, 74, (0, '#141B30', dark + .24), (.6, '#1B1B30', dark + .04), (1, '#5A3038' if lit else '#141B30', dark - .1)))
        line(f'M{slant},1H{w - slant}', PAPER, 2, .25)


awning('AwningRed', RED)
awning('AwningTeal', TEAL)
awning('AwningGold', ('#D9A040', '#8F6030'))
awning('AwningDark', BLUE, False)


# ---- The price, as lamps ----

def bulb(name, side, glow_, wide, high, colour):
    @picture(side, side, name, dark=0)
    def shining():
        m = side / 2
        flat(circle(m, m, m), gradient(m, m, m, [(0, '#F4B740', glow_), (.25, '#F4B740', glow_ * .5), (.55, '#F4B740', glow_ * .16), (1, '#F4B740', 0)]))
        flat(box(m - 2.5, m - high - 4, 5, 5, 1), '#2A2233')
        flat(circle(m, m, wide, high), colour)


bulb('PriceLamp', 56, .55, 4.6, 5.6, '#FFD98A')
bulb('PriceLampNow', 132, .85, 7.5, 9, '#FFF3CC')


@picture(84, 76, 'PriceTag', dark=0)
def price_tag():
    """What the player asks. It hangs on a thread."""
    lamp(0, 30, 'lamp', .8, 200)
    line('M40,0L42,30', PAPER, 1.5, .8)
    with at(42, 46, turn=-5):
        with sheet(.6, 4): cut('M-34,-16H34V20H-34Z', PAGE, 3, 1)
        flat(circle(0, -11, 2.6), INK)


# ---- Behind the counter ----

def night(w, h):
    dice = random.Random(4)
    flat(box(0, 0, w, h, 0), '#182039')
    for _ in range(26): flat(circle(dice.uniform(1, w), dice.uniform(0, h * .5), dice.choice((.07, .1, .13))), PAPER, .7)
    for x in range(-4, int(w), 26):
        with at(x, h - 38):
            flat('M0,39V27L4,24.4L8,27V25.4L12.4,22.8L17,25.4V28H22V26.4L25,24.4L28,26.4V39Z', '#131B31')
            for a, b in ((3, 28), (6, 28), (12, 27), (24.6, 28)): flat(box(a, b, .9, 1.1, .1), '#F0B45A', .8)


def dusk_at_the_edge(w, h):
    flat(box(0, 0, w, h, 0), gradient(*spot(w / 2, h * .56), w * .72 * size(), [(0, '#0A0D1A', 0), (.62, '#0A0D1A', 0), (1, '#0A0D1A', .72)]))


def counter(w):
    cut(box(-1, .9, w + 2, 8, 0), ('#5B3D40', '#33232C'), .6, .3)
    with sheet(.5, 1): cut(box(-1, .2, w + 2, 1.5, .3), OAK, .5, .3)


def scene(w, h, fits, light):
    """In units, for a place of any shape."""
    def remember(draw):
        def drawn():
            with at(0, 0, 13):
                lamp(*light)
                draw()
        drawn.__name__ = draw.__name__
        return picture(round(w * 13), round(h * 13), dark=0, fits=fits)(drawn)
    return remember


@scene(53.6, 38, 'xMidYMax slice', (40, 8))
def market_night():
    night(53.6, 38)
    glowing(39, 22, 27, '#F0A050', .62)
    glowing(14, 28, 20, '#C2603E', .34)
    dusk_at_the_edge(53.6, 38)


@scene(53.6, 6.4, 'none', (40, -20))
def market_counter(): counter(53.6)


@scene(76, 43, 'xMinYMax slice', (20, 12))
def own_stall():
    """The player's own, with a lantern of its own."""
    night(76, 43)
    glowing(18, 15, 27, '#FFC060', .85)
    glowing(50, 30, 26, '#C2603E', .36)
    with sheet(.6, 1.4): pipe('M2.4,44V-1', OAK, 1.4), pipe('M28,44V-1', OAK, 1.4)
    line('M20,-1V9.6', '#141A2C', .35)
    with at(20, 13, 1.15):
        with sheet(.3):
            cut('M-.7,-2.9H.7L2.2,-1.4H-2.2Z', BRASS, .4, .25), cut(box(-1.6, 1.5, 3.2, .8, .2), BRASS, .3, .2)
        flat('M-1.5,-1.5H1.5Q2,.2 1.2,1.6H-1.2Q-2,.2 -1.5,-1.5Z', '#FFEFC4')
        flat('M0,-1Q1.1,.4 0,1.2Q-1.1,.4 0,-1Z', '#FBC765')
        glowing(0, 0, 9, '#FFD98A', .6)
    dusk_at_the_edge(76, 43)


# ---- The till ----

@picture(712, 736, 'Till', dark=0)
def till():
    """An old one of copper. Its drawer and its keys are drawn apart: they move."""
    lamp(110, -240, 'lamp', 1, 1300)
    with at(12, 44):
        body, crown = 'M34,214H626L654,690H6Z', 'M70,214V60Q70,22 112,22H226Q330,-34 434,22H548Q590,22 590,60V214Z'
        line('M636,380H676V300', STEEL[1], 14), line('M634,378H674V300', STEEL[0], 8)
        cut(box(660, 252, 30, 58, 14), RED, 6, 1.6)
        with sheet(.7, 18, 3, 8):
            cut(crown, COPPERY, 8, 2)
            cut(body, COPPERY, 9, 2)
        with at(330, 18): flat(star(4, 16, 5.4), '#F0C27A')
        glass = box(100, 52, 460, 142, 10)
        flat(glass, '#1A1118')
        flat(glass, gradient(330, 60, 300, [(0, '#FFD98A', .55), (.5, '#B4603E', .35), (1, '#3A2030', .2)]))
        line(glass, '#E8B46A', 2.5)
        flat(body, gradient(330, 234, 620, [(0, '#FFB45A', .12), (.3, '#7A3A3A', .12), (.75, '#1A1428', .52), (1, '#141020', .72)]))
        line('M56,236H604L628,668H32Z', '#E8A86A', 1.6, .45)
        for side in (-1, 1):
            with at(330 + side * 262, 640, 1, flip=side < 0): line('M0,0Q-34,-6 -36,-40M0,0Q-10,-34 -4,-66M0,0Q-58,4 -84,-6', '#D98F58', 2.2, .5)


@picture(712, 116, 'TillDrawer', dark=0)
def till_drawer():
    lamp(110, -900, 'lamp', 1, 1600)
    with at(12, 8):
        with sheet(.7, 10, 2, 6): cut(box(-12, 0, 684, 96, 12), WOOD, 8, 2)
        cut(box(20, 16, 620, 62, 8), OAK, 6, 1.6)
        cut(box(268, 40, 124, 16, 8), BRASS, 4, 1.4)


@picture(84, 92, 'TillKey', dark=0)
def till_key():
    """A round paper key in a brass ring, on its stalk."""
    lamp(-40, -120, 'lamp', 1, 400)
    flat(circle(42, 50, 39), '#2A1720', .75)
    cut(circle(42, 41, 39), BRASS, 4, 1.6)
    cut(circle(42, 40, 32), KEY, 3, 1.4)


@picture(74, 120, 'TillFlag', dark=0, fits='none')
def till_flag():
    lamp(-20, -60, 'lamp', 1, 300)
    cut(box(0, 0, 74, 126, 5), KEY, 5, 1.6)
