"""What planets share, in their measure: a radius of 100 about 0,0. None of it turns with them."""
from picture import picture
from planet import *


def shared(draw):
    """Draws on the groups that it names, around 0,0."""
    def make():
        begin(Layer())
        lamp(-260, -110, 'lamp', 1, 620)
        return on_paper(''.join(group(name, layer) for name, layer in draw()))

    drawings[camel(draw)] = make
    return draw


@shared
def planet_shadow():
    """The night is above, and is turned away from the star. It reaches the houses on the edge, and ends softly behind them."""
    with Layer() as night:
        add('<radialGradient id="edge" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="150"><stop offset=".68" stop-color="#FFFFFF"/>'
            '<stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient>'
            '<linearGradient id="night" gradientUnits="userSpaceOnUse" x1="0" y1="95" x2="0" y2="-118"><stop offset=".26" stop-color="#070B18" stop-opacity="0"/>'
            '<stop offset=".6" stop-color="#070B18" stop-opacity=".5"/><stop offset="1" stop-color="#060912" stop-opacity=".82"/></linearGradient>'
            '<mask id="soft"><circle r="150" fill="url(#edge)"/></mask><circle r="150" fill="url(#night)" mask="url(#soft)"/>')
    return [('objects', night)]


def cloud(length, colour=('#6C7AA4', '#3B4670')):
    """A flat foot and a few heaps, in two sheets."""
    for k, foot, tone in ((1, 0, colour), (.62, 1.2, (mix(colour[0], '#FFFFFF', .18), colour[0]))):
        w = length * k
        heaps = ''.join(circle(w * x, -w * .08 - w * r * .55 + foot, w * r) for x, r in ((-.31, .09), (-.1, .19), (.13, .14), (.31, .075)))
        path = box(-w * .5, -w * .1 + foot, w, w * .12, w * .06) + heaps
        with inside(f'M{-length},{-length}H{length}V{foot + w * .02}H{-length}Z'):
            flat(path, tone[1])
            with at(-.4, -.7): flat(path, tone[0])
        solid(path)


@shared
def planet_clouds():
    """They drift around those planets that have air."""
    with Layer() as sky:
        for degrees, r, length in ((-84, 119, 38), (33, 131, 32), (152, 119, 42), (238, 128, 26)):
            with on(degrees, r): cloud(length)
    with Layer() as below: shadow(sky.outlines, 1, 3, 6, .4)
    below.pieces += sky.pieces
    return [('objects', below)]


@shared
def planet_ring():
    """A broad rim on which the planet lies like a cup on its saucer, half of it behind. It takes the planet's colour."""
    gap = 'M-122,-1a122,24 0 0 0 244,0a122,24 0 0 0 -244,0Z'
    layers = []
    for name, half in ('back', box(-160, -40, 320, 40, 0)), ('front', box(-160, 0, 320, 44, 0)):
        with Layer() as layer, at(0, 56), inside(half):
            flat(circle(0, 2.4, 156, 34) + gap, '#6A6F8C')
            flat(circle(0, 0, 156, 33) + gap, '#D8D2D0')
            for rx, ry, width, colour in ((151, 31.6, 1, '#8C93B4'), (139, 28.4, 4.4, '#B4B4C4'), (126, 25, 1, '#8C93B4'),
                    (155.6, 32.8, .8, '#FFFFFF')):
                line(circle(0, -.2, rx, ry), colour, width)
            add(f'<linearGradient id="far" gradientUnits="userSpaceOnUse" x1="0" y1="56" x2="0" y2="23"><stop stop-color="{INK}" stop-opacity="0"/>'
                f'<stop offset="1" stop-color="{INK}" stop-opacity=".7"/></linearGradient>')
            if name == 'back': flat(circle(0, 0, 157, 35) + gap, 'url(#far)')
        layers.append((name, layer))
    return layers


@shared
def gate_ring():
    """A hoop of old lamps, as large as a planet. Who steps through comes out of another."""
    card, shine = Layer(), Layer()
    Pen.light = shine
    with card:
        cut('M-48,112L-24,88H24L48,112Z', IRON, 3, .8)
        cut(box(-58, 110, 116, 8, 2), IRON, 2, .7)
        line(circle(0, 0, 88, 100), '#141B33', 24)
        line(circle(-.8, -1, 88, 100), '#3F4E7A', 18)
        line(circle(-1.6, -2, 84, 96), '#56688F', 5)
        line(circle(-1, -1, 95.4, 107.4), '#7C8CB8', 1.6)
        for i in range(48):
            a = math.radians(i * 7.5 + 3.75)
            flat(circle(88 * math.sin(a), -100 * math.cos(a), 1.4), '#1A2139')
        for i in range(12):
            a = math.radians(i * 30)
            with at(88 * math.sin(a), -100 * math.cos(a)):
                halo(0, 0, 46, 'lamp', .7)
                cut(circle(0, 0, 10.6), BRASS, 2, .8)
                flat(circle(0, 0, 7.4), '#26304C')
                glow(circle(0, 0, 7.4), '#FBC765')
                glow(circle(0, 0, 4), '#FFF6DC')
        with Pen.light:         # the air in it is thinner
            fill = gradient(0, 0, 96, [(0, '#BDB2F2', .05), (.6, '#5F56A8', .16), (1, '#5F56A8', .34)])
            flat(circle(0, 0, 78, 90), fill)
            for rx, k in ((60, .16), (40, .12), (20, .1)): line(circle(0, 0, rx, rx * 1.14), '#BDB2F2', 1, k)
    return [('objects', card), ('warmth', shine)]
