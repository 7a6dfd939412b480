/*
 * Loads figures from their JSON files and makes the shared data that skeletons read. A file may
 * build on another one, whose rows it replaces or adds to. From the merged file come channels,
 * then the rig, then slots, skins, animations and builds, each using what was made before. Errors
 * on the way are thrown, and Find turns them into a log entry and a null.
 */
#include "Engine/Figures/SkeletonData.h"

#include <algorithm>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"

namespace Engine {

static std::string FileOf(const std::string& figure) {
    return Core::ReadFile(AssetFiles::PathOf("content/figures/" + figure + ".json"));
}

// A row is set as a whole: its fields are not mixed with those of the row it replaces.
template <class T>
static void SetAll(Core::OrderedMap<std::string, T>& rows, const Core::OrderedMap<std::string, T>& own) {
    for (const auto& [name, row] : own) rows.Set(name, row);
}

static FigureFile ReadFigure(std::string_view json) {
    Core::JsonReader reader(json);
    reader.IsStrict = true;
    FigureFile file;
    reader.ReadRecord(FigureFile::Type(), &file);
    reader.End();
    // The end of the chain: a figure that is like no other is complete by itself.
    if (file.Like.empty()) return file;

    FigureFile whole = ReadFigure(FileOf(file.Like));
    if (!file.Atlas.empty()) whole.Atlas = file.Atlas;
    // Scales multiply along the chain: 0.5 on a figure of 2 gives 1.
    whole.Scale *= file.Scale;
    SetAll(whole.Bones, file.Bones), SetAll(whole.Limbs, file.Limbs), SetAll(whole.Slots, file.Slots);
    SetAll(whole.Skins, file.Skins), SetAll(whole.Trails, file.Trails), SetAll(whole.Builds, file.Builds);
    SetAll(whole.Animations, file.Animations);
    for (const auto& [name, pose] : file.Poses) SetAll(whole.Poses[name], pose);  // by channel
    return whole;
}

// Each figure is read once and then shared. A failed one is kept as null too, so it is logged once
// and not tried again.
std::shared_ptr<const SkeletonData> SkeletonData::Find(std::string_view name) {
    static Core::OrderedMap<std::string, std::shared_ptr<const SkeletonData>> known;
    const std::string key(name);
    if (const auto* data = known.Find(key)) return *data;
    std::shared_ptr<const SkeletonData> data;
    try {
        data = std::make_shared<SkeletonData>(FileOf(key));
    } catch (const std::exception& error) {
        Core::LogError("The figure " + key + ": " + error.what());
    }
    return known.Set(key, std::move(data));
}

// The members are made in this order because the channels need the file and the rig needs both.
SkeletonData::SkeletonData(std::string_view json) : _file(ReadFigure(json)), _channels(_file), _rig(_file, _channels) {
    Scale = _file.Scale;
    Trails = _file.Trails;
    // A trail takes its directions from neighbouring points, so it needs at least two, which is
    // one bone.
    for (const auto& [name, trail] : Trails)
        if (trail.Bones < 1) throw Core::FormatError("the trail " + name + " has no bones");
    for (const auto& [name, slot] : _file.Slots) {
        const Rig::Carrier* const on = _rig.Find(slot.On);
        if (!on && !slot.On.empty()) throw Core::FormatError("the slot " + name + " is on no bone");
        Slots.push_back({name, on, -1});
    }
    // A second round, as a slot may be behind one that comes later in the file. One that names
    // none gets its own index.
    for (size_t i = 0; i < Slots.size(); ++i) {
        const std::string& behind = _file.Slots.At(Slots[i].Name).Behind;
        Slots[i].Behind = behind.empty() ? static_cast<int>(i) : FindSlot(behind);
        if (Slots[i].Behind < 0) throw Core::FormatError("there is no slot " + behind);
    }
    // A figure without skins needs no atlas, so none is looked for.
    const std::shared_ptr<const FigureAtlas> atlas = _file.Skins.empty() ? nullptr : FigureAtlas::Find(_file.Atlas);
    for (const auto& [name, regions] : _file.Skins) {
        auto skin = std::make_shared<Skin>(name);
        for (const auto& [slot, region] : regions)
            skin->Set(FindSlot(slot), slot, std::make_shared<Attachment>(Attachment{slot, atlas, region}));
        Skins.Set(name, std::move(skin));
    }
    for (const auto& [name, row] : _file.Animations) try {
            const auto movement = std::make_shared<Movement>(row, _file, _channels);
            Animations.push_back({name, row.Frames / Animation::FramesPerSecond, movement, 0});
            // Parts share the movement of the whole and differ in start and length: frames 10 to
            // 25 start at 10 and last 15 frames. They join the same list, so FindAnimation finds
            // them by name like any other.
            for (const auto& [part, frames] : row.Parts) {
                if (frames.y <= frames.x) throw Core::FormatError("its part " + part + " has no length");
                Animations.push_back({part, (frames.y - frames.x) / Animation::FramesPerSecond, movement, frames.x});
            }
        } catch (const std::exception& error) {
            // Puts the animation's name in front, so the log tells which one failed.
            throw Core::FormatError(name + ": " + error.what());
        }
    // The build without a name is there for every figure, even if the file has no builds.
    // FindBuild relies on it.
    _builds.Add("", {BuildRow{}, _rig, _channels});
    for (const auto& [name, row] : _file.Builds) _builds.Set(name, {row, _rig, _channels});
}

int SkeletonData::FindSlot(std::string_view name) const {
    const auto found = std::ranges::find(Slots, name, &Slot::Name);
    return found == Slots.end() ? -1 : static_cast<int>(found - Slots.begin());
}

// Null when there is none. With equal names the first one counts.
const Animation* SkeletonData::FindAnimation(std::string_view name) const {
    const auto found = std::ranges::find(Animations, name, &Animation::Name);
    return found == Animations.end() ? nullptr : &*found;
}

// An unknown name gives the plain build, so callers get a valid reference in any case.
const Rig::Build& SkeletonData::FindBuild(std::string_view name) const {
    const Rig::Build* const build = _builds.Find(std::string(name));
    return build ? *build : *_builds.Find("");
}

}  // namespace Engine
