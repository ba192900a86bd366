/*
 * Converts modes from names and into icon paths and texts.
 */
#include "data/modes/ModeType.h"

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

ModeType GetModeType(std::string_view name) {
    if (const auto mode = EnumFromName<ModeType>(name)) return *mode;
    DebugPrint::LogWarning("GetModeType", "Failed to parse mode type from '{0}'", name);
    return ModeType::All;
}

std::string GetModeIconPath(ModeType mode) {
    return "mode_" + Lower(std::string(EnumName(mode)));
}

// The icon path is also the key of the text, so changing the prefix or renaming a mode affects
// both the icon and the displayed name.
std::string Localized(ModeType mode) {
    return LocalizationManager::Get(GetModeIconPath(mode));
}

}  // namespace Orvanta
