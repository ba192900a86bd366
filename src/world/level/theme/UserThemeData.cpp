#include "level/theme/UserThemeData.h"

#include <algorithm>

#include "objects/templates/RecordFile.h"

namespace Orvanta {

UserThemeData UserThemeData::FromFile(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        UserThemeData theme;
        ReadValue(from, theme);
        return theme;
    });
}

const InteractionData* UserThemeData::Find(InteractionType type) const {
    const auto found = std::ranges::find(InteractionData, type, &Orvanta::InteractionData::Type);
    return found == InteractionData.end() ? nullptr : &*found;
}

const DecorationData* UserThemeData::FindDecoration(int32_t id) const {
    const auto found = std::ranges::find(DecorationData, id, &Orvanta::DecorationData::ID);
    return found == DecorationData.end() ? nullptr : &*found;
}

}  // namespace Orvanta
