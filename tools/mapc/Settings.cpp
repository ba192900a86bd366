/*
 * Splits an object's entry in a drawing into names and values, and writes these into a record
 * whose members are known only through descriptions at run time. Read cuts the text into words,
 * then Apply looks up each member by its name and lets Set parse the text according to the
 * member's form. Parsers throw Unreadable for text that they can't use, and Apply turns that into
 * a message that says what was expected.
 */
#include "Settings.h"

#include <algorithm>

#include "core/Text.h"
#include "foundations/Numbers.h"
#include "level/format/Grid.h"

namespace Orvanta {

using namespace MapRecords;
using Form = MemberType::Form;

namespace {

// Carries no message, because the parsers don't know the member's name. Apply catches it and adds
// the name.
struct Unreadable {};

template <class Number>
Number Parse(std::string_view text) {
    const auto number = ParseNumber<Number>(text);
    if (!number) throw Unreadable();
    return *number;
}

// "(3,0)" or a row of them.
std::vector<Grid> ParseCells(std::string_view text) {
    std::vector<Grid> cells;
    // "(3,0)(-1,2)" becomes "3,0" and "-1,2". The empty pieces around the brackets are dropped.
    for (const std::string& cell : Split(text, "()", EmptyPieces::Drop)) {
        const std::vector<std::string> numbers = Split(cell, ",");
        if (numbers.size() != 2) throw Unreadable();
        cells.push_back({Parse<int32_t>(numbers[0]), Parse<int32_t>(numbers[1])});
    }
    if (cells.empty()) throw Unreadable();
    return cells;
}

// A name stands for its position in the list, so the third name gives 2. Other text has to be a
// number.
int32_t ParseEnum(const RecordClass& is, std::string_view text) {
    const auto& names = *is.EnumNames;
    const auto found = std::ranges::find(names, text);
    return found == names.end() ? Parse<int32_t>(text) : int32_t(found - names.begin());
}

// The value must point to a member of exactly this type, because the casts aren't checked. Enums
// are stored as int32_t.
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
            // Parsed before the member is cleared, so unreadable cells leave the old ones in
            // place.
            const std::vector<Grid> cells = ParseCells(text);
            type.Clear(value);
            for (size_t i = 0; i < cells.size(); ++i) {
                void* cell = type.Make(value, i);
                // Only members made of Grid can be written as cells. A null from Make also rejects
                // the text.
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
        // Text members end up here too, but Set accepts any text for them, so this answer is only
        // shown for cells.
        default:
            return "cells, as (3,0)(-1,2)";
    }
}

// Members of an NPC's data count as the NPC's own.
const RecordClass::Member* FindMember(const RecordClass& is, void*& record, std::string_view name) {
    // A match here leaves the record pointer alone. A match in a nested record moves it there, so
    // the caller has to add the member's offset to the moved pointer.
    if (const auto* member = is.Find(name)) return member;
    for (const auto& part : is.Members) {
        if (part.Type.Is != Form::Record || !part.Type.Class->Find(name)) continue;
        void* inside = static_cast<char*>(record) + part.Offset;
        // An existing nested record is reused, so that several settings can fill the same one.
        const void* made = part.Type.Item(inside, 0);
        record = made ? const_cast<void*>(made) : part.Type.Make(inside, 0);
        return part.Type.Class->Find(name);
    }
    return nullptr;
}

// Leaves out Grid, because Apply refuses it as a setting.
std::vector<std::string_view> NamesOf(const RecordClass& is) {
    std::vector<std::string_view> names;
    for (const auto& member : is.Members)
        if (member.Name != "Grid") names.push_back(member.Name);
    return names;
}

}  // namespace

ObjectSettings ObjectSettings::Read(const Drawing& drawing, const Drawing::Entry& entry) {
    std::vector<std::string> words(1);
    bool quoted = false;
    for (const char c : entry.Text) {
        // Quotes only switch the mode and aren't kept: Text="a b" becomes the single word Text=a
        // b.
        if (c == '"')
            quoted = !quoted;
        else if (c == ' ' && !quoted)
            words.emplace_back();
        else
            words.back() += c;
    }
    if (quoted) drawing.Fail(entry.Line, "a quote is missing");

    ObjectSettings settings;
    for (const std::string& word : words) {
        // Only the first equals sign separates, so a value may contain others: A=b=c gives A the
        // value b=c.
        const size_t equals = word.find('=');
        // Several spaces in a row leave empty words.
        if (word.empty()) continue;
        if (equals != word.npos && word.starts_with("to="))
            settings.To = word.substr(3);
        else if (equals != word.npos)
            settings.Values.emplace_back(word.substr(0, equals), word.substr(equals + 1));
        else if (settings.Kind.empty())
            settings.Kind = word;
        else
            drawing.Fail(entry.Line, Format("'{0}' is no setting: write name=value", word));
    }
    return settings;
}

// Values are set in their order, so the last one wins if a name is repeated. After an error, the
// record keeps the values that were set before it.
void Apply(const ObjectSettings& settings, const RecordClass& is, void* record) {
    for (const auto& [name, text] : settings.Values) {
        void* of = record;
        const auto* member = name == "Grid" ? nullptr : FindMember(is, of, name);
        if (!member)
            throw std::runtime_error(
                Format("a {0} has no '{1}', only: {2}", settings.Kind, name, Join(NamesOf(is), ", ")));
        try {
            Set(member->Type, static_cast<char*>(of) + member->Offset, text);
        } catch (const Unreadable&) {
            throw std::runtime_error(
                Format("{0} can't be '{1}': give it {2}", name, text, Expected(member->Type)));
        }
    }
    // Checked after all values are set, so the order of the settings doesn't matter for it.
    if (is.IsSound && !is.IsSound(record))
        throw std::runtime_error(Format("this {0} has an absurd size", settings.Kind));
}

}  // namespace Orvanta
