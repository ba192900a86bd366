#include "lobby/matchmaking/MatchmakingTipBgUI.h"

#include "core/Random.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MatchmakingTipBgUI)

void MatchmakingTipBgUI::OnCreated() {
    for (const HeroData& hero : DataManager::AllHeroes())
        if (const CharacterSkinData* skin = DataManager::GetSkin(hero.DefaultSkin, hero.ID);
            skin && hero.Playable)
            _bgTipSprites.push_back(AtlasManager::GetSprite(skin->RunnerBgPath));
    ShowRandom().Shuffle(_bgTipSprites);
}

void MatchmakingTipBgUI::ShowNext() {
    if (!_bgTipSprites.empty()) _bgTipImg.Set(_bgTipSprites[_tipIndex++ % _bgTipSprites.size()]);
}

}  // namespace Orvanta
