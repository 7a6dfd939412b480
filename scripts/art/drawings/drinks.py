"""The four drinks of the Copper Kettle. Each stands on 0,0, is about 36 high, and shines on the counter in its own colour."""
from pub import *


def glass(path, tint='#C9E6EE', edge=.5):
    """What is left of glass when one looks through it: an edge, a shine, a breath of colour."""
    flat(path, tint, .12)
    line(path, '#E8F6FA', edge, .75)
    solid(path)


def moonlit(found):
    """What one cannot have yet: lit by the moon instead of lamps."""
    r, g, b = (int(found[1][i:i + 2], 16) for i in (0, 2, 4))
    grey = .3 * r + .5 * g + .2 * b
    return '#' + ''.join(f'{min(255, round(grey * k + base)):02X}' for k, base in ((.42, 6), (.5, 10), (.66, 24)))


def drink(colour):
    """Says that a function draws a drink, with its light on the counter."""

    def remember(draw):
        def shown():
            glowing(0, .4, 20, colour, .9, .3)
            draw()

        name = camel(draw)
        piece(-20, -56, 40, 64, (-10, -50), name)(shown)
        drawings[name + 'Moonlit'] = lambda: re.sub(r'#([0-9A-F]{6})\b', moonlit, drawings[name]())
        return draw

    return remember


@drink('#F0DA7A')
def ginger_fizz():
    """So lively that it needs a lid. Sailors, cooks, and the odd otter come for it."""
    with sheet(.5, 2):
        tumbler = 'M-6.6,-24H6.6L5.4,-1.6Q5.2,0 3.6,0H-3.6Q-5.2,0 -5.4,-1.6Z'
        flat(tumbler, gradient(*spot(0, -14), 20 * size(), [(0, '#FFE08A', 1), (.6, '#E8A23C', 1), (1, '#A8622E', 1)]))
        dice = random.Random(2)
        for _ in range(26):
            y = dice.uniform(-23, -2)
            flat(circle(dice.uniform(-4.6, 4.6), y, dice.uniform(.25, .7)), '#FFF8DC', .8)
        for x, y, r in ((-5, -24.4, 2.6), (-1.6, -26, 3), (2.4, -25.4, 2.8), (5.4, -24, 2.2)): cut(circle(x, y, r), ('#FFF3D6', '#D9B98A'), .8, .4)
        glass('M-7.4,-29H7.4L6,-1.4Q5.8,.6 4,.6H-4Q-5.8,.6 -6,-1.4Z')
        line('M-5.4,-21L-4.4,-5', '#FFFFFF', 1, .5)
        with at(6.6, -26.4, turn=30): cut(smooth((-3.6, 1), (-2.6, -2), (0, -1.6), (1.6, -3.6), (4, -1.6), (3, 1.6), (0, 2)), ('#D9B27A', '#8E6238'), .7, .4)
        pipe('M-1,-8L-6,-37l-5,-1.6', ('#EC6A50', '#8E3A3A'), 1.2)
    for x, y, r in ((-2, -32, .5), (3, -35, .4), (0, -38, .3), (5, -31, .4)): flat(circle(x, y, r), '#FFF3C8', .9)


@drink('#A79CF0')
def smoked_tea():
    """Served in a holder that was once a signal lamp. The smoke remembers people."""
    with sheet(.5, 2):
        pipe('M7,-20Q15,-20.6 14,-13T6.4,-7', BRASS, 1.6)
        tea = 'M-7.4,-22H7.4L6.6,-2Q6.4,0 4.6,0H-4.6Q-6.4,0 -6.6,-2Z'
        flat(tea, gradient(*spot(0, -12), 18 * size(), [(0, '#E2803E', 1), (.6, '#A04A30', 1), (1, '#5E2A34', 1)]))
        glass('M-7.8,-26H7.8L6.9,-1.8Q6.7,.4 4.8,.4H-4.8Q-6.7,.4 -6.9,-1.8Z')
        for y, h in ((-15, 2.2), (-2.6, 3)): cut(box(-7.6 + (-y - 15) * -.02, y, 15.2 - (y + 15) * .06, h, .8), BRASS, .7, .4)
        for i in range(5): line(f'M{-5.4 + i * 2.7},-13V-2.6', BRASS[0], .7)
        line('M-5.4,-21L-5,-17', '#FFFFFF', 1, .5)
    # A hat and a nose, for a moment.
    for width, opacity in ((3.6, .2), (2.6, .2), (1.5, .3)): line('M-1,-27C-7,-31 2,-33 -3,-37C-5,-39 -4,-40 0,-41', '#D5CFFA', width, opacity)
    with at(0, 4):
        flat(smooth((-4, -50), (-3.6, -45), (-1, -43.4), (3, -42.4), (6, -43), (6.6, -44), (9.6, -45), (9, -47), (6.6, -47.6), (6.4, -50)), '#D5CFFA', .5)
        flat('M-9,-49.4C-6,-51 -5,-52 -4.6,-54C-4,-56.6 6,-57 7,-54C7.6,-52.4 10,-51.6 13,-51.4C9,-48.6 -4,-47.6 -9,-49.4Z', '#D5CFFA', .62)


