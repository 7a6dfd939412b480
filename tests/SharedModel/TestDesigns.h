#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// Installs a table of designs, written as in a design response: {"2":{"Id":2,"ItemDesignName":"Gas"}}.
// Tables outlive a test, so each test installs those that it reads.
template <class T>
void InstallDesigns(std::string_view json) {
    auto designs = std::make_shared<OrderedMap<int, std::shared_ptr<T>>>();
    Core::ReadJson(json, *designs);
    T::PopulateDesigns(designs);
}

template <class T>
std::vector<int> Ids(const std::vector<const T*>& designs) {
    std::vector<int> ids;
    for (const T* design : designs) ids.push_back(design->Id);
    return ids;
}

}  // namespace SharedModel
