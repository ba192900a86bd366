#pragma once

#include <memory>

#include "core/GameInstance.h"
#include "data/tables/Column.h"
#include "foundations/Dictionary.h"

// A table of the game data is declared next to its record. It is then loaded and checked with all others:
//
//     namespace DataManager {
//     inline const Table<HeroData, &HeroData::ID> Heroes{"Heroes"};                     // by id
//     inline const Table<HeroLevelData, &HeroLevelData::ID, &HeroLevelData::Level> ...  // by id, then level
//     inline const Table<SkillViewStatData> SkillViewStat{"SkillViewStat"};             // a list
//     inline const NamedValues<EnvConstData> EnvConsts{"EnvConsts"};                    // one record
//     }
//
// Each table is read from the file with its name, such as content/tables/Heroes.tsv. To use it:
//
//     const HeroData& hero = DataManager::Heroes[id];          // throws if there is none
//     if (const HeroData* hero = DataManager::Heroes.Find(id)) ...
//     for (const auto& [id, hero] : DataManager::Heroes) ...   // in the order of the file
//     velocity.y -= DataManager::EnvConsts->Gravity * seconds;
//
// References to rows are valid until the table is loaded again, or longer with KeepTables().
//
// The code that reads tables takes long to compile. So it is in ReadTable.h, which the build includes only
// once for each folder below data/.

namespace Orvanta {

class AnyTable {
public:
    static const std::vector<const AnyTable*>& All();

    const std::string_view Name;
    const std::string_view File;

    using Contents = std::shared_ptr<const void>;
    virtual Contents Read(const Sheet& sheet, SheetReport& report) const = 0;
    // Returns the keys of the rows, in the order of the file. If the rows have several keys, returns each
    // value of the first key once. Empty for lists and single records.
    virtual std::vector<std::string> Keys(const Contents&) const { return {}; }

    // Replaces the contents of the table in the current game instance.
    void Install(Contents contents) const;

protected:
    AnyTable(std::string_view name, std::string_view file);
    ~AnyTable() = default;
    const void* Installed() const;  // null until the table is loaded

private:
    size_t _index;  // in All()
};

namespace detail {

template <auto Field>
struct FieldOf;
template <class Record, class T, T Record::*Field>
struct FieldOf<Field> {
    using Type = T;
};

// The rows of a table. Without a key they are a list, with one key a dictionary, and with several keys a
// dictionary of dictionaries.
template <class Record, auto... Keys>
struct RecordsBy : std::vector<Record> {
    void Add(Record record) { this->push_back(std::move(record)); }
};
template <class Record, auto Key>
struct RecordsBy<Record, Key> : Dictionary<typename FieldOf<Key>::Type, Record> {
    void Add(Record record) {
        auto key = record.*Key;
        RecordsBy::Dictionary::Add(std::move(key), std::move(record));
    }
};
template <class Record, auto Key, auto NextKey, auto... OtherKeys>
struct RecordsBy<Record, Key, NextKey, OtherKeys...>
    : Dictionary<typename FieldOf<Key>::Type, RecordsBy<Record, NextKey, OtherKeys...>> {
    void Add(Record record) {
        auto* recordsWithKey = this->Find(record.*Key);
        if (!recordsWithKey) recordsWithKey = &RecordsBy::Dictionary::Add(record.*Key, {});
        recordsWithKey->Add(std::move(record));
    }
};

}  // namespace detail

template <class Record, auto... Fields>
class Table final : public AnyTable {
public:
    using Records = detail::RecordsBy<Record, Fields...>;

    explicit Table(std::string_view name) : AnyTable(name, name) {}
    // Declares a table that reads the file of another table, usually to find the same rows by other keys.
    Table(std::string_view name, std::string_view file) : AnyTable(name, file) {}

    const Records& operator*() const {
        static const Records none;
        const void* records = Installed();
        return records ? *static_cast<const Records*>(records) : none;
    }
    const Records* operator->() const { return &**this; }

    auto begin() const { return (*this)->begin(); }
    auto end() const { return (*this)->end(); }
    const auto* Find(const auto& key) const { return (*this)->Find(key); }
    const auto& operator[](const auto& key) const {
        const auto* found = Find(key);
        if (!found) throw std::out_of_range(Format("{0} has no row {1}", Name, key));
        return *found;
    }

    void Replace(Records records) const { Install(std::make_shared<const Records>(std::move(records))); }

    Contents Read(const Sheet& sheet, SheetReport& report) const override;
    std::vector<std::string> Keys(const Contents& contents) const override;
};

// A table with a single record. The file has a row for each field of the record: the column "key" contains
// the name of the field's Column, and the column "value" contains the value.
template <class Record>
class NamedValues final : public AnyTable {
public:
    explicit NamedValues(std::string_view file) : AnyTable(file, file) {}

    const Record& operator*() const {
        const void* record = Installed();
        if (!record) throw std::logic_error(Format("{0} isn't loaded", Name));
        return *static_cast<const Record*>(record);
    }
    const Record* operator->() const { return &**this; }

    Contents Read(const Sheet& sheet, SheetReport& report) const override;
};

// Reads these tables for the current game instance. If some can't be read, throws an error that lists the
// problems, and changes none of the tables.
void LoadTables(const std::vector<const AnyTable*>& tables);
// Keeps the current contents of all tables in memory until the game instance ends. References to their rows
// then stay valid even after the tables are loaded again.
void KeepTables();

}  // namespace Orvanta
