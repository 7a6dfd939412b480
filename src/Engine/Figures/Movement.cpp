/*
 * Turns the poses and keys of a figure file into curves and applies them to a pose. Channels comes
 * first: the pose "stand" fixes which numbers exist, and Manner and Movement use the same indices.
 * A Movement spreads its keys over the channels and builds a Curve for each one that has any;
 * Apply writes only what these move, so that movements can lie on top of each other. Words are
 * numbered as rows are read, so a look is known only after a row that names it.
 */
#include "Engine/Figures/Movement.h"

#include <fmt/format.h>
#include <algorithm>

#include "Core/Strings.h"

namespace Engine {

static int IndexOf(const std::vector<std::string>& names, std::string_view name) {
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

static int Demand(const std::vector<std::string>& names, std::string_view name, std::string_view kind) {
    const int index = IndexOf(names, name);
    if (index < 0) throw Core::FormatError(fmt::format("there is no {} \"{}\"", kind, name));
    return index;
}

// ---- Channels ----

// How strongly a figure hangs from its pin is a channel like any other, but no key sets it.
static constexpr std::string_view PinChannel = "pin";

// A list in "stand" becomes one channel for each number: "foot_L": [3, 0] gives "foot_L.0" and
// "foot_L.1". Numbers and Stand.Numbers have to grow together; the pin comes last, with 0.
Channels::Channels(const FigureFile& file) {
    for (const auto& [name, bone] : file.Bones) Bones.push_back(name);
    for (const auto& [name, limb] : file.Limbs) Limbs.push_back(name);
    for (const auto& [name, slot] : file.Slots) Slots.push_back(name);
    for (const auto& [name, value] : file.Poses.Get("stand"))
        for (size_t i = 0; i < value.Numbers.size(); ++i) {
            Numbers.push_back(value.Numbers.size() == 1 ? name : fmt::format("{}.{}", name, i));
            Stand.Numbers.push_back(value.Numbers[i]);
        }
    Numbers.emplace_back(PinChannel);
    Stand.Numbers.push_back(0);
    Stand.Looks.resize(Slots.size());
    Stand.Holds.resize(Limbs.size());
}

int Channels::FindNumber(std::string_view name) const { return IndexOf(Numbers, name); }
int Channels::FindWord(std::string_view name) const { return std::max(0, IndexOf(Words, name)); }

// Calls look or number for all that the row sets. A value needs the shape it has in "stand": a
// lone number for "foot_L" finds no channel where that is a list, and throws.
void Channels::Read(const PoseRow& row, const std::function<void(int, float)>& number,
                    const std::function<void(int, uint8_t)>& look) {
    static constexpr std::string_view ofKeys[] = {"At", "Pose", "Ease"};
    for (const auto& [name, value] : row) {
        if (std::ranges::find(ofKeys, name) != std::end(ofKeys)) continue;
        if (value.Numbers.empty()) {
            int word = IndexOf(Words, value.Word);
            if (word < 0) word = static_cast<int>(Words.size()), Words.push_back(value.Word);
            if (word >= MostWords) throw Core::FormatError("there are too many looks");
            look(Demand(Slots, name, "slot"), static_cast<uint8_t>(word));
        }
        for (size_t i = 0; i < value.Numbers.size(); ++i)
            number(Demand(Numbers, value.Numbers.size() == 1 ? name : fmt::format("{}.{}", name, i), "channel"),
                   value.Numbers[i]);
    }
}

// ---- Manner ----

Manner::Manner(const BuildRow& build, const Channels& channels) : Time(build.Time) {
    for (const std::string& name : channels.Numbers) {
        // The first entry that fits wins, so "foot_L" has to stand before "foot".
        Gains.push_back(MeantFor(build.Gains, name, 1.0f));
        StrideGains.push_back(MeantFor(build.StrideGains, name, 1.0f));
        Adds.push_back(name == PinChannel ? 0 : MeantFor(build.Adds, name, 0.0f));
    }
}

// ---- Curve ----

// Flat where the movement turns; elsewhere it runs through the key.
static float SlopeAt(const std::vector<Curve::Key>& keys, size_t i) {
    if (i == 0 || i + 1 == keys.size()) return 0;
    const auto slope = [&](size_t from) {
        return (keys[from + 1].Value - keys[from].Value) / std::max(keys[from + 1].Frame - keys[from].Frame, 1e-3f);
    };
    const float before = slope(i - 1), after = slope(i);
    // The harmonic mean: slopes of 1 and 3 give 1.5. It stays below twice the flatter one, so a
    // curve without a named ease does not run past its keys.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

// The way to a key that is d away, and where it starts and ends as steeply as a and b.
static Vector3 EaseOf(std::string_view name, float d, float a, float b) {
    // The three factors belong to u, its square and its cube, with u from 0 to 1. They add up to
    // d, except for Hold, which jumps at the next key. Here a and b are the slopes at both ends.
    if (name.empty()) return {a, 3 * d - 2 * a - b, a + b - 2 * d};
    if (name == "Linear") return {d, 0, 0};
    if (name == "Hold") return {0, 0, 0};
    if (name == "In") return {0, 0, d};
    if (name == "Out") return {3 * d, -3 * d, d};
    // Passes the key by about a tenth of d near u = 0.58, then comes back.
    if (name == "Back") return {4.7f * d, -6.4f * d, 2.7f * d};
    if (name == "Rise") return {2 * d, -d, 0};
    if (name == "Fall") return {0, d, 0};
    throw Core::FormatError(fmt::format("there is no ease \"{}\"", name));
}

Curve::Curve(std::vector<Key> keys, float loopLength, const Way& way) {
    // A round before and one after let the slopes see across the seam: keys at 0 and 10 in a loop
    // of 20 also stand at -20, -10, 20 and 30.
    if (loopLength > 0 && keys.size() > 1) {
        std::vector<Key> rounds;
        for (const float shift : {-loopLength, 0.0f, loopLength})
            for (Key key : keys) key.Frame += shift, rounds.push_back(std::move(key));
        keys = std::move(rounds);
    }
    if (keys.size() == 1) _pieces.push_back({keys.front().Frame, 0, {keys.front().Value, 0, 0, 0}});
    for (size_t i = 0; i + 1 < keys.size(); ++i) {
        const Key &from = keys[i], &to = keys[i + 1];
        const float length = to.Frame - from.Frame, d = to.Value - from.Value;
        // Two keys at one frame, such as the end of a round and the start of the next, leave no
        // length to divide by. What ends before frame 0 is left out too.
        if (length <= 0 || to.Frame < 0) continue;
        const Vector3 c = EaseOf(way(from, to), d, SlopeAt(keys, i) * length, SlopeAt(keys, i + 1) * length);
        _pieces.push_back({from.Frame, 1 / length, {from.Value, c.x, c.y, c.z}});
    }
    // After the last key, and exactly at one, its own value holds.
    if (keys.size() > 1) _pieces.push_back({keys.back().Frame, 0, {keys.back().Value, 0, 0, 0}});
}

// Needs at least one key. Takes the last piece that has begun; before the first one u stays 0, and
// its starting value holds.
float Curve::At(float frame) const {
    const Piece* piece = _pieces.data();
    for (const Piece* const last = piece + _pieces.size() - 1; piece < last && piece[1].Start <= frame;) ++piece;
    const float u = std::max(0.0f, frame - piece->Start) * piece->PerFrame;
    return piece->C[0] + u * (piece->C[1] + u * (piece->C[2] + u * piece->C[3]));
}

// ---- Movement ----

// Left and right exchanged: "~contact" is the other step.
static PoseRow Mirrored(const PoseRow& pose) {
    // Only names change, values stay. A list still has its one name here, so "foot_L" ends in its
    // side; Read adds the ".0" later.
    PoseRow mirrored;
    for (auto [name, value] : pose) {
        if (name.ends_with("_L")) name.back() = 'R';
        else if (name.ends_with("_R")) name.back() = 'L';
        mirrored.Set(name, value);
    }
    return mirrored;
}

// The poses that a key names, and what it says itself.
static PoseRow WholeKey(const PoseRow& key, const FigureFile& file) {
    // Later ones win: with "contact ~lean", lean replaces what both set, and the key itself
    // replaces either. At, Pose and Ease come along, but Read skips them.
    PoseRow whole;
    const std::string names = key.Get("Pose").Word;
    for (std::string_view rest = names; !rest.empty();) {
        const size_t end = std::min(rest.find(' '), rest.size());
        const std::string name(rest.substr(0, end));
        rest.remove_prefix(std::min(end + 1, rest.size()));
        const bool isMirrored = name.starts_with('~');
        const PoseRow* const pose = file.Poses.Find(name.substr(isMirrored));
        if (!pose) throw Core::FormatError("there is no pose \"" + name + '"');
        for (const auto& [channel, value] : isMirrored ? Mirrored(*pose) : *pose) whole.Set(channel, value);
    }
    for (const auto& [channel, value] : key) whole.Set(channel, value);
    return whole;
}

// Feet and air get their curves first, as their eases differ; add empties the keys it has used, so
// the loop over all channels then builds only the others.
Movement::Movement(const AnimationRow& row, const FigureFile& file, Channels& channels)
    : Frames(row.Frames), Travel(row.Travel), IsLoop(row.Loop) {
    if (Frames <= 0) throw Core::FormatError("it has no Frames");
    std::vector<std::vector<Curve::Key>> keys(channels.Numbers.size());
    Core::OrderedMap<int, std::vector<std::pair<float, uint8_t>>> looks;
    for (const PoseRow& keyRow : row.Keys) {
        const std::vector<float> at = keyRow.Get("At").Numbers;
        if (at.size() != 1) throw Core::FormatError("a key does not say At which frame it is");
        const std::string ease = keyRow.Get("Ease").Word;
        channels.Read(
            WholeKey(keyRow, file),
            [&](int channel, float value) {
                // Late moves all keys of a channel alike, so their order stays; looks are not
                // moved.
                const float late = MeantFor(row.Late, channels.Numbers[channel], 0.0f);
                if (!keys[channel].empty() && keys[channel].back().Frame >= at.front() + late)
                    throw Core::FormatError("the keys are not in the order of their frames");
                keys[channel].push_back({at.front() + late, value, ease});
            },
            [&](int slot, uint8_t word) { looks[slot].emplace_back(at.front(), word); });
    }
    for (auto& [slot, words] : looks) _looks.push_back({slot, std::move(words)});

    const float loopLength = IsLoop ? Frames : 0;
    const auto ownEase = [](const Curve::Key&, const Curve::Key& to) { return to.Ease; };
    const auto add = [&](int channel, const Curve::Way& way) {
        if (!keys[channel].empty()) _curves.emplace_back(channel, Curve(keys[channel], loopLength, way));
        keys[channel].clear();
    };
    // A foot that is down at two keys is nailed to the floor, which passes evenly.
    for (const auto& [name, limb] : file.Limbs) {
        const int x = channels.FindNumber(limb.Stand + ".0"), height = channels.FindNumber(limb.Stand + ".1");
        if (x < 0 || height < 0 || keys[height].empty()) continue;
        const Curve lift(keys[height], loopLength, ownEase);
        const auto isDown = [&](float frame) {
            // Keys of the rounds before and after lie outside the loop: with 20 frames, -10
            // becomes 30 and then 10.
            return std::abs(lift.At(IsLoop ? std::fmod(frame + 2 * Frames, Frames) : frame)) < 1e-3f;
        };
        add(x, [&](const Curve::Key& from, const Curve::Key& to) {
            // The middle counts too, since a foot can rise and land again between two keys.
            const bool stands = isDown(from.Frame) && isDown((from.Frame + to.Frame) / 2) && isDown(to.Frame);
            return stands ? "Linear" : to.Ease;
        });
    }
    // In the air, only gravity decides.
    if (const int air = channels.FindNumber("air"); air >= 0)
        add(air, [](const Curve::Key& from, const Curve::Key& to) { return to.Value > from.Value ? "Rise" : "Fall"; });
    for (size_t channel = 0; channel < keys.size(); ++channel) add(static_cast<int>(channel), ownEase);

    for (const auto& [limb, bone] : row.Hold)
        _holds.emplace_back(Demand(channels.Limbs, limb, "limb"), Demand(channels.Bones, bone, "bone"));
    if (!row.Pin.empty()) {
        _pin = Demand(channels.Bones, row.Pin, "bone");
        _curves.emplace_back(channels.FindNumber(PinChannel), Curve({{0, 1, ""}}, 0, ownEase));
    }
    for (const auto& [frame, name] : row.Events) Events.emplace_back(static_cast<float>(frame), name);
    std::ranges::sort(Events);
}

// The build scales the way from the stand, not the value: with 10 at rest, 14 in the curve, a gain
// of 0.5 and an addition of 1, the result is 13. StrideGains count only for movements that travel.
void Movement::Apply(float frame, const Manner& manner, const Pose& stand, Pose& pose) const {
    for (const auto& [channel, curve] : _curves) {
        const float rest = stand.Numbers[channel];
        const float gain = manner.Gains[channel] * (Travel > 0 ? manner.StrideGains[channel] : 1);
        pose.Numbers[channel] = rest + (curve.At(frame) - rest) * gain + manner.Adds[channel];
    }
    for (const Look& look : _looks) {
        // The first word counts even before its frame; after that, the last one that has begun.
        const auto* word = &look.Words.front();
        for (const auto& next : look.Words)
            if (next.first <= frame) word = &next;
        if (word->second) pose.Looks[look.Slot] = word->second;  // otherwise as the tracks below have it
    }
    for (const auto& [limb, bone] : _holds) pose.Holds[limb] = bone;
    if (_pin >= 0) pose.Pin = _pin;
}

}  // namespace Engine
