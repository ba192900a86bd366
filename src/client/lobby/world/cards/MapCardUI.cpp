/*
 * Fills the parts that all map cards share and passes clicks on the card to the derived class. An
 * override of OnCreated or ApplyData has to call the version here too, as MapSlotUI does, or the
 * click handler and the shared texts are missing.
 */
#include "lobby/world/cards/MapCardUI.h"

#include "data/maps/MapTitle.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapSlotListUI)

void MapCardUI::OnCreated() {
    _btnSlot.Clicked().Add(*this, &MapCardUI::OnClickSlot);
}

void MapCardUI::ApplyData(const MapSlotData& map) {
    _map = map;
    _txtMapName.SetPlainText(MapTitle(map.Entry.creatorid(), map.Entry.mapname()));
    _txtMapCreator.Set(Utils::RunnerTagToRichText(map.Entry.creatortag(), TagColor));
    _txtDifficulty.Set(GetLocalized(map.Difficulty()));
    Self().SetSetting("difficulty", int(map.Difficulty()));
    _imgModeIcon.Set(AtlasManager::GetSprite(GetModeIconPath(map.MapMode())));
    _imgThumbnail->Show(map.Entry);
}

}  // namespace Orvanta
