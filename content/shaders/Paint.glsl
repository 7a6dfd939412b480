// Paint on card. Hulls are drawn in blue with a red bottom: both turn into the colour of their swatch and keep their
// light and shade. Rooms have one paint for the whole wall. The swatches are tiles of 50 units.
uniform sampler2D _Base_Texture, _Accent_Texture, inter_tileable1;
uniform vec4 _HasHullPaint, _HasAccentPaint, inter_accenton, inter_blendpercent;

float Light(vec3 colour) { return dot(colour, vec3(0.299, 0.587, 0.114)); }

vec3 Covered(vec3 card, sampler2D swatch, float light, vec2 place) {
    return texture(swatch, fract(vec2(place.x, -place.y) / 50.0)).rgb * clamp(Light(card) / light, 0.0, 1.3);
}

vec3 Painted(vec3 card, vec2 place) {
    float blue = smoothstep(0.0, 0.05, card.b - card.r);
    vec3 rgb = mix(card, Covered(card, _Base_Texture, 0.27, place), blue * _HasHullPaint.x);
    float unlit = 1.0 - smoothstep(0.4, 0.5, Light(card));  // windows stay windows
    rgb = mix(rgb, Covered(card, _Accent_Texture, 0.24, place), (1.0 - blue) * unlit * _HasAccentPaint.x);
    return mix(rgb, Covered(card, inter_tileable1, 0.3, place), inter_accenton.x * inter_blendpercent.x);
}
