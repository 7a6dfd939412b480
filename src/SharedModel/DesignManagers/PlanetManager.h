#pragma once

namespace SharedModel {

// For planets that are coloured by chance.
struct PlanetManager {
    struct Colour {
        float Red, Green, Blue, Alpha = 1;
    };

    // ---- Named, but read by nobody ----
    // Chance that the seed decides: the same planet looks the same for everyone.
    static float GetRandomFloat(int seed, float min, float max);
    // Another hue for the colour.
    static Colour GetRandomColorFromSeed(int seed, Colour inputColor);
};

}  // namespace SharedModel
