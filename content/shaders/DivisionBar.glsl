// A bar of equal steps: what is left, behind it what was lost just now, and the empty rest.
uniform vec4 _Color, _Steps, _Percent, _DamagesPercent, _ImageSize;
void Paint() {
    float x = Place().x;
    vec4 bar = vec4(0.0, 0.0, 0.0, 0.45);
    if (x < _Percent.x + _DamagesPercent.x) bar = vec4(0.93, 0.32, 0.27, 1.0);
    if (x < _Percent.x) bar = _Color;
    float step = x * _Steps.x, line = 2.0 * _Steps.x / max(_ImageSize.x, 1.0);
    if (step > line && step < _Steps.x - line && fract(step) < line) bar.a *= 0.25;
    result = Base() * bar;
}
