// The light that a ship's shield is made of: a skin of cells, brighter at its rim, which fills from below and swings
// where it is hit. Points are those of the world.
uniform vec4 _fill = vec4(0.08);  // from -1, nothing, to 0.08
uniform vec4 _Color = vec4(1.0);
uniform vec4 _enableRipple, _impactPoint, _impactRippleDirection;
uniform vec4 _impactRippleMaxRadius = vec4(0.35), _impactRippleAmplitude = vec4(0.005);

float Cell(vec2 place) {  // the distance from the edge of the six-sided cell around it
    vec2 size = vec2(1.0, 1.732);
    vec2 a = mod(place, size) - size * 0.5, b = mod(place - size * 0.5, size) - size * 0.5;
    vec2 cell = abs(dot(a, a) < dot(b, b) ? a : b);
    return 0.5 - max(cell.x, dot(cell, vec2(0.5, 0.866)));
}

void Paint() {
    vec2 side = max(shape.xy, vec2(1e-3)), part = local / side;
    float size = max(side.x, side.y) * 2.0, wave = 0.0;
    vec2 place = local;
    if (_enableRipple.x > 0.5) {
        vec2 away = point.xy - _impactPoint.xy;
        float reach = _impactRippleMaxRadius.x * size, distance = length(away);
        float fade = clamp(1.0 - distance / max(reach, 1e-3), 0.0, 1.0);
        wave = sin(distance / max(reach, 1e-3) * 25.0 - Time * 12.0) * fade;
        place += normalize(away + 1e-4) * wave * _impactRippleAmplitude.x * size * 2.0;
        wave = max(wave, 0.0) + fade * fade * 0.6;
    }
    float rim = dot(part, part);
    float skin = smoothstep(0.09, 0.0, Cell(place / size * 22.0)) * 0.5 + 0.12;
    float glow = skin * smoothstep(0.1, 1.0, rim) + pow(clamp(rim, 0.0, 1.0), 6.0) * 0.55 + wave * (0.35 + skin);
    float filled = (_fill.x + 1.0) / 1.08 * 2.0 - 1.0;
    float front = filled - part.y + 0.03 * sin(local.x * 0.4 + Time * 3.0);
    glow *= smoothstep(0.0, 0.06, front) * (1.0 + 2.0 * smoothstep(0.1, 0.0, front) * step(filled, 0.98));
    vec4 base = Base() * _Color;
    result = vec4(base.rgb, base.a * clamp(glow, 0.0, 1.0) * smoothstep(1.02, 0.98, rim));
}
