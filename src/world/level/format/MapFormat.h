#pragma once

#include <stdexcept>

#include "level/format/UserLevelData.h"

// Conversion of maps to and from the content of map files: a graph of records in the format MS-NRBF, which
// includes the name of every class and member.

namespace Orvanta {

// Thrown if the content of a file isn't a map, or is a map that the level editor couldn't have created.
struct MalformedMap : std::runtime_error {
    using std::runtime_error::runtime_error;
};

namespace MapRecords {
std::string Write(const RecordClass& root, const void* record);
// Fills `record`. Returns false if the file's root object isn't of the class `root`.
bool Read(std::string_view bytes, const RecordClass& root, void* record);
}  // namespace MapRecords

// `Record` is UserLevelData or UserLevelMetaData.
template <class Record>
std::string ToMapFile(const Record& record) {
    return MapRecords::Write(MapRecords::ClassOf<Record>(), &record);
}

// Returns nothing if the file contains a record of another class. Members that the file lacks become zero,
// false or empty, not the default value that the member has in the code.
template <class Record>
std::optional<Record> FromMapFile(std::string_view bytes) {
    std::optional<Record> record(std::in_place);
    if (!MapRecords::Read(bytes, MapRecords::ClassOf<Record>(), &*record)) record.reset();
    return record;
}

}  // namespace Orvanta
