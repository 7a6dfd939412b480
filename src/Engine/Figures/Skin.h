#pragma once
#include "Engine/Render/Drawing.h"

namespace Engine {

// A set of parts that somebody can wear: content/figures/NAME.svg, whose groups are its regions.
class FigureAtlas {
public:
    // The same one for everybody who asks; null, and a line in the log, when it is missing.
    static std::shared_ptr<const FigureAtlas> Find(std::string_view name);
    explicit FigureAtlas(std::string name);

    const std::string& Name() const { return _name; }
    bool Has(std::string_view region) const;
    // All that belongs to the regions, in the best size that is there. The right one comes later.
    const std::vector<Sheet>& Sheets(float pixelsPerUnit) const { return _drawing->At(pixelsPerUnit); }
    bool IsDrawn(float pixelsPerUnit) const { return _drawing->IsReadyAt(pixelsPerUnit); }

private:
    std::string _name;
    std::vector<std::string> _regions;
    std::shared_ptr<Drawing> _drawing;
};

// What a slot can show: a region, which lies on the slot's bone and bends with it. To dress somebody anew, take a copy
// and give it another region.
struct Attachment {
    std::string Name;
    std::shared_ptr<const FigureAtlas> Atlas;
    std::string Region;
};

// Attachments by slot and name. A slot shows at first what stands under its own name.
class Skin {
public:
    explicit Skin(std::string name = {}) : Name(std::move(name)) {}
    std::string Name;

    // Null when there is none.
    std::shared_ptr<const Attachment> Find(int slot, std::string_view name) const;
    void Set(int slot, std::string name, std::shared_ptr<const Attachment> attachment);
    void Remove(int slot, std::string_view name);
    void Add(const Skin& other);  // its attachments win
    void Clear() { _entries.clear(); }

private:
    struct Entry {
        int Slot;
        std::string Name;
        std::shared_ptr<const Engine::Attachment> Attachment;
    };
    std::vector<Entry> _entries;
};

}  // namespace Engine
