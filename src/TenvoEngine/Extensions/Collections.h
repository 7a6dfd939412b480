#pragma once
#include <span>
#include <unordered_set>
#include <utility>

#include "Core/OrderedMap.h"
#include "Core/Random.h"
#include "SharedModel/Models/ParseObject.h"

namespace TenvoEngine {

// ---- Maps ----

// False, and no change, where the key is present.
template <class K, class V>
bool AddIfKeyNotPresent(Core::OrderedMap<K, V>& map, const K& key, V value) {
    return map.TryAdd(key, std::move(value));
}
template <class K, class V>
void AddOrUpdate(Core::OrderedMap<K, V>& map, const K& key, V value) {
    map.Set(key, std::move(value));
}

// Gives one of the map's present values at each call, by chance and without end.
template <class K, class V>
std::function<V()> RandomValues(const Core::OrderedMap<K, V>& map) {
    if (map.empty()) throw Core::ArgumentError("An empty map has no value to draw.");
    std::vector<V> values;
    for (const auto& [key, value] : map) values.push_back(value);
    return [values = std::move(values)] { return Core::Random::Any().OneOf(values); };
}

// ---- Lists ----

template <class Range, class Select = std::identity>
auto ToHashSet(const Range& source, Select select = {}) {
    std::unordered_set<std::remove_cvref_t<decltype(select(*std::begin(source)))>> set;
    for (const auto& element : source) set.insert(select(element));
    return set;
}

// Replaces the element at an index, or adds it at the end where the list is shorter.
template <class T>
void AddOrUpdate(std::vector<T>& list, int index, T element) {
    if (index >= 0 && index < static_cast<int>(list.size())) list[static_cast<size_t>(index)] = std::move(element);
    else list.push_back(std::move(element));
}

// The element that none of those after it beats; isBetter(best, element) tells whether the second is better.
template <class T, class IsBetter>
T GetBestValue(std::span<const T> list, IsBetter isBetter) {
    if (list.empty()) return T{};
    const T* best = &list.front();
    for (const T& element : list.subspan(1))
        if (isBetter(*best, element)) best = &element;
    return *best;
}

// How many there are of each design.
inline Core::OrderedMap<int, int> Consolidate(std::span<const SharedModel::ParseEntity> entries) {
    Core::OrderedMap<int, int> counts;
    for (const SharedModel::ParseEntity& entry : entries) counts[entry.designId] += entry.count;
    return counts;
}

}  // namespace TenvoEngine
