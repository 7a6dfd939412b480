// Shows a picture from the top clockwise up to an angle in degrees.
uniform vec4 _Arc2;
void Paint() {
    vec2 place = Place() - 0.5;
    float angle = degrees(atan(place.x, place.y));
    result = Base();
    result.a *= step(angle < 0.0 ? angle + 360.0 : angle, _Arc2.x);
}
