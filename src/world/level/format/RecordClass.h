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

// Lists the members of a record that map files contain, in the order of the files. Write this macro in the
// class after the members. A record can also have a function IsValid(). Maps with a record for which IsValid
// returns false are rejected.
#define MAP_MEMBERS(...)                             \
    template <class Collector>                       \
    void ReportMembers(Collector& collector) const { \
        REPORT_MAP_MEMBERS(__VA_ARGS__);             \
    }
#define REPORT_MAP_MEMBERS(...) collector.Add(#__VA_ARGS__, __VA_ARGS__)

namespace Orvanta::MapRecords {

struct RecordClass;

enum class MemberForm { Int, Float, Bool, Text, Enum, Record, List, Array };

// The type of a record's member.
struct MemberType {
    MemberForm Form;
    // The class of the enumeration or record, or of the records in a list or array.
    const RecordClass* Class = nullptr;

    // Functions that access the items of lists and arrays. A nested record is accessed as a list with one
    // item. For all other types, the functions are null.
    size_t (*Count)(const void* value) = nullptr;
    const void* (*Item)(const void* value, size_t index) = nullptr;  // null if the item is empty
    // Creates an item and returns it. Returns null if the array is too small.
    void* (*MakeItem)(void* value, size_t index) = nullptr;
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
    const std::vector<std::string_view>* EnumNames = nullptr;  // by value; null for classes
    bool (*IsValid)(const void* record) = nullptr;

    const Member* Find(std::string_view name) const;
};

template <class T>
const RecordClass& ClassOf();

// True if all members of two records of this class are equal.
bool IsSame(const RecordClass& recordClass, const void* a, const void* b);

// ---------------------------------------------------------------------------------------------------

// Returns the name of a class in map files, such as "Orvanta.Engine.ModeType" for "ModeType". So renaming a
// record or enumeration changes the file format.
std::string NameInFiles(std::string_view type);

template <class T>
struct TypeOf {  // a record
    static MemberType Get() {
        return {
            .Form = MemberForm::Record,
            .Class = &ClassOf<T>(),
            .Count = [](const void*) -> size_t { return 1; },
            .Item = [](const void* value, size_t) { return value; },
            .MakeItem = [](void* value, size_t) { return value; },
            .Clear = [](void* value) { *static_cast<T*>(value) = {}; },
        };
    }
};

template <class T>
requires std::is_enum_v<T>
struct TypeOf<T> {
    static MemberType Get() { return {MemberForm::Enum, &ClassOf<T>()}; }
};
template <>
struct TypeOf<int32_t> {
    static MemberType Get() { return {MemberForm::Int}; }
};
template <>
struct TypeOf<float> {
    static MemberType Get() { return {MemberForm::Float}; }
};
template <>
struct TypeOf<bool> {
    static MemberType Get() { return {MemberForm::Bool}; }
};
template <>
struct TypeOf<std::string> {
    static MemberType Get() { return {MemberForm::Text}; }
};

// A nested record that becomes empty if a file has null instead of it. Other nested records then get their
// default values.
template <class T>
struct TypeOf<std::optional<T>> {
    using Optional = std::optional<T>;
    static MemberType Get() {
        return {
            .Form = MemberForm::Record,
            .Class = &ClassOf<T>(),
            .Count = [](const void*) -> size_t { return 1; },
            .Item = [](const void* value, size_t) -> const void* {
                const Optional& record = *static_cast<const Optional*>(value);
                return record ? &*record : nullptr;
            },
            .MakeItem = [](void* value, size_t) -> void* {
                return &static_cast<Optional*>(value)->emplace();
            },
            .Clear = [](void* value) { static_cast<Optional*>(value)->reset(); },
        };
    }
};

template <class T>
struct TypeOf<std::vector<T>> {
    using List = std::vector<T>;
    static MemberType Get() {
        return {
            .Form = MemberForm::List,
            .Class = &ClassOf<T>(),
            .Count = [](const void* value) { return static_cast<const List*>(value)->size(); },
            .Item = [](const void* value, size_t index) -> const void* {
                return &(*static_cast<const List*>(value))[index];
            },
            .MakeItem = [](void* value, size_t) -> void* {
                return &static_cast<List*>(value)->emplace_back();
            },
            .Clear = [](void* value) { static_cast<List*>(value)->clear(); },
        };
    }
};

template <class T, size_t Size>
struct TypeOf<std::array<std::optional<T>, Size>> {
    using Array = std::array<std::optional<T>, Size>;
    static MemberType Get() {
        return {
            .Form = MemberForm::Array,
            .Class = &ClassOf<T>(),
            .Count = [](const void*) { return Size; },
            .Item = [](const void* value, size_t index) -> const void* {
                const std::optional<T>& record = (*static_cast<const Array*>(value))[index];
                return record ? &*record : nullptr;
            },
            .MakeItem = [](void* value, size_t index) -> void* {
                return index < Size ? &(*static_cast<Array*>(value))[index].emplace() : nullptr;
            },
            .Clear = [](void* value) { static_cast<Array*>(value)->fill({}); },
        };
    }
};

// Adds the names, offsets and types of a record's members to its RecordClass.
struct MemberCollector {
    RecordClass& Into;
    const void* Record;

    template <class... Members>
    void Add(std::string_view names, const Members&... members) {
        (AddMember(NextName(names), &members, TypeOf<Members>::Get()), ...);
    }
    void AddMember(std::string_view name, const void* member, const MemberType& type);
};

// Adds the members of T to its RecordClass. T::ReportMembers passes the members of a sample record to the
// collector, which gets their offsets from their addresses.
template <class T>
void CollectMembers(RecordClass& into) {
    const T sample;
    MemberCollector collector{.Into = into, .Record = &sample};
    sample.ReportMembers(collector);
}

template <class T>
const RecordClass& ClassOf() {
    static const RecordClass recordClass = [] {
        RecordClass result{NameInFiles(TypeName<T>()), sizeof(T)};
        if constexpr (std::is_enum_v<T>) {
            static_assert(sizeof(T) == sizeof(int32_t));
            // In map files, an enumeration is a class whose only member, `value__`, contains the number.
            result.Members.push_back({.Name = "value__", .Offset = 0, .Type = TypeOf<int32_t>::Get()});
            result.EnumNames = &EnumNames<T>();
        } else {
            CollectMembers<T>(result);
            if constexpr (requires(const T& record) { record.IsValid(); })
                result.IsValid = [](const void* value) { return static_cast<const T*>(value)->IsValid(); };
        }
        return result;
    }();
    return recordClass;
}

}  // namespace Orvanta::MapRecords
