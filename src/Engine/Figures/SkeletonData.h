#pragma once
#include "Engine/Figures/Skin.h"

namespace Engine {

struct Animation {
    std::string Name;
    float Duration = 0;  // in seconds
};

// A kind of figure: bones, slots, skins and animations, read from content/figures/NAME.json. README.md there tells the
// format.
class SkeletonData {
public:
    // The same one for everybody who asks; null, and a line in the log, when it is missing or wrong.
    static std::shared_ptr<const SkeletonData> Find(std::string_view name);

    // Null or -1 when there is none of that name.
    int FindSlot(std::string_view name) const;
    int FindBone(std::string_view name) const;
    std::shared_ptr<const Skin> FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;

    std::vector<std::string> Slots;  // in their draw order, from the back
    std::vector<Animation> Animations;
    float Scale = 1;
    std::shared_ptr<Engine::Material> Material;  // shared by all figures that have no other
};

}  // namespace Engine
