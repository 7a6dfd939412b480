"""People are parts that fit each other: all parts of all figures stand in one file, CrewAtlas, each a group named like its region.

Every part is drawn where it belongs on somebody who stands with arms down, looks to the right, and has the feet at 0,0. So any
mix fits, and whoever wants to see one just draws the groups in the order of their slots. `data-pivot` is the joint."""
from kit import *
from world import drawings

SLOTS = ('clothes_sleeve_L', 'hand_L', 'leg_L', 'clothes_pants_L', 'shoe_L', 'leg_R', 'clothes_pants_R', 'shoe_R', 'body', 'clothes',
         'head', 'mouth', 'eyes', 'hair', 'headdress', 'hand_R', 'clothes_sleeve_R', 'weapon')
HIP, NECK, SHOULDER, HEAD = -5.4, -11.6, -10.4, (.5, -14.5)
JOINTS = dict(head=(0, NECK), hair=(0, NECK), headdress=(0, NECK), eyes=(0, NECK), mouth=(0, NECK), body=(0, HIP), clothes=(0, HIP),
              leg_L=(-1.1, HIP), clothes_pants_L=(-1.1, HIP), leg_R=(1, HIP), clothes_pants_R=(1, HIP), shoe_L=(-1.1, -1), shoe_R=(1, -1),
              hand_L=(-2.5, SHOULDER), clothes_sleeve_L=(-2.5, SHOULDER), hand_R=(1.8, SHOULDER), clothes_sleeve_R=(1.8, SHOULDER),
              weapon=(2.6, -5.2))

parts = {}          # region: (slot, function that draws it)


def part(slot, region):
    """Says that a function draws a part of a figure."""

    def remember(draw):
        parts[region] = slot, draw
        return draw

    return remember


def group(region):
    slot, draw = parts[region]
    layer = Layer()
    lamp(30, -30, 'lamp', .9, 70)
    with layer: draw()
    x, y = JOINTS[slot]
    return f'<g id="{region}" data-slot="{slot}" data-pivot="{number(x)} {number(y)}">{layer.svg()}</g>\n'


def figure(regions):
    """Somebody who wears these parts."""
    begin()
    body = ''.join(group(region) for region in sorted(regions, key=lambda region: SLOTS.index(parts[region][0])))
    return document(-10, -24, 20, 26, body)


drawings['CrewAtlas'] = lambda: figure(parts)
