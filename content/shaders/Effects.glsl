// What can befall a thing of the world, one value for each. All of them are off where a material says nothing, and any
// number may be on together. Patterns lie on the whole thing in its own units, so they go along when it moves.
uniform vec4 _Origin;  // where it stands, and 1, if it has several sheets that lie over each other
uniform vec4 _Alpha = vec4(1.0);
uniform vec4 _Alphadither = vec4(1.0);             // holes of single points instead of a veil
uniform vec4 _Brightness = vec4(1.0);
uniform vec4 _Saturation = vec4(1.0);
uniform vec4 _AddColorColor;                       // laid on as light
uniform vec4 _StrongTintFade, _StrongTintTint = vec4(1.0);
uniform vec4 _BurnFade, _FrozenFade, _PoisonFade, _GlitchFade, _HologramFade;
uniform vec4 _SineGlowFade, _SineGlowColor = vec4(1.0);
uniform vec4 _InnerOutlineFade, _InnerOutlineColor = vec4(1.0), _InnerOutlineWidth = vec4(2.0);
// A line around it, as far as its picture has room: of some width at once, or of the usual one and more or less of it.
uniform vec4 _OutlineWidth, _OuterOutlineFade, _OuterOutlineWidth = vec4(0.6), _OuterOutlineColor = vec4(1.0);
uniform vec4 _FullAlphaDissolveFade = vec4(1.0);
uniform vec4 _FullGlowDissolveFade = vec4(1.0), _FullGlowDissolveEdgeColor;
uniform vec4 _FadeStartTime = vec4(-1.0), _FadeDuration = vec4(1.5);  // dissolves by itself from a moment on
// There up to this distance, with a glow of some width around the edge, which is more or less even.
uniform vec4 _SourceGlowDissolveFade = vec4(100000.0), _SourceGlowDissolvePosition;
uniform vec4 _SourceGlowDissolveWidth, _SourceGlowDissolveEdgeColor;
uniform vec4 _SourceGlowDissolveNoiseScale = vec4(0.35), _SourceGlowDissolveNoiseFactor = vec4(4.0);
// A round hole through what stands before somebody: where on the screen, how large in heights of it, and how far away
// they are.
uniform vec4 _CutoutPosition, _CutoutSize, _PlayerCharacterDistance = vec4(100000.0);
uniform mat4 Projection;

uniform vec4 _UVScaleScale = vec4(1.0), _UVScrollSpeed;  // how often its picture stands beside itself, and its way

#include "Noise"
#include "Lamps"

float Dots(vec2 pixel) {  // from 0 to 1, evenly spread over each square of four by four
    ivec2 at = ivec2(pixel) & 3, low = at & 1, high = at >> 1;
    int fine = (low.x ^ low.y) * 2 + low.y, coarse = (high.x ^ high.y) * 2 + high.y;
    return (float(fine * 4 + coarse) + 0.5) / 16.0;
}

// The picture at another place of the thing. It must not read what lies beside the picture in its texture.
mat2 toUv;
vec2 spot;  // of the thing, in its own units
vec4 At(vec2 place) {
    if (shape.x <= 0.0 || uv.x < -0.5) return Pick(uv);
    return any(greaterThan(abs(place), shape.xy)) ? vec4(0.0) : Pick(uv + toUv * (place - local));
}
float LeftByCutout() {
    vec4 seen = Projection * vec4(point, 1.0);
    vec2 place = seen.xy / seen.w * 0.5 + 0.5, pixel = vec2(dFdx(place.x), dFdy(place.y));
    float away = length((place - _CutoutPosition.xy) / pixel) * abs(pixel.y);
    float solid = smoothstep(0.7 * _CutoutSize.x, _CutoutSize.x, away);
    return seen.w < _PlayerCharacterDistance.x ? mix(0.15, 1.0, solid) : 1.0;
}
float Around(vec2 place, float distance, bool most) {
    float found = most ? 0.0 : 1.0;
    for (int i = 0; i < 8; ++i) {
        float angle = float(i) * 0.7854;
        float alpha = At(place + vec2(cos(angle), sin(angle)) * distance).a;
        found = most ? max(found, alpha) : min(found, alpha);
    }
    return found;
}

