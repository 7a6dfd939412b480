#pragma once
#include <span>

#include "SharedModel/BaseModel.h"

namespace SharedModel {

// The editorial state of a design. The game uses designs whatever their state.
ENUM(ApprovalStatus, NONE = 0, DRAFT = 1, REVIEW = 2, DELETE_REVIEW = 3, APPROVED = 4, DELETE = 5)

// What every design has besides its own members.
struct DesignRecord : BaseModel {
    DateTime LastUpdatedAt = Core::Clock::RecordTime();
    ApprovalStatus ApprovalFlags = ApprovalStatus::NONE;
    Text MigrationTags = "";
    RECORD
};

// The designs of one type as a response carries them; null and empty differ.
template <class T>
using DesignMap = std::shared_ptr<OrderedMap<int, std::shared_ptr<T>>>;
template <class T>
DesignMap<T> MakeDesigns() {
    return std::make_shared<OrderedMap<int, std::shared_ptr<T>>>();
}

// Counts the installations. Whatever is computed from several designs compares it and starts anew when it moved.
class DesignTables {
public:
    static int Generation() { return _generation; }
    static void NextGeneration() { ++_generation; }

private:
    inline static int _generation = 0;
};

// A value worked out from the design tables, anew after each installation:
//     static FromDesigns<std::vector<int>> ranks;
//     return ranks.Get([] { return …; });
template <class T>
class FromDesigns {
public:
    template <class Compute>
    const T& Get(Compute compute) {
        if (_generation != DesignTables::Generation()) {
            _value = compute();
            _generation = DesignTables::Generation();
        }
        return _value;
    }

private:
    T _value{};
    int _generation = -1;
};

// The base of the design records, and the one table of each type. A table is replaced whole; the old one stays until
// the program ends, so that a pointer to a design is good for ever. A design with an OnInstall() has it called first.
template <class T>
struct DesignBaseModel : DesignRecord {
    static const OrderedMap<int, std::shared_ptr<T>>& AllDesigns() { return *Table().Map; }
    // In the order of the table.
    static const std::vector<const T*>& AllDesignsList() { return Table().List; }
    static const T* FindById(int designId) {
        const size_t at = static_cast<size_t>(designId);
        return at < _row.size() ? _row[at] : FindInMap(designId);
    }
    // Null for an absent id too.
    static const T* FindById(std::optional<int> designId) { return designId ? FindById(*designId) : nullptr; }

    // An empty or missing table leaves the present one in force.
    static void PopulateDesigns(DesignMap<T> designs) {
        if (!designs || designs->empty()) return;
        DesignTable table{std::move(designs), {}, {}};
        for (const auto& [id, design] : *table.Map) {
            if (!design) continue;
            if constexpr (requires { design->OnInstall(); }) design->OnInstall();
            table.List.push_back(design.get());
            if (id < 0 || id >= LargestRowId) continue;
            const size_t at = static_cast<size_t>(id);
            if (at >= table.Row.size()) table.Row.resize(at + 1);
            table.Row[at] = design.get();
        }
        Tables().push_back(std::make_unique<DesignTable>(std::move(table)));
        _row = Table().Row;
        DesignTables::NextGeneration();
    }

    // ---- Named, but read by nobody ----
    static bool TryFindById(int designId, const T*& design) { return (design = FindById(designId)) != nullptr; }

private:
    static constexpr int LargestRowId = 100'000;
    struct DesignTable {
        DesignMap<T> Map = MakeDesigns<T>();
        std::vector<const T*> List;
        std::vector<const T*> Row;  // each at the place of its id, but for those with huge ids
    };
    static std::vector<std::unique_ptr<DesignTable>>& Tables() {
        static std::vector<std::unique_ptr<DesignTable>> tables = [] {
            std::vector<std::unique_ptr<DesignTable>> first;
            first.push_back(std::make_unique<DesignTable>());
            return first;
        }();
        return tables;
    }
    static const DesignTable& Table() { return *Tables().back(); }
    [[gnu::noinline]] static const T* FindInMap(int designId) {
        const std::shared_ptr<T>* design = Table().Map->Find(designId);
        return design ? design->get() : nullptr;
    }

    // The row of the table in force. Battles ask for designs all the time.
    inline static std::span<const T* const> _row;
};

// For rules that read members of a design: one that the tables lack counts as one whose members are all zero.
template <class T>
[[gnu::noinline]] const T& Blank() {
    static const T blank;
    return blank;
}
template <class T>
const T& OrBlank(const T* design) {
    return design ? *design : Blank<T>();
}

}  // namespace SharedModel
