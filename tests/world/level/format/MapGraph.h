/*
 * Builds the bytes of a map file in memory, in the layout of .NET's binary serialization. The
 * methods append to one buffer and most return the writer, so records are chained in file order
 * between one Begin and one End. Nothing checks ids, counts or order: the caller must add the
 * values that a class or an array announces.
 */
#pragma once

#include <string>
#include <vector>

#include "network/Bytes.h"

namespace Orvanta {

// Writes a map file record by record, so that tests can also write invalid files.
class MapGraph {
public:
    enum Type { OfInt, OfFloat, OfText, OfClass, OfList };
    // Class is a full name for OfClass, but a short one such as "WireSave" for OfList, because
    // ListOf adds the namespace.
    struct Member {
        std::string Name;
        Type Is;
        std::string Class = {};  // of the items if Is is OfList; can be "System.Int32" or "System.String"
    };

    // Registers the library under id 2, so other records must not use that id.
    void Begin() {
        Byte(0).Int(1).Int(-1).Int(1).Int(0);
        Byte(12).Int(Library).Name(LibraryName);
    }
    std::string End() {
        Byte(11);
        const auto bytes = _out.Bytes();
        return {bytes.begin(), bytes.end()};
    }

    // Names, kinds and details are three separate runs, so they can't share a loop. An OfInt and
    // an OfText member give the kinds 0 and 1, then the single detail 8, since texts have none.
    // The values come from later calls, in the same order.
    MapGraph& Class(int32_t id, std::string_view name, const std::vector<Member>& members) {
        Byte(5).Int(id).Name(name).Int(int32_t(members.size()));
        for (const Member& member : members) Name(member.Name);
        for (const Member& member : members)
            Byte(member.Is == OfText ? 1 : member.Is == OfList ? 3 : member.Is == OfClass ? 4 : 0);
        for (const Member& member : members) {
            if (member.Is == OfInt) Byte(8);
            if (member.Is == OfFloat) Byte(11);
            if (member.Is == OfClass) Name(member.Class).Int(Library);
            if (member.Is == OfList) Name(ListOf(member.Class));
        }
        return Int(Library);
    }
    MapGraph& SameClass(int32_t id, int32_t as) { return Byte(1).Int(id).Int(as); }

    // items is the id of the array with the entries, and size is the number in use, which may be
    // smaller than the array.
    MapGraph& List(int32_t id, const std::string& item, int32_t items, int32_t size) {
        Byte(4).Int(id).Name(ListOf(item)).Int(3).Name("_items").Name("_size").Name("_version");
        Byte(item == "System.String" ? 6 : item == "System.Int32" ? 7 : 4).Byte(0).Byte(0);
        if (item == "System.Int32") Byte(8);
        if (!item.starts_with("System.")) Name(Space + item + "[]").Int(Library);
        Byte(8).Byte(8);
        return Reference(items).Int(size).Int(77);
    }
    // Suits classes of this namespace; integers and texts go through Ints and Texts.
    MapGraph& Array(int32_t id, const std::string& item, int32_t length) {
        return Byte(7).Int(id).Byte(0).Int(1).Int(length).Byte(4).Name(Space + item).Int(Library);
    }

    MapGraph& Ints(int32_t id, int32_t length) { return Byte(15).Int(id).Int(length).Byte(8); }
    MapGraph& Texts(int32_t id, int32_t length) { return Byte(17).Int(id).Int(length); }

    MapGraph& Text(int32_t id, std::string_view text) { return Byte(6).Int(id).Name(text); }
    MapGraph& Reference(int32_t id) { return Byte(9).Int(id); }
    MapGraph& Null() { return Byte(10); }
    // Fills count entries with one record, so at most 255.
    MapGraph& Nulls(uint8_t count) { return Byte(13).Byte(count); }
    MapGraph& Int(int32_t value) { return _out.Write(value), *this; }
    MapGraph& Float(float value) { return _out.Write(value), *this; }

private:
    static constexpr int32_t Library = 2;
    static constexpr std::string_view LibraryName =
        "Assembly-CSharp, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    static inline const std::string Space = "Orvanta.Engine.UserLevelEditor.";

    static std::string ListOf(const std::string& item) {
        const std::string name = item.starts_with("System.") ? item + ", mscorlib, Version=4.0.0.0"
                                                             : Space + item + ", " + std::string(LibraryName);
        return "System.Collections.Generic.List`1[[" + name + "]]";
    }
    MapGraph& Byte(uint8_t value) { return _out.Write(value), *this; }
    MapGraph& Name(std::string_view text) { return _out.WriteText(text), *this; }

    ByteWriter _out;
};

}  // namespace Orvanta
