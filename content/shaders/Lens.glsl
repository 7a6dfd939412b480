// The whole picture of the world once more. Each value is a colour and, last, its strength; 0 is off.
uniform vec4 _ColorAdjustments;           // the colour multiplies, the strength adds to the colourfulness
uniform vec4 _Bloom;                      // what is bright shines on what is near
uniform vec4 _ShadowsMidtonesHighlights;  // the colour that shadows turn to; lights turn to its opposite
uniform vec4 _Vignette;                   // the corners fall back to a colour
uniform vec4 _ChromaticAberration;        // colours part towards the edge
uniform vec4 _MotionBlur;                 // what moves is still seen where it was
uniform sampler2D Before;                 // the last whole picture; of another size there was none yet

vec3 Seen(vec2 place) { return texture(Picture, place).rgb; }

void Paint() {
    vec2 away = uv - 0.5, pixel = 1.0 / vec2(textureSize(Picture, 0));
    vec3 rgb = Seen(uv);
    if (_ChromaticAberration.a > 0.0) {
        vec2 part = away * dot(away, away) * 0.02 * _ChromaticAberration.a;
        rgb = vec3(Seen(uv + part).r, rgb.g, Seen(uv - part).b);
    }
    if (_Bloom.a > 0.0) {
        // Each pixel looks around in directions of its own, or a small lamp would be seen many times over.
        float turn = 6.28 * fract(53.0 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
        vec3 shine = vec3(0.0);
        for (int i = 0; i < 24; ++i) {
            float way = (float(i) + 0.5) / 24.0, angle = turn + float(i) * 2.4, reach = 26.0 * sqrt(way);
            shine += (1.0 - way) * max(Seen(uv + vec2(cos(angle), sin(angle)) * reach * pixel) - 0.6, 0.0);
        }
        shine *= _Bloom.rgb * _Bloom.a / 4.5;
        rgb += shine * (1.0 - rgb);
    }
    float grey = dot(rgb, vec3(0.3, 0.59, 0.11));
    if (_ColorAdjustments.a != 0.0) rgb = mix(vec3(grey), rgb, 1.0 + _ColorAdjustments.a) * _ColorAdjustments.rgb;
    vec3 tone = (_ShadowsMidtonesHighlights.rgb - 0.5) * _ShadowsMidtonesHighlights.a * 0.3;
    rgb += tone * (1.0 - grey) * (1.0 - grey) - tone * grey * grey;
    rgb = mix(rgb, _Vignette.rgb, clamp(dot(away, away) * 2.0 * _Vignette.a, 0.0, 1.0));
    if (_MotionBlur.a > 0.0 && textureSize(Before, 0) == textureSize(Picture, 0))
        rgb = mix(rgb, texture(Before, uv).rgb, _MotionBlur.a);
    result = vec4(rgb, 1.0);
}
