"""People are parts that fit each other. A set of parts is a file in content/figures/; its groups are named like the regions.

Every part is drawn where it belongs on somebody who stands straight, with arms and legs hanging down, looks to the right, and has
the feet at 0,0. So any mix fits. The game lays the part on its bone, bends it at elbow, knee and waist, and stretches it for
other builds; content/figures/README.md tells the joints and what names may follow a dash."""
import re

import kit
from kit import *
from room import shadow
from world import drawings

# From the back to the front, as in content/figures/Human.json.
SLOTS = ('arm_L', 'clothes_sleeve_L', 'tool', 'weapon', 'hand_L', 'leg_L', 'foot_L', 'clothes_pants_L', 'shoe_L', 'leg_R', 'foot_R',
         'clothes_pants_R', 'shoe_R', 'body', 'clothes', 'head', 'mouth', 'brows', 'eyes', 'hair', 'headdress', 'arm_R',
         'clothes_sleeve_R', 'weapon2', 'hand_R')
SIDES = ('L', 1.25, 1), ('R', -.75, -.75)                   # a side, the x of its shoulder, that of its hip
HIP, WRIST, ANKLE = -6.25, -4.25, -1.05
SHOULDER, NECK = -11.25, (.5, -12.5)

sets = {}           # file: {region: (slot, pivot, shadow, function that draws it)}


def part(slot, region, of=None, pivot=None, depth=0):
    """Says that a function draws a part. Its set is the first word of the region, or `of`. What trails hangs from its `pivot`;
    `depth` is how strong a shadow it throws on the sheets below."""

    def remember(draw):
        name = of or re.split('[_-]', region)[0]
        if name not in sets:
            sets[name] = {}
            drawings[f'../figures/{name}'] = lambda: whole(sets[name].items())
        sets[name][region] = slot, pivot, depth, draw
        return draw

    return remember


def group(entry):
    region, (slot, pivot, depth, draw) = entry
    card, below = Layer(), Layer()
    lamp(-30, -40, 'lamp', .9, 90)
    with card: draw()
    if depth:
        with below: shadow(card.outlines, .18, .22, .8, depth)
    place = f' data-pivot="{number(pivot[0])} {number(pivot[1])}"' if pivot else ''
    return f'<g id="{region}"{place}>{below.svg()}{card.svg()}</g>\n'


def whole(entries):
    begin()
    return document(-10, -24, 20, 26, ''.join(map(group, entries)))


def cut(path, material, shade=1.4):
    """A piece of somebody: people are small, and so is their lit edge."""
    kit.cut(path, material, shade, .24)


def head():
    """The measure of a head: its joint is 0,0 and it is 28 high."""
    return at(*NECK, .25)


def dressed(name):
    """Somebody who wears this set over the plainest clothes, as a picture."""
    worn = {}
    for name in ('HumanParts', 'SilverBun', 'CanvasTrousers', 'DeckBoots', name):
        for region, entry in sets[name].items():
            if '-' not in region and 'holder' not in region: worn[entry[0]] = [(region, entry)]
        for region, entry in sets[name].items():
            if entry[1]: worn.setdefault('arm_L' if entry[0] == 'clothes' else 'head', []).insert(0, (region, entry))
    return whole(entry for slot in SLOTS for entry in worn.get(slot, ()))
