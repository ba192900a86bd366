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

static void TakeOver(auto& own, const auto& base, bool hasOwn) {
    if (!hasOwn) own = base;
}

UserThemeData UserThemeData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        UserThemeData theme;
        ReadValue(from, theme);
        if (theme.Base) {
            TakeOver(theme.Hours, theme.Base->Hours, &HourOfDay::Name);
            TakeOver(theme.Hills, theme.Base->Hills, &HeightOfHills::Name);
            TakeOver(theme.InteractionData, theme.Base->InteractionData, &InteractionData::Type);
            TakeOver(theme.NpcData, theme.Base->NpcData, &InteractionData::Type);
            TakeOver(theme.DecorationData, theme.Base->DecorationData, &DecorationData::ID);
            const bool hasMark = !theme.WaygateKeyIndicatorReference.empty();
            TakeOver(theme.WaygateKeyIndicatorReference, theme.Base->WaygateKeyIndicatorReference, hasMark);
            const bool hasKey = bool(theme.WaygateKeyDropObjectReference);
            TakeOver(theme.WaygateKeyDropObjectReference, theme.Base->WaygateKeyDropObjectReference, hasKey);
        }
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
