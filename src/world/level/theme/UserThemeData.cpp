#include "level/theme/UserThemeData.h"

#include <algorithm>
#include <span>

#include "objects/templates/RecordFile.h"

namespace Orvanta {

void ReadValue(const TemplateValue& from, TemplateReference& into) {
    into.Name = from.Text();
    ReadValue(from, into.Loaded);
}

template <class Entry, class Key>
static void TakeOver(std::vector<Entry>& own, const std::vector<Entry>& base, Key Entry::*key) {
    const size_t count = own.size();
    for (const Entry& entry : base)
        if (std::ranges::none_of(
                std::span(own).first(count), [&](const Entry& has) { return has.*key == entry.*key; }))
            own.push_back(entry);
}

UserThemeData UserThemeData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        UserThemeData theme;
        ReadValue(from, theme);
        const Asset<UserThemeData> base = theme.Base;
        if (!base) return theme;
        theme = *base;
        ReadValue(from, theme);
        TakeOver(theme.Hours, base->Hours, &HourOfDay::Name);
        TakeOver(theme.Hills, base->Hills, &HeightOfHills::Name);
        TakeOver(theme.InteractionData, base->InteractionData, &InteractionData::Type);
        TakeOver(theme.NpcData, base->NpcData, &InteractionData::Type);
        TakeOver(theme.DecorationData, base->DecorationData, &DecorationData::ID);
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
