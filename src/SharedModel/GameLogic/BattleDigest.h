#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace SharedModel {

struct GameState;
struct GroundBattleState;

// The fingerprint of a battle's whole state, raw bits and all. Equal digests mean equal battles, on every machine.
struct BattleDigest {
    // Of one object over all its members, or of one member over all objects: where two battles part, a row and a column
    // name the place.
    struct Part {
        std::string Name;
        uint16_t Hash = 0;
    };
    int Frame = 0;
    uint64_t Hash = 0;
    std::vector<Part> Objects, Members;

    static BattleDigest Of(GameState& state);
    static BattleDigest Of(GroundBattleState& state);
    // One line: the frame and the hashes. The names follow from the battle.
    std::string ToString() const;
    // "" when the line tells the same, else the first place that differs: "frame 40: Room 12, Progress".
    std::string DifferenceFrom(std::string_view line) const;
};

// The digests of a battle: one for each second and one for its end.
using BattleCourse = std::vector<BattleDigest>;
std::string TextOf(const BattleCourse& course);
// "" when the text tells the same course to the same end, else the first place that differs.
std::string DifferenceBetween(const BattleCourse& course, std::string_view text);

}  // namespace SharedModel
