"""What the crew is made of and wears. The game colours skin, hair and eyes; here they have a middle tone."""
from figure import *

SKIN, HAIR = ('#DFA27E', '#A8674F'), ('#A8614A', '#6B3A31')
YELLOW, DENIM, BOOT = ('#F0B040', '#B0762C'), ('#3F5687', '#273865'), ('#A55040', '#67302F')
DARK, LIPS = '#1B1626', '#6B2B2E'


# ---------------------------------------------------------------------------------------------------- the bare body

@part('body', 'Body', of='HumanParts')
def body():
    cut('M-9,5C-9.6,-8 -9.4,-20 -5,-24C-2,-26 5,-26 7,-23C10,-19 10,-5 9,5Q0,7 -9,5Z', SKIN, .8)


# From the skull to the throat: a round chin, a strong one.
ROUND, STRONG = 'C14.5,-4 9,1 1,1C-7,1 -12.5,-3 -13,-9Z', 'C14.4,-9 14,-7 14.6,-3.6C15.2,1.4 10,2.6 5,1.8C-5,1.8 -12,-2 -13,-9Z'


def face(region, chin, nose, of=None):
    """A head, whose nose stands before the eyes and points away from the lamp."""

    @part('head', region, of=of)
    def head():
        cut(f'M-13,-9C-14,-22 -6,-27 2,-27C11,-27 15,-21 14.5,-12{chin}', SKIN, 1.6)
        flat(circle(-4.5, -11, 3, 3.8), SKIN[1])
        flat(circle(-4.8, -11.2, 1.6, 2.3), SKIN[0])
        flat(circle(4, -7.5, 3.1, 2.1), '#E8604C', .35)
        nose()


def nose(outline, shade):
    return lambda: (flat(outline, SKIN[0]), flat(shade, SKIN[1]))


face('Head', ROUND, nose(circle(14.6, -9.6, 3.4), 'M11.6,-8.4A3.4,3.4 0 0 0 18,-9.4C16.6,-7.6 13.6,-7.2 11.6,-8.4Z'), of='HumanParts')
face('ButtonNose', ROUND, nose('M12.4,-11.6C14.4,-12 15.8,-13.6 17.2,-12.6C18.6,-11.2 17,-8.4 14.4,-8.2Q12.4,-8.4 12.4,-11.6Z',
                               'M13,-9C14.6,-8.8 16.6,-9.8 17.6,-11.4C17.8,-9.2 16,-7.8 14.4,-7.8Q13.2,-8 13,-9Z'))
face('LongNose', STRONG, nose('M12.6,-14C15.4,-13.4 17.6,-9.6 19,-6.6C19.4,-4.6 16.8,-4 15,-4.8L12,-6.4Z',
                              'M12,-6.6C14.4,-6 17,-5.6 19,-6.9C19.6,-4.6 16.8,-3.8 15,-4.6Z'))
face('PotatoNose', ROUND, nose(circle(15.6, -9, 4.5, 4), 'M11.6,-7.4A4.5,4 0 0 0 20,-8.4C18,-6.4 14.4,-5.8 11.6,-7.4Z'))
face('HookNose', STRONG, nose('M12.4,-15.4C17,-16 20,-12.4 19.6,-7.4C18.6,-8.4 17,-7.6 15,-7.2L12,-7.6Z',
                              'M12.2,-8.6C15,-8.4 17.4,-9.4 19.7,-8.6L19.5,-6.8C18.4,-8 17,-7 15,-6.6L12.2,-7Z'))
face('WeatherNose', ROUND, nose('M12.6,-12.4L19,-12.8Q20.6,-12 19.4,-10.6L13,-7.2Z', 'M12.8,-8.8L20,-11.6Q20,-11 19.4,-10.4L13,-6.8Z'))


@part('brows', 'Brows', of='HumanParts')
def brows():
    line('M3.6,-17.2Q6,-18.8 8.2,-17.4M11,-17.6Q12.6,-18.6 14,-17.3', '#3A2A33', 1.5)


