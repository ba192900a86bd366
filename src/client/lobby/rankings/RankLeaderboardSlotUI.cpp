/*
 * Fills one leaderboard row from its data and posts the row's user id when it is clicked.
 */
#include "lobby/rankings/RankLeaderboardSlotUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "events/EventBus.h"
#include "foundations/Numbers.h"
#include "foundations/Utils.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RankLeaderboardSlotUI)
REGISTER_COMPONENT(RankLeaderboardSlotListUI)

void RankLeaderboardSlotUI::OnCreated() {
    // Reads _userId at the time of the click, so the event names the player whom ApplyData has set
    // last.
    _btnSlot.Clicked().Add([this] { Post(RankLeaderboardEvent{_userId}); });
}

void RankLeaderboardSlotUI::ApplyData(const RankLeaderboardSlotData& data) {
    const commons::MmrLeaderboardEntry& entry = data.LeaderboardEntry;
    _userId = entry.userid();
    const bool hasPlace = data.Rank > 0;  // false for unranked players, and while the leaderboard loads
    _rank.Set(hasPlace ? Format("{0}", data.Rank) : "-");
    _nickName.Set(Utils::RunnerTagToRichText(entry.runnertag(), TagColor));
    // Depends on the entry's ranked flag, not on the rank. While the leaderboard loads, the own
    // row of a ranked player thus shows trophies next to a "-" for the rank.
    _mmr.Set(entry.ranked() ? Format("{0:N0}", UserData::MmrToTrophies(entry.mmr())) : "-");
    _mmrTierIcon->RefreshTierIcon(entry.mmr(), entry.ranked());
    // The backend sends these ids as text.
    const int skinId = GetIntValue(entry.selectedskinid()), heroId = GetIntValue(entry.selectedheroid());
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId);
    _portrait.Set(skin ? AtlasManager::GetSprite(skin->PortraitPath) : "");
    // Passes on the raw rank, so the setting can also be -1 for unranked players or 0 while
    // loading.
    Self().SetSetting("rank", double(data.Rank));
    Self().SetSetting("own", _userId == UserDataManager::Instance().UserData.UserId);
}

}  // namespace Orvanta