// A fine line and a wide glow on both sides of the edge of card, as far as its picture has room; none on small things.
float EdgeLight(vec2 place, float alpha) {
    const int Spots = 48;
    float width = _InnerOutlineWidth.x, inside = 0.0;
    if (Around(place, width, true) < 0.6 || Around(place, width, false) > 0.9) return 0.0;  // no edge is near
    for (int i = 0; i < Spots; ++i) {  // evenly over a disc
        float angle = float(i) * 2.39996, way = sqrt((float(i) + 0.5) / float(Spots)) * width;
        inside += smoothstep(0.6, 0.9, At(place + vec2(cos(angle), sin(angle)) * way).a) / float(Spots);
    }
    float card = smoothstep(0.6, 0.9, alpha);  // a shadow is none
    float line = card * (1.0 - smoothstep(0.6, 0.9, Around(place, 0.5, false)));
    float near = 1.0 - abs(2.0 * inside - 1.0);
    vec2 room = smoothstep(0.0, 4.0, shape.xy - abs(place));
    return (0.8 * near * near + 0.6 * line) * mix(room.x * room.y, smoothstep(0.2, 0.4, inside), card);
}

// What is dark stays dark, so that several sheets of one thing may go through the same.
vec3 Befall(vec3 rgb, float grey) {
    if (_BurnFade.x > 0.0) {  // charred paper with a glowing edge that creeps upwards
        float heat = Clouds(spot * 0.22 + vec2(0.0, -Time * 0.4)) - 0.02 * sin(Time * 7.0 + spot.x);
        float coal = smoothstep(0.55, 0.62, heat);
        float edge = smoothstep(0.46, 0.55, heat) * (1.0 - smoothstep(0.56, 0.64, heat));
        vec3 burning = mix(rgb * vec3(1.2, 0.75, 0.45), vec3(0.13, 0.06, 0.09), coal * 0.85);
        rgb = mix(rgb, burning + edge * vec3(1.0, 0.48, 0.1) * min(0.15 + grey * 2.0, 1.0), _BurnFade.x);
    }
    if (_FrozenFade.x > 0.0) {  // blue ice, with rime in patches and splinters that catch the light
        float splinter = abs(Noise(spot * 0.5) - Noise(spot * vec2(0.9, -0.45) + 11.0));
        float rime = smoothstep(0.45, 0.75, Clouds(spot * 0.4));
        vec3 ice = mix(vec3(0.04, 0.1, 0.2), vec3(0.72, 0.92, 1.0), min(grey * 1.3, 1.0));
        ice += (smoothstep(0.04, 0.0, splinter) * 0.5 + rime * 0.45) * min(grey * 2.0, 1.0);
        rgb = mix(rgb, ice, _FrozenFade.x);
    }
    if (_PoisonFade.x > 0.0) {
        float drift = Clouds(spot * 0.2 + vec2(sin(Time * 0.6), -Time * 0.7) * 0.5);
        vec3 sick = vec3(0.55, 0.85, 0.3) * (0.05 + grey * 1.1);
        rgb = mix(rgb, mix(rgb, sick, 0.4 + 0.6 * smoothstep(0.42, 0.6, drift)), _PoisonFade.x);
    }
    if (_GlitchFade.x > 0.0) {
        float flash = step(0.7, Chance(vec2(floor(spot.y * 1.3), floor(Time * 14.0) + 5.0)));
        rgb = mix(rgb, vec3(0.34, 0.95, 0.85) * (0.1 + grey * 1.2), flash * 0.8 * _GlitchFade.x);
    }
    rgb = mix(rgb, vec3(0.34, 0.85, 0.76) * (0.12 + grey * 1.2), 0.85 * _HologramFade.x);
    return rgb + _SineGlowColor.rgb * (0.3 + 0.2 * sin(Time * 5.0)) * min(grey * 2.0, 1.0) * _SineGlowFade.x;
}

