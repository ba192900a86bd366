#pragma once

#include <string>
#include <vector>

#include "network/Bytes.h"

namespace Orvanta {

// Writes a map file record by record, so that tests can also write invalid files. This class has its own copy
// of the format's numbers, so that tests notice a wrong number in the game's code.
class MapFileWriter {
public:
    enum Type { OfInt, OfFloat, OfText, OfClass, OfList };
    struct Member {
        std::string Name;
        Type Is;
        std::string Class = {};  // of the items if Is is OfList; can be "System.Int32" or "System.String"
    };

    void Begin() {
        Code(Record::Header).Int(1).Int(-1).Int(1).Int(0);
        Code(Record::Library).Int(Library).Name(LibraryName);
    }
    std::string End() {
        Code(Record::End);
        const auto bytes = _out.Bytes();
        return {bytes.begin(), bytes.end()};
    }

    // Writes the description of a class and begins an object of it. The values of the members must follow.
    MapFileWriter& Class(int32_t id, std::string_view name, const std::vector<Member>& members) {
        Code(Record::Class).Int(id).Name(name).Int(int32_t(members.size()));
        for (const Member& member : members) Name(member.Name);
        for (const Member& member : members) Code(MemberTypeOf(member));
        for (const Member& member : members) {
            if (member.Is == OfInt) Code(Primitive::Int32);
            if (member.Is == OfFloat) Code(Primitive::Float);
            if (member.Is == OfClass) Name(member.Class).Int(Library);
            if (member.Is == OfList) Name(ListOf(member.Class));
        }
        return Int(Library);
    }
    // Begins another object of the class that the object `described` has.
    MapFileWriter& SameClass(int32_t id, int32_t described) {
        return Code(Record::ClassWithId).Int(id).Int(described);
    }

    // Writes a list of `size` items, which are in the array with the id `items`.
    MapFileWriter& List(int32_t id, const std::string& item, int32_t items, int32_t size) {
        constexpr int32_t version = 77;  // readers ignore it
        Code(Record::SystemClass).Int(id).Name(ListOf(item));
        Int(3).Name("_items").Name("_size").Name("_version");
        Code(ArrayTypeOf(item)).Code(MemberType::Primitive).Code(MemberType::Primitive);
        if (item == "System.Int32") Code(Primitive::Int32);
        if (!item.starts_with("System.")) Name(Space + item + "[]").Int(Library);
        Code(Primitive::Int32).Code(Primitive::Int32);
        return Reference(items).Int(size).Int(version);
    }
    MapFileWriter& Array(int32_t id, const std::string& item, int32_t length) {
        constexpr uint8_t singleArray = 0;
        constexpr int32_t dimensions = 1;
        Code(Record::Array).Int(id).Code(singleArray).Int(dimensions).Int(length);
        return Code(MemberType::Class).Name(Space + item).Int(Library);
    }

    MapFileWriter& Ints(int32_t id, int32_t length) {
        return Code(Record::PrimitiveArray).Int(id).Int(length).Code(Primitive::Int32);
    }
    MapFileWriter& Texts(int32_t id, int32_t length) { return Code(Record::TextArray).Int(id).Int(length); }

    MapFileWriter& Text(int32_t id, std::string_view text) { return Code(Record::Text).Int(id).Name(text); }
    MapFileWriter& Reference(int32_t id) { return Code(Record::Reference).Int(id); }
    MapFileWriter& Null() { return Code(Record::Null); }
    MapFileWriter& Nulls(uint8_t count) { return Code(Record::FewNulls).Code(count); }
    MapFileWriter& Int(int32_t value) {
        _out.Write(value);
        return *this;
    }
    MapFileWriter& Float(float value) {
        _out.Write(value);
        return *this;
    }

private:
    enum class Record : uint8_t {
        Header = 0,
        ClassWithId = 1,
        SystemClass = 4,
        Class = 5,
        Text = 6,
        Array = 7,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        FewNulls = 13,
        PrimitiveArray = 15,
        TextArray = 17,
    };
    enum class MemberType : uint8_t {
        Primitive = 0,
        Text = 1,
        SystemClass = 3,
        Class = 4,
        TextArray = 6,
        PrimitiveArray = 7,
    };
    enum class Primitive : uint8_t { Int32 = 8, Float = 11 };

    static constexpr int32_t Library = 2;  // id of the game's library in the file
    static constexpr std::string_view LibraryName =
        "Assembly-CSharp, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    static inline const std::string Space = "Orvanta.Engine.UserLevelEditor.";

    static MemberType MemberTypeOf(const Member& member) {
        switch (member.Is) {
            case OfText:
                return MemberType::Text;
            case OfClass:
                return MemberType::Class;
            case OfList:
                return MemberType::SystemClass;
            default:
                return MemberType::Primitive;
        }
    }
    static MemberType ArrayTypeOf(const std::string& item) {
        if (item == "System.String") return MemberType::TextArray;
        return item == "System.Int32" ? MemberType::PrimitiveArray : MemberType::Class;
    }
    static std::string ListOf(const std::string& item) {
        const std::string name = item.starts_with("System.") ? item + ", mscorlib, Version=4.0.0.0"
                                                             : Space + item + ", " + std::string(LibraryName);
        return "System.Collections.Generic.List`1[[" + name + "]]";
    }

    // Writes a number that takes one byte.
    template <class Number>
    MapFileWriter& Code(Number value) {
        _out.Write(uint8_t(value));
        return *this;
    }
    MapFileWriter& Name(std::string_view text) {
        _out.WriteText(text);
        return *this;
    }

    ByteWriter _out;
};

}  // namespace Orvanta
