/*
 * Collects the default-skin pictures of the playable heroes once, shuffles them, and then steps
 * through that fixed order, one picture per ShowNext call, starting over after the last.
 */
#include "lobby/matchmaking/MatchmakingTipBgUI.h"

#include "core/Random.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "presentation/RunnerPicture.h"

namespace Orvanta {

REGISTER_COMPONENT(MatchmakingTipBgUI)

void MatchmakingTipBgUI::OnCreated() {
    for (const HeroData& hero : DataManager::AllHeroes()) {
        const CharacterSkinData* skin = DataManager::GetSkin(hero.DefaultSkin, hero.ID);
        if (hero.Playable && skin) _bgTipSprites.push_back(RunnerPicturePath(skin));
    }
    LocalRandom().Shuffle(_bgTipSprites);
}

void MatchmakingTipBgUI::ShowNext() {
    // An empty list would make the modulo below divide by zero.
    if (_bgTipSprites.empty()) return;
    _bgTipImg.Set(_bgTipSprites[_tipIndex]);
    _tipIndex = (_tipIndex + 1) % _bgTipSprites.size();
}

}  // namespace Orvanta
