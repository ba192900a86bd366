#pragma once

#include <cstdint>
#include <future>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace Orvanta::Backend {

// Bytes that are no text.
struct Blob {
    std::string_view Bytes;
};

// The file with everything that the backend knows. Values reach it only through the places marked ?:
//
//     for (auto row = store.Run("SELECT score FROM record WHERE board = ?", board); row; row.Next())
//         scores.push_back(row.Real(0));
//
// All that is wrong with it is an error that names the statement. For one thread at a time.
//
// A damaged file is put aside. What can still be read goes into a new one, and what can't is as it was when the last copy was
// made. So is all of it if the file is gone or empty.
class Database {
public:
    // What a statement found, row by row; behind the last one all is 0 and empty. Each statement can only have one
    // at a time.
    class Rows {
    public:
        explicit Rows(sqlite3_stmt* statement) : _statement(statement) { Next(); }
        ~Rows();
        Rows(const Rows&) = delete;

        explicit operator bool() const { return _found; }
        void Next();
        int64_t Int(int column) const;
        double Real(int column) const;
        std::string Text(int column) const;  // and blobs

    private:
        sqlite3_stmt* _statement;
        bool _found = false;
    };

    // It is damaged, and to open it again mends that.
    struct Damaged final : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    explicit Database(const std::string& path);
    ~Database();  // makes a copy
    Database(const Database&) = delete;

    void Reopen();
    void RenewCopy();  // some things shall be gone for good

    template <class... Values>
    Rows Run(std::string_view sql, const Values&... values) {
        sqlite3_stmt* statement = Prepared(sql);
        int place = 0;
        (Bind(statement, ++place, values), ...);
        return Rows(statement);
    }
    int64_t LastRow() const;  // that was inserted
    int64_t Changes() const;  // how many rows have been written so far

    // What happens in its life happens as a whole, or not at all without Commit.
    class Transaction {
    public:
        explicit Transaction(Database& store);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        void Commit();

    private:
        Database& _store;
        bool _open = true;
    };

private:
    bool Open();  // false if the file is damaged
    void Close();
    void Execute(const std::string& sql);
    bool IsSound();
    void MakeCopy(bool isChecked = false);  // only of what is sound
    void MakeLackingCopy();
    static int Checkpoint(void* self, sqlite3* file, const char* name, int pages);
    void Mend();
    void RestoreFromCopy();
    int64_t ImportRows(const std::string& file);
    void TakeRows(sqlite3* other, const std::string& table, const std::string& rows);
    sqlite3_stmt* Prepared(std::string_view sql);
    static void Bind(sqlite3_stmt* statement, int place, int64_t value);
    static void Bind(sqlite3_stmt* statement, int place, int value) {
        Bind(statement, place, int64_t(value));
    }
    static void Bind(sqlite3_stmt* statement, int place, double value);
    static void Bind(sqlite3_stmt* statement, int place, std::string_view text);
    static void Bind(sqlite3_stmt* statement, int place, Blob value);

    const std::string _path;
    sqlite3* _file = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> _prepared;
    bool _lacksCopy = false;
    std::future<void> _copying, _putting;
};

}  // namespace Orvanta::Backend
