/*
 * Shows the mastery track of one runner and switches to a neighbour when the player drags the
 * track out. The name and banner from ShowHero and the track from GetRewardTrack both depend on
 * _selectedHeroId, so a change of it must be followed by an update of both.
 */
#include "lobby/levels/MasteryLevelRewardUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "lobby/levels/HorizontalScrollOutHandler.h"
#include "presentation/RunnerPicture.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MasteryLevelRewardUI)

void MasteryLevelRewardUI::Open(int heroId) {
    MasteryLevelRewardUI* screen = UIManager::Instance().GetUI<MasteryLevelRewardUI>();
    if (!screen) return;
    // Set before OpenUI, because the base class builds the track for this runner when the screen
    // is enabled and opened.
    screen->_selectedHeroId = heroId;
    screen->ShowHero();
    UIManager::Instance().OpenUI<MasteryLevelRewardUI>();
}

void MasteryLevelRewardUI::OnCreated() {
    LevelRewardUI::OnCreated();
    auto& scrollOutHandler = _scroll->Object().Add<HorizontalScrollOutHandler>();
    scrollOutHandler.OnScreenOutToLeft.Add([this] { ShowNeighbourRunner(-1); });
    scrollOutHandler.OnScreenOutToRight.Add([this] { ShowNeighbourRunner(1); });
}

// Shows the next of the player's runners, or the previous one if `offset` is -1. The first runner follows the
// last.
void MasteryLevelRewardUI::ShowNeighbourRunner(int offset) {
    std::vector<int> ownedHeroIds;
    // The order of DataManager::Heroes decides who is whose neighbour.
    for (const auto& [heroId, hero] : DataManager::Heroes)
        if (UserDataManager::Instance().UserData.OwnsHero(heroId)) ownedHeroIds.push_back(heroId);
    const auto selected = std::ranges::find(ownedHeroIds, _selectedHeroId);
    // A runner whom the player doesn't own has no place in this order, so the screen stays with
    // that runner.
    if (selected == ownedHeroIds.end()) return;
    const int count = int(ownedHeroIds.size());
    const int selectedIndex = int(selected - ownedHeroIds.begin());
    // With 3 runners, -1 from index 0 gives (0 - 1 + 3) % 3 = 2, and 1 from index 2 gives 6 % 3 =
    // 0.
    const int neighbourIndex = (selectedIndex + offset + count) % count;  // `+ count` avoids a negative index
    _selectedHeroId = ownedHeroIds[size_t(neighbourIndex)];
    ShowHero();
    // Also sets the scroll position, which HorizontalScrollOutHandler keeps unless the list is
    // still overscrolled after this callback.
    RefreshAndScrollToInitialSlot();
}

RewardTrack MasteryLevelRewardUI::GetRewardTrack() const {
    return RewardTrack::OfMastery(UserDataManager::Instance().UserData, _selectedHeroId);
}

void MasteryLevelRewardUI::ShowHero() const {
    const HeroData* hero = DataManager::GetHero(_selectedHeroId);
    const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(_selectedHeroId);
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, _selectedHeroId);
    _textHeroName.Set(hero ? hero->FullName() : "");
    _imgHeroBanner.Set(RunnerPicturePath(skin));
    Self().SetSetting("hero", _selectedHeroId);
}

}  // namespace Orvanta
