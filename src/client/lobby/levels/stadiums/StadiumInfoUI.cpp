/*
 * Fills one stadium page from the data tables and the player's account. ShowStadiumInfo looks up
 * the stadium, then sets its title, banner, item slots and level bar. Items are matched through
 * levels: an item is listed here if the account level that unlocks it has this stadium as its
 * target. The bar gets the account's reward track, cut down to the levels of this stadium.
 */
#include "lobby/levels/stadiums/StadiumInfoUI.h"

#include <set>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(StadiumInfoUI)

namespace {

// Returns the ids of the items that are unlocked by the account levels of this stadium.
std::vector<int> ItemIdsOf(const std::string& stadiumId) {
    std::set<int> accountLevels;
    for (const auto& [levelNumber, level] : DataManager::AccountLevelData)
        if (level.TargetStadiumId == stadiumId) accountLevels.insert(levelNumber);
    std::vector<int> itemIds;
    for (const auto& [itemId, item] : DataManager::Items)
        if (accountLevels.contains(item.UnlockAccountLevel)) itemIds.push_back(itemId);
    return itemIds;
}

// Returns the account's levels in this stadium, with the player's progress.
RewardTrack LevelsOf(const std::string& stadiumId) {
    // OfAccount builds a new track, so levels can be erased from it freely. Their order is kept,
    // and UserExp and ProgressToNextLevel still describe the whole account.
    RewardTrack levels = RewardTrack::OfAccount(UserDataManager::Instance().UserData);
    std::erase_if(levels.RewardSlotDataList,
        [&](const LevelRewardSlotData& level) { return level.TargetStadiumId != stadiumId; });
    return levels;
}

// Returns the experience that the previous level requires. The player's progress towards `level` begins
// there.
float ExpOfPreviousLevel(const LevelRewardSlotData& level) {
    // The level is looked up by number because the track leaves out levels without a reward. If
    // the stadium's first level is 5, the bar starts at the experience for level 4, even if that
    // level belongs to another stadium.
    const AccountLevelData* previous = DataManager::AccountLevelData.Find(level.TargetLevel - 1);
    return previous ? float(previous->RequiredExp) : 0;
}

}  // namespace

void StadiumInfoUI::ShowStadiumInfo(const std::string& stadiumId) const {
    const StadiumData& stadium = DataManager::StadiumData[stadiumId];
    SetStadiumTitle(stadium);
    Self().SetSetting("stadium", stadium.Order);
    _imgBanner.Set(AtlasManager::GetSprite(stadium.BannerPath));
    SetIncludedPowerUpSlots(ItemIdsOf(stadiumId));
    const RewardTrack levels = LevelsOf(stadiumId);
    // front() needs at least one level, so a stadium without reward levels leaves the bar
    // untouched.
    if (!levels.RewardSlotDataList.empty())
        _levelBar->SetBar(levels, ExpOfPreviousLevel(levels.RewardSlotDataList.front()));
}

void StadiumInfoUI::SetStadiumTitle(const StadiumData& stadium) const {
    const std::string number = Format("{0:00}", stadium.Order);
    _txtStadiumHeader.Set(Format(LocalizationManager::Get(LocalizationKey::UI_STADIUM_HEADER), number));
    _txtStadiumName.Set(stadium.Name());
}

void StadiumInfoUI::SetIncludedPowerUpSlots(const std::vector<int>& itemIds) const {
    for (size_t i = 0; i < _powerUpSlotUIs.size(); ++i) {
        const bool isSlotUsed = i < itemIds.size();
        // With 6 slots and 4 items, the last two slots get NoContent. Items beyond the last slot
        // aren't shown.
        _powerUpSlotUIs[i]->SetContent(isSlotUsed ? itemIds[i] : StadiumPowerUpSlotUI::NoContent);
    }
    _noItems.SetActive(itemIds.empty());
}

}  // namespace Orvanta
