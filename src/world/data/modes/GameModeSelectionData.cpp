/*
 * Looks up the texts of a mode's row through LocalizationManager at each call, so the row itself
 * keeps only their keys.
 */
#include "data/modes/GameModeSelectionData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string GameModeSelectionData::Title() const {
    return LocalizationManager::Get(title_key);
}
std::string GameModeSelectionData::PlayerCountDesc() const {
    return LocalizationManager::Get(player_count_key);
}
std::string GameModeSelectionData::VideoDesc() const {
    return LocalizationManager::Get(video_desc_key);
}

}  // namespace Orvanta
