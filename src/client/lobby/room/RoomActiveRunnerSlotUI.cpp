#include "lobby/room/RoomActiveRunnerSlotUI.h"

#include "data/heroes/HeroData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomActiveRunnerSlotUI)

void RoomActiveRunnerSlotUI::Show(int heroId, bool isOpen) const {
    const HeroData* hero = DataManager::GetHero(heroId);
    _imgPortrait.SetActive(hero);
    if (hero) _imgPortrait.Set(AtlasManager::GetSprite(hero->SelectSlot_PortraitPath));
    _objLock.SetActive(!isOpen);
    _objEmpty.SetActive(isOpen && !hero);
    _btnPlace.SetInteractable(isOpen);
}

}  // namespace Orvanta
