#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "Core/Errors.h"

namespace Engine {

// Lends out things that are dear to make, and keeps them when they come back.
template <class T>
class Pool {
public:
    struct Callbacks {
        std::function<T()> Create;
        std::function<void(const T&)> Taken = {}, Released = {}, Destroy = {};
    };
    // What comes back while so many lie idle is destroyed.
    explicit Pool(Callbacks callbacks, bool checksReleases = true, size_t mostIdle = 10000)
        : _callbacks(std::move(callbacks)), _checksReleases(checksReleases), _mostIdle(mostIdle) {}

    T Take() {
        if (_idle.empty()) _idle.push_back(_callbacks.Create()), ++_count;
        const T item = _idle.back();
        _idle.pop_back();
        if (_callbacks.Taken) _callbacks.Taken(item);
        return item;
    }
    void Release(const T& item) {
        if (_checksReleases && std::ranges::find(_idle, item) != _idle.end())
            throw Core::InvalidOperationError("This has been released to the pool already.");
        if (_callbacks.Released) _callbacks.Released(item);
        if (_idle.size() < _mostIdle) _idle.push_back(item);
        else Destroy(item);
    }
    // Those that are lent out stay.
    void Clear() {
        for (const T& item : std::exchange(_idle, {})) Destroy(item);
    }
    size_t Count() const { return _count; }

private:
    void Destroy(const T& item) {
        --_count;
        if (_callbacks.Destroy) _callbacks.Destroy(item);
    }

    Callbacks _callbacks;
    std::vector<T> _idle;
    size_t _count = 0;
    bool _checksReleases;
    size_t _mostIdle;
};

}  // namespace Engine
