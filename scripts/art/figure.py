"""People are parts that fit each other. A set of parts is a file in content/figures/; its groups are named like the regions.

Every part is drawn where it belongs on somebody who stands straight, with arms and legs hanging down, looks to the right, and has
the feet at 0,0. So any mix fits. The game lays the part on its bone, bends it at elbow, knee and waist, and stretches it for
other builds; content/figures/README.md tells the joints and what names may follow a dash."""
import re

import kit
from kit import *
from room import shadow
from world import asset_names, designs, drawings

NECK, TRUNK, DRONE, PET = (.5, -12.5), (0, -6.25), (-6.8, -20), (-6.6, 0)
SHOULDER, WRIST, HIP, ANKLE, SOLE = ({'L': (left, y), 'R': (-.75, y)} for left, y in
                                     ((1.25, -11.25), (1.25, -4.25), (1, -6.25), (1, -1.05), (1, -.65)))

# The joints from which the parts of each slot are drawn. From the back to the front, as in content/figures/Human.json.
SLOTS = {
    'under': (0, 0), 'drone': DRONE,
    'arm_L': SHOULDER['L'], 'clothes_sleeve_L': SHOULDER['L'], 'tool': WRIST['L'], 'weapon': WRIST['L'], 'hand_L': WRIST['L'],
    'leg_L': HIP['L'], 'foot_L': ANKLE['L'], 'clothes_pants_L': HIP['L'], 'shoe_L': SOLE['L'],
    'leg_R': HIP['R'], 'foot_R': ANKLE['R'], 'clothes_pants_R': HIP['R'], 'shoe_R': SOLE['R'],
    'body': TRUNK, 'clothes': TRUNK,
    'head': NECK, 'mouth': NECK, 'brows': NECK, 'eyes': NECK, 'hair': NECK, 'headdress': NECK,
    'arm_R': SHOULDER['R'], 'clothes_sleeve_R': SHOULDER['R'], 'weapon2': WRIST['R'], 'hand_R': WRIST['R'],
    'pet': PET}
ORDER = list(SLOTS)
SHADOWS = {'body': .3, 'clothes': .3, 'head': .4, 'clothes_sleeve_R': .42, 'pet': .3}   # on the sheets below

sets = {}           # file: {region: (slot, pivot, function that draws it)}


def part(slot, region, of=None, pivot=None, turn=0):
    """Says that a function draws a part, in quarters of a unit from the joint of its slot: a head is 28 high, an arm as long. Its
    set is the first word of the region, or `of`. What trails hangs from its `pivot`."""
    x, y = SLOTS[slot]

    def remember(draw):
        def placed_part():
            with at(x, y, .25, turn): draw()

        name = of or re.split('[_-]', region)[0]
        if name not in sets:
            sets[name] = {}
            drawings[f'../figures/{name}'] = lambda: whole(sets[name].items())
        sets[name][region] = slot, pivot and (x + pivot[0] / 4, y + pivot[1] / 4), placed_part
        return draw

    return remember


def group(entry):
    region, (slot, pivot, draw) = entry
    card, below = Layer(), Layer()
    lamp(-30, -40, 'lamp', .9, 90)
    with card: draw()
    if slot in SHADOWS:
        with below: shadow(card.outlines, .18, .22, .8, SHADOWS[slot])
    place = f' data-pivot="{number(pivot[0])} {number(pivot[1])}"' if pivot else ''
    return f'<g id="{region}"{place}>{below.svg()}{card.svg()}</g>\n'


def whole(entries):
    begin()
    return document(-10, -24, 20, 26, ''.join(map(group, entries)))


def cut(path, material, shade=1.4):
    """A piece of somebody: people are small, and so is their lit edge."""
    kit.cut(path, material, shade, max(.24, .5 * size()))


BODY_TYPES = 'Head', 'Body', 'Legs'
PLAIN = 'Body Head Brows Arm_L Arm_R Hand_L Hand_R Leg_L Leg_R Foot_L Foot_R Eyes Mouth'.split()
UNDERCLOTHES = [f'clothes{part} holder' for part in ('', '_sleeve_L', '_sleeve_R', '_pants_L', '_pants_R')]


