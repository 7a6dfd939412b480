#pragma once
#include <functional>
#include <unordered_map>

#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// Something computed from the design tables: made on first use, and anew after an installation. Main thread only.
//     static DesignCache<int> highest;
//     return highest.Get([] { ... });
template <class Value>
class DesignCache {
public:
    template <class Make>
    const Value& Get(Make make) {
        if (_generation != DesignTables::Generation()) {
            _value = make();
            _generation = DesignTables::Generation();
        }
        return _value;
    }

private:
    Value _value{};
    int _generation = -1;
};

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
    DesignCache<Designs> _designs;
};

}  // namespace SharedModel
