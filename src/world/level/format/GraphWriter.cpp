#include <deque>
#include <map>

#include "level/format/GraphRecords.h"
#include "level/format/MapFormat.h"
#include "network/Bytes.h"

namespace Orvanta::MapRecords {

namespace {

using Form = MemberType::Form;

std::string ListOf(const RecordClass& items) {
    return std::string(ListClass).append(items.Name).append(", ").append(GameLibrary).append("]]");
}

class GraphWriter {
public:
    std::string Write(const RecordClass& root, const void* record) {
        Put(GraphRecord::Header);
        for (const int32_t word : {RootId, -1, 1, 0}) _out.Write(word);  // version 1.0
        Put(GraphRecord::Library);
        _out.Write(LibraryId);
        _out.WriteText(GameLibrary);

        // Writing an object adds those that it refers to at the end of the queue.
        _waiting.push_back({Shape::Record, RootId, &root, record, nullptr});
        for (; !_waiting.empty(); _waiting.pop_front()) Write(_waiting.front());

        Put(GraphRecord::End);
        const auto bytes = _out.Bytes();
        return {bytes.begin(), bytes.end()};
    }

private:
    enum class Shape { Record, List, Items };
    struct Waiting {
        Shape As;
        int32_t Id;
        const RecordClass* Class;  // of the record, or of the items
        const void* Value;
        const MemberType* Type;  // of the list or array; null for records
    };
    struct Member {
        std::string_view Name;
        const MemberType* Type;
    };

    static constexpr int32_t RootId = 1, LibraryId = 2;

    void Put(auto code) { _out.Write(code); }

    void Write(const Waiting& object) {
        switch (object.As) {
            case Shape::Record:
                return WriteRecord(object.Id, *object.Class, object.Value);
            case Shape::List:
                return WriteList(object);
            case Shape::Items:
                return WriteItems(object);
        }
    }

    void WriteRecord(int32_t id, const RecordClass& is, const void* record) {
        if (!WroteBefore(id, is, Shape::Record)) {
            Put(GraphRecord::Class);
            _out.Write(id);
            _out.WriteText(is.Name);
            _out.Write(int32_t(is.Members.size()));
            for (const auto& member : is.Members) _out.WriteText(member.Name);
            for (const auto& member : is.Members) Put(TypeOf(member.Type));
            for (const auto& member : is.Members) WriteTypeInfo(member.Type);
            _out.Write(LibraryId);
        }
        for (const auto& member : is.Members)
            WriteValue(member.Type, static_cast<const char*>(record) + member.Offset);
    }

    // Only the first object of a class contains the description of the class. Later ones refer to the first.
    // Returns false if the object is the first and still needs the description.
    bool WroteBefore(int32_t id, const RecordClass& is, Shape as) {
        const auto [first, isNew] = _described.try_emplace({&is, as}, id);
        if (isNew) return false;
        Put(GraphRecord::ClassWithId);
        _out.Write(id);
        _out.Write(first->second);
        return true;
    }

    static GraphType TypeOf(const MemberType& type) {
        switch (type.Is) {
            case Form::Int:
            case Form::Float:
            case Form::Bool:
                return GraphType::Primitive;
            case Form::Text:
                return GraphType::Text;
            case Form::List:
                return GraphType::SystemClass;
            default:
                return GraphType::Class;
        }
    }

    void WriteTypeInfo(const MemberType& type) {
        switch (type.Is) {
            case Form::Int:
                return Put(GraphPrimitive::Int32);
            case Form::Float:
                return Put(GraphPrimitive::Float);
            case Form::Bool:
                return Put(GraphPrimitive::Bool);
            case Form::Text:
                return;
            case Form::List:
                return _out.WriteText(ListOf(*type.Class));
            case Form::Array:
                return WriteArrayType(*type.Class);
            case Form::Enum:
            case Form::Record:
                _out.WriteText(type.Class->Name);
                _out.Write(LibraryId);
        }
    }
    void WriteArrayType(const RecordClass& items) {
        _out.WriteText(items.Name + "[]");
        _out.Write(LibraryId);
    }

