/*
 * Draws one place of the room from a hero id and an unlocked flag alone, so the portrait, the lock
 * and the empty mark can't contradict each other.
 */
#include "lobby/room/RoomActiveRunnerSlotUI.h"

#include "data/heroes/HeroData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomActiveRunnerSlotUI)

void RoomActiveRunnerSlotUI::Show(int heroId, bool isUnlocked) const {
    const HeroData* hero = DataManager::GetHero(heroId);
    _imgPortrait.SetActive(hero);
    if (hero) _imgPortrait.Set(AtlasManager::GetSprite(hero->SelectSlot_PortraitPath));
    _objLock.SetActive(!isUnlocked);
    // A locked place shows just the lock, even if it has no runner.
    _objEmpty.SetActive(isUnlocked && !hero);
    _btnPlace.SetInteractable(isUnlocked);
}

}  // namespace Orvanta
