/*
 * Turns the bytes of a serialized object graph into a record of the game, using the types and
 * offsets in its RecordClass. Read first runs IndexObject up to the End record, which notes where
 * the content of each object begins. FillRecord then starts at the root, and ReadAt jumps to a
 * noted position and back when a needed value is only referred to. Both passes share ReadMembers,
 * ReadValue and ReadItems, where a null destination means that the content is just passed over.
 * _isFirstPass decides whether objects met on the way are added or looked up.
 */
#include <algorithm>
#include <cmath>
#include <deque>
#include <unordered_map>

#include "level/format/GraphClass.h"

namespace Orvanta::MapRecords {

namespace {

// Reads a map file in two passes. The first pass notes the position of each object, because references can
// point both forwards and backwards. The second pass fills the record, beginning at the root object.
//
// Map files can come from other players, so they aren't trusted. The game's classes limit how deeply records
// are nested, and a budget limits the work to a few times the size of the file.
class GraphReader {
public:
    explicit GraphReader(std::string_view bytes)
        : _file(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()),
          _reader(_file),
          _budget(WorkPerByte * bytes.size() + MinimumBudget) {}

    bool Read(const RecordClass& root, void* record) {
        const int32_t rootId = ReadHeader();
        while (!_isAtEnd) IndexObject();

        // From here on, ReadInlineObject and ReadText look objects up instead of adding them.
        // Without this, AddObject would reject each as a second object with the same id.
        _isFirstPass = false;
        const Object& found = Find(rootId);
        // Kind is checked first because arrays and texts have a null Class. It also keeps out a
        // list of `root` records, whose GameClass is the same. `record` is still untouched when
        // this returns false.
        if (found.Kind != Object::Record || found.Class->GameClass != &root) return false;
        ReadAt(found, [&] { FillRecord(*found.Class, record); });
        return true;
    }

private:
    // A file of 10,000 bytes gets a budget of 8 * 10,000 + 65,536 = 145,536. The fixed part leaves
    // room for small files, since FillItem also charges the size that records have in memory.
    static constexpr size_t WorkPerByte = 8, MinimumBudget = 65536;

    // An object of the file that the first pass has found.
    struct Object {
        enum { Record, List, Array, Text } Kind;  // the items of a list are in an array that it refers to
        const FileClass* Class = nullptr;         // of a record or list
        size_t Position = 0;                      // the position of its members, items or text
        int32_t Length = 0;                       // the number of items
    };

    // Calls `read` while _reader is at the content of the object, and then moves _reader back to where it
    // was.
    template <class Action>
    void ReadAt(const Object& object, Action read) {
        const ByteReader previousReader = _reader;
        _reader = ByteReader(_file.subspan(object.Position));
        const size_t remainingBefore = _reader.Remaining();
        read();
        // Counts only the bytes read directly for this object, since a nested ReadAt has put
        // _reader back and paid for its own. The added 1 gives even an empty object a price.
        ReduceBudget(remainingBefore - _reader.Remaining() + 1);
        _reader = previousReader;
    }

    void ReduceBudget(size_t bytes) {
        if (bytes > _budget) ThrowMalformedMap("the file refers to the same records too often");
        _budget -= bytes;
    }

    // Relies on _reader reaching to the end of the file: with 100 bytes in the file and 60
    // remaining, the position is 40.
    size_t CurrentPosition() const { return _file.size() - _reader.Remaining(); }

    int32_t ReadHeader() {
        if (_reader.Read<GraphRecord>() != GraphRecord::Header) ThrowMalformedMap("this is no map file");
        const int32_t rootId = _reader.Read<int32_t>();
        _reader.Read<int32_t>();  // the id of the header
        const int32_t majorVersion = _reader.Read<int32_t>(), minorVersion = _reader.Read<int32_t>();
        if (majorVersion != 1 || minorVersion != 0)
            ThrowMalformedMap("version {0}.{1} is unknown", majorVersion, minorVersion);
        return rootId;
    }

    // --- the first pass

