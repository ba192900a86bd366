#include <algorithm>
#include <cmath>
#include <deque>
#include <unordered_map>

#include "level/format/GraphClass.h"

namespace Orvanta::MapRecords {

namespace {

using Form = MemberType::Form;

// Reads a map file, which can come from anybody and isn't trusted. The first pass reads the whole file and
// notes the position of each object, because references can point both forwards and backwards. The second
// pass fills the record, beginning at the root object. The game's classes limit how deeply records are
// nested, and a budget limits the work to a few times the size of the file.
class GraphReader {
public:
    explicit GraphReader(std::string_view bytes)
        : _all(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()),
          _left(_all),
          _budget(8 * bytes.size() + 65536) {}

    bool Read(const RecordClass& root, void* record) {
        const int32_t rootId = ReadHeader();
        while (!_ended) IndexObject();

        _indexing = false;
        const Object& found = Find(rootId);
        if (found.Is != Object::Record || found.Class->Is != &root) return false;
        Visit(found, [&] { FillRecord(*found.Class, record); });
        return true;
    }

private:
    struct Object {
        enum { Record, List, Items, Text } Is;
        const FileClass* Class = nullptr;  // of a record or list
        size_t At = 0;                     // the position of its members, items or text
        int32_t Length = 0;                // the number of items
    };

    // Calls `read` at the position of the object, and then continues at the current position.
    template <class Action>
    void Visit(const Object& object, Action read) {
        const ByteReader back = std::exchange(_left, ByteReader(_all.subspan(object.At)));
        const size_t begin = _left.Remaining();
        read();
        Spend(begin - _left.Remaining() + 1);
        _left = back;
    }

    void Spend(size_t bytes) {
        if (bytes > _budget) Refuse("the same records come up again and again");
        _budget -= bytes;
    }

    size_t Position() const { return _all.size() - _left.Remaining(); }

    int32_t ReadHeader() {
        if (_left.Read<GraphRecord>() != GraphRecord::Header) Refuse("this is no map file");
        const int32_t root = _left.Read<int32_t>();
        _left.Read<int32_t>();
        const int32_t version[] = {_left.Read<int32_t>(), _left.Read<int32_t>()};
        if (version[0] != 1 || version[1] != 0) Refuse("version {0}.{1} is unknown", version[0], version[1]);
        return root;
    }

    // --- the first pass

    void IndexObject() {
        const GraphRecord record = NextRecord();
        switch (record) {
            case GraphRecord::End:
                _ended = true;
                return;
            case GraphRecord::Text:
                return void(ReadText());
            case GraphRecord::ClassWithId:
            case GraphRecord::UntypedSystemClass:
            case GraphRecord::UntypedClass:
            case GraphRecord::SystemClass:
            case GraphRecord::Class:
                return ReadMembers(*DefineClass(record).Class, nullptr);
            case GraphRecord::Array:
            case GraphRecord::PrimitiveArray:
            case GraphRecord::ObjectArray:
            case GraphRecord::TextArray:
                return IndexArray(record);
            default:
                Refuse("a record of kind {0} stands where an object should", int(record));
        }
    }

    // Returns the kind of the next record, skipping declarations of libraries, which can precede any record.
    GraphRecord NextRecord() {
        for (;;) {
            const GraphRecord record = _left.Read<GraphRecord>();
            if (record != GraphRecord::Library) return record;
            _left.Read<int32_t>();
            const std::string name = _left.ReadText();
            if (name.substr(0, name.find(',')) != GameLibrary.substr(0, GameLibrary.find(',')))
                Refuse("the library '{0}' is unknown", name);
        }
    }

    const Object& Note(int32_t id, Object object) {
        object.At = Position();
        const auto [noted, isNew] = _objects.try_emplace(id, object);
        if (!isNew) Refuse("there are two objects {0}", id);
        return noted->second;
    }

    const Object& DefineClass(GraphRecord record) {
        const int32_t id = _left.Read<int32_t>();
        const FileClass* is;
        if (record == GraphRecord::ClassWithId) {
            const Object& first = Find(_left.Read<int32_t>());
            if (!first.Class) Refuse("object {0} has no class", id);
            is = first.Class;
        } else {
            is = &_classes.emplace_back(ReadClass(_left, record));
        }
        return Note(id, {is->IsList ? Object::List : Object::Record, is});
    }

