/*
 * Finds the advertised skin through a chain of lookups, from the season's step to its first reward
 * and then to the skin. If a link is missing, the whole view is hidden.
 */
#include "lobby/pass/BattlePassAdvertiseReward.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/RewardData.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassAdvertiseReward)

// Returns the step with the season's advertised reward. Null if there is none.
static const BattlePassData* AdvertisedStep(const std::string& seasonId) {
    // Steps without rewards are skipped because SkinOf calls front(), which is undefined on an
    // empty list.
    for (const BattlePassData& step : DataManager::GetBattlePassDataWithSeasonId(seasonId))
        if (step.IsAdvertiseReward && !step.RewardIds.empty()) return &step;
    return nullptr;
}

static const CharacterSkinData* SkinOf(const BattlePassData& step) {
    const RewardData* reward = DataManager::RewardData.Find(step.RewardIds.front());
    return reward ? DataManager::GetSkin(reward->ContentId) : nullptr;
}

void BattlePassAdvertiseReward::ShowAdvertiseReward() {
    const BattlePassData* step = AdvertisedStep(UserDataManager::Instance().UserData.BattlePass.SeasonId);
    const CharacterSkinData* skin = step ? SkinOf(*step) : nullptr;
    Self().SetActive(skin);
    if (!skin) return;
    // Repeated calls with the same skin leave the model alone and only set the texts again. The ID
    // is remembered even while the view is hidden.
    if (skin->ID != _shownSkinId) _previewRotator->ApplyModel(skin->LobbyAssetPath);
    _shownSkinId = skin->ID;
    _txtSkinName.Set(LocalizationManager::Get(skin->NameKey));
    _txtWhere.Set(Format(LocalizationManager::Get("pass_skin_where"), step->BattlePassType, step->Level));
}

}  // namespace Orvanta
