"""What the crew is made of and wears. The game colours skin, hair and eyes; here they have a middle tone."""
from figure import *

SKIN, HAIR = ('#D9A183', '#A56A5C'), ('#9A94A4', '#5F5A70')


@part('head', 'Human_head')
def head():
    with at(*HEAD):
        cut('M-3.6,-.2C-3.6,-2.7 -1.9,-3.9 .2,-3.9C2.4,-3.9 3.5,-2.5 3.5,-1L4.3,.5Q4.4,1.1 3.5,1.1'
            'C3.5,2.8 2.4,3.6 .5,3.6C-1.9,3.6 -3.6,2.1 -3.6,-.2Z', SKIN, .8, .3)
        flat(circle(-1, .4, .75, .9), SKIN[1], .8)


@part('body', 'Human_body')
def body():
    cut('M-2.3,-4.6Q-2.7,-8 -2.7,-10.2Q-2.4,-12 0,-12.2Q2.4,-12 2.6,-10.2Q2.7,-8 2.3,-4.6Z', SKIN, .8, .3)


for side, x, leg in ('L', -2.5, -1.1), ('R', 1.8, 1):
    part(f'hand_{side}', f'Human_hand_{side}')(lambda x=x: cut(circle(x, -4.4, 1), SKIN, .4, .25))
    part(f'leg_{side}', f'Human_leg_{side}')(lambda x=leg: pipe(f'M{x},{HIP}V-1', SKIN, 1.8))
    part(f'clothes_sleeve_{side}', f'CookApron_sleeve_{side}')(lambda x=x: pipe(f'M{x},{SHOULDER}L{x + .1},-5.4', RED, 2))
    part(f'clothes_pants_{side}', f'CanvasTrousers_pants_{side}')(lambda x=leg: pipe(f'M{x},{HIP}V-1.4', NAVY, 2.2))
    part(f'shoe_{side}', f'DeckBoots_shoe_{side}')(lambda x=leg: cut(f'M{x - 1.1},0v-1.9h2q1.6,.4 1.6,1.9Z', PLUM, .4, .25))


@part('clothes', 'CookApron_clothes')
def cook_apron():
    cut('M-2.7,-4.3Q-3.9,-8 -3,-10.4Q-2.4,-12.1 0,-12.2Q2.4,-12.1 2.9,-10.4Q4,-8 2.7,-4.3Z', RED, .9, .35)
    cut('M-.4,-10.8H2.6Q4.4,-7 3.2,-2.9H-1.6Q-1,-7 -.4,-10.8Z', LINEN, .8, .3)
    cut(box(.8, -7.2, 2, 1.7, .3), STRAW, .2, .15)
    line('M-.3,-10.7L-1.6,-12M2.4,-10.7L1.6,-12', LINEN[1], .35)


@part('eyes', 'CalmEyes')
def calm_eyes():
    with at(*HEAD): flat(circle(2, -.4, .44, .6), '#1A1524')


@part('mouth', 'EasySmile')
def easy_smile():
    with at(*HEAD): line('M2.2,1.9Q3,2.1 3.3,1.5', '#5A3630', .32)


@part('hair', 'SilverBun')
def silver_bun():
    with at(*HEAD):
        cut(circle(-2.7, -4.5, 1.8), HAIR, .5, .3)
        cut('M-3.8,.8C-4.7,-2.8 -2.2,-4.7 .4,-4.6C2.6,-4.5 3.7,-3.3 3.6,-2'
            'Q1,-2.8 -.4,-1.5Q-1.3,1 -2.6,2.3Q-3.7,1.9 -3.8,.8Z', HAIR, .6, .35)
