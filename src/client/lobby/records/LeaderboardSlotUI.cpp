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

void LeaderboardSlotUI::SetSlot(const LeaderboardInfo& info) const {
    _textName.Set(Utils::RunnerTagToRichText(info.Name, TagColor));
    _textTime.Set(TimeUtils::TimeToStringScore(info.Time));
    const HeroData* hero = DataManager::GetHero(info.HeroId);
    const CharacterSkinData* skin = hero ? DataManager::GetSkin(hero->DefaultSkin) : nullptr;
    _imageCharacter.Set(skin ? AtlasManager::GetSprite(skin->PortraitPath) : "");
    Self().SetSetting("own", info.IsOwn);
}

void LeaderboardSlotUI::ShowRank(const commons::LeaderboardEntry& run, int place) const {
    _textNumber.Set(place > 0 ? Format("{0}", place) : "-");
    LeaderboardInfo info = LeaderboardInfo::Of(run);
    if (run.userid().empty()) info.Name = "-";
    info.IsOwn = run.userid() == UserDataManager::Instance().UserData.UserId;
    SetSlot(info);
}

void LeaderboardSlotUI::EmptySlot() const {
    _textName.Set("");
    _textTime.Set(TimeUtils::TimeToStringScore(0));
    _imageCharacter.Set("");
    Self().SetSetting("own", false);
}

}  // namespace Orvanta
