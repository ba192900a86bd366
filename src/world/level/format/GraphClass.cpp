#include "level/format/GraphClass.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

namespace Orvanta::MapRecords {

namespace {

// The classes and enumerations of map files, by their names in these files. The reader never creates objects
// of other classes.
class KnownClasses {
public:
    KnownClasses() {
        Add(ClassOf<UserLevelData>());
        Add(ClassOf<UserLevelMetaData>());
    }
    const RecordClass* Find(std::string_view name) const {
        const auto found = _byName.find(name);
        return found == _byName.end() ? nullptr : found->second;
    }

private:
    void Add(const RecordClass& added) {
        if (!_byName.emplace(added.Name, &added).second) return;
        for (const auto& member : added.Members)
            if (member.Type.Class) Add(*member.Type.Class);
    }
    std::unordered_map<std::string_view, const RecordClass*> _byName;
};

// Returns the class of a list's items, which is a part of the list's own class name.
std::string_view ItemClassOf(std::string_view listName) {
    listName.remove_prefix(ListClassPrefix.size());
    return listName.substr(0, listName.find(','));
}

// Finds the game's class with this name, and returns a FileClass for it that has no members yet.
FileClass CreateFileClass(std::string_view name) {
    static const KnownClasses knownClasses;
    const bool isList = name.starts_with(ListClassPrefix);
    const std::string_view className = isList ? ItemClassOf(name) : name;
    // All lists that the game knows contain records. So a list of numbers or texts belongs to a member that
    // the game doesn't know, and is skipped later.
    constexpr std::string_view prefixOfNumbersAndTexts = "System.";
    const bool isListWithoutRecords = isList && className.starts_with(prefixOfNumbersAndTexts);
    if (isListWithoutRecords) return {.GameClass = nullptr, .IsList = true};
    const RecordClass* recordClass = knownClasses.Find(className);
    if (!recordClass) ThrowMalformedMap("the class '{0}' is unknown", name);
    return {.GameClass = recordClass, .IsList = isList};
}

// Returns the kind of a member that is a number or bool. Returns nothing for all others, such as texts, which
// are objects in the file.
std::optional<GraphPrimitive> DeducePrimitive(const FileClass& fileClass, const FileMember& member) {
    if (fileClass.IsList) {
        if (member.RoleInList == FileMember::Items) return {};
        return GraphPrimitive::Int32;  // the size or the version of the list
    }
    // The file doesn't contain the type, so it must be that of the game's member.
    if (!member.GameMember) ThrowMalformedMap("a member of {0} is unknown", fileClass.GameClass->Name);
    switch (member.GameMember->Type.Form) {
        case MemberForm::Int:
            return GraphPrimitive::Int32;
        case MemberForm::Float:
            return GraphPrimitive::Float;
        case MemberForm::Bool:
            return GraphPrimitive::Bool;
        default:
            return {};
    }
}

// Sets the types of the members if the file doesn't contain them.
void DeduceMemberTypes(FileClass& fileClass) {
    for (FileMember& member : fileClass.Members) {
        const std::optional<GraphPrimitive> primitive = DeducePrimitive(fileClass, member);
        if (!primitive) continue;  // the type is Object already
        member.Type = GraphType::Primitive;
        member.Primitive = *primitive;
    }
}

size_t ReadMemberCount(ByteReader& from) {
    constexpr size_t minimumSize = 2;  // at least a byte for the name and one for the type
    const int32_t count = from.Read<int32_t>();
    if (count < 0 || size_t(count) > from.Remaining() / minimumSize)
        ThrowMalformedMap("a class has {0} members", count);
    return size_t(count);
}

void ReadMemberNames(ByteReader& from, FileClass& into) {
    const size_t count = ReadMemberCount(from);
    for (size_t i = 0; i < count; ++i) {
        const std::string name = from.ReadText();
        FileMember& member = into.Members.emplace_back();
        if (!into.IsList) member.GameMember = into.GameClass->Find(name);
        if (into.IsList && name == "_items") member.RoleInList = FileMember::Items;
        if (into.IsList && name == "_size") member.RoleInList = FileMember::Size;
    }
}

// The file contains the types of all members, followed by the further information on each type.
void ReadMemberTypes(ByteReader& from, FileClass& into) {
    for (FileMember& member : into.Members) member.Type = from.Read<GraphType>();
    for (FileMember& member : into.Members) member.Primitive = ReadTypeInfo(from, member.Type);
}

// Returns the members of the game's class that the file's class lacks.
std::vector<const RecordClass::Member*> FindMembersMissingInFile(const FileClass& fileClass) {
    std::vector<const RecordClass::Member*> missing;
    for (const auto& member : fileClass.GameClass->Members) {
        const bool isInFile =
            std::ranges::find(fileClass.Members, &member, &FileMember::GameMember) != fileClass.Members.end();
        if (!isInFile) missing.push_back(&member);
    }
    return missing;
}

}  // namespace

FileClass ReadClass(ByteReader& from, GraphRecord record) {
    const bool isUntyped = record == GraphRecord::UntypedClass || record == GraphRecord::UntypedSystemClass;
    const bool isSystemClass =
        record == GraphRecord::SystemClass || record == GraphRecord::UntypedSystemClass;
    FileClass fileClass = CreateFileClass(from.ReadText());
    ReadMemberNames(from, fileClass);
    if (isUntyped)
        DeduceMemberTypes(fileClass);
    else
        ReadMemberTypes(from, fileClass);
    if (!isSystemClass) from.Read<int32_t>();  // the id of the library that has the class
    if (!fileClass.IsList) fileClass.MissingInFile = FindMembersMissingInFile(fileClass);
    return fileClass;
}

GraphPrimitive ReadTypeInfo(ByteReader& from, GraphType type) {
    constexpr GraphPrimitive notPrimitive{};
    switch (type) {
        case GraphType::Primitive:
        case GraphType::PrimitiveArray:
            return from.Read<GraphPrimitive>();
        case GraphType::Class:
            from.ReadText();       // the name of the class
            from.Read<int32_t>();  // the id of its library
            return notPrimitive;
        case GraphType::SystemClass:
            from.ReadText();  // the name of the class
            return notPrimitive;
        case GraphType::Text:
        case GraphType::Object:
        case GraphType::ObjectArray:
        case GraphType::TextArray:
            return notPrimitive;
    }
    ThrowMalformedMap("a member has the unknown type {0}", int(type));
}

void SkipPrimitive(ByteReader& from, GraphPrimitive primitive) {
    switch (primitive) {
        case GraphPrimitive::Bool:
        case GraphPrimitive::Byte:
        case GraphPrimitive::SByte:
            return void(from.ReadBytes(1));
        case GraphPrimitive::Int16:
        case GraphPrimitive::UInt16:
            return void(from.ReadBytes(2));
        case GraphPrimitive::Int32:
        case GraphPrimitive::UInt32:
        case GraphPrimitive::Float:
            return void(from.ReadBytes(4));
        case GraphPrimitive::Double:
        case GraphPrimitive::Int64:
        case GraphPrimitive::UInt64:
        case GraphPrimitive::TimeSpan:
        case GraphPrimitive::DateTime:
            return void(from.ReadBytes(8));
        case GraphPrimitive::Decimal:
        case GraphPrimitive::Text:
            return void(from.ReadText());
        case GraphPrimitive::Char: {
            // The first byte of a UTF-8 character tells how many bytes follow.
            const uint8_t first = from.Read<uint8_t>();
            size_t furtherBytes = 0;
            for (const uint8_t minimum : {0xC0, 0xE0, 0xF0})
                if (first >= minimum) ++furtherBytes;
            return void(from.ReadBytes(furtherBytes));
        }
        default:
            ThrowMalformedMap("a primitive of the kind {0} is unknown", int(primitive));
    }
}

}  // namespace Orvanta::MapRecords
