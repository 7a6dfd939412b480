// The corners of a frame, with a breath of its colour within. They open out of a whole one.
uniform vec4 _Opening;  // from 0, whole, to 1
void Paint() {
    float pixel = max(length(vec2(dFdx(local.x), dFdy(local.x))), 1e-5), inside = -Distance();
    float line = max(1.3, 1.5 * pixel), arm = mix(max(shape.x, shape.y), max(7.5, 4.0 * pixel), _Opening.x);  // seen from afar, too
    vec2 toSide = shape.xy - abs(local);
    float drawn = clamp((line - inside) / pixel + 0.5, 0.0, 1.0) * clamp((arm - max(toSide.x, toSide.y)) / pixel + 0.5, 0.0, 1.0);
    float breath = 0.3 * (1.0 - smoothstep(0.0, 7.0, inside));
    result = vec4(color.rgb, color.a * max(drawn, breath) * clamp(inside / pixel + 0.5, 0.0, 1.0)) * Tint;
}
