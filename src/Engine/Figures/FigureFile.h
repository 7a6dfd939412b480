#pragma once
#include "Engine/Math.h"

// What content/figures/NAME.json says, as it stands there. README.md beside it tells what all of it means.
namespace Engine {

// A number, a list of them, or a word.
struct PoseValue {
    std::vector<float> Numbers;
    std::string Word;
};
using PoseRow = Core::OrderedMap<std::string, PoseValue>;

struct BoneRow {
    std::string On, MoveX, MoveY, Turn, Bend, Hem, Stretch;
    Vector2 At{0};
    float Long = 0, Follow = 1;
    RECORD
};

struct LimbRow {
    std::string On, End, Swing, Grip, Twist, Stand;
    Vector2 At{0};
    float Long = 1, Heel = 0, Ball = 0;
    RECORD
};

struct SlotRow {
    std::string On, Behind;
    RECORD
};

struct TrailRow {
    int Bones = 1;
    float Stiff = 0.1f, Weight = 0.5f;
    RECORD
};

struct BuildRow {
    float Time = 1;
    Core::OrderedMap<std::string, Vector2> Sizes;
    Core::OrderedMap<std::string, float> Gains, StrideGains, Adds;
    RECORD
};

struct AnimationRow {
    float Frames = 0, Travel = 0;
    bool Loop = false;
    std::string Pin;
    Core::OrderedMap<std::string, std::string> Hold;
    Core::OrderedMap<std::string, float> Late;
    Core::OrderedMap<int, std::string> Events;
    Core::OrderedMap<std::string, Vector2> Parts;
    std::vector<PoseRow> Keys;
    RECORD
};

struct FigureFile {
    std::string Like;  // another figure, which has all that this one leaves out
    float Scale = 1;
    std::string Atlas;
    Core::OrderedMap<std::string, BoneRow> Bones;
    Core::OrderedMap<std::string, LimbRow> Limbs;
    Core::OrderedMap<std::string, SlotRow> Slots;
    Core::OrderedMap<std::string, Core::OrderedMap<std::string, std::string>> Skins;
    Core::OrderedMap<std::string, TrailRow> Trails;
    Core::OrderedMap<std::string, BuildRow> Builds;
    Core::OrderedMap<std::string, PoseRow> Poses;
    Core::OrderedMap<std::string, AnimationRow> Animations;
    RECORD
};

// A short name stands for all that differ from it only by their side or number: "foot" for "foot_L.1".
bool IsMeant(std::string_view shortName, std::string_view name);

template <class T>
T MeantFor(const Core::OrderedMap<std::string, T>& values, std::string_view name, T otherwise) {
    for (const auto& [shortName, value] : values)
        if (IsMeant(shortName, name)) return value;
    return otherwise;
}

}  // namespace Engine

namespace Core {

template <>
struct ValueOps<Engine::PoseValue> {
    static constexpr ValueKind Kind = ValueKind::Other;
    static void Read(Engine::PoseValue& value, JsonReader& reader);
    static void Write(const Engine::PoseValue& value, JsonWriter& writer);
    static bool IsDefault(const Engine::PoseValue& value) { return value.Numbers.empty() && value.Word.empty(); }
};

}  // namespace Core