    void IndexObject() {
        const GraphRecord record = NextRecord();
        switch (record) {
            case GraphRecord::End:
                _isAtEnd = true;
                return;
            case GraphRecord::Text:
                return void(ReadText());
            case GraphRecord::ClassWithId:
            case GraphRecord::UntypedSystemClass:
            case GraphRecord::UntypedClass:
            case GraphRecord::SystemClass:
            case GraphRecord::Class:
                return SkipMembers(*ReadObjectHeader(record).Class);
            case GraphRecord::Array:
            case GraphRecord::PrimitiveArray:
            case GraphRecord::ObjectArray:
            case GraphRecord::TextArray:
                return IndexArray(record);
            default:
                ThrowMalformedMap("a record of kind {0} stands where an object should", int(record));
        }
    }

    // Returns the kind of the next record. Skips the names of libraries, which can stand before any record.
    GraphRecord NextRecord() {
        for (;;) {
            const GraphRecord record = _reader.Read<GraphRecord>();
            if (record != GraphRecord::Library) return record;
            _reader.Read<int32_t>();  // the id of the library
            const std::string name = _reader.ReadText();
            // Cuts the name at its first comma, so that "Maps, Version=1" and "Maps, Version=2"
            // count as the same library.
            const auto withoutVersion = [](std::string_view library) {
                return library.substr(0, library.find(','));
            };
            if (withoutVersion(name) != withoutVersion(GameLibrary))
                ThrowMalformedMap("the library '{0}' is unknown", name);
        }
    }

    const Object& AddObject(int32_t id, Object object) {
        // Callers must have read everything that precedes the content, but nothing of the content
        // itself, because the second pass starts reading here.
        object.Position = CurrentPosition();
        // The second pass finds inline objects by their id alone, so an id must not occur twice.
        const auto [added, isNew] = _objects.try_emplace(id, object);
        if (!isNew) ThrowMalformedMap("there are two objects {0}", id);
        return added->second;
    }

    // Reads the beginning of an object: its id, and its class or a reference to an object of the same class.
    const Object& ReadObjectHeader(GraphRecord record) {
        const int32_t id = _reader.Read<int32_t>();
        const FileClass* fileClass;
        if (record == GraphRecord::ClassWithId) {
            // In the first pass, this finds only objects that stand earlier in the file, so a
            // class must be described before another object can refer to it. Arrays and texts have
            // no class to share.
            const Object& objectOfSameClass = Find(_reader.Read<int32_t>());
            if (!objectOfSameClass.Class) ThrowMalformedMap("object {0} has no class", id);
            fileClass = objectOfSameClass.Class;
        } else {
            fileClass = &_classes.emplace_back(ReadClass(_reader, record));
        }
        return AddObject(id, {.Kind = fileClass->IsList ? Object::List : Object::Record, .Class = fileClass});
    }

    void IndexArray(GraphRecord record) {
        const int32_t id = _reader.Read<int32_t>();
        if (record == GraphRecord::Array) return IndexTypedArray(id);
        const int32_t length = _reader.Read<int32_t>();
        if (record != GraphRecord::PrimitiveArray) return IndexItems(id, length);
        SkipPrimitives(id, length, _reader.Read<GraphPrimitive>());
    }
    void IndexTypedArray(int32_t id) {
        const GraphArray kind = _reader.Read<GraphArray>();
        const int32_t dimensions = _reader.Read<int32_t>();
        const bool hasFirstIndex = kind == GraphArray::SingleWithFirstIndex;
        if ((kind != GraphArray::Single && !hasFirstIndex) || dimensions != 1)
            ThrowMalformedMap("array {0} has more than one dimension", id);
        const int32_t length = _reader.Read<int32_t>();
        if (hasFirstIndex) _reader.Read<int32_t>();  // the first index, which has no meaning for a list
        const GraphType type = _reader.Read<GraphType>();
        const GraphPrimitive primitive = ReadTypeInfo(_reader, type);
        // Items of all other types begin with a record kind. An array of number arrays, for
        // example, holds references and is read as items too.
        if (type != GraphType::Primitive) return IndexItems(id, length);
        SkipPrimitives(id, length, primitive);
    }
    void IndexItems(int32_t id, int32_t length) {
        if (length < 0) ThrowMalformedMap("array {0} has {1} items", id, length);
        AddObject(id, {.Kind = Object::Array, .Length = length});
        SkipItems(length);
    }
    // Skips an array of numbers. Only members that the game doesn't know have such arrays.
    void SkipPrimitives(int32_t id, int32_t length, GraphPrimitive primitive) {
        AddObject(id, {.Kind = Object::Array});
        for (int32_t i = 0; i < length; ++i) SkipPrimitive(_reader, primitive);
    }

