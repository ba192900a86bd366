#include "store/Database.h"

#include <sqlite3.h>

#include <chrono>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <utility>

#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "definition/common.pb.h"
#include "store/Tables.h"

namespace Orvanta::Backend {

namespace {

bool IsDamage(int result) {
    return (result & 0xff) == SQLITE_NOTADB || (result & 0xff) == SQLITE_CORRUPT;
}

[[noreturn]] void Fail(sqlite3* file, std::string_view what) {
    const std::string text = Format("{0}: {1}", what, sqlite3_errmsg(file));
    if (IsDamage(sqlite3_errcode(file))) throw Database::Damaged(text);
    throw std::runtime_error(text);
}
[[noreturn]] void Fail(sqlite3_stmt* statement) {
    Fail(sqlite3_db_handle(statement), sqlite3_sql(statement));
}
void Check(sqlite3_stmt* statement, int result) {
    if (result != SQLITE_OK) Fail(statement);
}

std::string BytesOf(sqlite3_stmt* row, int column) {
    const void* bytes = sqlite3_column_blob(row, column);
    return bytes ? std::string(static_cast<const char*>(bytes), size_t(sqlite3_column_bytes(row, column)))
                 : std::string();
}

bool IsWhole(const std::string& account) {
    // Reused, because allocating a message for each of many accounts would take long.
    thread_local commons::UserState state;
    return state.ParseFromString(account);
}

constexpr const char* copy = ".copy";
// The suffix of a damaged file until its rows are in the new one. If the backend is stopped before that, the
// next start repeats the repair.
constexpr const char* underRepair = ".repair";

void MoveStore(const std::string& from, const std::string& to) {
    for (const char* part : {"-wal", "-shm", ""}) {
        DeleteFile(to + part);
        if (FileExists(from + part)) std::filesystem::rename(from + part, to + part);
    }
}

}  // namespace

Database::Database(const std::string& path) : _path(path) {
    try {
        Reopen();
    } catch (...) {
        Close();
        throw;
    }
}

Database::~Database() {
    MakeCopy();
    Close();
}

void Database::Close() {
    if (_putting.valid()) _putting.wait();
    for (const auto& [sql, statement] : std::exchange(_prepared, {})) sqlite3_finalize(statement);
    sqlite3_close(std::exchange(_file, nullptr));
}

void Database::Reopen() {
    Close();
    if (FileExists(_path + underRepair) || !Open())
        Mend();
    else if (!Run("SELECT id FROM account LIMIT 1"))
        RestoreFromCopy();
    constexpr bool isChecked = true;  // by now, and with many accounts that takes long
    MakeCopy(isChecked);
}

bool Database::Open() try {
    if (sqlite3_open(_path.c_str(), &_file) != SQLITE_OK) Fail(_file, _path);
    sqlite3_busy_timeout(_file, 5000);  // milliseconds; the previous backend may still have the file open
    constexpr int cache = 32 * 1024;    // kilobytes
    // With these settings, a crash of the operating system can lose the latest transactions, but never a part
    // of one.
    Execute(
        Format("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA cache_size = -{0}", cache));
    const bool isOld(Run("SELECT 1 FROM pragma_table_info('account') WHERE name = 'secret'"));
    Execute(isOld ? Format(MigrateToSeveralDevices, Tables) : Tables);
    sqlite3_wal_hook(_file, &Checkpoint, this);
    return IsSound();
} catch (const Damaged&) {
    return false;
}

void Database::Execute(const std::string& sql) {
    if (sqlite3_exec(_file, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) Fail(_file, _path);
}

// -------------------------------------------------------------------------------------- damaged files

// One damaged page can lock a player out, so this checks all of them. It also parses every account, because
// SQLite doesn't detect changed bytes within a value.
bool Database::IsSound() {
    try {
        if (Run("PRAGMA quick_check(1)").Text(0) != "ok") return false;
        for (auto row = Run("SELECT state FROM account"); row; row.Next())
            if (!IsWhole(row.Text(0))) return false;
        return true;
    } catch (const Damaged&) {
        return false;
    }
}

// Copies one page after the other, since a large database may not fit into memory.
static void Copy(sqlite3* file, const std::string& path) {
    const std::string fresh = path + ".new";
    sqlite3* into = nullptr;
    try {
        ReplaceFile(fresh, "", 0600);
        if (sqlite3_open(fresh.c_str(), &into) != SQLITE_OK) Fail(into, fresh);
        sqlite3_backup* pages = sqlite3_backup_init(into, "main", file, "main");
        if (!pages) Fail(into, fresh);
        sqlite3_backup_step(pages, -1);
        if (sqlite3_backup_finish(pages) != SQLITE_OK) Fail(into, fresh);
        sqlite3_close(std::exchange(into, nullptr));
        std::filesystem::rename(fresh, path);
    } catch (const std::exception&) {
        LogCurrentException("There is no new copy of the accounts");
    }
    sqlite3_close(into);
    std::error_code none;
    std::filesystem::remove(fresh, none);  // an incomplete copy would only waste disk space
}

void Database::MakeCopy(bool isChecked) {
    if (_copying.valid()) _copying.wait();
    if (isChecked || IsSound()) Copy(_file, _path + copy);
}

void Database::RenewCopy() {
    DeleteFile(_path + copy);
    _lacksCopy = true;
}

static bool GoesOn(const std::future<void>& work) {
    return work.valid() && work.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

// Runs `work` in another thread with a connection of its own, so that calls don't wait for it. If the
// previous work is still running, does nothing and returns false.
static bool DoBeside(
    std::future<void>& last, const std::string& path, void (*work)(sqlite3*, const std::string&)) {
    if (GoesOn(last)) return false;
    last = std::async(std::launch::async, [path, work] {
        sqlite3* file = nullptr;
        if (sqlite3_open_v2(path.c_str(), &file, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK)
            work(file, path);
        sqlite3_close(file);
    });
    return true;
}

// If another copy is being made, the next commit tries again.
void Database::MakeLackingCopy() {
    const auto make = [](sqlite3* file, const std::string& path) { Copy(file, path + copy); };
    if (_lacksCopy && DoBeside(_copying, _path, make)) _lacksCopy = false;
}

// Called by SQLite after each commit, with the length of its write-ahead log. Moves the log's pages into the
// database file. That waits for the disk, so another thread does it.
//
// While there are new commits all the time, that thread never reaches the end of the log, and the log grows.
// When it has become too long, this thread moves the rest itself, and all calls wait.
int Database::Checkpoint(void* self, sqlite3* file, const char*, int pages) {
    constexpr int many = 1000, tooMany = 10 * many;
    const auto put = [](sqlite3* file, const std::string&) {
        sqlite3_wal_checkpoint_v2(file, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
    };
    Database& store = *static_cast<Database*>(self);
    const bool isBusy = GoesOn(store._putting) || GoesOn(store._copying);
    if (pages >= tooMany && !isBusy)
        sqlite3_wal_checkpoint_v2(file, nullptr, SQLITE_CHECKPOINT_RESTART, nullptr, nullptr);
    else if (pages >= many)
        DoBeside(store._putting, store._path, put);
    return SQLITE_OK;
}

void Database::Mend() {
    const std::string damaged = _path + underRepair, aside = _path + ".damaged";
    Close();
    if (!FileExists(damaged)) MoveStore(_path, damaged);
    for (const char* part : {"", "-wal", "-shm"}) DeleteFile(_path + part);
    if (!Open()) Fail(_file, _path);
    Transaction transaction(*this);
    const int64_t known = ImportRows(damaged), older = ImportRows(_path + copy);
    transaction.Commit();
    MoveStore(damaged, aside);
    ConsoleLog(LogLevel::Error, Format("{0} was damaged, and is {1} now. {2} of its rows could still be "
                                       "read; {3} are as they were in the last copy",
                                    _path, aside, known, older));
}

// Called if there are no accounts, since a power cut can leave an empty file. It can't bring back an account
// that its player has deleted, because that deletes the copy too.
void Database::RestoreFromCopy() {
    Transaction transaction(*this);
    const int64_t lost = ImportRows(_path + copy);
    if (lost == 0) return;
    Run("PRAGMA user_version = 0");  // makes MakeLookups rebuild its tables
    transaction.Commit();
    ConsoleLog(LogLevel::Error,
        Format("{0} has no accounts any more. Its {1} rows are as they were in the last copy", _path, lost));
}

// Adds the rows of another file that this database doesn't have. Returns their number.
int64_t Database::ImportRows(const std::string& file) {
    const int64_t before = Changes();
    std::vector<std::pair<std::string, std::string>> parts;  // each table, and from where to select its rows
    for (auto row = Run("SELECT name FROM sqlite_schema WHERE type = 'table'"); row; row.Next()) {
        const std::string table = row.Text(0);
        const auto columns = Run("SELECT group_concat(name) FROM pragma_table_info(?)", table);
        parts.emplace_back(table, Format("{0} FROM {1}", columns.Text(0), table));
    }
    parts.emplace_back("machine", "secret, id FROM account");  // where older versions stored the secrets
    sqlite3* opened = nullptr;
    const bool isOpen = FileExists(file) && sqlite3_open(file.c_str(), &opened) == SQLITE_OK;
    const std::unique_ptr<sqlite3, int (*)(sqlite3*)> other(opened, &sqlite3_close);
    if (isOpen)
        for (const auto& [table, rows] : parts)
            for (const char* order : {"ASC", "DESC"})  // a damaged page ends a scan, so scan from both ends
                TakeRows(other.get(), table, Format("SELECT {0} ORDER BY 1 {1}", rows, order));
    return Changes() - before;
}

void Database::TakeRows(sqlite3* other, const std::string& table, const std::string& rows) {
    const auto prepare = [](sqlite3* file, const std::string& sql) {
        sqlite3_stmt* statement = nullptr;  // stays null if the table doesn't exist
        sqlite3_prepare_v2(file, sql.c_str(), -1, &statement, nullptr);
        return std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>(statement, &sqlite3_finalize);
    };
    const auto from = prepare(other, rows);
    const int columns = from ? sqlite3_column_count(from.get()) : 0;
    std::string places;
    for (int i = 0; i < columns; ++i) places += i ? ", ?" : "?";
    const auto into = prepare(_file, Format("INSERT OR IGNORE INTO {0} VALUES ({1})", table, places));
    while (from && into && sqlite3_step(from.get()) == SQLITE_ROW) {
        if (table == "account" && !IsWhole(BytesOf(from.get(), columns - 1))) continue;
        for (int i = 0; i < columns; ++i)
            sqlite3_bind_value(into.get(), i + 1, sqlite3_column_value(from.get(), i));
        const int result = sqlite3_step(into.get()) & 0xff;
        if (result == SQLITE_FULL || result == SQLITE_IOERR) Fail(into.get());  // the next start tries again
        sqlite3_reset(into.get());
    }
}

// ------------------------------------------------------------------------------------------ statements

sqlite3_stmt* Database::Prepared(std::string_view sql) {
    if (const auto found = _prepared.find(sql); found != _prepared.end()) return found->second;
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v3(
            _file, sql.data(), int(sql.size()), SQLITE_PREPARE_PERSISTENT, &statement, nullptr))
        Fail(_file, sql);
    _prepared.emplace(sql, statement);
    return statement;
}

void Database::Bind(sqlite3_stmt* statement, int place, int64_t value) {
    Check(statement, sqlite3_bind_int64(statement, place, value));
}
void Database::Bind(sqlite3_stmt* statement, int place, double value) {
    Check(statement, sqlite3_bind_double(statement, place, value));
}
void Database::Bind(sqlite3_stmt* statement, int place, std::string_view text) {
    Check(statement,
        sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
}
void Database::Bind(sqlite3_stmt* statement, int place, Blob value) {
    Check(statement,
        sqlite3_bind_blob64(statement, place, value.Bytes.data(), value.Bytes.size(), SQLITE_TRANSIENT));
}

int64_t Database::LastRow() const {
    return sqlite3_last_insert_rowid(_file);
}
int64_t Database::Changes() const {
    return sqlite3_total_changes64(_file);
}

Database::Rows::~Rows() {
    sqlite3_reset(_statement);
    sqlite3_clear_bindings(_statement);
}

void Database::Rows::Next() {
    const int result = sqlite3_step(_statement);
    _found = result == SQLITE_ROW;
    if (_found || result == SQLITE_DONE) return;
    const std::string reason = sqlite3_errmsg(sqlite3_db_handle(_statement));
    sqlite3_reset(_statement);
    const std::string text = Format("{0}: {1}", sqlite3_sql(_statement), reason);
    if (IsDamage(result)) throw Damaged(text);
    throw std::runtime_error(text);
}

int64_t Database::Rows::Int(int column) const {
    return _found ? sqlite3_column_int64(_statement, column) : 0;
}
double Database::Rows::Real(int column) const {
    return _found ? sqlite3_column_double(_statement, column) : 0;
}
std::string Database::Rows::Text(int column) const {
    return _found ? BytesOf(_statement, column) : std::string();
}

Database::Transaction::Transaction(Database& store) : _store(store) {
    _store.Run("BEGIN IMMEDIATE");
}
void Database::Transaction::Commit() {
    _store.Run("COMMIT");
    _open = false;
    _store.MakeLackingCopy();
}
Database::Transaction::~Transaction() {
    if (!_open || sqlite3_get_autocommit(_store._file)) return;
    try {
        _store.Run("ROLLBACK");
    } catch (const std::exception&) {
    }
}

}  // namespace Orvanta::Backend
