#pragma once
#include <functional>
#include <unordered_map>

#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The designs of a table by another id that they carry.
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
        const Designs& designs = _designs.Get([this] { return Build(); });
        const auto found = designs.find(*id);
        return found == designs.end() ? none : found->second;
    }
    const T* First(std::optional<int> id) {
        const std::vector<const T*>& designs = All(id);
        return designs.empty() ? nullptr : designs.front();
    }

private:
    using Designs = std::unordered_map<int, std::vector<const T*>>;

    Designs Build() const {
        Designs designs;
        for (const T* design : T::AllDesignsList())
            if (const std::optional<int> id = _keyOf(*design)) designs[*id].push_back(design);
        return designs;
    }

    std::function<std::optional<int>(const T&)> _keyOf;
    FromDesigns<Designs> _designs;
};

}  // namespace SharedModel
