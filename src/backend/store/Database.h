#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <future>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "store/Moment.h"

struct sqlite3;
struct sqlite3_stmt;

namespace Orvanta::Backend {

// Bytes that Run binds as a BLOB. Run binds strings as TEXT.
struct Blob {
    std::string_view Bytes;
};

// The backend's SQLite database. Values are passed as parameters, never as part of the SQL:
//
//     for (auto row = store.Run("SELECT score FROM record WHERE board = ?", board); row; row.Next())
//         scores.push_back(row.Real(0));
//
// Errors are exceptions that name the statement or the file. Not thread-safe.
//
// The file has a copy, which is renewed when the backend starts and ends. A damaged file is repaired when it
// is opened: the readable rows are copied into a new file, and missing rows are added from the copy. A file
// that is missing or has no accounts is restored from the copy too.
class Database {
public:
    // The result of a statement, one row at a time. After the last row, all columns are 0 or empty. Don't run
    // the same SQL text again while an object of this class exists, because both would use one prepared
    // statement.
    class Rows {
    public:
        explicit Rows(sqlite3_stmt* statement) : _statement(statement) { Next(); }
        ~Rows();
        Rows(const Rows&) = delete;

        explicit operator bool() const { return _hasRow; }
        void Next();
        int64_t Int(int column) const;
        double Real(int column) const;
        std::string Text(int column) const;  // also reads a BLOB
        Moment Time(int column) const { return Moment(std::chrono::seconds(Int(column))); }

    private:
        sqlite3_stmt* _statement;
        bool _hasRow = false;
    };

    // Thrown if the database file is damaged, if another backend has repaired it, or if it is closed because
    // OpenAndRepair has failed. The caller must then call OpenAndRepair.
    struct Damaged final : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    explicit Database(const std::string& path);
    ~Database();  // makes a copy of the file, unless it is damaged
    Database(const Database&) = delete;

    void OpenAndRepair();  // closes the file first if it is open
    // Deletes the copy of the database file, so that data that a player has deleted can't be restored from
    // it. A new copy is made after the next commit.
    void RenewCopy();
    // If the new copy can't be written, for example because the disk is full, the first commit after this
    // time tries again.
    std::chrono::seconds CopyRetryDelay{600};

    template <class... Values>
    Rows Run(std::string_view sql, const Values&... values) {
        sqlite3_stmt* statement = Prepared(sql);
        int index = 0;
        (Bind(statement, ++index, values), ...);
        return Rows(statement);
    }
    // Runs a statement and returns whether it has inserted, updated or deleted any rows.
    template <class... Values>
    bool Change(std::string_view sql, const Values&... values) {
        const int64_t changesBefore = Changes();
        Run(sql, values...);
        return Changes() != changesBefore;
    }
    int64_t LastRowId() const;  // returns the rowid of the latest insert
    int64_t Changes() const;    // returns how many rows have been inserted, updated or deleted so far

    // Rolls back all changes when it is destroyed, unless Commit was called.
    class Transaction {
    public:
        explicit Transaction(Database& store);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        void Commit();

    private:
        Database& _store;
        bool _isOpen = true;
    };

private:
    bool Open();  // returns false if the file is damaged
    void Close();
    void Execute(const std::string& sql);
    bool IsIntact();
    bool WasReplaced() const;
    void MakeCopy();
    void MakeCopyIfMissing();
    void ReplaceCopy(sqlite3* connection);
    static int Checkpoint(void* self, sqlite3* connection, const char* name, int pages);
    void Repair();
    void RestoreFromCopy();
    int64_t ImportRows(const std::string& file);
    void ImportTable(
        sqlite3* source, const std::string& table, const std::string& columns, const std::string& selection);
    sqlite3_stmt* Prepared(std::string_view sql);
    static void Bind(sqlite3_stmt* statement, int index, int64_t value);
    static void Bind(sqlite3_stmt* statement, int index, int value) {
        Bind(statement, index, int64_t(value));
    }
    static void Bind(sqlite3_stmt* statement, int index, Moment time) {  // in seconds since 1970
        Bind(statement, index, int64_t(time.time_since_epoch().count()));
    }
    static void Bind(sqlite3_stmt* statement, int index, double value);
    static void Bind(sqlite3_stmt* statement, int index, std::string_view text);
    static void Bind(sqlite3_stmt* statement, int index, Blob value);

    const std::string _path;
    sqlite3* _connection = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> _prepared;
    std::chrono::steady_clock::time_point _nextCopyTime;  // when MakeCopyIfMissing may try again
    std::atomic<bool> _isCopyMissing = false;  // RenewCopy has deleted the copy, and there is no new one yet
    std::future<void> _copyTask, _checkpointTask;
};

}  // namespace Orvanta::Backend
