#include "level/theme/UserThemeData.h"

#include <algorithm>
#include <span>

#include "objects/templates/RecordFile.h"

namespace Orvanta {

void ReadValue(const TemplateValue& from, TemplateReference& into) {
    into.Name = from.Text();
    ReadValue(from, into.Loaded);
}

// Adds the entries of `base` to `entries`, except for those whose key `entries` already has.
template <class Entry, class Key>
static void AddMissing(std::vector<Entry>& entries, const std::vector<Entry>& base, Key Entry::*key) {
    const size_t ownCount = entries.size();
    for (const Entry& inherited : base) {
        const auto hasSameKey = [&](const Entry& own) { return own.*key == inherited.*key; };
        if (std::ranges::none_of(std::span(entries).first(ownCount), hasSameKey))
            entries.push_back(inherited);
    }
}

UserThemeData UserThemeData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        UserThemeData ownValues;
        ReadValue(from, ownValues);
        const Asset<UserThemeData> base = ownValues.Base;
        if (!base) return ownValues;
        // The file was read once to find its base. Now it is read again, into a copy of the base, so that its
        // values replace those of the base.
        UserThemeData theme = *base;
        ReadValue(from, theme);
        // A list in the file has replaced the whole list of the base theme. So the entries that only the base
        // theme has are added again.
        AddMissing(theme.Hours, base->Hours, &HourOfDay::Name);
        AddMissing(theme.Hills, base->Hills, &HillKind::Name);
        AddMissing(theme.InteractionData, base->InteractionData, &InteractionData::Type);
        AddMissing(theme.NpcData, base->NpcData, &InteractionData::Type);
        AddMissing(theme.DecorationData, base->DecorationData, &DecorationData::ID);
        return theme;
    });
}

const InteractionData* UserThemeData::Find(InteractionType type) const {
    const std::vector<Orvanta::InteractionData>& entries =
        type == InteractionType::Npc ? NpcData : InteractionData;
    const auto found = std::ranges::find(entries, type, &Orvanta::InteractionData::Type);
    return found == entries.end() || !found->PrefabReference ? nullptr : &*found;
}

const DecorationData* UserThemeData::FindDecoration(int32_t id) const {
    const auto found = std::ranges::find(DecorationData, id, &Orvanta::DecorationData::ID);
    return found == DecorationData.end() ? nullptr : &*found;
}

}  // namespace Orvanta
