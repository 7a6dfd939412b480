// Circles that are let into the ground around a star. From afar they are thin, and the outermost one is lit as far as the
// star is explored; from near they are brass, with marks for every five degrees.
uniform vec4 _Orbits;     // their radii; 0 is none
uniform vec4 _Outermost;  // 0 where others draw it
uniform vec4 _Thickness = vec4(1.0);
uniform vec4 _Explored = vec4(1.0), _Glow;
uniform vec4 _Goal;       // 1 where the ship is on its way

void Lay(vec3 ink, float alpha) {
    alpha = clamp(alpha, 0.0, 1.0);
    result = vec4(mix(result.rgb * result.a, ink, alpha), result.a + alpha * (1.0 - result.a));
    result.rgb /= max(result.a, 0.001);
}
void Paint() {
    float far = length(local), unit = length(vec2(dFdx(local.x), dFdy(local.x)));
    float pixel = max(length(vec2(dFdx(far), dFdy(far))), 1e-4), near = 1.0 - smoothstep(0.35, 0.9, unit);
    float turn = atan(local.x, local.y) / 6.2832 + 0.5;  // from 0 to 1, clockwise from the viewer's side
    float wide = 0.5 + _Thickness.x * 0.5;
    result = vec4(0.0);
    for (int i = 0; i < 4; ++i) {
        if (_Orbits[i] <= 0.0) continue;
        float away = abs(far - _Orbits[i]) / pixel;
        Lay(vec3(0.29, 0.188, 0.157), (2.9 * wide - away) * near * 0.8 * _Thickness.x);
        Lay(mix(mix(vec3(0.235, 0.306, 0.486), _Glow.rgb, 0.3), vec3(0.706, 0.494, 0.22), near),
            (mix(0.9, 1.5, near) * wide - away) * mix(0.6, 0.9, near) * _Thickness.x);
    }
    float last = _Outermost.x, away = abs(far - last) / pixel;
    if (last > 0.0 && _Explored.x > 0.0 && _Explored.x < 1.0) {
        float done = step(turn, _Explored.x), dots = step(fract(turn * 90.0), 0.35);
        Lay(_Glow.rgb, (5.0 - away) * 0.07 * done * _Thickness.x);
        Lay(mix(_Glow.rgb, vec3(1.0), 0.3 * done), (2.0 - away) * mix(0.35 * dots, 1.0, done) * _Thickness.x);
    }
    if (last > 0.0) Lay(vec3(1.0, 0.89, 0.627), (1.7 - abs(far - last - 14.0) / pixel) * 0.9 * _Goal.x * _Thickness.x);
    float mark = abs(fract(turn * 72.0 + 0.5) - 0.5) / 72.0 * 6.2832 * far / unit;
    bool isLong = fract(turn * 12.0 + 0.02) < 0.04;
    if (last > 0.0 && far > last + 2.0 && far < last + (isLong ? 8.0 : 5.0))
        Lay(vec3(0.706, 0.494, 0.22), (1.1 - mark) * 0.5 * near * _Thickness.x);
    result *= vec4(1.0, 1.0, 1.0, color.a) * Tint;
}