    void IndexArray(GraphRecord record) {
        const int32_t id = _left.Read<int32_t>();
        GraphType type = GraphType::Object;
        if (record == GraphRecord::Array) {
            const uint8_t kind = _left.Read<uint8_t>();
            const bool countsFromElsewhere = kind == 3;
            if ((kind != 0 && !countsFromElsewhere) || _left.Read<int32_t>() != 1)
                Refuse("array {0} has more than one dimension", id);
            const int32_t length = _left.Read<int32_t>();
            if (countsFromElsewhere) _left.Read<int32_t>();
            type = _left.Read<GraphType>();
            const GraphPrimitive primitive = ReadTypeInfo(_left, type);
            if (type != GraphType::Primitive) return IndexItems(id, length);
            return SkipPrimitives(id, length, primitive);
        }
        const int32_t length = _left.Read<int32_t>();
        if (record != GraphRecord::PrimitiveArray) return IndexItems(id, length);
        SkipPrimitives(id, length, _left.Read<GraphPrimitive>());
    }
    void IndexItems(int32_t id, int32_t length) {
        if (length < 0) Refuse("array {0} has {1} items", id, length);
        Note(id, {Object::Items, nullptr, 0, length});
        ReadItems(length, nullptr, nullptr);
    }
    // Only members that the game doesn't know have such arrays.
    void SkipPrimitives(int32_t id, int32_t length, GraphPrimitive primitive) {
        Note(id, {Object::Items, nullptr, 0, 0});
        for (int32_t i = 0; i < length; ++i) SkipPrimitive(_left, primitive);
    }

    // --- Used by both passes. If `record` or `into` is null, the content is skipped.

    void ReadMembers(const FileClass& is, void* record) {
        for (const FileMember& member : is.Members) {
            const bool wanted = record && member.Known;
            const MemberType* type = wanted ? &member.Known->Type : nullptr;
            void* into = wanted ? static_cast<char*>(record) + member.Known->Offset : nullptr;
            if (member.Type == GraphType::Primitive)
                ReadPrimitive(member.Primitive, type, into);
            else
                ReadValue(type, into);
        }
    }

    void ReadPrimitive(GraphPrimitive primitive, const MemberType* type, void* into) {
        if (!into) return SkipPrimitive(_left, primitive);
        if (primitive == GraphPrimitive::Int32 && type->Is == Form::Int) {
            *static_cast<int32_t*>(into) = _left.Read<int32_t>();
        } else if (primitive == GraphPrimitive::Bool && type->Is == Form::Bool) {
            *static_cast<bool*>(into) = _left.Read<uint8_t>() != 0;
        } else if (primitive == GraphPrimitive::Float && type->Is == Form::Float) {
            const float number = _left.Read<float>();
            if (!std::isfinite(number)) Refuse("a number is infinite or none at all");
            *static_cast<float*>(into) = number;
        } else {
            Refuse("a member has another type than it should");
        }
    }

    void ReadValue(const MemberType* type, void* into) {
        const GraphRecord record = NextRecord();
        switch (record) {
            case GraphRecord::Null:
                if (into) Clear(*type, into);
                return;
            case GraphRecord::Reference: {
                const int32_t id = _left.Read<int32_t>();
                if (!into) return;
                const Object& object = Find(id);
                return Visit(object, [&] { Fill(object, *type, into); });
            }
            case GraphRecord::Text: {
                const Object& text = ReadText();
                if (into) Visit(text, [&] { Fill(text, *type, into); });
                return;
            }
            case GraphRecord::TypedPrimitive:
                return ReadPrimitive(_left.Read<GraphPrimitive>(), type, into);
            case GraphRecord::ClassWithId:
            case GraphRecord::UntypedSystemClass:
            case GraphRecord::UntypedClass:
            case GraphRecord::SystemClass:
            case GraphRecord::Class:
                return ReadInline(record, [&](const Object& object) {
                    into ? Fill(object, *type, into) : ReadMembers(*object.Class, nullptr);
                });
            default:
                Refuse("a record of kind {0} stands where a value should", int(record));
        }
    }

    // Reads an object that is written where it is used, instead of a reference to it. Calls `read` at the
    // position of its content.
    template <class Action>
    void ReadInline(GraphRecord record, Action read) {
        if (++_depth > 16) Refuse("records lie too deep in each other");
        const Object* object;
        if (_indexing) {
            object = &DefineClass(record);
        } else {
            object = &Find(_left.Read<int32_t>());
            _left = ByteReader(_all.subspan(object->At));
        }
        read(*object);
        --_depth;
    }

    const Object& ReadText() {
        const int32_t id = _left.Read<int32_t>();
        const Object& text = _indexing ? Note(id, {Object::Text}) : Find(id);
        _left.ReadText();
        return text;
    }

