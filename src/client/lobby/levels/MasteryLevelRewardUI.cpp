#include "lobby/levels/MasteryLevelRewardUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "lobby/levels/HorizontalScrollOutHandler.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MasteryLevelRewardUI)

void MasteryLevelRewardUI::Open(int heroId) {
    MasteryLevelRewardUI* screen = UIManager::Instance().GetUI<MasteryLevelRewardUI>();
    if (!screen) return;
    screen->_selectedHeroId = heroId;
    screen->ShowHero();
    UIManager::Instance().OpenUI<MasteryLevelRewardUI>();
}

void MasteryLevelRewardUI::OnCreated() {
    LevelRewardUI::OnCreated();
    auto& ends = _scroll->Object().Add<HorizontalScrollOutHandler>();
    ends.OnScreenOutToLeft.Add([this] { ShowNeighbour(-1); });
    ends.OnScreenOutToRight.Add([this] { ShowNeighbour(1); });
}

// Shows the next of the player's runners, or the previous one if `direction` is -1. The first runner follows
// the last.
void MasteryLevelRewardUI::ShowNeighbour(int direction) {
    std::vector<int> owned;
    for (const auto& [id, hero] : DataManager::Heroes)
        if (UserDataManager::Instance().UserData.OwnsHero(id)) owned.push_back(id);
    const auto shown = std::ranges::find(owned, _selectedHeroId);
    if (shown == owned.end()) return;
    const int count = int(owned.size()), index = int(shown - owned.begin());
    _selectedHeroId = owned[size_t((index + direction + count) % count)];
    ShowHero();
    OnOpen();
}

LevelReward MasteryLevelRewardUI::GetLevelReward() const {
    return LevelReward::OfMastery(UserDataManager::Instance().UserData, _selectedHeroId);
}

void MasteryLevelRewardUI::ShowHero() const {
    const HeroData* hero = DataManager::GetHero(_selectedHeroId);
    const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(_selectedHeroId);
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, _selectedHeroId);
    _textHeroName.Set(hero ? hero->FullName() : "");
    _imgHeroBanner.Set(skin ? AtlasManager::GetSprite(skin->RunnerBgPath) : "");
    Self().SetSetting("hero", _selectedHeroId);
}

}  // namespace Orvanta
