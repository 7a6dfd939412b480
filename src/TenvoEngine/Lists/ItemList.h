#pragma once
#include <memory>
#include <span>
#include <stdexcept>
#include <typeinfo>
#include <vector>

namespace TenvoEngine {

// One item of a list, for code that need not know its type. It lives as long as its list.
class Item {
public:
    template <class T>
    bool Is() const {
        return *_type == typeid(T);
    }
    template <class T>
    const T& As() const {
        if (!Is<T>()) throw std::logic_error("The item has another type than its cell or panel expects.");
        return *static_cast<const T*>(_value);
    }

private:
    friend class ItemList;
    Item(const std::type_info& type, const void* value) : _type(&type), _value(value) {}
    const std::type_info* _type;
    const void* _value;
};

// What a panel shows: items of any one type, shared and never changed, so copies cost nothing. No list at all and an
// empty one differ.
class ItemList {
public:
    ItemList() = default;
    template <class T>
    ItemList(std::vector<T> items) : _type(&typeid(T)), _itemSize(sizeof(T)), _count(static_cast<int>(items.size())) {
        const auto kept = std::make_shared<const std::vector<T>>(std::move(items));
        _first = reinterpret_cast<const std::byte*>(kept->data());
        _owner = kept;
    }
    static ItemList Empty() { return std::vector<int>(); }

    explicit operator bool() const { return _owner != nullptr; }
    int Count() const { return _count; }
    bool Contains(int index) const { return index >= 0 && index < _count; }
    Item operator[](int index) const {
        if (!Contains(index)) throw std::out_of_range("The list has no item at this index.");
        return {*_type, _first + static_cast<size_t>(index) * _itemSize};
    }
    template <class T>
    std::span<const T> As() const {
        return _count ? std::span(&(*this)[0].As<T>(), static_cast<size_t>(_count)) : std::span<const T>();
    }
    // The items from one index up to, but without, another. They are not copied.
    ItemList Part(int from, int to) const {
        ItemList part = *this;
        part._first += static_cast<size_t>(from) * _itemSize;
        part._count = to - from;
        return part;
    }
    // Whether both are one list, not merely alike.
    bool operator==(const ItemList& other) const { return _owner == other._owner && _first == other._first; }

private:
    std::shared_ptr<const void> _owner;
    const std::type_info* _type = nullptr;
    const std::byte* _first = nullptr;
    size_t _itemSize = 0;
    int _count = 0;
};

// A new list with more items at its end.
template <class T>
ItemList Join(const ItemList& first, std::span<const T> second) {
    const std::span<const T> start = first.As<T>();
    std::vector<T> all;
    all.reserve(start.size() + second.size());
    all.insert(all.end(), start.begin(), start.end());
    all.insert(all.end(), second.begin(), second.end());
    return all;
}

}  // namespace TenvoEngine
