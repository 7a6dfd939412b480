"""What every story is told in: curtain, valance, footlights, the lamp over whoever speaks. 8 pixels to a unit."""
from picture import picture
from props import *
from room import group, hanging_lamp, shadow
from stage import HEIGHT

VELVET, CORD = ('#8A3B48', '#4A2038'), ('#D9A044', '#7A4B2E')


def folds(edge, count, low, waist=None):
    """Curtain after curtain, each a little narrower than the one behind it: what is left of each is a fold."""
    for i in range(count, 0, -1):
        above, middle, below = edge(i / count)
        side = (f'C{above},{waist * .5} {middle + 2},{waist * .74} {middle},{waist}C{middle + 1},{waist + 10} {below},{waist + 22} {below + .6},{low}'
                if waist else f'L{below},{low}')
        cut(f'M-4,-3H{above}{side}H-4Z', VELVET, 1.3, .32, .5)


@picture(28, HEIGHT, lit_from=(84, 24), dark=.6)
def stage_curtain():
    """The left one, tied to the side."""
    width, tie = 20, 62
    edge = lambda k: (width * k, width * (.28 + .3 * k), width * (.06 + .8 * k))       # above, at the cord, below
    folds(edge, 6, HEIGHT + 2, tie)
    end = edge(1)[1]
    cut(f'M-4,{tie - 1.6}Q{end * .5},{tie + 1.4} {end + .8},{tie - 1}V{tie + 1.4}Q{end * .5},{tie + 4} -4,{tie + 1.2}Z', CORD, .6, .3)
    for x in (end - 1.4, end + .2):
        cut(f'M{x - .5},{tie + 1}H{x + .5}L{x + 1},{tie + 8}H{x - 1}Z', CORD, .5, .25)
        cut(circle(x, tie + 2, 1), CORD, .4, .25)


@picture(128, HEIGHT, lit_from=(150, 90), dark=.6)
def stage_curtain_closed():
    """The left half, before the play and after it."""
    width = 124
    count, low = 17, HEIGHT - 1.4
    folds(lambda k: (width * k, 0, width * (k + .012 * math.sin(k * 40))), count, low)
    for i in range(count):      # between two folds the velvet goes back into the dark
        x = width * i / count
        for wide, dark in ((4.4, .16), (2.8, .2), (1.4, .26)): flat(f'M{x + .4},-1h{wide}L{x + wide * .9},{low - .4}H{x + .5}Z', '#2C1529', dark)
    line(f'M-2,{HEIGHT - 4.6}H{width - .6}', CORD[0], .9)
    line(f'M-2,{HEIGHT - 6.4}H{width - .6}', CORD[1], .5)


@picture(480, 10, lit_from=(240, 40), dark=.7, fits='xMidYMin slice')
def stage_valance():
    """Two sheets with scallops and a fringe. Longer than any screen."""
    drop, step = 5, 15
    for shift, low, tone in ((step / 2, drop + 1.6, (VELVET[1], '#2C1529')), (0, drop, VELVET)):
        path = f'M{-step - shift},{drop * .45}' + f'q{step / 2},{low - drop * .2} {step},0' * (480 // step + 3)
        cut(path + f'V-4H{-step - shift}Z', tone, 1.1, .3, .5)
        if not shift: line(path, CORD[0], .5, .8)


@picture(200, 130, dark=0)
def stage_lamp():
    """Hangs on a long cord over whoever speaks, and warms the painted sky behind them. The flame is at 100,24."""
    light = [(0, '#FFE9A8', .9), (.05, '#F6C55F', .7), (.14, '#D98F45', .44), (.34, '#A8623F', .28), (.6, '#6A3F4C', .16), (1, '#3A2A48', 0)]
    flat(circle(100, 24, 98), gradient(100, 24, 98, light))
    hanging_lamp(100, 23, scale=1.8, top=0)


@picture(240, HEIGHT, dark=0, fits='none')
def stage_dusk():
    """Lies over set, speaker and curtains: the corners of a theatre are dark."""
    whole = f'M0,0H240V{HEIGHT}H0Z'
    flat(whole, gradient(104, 42, 160, [(0, INK, 0), (.32, INK, 0), (.64, '#0B0F1E', .42), (1, '#070A15', .84)], .8))


def shell(tones):
    """From behind, as the house sees it."""
    cut('M-5,0C-5.4,-3.4 -3,-5.6 0,-5.6C3,-5.6 5.4,-3.4 5,0Z', tones, .7, .3)
    for x in (-2.6, 0, 2.6): line(f'M{x * .4},-.2L{x},-5', tones[1], .3, .8)


@picture(40, 24, lit_from=(20, 14), dark=0)
def footlight():
    flat(circle(20, 19, 19), gradient(20, 19, 19, [(0, '#FFE9A8', .8), (.12, '#F6C55F', .55), (.4, '#D98F45', .22), (1, '#A8623F', 0)]))
    with at(20, 24): shell(BRASS)


@picture(40, 24, lit_from=(-40, -40), dark=0)
def footlight_out():
    with at(20, 24): shell(STEEL)


@picture(20, 16, lit_from=(-10, 0), dark=.5)
def stage_gull():
    """Sits on whatever is dark or in the way, and looks at you."""
    with at(7, 15.6, 1.3): watching_gull()
