// Shows the left part of a picture, up to a share of its width.
uniform vec4 _DirectionalAlphaFadeFade;
void main() {
    float x = Place().x;
    result = Base();
    result.a *= clamp((_DirectionalAlphaFadeFade.x - x) / max(fwidth(x), 1e-5) + 0.5, 0.0, 1.0);
}
