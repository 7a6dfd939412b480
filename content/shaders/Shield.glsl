// Light that runs around a hull. Where something hits it flares, and goes out in rings, like water. It fills from below.
// Points are those of the world.
uniform vec4 _fill = vec4(0.08);  // from -1, nothing, to 0.08
uniform vec4 _Color = vec4(1.0);
uniform vec4 _enableRipple, _impactPoint, _impactRippleDirection;
uniform vec4 _impactRippleMaxRadius = vec4(0.35), _impactRippleAmplitude = vec4(0.005);

void Paint() {
    vec2 side = max(shape.xy, vec2(1e-3)), part = local / side;
    float size = max(side.x, side.y) * 2.0, width = size * 0.005, swing = 0.0, flare = 0.0, rings = 0.0;
    if (_enableRipple.x > 0.5) {
        vec2 away = point.xy - _impactPoint.xy;
        vec2 normal = normalize(_impactRippleDirection.xy + vec2(1e-5, 0.0));
        // Seen from the side, rings on the shield are narrow along its normal.
        float reach = _impactRippleMaxRadius.x * size;
        float far = length(vec2(dot(away, normal) * 2.6, dot(away, vec2(-normal.y, normal.x)))) / reach;
        flare = clamp(1.0 - length(away) / reach, 0.0, 1.0);
        float beat = far * 5.0 - Time * 1.5, line = abs(fract(beat) - 0.5) * reach / 5.0;
        rings = smoothstep(width * 1.2, width * 0.4, line) * clamp(1.0 - far, 0.0, 1.0);
        swing = sin(far * 18.0 - Time * 12.0) * flare * _impactRippleAmplitude.x * size;
    }
    // The distance from the rim, in units of the world.
    float radius = length(part), rim = (1.0 - radius) * length(local) / max(radius, 1e-3) + swing;
    float inside = smoothstep(0.0, width * 0.5, rim);
    float light = smoothstep(width * 1.6, width * 0.8, abs(rim - width * 2.0)) * (0.35 + flare * flare);
    light += inside * (0.12 * smoothstep(size * 0.09, 0.0, rim) + rings * 0.8 + flare * flare * 0.35);
    float front = (_fill.x + 1.0) / 1.08 * 2.1 - 1.05 - part.y;
    light *= smoothstep(0.0, 0.05, front);
    vec4 base = Base() * _Color;
    result = vec4(mix(base.rgb, vec3(1.0), flare * flare * 0.7), base.a * clamp(light, 0.0, 1.0));
}