    // --- Used by both passes. If `record` or `into` is null, the content is skipped.

    void SkipMembers(const FileClass& fileClass) { ReadMembers(fileClass, nullptr); }
    void SkipValue() { ReadValue(nullptr, nullptr); }
    void SkipItems(int32_t count) { ReadItems(count, nullptr, nullptr); }

    void ReadMembers(const FileClass& fileClass, void* record) {
        // Nothing separates the members in the file, so each must be read in the file's order,
        // even if the game has no use for it.
        for (const FileMember& member : fileClass.Members) {
            const bool isUsed = record && member.GameMember;
            const MemberType* type = isUsed ? &member.GameMember->Type : nullptr;
            void* into = isUsed ? static_cast<char*>(record) + member.GameMember->Offset : nullptr;
            if (member.Type == GraphType::Primitive)
                ReadPrimitive(member.Primitive, type, into);
            else
                ReadValue(type, into);
        }
    }

    void ReadPrimitive(GraphPrimitive primitive, const MemberType* type, void* into) {
        if (!into) return SkipPrimitive(_reader, primitive);
        // The kind in the file must match the form of the game's member exactly. An Int32 isn't
        // converted for a Float member, for example.
        if (primitive == GraphPrimitive::Int32 && type->Form == MemberForm::Int) {
            *static_cast<int32_t*>(into) = _reader.Read<int32_t>();
        } else if (primitive == GraphPrimitive::Bool && type->Form == MemberForm::Bool) {
            *static_cast<bool*>(into) = _reader.Read<uint8_t>() != 0;
        } else if (primitive == GraphPrimitive::Float && type->Form == MemberForm::Float) {
            const float number = _reader.Read<float>();
            if (!std::isfinite(number)) ThrowMalformedMap("a number is infinite or NaN");
            *static_cast<float*>(into) = number;
        } else {
            ThrowMalformedMap("a member has another type than it should");
        }
    }

    void ReadValue(const MemberType* type, void* into) {
        const GraphRecord record = NextRecord();
        switch (record) {
            case GraphRecord::Null:
                if (into) Clear(*type, into);
                return;
            case GraphRecord::Reference: {
                const int32_t id = _reader.Read<int32_t>();
                // The id must be read in any case to get past it, but is looked up only if needed.
                // In the first pass, its object may stand further on and be unknown yet.
                if (!into) return;
                const Object& object = Find(id);
                return ReadAt(object, [&] { Fill(object, *type, into); });
            }
            case GraphRecord::Text: {
                // ReadText moves _reader past the text, so that reading can go on behind it.
                // ReadAt then returns to the text to copy it into the member.
                const Object& text = ReadText();
                if (into) ReadAt(text, [&] { Fill(text, *type, into); });
                return;
            }
            case GraphRecord::TypedPrimitive:
                return ReadPrimitive(_reader.Read<GraphPrimitive>(), type, into);
            case GraphRecord::ClassWithId:
            case GraphRecord::UntypedSystemClass:
            case GraphRecord::UntypedClass:
            case GraphRecord::SystemClass:
            case GraphRecord::Class:
                return ReadInlineObject(record, [&](const Object& object) {
                    if (into)
                        Fill(object, *type, into);
                    else
                        SkipMembers(*object.Class);
                });
            default:
                ThrowMalformedMap("a record of kind {0} stands where a value should", int(record));
        }
    }

    // Reads an object that is written where it is used, instead of a reference to it. Calls `read` while
    // _reader is at the content of this object.
    template <class Action>
    void ReadInlineObject(GraphRecord record, Action read) {
        constexpr int maxDepth = 16;
        // Limits the recursion through ReadMembers and ReadValue, which could otherwise go as deep
        // as the file demands. The sixteenth level is still accepted, the seventeenth is not.
        if (++_depth > maxDepth) ThrowMalformedMap("records are nested too deeply");
        const Object* object;
        if (_isFirstPass) {
            object = &ReadObjectHeader(record);
        } else {
            object = &Find(_reader.Read<int32_t>());
            // Jumps over the description of the class, which the first pass has already parsed, to
            // the members behind it.
            _reader = ByteReader(_file.subspan(object->Position));
        }
        read(*object);
        --_depth;
    }

