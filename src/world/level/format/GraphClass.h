#pragma once

#include <vector>

#include "core/Text.h"
#include "level/format/GraphRecords.h"
#include "level/format/MapFormat.h"
#include "network/Bytes.h"

namespace Orvanta::MapRecords {

template <class... Values>
[[noreturn]] void ThrowMalformedMap(std::string_view format, const Values&... values) {
    throw MalformedMap(Format(format, values...));
}

struct FileMember {
    // The game's member with the same name. Null for members that the game doesn't know, which are skipped,
    // and for the members of lists.
    const RecordClass::Member* Known = nullptr;
    GraphType Type = GraphType::Object;
    GraphPrimitive Primitive = {};
    enum { None, Items, Size } RoleInList = None;
};
// A class as the file describes it.
struct FileClass {
    // The game's class with the same name. For a list, this is the class of its items, or null if they are
    // numbers or texts.
    const RecordClass* Known;
    bool IsList;
    std::vector<FileMember> Members;
    std::vector<const RecordClass::Member*> MissingInFile;  // members of `Known`
};

// Reads the description of a class, beginning with the class's name.
FileClass ReadClass(ByteReader& from, GraphRecord record);
// After the types of a class's members, the file has further information for some of these types, such as the
// name of a class. Reads this information for one member. If the member is a primitive or an array of
// primitives, returns their kind. For other types, the returned value has no meaning.
GraphPrimitive ReadPrimitiveFromTypeInfo(ByteReader& from, GraphType type);
void SkipPrimitive(ByteReader& from, GraphPrimitive primitive);

}  // namespace Orvanta::MapRecords
