#pragma once

#include <memory>

#include "core/GameInstance.h"
#include "data/tables/Column.h"
#include "foundations/Dictionary.h"

// A table of the game data, declared next to its record. That is all it takes to load and check it:
//
//     namespace DataManager {
//     inline const Table<HeroData, &HeroData::ID> Heroes{"Heroes"};                     // by id
//     inline const Table<HeroLevelData, &HeroLevelData::ID, &HeroLevelData::Level> ...  // by id, then level
//     inline const Table<SkillViewStatData> SkillViewStat{"SkillViewStat"};             // a list
//     inline const NamedValues<EnvConstData> EnvConsts{"EnvConsts"};                    // one record
//     }
//
// Each is read from the file of its name, content/tables/Heroes.tsv. Used:
//
//     const HeroData& hero = DataManager::Heroes[id];          // must be there
//     if (const HeroData* hero = DataManager::Heroes.Find(id)) ...
//     for (const auto& [id, hero] : DataManager::Heroes) ...   // in the order of the file
//     velocity.y -= DataManager::EnvConsts->Gravity * seconds;
//
// References into a table hold until it is loaded again.
//
// How a table is read takes the compiler long. ReadTable.h has it, and the build includes that once for each
// header in data/.

namespace Orvanta {

class AnyTable {
public:
    static const std::vector<const AnyTable*>& All();

    const std::string_view Name;
    const std::string_view File;

    using Contents = std::shared_ptr<const void>;
    virtual Contents Read(const Sheet& sheet, SheetReport& report) const = 0;
    // In the order of the rows; none in lists and single records.
    virtual std::vector<std::string> Keys(const Contents&) const { return {}; }

    // For the current peer.
    void Install(Contents contents) const;

protected:
    AnyTable(std::string_view name, std::string_view file);
    ~AnyTable() = default;
    const void* Installed() const;  // nothing before the first loading

private:
    size_t _index;
};

namespace detail {

template <auto Field>
struct FieldOf;
template <class Record, class T, T Record::*Field>
struct FieldOf<Field> {
    using Type = T;
};

// Records by one field, and by the next below it.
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
template <class Record, auto Key, auto Next, auto... Others>
struct RecordsBy<Record, Key, Next, Others...>
    : Dictionary<typename FieldOf<Key>::Type, RecordsBy<Record, Next, Others...>> {
    void Add(Record record) {
        auto* below = this->Find(record.*Key);
        if (!below) below = &RecordsBy::Dictionary::Add(record.*Key, {});
        below->Add(std::move(record));
    }
};

}  // namespace detail

template <class Record, auto... Fields>
class Table final : public AnyTable {
public:
    using Records = detail::RecordsBy<Record, Fields...>;

    explicit Table(std::string_view name) : AnyTable(name, name) {}
    // The same rows as another table, under other keys.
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

// One record, whose columns are the rows of a file with the columns "key" and "value". Several can share a
// file: each names the values that it needs.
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

// Reads these tables for the current peer: all of them, or none and an error that lists all that is wrong.
void LoadTables(const std::vector<const AnyTable*>& tables);
// References into those that are loaded now hold until the game ends.
void KeepTables();

}  // namespace Orvanta
