#include "Engine/Storage/Storage.h"

#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Engine/Storage/FullDisk.h"

namespace Engine {

// One use of a prepared statement; the values are bound, never part of its text.
class Storage::Statement {
public:
    Statement(const Storage& storage, const char* sql) : _storage(storage), _statement(storage.Prepared(sql)) {}
    ~Statement() { sqlite3_reset(_statement); }
    Statement(const Statement&) = delete;

    Statement& Bind(int place, std::string_view text) {
        _storage.Check(
            sqlite3_bind_text(_statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT));
        return *this;
    }
    // True when there is a row.
    bool Step() {
        const int result = sqlite3_step(_statement);
        if (result != SQLITE_ROW && result != SQLITE_DONE) _storage.Check(result);
        return result == SQLITE_ROW;
    }
    std::string_view Text(int column) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
        return {text, static_cast<size_t>(sqlite3_column_bytes(_statement, column))};
    }

private:
    const Storage& _storage;
    sqlite3_stmt* _statement;
};

static constexpr const char* MakeTable = "CREATE TABLE IF NOT EXISTS Value (Key TEXT PRIMARY KEY, Value TEXT NOT NULL)";

static std::function<void()> tellOfFullDisk;

void OnFullDisk(std::function<void()> tell) { tellOfFullDisk = std::move(tell); }

void Storage::Check(int result) const {
    if (result == SQLITE_OK) return;
    const std::string file = sqlite3_db_filename(_database, "main");
    if (result == SQLITE_BUSY) throw std::runtime_error(file + " is in use by another program");
    const std::string reason = file + ": " + sqlite3_errmsg(_database);
    if (result == SQLITE_FULL || result == SQLITE_IOERR) {
        if (!tellOfFullDisk) throw LostWrite(reason);
        Core::LogError(reason);
        return tellOfFullDisk();
    }
    // One whose head is damaged may forbid every change, though its owner does not.
    const bool forbidsChanges = result == SQLITE_READONLY && access(file.c_str(), W_OK) == 0;
    if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT || forbidsChanges) throw BrokenStorage(reason);
    throw std::runtime_error(reason);
}

sqlite3_stmt* Storage::Prepared(const char* sql) const {
    sqlite3_stmt*& statement = _statements[sql];
    if (statement) return statement;
    const int result = sqlite3_prepare_v3(_database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr);
    Check(result == SQLITE_ERROR ? SQLITE_CORRUPT : result);  // it has other columns than ours
    return statement;
}

void Storage::Close() {
    for (const auto& [sql, statement] : _statements) sqlite3_finalize(statement);
    sqlite3_close(_database);
}

Storage::Storage(const std::string& path, Use use) {
    const std::filesystem::path folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder);
    if (sqlite3_open(path.c_str(), &_database) != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(_database);
        sqlite3_close(_database);
        throw std::runtime_error(path + ": " + reason);
    }
    sqlite3_busy_timeout(_database, 5000);
    try {
        if (use == Use::Alone) Run("PRAGMA locking_mode = EXCLUSIVE");
        Run("PRAGMA journal_mode = WAL");
        Run(use == Use::Alone ? "PRAGMA synchronous = NORMAL" : "PRAGMA synchronous = FULL");
        Run(MakeTable);
        if (!IsWhole()) SortAnew();
    } catch (...) {
        Close();
        throw;
    }
}

Storage::~Storage() { Close(); }

void Storage::Run(const char* sql) const { Statement(*this, sql).Step(); }

Core::Text Storage::GetText(std::string_view key, Core::Text otherwise) const {
    Statement statement(*this, "SELECT Value FROM Value WHERE Key = ?");
    return statement.Bind(1, key).Step() ? Core::Text(statement.Text(0)) : otherwise;
}

void Storage::SetText(std::string_view key, std::string_view value) {
    Statement(*this, "INSERT OR REPLACE INTO Value VALUES (?, ?)").Bind(1, key).Bind(2, value).Step();
}

bool Storage::Contains(std::string_view key) const { return !GetText(key).IsNull(); }
void Storage::Remove(std::string_view key) { Statement(*this, "DELETE FROM Value WHERE Key = ?").Bind(1, key).Step(); }
void Storage::Clear() { Run("DELETE FROM Value"); }

void Storage::ForEach(std::string_view prefix,
                      const std::function<void(std::string_view key, std::string_view value)>& visit) const {
    std::string end(prefix);
    ++end.back();
    Statement statement(*this, "SELECT Key, Value FROM Value WHERE Key >= ? AND Key < ? ORDER BY Key");
    for (statement.Bind(1, prefix).Bind(2, end); statement.Step();) visit(statement.Text(0), statement.Text(1));
}

int Storage::GetInt(std::string_view key, int otherwise) const {
    return Core::TryParseInt(GetText(key)).value_or(otherwise);
}
double Storage::GetDouble(std::string_view key, double otherwise) const {
    return Core::TryParseDouble(GetText(key)).value_or(otherwise);
}
void Storage::SetInt(std::string_view key, int value) { SetText(key, std::to_string(value)); }

