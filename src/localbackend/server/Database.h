#pragma once

#include <cstdint>
#include <map>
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
// All that is wrong with it is an error that names the statement. A damaged file is put aside, and a new one begun. For
// one thread at a time.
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

    explicit Database(const std::string& path);
    ~Database();
    Database(const Database&) = delete;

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
    bool Open(const std::string& path);  // false if the file is damaged
    sqlite3_stmt* Prepared(std::string_view sql);
    static void Bind(sqlite3_stmt* statement, int place, int64_t value);
    static void Bind(sqlite3_stmt* statement, int place, int value) {
        Bind(statement, place, int64_t(value));
    }
    static void Bind(sqlite3_stmt* statement, int place, double value);
    static void Bind(sqlite3_stmt* statement, int place, std::string_view text);
    static void Bind(sqlite3_stmt* statement, int place, Blob value);

    sqlite3* _file = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> _prepared;
};

}  // namespace Orvanta::Backend
