#pragma once
#include "Engine/Figures/Rig.h"
#include "Engine/Figures/Skin.h"

namespace Engine {

struct Animation {
    std::string Name;
    float Duration = 0;  // in seconds
    std::shared_ptr<const Engine::Movement> Movement;
    float FirstFrame = 0;  // an animation can be a part of a longer movement
    static constexpr float FramesPerSecond = 24;
};

// A kind of figure: bones, slots, skins and animations, read from content/figures/NAME.json. README.md there tells the
// format. Whoever looks for what is not there gets null or -1.
class SkeletonData {
public:
    // The same one for everybody who asks; null, and a line in the log, when it is missing or wrong.
    static std::shared_ptr<const SkeletonData> Find(std::string_view name);
    explicit SkeletonData(std::string_view json);

    struct Slot {
        std::string Name;
        const Rig::Carrier* On;  // null stands on the floor
        int Behind;              // the slot before which its trails are drawn
    };
    std::vector<Slot> Slots;  // in their draw order, from the back
    int FindSlot(std::string_view name) const;

    Core::OrderedMap<std::string, std::shared_ptr<const Skin>> Skins;
    std::shared_ptr<const Skin> FindSkin(std::string_view name) const { return Skins.Get(std::string(name)); }

    std::vector<Animation> Animations;
    const Animation* FindAnimation(std::string_view name) const;

    // An empty name is the build that the parts are drawn for; so is one that is not there.
    const Rig::Build& FindBuild(std::string_view name) const;

    float Scale = 1;
    std::shared_ptr<Engine::Material> Material = std::make_shared<Engine::Material>();  // of all that have no other
    Core::OrderedMap<std::string, TrailRow> Trails;
    const Engine::Channels& Channels() const { return _channels; }
    const Engine::Rig& Rig() const { return _rig; }

private:
    FigureFile _file;
    Engine::Channels _channels;
    Engine::Rig _rig;
    Core::OrderedMap<std::string, Rig::Build> _builds;
};

}  // namespace Engine
