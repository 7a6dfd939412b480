// The windows of a hull are drawn with light behind them. They go out one column after the other, up to this place.
uniform vec4 _LampsOut = vec4(-100000.0);

vec3 WithoutLamps(vec3 rgb, vec3 picture, float place) {
    if (floor(place / 25.0) * 25.0 >= _LampsOut.x) return rgb;
    float window = smoothstep(0.08, 0.14, picture.g - picture.b) * smoothstep(0.5, 0.65, picture.r);
    return mix(rgb, vec3(0.05, 0.075, 0.15) + 0.1 * picture.b, window);
}
