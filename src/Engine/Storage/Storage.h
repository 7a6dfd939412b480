#pragma once
#include <functional>
#include <map>
#include <stop_token>

#include "Core/Record.h"

struct sqlite3;
struct sqlite3_stmt;

namespace Engine {

// What the file holds is no storage, or not any more.
struct BrokenStorage : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Values by key that outlive the program: a write is safe when the call returns.
class Storage {
public:
    // Values for one program alone are locked while it runs. For their many small writes its death must be enough: a
    // power failure may cost the last moments, but never leaves half a write.
    enum class Use { Shared, Alone };

    // Where nothing but the order is damaged by which values are found, that is made anew.
    explicit Storage(const std::string& path, Use use = Use::Shared);
    ~Storage();
    Storage(const Storage&) = delete;

    // Reads all of it. Otherwise a broken page is found only by whoever asks for what it held.
    bool IsWhole() const;
    // As it is at the end of the call, which may come from any thread. The others go on meanwhile. What is broken is
    // not copied.
    void CopyTo(const std::string& path, const std::stop_token& stop = {}) const;

    bool Contains(std::string_view key) const;
    void Remove(std::string_view key);
    void Rename(std::string_view key, std::string_view newKey);
    void Clear();
    // Every value whose key begins so, in the order of the keys. The texts live during the call, which may not begin
    // another one.
    void ForEach(std::string_view prefix,
                 const std::function<void(std::string_view key, std::string_view value)>& visit) const;

    int GetInt(std::string_view key, int otherwise = 0) const;
    double GetDouble(std::string_view key, double otherwise = 0) const;
    Core::Text GetText(std::string_view key, Core::Text otherwise = {}) const;
    void SetInt(std::string_view key, int value);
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
    class Statement;
    void Check(int result) const;
    sqlite3_stmt* Prepared(const char* sql) const;
    void Run(const char* sql) const;
    void SortAnew();
    void Close();

    sqlite3* _database = nullptr;
    mutable std::map<std::string_view, sqlite3_stmt*> _statements;  // by their texts, which are all constants
};

}  // namespace Engine
