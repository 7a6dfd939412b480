// The ground of the map: sheets of dark card that lie over each other, cut open around what is lit. A coarse picture
// tells how far away the next hole is; the edges, and the shadow of each sheet on the one below, are drawn sharp from it.
uniform sampler2D _Holes;   // units from the edge of the lowest hole, and 64, in two bytes
uniform sampler2D _Lights;  // what shines on the ground
uniform sampler2D _HolesBefore, _LightsBefore;
uniform vec4 _Opened = vec4(1.0);  // how far the sheets have slid from there

const vec3 Top = vec3(0.039, 0.055, 0.102), Shadow = vec3(0.012, 0.02, 0.039);
const vec3 Cards[4] = vec3[](vec3(0.047, 0.067, 0.125), vec3(0.059, 0.086, 0.153), vec3(0.075, 0.106, 0.192), vec3(0.094, 0.133, 0.243));
const vec3 Edges[4] = vec3[](vec3(0.129, 0.176, 0.294), vec3(0.157, 0.212, 0.345), vec3(0.188, 0.255, 0.416), vec3(0.235, 0.329, 0.525));
const float Wider[4] = float[](120.0, 72.0, 30.0, 0.0);

float Units(vec4 bytes) { return bytes.r * 255.0 + bytes.g * 0.996 - 64.0; }
float At(ivec2 cell) {
    cell = clamp(cell, ivec2(0), textureSize(_Holes, 0) - 1);
    float now = Units(texelFetch(_Holes, cell, 0));
    return _Opened.x < 1.0 ? mix(Units(texelFetch(_HolesBefore, cell, 0)), now, _Opened.x) : now;
}
float Outside(vec2 place) {
    vec2 at = place * vec2(textureSize(_Holes, 0)) - 0.5, part = fract(at);
    ivec2 cell = ivec2(floor(at));
    return mix(mix(At(cell), At(cell + ivec2(1, 0)), part.x), mix(At(cell + ivec2(0, 1)), At(cell + ivec2(1, 1)), part.x), part.y);
}

void Paint() {
    float outside = Outside(uv), unit = length(vec2(dFdx(local.x), dFdy(local.y)));  // for each pixel
    vec2 slope = vec2(dFdx(outside), dFdy(outside));
    float pixel = max(length(slope), unit * 0.3), up = slope.y / pixel;
    vec3 light = texture(_Lights, uv).rgb;
    if (_Opened.x < 1.0) light = mix(texture(_LightsBefore, uv).rgb, light, _Opened.x);
    float lit = smoothstep(0.02, 0.2, max(max(light.r, light.g), light.b)), fine = clamp(2.5 - unit * 0.5, 0.0, 1.0);
    vec3 glow = light / max(max(max(light.r, light.g), light.b), 0.01), card = Top;
    for (int i = 0; i < 4; ++i) {
        float inside = (Wider[i] - outside) / pixel;  // in pixels
        vec3 edge = mix(Edges[i], glow, lit * (0.16 + 0.18 * float(i)));
        float shade = smoothstep(0.0, 9.0 + 7.0 * up, inside);  // the light comes from above
        vec3 sheet = mix(Shadow, Cards[i], mix(1.0, shade, fine));
        sheet = mix(sheet, edge, clamp(1.6 - inside, 0.0, 1.0) * fine * (0.35 + 0.65 * max(up, 0.0)));
        card = mix(card, sheet, clamp(inside + 0.5, 0.0, 1.0));
    }
    vec2 beyond = max(-uv, uv - 1.0);  // where no star stands, the sky goes on
    result = vec4(1.0 - (1.0 - card) * (1.0 - light), clamp(1.5 - 1.5 * max(beyond.x, beyond.y), 0.0, 1.0)) * Tint;
}
