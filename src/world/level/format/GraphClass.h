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
    // The member with this name in the game's class. Null if there is none; the file's member is then
    // skipped. Also null in the class of a list, whose members have a RoleInList instead.
    const RecordClass::Member* GameMember = nullptr;
    GraphType Type = GraphType::Object;
    GraphPrimitive Primitive = {};
    enum { None, Items, Size } RoleInList = None;
};
// A class as the file describes it.
struct FileClass {
    // The game's class with the same name. For a list, this is the class of its items, or null if they are
    // numbers or texts.
    const RecordClass* GameClass;
    bool IsList;
    std::vector<FileMember> Members;
    std::vector<const RecordClass::Member*> MissingInFile;  // members of GameClass
};

// Reads the description of a class, beginning with the class's name.
FileClass ReadClass(ByteReader& from, GraphRecord record);
// Reads the further information that files contain for some types, such as the name of a class. For a
// primitive or an array of primitives, this is their kind, which is returned. For other types, the returned
// value has no meaning.
GraphPrimitive ReadTypeInfo(ByteReader& from, GraphType type);
void SkipPrimitive(ByteReader& from, GraphPrimitive primitive);

}  // namespace Orvanta::MapRecords