void Storage::Rename(std::string_view key, std::string_view newKey) {
    Statement(*this, "UPDATE OR REPLACE Value SET Key = ? WHERE Key = ?").Bind(1, newKey).Bind(2, key).Step();
}

bool Storage::IsWhole() const {
    try {
        Statement check(*this, "PRAGMA integrity_check(1)");
        return check.Step() && check.Text(0) == "ok";
    } catch (const BrokenStorage&) {  // some damage ends the check itself
        return false;
    }
}

// A key stands beside its value and in the order. Where they differ, that of the order is right if it is in its place
// there and the other one would not be.
static constexpr const char* FindDamagedKeys = R"(
    INSERT INTO Damaged SELECT Place, Key FROM (
        SELECT a.rowid AS Place, a.Key, b.Key AS Own,
            lag(a.Key, 1, '') OVER found AS Low, lead(a.Key, 1, x'') OVER found AS High
        FROM Value a JOIN Value b ON b.rowid = a.rowid WINDOW found AS (ORDER BY a.Key))
    WHERE Low < Key AND Key < High AND NOT (Low < Own AND Own < High)
        AND NOT EXISTS (SELECT 1 FROM Value c WHERE c.Key = Own AND +c.rowid = Place))";

// All values go into a new table: of the old order, not even the damaged pages can be given back by themselves. A value
// that was not found any more was written beside the old one: the later one holds.
void Storage::SortAnew() {
    const auto run = [this](const char* sql) {  // also a full disk ends it: all stays as it was
        if (sqlite3_exec(_database, sql, nullptr, nullptr, nullptr) != SQLITE_OK)
            throw BrokenStorage(sqlite3_errmsg(_database));
    };
    bool areAllThere = false;
    try {
        run("CREATE TEMP TABLE Damaged (Place, Key)");
        sqlite3_exec(_database, FindDamagedKeys, nullptr, nullptr, nullptr);  // none where the order cannot be read
        run("PRAGMA writable_schema = ON");
        Together([&] {
            run("DELETE FROM sqlite_schema WHERE name = 'sqlite_autoindex_Value_1';"
                "UPDATE sqlite_schema SET name = 'Old', tbl_name = 'Old', sql = 'CREATE TABLE Old (Key, Value)' "
                "WHERE name = 'Value';"
                "PRAGMA writable_schema = RESET");
            // Where values themselves are damaged, those that are left must not pass for all.
            if (Statement check(*this, "PRAGMA integrity_check(Old)"); !check.Step() || check.Text(0) != "ok")
                throw BrokenStorage("Not all values are there");
            areAllThere = true;
            run("UPDATE Old SET Key = Damaged.Key FROM Damaged WHERE Old.rowid = Place");
            run(MakeTable);
            run("INSERT OR REPLACE INTO Value SELECT Key, Value FROM Old ORDER BY rowid; DROP TABLE Old");
        });
        run("VACUUM");
    } catch (const std::runtime_error&) {  // then more is broken, and whoever asks for it hears of it
        Run("PRAGMA writable_schema = RESET");
        // Where it is not known which pages are free, nothing new finds a place before they are gone.
        if (areAllThere) sqlite3_exec(_database, "VACUUM", nullptr, nullptr, nullptr);
    }
}

void Storage::CopyTo(const std::string& path, const std::stop_token& stop) const {
    constexpr int pages = 200;  // while the others wait
    const std::string beside = path + ".new";
    int result = SQLITE_OK;
    for (const char* const left : {"", "-wal", "-shm"}) std::filesystem::remove(beside + left);  // by a crash
    {
        const Storage copy(beside);
        copy.Run("PRAGMA journal_mode = OFF");  // what was written is in the file, or the copy failed
        sqlite3_backup* const backup = sqlite3_backup_init(copy._database, "main", _database, "main");
        while (backup && !stop.stop_requested() &&
               (result == SQLITE_OK || result == SQLITE_BUSY || result == SQLITE_LOCKED)) {
            result = sqlite3_backup_step(backup, pages);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        sqlite3_backup_finish(backup);
        if (result == SQLITE_DONE && !copy.IsWhole()) result = SQLITE_CORRUPT;
    }
    if (result == SQLITE_DONE) return std::filesystem::rename(beside, path);
    std::filesystem::remove(beside);
    if (result == SQLITE_CORRUPT)
        throw BrokenStorage(std::string(sqlite3_db_filename(_database, "main")) + " is damaged");
    if (!stop.stop_requested()) throw std::runtime_error(path + ": " + sqlite3_errstr(result));
}

void Storage::Together(const std::function<void()>& work) {
    Run("BEGIN IMMEDIATE");
    try {
        work();
        Run("COMMIT");
    } catch (...) {
        if (!sqlite3_get_autocommit(_database)) Run("ROLLBACK");  // a full disk has ended it already
        throw;
    }
}

}  // namespace Engine