@drink('#F58C3B')
def lantern_punch():
    """A ladle of what was left of a good evening, in the lantern that burned over it."""
    with sheet(.5, 2):
        line('M-6,-28C-6,-40 6,-40 6,-28', COPPER[1], 1.5)
        line('M-6,-28.4C-6,-40.4 6,-40.4 6,-28.4', COPPER[0], .9)
        punch = 'M-8.6,-20Q-10.6,-10 -7,-2H7Q10.6,-10 8.6,-20Z'
        flat(punch, gradient(*spot(0, -14), 17 * size(), [(0, '#FFD98A', 1), (.4, '#F58C3B', 1), (1, '#B4402E', 1)]))
        for x, y, r in ((-3.6, -8, 2.6), (3.8, -12, 2.9)):
            flat(circle(x, y, r), '#F9C04E')
            line(circle(x, y, r * .8), '#FFF0C0', .4)
            for turn in (0, 60, 120):
                with at(x, y, turn=turn): line(f'M{-r * .7},0H{r * .7}', '#FFF0C0', .3)
        glass('M-7.4,-27H7.4Q11.6,-14 7.4,-1H-7.4Q-11.6,-14 -7.4,-27Z')
        line('M-7.6,-19Q-8.6,-12 -7,-6', '#FFFFFF', 1, .5)
        cut(box(-8.8, -2, 17.6, 2.8, 1), COPPER, .7, .4)
        cut('M-8.4,-26.4Q-7,-30 0,-30T8.4,-26.4Z', COPPER, .8, .4)
    with sheet(0): halo(0, -23, 14, strength=.7)
    with at(0, -19.4), sheet(0): flame(8, .8)


@drink('#FBC765')
def beacon_toddy():
    """It is served burning. Whoever sees it from the street comes in."""
    with sheet(.5, 2):
        cut(box(-6.6, -1.6, 13.2, 2.2, .9), SILVER, .6, .4)
        tower = 'M-4,-1.6L-2.4,-17H2.4L4,-1.6Z'
        cut(tower, ('#EFE4D0', '#A08C86'), 1.2, .35)
        with inside(tower), lying():
            for y in (-14.6, -7.2): cut(f'M-6,{y}H6V{y + 3.6}H-6Z', RED, 1.2, .01)
        cut(box(-3.4, -18.2, 6.8, 1.4, .4), SILVER, .4, .35)
        bowl = 'M-11,-32H11Q10,-18.6 0,-18.2Q-10,-18.6 -11,-32Z'
        flat(bowl, gradient(*spot(0, -30), 16 * size(), [(0, '#FFE9B0', 1), (.5, '#F4B740', 1), (1, '#A8692C', 1)]))
        glass('M-11.6,-34.6H11.6Q11.4,-17.6 0,-17.4Q-11.4,-17.6 -11.6,-34.6Z')
        line('M-9,-29Q-7.6,-22.6 -4,-20.6', '#FFFFFF', 1, .6)
        flat(circle(0, -32, 10.6, 1.5), '#FFF3CF')
        cut(circle(11.2, -35, 2.5), RED, .7, .4)
        line('M11.2,-37.4Q12,-40 14.4,-40.6', '#6C9647', .6)
    with sheet(0): halo(0, -38, 16, strength=.8)
    with at(0, -31.6), sheet(0): flame(13, .7)
