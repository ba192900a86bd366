/*
 * Turns a record in memory into the bytes of a map file, guided by the RecordClass descriptions of
 * its members. Nested records, lists and arrays aren't written inside their owner: the owner gets
 * a reference with a new id, and the object waits in a queue until the objects before it are
 * complete. Enumerations and texts are written in place. The ids and the list of classes already
 * described build up during the work, so each file needs a fresh writer.
 */
#include <deque>
#include <limits>
#include <map>

#include "level/format/GraphRecords.h"
#include "level/format/MapFormat.h"
#include "network/Bytes.h"

namespace Orvanta::MapRecords {

namespace {

// `items` is the class of the list's items. The library is named inside the brackets, next to that
// class, because the list's own class belongs to the standard library.
std::string ListClassOf(const RecordClass& items) {
    return std::string(ListClassPrefix).append(items.Name).append(", ").append(GameLibrary).append("]]");
}

class GraphWriter {
public:
    std::string Write(const RecordClass& root, const void* record) {
        Put(GraphRecord::Header);
        constexpr int32_t headerId = -1, majorVersion = 1, minorVersion = 0;
        for (const int32_t word : {RootId, headerId, majorVersion, minorVersion}) _out.Write(word);
        Put(GraphRecord::Library);
        _out.Write(LibraryId);
        _out.WriteText(GameLibrary);

        // WriteObject adds further objects to the queue: those to which the written object refers.
        _queue.push_back({ObjectKind::Record, RootId, &root, record});
        // WriteObject holds a reference to the front object while it appends others. A deque keeps
        // such references valid on push_back, which a vector wouldn't. The object may only be
        // removed once it is written.
        while (!_queue.empty()) {
            WriteObject(_queue.front());
            _queue.pop_front();
        }

        Put(GraphRecord::End);
        const auto bytes = _out.Bytes();
        return {bytes.begin(), bytes.end()};
    }

private:
    enum class ObjectKind { Record, List, Array };
    // `Value` points into the record that was passed to Write, or to a member's container, so that
    // record must stay alive and unchanged until the queue is empty.
    struct QueuedObject {
        ObjectKind Kind;
        int32_t Id;
        const RecordClass* Class;  // of the record, or of the items
        const void* Value;
        const MemberType* Type = nullptr;  // of the list or array; null for records
    };

    static constexpr int32_t RootId = 1, LibraryId = 2;

    void Put(auto code) { _out.Write(code); }

    void WriteObject(const QueuedObject& object) {
        switch (object.Kind) {
            case ObjectKind::Record:
                return WriteRecord(object.Id, *object.Class, object.Value);
            case ObjectKind::List:
                return WriteList(object);
            case ObjectKind::Array:
                return WriteItems(object);
        }
    }

    // Also writes enumerations: their class has a single Int member at offset 0, so the loop over
    // the members writes the number.
    void WriteRecord(int32_t id, const RecordClass& recordClass, const void* record) {
        if (!WriteKnownClass(id, recordClass, ObjectKind::Record)) {
            Put(GraphRecord::Class);
            _out.Write(id);
            _out.WriteText(recordClass.Name);
            _out.Write(int32_t(recordClass.Members.size()));
            // The format groups the description by kind: all names, then all type codes, then the
            // details of those types that have any. Merging these loops would mix the groups.
            for (const auto& member : recordClass.Members) _out.WriteText(member.Name);
            for (const auto& member : recordClass.Members) Put(GraphTypeOf(member.Type));
            for (const auto& member : recordClass.Members) WriteTypeInfo(member.Type);
            _out.Write(LibraryId);
        }
        for (const auto& member : recordClass.Members)
            WriteValue(member.Type, static_cast<const char*>(record) + member.Offset);
    }

    // The first object of a class is written with a description of the class, and later objects only refer to
    // the first. Returns false if this is the first object, so that the caller must write the description.
    bool WriteKnownClass(int32_t id, const RecordClass& recordClass, ObjectKind kind) {
        // A new class is registered here at once, so the caller has to write its description under
        // this same id. Example: if the first Grid has id 5, a later one with id 9 is written as
        // ClassWithId, 9, 5, followed directly by its values.
        const auto [first, isNew] = _firstIds.try_emplace({&recordClass, kind}, id);
        if (isNew) return false;
        Put(GraphRecord::ClassWithId);
        _out.Write(id);
        _out.Write(first->second);
        return true;
    }

    static GraphType GraphTypeOf(const MemberType& type) {
        switch (type.Form) {
            case MemberForm::Int:
            case MemberForm::Float:
            case MemberForm::Bool:
                return GraphType::Primitive;
            case MemberForm::Text:
                return GraphType::Text;
            case MemberForm::List:
                return GraphType::SystemClass;
            // Enumerations, records and arrays of records all belong to the game's library, unlike
            // lists.
            default:
                return GraphType::Class;
        }
    }

    void WriteTypeInfo(const MemberType& type) {
        switch (type.Form) {
            case MemberForm::Int:
                return Put(GraphPrimitive::Int32);
            case MemberForm::Float:
                return Put(GraphPrimitive::Float);
            case MemberForm::Bool:
                return Put(GraphPrimitive::Bool);
            // The type code for text says everything, so no details follow.
            case MemberForm::Text:
                return;
            case MemberForm::List:
                return _out.WriteText(ListClassOf(*type.Class));
            case MemberForm::Array:
                return WriteArrayClass(*type.Class);
            case MemberForm::Enum:
            case MemberForm::Record:
                _out.WriteText(type.Class->Name);
                _out.Write(LibraryId);
        }
    }
    void WriteArrayClass(const RecordClass& items) {
        _out.WriteText(items.Name + "[]");
        _out.Write(LibraryId);
    }

