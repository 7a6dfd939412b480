// Values from 0 to 1 that belong to their place.
float Chance(vec2 cell) {
    uvec2 bits = uvec2(ivec2(floor(cell))) * uvec2(1597334677u, 3812015801u);
    uint mixed = (bits.x ^ bits.y) * 1597334677u;
    return float(mixed >> 8) / 16777216.0;
}
float Noise(vec2 place) {
    vec2 cell = floor(place), part = place - cell;
    part *= part * (3.0 - 2.0 * part);
    return mix(mix(Chance(cell), Chance(cell + vec2(1, 0)), part.x),
               mix(Chance(cell + vec2(0, 1)), Chance(cell + vec2(1, 1)), part.x), part.y);
}
float Clouds(vec2 place) { return Noise(place) * 0.65 + Noise(place * 2.3 + 7.0) * 0.35; }
