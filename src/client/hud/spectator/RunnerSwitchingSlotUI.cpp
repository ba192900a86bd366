/*
 * Fills a slot from the data of its hero, looked up by id; a hero without data hides the slot.
 */
#include "hud/spectator/RunnerSwitchingSlotUI.h"

#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerSwitchingSlotUI)

void RunnerSwitchingSlotUI::UpdateRunner(const PlayerHero& hero, bool canReset) const {
    const HeroData* data = DataManager::GetHero(hero.HeroID);
    Object().SetActive(data);
    if (!data) return;
    // A SelectedSkinID of 0 leads to the hero's default skin.
    const int skinId = hero.SelectedSkinID ? hero.SelectedSkinID : data->DefaultSkin;
    // If the skin isn't found, the previous portrait stays while name and level change.
    if (const CharacterSkinData* skin = DataManager::GetSkin(skinId, data->ID))
        _imgRunnerIcon.Set(AtlasManager::GetSprite(skin->PortraitPath));
    _txtRunnerName.Set(data->FullName());
    _txtRunnerLevel.Set(Format("Lv.{0}", hero.HeroLevel));
    _btnReset.SetInteractable(canReset);
}

}  // namespace Orvanta
