#pragma once
#include <optional>
#include <unordered_set>
#include <vector>

#include "SharedModel/BaseModel.h"

namespace SharedModel {

// The assets that something needs loaded before it is shown, each once, in the order in which they were named.
// Whatever needs some answers them with GetPreloadAssetIdSet().
class AssetIdSet {
public:
    using value_type = int;
    using const_iterator = std::vector<int>::const_iterator;

    // Nothing happens where there is no id.
    void Add(std::optional<int> assetId) {
        if (assetId && _known.insert(*assetId).second) _ids.push_back(*assetId);
    }
    void Add(const BaseModel* asset) {
        if (asset) Add(asset->Id);
    }
    void Add(const AssetIdSet& others) {
        for (int assetId : others._ids) Add(assetId);
    }

    bool Contains(int assetId) const { return _known.contains(assetId); }
    size_t size() const { return _ids.size(); }
    bool empty() const { return _ids.empty(); }
    const_iterator begin() const { return _ids.begin(); }
    const_iterator end() const { return _ids.end(); }

private:
    std::vector<int> _ids;
    std::unordered_set<int> _known;
};

}  // namespace SharedModel