    void WriteValue(const MemberType& type, const void* value) {
        switch (type.Is) {
            case Form::Int:
                return _out.Write(*static_cast<const int32_t*>(value));
            case Form::Float:
                return _out.Write(*static_cast<const float*>(value));
            case Form::Bool:
                return _out.Write(*static_cast<const bool*>(value));
            case Form::Text:
                return WriteText(*static_cast<const std::string*>(value));
            case Form::Enum:
                return WriteRecord(--_lastInline, *type.Class, value);
            case Form::Record:
                return Refer(Shape::Record, *type.Class, type.Item(value, 0), nullptr);
            case Form::List:
                return Refer(Shape::List, *type.Class, value, &type);
            case Form::Array:
                return Refer(Shape::Items, *type.Class, value, &type);
        }
    }

    void WriteText(const std::string& text) {
        if (text.empty()) return Put(GraphRecord::Null);
        Put(GraphRecord::Text);
        _out.Write(++_lastId);
        _out.WriteText(text);
    }

    void Refer(Shape as, const RecordClass& is, const void* value, const MemberType* type) {
        if (!value) return Put(GraphRecord::Null);
        Put(GraphRecord::Reference);
        _out.Write(++_lastId);
        _waiting.push_back({as, _lastId, &is, value, type});
    }

    void WriteList(const Waiting& list) {
        if (!WroteBefore(list.Id, *list.Class, Shape::List)) {
            Put(GraphRecord::SystemClass);
            _out.Write(list.Id);
            _out.WriteText(ListOf(*list.Class));
            _out.Write(int32_t(3));
            for (const char* member : {"_items", "_size", "_version"}) _out.WriteText(member);
            for (const GraphType type : {GraphType::Class, GraphType::Primitive, GraphType::Primitive})
                Put(type);
            WriteArrayType(*list.Class);
            Put(GraphPrimitive::Int32);
            Put(GraphPrimitive::Int32);
        }
        Refer(Shape::Items, *list.Class, list.Value, list.Type);
        _out.Write(int32_t(list.Type->Count(list.Value)));
        _out.Write(int32_t(0));
    }

    void WriteItems(const Waiting& list) {
        const size_t count = list.Type->Count(list.Value);
        Put(GraphRecord::Array);
        _out.Write(list.Id);
        _out.Write(uint8_t(0));  // the kind of array: indices begin at 0
        _out.Write(int32_t(1));  // dimensions
        _out.Write(int32_t(count));
        Put(GraphType::Class);
        _out.WriteText(list.Class->Name);
        _out.Write(LibraryId);

        size_t nulls = 0;
        for (size_t i = 0; i <= count; ++i) {
            const void* item = i < count ? list.Type->Item(list.Value, i) : nullptr;
            if (i < count && !item) {
                ++nulls;
                continue;
            }
            WriteNulls(std::exchange(nulls, 0));
            if (item) Refer(Shape::Record, *list.Class, item, nullptr);
        }
    }
    void WriteNulls(size_t count) {
        if (count == 0) return;
        if (count == 1) return Put(GraphRecord::Null);
        Put(count < 256 ? GraphRecord::FewNulls : GraphRecord::ManyNulls);
        count < 256 ? _out.Write(uint8_t(count)) : _out.Write(int32_t(count));
    }

    ByteWriter _out;
    std::deque<Waiting> _waiting;
    std::map<std::pair<const RecordClass*, Shape>, int32_t> _described;
    int32_t _lastId = LibraryId;
    int32_t _lastInline = 0;  // objects that no reference points to get negative ids
};

}  // namespace

std::string Write(const RecordClass& root, const void* record) {
    return GraphWriter().Write(root, record);
}

}  // namespace Orvanta::MapRecords
