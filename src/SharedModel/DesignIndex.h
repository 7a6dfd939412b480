#pragma once
#include <functional>
#include <unordered_map>

#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The designs of a table by another id that they carry. Built on first use, and anew after an installation.
//     static DesignIndex byCraft(&ItemDesign::CraftDesignId);
template <class T>
class DesignIndex {
public:
    template <class Key>
    explicit DesignIndex(Key T::* key) : _keyOf([key](const T& design) { return std::optional<int>(design.*key); }) {}

    // In the order of the table; none for an absent id.
    const std::vector<const T*>& All(std::optional<int> id) {
        static const std::vector<const T*> none;
        if (!id) return none;
        Refresh();
        const auto found = _designs.find(*id);
        return found == _designs.end() ? none : found->second;
    }
    const T* First(std::optional<int> id) {
        const std::vector<const T*>& designs = All(id);
        return designs.empty() ? nullptr : designs.front();
    }

private:
    void Refresh() {
        if (_generation == DesignTables::Generation()) return;
        _generation = DesignTables::Generation();
        _designs.clear();
        for (const T* design : T::AllDesignsList())
            if (const std::optional<int> id = _keyOf(*design)) _designs[*id].push_back(design);
    }

    std::function<std::optional<int>(const T&)> _keyOf;
    std::unordered_map<int, std::vector<const T*>> _designs;
    int _generation = -1;
};

}  // namespace SharedModel
