"""Flags of fleets: FleetFlag_1 and up. A number is for ever, since fleets chose it; new ones are added at the end.
`fleets.py` draws a house for each."""
from picture import *

CLOTH = {'red': ('#CF5742', '#84333A'), 'blue': ('#4A68A8', '#2A3F70'), 'green': ('#5F8A48', '#34543C'), 'gold': ('#E0A83F', '#8F6030'),
         'plum': ('#7A4B78', '#45294C'), 'teal': ('#3F9E90', '#24585F'), 'grey': ('#77809C', '#454C68'), 'night': NAVY}


def turned(path, *angles):
    """The path once for each angle."""
    result = ''
    for angle in angles:
        c, s = math.cos(math.radians(angle)), math.sin(math.radians(angle))
        result += written([(kind, [(x * c - y * s, x * s + y * c) for x, y in points]) for kind, points in segments(path)])
    return result


# Cloth, pattern, and a sign that fits between -5 and 5.
FLAGS = (
    ('red', 'plain', star(5, 5.4, 2.4)),
    ('blue', 'plain', 'M-.8,-3H.8V3.2Q3,2.8 3.6,.4L2.6,.8L4.2,-1.6L5.4,.8L4.8,.6Q4,5 0,5Q-4,5 -4.8,.6L-5.4,.8L-4.2,-1.6L-2.6,.8L-3.6,.4Q-3,2.8 -.8,3.2Z' + circle(0, -4, 1.3) + box(-2.6, -2.4, 5.2, 1.2, .4)),
    ('green', 'stripe', 'M-.8,5.2V1H.8V5.2ZM0,.8Q-5.6,1 -5.2,-4.8Q0,-4.4 0,.8ZM0,.8Q5.6,1 5.2,-4.8Q0,-4.4 0,.8Z'),
    ('gold', 'halves', circle(0, 0, 4) + hole(0, 0, 2.6) + turned(box(-.6, -5.4, 1.2, 10.8, .4), 0, 45, 90, 135)),
    ('plum', 'plain', 'M2.6,-4.8A5,5 0 1 0 4.8,2.6A4.4,4.4 0 0 1 2.6,-4.8Z'),
    ('teal', 'stripe', 'M-5.4,0Q-1.4,-4 3,-1L5.4,-3.2V3.2L3,1Q-1.4,4 -5.4,0Z'),
    ('night', 'plain', 'M-2.4,-3.4H2.4V-2.2H1.8V3.4H2.6V4.8H-2.6V3.4H-1.8V-2.2H-2.4ZM-1.6,-3.6Q0,-6.4 1.6,-3.6H.8Q0,-5 -.8,-3.6Z'),
    ('grey', 'halves', 'M-5.4,-2.6Q-2,-4.4 0,-.8Q2,-4.4 5.4,-2.6Q2.2,-1.8 0,3.4Q-2.2,-1.8 -5.4,-2.6Z'),
    ('red', 'stripe', 'M1.4,-5.4L-4,.9H-.6L-1.6,5.4L4,-1.3H.6Z'),
    ('blue', 'halves', 'M0,-5.4Q4.4,-.4 4,1.8A4,4 0 0 1 -4,1.8Q-4.4,-.4 0,-5.4Z'),
    ('green', 'plain', turned('M0,0C-3.8,-2 -2.8,-5.2 -1,-5Q0,-4.8 0,-4Q0,-4.8 1,-5C2.8,-5.2 3.8,-2 0,0Z', 0, 90, 180, 270)),
    ('gold', 'plain', 'M-4.4,3Q-2.8,1.6 -2.8,-1Q-2.8,-4.6 0,-4.6Q2.8,-4.6 2.8,-1Q2.8,1.6 4.4,3Z' + circle(0, 4, 1.2)),
    ('plum', 'stripe', 'M-3.4,-4.4H3.4L5.4,-1.4L0,5L-5.4,-1.4Z'),
    ('teal', 'plain', ''.join(ribbon(f'M-5.4,{y}Q-3.6,{y - 2.8} -1.8,{y}T1.8,{y}T5.4,{y}', 1.5) for y in (-3, .3, 3.6))),
    ('night', 'halves', turned('M-.7,-5.4H.7V5.4H-.7ZM-2,-4.4L0,-2.6L2,-4.4L2.4,-3.4L0,-1.4L-2.4,-3.4Z', 0, 60, 120, 180, 240, 300)),
    ('grey', 'plain', 'M-4.8,-5L-2,-2.8H2L4.8,-5V1Q4,5 0,5Q-4,5 -4.8,1Z' + hole(-2, .4, .8) + hole(2, .4, .8)),
    ('red', 'halves', 'M0,5C-6,1 -5.6,-3.8 -2.8,-4Q-.6,-4 0,-1.8Q.6,-4 2.8,-4C5.6,-3.8 6,1 0,5Z'),
    ('blue', 'stripe', 'M-.6,-5.2V1.6H-4.4ZM.6,-4.2Q4.8,-1 4.2,1.6H.6ZM-5.2,2.6H5.2L3.6,5H-3.6Z'),
    ('green', 'halves', 'M-5.4,.4Q-5,-5.2 0,-5.2Q5,-5.2 5.4,.4Q3.6,-1.2 1.8,.4Q0,-1.2 -1.8,.4Q-3.6,-1.2 -5.4,.4Z' + ribbon('M0,.2V3.6Q0,5 1.3,5T2.6,3.6', 1.1)),
    ('gold', 'stripe', 'M0,-5.4Q5,.2 3,3.4Q1.6,5.4 0,5.2Q-1.8,5.4 -3,3.4Q-4.4,.6 -2.4,-1.6Q-1.8,0 -.8,-.2Q-1.2,-3 0,-5.4Z'),
    ('plum', 'halves', circle(0, -2.6, 2.9) + hole(0, -2.6, 1.4) + box(-.8, -.2, 1.6, 5.8, .3) + box(.4, 2.2, 2.4, 1.3, .2) + box(.4, 4.3, 1.8, 1.3, .2)),
    ('teal', 'halves', 'M-4.6,-3H4.6Q5,4.6 0,4.6Q-5,4.6 -4.6,-3Z' + box(-5.4, -4.6, 10.8, 1.4, .6)),
    ('night', 'stripe', turned(poly((0, -5.4), (1.2, -1.2), (-1.2, -1.2)), *range(0, 360, 45)) + circle(0, 0, 2.2)),
    ('grey', 'stripe', 'M-2.6,-5H1V.8L4.2,2Q5.2,2.8 5,5H-2.6Z'),
)


def flag(number, cloth, pattern, sign):
    @picture(24, 24, f'FleetFlag_{number}')
    def draw():
        outline = 'M4.6,3.2H22L18,11L22,18.8H4.6Z'
        cut(outline, CLOTH[cloth], 1.3, .55)
        with inside(outline):
            if pattern == 'stripe':
                for y in (3.2, 16.6): flat(box(4, y, 20, 2.2, 0), CLOTH[cloth][1])
            if pattern == 'halves': flat(poly((4, 19), (22, 3), (24, 20)), CLOTH[cloth][1])
        with at(11.6, 11, 1.02): flat(sign, PAPER)
        pipe('M4,2.6V22', OAK, 1.6)
        cut(circle(4, 2.4, 1.3), GOLD, .4, .3)


for i, parts in enumerate(FLAGS): flag(i + 1, *parts)
