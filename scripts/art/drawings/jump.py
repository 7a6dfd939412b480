"""What a ship sees that is about to jump: the night lays itself in folds around it."""
from picture import *


@picture(1600, 900, 'effects/folds', dark=0, fits='none')
def folds():
    """The edge of a picture. The deepest fold has the smallest opening, and light falls on its rim from there."""
    for depth, (colour, rim) in enumerate((('#302F66', '#B9B2FF'), ('#20244A', '#6F69BE'), ('#141A31', '#3A3A74'))):
        count, wide, high = 14 + depth * 2, 600 + depth * 62, 318 + depth * 44
        edge = []
        for i in range(count * 2):
            turn = -math.pi * i / count
            reach = (1.03 if i % 2 else .955) + .018 * math.sin(i * 2.4 + depth)
            # Rounder than a box, squarer than an egg.
            square = (abs(math.cos(turn)) ** 3 + abs(math.sin(turn)) ** 3) ** (-1 / 3)
            edge.append((round(800 + wide * reach * square * math.cos(turn), 1), round(450 + high * reach * square * math.sin(turn), 1)))
        flat(box(0, 0, 1600, 900, 0) + smooth(*edge), colour)
        line(smooth(*edge), rim, 3 - depth * .6)
