// A picture in another colour, as figures wear it: the hue turns, saturation and brightness are multiplied.
uniform vec4 _Change;
void Paint() {
    float angle = _Change.x * 6.2831853;
    vec3 light = vec3(0.213, 0.715, 0.072);
    mat3 gray = mat3(vec3(light.x), vec3(light.y), vec3(light.z));
    mat3 turn = mat3(-0.213, 0.143, -0.787, -0.715, 0.140, 0.715, 0.928, -0.283, 0.072);
    mat3 hue = gray + (mat3(1.0) - gray) * cos(angle) + turn * sin(angle);
    vec4 picture = Pick(uv);
    vec3 rgb = (gray + (mat3(1.0) - gray) * _Change.y) * hue * picture.rgb * _Change.z;
    result = vec4(clamp(rgb, 0.0, 1.0) * color.rgb, picture.a * color.a * Coverage()) * Tint;
}