for side in 'LR':
    part(f'arm_{side}', f'Arm_{side}', of='HumanParts')(lambda: cut('M-3.2,0A3.2,3.2 0 0 1 3.2,0L2.6,28H-2.6Z', SKIN, 1.6))
    part(f'leg_{side}', f'Leg_{side}', of='HumanParts')(lambda: cut('M-4,0A4,4 0 0 1 4,0L3.2,21H-3.2Z', SKIN, 1.8))
    part(f'foot_{side}', f'Foot_{side}', of='HumanParts')(lambda: cut('M-3.4,-2C-4.4,1 -4.2,3 -3.4,4.2H7C8.4,1.4 6,-.4 3.4,-1.4Z', SKIN, 1.2))

    @part(f'hand_{side}', f'Hand_{side}', of='HumanParts')
    def hand(tone=(mix(*SKIN, .5 * (side == 'L')), SKIN[1])): cut(circle(0, 0, 4.3), tone, 1.6)

    @part(f'hand_{side}', f'Hand_{side}-glove', of='HumanParts')
    def glove(tone=(mix(*RED, .4 * (side == 'L')), RED[1])):
        cut(box(-4, -6, 8, 5, 1), LINEN, .8)
        cut('M-6,-2C-6.6,8 6.6,8 6.4,-1C6,-4 -5,-5 -6,-2Z', tone, 2)


# ---------------------------------------------------------------------------------------------------- what hands hold

@part('tool', 'Tool-hammer', of='HumanParts')
def hammer():
    pipe('M0,-3V13', OAK, 2.8)
    cut(box(-6, 11.6, 12, 6.4, 1.4), STEEL, 1.4)


@part('tool', 'Tool-bucket', of='HumanParts')
def bucket():
    line('M-6.2,4Q0,-5 6.2,4', FOG, 1)
    cut('M-6.6,4H6.6L5,16H-5Z', STEEL, 2)
    flat(circle(0, 4, 6.6, 1.9), TEAL[0])


@part('tool', 'Tool-dumbbell', of='HumanParts')
def dumbbell():
    line('M-5,0H5', STEEL[1], 2.4)
    for x in -9, 4: cut(box(x, -5, 5, 10, 1.6), STEEL, 1.2)


@part('hand_R', 'Hand_R-dumbbell', of='HumanParts')
def hand_with_dumbbell(): dumbbell(), cut(circle(0, 0, 4.3), SKIN, 1.6)


@part('tool', 'Tool-barbell', of='HumanParts')
def barbell():
    cut(circle(0, 0, 13), IRON, 2.4)
    line(circle(0, 0, 9.4), RED[0], 1.6)
    cut(circle(0, 0, 3), STEEL, .8)


@part('tool', 'Tool-plates', of='HumanParts')
def plates():
    """The barbell seen almost from the edge, for whoever has it over the face."""
    for x, shade in (1.6, (IRON[1], INK)), (-1, IRON): cut(circle(x, 0, 5, 13), shade, 1.4)
    line(circle(-1, 0, 3.4, 9.4), RED[0], 1.4)
    cut(circle(-1, 0, 1.8, 3), STEEL, .6)


@part('under', 'Under-bench', of='HumanParts')
def gym_bench():
    for x in -34, 2: cut(box(x, -9, 4, 9, .6), STEEL, 1)
    cut(box(-44, -12, 54, 4.4, 2), RED, 1.2)


@part('under', 'Under-crate', of='HumanParts')
def crate():
    """What those sit on who cannot stand upright."""
    cut(box(-14, -9, 22, 9, .8), OAK, 1.4)
    line('M-13,-4.5H7', OAK[1], .8)
    for x in -11, 5: flat(circle(x, -6.8, .7), OAK[1]), flat(circle(x, -2.2, .7), OAK[1])


@part('tool', 'Tool-book', of='HumanParts')
def book():
    cut('M-8,2L0,5L8,1.4V13L0,16.6L-8,13.6Z', RED, 1)
    cut('M-7,1L0,4L7,.4V11.6L0,15L-7,12.4Z', LINEN, 1)
    line('M0,4V15M2,6.4L5.4,5M2,9L5.4,7.6M-5.4,4.4L-2,5.8M-5.4,7L-2,8.4', LINEN[1], .8)


@part('tool', 'Tool-slate', of='HumanParts')
def slate():
    cut(box(-5.6, -1, 11.2, 15, 1.6), WOOD, 1)
    flat(box(-4, .6, 8, 11.8, .8), '#9BE3D3')
    line('M-2.6,3.6H2.4M-2.6,6H1M-2.6,8.4H2.4', '#2F8A88', .9)


