#include "store/Database.h"

#include <sqlite3.h>

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <utility>

#include "core/AtScopeExit.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "definition/common.pb.h"
#include "storage/FolderLock.h"
#include "store/Schema.h"

namespace Orvanta::Backend {

namespace {

// Returns SQLite's primary error code. The higher bytes of an extended error code only add details.
int PrimaryCode(int extendedCode) {
    return extendedCode & 0xff;
}

bool IsDamageError(int code) {
    return PrimaryCode(code) == SQLITE_NOTADB || PrimaryCode(code) == SQLITE_CORRUPT;
}

// `subject` is the statement or the path of the file that has failed.
[[noreturn]] void Fail(sqlite3* connection, std::string_view subject) {
    const std::string text = Format("{0}: {1}", subject, sqlite3_errmsg(connection));
    if (IsDamageError(sqlite3_errcode(connection))) throw Database::Damaged(text);
    throw std::runtime_error(text);
}
[[noreturn]] void Fail(sqlite3_stmt* statement) {
    Fail(sqlite3_db_handle(statement), sqlite3_sql(statement));
}
void Check(sqlite3_stmt* statement, int result) {
    if (result != SQLITE_OK) Fail(statement);
}

std::string ReadBytes(sqlite3_stmt* row, int column) {
    const void* bytes = sqlite3_column_blob(row, column);
    return bytes ? std::string(static_cast<const char*>(bytes), size_t(sqlite3_column_bytes(row, column)))
                 : std::string();
}

bool CanBeParsed(const std::string& accountState) {
    // `state` is reused, because allocating one for each of many accounts would take long.
    thread_local commons::UserState state;
    return state.ParseFromString(accountState);
}

// How many milliseconds SQLite waits while another backend is writing to the file.
constexpr int busyTimeout = 5000;

constexpr const char* copySuffix = ".copy";
// The suffix of a damaged file while it is repaired. If a file with this suffix exists when the backend
// starts, the last repair was interrupted and is repeated.
constexpr const char* repairSuffix = ".repair";

// Deletes the up to three files of a database. The main file is the last one, because MoveDatabase would take
// a database without a main file for one that has been moved in part.
void DeleteDatabase(const std::string& path) {
    for (const char* part : {"-wal", "-shm", ""}) DeleteFile(path + part);
}

// Moves the up to three files of a database, first the main file. If an earlier call was interrupted after
// that, moves the other files.
void MoveDatabase(const std::string& from, const std::string& to) {
    const bool isMainFileMoved = !FileExists(from);
    if (!isMainFileMoved) DeleteDatabase(to);
    for (const char* part : {"", "-wal", "-shm"})
        if (FileExists(from + part)) std::filesystem::rename(from + part, to + part);
}

}  // namespace

Database::Database(const std::string& path) : _path(path) {
    OpenAndRepair();
}

Database::~Database() {
    if (!WasReplaced() && IsIntact()) MakeCopy();
    Close();
}

void Database::Close() {
    // The background tasks have connections of their own. They must end first, because a database must not be
    // moved while it is open.
    for (const std::future<void>* task : {&_checkpointTask, &_copyTask})
        if (task->valid()) task->wait();
    for (const auto& [sql, statement] : std::exchange(_prepared, {})) sqlite3_finalize(statement);
    sqlite3_close(std::exchange(_connection, nullptr));
}

void Database::OpenAndRepair() try {
    Close();
    const bool isRepairUnfinished = FileExists(_path + repairSuffix);
    if (isRepairUnfinished || !Open()) return Repair();
    if (!Run("SELECT id FROM account LIMIT 1")) RestoreFromCopy();
    MakeCopy();
} catch (...) {
    // The database file may be incomplete now. While it is closed, it isn't used, and the copy isn't
    // overwritten with it.
    Close();
    throw;
}

bool Database::Open() try {
    if (sqlite3_open(_path.c_str(), &_connection) != SQLITE_OK) Fail(_connection, _path);
    constexpr int cacheSize = 32 * 1024;  // kilobytes
    sqlite3_busy_timeout(_connection, busyTimeout);
    // With these settings, a crash of the operating system can lose the latest transactions, but never a part
    // of one.
    Execute(Format(
        "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA cache_size = -{0}", cacheSize));
    const bool hasOldSchema(Run("SELECT 1 FROM pragma_table_info('account') WHERE name = 'secret'"));
    Execute(hasOldSchema ? Format(MigrateToSeveralDevices, Schema) : Schema);
    sqlite3_wal_hook(_connection, &Checkpoint, this);
    return IsIntact();
} catch (const Damaged&) {
    return false;
}

void Database::Execute(const std::string& sql) {
    if (sqlite3_exec(_connection, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        Fail(_connection, _path);
}

// -------------------------------------------------------------------------------------- damaged files

// Returns whether the file has no damage. Checks all pages, because a single damaged one can make an account
// unusable. Also parses every account, because SQLite doesn't detect changed bytes within a value.
bool Database::IsIntact() {
    try {
        if (Run("PRAGMA quick_check(1)").Text(0) != "ok") return false;
        for (auto row = Run("SELECT state FROM account"); row; row.Next())
            if (!CanBeParsed(row.Text(0))) return false;
        return true;
    } catch (const Damaged&) {
        return false;
    }
}

// Copies the database to a new file. SQLite does that page by page, so the database needn't fit into memory.
static void WriteCopy(sqlite3* source, const std::string& file) {
    constexpr unsigned onlyForOwner = 0600;
    ReplaceFile(file, "", onlyForOwner);  // SQLite keeps the permissions of an existing file
    sqlite3* opened = nullptr;
    const bool isOpen = sqlite3_open(file.c_str(), &opened) == SQLITE_OK;
    const std::unique_ptr<sqlite3, int (*)(sqlite3*)> target(opened, &sqlite3_close);
    if (!isOpen) Fail(target.get(), file);
    sqlite3_backup* backup = sqlite3_backup_init(target.get(), "main", source, "main");
    if (!backup) Fail(target.get(), file);
    constexpr int allPages = -1;
    const bool isComplete = sqlite3_backup_step(backup, allPages) == SQLITE_DONE;
    sqlite3_backup_finish(backup);
    if (!isComplete) Fail(target.get(), file);
}

static void DeleteIfPossible(const std::string& file) {
    std::error_code ignored;
    std::filesystem::remove(file, ignored);
}

// Replaces the copy of the database with a new one. If that fails, logs the error and keeps the previous
// copy. Also called on a background thread, with a connection of its own.
void Database::ReplaceCopy(sqlite3* connection) {
    const std::string path = _path + copySuffix, unfinished = path + ".new";
    try {
        // If the game runs twice, both backends write these files.
        const FolderLock copyLock(path + ".lock");
        // An unfinished copy would only waste disk space.
        const AtScopeExit deleteUnfinished([&unfinished] { DeleteIfPossible(unfinished); });
        WriteCopy(connection, unfinished);
        std::filesystem::rename(unfinished, path);
        _isCopyMissing = false;
    } catch (const std::exception&) {
        LogCurrentException("Can't copy the accounts database");
    }
}

void Database::MakeCopy() {
    if (_copyTask.valid()) _copyTask.wait();
    ReplaceCopy(_connection);
}

void Database::RenewCopy() {
    // A copy that is still being written may contain the deleted data too, so it must be deleted afterwards.
    if (_copyTask.valid()) _copyTask.wait();
    DeleteFile(_path + copySuffix);
    _isCopyMissing = true;
    _nextCopyTime = {};
}

static bool IsRunning(const std::future<void>& task) {
    return task.valid() && task.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

// Starts `work` in another thread with its own connection to the database, so that clients' calls don't wait
// for it. If the previous `task` is still running, does nothing and returns false.
static bool StartUnlessRunning(
    std::future<void>& task, const std::string& path, const std::function<void(sqlite3*)>& work) {
    if (IsRunning(task)) return false;
    task = std::async(std::launch::async, [path, work] {
        sqlite3* connection = nullptr;
        if (sqlite3_open_v2(path.c_str(), &connection, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK)
            work(connection);
        sqlite3_close(connection);
    });
    return true;
}

// Called after each commit. If RenewCopy has deleted the copy of the database, makes a new one in the
// background. If the new copy can't be written, the first commit after CopyRetryDelay tries again.
void Database::MakeCopyIfMissing() {
    if (!_isCopyMissing) return;
    const auto now = std::chrono::steady_clock::now();
    if (now < _nextCopyTime) return;
    const auto copy = [this](sqlite3* connection) { ReplaceCopy(connection); };
    const bool isStarted = StartUnlessRunning(_copyTask, _path, copy);
    if (isStarted) _nextCopyTime = now + CopyRetryDelay;
}

// Called by SQLite after each commit, with the number of pages in its write-ahead log. Moves these pages into
// the database file. That waits for the disk, so a background thread does it.
//
// When all pages have been moved, SQLite restarts the log: it overwrites the log from the beginning. But if
// there are new commits all the time, the background thread never reaches the end of the log, and the log
// grows. When it has become too long, the thread that handles calls moves the pages itself, unless a
// background task is reading the log. All calls wait until this is done.
int Database::Checkpoint(void* self, sqlite3* connection, const char*, int pages) {
    constexpr int enoughPages = 1000, tooManyPages = 10 * enoughPages;
    Database& store = *static_cast<Database*>(self);
    // SQLite can't restart the log while a background task reads it.
    const bool isLogBeingRead = IsRunning(store._checkpointTask) || IsRunning(store._copyTask);
    const bool mustRestartLog = pages >= tooManyPages && !isLogBeingRead;
    if (mustRestartLog) {
        sqlite3_wal_checkpoint_v2(connection, nullptr, SQLITE_CHECKPOINT_RESTART, nullptr, nullptr);
    } else if (pages >= enoughPages) {
        const auto movePages = [](sqlite3* ownConnection) {
            sqlite3_wal_checkpoint_v2(ownConnection, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
        };
        StartUnlessRunning(store._checkpointTask, store._path, movePages);
    }
    return SQLITE_OK;
}

void Database::Repair() {
    Close();
    // The damaged file is moved away, and a new one is created at its path. If both exist already, an earlier
    // repair was interrupted, and the new file may be incomplete.
    const std::string damagedFile = _path + repairSuffix;
    const bool hasUnfinishedNewFile = FileExists(damagedFile) && FileExists(_path);
    if (hasUnfinishedNewFile)
        DeleteDatabase(_path);
    else
        MoveDatabase(_path, damagedFile);
    if (!Open()) Fail(_connection, _path);  // creates the new file
    Transaction transaction(*this);
    const int64_t readableRows = ImportRows(damagedFile);
    const int64_t restoredRows = ImportRows(_path + copySuffix);
    transaction.Commit();
    // Copy the result before the damaged file is moved. Without that file, the repair can't be repeated.
    MakeCopy();
    const std::string keptFile = _path + ".damaged";
    MoveDatabase(damagedFile, keptFile);
    ConsoleLog(
        LogLevel::Error, Format("Repaired {0}: {1} rows were readable, {2} were restored from the last "
                                "copy. The damaged file is now {3}",
                             _path, readableRows, restoredRows, keptFile));
}

// Called if the database has no accounts, because a power cut can leave an empty file. Accounts that players
// have deleted aren't restored, because RenewCopy has deleted the copy that contained them.
void Database::RestoreFromCopy() {
    Transaction transaction(*this);
    const int64_t restored = ImportRows(_path + copySuffix);
    if (restored == 0) return;
    Run("PRAGMA user_version = 0");  // makes RebuildOutdatedLookupTables rebuild its tables
    transaction.Commit();
    ConsoleLog(LogLevel::Error,
        Format("{0} had no accounts: {1} rows were restored from the last copy", _path, restored));
}

// How ImportRows copies rows of another file into a table of this database:
// {"link", "issuer,person,owner,email", "SELECT issuer,person,owner,email FROM link ORDER BY issuer"}
// ImportRows adds ASC or DESC to the selection.
struct TableImport {
    std::string Table, Columns, Selection;
};

// Returns an import for each table of `store`, the database that gets the rows.
static std::vector<TableImport> TableImports(Database& store) {
    std::vector<TableImport> imports;
    for (auto row = store.Run("SELECT name FROM sqlite_schema WHERE type = 'table'"); row; row.Next()) {
        const std::string table = row.Text(0);
        std::string columns = store.Run("SELECT group_concat(name) FROM pragma_table_info(?)", table).Text(0);
        // The rows are read in the order of the primary key, because SQLite can do that row by row. For
        // another order, it may have to read the whole table first, which fails if a single page is damaged.
        std::string firstKeyColumn =
            store.Run("SELECT name FROM pragma_table_info(?) WHERE pk = 1", table).Text(0);
        if (firstKeyColumn.empty()) {
            // Without a primary key, ImportTable recognises the rows that exist already by their rowid.
            firstKeyColumn = "rowid";
            columns += ",rowid";
        }
        imports.push_back(
            {table, columns, Format("SELECT {0} FROM {1} ORDER BY {2}", columns, table, firstKeyColumn)});
    }
    // Files of older versions have the secrets of devices in the table `account` instead of `machine`. For
    // newer files, this selection is invalid, so ImportTable ignores it.
    imports.push_back({"machine", "secret,owner", "SELECT secret, id FROM account ORDER BY number"});
    return imports;
}

// Adds those rows of another database file that are missing in this database. Returns the number of added
// rows, or 0 if the file can't be opened.
int64_t Database::ImportRows(const std::string& file) {
    sqlite3* opened = nullptr;
    const bool isOpen = FileExists(file) && sqlite3_open(file.c_str(), &opened) == SQLITE_OK;
    const std::unique_ptr<sqlite3, int (*)(sqlite3*)> source(opened, &sqlite3_close);
    if (!isOpen) return 0;
    // Another backend may still be writing to the damaged file. Waits until its transaction is committed, and
    // prevents further ones, because their changes would be lost. Ignores errors, because the file is damaged.
    sqlite3_busy_timeout(source.get(), busyTimeout);
    sqlite3_exec(source.get(), "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
    const std::vector<TableImport> imports = TableImports(*this);
    const int64_t changesBefore = Changes();
    for (const auto& [table, columns, selection] : imports)
        // Reading stops at a damaged page. So the table is read twice: from its beginning, and backwards from
        // its end.
        for (const char* direction : {"ASC", "DESC"})
            ImportTable(source.get(), table, columns, Format("{0} {1}", selection, direction));
    return Changes() - changesBefore;
}

// Returns null if the statement is invalid, for example because its table doesn't exist.
static auto PrepareIfValid(sqlite3* connection, const std::string& sql) {
    sqlite3_stmt* statement = nullptr;
    constexpr int wholeText = -1;
    sqlite3_prepare_v2(connection, sql.c_str(), wholeText, &statement, nullptr);
    return std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>(statement, &sqlite3_finalize);
}

static bool IsDamagedAccount(sqlite3_stmt* row) {
    const int stateColumn = sqlite3_column_count(row) - 1;  // the last column of the table
    return !CanBeParsed(ReadBytes(row, stateColumn));
}

// Runs the SELECT statement `selection` in the other database, `source`. Inserts the resulting rows into the
// given columns of this database's table, except rows that the table has already.
void Database::ImportTable(
    sqlite3* source, const std::string& table, const std::string& columns, const std::string& selection) {
    const auto selected = PrepareIfValid(source, selection);
    if (!selected) return;
    const int columnCount = sqlite3_column_count(selected.get());
    std::string parameters = "?";  // "?, ?, ?" for three columns
    for (int i = 1; i < columnCount; ++i) parameters += ", ?";
    const auto insert = PrepareIfValid(
        _connection, Format("INSERT OR IGNORE INTO {0} ({1}) VALUES ({2})", table, columns, parameters));
    if (!insert) return;
    while (sqlite3_step(selected.get()) == SQLITE_ROW) {
        if (table == "account" && IsDamagedAccount(selected.get())) continue;
        for (int i = 0; i < columnCount; ++i)
            sqlite3_bind_value(insert.get(), i + 1, sqlite3_column_value(selected.get(), i));
        const int result = PrimaryCode(sqlite3_step(insert.get()));
        // Ignores rows that can't be inserted. But if the disk is full or fails, the import is rolled back,
        // and the next call of OpenAndRepair repeats it.
        if (result == SQLITE_FULL || result == SQLITE_IOERR) Fail(insert.get());
        sqlite3_reset(insert.get());
    }
}

// ------------------------------------------------------------------------------------------ statements

sqlite3_stmt* Database::Prepared(std::string_view sql) {
    if (!_connection)
        throw Damaged(Format("{0} is closed, because it couldn't be opened or repaired", _path));
    if (const auto found = _prepared.find(sql); found != _prepared.end()) return found->second;
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v3(
            _connection, sql.data(), int(sql.size()), SQLITE_PREPARE_PERSISTENT, &statement, nullptr))
        Fail(_connection, sql);
    _prepared.emplace(sql, statement);
    return statement;
}

void Database::Bind(sqlite3_stmt* statement, int index, int64_t value) {
    Check(statement, sqlite3_bind_int64(statement, index, value));
}
void Database::Bind(sqlite3_stmt* statement, int index, double value) {
    Check(statement, sqlite3_bind_double(statement, index, value));
}
void Database::Bind(sqlite3_stmt* statement, int index, std::string_view text) {
    Check(statement,
        sqlite3_bind_text64(statement, index, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
}
void Database::Bind(sqlite3_stmt* statement, int index, Blob value) {
    Check(statement,
        sqlite3_bind_blob64(statement, index, value.Bytes.data(), value.Bytes.size(), SQLITE_TRANSIENT));
}

int64_t Database::LastRowId() const {
    return sqlite3_last_insert_rowid(_connection);
}
int64_t Database::Changes() const {
    return sqlite3_total_changes64(_connection);
}

Database::Rows::~Rows() {
    sqlite3_reset(_statement);
    sqlite3_clear_bindings(_statement);
}

void Database::Rows::Next() {
    const int result = sqlite3_step(_statement);
    _hasRow = result == SQLITE_ROW;
    if (_hasRow || result == SQLITE_DONE) return;
    const std::string reason = sqlite3_errmsg(sqlite3_db_handle(_statement));
    sqlite3_reset(_statement);
    const std::string text = Format("{0}: {1}", sqlite3_sql(_statement), reason);
    if (IsDamageError(result)) throw Damaged(text);
    throw std::runtime_error(text);
}

int64_t Database::Rows::Int(int column) const {
    return _hasRow ? sqlite3_column_int64(_statement, column) : 0;
}
double Database::Rows::Real(int column) const {
    return _hasRow ? sqlite3_column_double(_statement, column) : 0;
}
std::string Database::Rows::Text(int column) const {
    return _hasRow ? ReadBytes(_statement, column) : std::string();
}

// Returns whether another backend has repaired the database: it has moved the file that is open here, and has
// created a new one.
bool Database::WasReplaced() const {
    int hasMoved = 0;
    if (_connection) sqlite3_file_control(_connection, "main", SQLITE_FCNTL_HAS_MOVED, &hasMoved);
    return hasMoved && FileExists(_path);
}

Database::Transaction::Transaction(Database& store) : _store(store) {
    if (!_store.WasReplaced()) {
        _store.Run("BEGIN IMMEDIATE");
        // Check again, because the other backend locks the damaged file while it reads its rows.
        if (!_store.WasReplaced()) return;
        _store.Run("ROLLBACK");
    }
    throw Damaged(Format("{0} was replaced by a repaired file", _store._path));
}
void Database::Transaction::Commit() {
    _store.Run("COMMIT");
    _isOpen = false;
    _store.MakeCopyIfMissing();
}
Database::Transaction::~Transaction() {
    if (!_isOpen) return;
    // After some errors, SQLite has already rolled the transaction back.
    const bool hasEnded = sqlite3_get_autocommit(_store._connection) != 0;
    if (hasEnded) return;
    try {
        _store.Run("ROLLBACK");
    } catch (const std::exception&) {  // destructors must not throw
    }
}

}  // namespace Orvanta::Backend
