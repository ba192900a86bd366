/*
 * Wraps one SQLite connection: it opens and checks the file, makes the tables, and keeps each
 * prepared statement for the next use of the same text. Values are bound to a statement, Rows
 * steps through what it finds and resets it at the end, and a Transaction takes back what hasn't
 * been committed. Errors of SQLite become exceptions that name the statement or file; only a
 * damaged file is dealt with here, by putting it aside and beginning with an empty one.
 */
#include "server/Database.h"

#include <sqlite3.h>

#include <filesystem>
#include <stdexcept>
#include <utility>

#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta::Backend {

namespace {

[[noreturn]] void Fail(sqlite3* file, std::string_view what) {
    throw std::runtime_error(Format("{0}: {1}", what, sqlite3_errmsg(file)));
}
[[noreturn]] void Fail(sqlite3_stmt* statement) {
    Fail(sqlite3_db_handle(statement), sqlite3_sql(statement));
}
void Check(sqlite3_stmt* statement, int result) {
    if (result != SQLITE_OK) Fail(statement);
}

// Scores and texts of all players; an account's own things are in its state.
constexpr const char* tables = R"(
    CREATE TABLE IF NOT EXISTS account (
        number INTEGER PRIMARY KEY,
        id TEXT NOT NULL UNIQUE,
        secret BLOB NOT NULL UNIQUE,  -- hashed, as tokens are
        tag TEXT NOT NULL DEFAULT '',
        state BLOB NOT NULL DEFAULT x''
    ) STRICT;
    CREATE TABLE IF NOT EXISTS token (
        hash BLOB PRIMARY KEY,
        owner TEXT NOT NULL,
        expiration INTEGER NOT NULL
    ) STRICT, WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS record (
        board TEXT NOT NULL,
        owner TEXT NOT NULL,
        score REAL NOT NULL,
        coins INTEGER NOT NULL,
        hero TEXT NOT NULL,
        skin TEXT NOT NULL,
        date INTEGER NOT NULL,
        PRIMARY KEY (board, owner)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS best ON record (board, score);
    CREATE TABLE IF NOT EXISTS attempts (
        board TEXT PRIMARY KEY,
        begun INTEGER NOT NULL DEFAULT 0,
        finished INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    -- Those that players have built.
    CREATE TABLE IF NOT EXISTS map (
        id TEXT PRIMARY KEY,
        creator TEXT NOT NULL,
        name TEXT NOT NULL,
        mode TEXT NOT NULL,
        created INTEGER NOT NULL,
        submitted INTEGER NOT NULL DEFAULT 0,
        published INTEGER NOT NULL DEFAULT 0
    ) STRICT, WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS mark (
        map TEXT NOT NULL,
        kind TEXT NOT NULL,
        owner TEXT NOT NULL,
        PRIMARY KEY (map, kind, owner)
    ) STRICT, WITHOUT ROWID;
    -- Of what can't be bought as often as one likes.
    CREATE TABLE IF NOT EXISTS purchase (
        owner TEXT NOT NULL,
        product TEXT NOT NULL,
        date INTEGER NOT NULL
    ) STRICT;
    CREATE INDEX IF NOT EXISTS bought ON purchase (owner, product);
    CREATE TABLE IF NOT EXISTS party (
        id TEXT PRIMARY KEY,
        map TEXT NOT NULL DEFAULT ''  -- chosen to race on
    ) STRICT, WITHOUT ROWID;
    -- To calls that have changed something, until the client can't ask again.
    CREATE TABLE IF NOT EXISTS answer (
        owner TEXT NOT NULL,
        call TEXT NOT NULL,
        date INTEGER NOT NULL,
        text BLOB NOT NULL,
        PRIMARY KEY (owner, call)
    ) STRICT;
    CREATE INDEX IF NOT EXISTS age ON answer (date);
)";

}  // namespace

Database::Database(const std::string& path) {
    try {
        if (Open(path)) return;
        const std::string aside = path + ".damaged";
        ConsoleLog(LogLevel::Error,
            Format("{0} is damaged: it is {1} now, and all accounts begin anew", path, aside));
        // The log and its index belong to the old file, so they go with it; a log left behind
        // would lie beside a new database that it doesn't fit.
        for (const char* part : {"", "-wal", "-shm"})
            if (std::filesystem::exists(path + part)) std::filesystem::rename(path + part, aside + part);
        if (!Open(path)) Fail(_file, path);
    } catch (...) {
        // No destructor runs for an object whose constructor throws, so the connection is closed
        // here. Closing a null pointer does nothing.
        sqlite3_close(_file);
        throw;
    }
}

// False means damaged, and only that; a file that can't be opened for another reason throws, so
// that it isn't put aside for a missing permission or a lock.
bool Database::Open(const std::string& path) {
    sqlite3_close(std::exchange(_file, nullptr));
    if (sqlite3_open(path.c_str(), &_file) != SQLITE_OK) Fail(_file, path);
    sqlite3_busy_timeout(_file, 5000);  // another backend may be on its way out
    // A crash of the machine can cost the last moments, but never leaves half a change.
    // One damaged page is enough to keep a player out, so all are looked at.
    const std::string setUp =
        Format("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; {0} PRAGMA quick_check(1);", tables);
    // This hears every row of every statement and keeps the last. The journal mode answers first,
    // with "wal"; the check comes at the end, with "ok" or the first thing it finds wrong. So the
    // check has to stay the last statement.
    std::string lastAnswer;
    const auto hear = [](void* into, int, char** texts, char**) {
        *static_cast<std::string*>(into) = texts[0];
        // Anything but 0 would make SQLite stop there.
        return 0;
    };
    const int result = sqlite3_exec(_file, setUp.c_str(), hear, &lastAnswer, nullptr);
    if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT) return false;
    if (result != SQLITE_OK) Fail(_file, path);
    return lastAnswer == "ok";
}

