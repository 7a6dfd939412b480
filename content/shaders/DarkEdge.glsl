// Covers the edge of its shape, less and less from there inwards.
uniform vec4 _BorderWidth = vec4(1.0);  // how far in it reaches

void Paint() {
    float part = clamp(1.0 + Distance() / max(_BorderWidth.x, 0.01), 0.0, 1.0);
    float strength = min(_BorderWidth.x / 200.0, 1.0);  // a narrow one would look like a frame
    result = vec4(color.rgb, color.a * part * part * strength) * Tint;
}
