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
// Reads what the file says about a member in addition to the type, such as the name of a class. Returns the
// kind of a primitive, or of the primitives in an array. For other types, the result is unused.
GraphPrimitive ReadTypeInfo(ByteReader& from, GraphType type);
void SkipPrimitive(ByteReader& from, GraphPrimitive primitive);

}  // namespace Orvanta::MapRecords
