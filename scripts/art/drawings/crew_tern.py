"""Old Tern, who tells stories and lights what you should touch. He looks like the bird: a black cap down to the eyes, a red bill,
a pale coat with two long tails, red feet."""
from figure import *

CAP, MANTLE, BILL, DOWN = ('#262C48', '#12162A'), ('#AEB9CE', '#66739A'), ('#DB5A44', '#8E3440'), ('#F1EADF', '#B3A9B4')
SKIN, DARK, LIPS = ('#E3AB8A', '#AC6E58'), '#1B1626', '#6B2B2E'


def tern(slot, region, **more): return part(slot, f'OldTern_{region}', of='OldTern', **more)


@tern('head', 'head')
def face():
    cut('M-13,-9C-14,-22 -6,-27 2,-27C11,-27 15,-21 14.5,-12C14.5,-4 9,1 1,1C-7,1 -12.5,-3 -13,-9Z', SKIN, 1.6)
    flat(circle(-5, -11.6, 2.7, 3.5), SKIN[1])
    flat(circle(-5.3, -11.8, 1.4, 2.1), SKIN[0])
    flat(circle(4.6, -8, 3.2, 2.1), '#E8604C', .4)
    cut('M11.2,-12.8C15,-15 21,-13 26.6,-8C27.2,-7 26.6,-6.4 25.6,-6.4C21,-5.4 15,-4.6 11.6,-6.4Z', BILL, 1)


@tern('headdress', 'cap')
def cap():
    """Down to the eyes, and a crest at the back that will not lie flat."""
    cut('M-15.6,-12C-19,-9.4 -24,-7.6 -27,-8.6C-25,-10.4 -22.6,-12.6 -22,-15C-23.4,-15 -24.4,-15.6 -25.4,-17C-22,-17 -19,-19 -17.4,-21.6'
        'C-15,-31 -6,-34.6 2,-34.4C12,-34.2 17.4,-27.6 16.8,-18.8'
        'C9,-21.6 -1,-20.4 -6,-16.4C-9,-14.2 -11.6,-12.6 -15.6,-12Z', CAP, 2.6)
    line('M-15,-17.4C-8,-24 4,-26.4 16.4,-22.8', '#3C4670', 1.3)
    cut(circle(9.4, -27, 2.7), ('#F4B740', '#A56B2E'), .8)


def beard():
    cut('M-10.4,-12.6C-8,-11.4 -7.6,-6 -4,-4.6C0,-4 3,-6.4 6,-7C9,-8 13,-7.6 15.4,-5C17,-2 15.6,.6 14.6,2.8C13.4,4 11.6,7 9,7.4C7,9.6 4,11.4 1.4,10.4'
        'C-2,10.6 -5,8 -6.6,5.4C-9.4,3.8 -10.4,.4 -10,-2.4C-11.8,-5 -12,-9.4 -10.4,-12.6Z', DOWN, 2.2)
    line('M-6.6,-3.4C-6.6,.6 -5,3.6 -2.6,5.6M.6,-1.6C1,1.6 2.4,4.4 4.6,5.6M9.4,2.2C10.2,3 10.8,3 11.8,2.8', DOWN[1], .9, .8)


def moustache():
    cut('M3,-5.4C6,-9.2 12,-9.2 17,-5C18.6,-3.4 17.6,-1.8 15.8,-2.4C12.4,-4.6 9.6,-3.4 7,-3C4,-2.6 1,-1.6 0,-3C.2,-4.4 1.6,-4.6 3,-5.4Z',
        ('#FFFBF2', '#C4BAC0'), .8)


