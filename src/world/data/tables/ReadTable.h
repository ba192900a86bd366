#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

template <class Record, auto... Fields>
AnyTable::Contents Table<Record, Fields...>::Read(const Sheet& sheet, SheetReport& report) const {
    const auto records = std::make_shared<Records>();
    RecordReader reader = RecordReader::For<Record>(sheet, report);
    for (size_t row = 0; row < sheet.Rows(); ++row) {
        const size_t problems = report.Problems.size();
        Record record = reader.Read<Record>(row);
        if (report.Problems.size() > problems) continue;
        try {
            records->Add(std::move(record));
        } catch (const std::exception& error) {  // a duplicate key
            report.Problems.push_back(Format("{0}: {1}", sheet.Place(row), error.what()));
        }
    }
    return records;
}

template <class Record, auto... Fields>
std::vector<std::string> Table<Record, Fields...>::Keys(const Contents& contents) const {
    std::vector<std::string> keys;
    if constexpr (sizeof...(Fields) > 0)
        for (const auto& [key, below] : *static_cast<const Records*>(contents.get()))
            keys.push_back(Format("{0}", key));
    return keys;
}

template <class Record>
AnyTable::Contents NamedValues<Record>::Read(const Sheet& sheet, SheetReport& report) const {
    const Sheet turned = sheet.KeysAsColumns();
    return std::make_shared<Record>(RecordReader::For<Record>(turned, report).template Read<Record>(0));
}

}  // namespace Orvanta
