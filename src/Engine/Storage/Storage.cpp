#include "Engine/Storage/Storage.h"

#include <sqlite3.h>

#include <filesystem>

#include "Core/Numbers.h"

namespace Engine {

namespace {

// One prepared statement; the values are bound, never part of its text.
class Statement {
public:
    Statement(sqlite3* database, const char* sql) : _database(database) {
        Check(sqlite3_prepare_v2(database, sql, -1, &_statement, nullptr));
    }
    ~Statement() { sqlite3_finalize(_statement); }
    Statement(const Statement&) = delete;

    Statement& Bind(int place, std::string_view text) {
        Check(sqlite3_bind_text(_statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT));
        return *this;
    }
    // True when there is a row.
    bool Step() {
        const int result = sqlite3_step(_statement);
        if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result);
        return result == SQLITE_ROW;
    }
    std::string_view Text(int column) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
        return {text, static_cast<size_t>(sqlite3_column_bytes(_statement, column))};
    }

private:
    void Check(int result) {
        if (result != SQLITE_OK) throw std::runtime_error(std::string("Stored values: ") + sqlite3_errmsg(_database));
    }
    sqlite3* _database;
    sqlite3_stmt* _statement = nullptr;
};

}  // namespace

Storage::Storage(const std::string& path) {
    const std::filesystem::path folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder);
    if (sqlite3_open(path.c_str(), &_database) != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(_database);
        sqlite3_close(_database);
        throw std::runtime_error(path + ": " + reason);
    }
    sqlite3_busy_timeout(_database, 5000);
    try {
        Statement(_database, "PRAGMA journal_mode = WAL").Step();
        Statement(_database, "PRAGMA synchronous = FULL").Step();
        Statement(_database, "CREATE TABLE IF NOT EXISTS Value (Key TEXT PRIMARY KEY, Value TEXT NOT NULL)").Step();
    } catch (...) {
        sqlite3_close(_database);
        throw;
    }
}

Storage::~Storage() { sqlite3_close(_database); }

Core::Text Storage::GetText(std::string_view key, Core::Text otherwise) const {
    Statement statement(_database, "SELECT Value FROM Value WHERE Key = ?");
    return statement.Bind(1, key).Step() ? Core::Text(statement.Text(0)) : otherwise;
}

void Storage::SetText(std::string_view key, std::string_view value) {
    Statement(_database, "INSERT OR REPLACE INTO Value VALUES (?, ?)").Bind(1, key).Bind(2, value).Step();
}

bool Storage::Contains(std::string_view key) const { return !GetText(key).IsNull(); }
void Storage::Remove(std::string_view key) {
    Statement(_database, "DELETE FROM Value WHERE Key = ?").Bind(1, key).Step();
}
void Storage::Clear() { Statement(_database, "DELETE FROM Value").Step(); }

int Storage::GetInt(std::string_view key, int otherwise) const {
    return Core::TryParseInt(GetText(key)).value_or(otherwise);
}
double Storage::GetDouble(std::string_view key, double otherwise) const {
    return Core::TryParseDouble(GetText(key)).value_or(otherwise);
}
void Storage::SetInt(std::string_view key, int value) { SetText(key, std::to_string(value)); }
void Storage::SetDouble(std::string_view key, double value) { SetText(key, Core::ShortestDouble(value)); }

void Storage::Together(const std::function<void()>& work) {
    Statement(_database, "BEGIN IMMEDIATE").Step();
    try {
        work();
    } catch (...) {
        Statement(_database, "ROLLBACK").Step();
        throw;
    }
    Statement(_database, "COMMIT").Step();
}

}  // namespace Engine
