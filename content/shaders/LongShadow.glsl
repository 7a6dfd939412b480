// What stands in the light of a star keeps it from the ground behind. It runs
// out to 1, and from -1 to 1 across.
void Paint() {
    float side = 1.0 - smoothstep(0.55, 1.0, abs(local.y)), rest = 1.0 - local.x;
    result = vec4(0.012, 0.02, 0.039, side * rest * rest * 0.75 * color.a) * Tint;
}
