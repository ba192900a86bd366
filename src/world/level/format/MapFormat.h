#pragma once

#include <stdexcept>

#include "level/format/UserLevelData.h"

// The bytes of a map's files: one graph of records in MS-NRBF, with the name of every class and member.

namespace Orvanta {

// The bytes are no map, or one that nobody could have built.
struct MalformedMap : std::runtime_error {
    using std::runtime_error::runtime_error;
};

namespace MapRecords {
std::string Write(const RecordClass& root, const void* record);
// Whether the graph begins with such a record.
bool Read(std::string_view bytes, const RecordClass& root, void* record);
}  // namespace MapRecords

// For a UserLevelData or a UserLevelMetaData.
template <class Record>
std::string ToMapFile(const Record& record) {
    return MapRecords::Write(MapRecords::ClassOf<Record>(), &record);
}

// None if the bytes hold something else. Members that the file lacks are zero, false or empty, whatever a new
// record starts with.
template <class Record>
std::optional<Record> FromMapFile(std::string_view bytes) {
    std::optional<Record> record(std::in_place);
    if (!MapRecords::Read(bytes, MapRecords::ClassOf<Record>(), &*record)) record.reset();
    return record;
}

}  // namespace Orvanta
