#pragma once
#include <functional>

#include "Core/Record.h"

struct sqlite3;

namespace Engine {

// Small values by key that outlive the program. A write is safe on the disk when the call returns, also if the power
// fails.
class Storage {
public:
    explicit Storage(const std::string& path);
    ~Storage();
    Storage(const Storage&) = delete;

    bool Contains(std::string_view key) const;
    void Remove(std::string_view key);
    void Clear();

    int GetInt(std::string_view key, int otherwise = 0) const;
    double GetDouble(std::string_view key, double otherwise = 0) const;
    Core::Text GetText(std::string_view key, Core::Text otherwise = {}) const;
    void SetInt(std::string_view key, int value);
    void SetDouble(std::string_view key, double value);
    void SetText(std::string_view key, std::string_view value);
    // Anything that a record's member can be.
    template <class T>
    T Get(std::string_view key, T otherwise = {}) const {
        const Core::Text text = GetText(key);
        if (text.IsNull()) return otherwise;
        T value{};
        Core::ReadJson(text, value);
        return value;
    }
    template <class T>
    void Set(std::string_view key, const T& value) {
        SetText(key, Core::ToJson(value));
    }

    // Several writes as one: all of them, or none when `work` throws.
    void Together(const std::function<void()>& work);

private:
    sqlite3* _database = nullptr;
};

}  // namespace Engine
