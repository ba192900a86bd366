#include "level/theme/UserThemeData.h"

#include <algorithm>

#include "objects/templates/RecordFile.h"

namespace Orvanta {

void ReadValue(const TemplateValue& from, TemplateReference& into) {
    into.Name = from.Text();
    ReadValue(from, into.Loaded);
}

UserThemeData UserThemeData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        UserThemeData theme;
        ReadValue(from, theme);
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
