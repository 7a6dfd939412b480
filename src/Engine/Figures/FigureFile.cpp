/*
 * Names the fields of each row for reading and writing, matches short names to full ones, and
 * turns a pose value into numbers or a word and back.
 */
#include "Engine/Figures/FigureFile.h"

namespace Engine {

DESCRIBE(BoneRow)
    MEMBERS(On, MoveX, MoveY, Turn, Bend, Hem, Stretch, At, Long, Follow)
END

DESCRIBE(LimbRow)
    MEMBERS(On, End, Swing, Grip, Twist, Stand, At, Long, Heel, Ball)
END

DESCRIBE(SlotRow)
    MEMBERS(On, Behind)
END

DESCRIBE(TrailRow)
    MEMBERS(Bones, Stiff, Weight)
END

DESCRIBE(BuildRow)
    MEMBERS(Time, Sizes, Gains, StrideGains, Adds)
END

DESCRIBE(AnimationRow)
    MEMBERS(Frames, Travel, Loop, Pin, Hold, Late, Events, Parts, Keys)
END

DESCRIBE(FigureFile)
    MEMBERS(Like, Scale, Atlas, Bones, Limbs, Slots, Skins, Trails, Builds, Poses, Animations)
END

bool IsMeant(std::string_view shortName, std::string_view name) {
    // Cut at the first dot, "foot_L.1" gives "foot_L" and ".1"; so "foot.1", "foot_L.1", "foot_L"
    // and "foot" all match it, but "foot_R" does not.
    const std::string_view whole = name.substr(0, name.find('.')), number = name.substr(whole.size());
    const bool hasSide = whole.ends_with("_L") || whole.ends_with("_R");
    const std::string_view pair = whole.substr(0, whole.size() - (hasSide ? 2 : 0));
    if (shortName.ends_with(number)) {
        const std::string_view start = shortName.substr(0, shortName.size() - number.size());
        if (start == whole || start == pair) return true;
    }
    return shortName == whole || shortName == pair;
}

}  // namespace Engine

namespace Core {

void ValueOps<Engine::PoseValue>::Read(Engine::PoseValue& value, JsonReader& reader) {
    // Starts from nothing, so that a word never keeps old numbers, which Write would prefer.
    value = {};
    if (reader.Peek() == '"') value.Word = reader.ReadText();
    else if (reader.Peek() == '[') ValueOps<std::vector<float>>::Read(value.Numbers, reader);
    else value.Numbers.push_back(static_cast<float>(reader.ReadDouble()));
}

void ValueOps<Engine::PoseValue>::Write(const Engine::PoseValue& value, JsonWriter& writer) {
    // A single number goes out bare; an empty list goes out as an empty word.
    if (value.Numbers.empty()) writer.Write(std::string_view(value.Word));
    else if (value.Numbers.size() == 1) writer.Write(value.Numbers.front());
    else ValueOps<std::vector<float>>::Write(value.Numbers, writer);
}

}  // namespace Core
