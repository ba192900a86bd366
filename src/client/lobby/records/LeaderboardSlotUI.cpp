/*
 * Fills one leaderboard row, either from a prepared run or directly from a backend record, which
 * is first converted to a run so that both ways share SetSlot. The rank is written separately from
 * the rest.
 */
#include "lobby/records/LeaderboardSlotUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/localization/TimeUtils.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LeaderboardSlotUI)

void LeaderboardSlotUI::SetRank(size_t rank) const {
    _textNumber.Set(rank > 0 ? Format("{0}", rank) : "");
}

void LeaderboardSlotUI::SetSlot(const LeaderboardInfo& run) const {
    _textName.Set(Utils::RunnerTagToRichText(run.Name, TagColor));
    _textTime.Set(TimeUtils::TimeToStringScore(run.Time));
    const HeroData* hero = DataManager::GetHero(run.HeroId);
    // An unknown hero or a missing default skin leads to an empty picture.
    const CharacterSkinData* skin = hero ? DataManager::GetSkin(hero->DefaultSkin) : nullptr;
    _imageCharacter.Set(skin ? AtlasManager::GetSprite(skin->PortraitPath) : "");
    Self().SetSetting("own", run.IsOwn);
}

void LeaderboardSlotUI::ShowRank(const commons::LeaderboardEntry& record, int rank) const {
    _textNumber.Set(rank > 0 ? Format("{0}", rank) : "-");
    LeaderboardInfo run = LeaderboardInfo::Of(record);
    if (record.userid().empty()) run.Name = "-";
    // LeaderboardInfo::Of leaves IsOwn false, so it has to be set before SetSlot passes it to the
    // layout.
    run.IsOwn = record.userid() == UserDataManager::Instance().UserData.UserId;
    SetSlot(run);
}

// Leaves the rank as it is; SetRank changes it.
void LeaderboardSlotUI::EmptySlot() const {
    _textName.Set("");
    _textTime.Set(TimeUtils::TimeToStringScore(0));
    _imageCharacter.Set("");
    Self().SetSetting("own", false);
}

}  // namespace Orvanta
