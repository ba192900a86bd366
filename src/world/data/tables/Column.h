#pragma once

#include "data/tables/RecordReader.h"

namespace Orvanta {

// Declares the column of a table from which a field of its record is read:
//
//     struct HeroParryData {
//         int HeroId = Column("id").In("Heroes");
//         float Duration = Column("duration");  // seconds
//         ...
//     };
//
// In a record that isn't read from a table, the field is 0, empty or the column's default.
class Column {
public:
    constexpr explicit Column(std::string_view name) : _name(name) {}

    // The value for empty cells. In columns without a default, only texts, vectors and lists may be empty.
    template <class T>
    constexpr Column Default(T value) const {
        Column column = *this;
        column._default = double(value);
        column._hasDefault = true;
        return column;
    }
    // The value for cells that are empty or can't be read. Only CheckTables reports the cells that can't be
    // read.
    template <class T>
    constexpr Column Fallback(T value) const {
        Column column = Default(value);
        column._hasFallback = true;
        return column;
    }
    // The separator between the values of a list. The default is a comma.
    constexpr Column SplitAt(char separator) const {
        Column column = *this;
        column._separator = separator;
        return column;
    }

    // --- Requirements that only CheckTables checks. If a cell doesn't meet one, ./check fails, and the game
    // logs the problem but starts.

    // The cells contain keys of the given table. Empty cells, 0 and -1 are valid and refer to no row.
    constexpr Column In(std::string_view table) const {
        Column column = *this;
        column._table = table;
        return column;
    }
    // No cell may be empty.
    constexpr Column Filled() const {
        Column column = *this;
        column._isFilled = true;
        return column;
    }
    // A list must have this number of values, or none.
    constexpr Column Values(size_t count) const {
        Column column = *this;
        column._listSize = count;
        return column;
    }
    // Allows negative numbers. Without this, they are only allowed if the column contains keys or has a
    // negative default.
    constexpr Column Signed() const {
        Column column = *this;
        column._isSigned = true;
        return column;
    }
    // The numbers in this column have no gaps: each is one more than that of the previous row. Where a new
    // series begins, such as the levels of another hero, the number is `first` again. A record can only have
    // one counted column.
    constexpr Column Counted(int first = 1) const {
        Column column = *this;
        column._isCounted = true;
        column._firstNumber = first;
        return column;
    }

    // Returns the initial value of a field: `int HeroId = Column("id")`. If the record is created for a row
    // of a table, this is the value in that row, otherwise the column's default.
    template <class T>
    operator T() const {
        T value{};
        if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) value = T(_default);
        if (RecordReader* reader = RecordReader::Current()) [[unlikely]]
            reader->Fill(*this, value);
        return value;
    }

private:
    friend class RecordReader;
    friend constexpr Column Columns(std::string_view part);

    std::string_view _name;
    std::string_view _table;
    double _default = 0;
    size_t _listSize = 0;
    int _firstNumber = 0;
    bool _hasDefault = false;
    bool _hasFallback = false;
    bool _isFilled = false;
    bool _isSigned = false;
    bool _isCounted = false;
    bool _readsSeveralColumns = false;
    char _separator = ',';
};

// Fills a list with one value from each column whose name contains `part`: "item_id" reads item_id_1,
// item_id_2 ...
constexpr Column Columns(std::string_view part) {
    Column column(part);
    column._readsSeveralColumns = true;
    return column;
}

// The table with the texts for players: Column("name_key").In(Texts).
inline constexpr std::string_view Texts = "LocalizationData";
// Stands for the column's own table: Column("prereq_ids").In(Itself). Needed if several tables have the same
// type of record.
inline constexpr std::string_view Itself = "itself";

}  // namespace Orvanta