@part('tool', 'Tool-spanner', of='HumanParts')
def spanner():
    pipe('M0,-3V12', ('#A9B5CC', '#616E90'), 2.4)
    line('M-3.4,18V14.6Q0,10.4 3.4,14.6V18', '#616E90', 3)
    line('M-3.6,17.6V14.4Q0,10.2 3.2,14.4V17.6', '#A9B5CC', 2)


@part('tool', 'Tool-crutch', of='HumanParts')
def crutch():
    pipe('M0,-15V15', OAK, 2.2)
    line('M-5,-16H5', RUST[0], 3.4)
    line('M-1,0H4', OAK[1], 2)


@part('tool', 'Tool-cloth', of='HumanParts')
def cloth():
    cut('M-5,-1C-2,-4 4,-3 6,0L7.4,9L3.6,7L.4,10.6L-3,7.4L-6.6,9Z', TEAL, 1.2)


# ---------------------------------------------------------------------------------------------------- faces

def eye_dots():
    flat(circle(6, -13, 1.45, 1.9), DARK), flat(circle(12, -13, 1.3, 1.9), DARK)


def eyes(name, rest=eye_dots, over=lambda: None):
    """A pair of eyes with all that they can do. `over` draws what stays on top, such as spectacles."""
    ways = {
        '': rest,
        'wide': lambda: (flat(circle(6, -13.4, 2, 2.7), DARK), flat(circle(12, -13.4, 1.8, 2.7), DARK),
                         flat(circle(6.6, -14.4, .7), PAPER), flat(circle(12.5, -14.4, .7), PAPER)),
        'shut': lambda: line('M4,-12.5Q6,-10.8 8,-12.5M10.7,-12.5Q12.2,-11 13.6,-12.5', DARK, 1.3),
        'happy': lambda: line('M4,-12Q6,-14.8 8,-12M10.7,-12Q12.2,-14.6 13.6,-12', DARK, 1.4),
        'ouch': lambda: line('M4,-15L7.6,-13L4,-11M14,-15L10.8,-13L14,-11', DARK, 1.4)}
    for way, draw in ways.items():
        @part('eyes', f'{name}-{way}'.rstrip('-'), of=name if name != 'Eyes' else 'HumanParts')
        def pair(draw=draw): draw(), over()


def mouth(name, rest, under=lambda: None, over=lambda: None):
    """A mouth at rest and all that it can say; a beard lies under it, a moustache over it."""
    ways = {
        '': rest,
        'open': lambda: flat('M6,-6.6H12C12,-1.8 7,-1.4 6,-6.6Z', LIPS),
        'o': lambda: flat(circle(9.6, -4.6, 1.6, 2.1), LIPS),
        'wry': lambda: line('M6.5,-4.8Q9,-4.4 11,-6', LIPS, 1.3),
        'shout': lambda: (flat('M5,-7.4H12.6C13.4,-.4 5.4,.6 5,-7.4Z', LIPS),
                          flat('M6.6,-2.6Q9,-4.4 11.6,-2.8Q9.4,-.6 6.6,-2.6Z', '#E8604C')),
        'grit': lambda: (flat('M4.6,-6.4Q9,-8 13,-6.6Q13.4,-3.4 12,-2.6Q8,-2 5.4,-2.8Q4.2,-4.4 4.6,-6.4Z', LIPS),
                         flat('M5.8,-5.9Q9,-7 12,-6V-3.6Q9,-3 6.2,-3.7Z', '#FFF8EA'))}
    for way, draw in ways.items():
        @part('mouth', f'{name}-{way}'.rstrip('-'), of=name if name != 'Mouth' else 'HumanParts')
        def lips(draw=draw): under(), draw(), over()


smile = lambda: line('M6,-5.4Q8.6,-3.4 11,-5.6', LIPS, 1.3)
eyes('Eyes')
mouth('Mouth', smile)


# ---------------------------------------------------------------------------------------------------- clothes

def coat(material, wide=1, hem=4.5, belly=0):
    """The outline of a coat; its hem hangs so far below the hips."""
    a = 12 * wide
    outline = (f'M{-a},{hem}C{-a - 1.5},-8 {-a},-21 -6,-24.5C-2,-26.5 5,-26.5 8,-23.5C{a + belly},-19 {a + 1 + belly},-5 {a},{hem}'
               f'Q0,{hem + 3} {-a},{hem}Z')
    cut(outline, material, 3.6)
    return outline


