// Shows the left part of a picture. The value runs from that of an empty bar to that of a full one.
uniform vec4 _DirectionalAlphaFadeFade;  // the value, the empty one, the full one
void Paint() {
    float x = Place().x;
    float part = (_DirectionalAlphaFadeFade.x - _DirectionalAlphaFadeFade.y) /
                 (_DirectionalAlphaFadeFade.z - _DirectionalAlphaFadeFade.y);
    result = Base();
    result.a *= clamp((part - x) / max(fwidth(x), 1e-5) + 0.5, 0.0, 1.0);
}