def worn_parts(traits):
    """What somebody who has these traits is made of, dressed and coloured as the game does it, from the back to the front: the
    slot, the name of the part with its drawing, and its colour."""
    worn, tones = {}, {}
    wears_body = any(slot['SlotName'] == 'body' and 'SpineAssetPath' in slot for trait in traits for slot in trait['Slots'])
    regions = [('HumanParts', region) for region in PLAIN + UNDERCLOTHES * (not wears_body)]
    for trait in traits:
        for slot in trait['Slots']:
            if 'SpineAssetPath' in slot: regions.append((asset_names[trait['AtlasAssetId']], slot['SpineAssetPath']))
            if 'Color' in trait: tones[slot['SlotName']] = trait['Color']
    for name, region in regions:
        if region in sets.get(name, ()): worn[sets[name][region][0]] = name, region
    parts = []                      # what hangs lies before another slot than its own
    for slot, (name, region) in worn.items():
        parts.append((ORDER.index(slot), slot, (region, sets[name][region])))
        for other, entry in sets[name].items():
            if entry[1] and other.startswith(f'{region}-'):
                parts.append((ORDER.index('arm_L' if slot in ('clothes', 'body') else 'head') - .5, slot, (other, entry)))
    parts.sort(key=lambda part: part[0])
    return [(slot, entry, tones.get(slot)) for _, slot, entry in parts]


def person(traits):
    """Somebody who has these traits, as a picture."""
    parts = worn_parts(traits)
    begin()
    return document(-10, -24, 20, 26, ''.join(recoloured(group(entry), tone) for _, entry, tone in parts))


def trait(name):
    return next(trait for trait in designs('CharacterTraitDesigns') if trait['Name'] == name)


def somebody(*names, wave=0, slots=ORDER):
    """A part of another drawing: who has the traits of these names stands at 0,0. One arm may `wave`, so many degrees up."""
    x, y = SHOULDER['L']
    for slot, (_, (_, _, draw)), tone in worn_parts([trait(name) for name in names]):
        if slot not in slots: continue
        card = Layer()
        with card, at(x, y, turn=-wave if slot in ('arm_L', 'clothes_sleeve_L', 'hand_L') else 0), at(-x, -y): draw()
        add(recoloured(card.svg(), tone))


def head(*names):
    """Whoever looks out of a window."""
    somebody(*names, slots=('head', 'mouth', 'brows', 'eyes', 'hair', 'headdress'))


def dressed(name):
    """Somebody who wears this set over what is plain, or with the rest of a body of its kind."""
    traits = [trait for trait in designs('CharacterTraitDesigns') if trait.get('AtlasAssetId')]
    own = [trait for trait in traits if asset_names[trait['AtlasAssetId']] == name]
    kind = own and own[0].get('CharacterTraitType') in BODY_TYPES and own[0]['Tags']
    return person([trait for trait in traits if trait['Tags'] == kind or
                   not kind and asset_names[trait['AtlasAssetId']] in ('SilverBun', 'Oilskin', 'CanvasTrousers', 'DeckBoots')] + own)


def recoloured(svg, tone):
    """Turns the hue of everything, then multiplies saturation and brightness."""
    if not tone: return svg
    angle = 2 * math.pi * (1 - tone['Hue'])

    def change(match):
        rgb = [int(match[1][i:i + 2], 16) for i in (0, 2, 4)]
        grey = .213 * rgb[0] + .715 * rgb[1] + .072 * rgb[2]
        cos, sin = math.cos(angle), math.sin(angle)
        r, g, b = rgb
        turn = (-.213 * r - .715 * g + .928 * b, .143 * r + .14 * g - .283 * b, -.787 * r + .715 * g + .072 * b)
        hue = [grey + (c - grey) * cos + t * sin for c, t in zip(rgb, turn)]
        grey = .213 * hue[0] + .715 * hue[1] + .072 * hue[2]
        return '#' + ''.join(f'{max(0, min(255, round((grey + (c - grey) * tone["Saturation"]) * tone["Brightness"]))):02X}' for c in hue)

    return re.sub('#([0-9A-F]{6})', change, svg)