    const Object& ReadText() {
        const int32_t id = _reader.Read<int32_t>();
        const Object& text = _isFirstPass ? AddObject(id, {.Kind = Object::Text}) : Find(id);
        _reader.ReadText();
        return text;
    }

    void ReadItems(int32_t count, const MemberType* type, void* into) {
        for (int32_t i = 0; i < count; ++i) {
            const GraphRecord record = NextRecord();
            if (record == GraphRecord::Null) continue;
            if (record == GraphRecord::FewNulls || record == GraphRecord::ManyNulls) {
                const int32_t nulls =
                    record == GraphRecord::FewNulls ? _reader.Read<uint8_t>() : _reader.Read<int32_t>();
                const int32_t remainingItems = count - i;
                // A run of 0 nulls would keep the loop from advancing, and a negative one would
                // move it back. A run that is too long is an error only in the first pass, where
                // `count` is the full length of the array.
                if (nulls < 1 || (_isFirstPass && nulls > remainingItems))
                    ThrowMalformedMap("an array has {0} nulls", nulls);
                // Example: a list of size 2 has an array with one reference and 3 nulls. In the
                // second pass, `count` is 2, so the run starts with 1 remaining item and ends the
                // reading.
                if (nulls > remainingItems) return;  // the list uses only the first items of its array
                // Example: for a run of 3 nulls at index 1, i becomes 3 and the loop moves it on
                // to 4, the index of the next item.
                i += nulls - 1;                      // the loop itself counts one of them
                continue;
            }
            ReadItem(record, type, into, size_t(i));
        }
    }
    void ReadItem(GraphRecord record, const MemberType* type, void* into, size_t index) {
        if (record == GraphRecord::Text) return void(ReadText());
        if (record == GraphRecord::TypedPrimitive)
            return SkipPrimitive(_reader, _reader.Read<GraphPrimitive>());
        if (record != GraphRecord::Reference)
            return ReadInlineObject(record, [&](const Object& object) {
                if (into)
                    FillItem(object, *type, into, index);
                else
                    SkipMembers(*object.Class);
            });

        const int32_t id = _reader.Read<int32_t>();
        if (!into) return;
        const Object& object = Find(id);
        ReadAt(object, [&] { FillItem(object, *type, into, index); });
    }

    // --- the second pass

    const Object& Find(int32_t id) const {
        const auto found = _objects.find(id);
        if (found == _objects.end()) ThrowMalformedMap("there is no object {0}", id);
        return found->second;
    }

    // Fills `into` with the content of the object. _reader must be at the beginning of this content.
    void Fill(const Object& object, const MemberType& type, void* into) {
        // For a list, both sides are the class of its items, so a list of other records is
        // rejected even if it is empty.
        const bool hasExpectedClass = object.Class && object.Class->GameClass == type.Class;
        if (type.Form == MemberForm::Text && object.Kind == Object::Text) {
            *static_cast<std::string*>(into) = _reader.ReadText();
        } else if (type.Form == MemberForm::Enum && object.Kind == Object::Record && hasExpectedClass) {
            FillRecord(*object.Class, into);
        } else if (type.Form == MemberForm::Record && object.Kind == Object::Record && hasExpectedClass) {
            FillRecord(*object.Class, type.MakeItem(into, 0));
        } else if (type.Form == MemberForm::List && object.Kind == Object::List && hasExpectedClass) {
            // Must come first, because FillList adds nothing if the file has no array of items for
            // the list.
            type.Clear(into);
            FillList(*object.Class, type, into);
        } else if (type.Form == MemberForm::Array && object.Kind == Object::Array) {
            type.Clear(into);
            ReadItems(object.Length, &type, into);
        } else {
            ThrowMalformedMap("a member has another type than it should");
        }
    }

