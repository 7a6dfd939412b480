/*
 * Finds the drawings that figures wear and keeps the lists of what each slot can show. An atlas is
 * loaded once per name and shared; a skin is a plain list, searched from the front, with one entry
 * at most for a slot and name.
 */
#include "Engine/Figures/Skin.h"

#include <algorithm>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"

namespace Engine {

// ---- FigureAtlas ----

std::shared_ptr<const FigureAtlas> FigureAtlas::Find(std::string_view name) {
    // Failures are kept as null too, so a broken file is read and logged only once.
    static Core::OrderedMap<std::string, std::shared_ptr<const FigureAtlas>> known;
    const std::string key(name);
    if (const auto* atlas = known.Find(key)) return *atlas;
    std::shared_ptr<const FigureAtlas> atlas;
    try {
        atlas = std::make_shared<FigureAtlas>(key);
    } catch (const std::exception& error) {
        Core::LogError("The parts " + key + ": " + error.what());
    }
    return known.Set(key, std::move(atlas));
}

FigureAtlas::FigureAtlas(std::string name)
    : _name(std::move(name)),
      _regions(Drawing::GroupNames(Core::ReadFile(AssetFiles::PathOf("content/figures/" + _name + ".svg")))),
      _drawing(Drawing::Find("../figures/" + _name, Drawing::Parts::SmallGroups)) {}

// A region may be split into groups with a suffix: "arm" is met by "arm" and "arm-2", but not by
// "armour".
bool FigureAtlas::Has(std::string_view region) const {
    return std::ranges::any_of(_regions, [&](std::string_view name) {
        return name.starts_with(region) && (name.size() == region.size() || name[region.size()] == '-');
    });
}

// ---- Skin ----

std::shared_ptr<const Attachment> Skin::Find(int slot, std::string_view name) const {
    for (const Entry& entry : _entries)
        if (entry.Slot == slot && entry.Name == name) return entry.Attachment;
    return nullptr;
}

void Skin::Set(int slot, std::string name, std::shared_ptr<const Attachment> attachment) {
    // A slot that was not found has the number -1 and is passed over quietly.
    if (slot < 0) return;
    Remove(slot, name);
    _entries.push_back({slot, std::move(name), std::move(attachment)});
}

void Skin::Remove(int slot, std::string_view name) {
    std::erase_if(_entries, [&](const Entry& entry) { return entry.Slot == slot && entry.Name == name; });
}

void Skin::Add(const Skin& other) {
    // Loops over a copy, because Set changes _entries and `other` may be this very skin.
    for (const Entry& entry : std::vector(other._entries)) Set(entry.Slot, entry.Name, entry.Attachment);
}

}  // namespace Engine
