// A thin line of light around a hull. It shines where something hits it, and three rings run from there like on water.
// It fills from below. Points are those of the world.
uniform vec4 _fill = vec4(0.08);  // from -1, nothing, to 0.08
uniform vec4 _Color = vec4(1.0);
uniform vec4 _enableRipple, _impactPoint, _impactRippleDirection;
uniform vec4 _impactPart;  // of the time that a hit is seen
uniform vec4 _impactRippleMaxRadius = vec4(0.35), _impactRippleAmplitude = vec4(0.005);

void Paint() {
    vec2 side = max(shape.xy, vec2(1e-3)), part = local / side;
    float size = max(side.x, side.y) * 2.0, radius = max(length(part), 1e-3);
    // The distance from the rim, in units of the world, and how many of them a pixel covers.
    float rim = (1.0 - radius) * radius / max(length(part / side), 1e-6);
    float pixel = clamp(fwidth(rim), 1e-3, size * 0.01);
    float swing = 0.0, flare = 0.0, rings = 0.0;
    if (_enableRipple.x > 0.5) {
        vec2 away = point.xy - _impactPoint.xy;
        vec2 normal = normalize(_impactRippleDirection.xy + vec2(1e-5, 0.0));
        // Seen from the side, rings on the shield are narrow along its normal.
        float reach = _impactRippleMaxRadius.x * size, fading = 1.0 - _impactPart.x;
        float far = length(vec2(dot(away, normal) * 2.6, dot(away, vec2(-normal.y, normal.x)))) / reach;
        flare = clamp(1.0 - length(away) / reach, 0.0, 1.0) * fading;
        for (float ring = 0.0; ring < 3.0; ++ring) {
            float place = 0.9 * _impactPart.x + 0.1 - 0.13 * ring;
            rings += smoothstep(1.6, 0.6, abs(far - place) * reach / pixel / 1.6) * step(0.02, place) * (0.9 - 0.25 * ring);
        }
        rings *= fading;
        swing = sin(far * 18.0 - Time * 12.0) * flare * _impactRippleAmplitude.x * size;
    }
    // The line keeps clear of the edge of its picture, also where it swings.
    float depth = size * 0.007 + pixel * 2.0;
    float inside = smoothstep(0.0, pixel * 2.0, rim - depth + swing);
    float light = smoothstep(1.8, 0.7, abs(rim - depth + swing) / pixel) * (0.42 + flare * 1.4);
    light += inside * (0.05 * smoothstep(size * 0.06, 0.0, rim - depth) + rings * 0.7 + flare * flare * flare * 0.45);
    float front = (_fill.x + 1.0) / 1.08 * 2.1 - 1.05 - part.y;
    light *= smoothstep(0.0, 0.05, front);
    vec4 base = Base() * _Color;
    result = vec4(mix(base.rgb, vec3(1.0), flare * flare * 0.7), base.a * clamp(light, 0.0, 1.0));
}