SAYS = {
    '': lambda: line('M6.4,-1.4Q9,-.2 11.4,-1.8', LIPS, 1.4),
    'open': lambda: flat('M5,-3H12.6C12.6,2.8 6,3.2 5,-3Z', LIPS),
    'o': lambda: flat(circle(9.4, -.4, 1.9, 2.3), LIPS),
    'wry': lambda: line('M6.6,-.8Q9.4,-.2 12,-2.6', LIPS, 1.4),
    'shout': lambda: (flat('M4,-3.4H13.4C14,5.6 4.6,6.4 4,-3.4Z', LIPS), flat('M5.8,2.6Q9,.4 12,2.2Q9.4,5 5.8,2.6Z', '#E8604C')),
    'grit': lambda: (flat('M4.6,-2.6H13Q13.4,1.6 9,1.8Q5,1.6 4.6,-2.6Z', LIPS), flat('M5.6,-2H12V.2Q9,.9 5.9,.2Z', '#FFF8EA'))}
for way, lips in SAYS.items():
    tern('mouth', f'mouth-{way}'.rstrip('-'))(lambda lips=lips: (beard(), lips(), moustache()))


@tern('brows', 'brows')
def brows():
    """White, and always on the move."""
    flat('M2.6,-17.4C4,-19.8 7.4,-20 9.4,-17.8C7.4,-18 5,-17.4 3.4,-16.2Z', DOWN[0])
    flat('M10.8,-17.8C12.4,-19.8 14.8,-19.4 16,-17.2C14.4,-17.8 12.6,-17.6 11.6,-16.8Z', DOWN[0])


@tern('clothes', 'coat')
def coat():
    cut('M-11.4,4C-13,-8 -12,-21 -6,-24.5C-2,-26.5 5,-26.5 8,-23.5C12,-19 13.4,-7 12.6,5Q0,9 -11.4,4Z', ('#EDE6DA', '#A9A1AE'), 2.4)
    cut('M-12.4,4.6C-13.6,-8 -12,-21 -6,-24.5L3.4,-25.6C7,-17 7.4,-8 4.6,4.4Q-4,7 -12.4,4.6Z', MANTLE, 3)
    for y in -15, -8.6, -2.2: flat(circle(9, y, 1.05), '#4A5678')
    cut('M-8,-24C-3,-29.6 7,-29.6 10.6,-23C5,-18.4 -4,-18.4 -8,-24Z', ('#DB5A44', '#8E3440'), 1.4)


@tern('clothes', 'coat-ribbon', pivot=(-7, 0))
def coat_tails():
    """Two, like the streamers of a tern."""
    cut('M-3,-4L-12.4,-5C-14,3 -19,10 -30,14C-25,13.6 -22,13 -20.4,12C-22,15.4 -26,19 -31,21.6C-19,21 -9,14 -4,5.4Z', ('#8F9CB8', '#4A5678'), 1.6)


sleeve = lambda tone: (cut('M-3.9,0A3.9,3.9 0 0 1 3.9,0L3.3,25.4H-3.3Z', tone, 2), cut(box(-3.7, 22.6, 7.4, 3.6, .8), ('#EDE6DA', '#A9A1AE'), .8))
trouser = lambda tone: cut('M-4.4,-1A4.4,4.4 0 0 1 4.4,-1L3.6,19.6H-3.6Z', tone, 2.2)
boot = lambda tone: (cut('M-4.6,-7C-5,-1 -5,1.5 -4.2,2.6H9C10.4,-.8 6.4,-3 4.2,-3.8L3.8,-8Z', tone, 1.4), flat('M-4.4,1.2L-4.2,2.7H9.1L9.5,1.2Z', tone[1]))
for side in 'LR':
    tone = lambda pair, k: (mix(*pair, k * (side == 'L')), pair[1])
    tern(f'clothes_sleeve_{side}', f'sleeve_{side}')(lambda tone=tone(MANTLE, .45): sleeve(tone))
    tern(f'clothes_pants_{side}', f'pants_{side}')(lambda tone=tone(('#3A4468', '#20273F'), .5): trouser(tone))
    tern(f'shoe_{side}', f'shoe_{side}')(lambda tone=tone(BILL, .3): boot(tone))


@part('tool', 'Tool-match', of='HumanParts')
def match():
    """The last one in the box."""
    pipe('M0,4V-21', STRAW, 1.9)
    cut(circle(0, -22.4, 2.4, 3), ('#DB5A44', '#8E3440'), .8)

