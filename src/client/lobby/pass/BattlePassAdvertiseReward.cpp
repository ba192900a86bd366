#include "lobby/pass/BattlePassAdvertiseReward.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/RewardData.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassAdvertiseReward)

static const BattlePassData* ShowcaseOf(const std::string& season) {
    for (const BattlePassData& row : DataManager::GetBattlePassDataWithSeasonId(season))
        if (row.IsAdvertiseReward && !row.RewardIds.empty()) return &row;
    return nullptr;
}

void BattlePassAdvertiseReward::ShowAdvertiseReward() {
    const BattlePassData* row = ShowcaseOf(UserDataManager::Instance().UserData.BattlePass.SeasonId);
    const RewardData* reward = row ? DataManager::RewardData.Find(row->RewardIds.front()) : nullptr;
    const CharacterSkinData* skin = reward ? DataManager::GetSkin(reward->ContentId) : nullptr;
    Self().SetActive(skin);
    if (!skin) return;
    if (skin->ID != _shownSkin) _previewRotator->ApplyModel(skin->LobbyAssetPath);
    _shownSkin = skin->ID;
    _txtSkinName.Set(LocalizationManager::Get(skin->NameKey));
    _txtWhere.Set(Format(LocalizationManager::Get("pass_skin_where"), row->BattlePassType, row->Level));
}

}  // namespace Orvanta
