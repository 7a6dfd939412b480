// A way on the ground, marked with small lamps. They go out from an end where nothing burns. The way of the ship is dashes
// of light that run from it to the goal; behind it a thin trace stays.
uniform vec4 _Runs;      // 1 along the way, -1 against it, 0 for lamps; then how far the ship has come
uniform vec4 _Kindling;  // which end has just been lit, 1 or 2, and how far the lamps have caught fire from there

void Paint() {
    vec2 step = vec2(length(vec2(dFdx(local.x), dFdy(local.x))), length(vec2(dFdx(local.y), dFdy(local.y))));
    float unit = max(length(step) * 0.8, 1e-4), across = abs(local.y);  // of a pixel
    if (_Runs.x == 0.0) {
        float size = 1.0 + 1.3 * unit, far = length(vec2(mod(local.x, 24.0) - 12.0, local.y)), part = uv.x;
        int ends = int(uv.y + 0.5), fresh = int(_Kindling.x + 0.5);  // 1 for the first that is lit, 2 for the other
        if (fresh > 0 && (fresh == 1 ? part : 1.0 - part) > _Kindling.y) ends &= ~fresh;
        float from = float(ends & 1), to = float(ends >> 1);
        float light = from * to + (1.0 - from * to) * (from * max(0.0, 1.0 - 1.9 * part) + to * max(0.0, 1.9 * part - 0.9));
        light *= 0.88 + 0.12 * sin(Time * 2.2 - floor(local.x / 24.0) * 0.7);
        float dot = clamp((size * mix(0.7, 1.0, light) - far) / unit + 0.5, 0.0, 1.0);
        float glow = clamp(1.0 - far / (size * 4.6), 0.0, 1.0);
        result = vec4(mix(vec3(0.29, 0.369, 0.573), vec3(1.0, 0.886, 0.627), light), dot * mix(0.8, 1.0, light));
        float shine = glow * glow * 0.5 * light * (1.0 - result.a);
        result = vec4(mix(vec3(0.984, 0.78, 0.396), result.rgb, result.a / max(result.a + shine, 0.001)), result.a + shine);
    } else if ((_Runs.x > 0.0 ? uv.x : 1.0 - uv.x) < _Runs.y) {
        result = vec4(0.95, 0.76, 0.45, clamp((0.6 + 0.5 * unit - across) / unit + 0.5, 0.0, 1.0) * 0.55);
    } else {
        float run = local.x * _Runs.x - Time * 14.0;
        float wide = 2.6 + 1.6 * unit, edge = abs(mod(run, 32.0) - 9.0) - 9.0 + wide * 0.5;
        float dash = clamp((wide - length(vec2(max(edge, 0.0) * 2.0, across))) / unit + 0.5, 0.0, 1.0);
        float glow = clamp(1.0 - across / (wide * 6.0), 0.0, 1.0);
        result = vec4(mix(vec3(0.984, 0.78, 0.396), vec3(1.0, 0.94, 0.78), dash), max(dash, glow * glow * 0.3));
    }
    result *= vec4(1.0, 1.0, 1.0, color.a) * Tint;
}