    void ReadItems(int32_t count, const MemberType* type, void* into) {
        for (int32_t i = 0; i < count; ++i) {
            const GraphRecord record = NextRecord();
            if (record == GraphRecord::Null) continue;
            if (record == GraphRecord::FewNulls || record == GraphRecord::ManyNulls) {
                const int32_t nulls =
                    record == GraphRecord::FewNulls ? _left.Read<uint8_t>() : _left.Read<int32_t>();
                if (nulls < 1 || (_indexing && nulls > count - i)) Refuse("an array has {0} nulls", nulls);
                if (nulls > count - i) return;  // the list uses only the first items of its array
                i += nulls - 1;
                continue;
            }
            ReadItem(record, type, into, size_t(i));
        }
    }
    void ReadItem(GraphRecord record, const MemberType* type, void* into, size_t index) {
        if (record == GraphRecord::Text) return void(ReadText());
        if (record == GraphRecord::TypedPrimitive) return SkipPrimitive(_left, _left.Read<GraphPrimitive>());
        if (record != GraphRecord::Reference)
            return ReadInline(record, [&](const Object& object) {
                into ? FillItem(object, *type, into, index) : ReadMembers(*object.Class, nullptr);
            });

        const int32_t id = _left.Read<int32_t>();
        if (!into) return;
        const Object& object = Find(id);
        Visit(object, [&] { FillItem(object, *type, into, index); });
    }

    // --- the second pass

    const Object& Find(int32_t id) const {
        const auto found = _objects.find(id);
        if (found == _objects.end()) Refuse("there is no object {0}", id);
        return found->second;
    }

    // Fills `into` with the content of an object, which begins at the current position.
    void Fill(const Object& object, const MemberType& type, void* into) {
        const bool isOfClass = object.Class && object.Class->Is == type.Class;
        if (type.Is == Form::Text && object.Is == Object::Text) {
            *static_cast<std::string*>(into) = _left.ReadText();
        } else if (type.Is == Form::Enum && object.Is == Object::Record && isOfClass) {
            FillRecord(*object.Class, into);
        } else if (type.Is == Form::Record && object.Is == Object::Record && isOfClass) {
            FillRecord(*object.Class, type.Make(into, 0));
        } else if (type.Is == Form::List && object.Is == Object::List && isOfClass) {
            type.Clear(into);
            FillList(*object.Class, type, into);
        } else if (type.Is == Form::Array && object.Is == Object::Items) {
            type.Clear(into);
            ReadItems(object.Length, &type, into);
        } else {
            Refuse("a member has another type than it should");
        }
    }

    void FillItem(const Object& object, const MemberType& type, void* into, size_t index) {
        if (object.Is != Object::Record || object.Class->Is != type.Class)
            Refuse("a list has an item that doesn't belong there");
        Spend(type.Class->Size);
        void* item = type.Make(into, index);
        item ? FillRecord(*object.Class, item) : ReadMembers(*object.Class, nullptr);
    }

    void FillRecord(const FileClass& is, void* record) {
        for (const auto* missing : is.Missing)
            Clear(missing->Type, static_cast<char*>(record) + missing->Offset);
        ReadMembers(is, record);
        if (is.Is->IsSound && !is.Is->IsSound(record))
            Refuse("a {0} has an absurd size or place", is.Is->Name);
    }

    void FillList(const FileClass& is, const MemberType& type, void* into) {
        static const MemberType number = TypeOf<int32_t>::Get();
        int32_t size = 0;
        const Object* items = nullptr;
        for (const FileMember& member : is.Members) {
            if (member.Type == GraphType::Primitive)
                ReadPrimitive(member.Primitive, &number, member.OfList == FileMember::Size ? &size : nullptr);
            else if (member.OfList == FileMember::Items)
                items = ReadReference();
            else
                ReadValue(nullptr, nullptr);
        }
        if (!items) return;
        if (items->Is != Object::Items) Refuse("a list has no array of items");
        Visit(*items, [&] { ReadItems(std::min(size, items->Length), &type, into); });
    }
    const Object* ReadReference() {
        const GraphRecord record = NextRecord();
        if (record == GraphRecord::Null) return nullptr;
        if (record != GraphRecord::Reference) Refuse("a list has no array of items");
        return &Find(_left.Read<int32_t>());
    }

    static void Clear(const MemberType& type, void* value) {
        switch (type.Is) {
            case Form::Int:
            case Form::Float:
            case Form::Enum:
                std::memset(value, 0, sizeof(int32_t));
                return;
            case Form::Bool:
                *static_cast<bool*>(value) = false;
                return;
            case Form::Text:
                static_cast<std::string*>(value)->clear();
                return;
            default:
                type.Clear(value);
        }
    }

    std::span<const uint8_t> _all;
    ByteReader _left;
    size_t _budget;
    bool _indexing = true;
    bool _ended = false;
    int _depth = 0;
    std::unordered_map<int32_t, Object> _objects;
    std::deque<FileClass> _classes;
};

}  // namespace

bool Read(std::string_view bytes, const RecordClass& root, void* record) {
    try {
        return GraphReader(bytes).Read(root, record);
    } catch (const MalformedPacket&) {
        throw MalformedMap("the map file is cut off or damaged");
    }
}

}  // namespace Orvanta::MapRecords