void Paint() {
    mat2 across = mat2(dFdx(local), dFdy(local));
    toUv = abs(determinant(across)) < 1e-12 ? mat2(0.0) : mat2(dFdx(uv), dFdy(uv)) * inverse(across);
    spot = local;
    if (_Origin.w > 0.5) spot = across * inverse(mat2(dFdx(point.xy), dFdy(point.xy))) * (point.xy - _Origin.xy);
    vec2 place = local;
    if (_GlitchFade.x > 0.0) {  // strips jump aside
        float beat = floor(Time * 14.0), strip = floor(spot.y * 0.7);
        float jump = Chance(vec2(strip, beat));
        place.x += (jump > 0.72 ? (jump - 0.86) * 22.0 : 0.0) * _GlitchFade.x * step(0.4, Chance(vec2(beat, 3.0)));
    }
    if (_HologramFade.x > 0.0) place.x += sin(local.y * 2.0 + Time * 9.0) * 0.12 * _HologramFade.x;

    if (_UVScaleScale.xy != vec2(1.0) || _UVScrollSpeed.xy != vec2(0.0)) {
        vec2 size = max(2.0 * shape.xy, vec2(1e-5));
        place = (fract((place / size + 0.5) * _UVScaleScale.xy - _UVScrollSpeed.xy * Time) - 0.5) * size;
    }

    vec4 picture = At(place);
    vec3 rgb = color.rgb * picture.rgb;
#ifdef IS_PAINTED
    rgb = Painted(rgb, place);
#endif
    rgb = WithoutLamps(rgb, picture.rgb, spot.x);
    float alpha = color.a * picture.a * Coverage();
    float grey = dot(rgb, vec3(0.3, 0.59, 0.11));
    rgb = mix(vec3(grey), rgb, _Saturation.x) * _Brightness.x;
    rgb = mix(rgb, _StrongTintTint.rgb * (0.35 + grey * 0.9), _StrongTintFade.x) + _AddColorColor.rgb;

    if (IsLight) {  // the lamp of a room: what befalls the room only dims or colours it
        rgb *= 1.0 - 0.5 * max(max(_BurnFade.x, _PoisonFade.x), _FrozenFade.x);
        rgb *= mix(vec3(1.0), vec3(0.4, 0.85, 0.8), max(_FrozenFade.x, _HologramFade.x));
    } else {
        rgb = Befall(rgb, grey);
        if (_HologramFade.x > 0.0) alpha *= mix(1.0, 0.6 + 0.35 * sin(spot.y * 6.0 - Time * 5.0), _HologramFade.x);
        if (_InnerOutlineFade.x > 0.0) {
            float light = EdgeLight(place, picture.a) * min(_InnerOutlineFade.x * 4.0, 1.0);
            float whole = max(alpha, light * color.a);
            rgb = (rgb * alpha + _InnerOutlineColor.rgb * light * color.a) / max(whole, 1e-4);
            alpha = whole;
        }
        float strength = max(sign(_OutlineWidth.x), _OuterOutlineFade.x);
        if (strength > 0.0) {
            float width = _OutlineWidth.x > 0.0 ? _OutlineWidth.x : _OuterOutlineWidth.x;
            float line = max(Around(place, width, true), Around(place, width * 0.5, true)) * color.a * strength;
            rgb = mix(_OuterOutlineColor.rgb, rgb, alpha / max(max(line, alpha), 1e-4));
            alpha = max(alpha, line);
        }
    }

    float grain = Clouds(spot * 0.35) * 0.94 + 0.03;
    alpha *= smoothstep(0.0, 0.04, _FullAlphaDissolveFade.x - grain + 0.02 + step(1.0, _FullAlphaDissolveFade.x));
    float there = _FullGlowDissolveFade.x;
    if (_FadeStartTime.x >= 0.0) there = min(there, 1.0 - mod(Time - _FadeStartTime.x, 1000.0) / _FadeDuration.x);
    if (there < 1.0) {
        float left = there - grain;
        if (!IsLight) rgb += _FullGlowDissolveEdgeColor.rgb * (1.0 - smoothstep(0.0, 0.05, left));
        alpha *= step(0.0, left);
    }
    float rags = Clouds(spot * _SourceGlowDissolveNoiseScale.x) * _SourceGlowDissolveNoiseFactor.x;
    float reach = _SourceGlowDissolveFade.x - distance(spot, _SourceGlowDissolvePosition.xy) - rags;
    float inside = clamp(reach, 0.0, 1.0);
    if (_SourceGlowDissolveWidth.x > 0.0) {  // a fine line in a glow that reaches less far outward
        float near = clamp(1.0 - max(reach, -1.3 * reach) / _SourceGlowDissolveWidth.x, 0.0, 1.0);
        float light = near * near + 0.25 * smoothstep(1.8, 0.4, abs(reach)), whole = max(inside, min(light, 1.0));
        rgb = (rgb * inside + _SourceGlowDissolveEdgeColor.rgb * light) / max(whole, 1e-4);
        inside = whole;
    }
    alpha *= inside;
    if (_CutoutSize.x > 0.0) alpha *= LeftByCutout();
    if (_Alphadither.x < 1.0) alpha *= step(Dots(gl_FragCoord.xy), _Alphadither.x);
    result = vec4(min(rgb, 1.0), alpha * _Alpha.x) * Tint;  // what is hardly there must not shine
}
