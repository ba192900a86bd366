#include "level/format/Settings.h"

#include <algorithm>

#include "core/Text.h"
#include "foundations/Numbers.h"
#include "level/format/UserLevelData.h"

namespace Orvanta::MapRecords {

namespace {

struct InvalidValue {};

template <class Number>
Number Parse(std::string_view text) {
    const auto number = ParseNumber<Number>(text);
    if (!number) throw InvalidValue();
    return *number;
}

// Parses one or more cells, such as "(3,0)(-1,2)".
std::vector<Grid> ParseCells(std::string_view text) {
    std::vector<Grid> cells;
    for (const std::string& cell : Split(text, "()", EmptyPieces::Drop)) {
        const std::vector<std::string> numbers = Split(cell, ",");
        if (numbers.size() != 2) throw InvalidValue();
        cells.push_back({Parse<int32_t>(numbers[0]), Parse<int32_t>(numbers[1])});
    }
    if (cells.empty()) throw InvalidValue();
    return cells;
}

int32_t ParseEnum(const RecordClass& enumeration, std::string_view text) {
    const auto& names = *enumeration.EnumNames;
    const auto found = std::ranges::find(names, text);
    return found == names.end() ? Parse<int32_t>(text) : int32_t(found - names.begin());
}

// Sets `value`, which must be a cell or a list or array of cells, to the cells in `text`.
void SetCells(const MemberType& type, void* value, std::string_view text) {
    const std::vector<Grid> cells = ParseCells(text);
    type.Clear(value);
    for (size_t i = 0; i < cells.size(); ++i) {
        void* cell = type.MakeItem(value, i);
        if (!cell || type.Class != &ClassOf<Grid>()) throw InvalidValue();
        *static_cast<Grid*>(cell) = cells[i];
    }
}

void SetFromText(const MemberType& type, void* value, std::string_view text) {
    switch (type.Form) {
        case MemberForm::Int:
            *static_cast<int32_t*>(value) = Parse<int32_t>(text);
            return;
        case MemberForm::Float:
            *static_cast<float*>(value) = Parse<float>(text);
            return;
        case MemberForm::Bool:
            if (text != "on" && text != "off") throw InvalidValue();
            *static_cast<bool*>(value) = text == "on";
            return;
        case MemberForm::Text:
            *static_cast<std::string*>(value) = text;
            return;
        case MemberForm::Enum:
            *static_cast<int32_t*>(value) = ParseEnum(*type.Class, text);
            return;
        case MemberForm::Record:
        case MemberForm::List:
        case MemberForm::Array:  // settings of these types consist of cells, such as the path of a platform
            SetCells(type, value, text);
    }
}

std::string ExpectedValue(const MemberType& type) {
    switch (type.Form) {
        case MemberForm::Int:
            return "a whole number";
        case MemberForm::Float:
            return "a number";
        case MemberForm::Bool:
            return "on or off";
        case MemberForm::Enum: {
            std::vector<std::string_view> names;
            for (const std::string_view name : *type.Class->EnumNames)
                if (!name.empty()) names.push_back(name);
            return "one of " + Join(names, ", ");
        }
        case MemberForm::Text:
            return "any text";
        default:  // records and lists, which contain cells
            return "cells, as (3,0)(-1,2)";
    }
}

// True for nested records whose members are settings of the object, such as the data of an NPC. A cell is a
// record too, but a single setting.
bool HasNestedSettings(const MemberType& type) {
    return type.Form == MemberForm::Record && type.Class != &ClassOf<Grid>();
}

// Returns the type and the value of a setting, or null pointers if there is no such setting. If the setting
// belongs to a nested record that doesn't exist yet, creates the record.
std::pair<const MemberType*, void*> FindSetting(
    const RecordClass& recordClass, void* record, std::string_view name) {
    for (const auto& member : recordClass.Members) {
        void* value = static_cast<char*>(record) + member.Offset;
        if (HasNestedSettings(member.Type)) {
            if (!member.Type.Class->Find(name)) continue;
            void* nested = const_cast<void*>(member.Type.Item(value, 0));
            if (!nested) nested = member.Type.MakeItem(value, 0);
            return FindSetting(*member.Type.Class, nested, name);
        }
        if (member.Name == name && name != "Grid") return {&member.Type, value};
    }
    return {};
}

}  // namespace

const RecordClass::Member* FindObjectList(InteractionType kind) {
    switch (kind) {
#define MAP_OBJECT(kind, number, saves, Save) \
    case InteractionType::kind:               \
        return ClassOf<UserLevelData>().Find(#saves);
#include "data/maps/MapObjects.inc"
        default:
            return nullptr;
    }
}

std::vector<std::string_view> SettingNames(const RecordClass& recordClass) {
    std::vector<std::string_view> names;
    for (const auto& member : recordClass.Members) {
        if (HasNestedSettings(member.Type))
            std::ranges::copy(SettingNames(*member.Type.Class), std::back_inserter(names));
        else if (member.Name != "Grid")
            names.push_back(member.Name);
    }
    return names;
}

void SetSetting(const RecordClass& recordClass, void* record, std::string_view name, std::string_view value) {
    const auto [type, target] = FindSetting(recordClass, record, name);
    if (!type)
        throw std::runtime_error(
            Format("there is no '{0}', only: {1}", name, Join(SettingNames(recordClass), ", ")));
    try {
        SetFromText(*type, target, value);
    } catch (const InvalidValue&) {
        throw std::runtime_error(
            Format("{0} can't be '{1}': give it {2}", name, value, ExpectedValue(*type)));
    }
    // IsValid checks the sizes in the record. It is null if there is nothing to check.
    const bool hasValidSize = !recordClass.IsValid || recordClass.IsValid(record);
    if (!hasValidSize)
        throw std::runtime_error(Format("{0} can't be '{1}': that is an invalid size", name, value));
}

}  // namespace Orvanta::MapRecords
