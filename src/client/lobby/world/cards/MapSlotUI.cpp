#include "lobby/world/cards/MapSlotUI.h"

#include "core/Text.h"
#include "lobby/world/MapActions.h"
#include "lobby/world/MapDetailPopupUI.h"

namespace Orvanta {

REGISTER_COMPONENT(MapSlotUI)

void MapSlotUI::OnCreated() {
    MapCardUI::OnCreated();
    _btnPlay.Clicked().Add([this] { MapActions::Play(_map); });
    _btnFavorite.Clicked().Add([this] { MapActions::ChangeFavorite(_map, _btnFavorite); });
}

void MapSlotUI::ApplyData(const MapSlotData& map) {
    MapCardUI::ApplyData(map);
    _txtLikesCount.Set(Format("{0:N0}", map.Entry.likes()));
    _txtPlayedCount.Set(map.ChallengesCountText());  // the number of runs on the map
    _txtFinishedCount.Set(map.FinishesCountText());  // the number of runs that reached the goal
    const bool areRunsCounted = map.MapMode() == ModeType::TimeAttack;
    _txtPlayedCount.SetActive(areRunsCounted);
    _txtFinishedCount.SetActive(areRunsCounted);
    // Published maps show their likes and runs, and other maps their status.
    _layerMapStats.SetActive(map.IsPublished());
    if (map.IsPublished())
        _txtPublishStatus->Self().SetActive(false);
    else
        _txtPublishStatus->Show(map);
    _btnFavorite.SetActive(map.IsPublished());
    _btnPlay.SetActive(MapActions::CanPlayAlone() && !map.IsUnsaved());
    ShowFavorites();
}

void MapSlotUI::OnClickSlot() {
    MapDetailPopupUI::Open(_map);
}

void MapSlotUI::ShowFavorites() const {
    _btnFavorite.SetSetting("on", _map.Favorites());
}

}  // namespace Orvanta