    // `value` is the address of the member itself. What is written must agree with the type that
    // GraphTypeOf and WriteTypeInfo gave for the same form.
    void WriteValue(const MemberType& type, const void* value) {
        switch (type.Form) {
            case MemberForm::Int:
                return _out.Write(*static_cast<const int32_t*>(value));
            case MemberForm::Float:
                return _out.Write(*static_cast<const float*>(value));
            case MemberForm::Bool:
                return _out.Write(*static_cast<const bool*>(value));
            case MemberForm::Text:
                return WriteText(*static_cast<const std::string*>(value));
            case MemberForm::Enum:
                // The object follows right here instead of in the queue. The first enumeration
                // value gets the id -1, the next one -2, and later values of the same class refer
                // to the negative id of the first.
                return WriteRecord(--_lastInlineId, *type.Class, value);
            case MemberForm::Record:
                // Item returns null for an empty optional, which then becomes a Null record. A
                // plain nested record always yields its own address.
                return WriteReference(ObjectKind::Record, *type.Class, type.Item(value, 0));
            case MemberForm::List:
                // Lists and arrays pass the address of their container, which is never null. So an
                // empty list is still written as an object, with the size 0.
                return WriteReference(ObjectKind::List, *type.Class, value, &type);
            case MemberForm::Array:
                return WriteReference(ObjectKind::Array, *type.Class, value, &type);
        }
    }

    void WriteText(const std::string& text) {
        if (text.empty()) return Put(GraphRecord::Null);
        Put(GraphRecord::Text);
        // Texts draw from the same counter as queued objects, which keeps the ids unique, although
        // no reference uses them.
        _out.Write(++_lastId);
        _out.WriteText(text);
    }

    // Writes a reference to an object, and adds the object to the queue. Only lists and arrays need `type`.
    void WriteReference(ObjectKind kind, const RecordClass& recordClass, const void* value,
        const MemberType* type = nullptr) {
        if (!value) return Put(GraphRecord::Null);
        Put(GraphRecord::Reference);
        _out.Write(++_lastId);
        // The queued object must carry the id just written, as it is the only link between the
        // two.
        _queue.push_back({kind, _lastId, &recordClass, value, type});
    }

    void WriteList(const QueuedObject& list) {
        if (!WriteKnownClass(list.Id, *list.Class, ObjectKind::List)) {
            Put(GraphRecord::SystemClass);
            _out.Write(list.Id);
            _out.WriteText(ListClassOf(*list.Class));
            constexpr const char* members[] = {"_items", "_size", "_version"};
            _out.Write(int32_t(std::size(members)));
            for (const char* member : members) _out.WriteText(member);
            for (const GraphType type : {GraphType::Class, GraphType::Primitive, GraphType::Primitive})
                Put(type);
            WriteArrayClass(*list.Class);
            Put(GraphPrimitive::Int32);
            Put(GraphPrimitive::Int32);
        }
        // The values follow in the order of `members`. The same container is queued a second time,
        // now as an array, which will hold the items themselves.
        WriteReference(ObjectKind::Array, *list.Class, list.Value, list.Type);
        _out.Write(int32_t(list.Type->Count(list.Value)));
        _out.Write(int32_t(0));  // the version
    }

    // An array record names the class of its items each time, so WriteKnownClass isn't involved.
    void WriteItems(const QueuedObject& list) {
        const size_t count = list.Type->Count(list.Value);
        Put(GraphRecord::Array);
        _out.Write(list.Id);
        Put(GraphArray::Single);
        _out.Write(int32_t(1));  // dimensions
        _out.Write(int32_t(count));
        Put(GraphType::Class);
        _out.WriteText(list.Class->Name);
        _out.Write(LibraryId);

        size_t nulls = 0;  // empty items since the last one that was written
        for (size_t i = 0; i < count; ++i) {
            const void* item = list.Type->Item(list.Value, i);
            if (!item) {
                ++nulls;
                continue;
            }
            WriteNulls(nulls);
            nulls = 0;
            WriteReference(ObjectKind::Record, *list.Class, item);
        }
        // Empty items at the end have no later item that would trigger writing them. Without this
        // call, the array would have fewer entries than `count`.
        WriteNulls(nulls);
    }
    // One record covers a whole run: 1 gives Null, 2 to 255 give FewNulls with a single byte, and
    // from 256 on ManyNulls has a 32-bit count.
    void WriteNulls(size_t count) {
        if (count == 0) return;
        if (count == 1) return Put(GraphRecord::Null);
        if (count <= std::numeric_limits<uint8_t>::max()) {
            Put(GraphRecord::FewNulls);
            _out.Write(uint8_t(count));
        } else {
            Put(GraphRecord::ManyNulls);
            _out.Write(int32_t(count));
        }
    }

    ByteWriter _out;
    std::deque<QueuedObject> _queue;
    // The key also needs the kind, because a list has the RecordClass of its items.
    std::map<std::pair<const RecordClass*, ObjectKind>, int32_t> _firstIds;
    // Starts at the library's id, so the first object after the root gets 3.
    int32_t _lastId = LibraryId;
    int32_t _lastInlineId = 0;  // objects that no reference points to get negative ids
};

}  // namespace

std::string Write(const RecordClass& root, const void* record) {
    return GraphWriter().Write(root, record);
}

}  // namespace Orvanta::MapRecords
