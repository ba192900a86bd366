#pragma once

#include <vector>

#include "core/Text.h"
#include "level/format/GraphRecords.h"
#include "level/format/MapFormat.h"
#include "network/Bytes.h"

namespace Orvanta::MapRecords {

template <class... Values>
[[noreturn]] void Refuse(std::string_view format, const Values&... values) {
    throw MalformedMap(Format(format, values...));
}

struct FileMember {
    const RecordClass::Member* Known = nullptr;  // none: nobody wants it
    GraphType Type = GraphType::Object;
    GraphPrimitive Primitive = {};
    enum { Other, Items, Size } OfList = Other;
};
// A class as a file describes it.
struct FileClass {
    const RecordClass* Is;  // for a list, that of its items; none for numbers and texts
    bool IsList;
    std::vector<FileMember> Members;
    std::vector<const RecordClass::Member*> Missing;
};

// From its name on.
FileClass ReadClass(ByteReader& from, GraphRecord record);
// What a type needs besides its code; only primitives answer something.
GraphPrimitive ReadTypeInfo(ByteReader& from, GraphType type);
void SkipPrimitive(ByteReader& from, GraphPrimitive primitive);

}  // namespace Orvanta::MapRecords
