#include "lobby/levels/MasteryLevelRewardUI.h"

#include "account/UserDataManager.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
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