def far(material, k=.55):
    """The same stuff on the side away from the lamp."""
    return mix(*material, k), material[1]


def scarf(material=('#EC6A50', '#A8443C')):
    """What keeps the neck warm."""
    cut('M-8,-24C-3,-29 7,-29 10,-23C5,-19 -4,-19 -8,-24Z', material, 1.4)


def pair(slot, name, material, draw, far_tone=.55):
    """The same on both sides: draw(tone) gets a darker material for the far one."""
    for side in 'LR':
        region = f'{name}_{slot.removeprefix("clothes_")}_{side}' if name else f'{slot}_{side} holder'
        tone = far(material, far_tone) if side == 'L' else material
        part(f'{slot}_{side}', region, of=name or 'HumanParts')(lambda tone=tone: draw(tone))


def sleeves(name, material, width=7.5, cuff=26, trim=lambda: None):
    """Both sleeves. `trim` draws what lies on them: shoulder at 0,0, wrist at 0,28."""
    a, b = width / 2, width * .42
    outline = f'M{-a},0A{a},{a} 0 0 1 {a},0L{b},{cuff}H{-b}Z'

    def sleeve(tone):
        cut(outline, tone, 2)
        with inside(outline): trim()

    pair('clothes_sleeve', name, material, sleeve)


def trousers(name, material, width=9, length=20, trim=lambda: None):
    """Both legs. `trim` draws what lies on them: hip at 0,0, ankle at 0,21."""
    a, b = width / 2, width * .44
    outline = f'M{-a},-1A{a},{a} 0 0 1 {a},-1L{b},{length}H{-b}Z'

    def leg(tone):
        cut(outline, tone, 2.2)
        with inside(outline): trim()

    pair('clothes_pants', name, material, leg, .6)


def shoes(name, material, long=1, high=5, trim=lambda: None):
    """Both shoes, whose shafts are so high. `trim` draws what lies on them."""

    def shoe(tone):
        cut(f'M-4.8,{-high}C-5.2,-1 -5,1.5 -4.2,2.6H{8 * long}C{9.5 * long},-1 {6 * long},-3.2 4.4,-3.8L4,{-high - 1}Z', tone, 1.6)
        flat(f'M-4.4,1.2L-4.2,2.7H{8.1 * long}L{8.4 * long},1.2Z', tone[1])
        trim()

    pair('shoe', name, material, shoe, .2)


sleeves('Oilskin', YELLOW)
sleeves('CookApron', RED)
trousers('CanvasTrousers', DENIM)
shoes('DeckBoots', BOOT)


@part('clothes', 'Oilskin_clothes')
def oilskin():
    coat(YELLOW)
    line('M3.5,-23C6,-14 6.4,-4 5.9,4.4', YELLOW[1], 1.3)
    for y in -13, -6: flat(circle(8.6, y, 1.1), YELLOW[1])
    scarf()


@part('clothes', 'Oilskin_clothes-ribbon', pivot=(-6, -22))
def scarf_ends():
    cut('M-7,-24L-5,-20L-15.5,-9.5L-16.5,-13L-20,-13.5Z', ('#C9574A', '#8E3A3A'), 1.2)


@part('clothes', 'CookApron_clothes')
def cook_apron():
    coat(RED)
    cut('M-1,-19H9C15,-8 14,0 11.6,5Q4,8 -3,6.4C-4,-4 -3,-13 -1,-19Z', LINEN, 2)
    cut(box(2, -6, 7.5, 6.4, 1.2), STRAW, .8)
    line('M-.6,-18.6L-5,-24M8.6,-18.6L7,-24', LINEN[1], 1.4)


# ---------------------------------------------------------------------------------------------------- underclothes
# What shows where nothing is worn. The game asks for these names.

sleeves('', LINEN, cuff=9)
trousers('', BLUE, length=11)


@part('clothes', 'clothes holder', of='HumanParts')
def undershirt():
    coat(LINEN, .9, 2)


@part('weapon', 'weapon holder', of='HumanParts')
def empty_hand():
    pass
