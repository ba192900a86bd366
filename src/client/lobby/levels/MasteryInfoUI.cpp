/*
 * Computes the mastery display from the account data whenever ShowMasteryInfo is called. This
 * class doesn't listen for changes of the account, so the caller has to call it again after one.
 * The chosen runner is kept for the button that opens the rewards.
 */
#include "lobby/levels/MasteryInfoUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/skills/SkillData.h"
#include "lobby/levels/MasteryLevelRewardUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MasteryInfoUI)

void MasteryInfoUI::OnCreated() {
    _btnOpenMasteryLevelReward.Clicked().Add([this] { MasteryLevelRewardUI::Open(_selectedHeroId); });
}

void MasteryInfoUI::ShowMasteryInfo(int heroId) {
    _selectedHeroId = heroId;
    const UserData& player = UserDataManager::Instance().UserData;
    const bool hasRunnerOrItsCards = player.GetHeroData(heroId) != nullptr;
    Self().SetActive(hasRunnerOrItsCards);
    const RewardTrack mastery = RewardTrack::OfMastery(player, heroId);
    const HeroData* hero = DataManager::GetHero(heroId);
    // A runner or skill that isn't found ends as a null pointer here, which clears the icon below.
    const SkillData* skill = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    _imgRunnerSymbol.Set(skill ? AtlasManager::GetSprite(skill->IconPath) : "");
    _txtLevel.Set(Format("{0}", mastery.UserLevel));
    _txtExp.Set(mastery.ProgressToNextLevel.Text());
    _expBar.SetValue(mastery.ProgressToNextLevel.Fraction());
    _alarmLayer.SetActive(mastery.IsClaimableRewardExist());  // an exclamation mark
}

bool MasteryInfoUI::IsRewardAvailable() {
    const UserData& player = UserDataManager::Instance().UserData;
    // Builds the mastery track for one runner after another. Without runners, the result is false.
    return std::ranges::any_of(player.Heroes, [&player](const UserData::HeroData& hero) {
        return RewardTrack::OfMastery(player, hero.HeroId).IsClaimableRewardExist();
    });
}

}  // namespace Orvanta
