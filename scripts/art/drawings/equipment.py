"""What crew members wear, as it lies in the Sea Chest: the same parts, larger, with arms and legs a little apart."""
import re

from drawings import crew_clothes, crew_heads, crew_peoples, crew_things  # noqa: F401 (they say what there is to wear)
from figure import ORDER, SLOTS, sets
from picture import *
from world import asset_names, designs

SPREAD = {'clothes_sleeve_L': -34, 'clothes_sleeve_R': 22, 'clothes_pants_L': -13, 'clothes_pants_R': 9}


def laid_out(name):
    for slot, _, draw in sorted(sets[name].values(), key=lambda entry: ORDER.index(entry[0])):
        x, y = SLOTS[slot]
        with at(x, y, turn=SPREAD.get(slot, 0)), at(-x, -y): draw()


def extent(name, turn=0):
    """How far its pieces reach; those inside another piece do not count."""
    with Layer() as measured, at(0, 0, turn=turn): laid_out(name)
    outlines, depth = '', 0
    for piece in measured.pieces:
        if not depth: outlines += ''.join(re.findall(' d="([^"]+)"', piece)[:1])
        depth += piece.count('<g') - piece.count('</g>')
    return bounds(outlines)


def in_the_chest(name):
    @picture(24, 24, name)
    def draw():
        turn = 0
        if 'weapon' in [slot for slot, _, _ in sets[name].values()]:        # across: guns hung down, sticks stood out
            left, top, right, bottom = extent(name)
            turn = -130 if bottom - top > right - left else -30
        left, top, right, bottom = extent(name, turn)
        scale = min(20 / (right - left), 20 / (bottom - top))
        with at(12 - (left + right) / 2 * scale, 12 - (top + bottom) / 2 * scale, scale, turn): laid_out(name)


for design in designs('ItemDesigns'):
    if asset_names[design['ImageAssetId']] in sets: in_the_chest(asset_names[design['ImageAssetId']])
