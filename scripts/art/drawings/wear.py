"""What newcomers can wear, as it hangs on the washing line: pieces of a paper figure with white edges, and a tab that a peg holds.

The middle of the tab is at 8,1. Each has the groups `head` (whose head it fits), `paper`, `piece`, which takes the colour of hair, and
`worn`, hidden: what somebody wears is missing from the line, and only its outline is left."""
from figure import ORDER, SHADOWS, sets
from kit import *
from picture import picture
from room import group, shadow
from world import asset_names, designs, drawings

WIDTH, HEIGHT, EDGE = 16, 20, 1.2
LARGER = dict(Eyes=1.56, Mouth=1.56, Clothes=1.36, Pants=1.8, Shoes=2.1)          # than hair and caps
SKIN = '#D9A27E'
NOSE = circle(4.15, -14.9, .85)
FACE = dict(Eyes=box(-.9, -18.2, 5.8, 3.9, 1.7), Mouth=box(0, -14.3, 5.2, 2.9, 1.3))       # the paper below what has no edge of its own
HEAD = smooth((-2.9, -14.8), (-2.5, -18), (1, -19.4), (4.3, -17.8), (4.7, -15.4), (3.9, -12.8), (1, -11.6), (-1.9, -12.8)) + circle(4.7, -14.6, .9)


def along(path):
    """Points on an outline, close to each other."""
    last = 0, 0
    for _, points in segments(path):
        if len(points) == 3:
            for i in range(1, 9):
                t, u = i / 8, 1 - i / 8
                yield tuple(u ** 3 * a + 3 * u * u * t * b + 3 * u * t * t * c + t ** 3 * d for a, b, c, d in zip(last, *points))
        elif points: yield points[-1]
        if points: last = points[-1]


def edge_above(path, x):
    """How high a shape reaches near a place."""
    return min(y for px, y in along(path) if abs(px - x) < 1.2)


def no_cap():
    """Blank paper with a stroke through it."""
    cap = 'M-3.6,-16.2C-3.4,-22 5,-22 5.4,-16.2Z'
    cut(cap, ('#E6D8BD', '#C9B794'), 1, .2)
    line(cap, '#6E5F49', .35, dash='.9 .7')
    line('M-2.4,-15.2L4.2,-21.6', '#6E5F49', .55)


def parts_of(trait):
    """Its regions from the back to the front, with what hangs from them. Skin hangs there as a face."""
    if trait.get('CharacterTraitType') == 'SkinColor':
        for name, region in ('HumanParts', 'Head'), ('CalmEyes', 'CalmEyes'), ('EasySmile', 'EasySmile'):
            slot, _, draw = sets[name][region]
            yield slot, draw
        return
    if not trait['Slots']: yield 'headdress', no_cap
    for slot in sorted(trait['Slots'], key=lambda slot: ORDER.index(slot['SlotName'])):
        name = asset_names[trait['AtlasAssetId']]
        for region, (_, pivot, draw) in sorted(sets[name].items(), key=lambda part: not part[1][1]):
            if region == slot['SpineAssetPath'] or pivot and region.startswith(slot['SpineAssetPath'] + '-'): yield slot['SlotName'], draw


def wear(trait):
    """All tabs are at one height. What belongs far below the top of a head hangs there from a strip."""
    begin()
    kind = trait.get('CharacterTraitType')
    k, is_on_head = LARGER.get(kind, 1), kind not in ('Clothes', 'Pants', 'Shoes')
    piece, probe, whose, paper, worn = (Layer() for _ in range(5))
    with probe:
        for _, draw in parts_of(trait): draw()
    edges = ''.join(probe.outlines) + NOSE * (kind == 'SkinColor') or FACE[kind]
    middle, (left, _, right, _) = .9 if is_on_head else 0, bounds(edges)
    held = min(max(middle, left + .8), right - .8)
    top = edge_above(edges, held)
    highest = min(top, edge_above(HEAD, middle)) if is_on_head else top
    with at(WIDTH / 2 - middle * k, 2.6 - highest * k, k):
        lamp(*spot(-40, -50), 'lamp', .9, 110 * k)
        shape = placed(edges)
        if is_on_head and kind != 'SkinColor':
            with whose: flat(HEAD, '#27345A')
        with piece:
            for slot, draw in parts_of(trait):
                card = Layer()
                with card: draw()
                if slot in SHADOWS and piece.pieces: shadow(card.outlines, .18, .22, .8, SHADOWS[slot])
                add(card.svg())
    x, far = WIDTH / 2, (held - middle) * k
    tab = f'M{x - 1.9},3.4L{x - 1.5},.6H{x + 1.5}L{x + 1.9},3.4Z'
    if top > highest: tab += f'M{x - .6},2H{x + .6}L{x + far + .6},{3 + (top - highest) * k}H{x + far - .6}Z'
    with paper:
        shadow([shape, tab], .4, .7, 1.8, .5)
        add(f'<path d="{shape}{tab}" fill="{PAPER}" stroke="{PAPER}" stroke-width="{EDGE}" stroke-linejoin="round"/>')
        if not probe.outlines: flat(shape, SKIN)
        line(f'M{x - 1.4},1.9h2.8', '#B8A88E', .12, dash='.4 .3')
    with worn:
        add(f'<path d="{shape}" fill="none" stroke="{PAPER}" stroke-width="{EDGE * 1.3}" stroke-linejoin="round" stroke-dasharray="1.1 .7"/>'
            f'<path d="{shape}" fill="{HULL}" stroke="{HULL}" stroke-width="{EDGE * .8}"/>')
    groups = ('head', whose), ('paper', paper), ('piece', piece)
    return document(0, 0, WIDTH, HEIGHT, ''.join(group(*item) for item in groups if item[1].pieces) + group('worn', worn, hidden=True))


for trait in designs('CharacterTraitDesigns'):
    if trait.get('IconAssetPath', '').startswith('Wear'): drawings[trait['IconAssetPath']] = lambda trait=trait: wear(trait)


@picture(12, 28, lit_from=(-6, -10), dark=.5)
def washing_peg():
    """Holds a tab to the rope, which lies at 6,10."""
    cut(box(3.6, 3, 4.8, 20, 1.5), OAK, 1.2, .45)
    line('M6,6V13', OAK[1], .6)
