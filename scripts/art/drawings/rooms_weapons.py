"""Rooms that shoot. What leaves the ship points to the right."""
from props import *
from room import *


@room(light='coral', lamp=(7.5, 13), reach=34, strength=.75)
def signal_lamp(room):
    """A searchlight that lost its manners. Higher levels: a drum with chimneys, a crown of lenses, gas from bottles."""
    level, x, y = room.level, 26, 23
    with room.back:
        planks(50, 0, 50, 8.3)
        seams(50, 37)
        for left, top, colour in ((4, 21, RED[1]), (9.4, 21, LINEN[1]), (4, 25.6, NAVY[0]), (9.4, 25.6, RED[1])):
            flat(box(left, top, 4.4, 3.4, 0), colour, .7)
    with room.objects:
        if level == 4:
            for i in range(3):
                with at(39 + i * 3.6, 48.2): bottle(2.9, 9 + i % 2, TEAL)
            line(f'M39,37Q38,31 31,{y + 12}M42.6,36Q41,29 32,{y + 9}', '#11182B', .6)
        if level == 1:
            for foot in (-8, 0, 8): pipe(f'M{x},{y + 4}L{x + foot},48', WOOD, 1.5)
        else:
            cut(f'M{x - 10},48.2L{x - 5},37H{x + 5}L{x + 10},48.2Z', IRON, 1.4, .5)
            cut(circle(x, 42.4, 3.6), STEEL, .8, .35)
            with at(x, 42.4): wheel(2.3, BRASS, 6, .6, 10)
            cut(box(x - 1.9, y + 4, 3.8, 11, .4), BRASS, .8, .4)
        with at(4, 48.2): crate(9, 7)
        with at(9, 41.2): gull()
    with room.rays, at(x, y, turn=-14): flat('M12,-7L40,-15V15L12,7Z', '#F2B24E', .16)
    with room.move('lamp', x, y), at(x, y, turn=-14):
        r = (6.4, 8.2, 8.2, 8.2)[level - 1]
        if level >= 2:
            for i in range(level - 1): cut(box(-9 + i * 4.6, -r - 4.6, 3.2, 5, .4), IRON, .7, .35)
            cut(box(-10, -r - 5.4, 4.6 * (level - 1) + .6, 1.3, .5), IRON, .4, .3)
        cut(f'M-11,{-r * .74}Q-14,0 -11,{r * .74}L9,{r}V{-r}Z', BLUE if level == 1 else ('#43527A', '#1C2644'), 2.4, .55)
        for i in (-7, -1.6, 3.8): line(f'M{i},{-r * .78 - i * .06}V{r * .78 + i * .06}', '#18203A', .5, .8)
        cut(box(8.4, -r - 1, 2.6, 2 * r + 2, .8), BRASS, 1, .4)
        lens = f'M11,{-r}Q{11 + r * .55},0 11,{r}Z'
        flat(lens, '#6A4A48')
        glow(lens, '#FFE9B0')
        for i in range(-2, 3): line(f'M11.2,{i * r * .36}H{11 + r * .26 * (1 - abs(i) * .3)}', '#8A5A48', .35)
        if level >= 3:
            for i in range(5):
                with at(9.7, -r - 1 + i * (r + 1) / 2): cut(circle(0, 0, 1.25), BRASS, .3, .25)
            cut(f'M11.6,{-r - 1.2}l5,-2.6v4.4l-4,1.4Z', IRON, .5, .3)
            cut(f'M11.6,{r + 1.2}l5,2.6v-4.4l-4,-1.4Z', IRON, .5, .3)
        halo(13, 0, r * 2, 'lamp', .75)
        cut(circle(0, 0, 2.2), BRASS, .5, .35)
        pipe('M-11.6,0H-15.6V3', WOOD, 1)
