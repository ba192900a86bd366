#include "level/format/GraphClass.h"

#include <algorithm>
#include <unordered_map>

namespace Orvanta::MapRecords {

using Form = MemberType::Form;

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
    void Add(const RecordClass& is) {
        if (!_byName.emplace(is.Name, &is).second) return;
        for (const auto& member : is.Members)
            if (member.Type.Class) Add(*member.Type.Class);
    }
    std::unordered_map<std::string_view, const RecordClass*> _byName;
};

FileClass Resolve(std::string_view name) {
    static const KnownClasses known;
    std::string_view items = name;
    const bool isList = name.starts_with(ListClass);
    if (isList) {
        items.remove_prefix(ListClass.size());
        items = items.substr(0, items.find(','));
    }
    const RecordClass* is = known.Find(items);
    // No member that the game knows is a list of numbers or texts. Unknown members can be, and are skipped.
    if (isList && items.starts_with("System.")) return {nullptr, true};
    if (!is) Refuse("the class '{0}' is unknown", name);
    return {is, isList};
}

// Sets the type of a member according to the game's class, if the file describes the class without types.
void TakeOwnType(const FileClass& is, FileMember& member) {
    if (!is.IsList && !member.Known) Refuse("a member of {0} is unknown", is.Is->Name);
    const Form form = is.IsList ? Form::Int : member.Known->Type.Is;
    if (member.OfList == FileMember::Items) return;
    if (form != Form::Int && form != Form::Float && form != Form::Bool) return;
    member.Type = GraphType::Primitive;
    member.Primitive = form == Form::Int     ? GraphPrimitive::Int32
                       : form == Form::Float ? GraphPrimitive::Float
                                             : GraphPrimitive::Bool;
}

size_t ReadCount(ByteReader& from, size_t bytesEach) {
    const int32_t count = from.Read<int32_t>();
    if (count < 0 || size_t(count) > from.Remaining() / bytesEach) Refuse("a class has {0} members", count);
    return size_t(count);
}

}  // namespace

FileClass ReadClass(ByteReader& from, GraphRecord record) {
    const std::string name = from.ReadText();
    FileClass is = Resolve(name);
    const size_t count = ReadCount(from, 2);  // at least a byte for the name and one for the type
    std::vector<std::string> names;
    for (size_t i = 0; i < count; ++i) names.push_back(from.ReadText());
    for (const std::string& name : names) {
        FileMember& member = is.Members.emplace_back();
        if (!is.IsList) member.Known = is.Is->Find(name);
        if (is.IsList && name == "_items") member.OfList = FileMember::Items;
        if (is.IsList && name == "_size") member.OfList = FileMember::Size;
    }
    if (record == GraphRecord::Class || record == GraphRecord::SystemClass) {
        for (FileMember& member : is.Members) member.Type = from.Read<GraphType>();
        for (FileMember& member : is.Members) member.Primitive = ReadTypeInfo(from, member.Type);
    } else {
        for (FileMember& member : is.Members) TakeOwnType(is, member);
    }
    if (record == GraphRecord::Class || record == GraphRecord::UntypedClass)
        from.Read<int32_t>();  // the id of the library

    if (is.IsList) return is;
    for (const auto& known : is.Is->Members)
        if (std::ranges::find(is.Members, &known, &FileMember::Known) == is.Members.end())
            is.Missing.push_back(&known);
    return is;
}

GraphPrimitive ReadTypeInfo(ByteReader& from, GraphType type) {
    switch (type) {
        case GraphType::Primitive:
        case GraphType::PrimitiveArray:
            return from.Read<GraphPrimitive>();
        case GraphType::Class:
            from.ReadText();
            from.Read<int32_t>();
            return {};
        case GraphType::SystemClass:
            from.ReadText();
            return {};
        case GraphType::Text:
        case GraphType::Object:
        case GraphType::ObjectArray:
        case GraphType::TextArray:
            return {};
    }
    Refuse("a member has the unknown type {0}", int(type));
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
            const uint8_t first = from.Read<uint8_t>();  // the first byte of a UTF-8 character
            return void(from.ReadBytes(first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0));
        }
        default:
            Refuse("a primitive of the kind {0} is unknown", int(primitive));
    }
}

}  // namespace Orvanta::MapRecords
