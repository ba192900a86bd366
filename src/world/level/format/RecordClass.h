#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/EnumNames.h"
#include "core/TypeName.h"

// Names the members of a record that map files keep, in the files' order. Stands in the class, after them. A
// record may also have an IsSound(): maps in which it says no are refused.
#define MAP_MEMBERS(...)                       \
    template <class Report>                    \
    void ReportMembers(Report& report) const { \
        REPORT_MAP_MEMBERS(__VA_ARGS__);       \
    }
#define REPORT_MAP_MEMBERS(...) report.Add(#__VA_ARGS__, __VA_ARGS__)

namespace Orvanta::MapRecords {

struct RecordClass;

// What a member is. Records lie in the record that has them, so a list of them is one block of memory; where
// a file has none, an optional one is empty and any other is all zero.
struct MemberType {
    enum class Form { Int, Float, Bool, Text, Enum, Record, List, Array };

    Form Is;
    const RecordClass* Class = nullptr;  // of the enumeration or record, or of the records in a list or array

    // For records, lists and arrays. A record counts as one item.
    size_t (*Count)(const void* value) = nullptr;
    const void* (*Item)(const void* value, size_t index) = nullptr;  // null if there is none
    void* (*Make)(void* value, size_t index) = nullptr;              // null if it has no room
    void (*Clear)(void* value) = nullptr;
};

// A class or enumeration as map files describe it. An enumeration is a class with one member.
struct RecordClass {
    struct Member {
        std::string_view Name;
        size_t Offset;
        MemberType Type;
    };

    std::string Name;  // "Orvanta.Engine.UserLevelEditor.WireSave"
    size_t Size = 0;   // in memory
    std::vector<Member> Members;
    const std::vector<std::string_view>* EnumNames = nullptr;  // of an enumeration, by value
    bool (*IsSound)(const void* record) = nullptr;

    const Member* Find(std::string_view name) const;
};

template <class T>
const RecordClass& ClassOf();

// Whether two records of a class say the same.
bool IsSame(const RecordClass& record, const void* a, const void* b);

// ---------------------------------------------------------------------------------------------------

// "ModeType" is "Orvanta.Engine.ModeType" there: renaming a record changes the format.
std::string NameInFiles(std::string_view type);

template <class T>
struct TypeOf {  // a record
    static MemberType Get() {
        return {
            .Is = MemberType::Form::Record,
            .Class = &ClassOf<T>(),
            .Count = [](const void*) -> size_t { return 1; },
            .Item = [](const void* value, size_t) { return value; },
            .Make = [](void* value, size_t) { return value; },
            .Clear = [](void* value) { *static_cast<T*>(value) = {}; },
        };
    }
};

template <class T>
requires std::is_enum_v<T>
struct TypeOf<T> {
    static MemberType Get() { return {MemberType::Form::Enum, &ClassOf<T>()}; }
};
template <>
struct TypeOf<int32_t> {
    static MemberType Get() { return {MemberType::Form::Int}; }
};
template <>
struct TypeOf<float> {
    static MemberType Get() { return {MemberType::Form::Float}; }
};
template <>
struct TypeOf<bool> {
    static MemberType Get() { return {MemberType::Form::Bool}; }
};
template <>
struct TypeOf<std::string> {
    static MemberType Get() { return {MemberType::Form::Text}; }
};

template <class T>
struct TypeOf<std::optional<T>> {
    using Optional = std::optional<T>;
    static MemberType Get() {
        return {
            .Is = MemberType::Form::Record,
            .Class = &ClassOf<T>(),
            .Count = [](const void*) -> size_t { return 1; },
            .Item = [](const void* value, size_t) -> const void* {
                const Optional& record = *static_cast<const Optional*>(value);
                return record ? &*record : nullptr;
            },
            .Make = [](void* value, size_t) -> void* { return &static_cast<Optional*>(value)->emplace(); },
            .Clear = [](void* value) { static_cast<Optional*>(value)->reset(); },
        };
    }
};

template <class T>
struct TypeOf<std::vector<T>> {
    using List = std::vector<T>;
    static MemberType Get() {
        return {
            .Is = MemberType::Form::List,
            .Class = &ClassOf<T>(),
            .Count = [](const void* value) { return static_cast<const List*>(value)->size(); },
            .Item = [](const void* value, size_t index) -> const void* {
                return &(*static_cast<const List*>(value))[index];
            },
            .Make = [](void* value, size_t) -> void* { return &static_cast<List*>(value)->emplace_back(); },
            .Clear = [](void* value) { static_cast<List*>(value)->clear(); },
        };
    }
};

template <class T, size_t Size>
struct TypeOf<std::array<std::optional<T>, Size>> {
    using Array = std::array<std::optional<T>, Size>;
    static MemberType Get() {
        return {
            .Is = MemberType::Form::Array,
            .Class = &ClassOf<T>(),
            .Count = [](const void*) { return Size; },
            .Item = [](const void* value, size_t index) -> const void* {
                const std::optional<T>& record = (*static_cast<const Array*>(value))[index];
                return record ? &*record : nullptr;
            },
            .Make = [](void* value, size_t index) -> void* {
                return index < Size ? &(*static_cast<Array*>(value))[index].emplace() : nullptr;
            },
            .Clear = [](void* value) { static_cast<Array*>(value)->fill({}); },
        };
    }
};

// Learns from one record where the members of all lie.
struct MemberReport {
    RecordClass& Into;
    const void* Record;

    template <class... Members>
    void Add(std::string_view names, const Members&... members) {
        (AddMember(NextName(names), &members, TypeOf<Members>::Get()), ...);
    }
    void AddMember(std::string_view name, const void* member, const MemberType& type);
};

template <class T>
const RecordClass& ClassOf() {
    static const RecordClass described = [] {
        RecordClass made{NameInFiles(TypeName<T>()), sizeof(T)};
        if constexpr (std::is_enum_v<T>) {
            static_assert(sizeof(T) == sizeof(int32_t));
            made.Members.push_back({"value__", 0, TypeOf<int32_t>::Get()});
            made.EnumNames = &EnumNames<T>();
        } else {
            const T record;
            MemberReport report{made, &record};
            record.ReportMembers(report);
            if constexpr (requires { record.IsSound(); })
                made.IsSound = [](const void* each) { return static_cast<const T*>(each)->IsSound(); };
        }
        return made;
    }();
    return described;
}

}  // namespace Orvanta::MapRecords
