#pragma once
#include <cstdint>
#include <unordered_map>
#include <utility>
#include <vector>

#include "Core/Errors.h"

namespace Core {

// A map that keeps the order of insertion. Small ones are searched in a row; larger ones through an index.
// Adding and erasing move entries: keep keys, not references, across them.
template <class K, class V, class Hash = std::hash<K>>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;
    using value_type = Entry;
    using iterator = typename std::vector<Entry>::iterator;
    using const_iterator = typename std::vector<Entry>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) Set(entry.first, entry.second);
    }

    iterator begin() { return _entries.begin(); }
    iterator end() { return _entries.end(); }
    const_iterator begin() const { return _entries.begin(); }
    const_iterator end() const { return _entries.end(); }
    size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    void reserve(size_t count) { _entries.reserve(count); }
    void clear() { _entries.clear(), _index.clear(); }

    bool Contains(const K& key) const { return IndexOf(key) != None; }
    // Null where the key is absent.
    V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    const V* Find(const K& key) const {
        const size_t at = IndexOf(key);
        return at == None ? nullptr : &_entries[at].second;
    }
    // The value, or a default one where the key is absent.
    V Get(const K& key, V otherwise = V{}) const {
        const V* value = Find(key);
        return value ? *value : otherwise;
    }
    // The value, made anew at the end where the key is absent.
    V& operator[](const K& key) {
        const size_t at = IndexOf(key);
        return at == None ? Append(key, V{}) : _entries[at].second;
    }
    const V& At(const K& key) const {
        if (const V* value = Find(key)) return *value;
        throw ArgumentError("The given key was not present in the map.");
    }
    // Replaces the value in its place, or adds it at the end.
    V& Set(const K& key, V value) {
        const size_t at = IndexOf(key);
        return at == None ? Append(key, std::move(value)) : _entries[at].second = std::move(value);
    }
    // False, and no change, where the key is present.
    bool TryAdd(const K& key, V value) {
        if (Contains(key)) return false;
        Append(key, std::move(value));
        return true;
    }
    void Add(const K& key, V value) {
        if (!TryAdd(key, std::move(value))) throw ArgumentError("An item with the same key has already been added.");
    }
    bool Erase(const K& key) {
        const size_t at = IndexOf(key);
        if (at == None) return false;
        _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(at));
        Reindex();
        return true;
    }
    template <class Predicate>
    size_t EraseIf(Predicate predicate) {
        const size_t erased = std::erase_if(_entries, predicate);
        if (erased) Reindex();
        return erased;
    }

private:
    static constexpr size_t None = ~size_t{0};
    static constexpr size_t LargestRow = 12;

    size_t IndexOf(const K& key) const {
        if (_entries.size() > LargestRow) {
            const auto found = _index.find(key);
            return found == _index.end() ? None : found->second;
        }
        for (size_t i = 0; i < _entries.size(); ++i)
            if (_entries[i].first == key) return i;
        return None;
    }
    V& Append(const K& key, V value) {
        _entries.emplace_back(key, std::move(value));
        if (_entries.size() == LargestRow + 1) Reindex();
        else if (_entries.size() > LargestRow) _index.emplace(key, static_cast<uint32_t>(_entries.size() - 1));
        return _entries.back().second;
    }
    void Reindex() {
        _index.clear();
        if (_entries.size() <= LargestRow) return;
        for (size_t i = 0; i < _entries.size(); ++i) _index.emplace(_entries[i].first, static_cast<uint32_t>(i));
    }

    std::vector<Entry> _entries;
    std::unordered_map<K, uint32_t, Hash> _index;
};

}  // namespace Core