    void FillItem(const Object& object, const MemberType& type, void* into, size_t index) {
        if (object.Kind != Object::Record || object.Class->GameClass != type.Class)
            ThrowMalformedMap("a list has an item that doesn't belong there");
        // Charged before the item is made, since a short reference can create a much larger
        // record. A file that lists one record again and again thus runs out of budget early.
        ReduceBudget(type.Class->Size);
        void* item = type.MakeItem(into, index);
        // Without a place for the item, its members must still be passed over, because the next
        // item directly follows an inline one.
        if (item)
            FillRecord(*object.Class, item);
        else
            SkipMembers(*object.Class);
    }

    void FillRecord(const FileClass& fileClass, void* record) {
        // Numbers, bools and texts that the file lacks become zero, false or empty, instead of
        // keeping what `record` held before.
        for (const auto* missing : fileClass.MissingInFile)
            Clear(missing->Type, static_cast<char*>(record) + missing->Offset);
        ReadMembers(fileClass, record);
        const RecordClass& gameClass = *fileClass.GameClass;
        // Comes after ReadMembers so that the check sees the finished record. Classes without a
        // check have a null IsValid.
        if (gameClass.IsValid && !gameClass.IsValid(record))
            ThrowMalformedMap("a {0} has an invalid size or position", gameClass.Name);
    }

    void FillList(const FileClass& fileClass, const MemberType& type, void* into) {
        static const MemberType number = TypeOf<int32_t>::Get();
        int32_t size = 0;
        // Only noted in the loop and read after it, because the size decides how many items are
        // read and may come later among the members.
        const Object* items = nullptr;
        for (const FileMember& member : fileClass.Members) {
            const bool isPrimitive = member.Type == GraphType::Primitive;
            if (isPrimitive && member.RoleInList == FileMember::Size)
                ReadPrimitive(member.Primitive, &number, &size);
            else if (isPrimitive)
                SkipPrimitive(_reader, member.Primitive);
            else if (member.RoleInList == FileMember::Items)
                items = ReadReferenceToItems();
            else
                SkipValue();
        }
        if (!items) return;
        if (items->Kind != Object::Array) ThrowMalformedMap("a list has no array of items");
        // The array can be longer than the list: with a size of 3 and an array of 4, only 3 items
        // are read. A size beyond the array is cut to its length, and a negative size reads
        // nothing.
        ReadAt(*items, [&] { ReadItems(std::min(size, items->Length), &type, into); });
    }
    const Object* ReadReferenceToItems() {
        const GraphRecord record = NextRecord();
        if (record == GraphRecord::Null) return nullptr;
        if (record != GraphRecord::Reference) ThrowMalformedMap("a list has no array of items");
        return &Find(_reader.Read<int32_t>());
    }

    static void Clear(const MemberType& type, void* value) {
        switch (type.Form) {
            case MemberForm::Int:
            case MemberForm::Float:
            case MemberForm::Enum:
                // Relies on all three forms taking up 4 bytes, and on a float being 0 if all its
                // bits are. An enumeration of another size would break this.
                std::memset(value, 0, sizeof(int32_t));
                return;
            case MemberForm::Bool:
                *static_cast<bool*>(value) = false;
                return;
            case MemberForm::Text:
                static_cast<std::string*>(value)->clear();
                return;
            default:
                type.Clear(value);
        }
    }

    // A view that doesn't own the bytes, so they must outlive the reader. It stands before _reader
    // because that is initialized from it.
    std::span<const uint8_t> _file;
    ByteReader _reader;
    size_t _budget;  // the number of bytes that the second pass may still read or create
    bool _isFirstPass = true;
    bool _isAtEnd = false;
    int _depth = 0;  // how deeply the current object is nested in objects that contain it directly
    // Its elements keep their addresses when others are added. The reference that ReadInlineObject
    // holds while nested objects are added depends on this.
    std::unordered_map<int32_t, Object> _objects;
    // Objects point to these classes. A deque leaves its elements in place when it grows at the
    // end, whereas a vector would move them and leave the pointers dangling.
    std::deque<FileClass> _classes;
};

}  // namespace

// The record is filled in place, so after an exception it can hold a mixture of old and new
// members. Callers should use it only if this returns true.
bool Read(std::string_view bytes, const RecordClass& root, void* record) {
    try {
        return GraphReader(bytes).Read(root, record);
    } catch (const MalformedPacket&) {
        throw MalformedMap("the map file is cut off or damaged");
    }
}

}  // namespace Orvanta::MapRecords
