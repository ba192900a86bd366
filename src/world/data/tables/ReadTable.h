/*
 * Reads a sheet into records, one per row or a single one from rows of keys and values. A
 * RecordReader finds the columns first and then fills each record, while problems with cells
 * gather in the report.
 */
#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

template <class Record, auto... Fields>
AnyTable::Contents Table<Record, Fields...>::Read(const Sheet& sheet, SheetReport& report) const {
    const auto records = std::make_shared<Records>();
    RecordReader reader = RecordReader::For<Record>(sheet, report);
    for (size_t row = 0; row < sheet.Rows(); ++row) {
        // Counted after the columns were found, so a missing column doesn't drop every row; only a
        // problem in the row itself does.
        const size_t previousProblemCount = report.Problems.size();
        Record record = reader.Read<Record>(row);
        const bool hasProblems = report.Problems.size() > previousProblemCount;
        if (hasProblems) continue;
        try {
            records->Add(std::move(record));
        } catch (const std::exception& error) {  // a duplicate key
            report.Problems.push_back(Format("{0}: {1}", sheet.Location(row), error.what()));
        }
    }
    return records;
}

template <class Record, auto... Fields>
std::vector<std::string> Table<Record, Fields...>::Keys(const Contents& contents) const {
    std::vector<std::string> keys;
    if constexpr (sizeof...(Fields) > 0)
        for (const auto& [key, value] : *static_cast<const Records*>(contents.get()))
            keys.push_back(Format("{0}", key));
    return keys;
}

template <class Record>
AnyTable::Contents NamedValues<Record>::Read(const Sheet& sheet, SheetReport& report) const {
    // Must outlive the reader, which keeps only a reference to it.
    const Sheet sheetWithOneRow = sheet.KeysAsColumns();
    RecordReader reader = RecordReader::For<Record>(sheetWithOneRow, report);
    constexpr size_t onlyRow = 0;
    return std::make_shared<Record>(reader.template Read<Record>(onlyRow));
}

}  // namespace Orvanta