Database::~Database() {
    // SQLite refuses to close a connection that still has statements, so these go first.
    for (const auto& [sql, statement] : _prepared) sqlite3_finalize(statement);
    sqlite3_close(_file);
}

// There is one statement for each text, so two Rows of the same text mustn't be in use at once.
// Values belong in place of question marks: a text with the values written into it would be kept
// as a new statement for each of them.
sqlite3_stmt* Database::Prepared(std::string_view sql) {
    if (const auto found = _prepared.find(sql); found != _prepared.end()) return found->second;
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v3(
            _file, sql.data(), int(sql.size()), SQLITE_PREPARE_PERSISTENT, &statement, nullptr))
        Fail(_file, sql);
    _prepared.emplace(sql, statement);
    return statement;
}

// Places count from 1, as SQLite has it.
void Database::Bind(sqlite3_stmt* statement, int place, int64_t value) {
    Check(statement, sqlite3_bind_int64(statement, place, value));
}
void Database::Bind(sqlite3_stmt* statement, int place, double value) {
    Check(statement, sqlite3_bind_double(statement, place, value));
}
// SQLite makes its own copy of the bytes, so the caller's text needn't last until the statement is
// stepped. The same holds for blobs.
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
// Counts since the connection was opened, including what was rolled back later. Only the
// difference between two readings says something, as in AnswerNow.
int64_t Database::Changes() const {
    return sqlite3_total_changes64(_file);
}

// A reset alone would keep the bound values, and a later use that binds fewer would find the old
// ones.
Database::Rows::~Rows() {
    sqlite3_reset(_statement);
    sqlite3_clear_bindings(_statement);
}

void Database::Rows::Next() {
    const int result = sqlite3_step(_statement);
    _found = result == SQLITE_ROW;
    if (_found || result == SQLITE_DONE) return;
    // Copied before the reset, because the text belongs to SQLite and may change with the next
    // call.
    const std::string reason = sqlite3_errmsg(sqlite3_db_handle(_statement));
    sqlite3_reset(_statement);
    throw std::runtime_error(Format("{0}: {1}", sqlite3_sql(_statement), reason));
}

// Without a row the result is 0, or an empty text. Who must tell that from a stored 0 has to ask
// first whether there is a row.
int64_t Database::Rows::Int(int column) const {
    return _found ? sqlite3_column_int64(_statement, column) : 0;
}
double Database::Rows::Real(int column) const {
    return _found ? sqlite3_column_double(_statement, column) : 0;
}
std::string Database::Rows::Text(int column) const {
    // The bytes are asked for before their number, as SQLite wants it. With the length given, zero
    // bytes within a state survive; NULL and an empty blob both give an empty string.
    const void* bytes = _found ? sqlite3_column_blob(_statement, column) : nullptr;
    return bytes ? std::string(
                       static_cast<const char*>(bytes), size_t(sqlite3_column_bytes(_statement, column)))
                 : std::string();
}

Database::Transaction::Transaction(Database& store) : _store(store) {
    // IMMEDIATE takes the right to write at once, so waiting for another process happens here and
    // not halfway through the work. SQLite doesn't nest these, so the one before must have ended.
    _store.Run("BEGIN IMMEDIATE");
}
void Database::Transaction::Commit() {
    _store.Run("COMMIT");
    // Reached only if COMMIT succeeded; after a failed one the destructor still rolls back.
    _open = false;
}
Database::Transaction::~Transaction() {
    // After some errors, such as a full disk, SQLite has already rolled back by itself, and
    // another ROLLBACK would fail.
    if (!_open || sqlite3_get_autocommit(_store._file)) return;
    // This often runs while another exception is on its way, and one that left the destructor
    // would end the program.
    try {
        _store.Run("ROLLBACK");
    } catch (const std::exception&) {
    }
}

}  // namespace Orvanta::Backend
