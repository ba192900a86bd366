#pragma once

#include "data/tables/RecordReader.h"

namespace Orvanta {

// Says which column of a table fills a field of its record. That is all the table needs to know about it:
//
//     struct HeroParryData {
//         int HeroId = Column("id").In("Heroes");
//         float Duration = Column("duration");  // seconds
//         ...
//     };
//
// In a record that doesn't come from a table the field is 0, empty or its default.
class Column {
public:
    constexpr explicit Column(std::string_view name) : _name(name) {}

    // What an empty cell stands for. Without it only texts, vectors and lists can be empty.
    template <class T>
    constexpr Column Default(T value) const {
        Column column = *this;
        column._default = double(value);
        column._hasDefault = true;
        return column;
    }
    // The same, and for cells that can't be read. ./check still fails because of those.
    template <class T>
    constexpr Column Fallback(T value) const {
        Column column = Default(value);
        column._isLenient = true;
        return column;
    }
    // Between the values of a list; a comma if nothing else is said.
    constexpr Column SplitAt(char separator) const {
        Column column = *this;
        column._separator = separator;
        return column;
    }

    // --- what CheckTables wants to see: without it ./check fails, and the game says so in its log

    // Keys of that table. Empty cells, 0 and -1 lead nowhere on purpose.
    constexpr Column In(std::string_view table) const {
        Column column = *this;
        column._table = table;
        return column;
    }
    // Something in every cell.
    constexpr Column Filled() const {
        Column column = *this;
        column._isFilled = true;
        return column;
    }
    // So many values in a list, or none.
    constexpr Column Values(size_t count) const {
        Column column = *this;
        column._values = count;
        return column;
    }
    // Numbers can be below 0. Anywhere else that is a slip.
    constexpr Column Signed() const {
        Column column = *this;
        column._isSigned = true;
        return column;
    }
    // Each row has the next number, or the first where something else begins: levels. One column of a record can.
    constexpr Column Counted(int first = 1) const {
        Column column = *this;
        column._isCounted = true;
        column._first = first;
        return column;
    }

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
    size_t _values = 0;
    int _first = 0;
    bool _hasDefault = false;
    bool _isLenient = false;
    bool _isFilled = false;
    bool _isSigned = false;
    bool _isCounted = false;
    bool _isPart = false;
    char _separator = ',';
};

// A list with a value from each column whose name contains this: "item_id" reads item_id_1, item_id_2 ...
constexpr Column Columns(std::string_view part) {
    Column column(part);
    column._isPart = true;
    return column;
}

// For In: the texts that players read.
inline constexpr std::string_view Texts = "LocalizationData";
// The table itself, where several have the same record.
inline constexpr std::string_view Itself = "itself";

}  // namespace Orvanta
