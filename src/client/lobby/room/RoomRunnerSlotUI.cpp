/*
 * Fills a row with the portrait and level of a runner, and reports a click by passing the runner's
 * id to the callback in the row's data.
 */
#include "lobby/room/RoomRunnerSlotUI.h"

#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomRunnerSlotUI)
REGISTER_COMPONENT(RoomRunnerListUI)

void RoomRunnerSlotUI::OnCreated() {
    // Reads `_data` at the time of the click, so one registration serves whichever record was
    // applied last.
    _btnRunner.Clicked().Add([this] { _data.Select(_data.HeroID); });
}

void RoomRunnerSlotUI::ApplyData(const RoomRunnerSlotData& data) {
    _data = data;
    _imgPortrait.Set(AtlasManager::GetSprite(DataManager::Heroes[data.HeroID].SelectSlot_PortraitPath));
    _textLevel.Set(Format("{0}", data.Level));
}

}  // namespace Orvanta
