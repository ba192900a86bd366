/*
 * Draws one map of a list and connects the slot's buttons to it. ApplyData stores the map in _map
 * and fills the texts, the icon and the picture from it. Clicks and account updates later read
 * _map again.
 */
#include "lobby/world/MapSlotUI.h"

#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "lobby/world/MapActions.h"
#include "lobby/world/MapDetailPopupUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapSlotUI)
REGISTER_COMPONENT(MapSlotListUI)

void MapSlotUI::OnCreated() {
    // The handlers capture the slot and not a map, so they are added once and still fit after
    // ApplyData has brought another map.
    _btnSlot.Clicked().Add([this] { MapDetailPopupUI::Open(_map); });
    _btnPlay.Clicked().Add([this] { MapActions::Play(_map); });
    _btnFavorite.Clicked().Add([this] { MapActions::ChangeFavorite(_map, _btnFavorite); });
}

void MapSlotUI::ApplyData(const MapSlotData& map) {
    _map = map;
    _txtMapName.SetName(MapTitle(map.Entry.creatorid(), map.Entry.mapname()));
    _txtMapCreator.Set(Utils::RunnerTagToRichText(map.Entry.creatortag(), TagColor));
    _txtDifficulty.Set(GetLocalized(map.Difficulty()));
    Self().SetSetting("difficulty", int(map.Difficulty()));
    _txtLikesCount.Set(Format("{0}", map.Entry.likes()));
    _txtFinishedCount.Set(map.FinishesCountText());
    _txtPlayedCount.Set(map.ChallengesCountText());
    _imgModeIcon.Set(AtlasManager::GetSprite(GetModeIconPath(map.MapMode())));
    // The statistics and the favourite button appear only for published maps.
    _layerMapStats.SetActive(map.IsPublished());
    _btnFavorite.SetActive(map.IsPublished());
    _btnPlay.SetActive(MapActions::CanPlay());
    // This reads _map and not the argument, so _map must be assigned before.
    ShowFavorites();
    _imgThumbnail->Show(map.Entry);
}

void MapSlotUI::ShowFavorites() const {
    _btnFavorite.SetSetting("on", _map.Favorites());
}

}  // namespace Orvanta
