// A plan: the edges of a picture as lines of chalk, in the colour of the graphic, on paper.
uniform vec4 _Paper;
void Paint() {
    if (IsLight) { result = vec4(0.0); return; }  // no lamp shines on it
    mat2 across = mat2(dFdx(local), dFdy(local));
    mat2 toUv = abs(determinant(across)) < 1e-12 ? mat2(0.0) : mat2(dFdx(uv), dFdy(uv)) * inverse(across);
    float edge = 0.0;
    vec3 grey = vec3(0.33, 0.5, 0.17);
    vec4 here = Pick(uv);
    for (int i = 0; i < 9; ++i) {
        vec2 beside = across * vec2(float(i % 3) - 1.0, float(i / 3) - 1.0);
        if (any(greaterThan(abs(local + beside), shape.xy))) continue;  // there lies another picture
        vec4 there = Pick(uv + toUv * beside);
        edge += dot(here.rgb, grey) * here.a - dot(there.rgb, grey) * there.a;
    }
    float chalk = clamp(edge * 1.7 - 0.07, 0.0, 1.0);
    result = vec4(mix(_Paper.rgb, color.rgb, chalk), here.a * color.a * Coverage()) * Tint;
}
