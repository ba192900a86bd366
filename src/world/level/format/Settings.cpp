#include "level/format/Settings.h"

#include <algorithm>

#include "core/Text.h"
#include "foundations/Numbers.h"
#include "level/format/UserLevelData.h"

namespace Orvanta::MapRecords {

using Form = MemberType::Form;

namespace {

struct Unreadable {};

template <class Number>
Number Parse(std::string_view text) {
    const auto number = ParseNumber<Number>(text);
    if (!number) throw Unreadable();
    return *number;
}

// Parses one or more cells, such as "(3,0)(-1,2)".
std::vector<Grid> ParseCells(std::string_view text) {
    std::vector<Grid> cells;
    for (const std::string& cell : Split(text, "()", EmptyPieces::Drop)) {
        const std::vector<std::string> numbers = Split(cell, ",");
        if (numbers.size() != 2) throw Unreadable();
        cells.push_back({Parse<int32_t>(numbers[0]), Parse<int32_t>(numbers[1])});
    }
    if (cells.empty()) throw Unreadable();
    return cells;
}

int32_t ParseEnum(const RecordClass& is, std::string_view text) {
    const auto& names = *is.EnumNames;
    const auto found = std::ranges::find(names, text);
    return found == names.end() ? Parse<int32_t>(text) : int32_t(found - names.begin());
}

void Set(const MemberType& type, void* value, std::string_view text) {
    switch (type.Is) {
        case Form::Int:
            *static_cast<int32_t*>(value) = Parse<int32_t>(text);
            return;
        case Form::Float:
            *static_cast<float*>(value) = Parse<float>(text);
            return;
        case Form::Bool:
            if (text != "on" && text != "off") throw Unreadable();
            *static_cast<bool*>(value) = text == "on";
            return;
        case Form::Text:
            *static_cast<std::string*>(value) = text;
            return;
        case Form::Enum:
            *static_cast<int32_t*>(value) = ParseEnum(*type.Class, text);
            return;
        case Form::Record:
        case Form::List:
        case Form::Array: {
            const std::vector<Grid> cells = ParseCells(text);
            type.Clear(value);
            for (size_t i = 0; i < cells.size(); ++i) {
                void* cell = type.Make(value, i);
                if (!cell || type.Class != &ClassOf<Grid>()) throw Unreadable();
                *static_cast<Grid*>(cell) = cells[i];
            }
        }
    }
}

std::string Expected(const MemberType& type) {
    switch (type.Is) {
        case Form::Int:
            return "a whole number";
        case Form::Float:
            return "a number";
        case Form::Bool:
            return "on or off";
        case Form::Enum: {
            std::vector<std::string_view> names;
            for (const std::string_view name : *type.Class->EnumNames)
                if (!name.empty()) names.push_back(name);
            return "one of " + Join(names, ", ");
        }
        default:
            return "cells, as (3,0)(-1,2)";
    }
}

// True if the members of this nested record are settings of the object, as for the data of an NPC.
bool HasSettings(const MemberType& type) {
    return type.Is == Form::Record && type.Class != &ClassOf<Grid>();
}

std::pair<const MemberType*, void*> FindSetting(const RecordClass& is, void* record, std::string_view name) {
    for (const auto& member : is.Members) {
        void* value = static_cast<char*>(record) + member.Offset;
        if (HasSettings(member.Type)) {
            if (!member.Type.Class->Find(name)) continue;
            const void* made = member.Type.Item(value, 0);
            return FindSetting(
                *member.Type.Class, made ? const_cast<void*>(made) : member.Type.Make(value, 0), name);
        }
        if (member.Name == name && name != "Grid") return {&member.Type, value};
    }
    return {};
}

}  // namespace

const RecordClass::Member* ListOf(InteractionType kind) {
    static const auto lists = [] {
        std::array<const RecordClass::Member*, size_t(InteractionType::MAX) + 1> found{};
        const UserLevelData map;
        ForEachKind(map, [&](InteractionType each, const auto& saves) {
            const auto offset =
                size_t(reinterpret_cast<const char*>(&saves) - reinterpret_cast<const char*>(&map));
            const auto& members = ClassOf<UserLevelData>().Members;
            found[size_t(each)] = &*std::ranges::find(members, offset, &RecordClass::Member::Offset);
        });
        return found;
    }();
    return lists.at(size_t(kind));
}

std::vector<std::string_view> SettingsOf(const RecordClass& is) {
    std::vector<std::string_view> names;
    for (const auto& member : is.Members) {
        if (HasSettings(member.Type))
            std::ranges::copy(SettingsOf(*member.Type.Class), std::back_inserter(names));
        else if (member.Name != "Grid")
            names.push_back(member.Name);
    }
    return names;
}

void SetSetting(const RecordClass& is, void* record, std::string_view name, std::string_view value) {
    const auto [type, member] = FindSetting(is, record, name);
    if (!type)
        throw std::runtime_error(Format("there is no '{0}', only: {1}", name, Join(SettingsOf(is), ", ")));
    try {
        Set(*type, member, value);
    } catch (const Unreadable&) {
        throw std::runtime_error(Format("{0} can't be '{1}': give it {2}", name, value, Expected(*type)));
    }
    if (is.IsSound && !is.IsSound(record))
        throw std::runtime_error(Format("{0} can't be '{1}': that is an absurd size", name, value));
}

}  // namespace Orvanta::MapRecords
