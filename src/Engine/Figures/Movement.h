#pragma once
#include <functional>
#include <span>

#include "Engine/Figures/FigureFile.h"

// How the keys of an animation become a pose at any moment.
namespace Engine {

// How somebody stands at a moment.
struct Pose {
    std::vector<float> Numbers;  // by channel
    std::vector<uint8_t> Looks;  // by slot: the word for how its part looks; 0 as it is
    std::vector<int> Holds;      // by limb: the bone that its hand goes to
    int Pin = 0;                 // the bone by which it is held up
};

// What a pose consists of.
class Channels {
public:
    explicit Channels(const FigureFile& file);

    int FindNumber(std::string_view name) const;  // -1 when there is none
    int FindWord(std::string_view name) const;    // 0 when no movement uses it
    // Puts what a row of the file says into a pose.
    void Read(const PoseRow& row, const std::function<void(int channel, float value)>& number,
              const std::function<void(int slot, uint8_t word)>& look);

    std::vector<std::string> Numbers, Slots, Bones, Limbs, Words{""};
    static constexpr int MostWords = 64;  // a bit for each tells what a part has
    Pose Stand;
};

// How a build moves: what differs from standing is multiplied, then something is added.
struct Manner {
    Manner(const BuildRow& build, const Channels& channels);
    float Time = 1;
    std::vector<float> Gains, StrideGains, Adds;
};

// One channel over the frames of an animation. Every way from a key to the next is a curve of third degree.
class Curve {
public:
    struct Key {
        float Frame, Value;
        std::string Ease;
    };
    using Way = std::function<std::string(const Key& from, const Key& to)>;
    // A loop goes on from its last key to the first one. `way` may choose another ease than the key names.
    Curve(std::vector<Key> keys, float loopLength, const Way& way);
    float At(float frame) const;

private:
    struct Piece {
        float Start, PerFrame;  // its part of the way that a frame goes
        float C[4];
    };
    std::vector<Piece> _pieces;
};

class Movement {
public:
    Movement(const AnimationRow& row, const FigureFile& file, Channels& channels);
    // Moves what its keys mention.
    void Apply(float frame, const Manner& manner, const Pose& stand, Pose& pose) const;

    float Frames, Travel;
    bool IsLoop;
    std::vector<std::pair<float, std::string>> Events;  // by their frames

private:
    struct Look {
        int Slot;
        std::vector<std::pair<float, uint8_t>> Words;
    };
    std::vector<std::pair<int, Curve>> _curves;
    std::vector<Look> _looks;
    std::vector<std::pair<int, int>> _holds;  // limb, bone
    int _pin = -1;
};

}  // namespace Engine
