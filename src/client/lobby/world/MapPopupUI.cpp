/*
 * Shows one map in a popup, connects the buttons to actions on it and can fetch its current
 * records. ApplyData stores the map in _map. The button handlers read _map only when they are
 * clicked, so they act on the map that was shown last. RequestRecords starts a coroutine that
 * replaces the entry in _map with the backend's answer and then lets the derived class draw the
 * records in ShowRecords.
 */
#include "lobby/world/MapPopupUI.h"

#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "lobby/records/LobbyLeaderboardUI.h"
#include "lobby/world/MapActions.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"

namespace Orvanta {

void MapPopupUI::OnCreated() {
    _btnClose.Clicked().Add([this] { UIManager::Instance().CloseUI(*this); });
    _btnLeaderboard.Clicked().Add([this] { LobbyLeaderboardUI::Open(_map.Entry); });
    _btnHost.Clicked().Add([this] { MapActions::Host(_map); });
    // OnClickPlay is virtual, so a derived popup can start the map in another way, as
    // CustomLevelInfoUI does for the daily puzzle.
    _btnPlay.Clicked().Add(*this, &MapPopupUI::OnClickPlay);
}

void MapPopupUI::ApplyData(const MapSlotData& map) {
    _recordsRequest.Stop();  // its response would replace the new map
    _map = map;
    _txtMapName.SetPlainText(MapTitle(map.Entry.creatorid(), map.Entry.mapname()));
    _txtCreatorTag.Set(Utils::RunnerTagToRichText(map.Entry.creatortag(), TagColor));
    _txtPublishStatus->Show(map);
    _imgMapThumbnail->Show(map.Entry);
    _myMapButtons->ApplyData(map);

    const bool isSaved = !map.IsUnsaved();
    const ModeType mode = map.MapMode();
    const bool hasSoloMode = mode == ModeType::Main || mode == ModeType::TimeAttack;
    // An unsaved map can be neither hosted nor played from here, whatever its mode is.
    _btnHost.SetActive(isSaved && DataManager::IsOpen(OutGameContents::HostGame));
    _btnPlay.SetActive(isSaved && hasSoloMode && MapActions::CanPlayAlone());
}

void MapPopupUI::RequestRecords() {
    _recordsRequest = LoadRecords();
}

Routine MapPopupUI::LoadRecords() {
    Frontend::GetMapRequest request;
    request.set_creatorid(_map.Entry.creatorid());
    request.set_mapname(_map.Entry.mapname());
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::GetMap, request);
    try {
        const Frontend::GetMapResponse response = co_await call;
        // Without a map in the response, the popup keeps the entry and the records that it already
        // has.
        if (!response.has_map()) co_return;
        // The button handlers use the new entry from now on. The name, the picture and the
        // buttons' visibility stay as ApplyData set them.
        _map.Entry = response.map();
        ShowRecords();
    } catch (const RpcError&) {
        LogCurrentException("Can't load a map's records");
        AnnouncementUI::Open(LocalizationManager::Get("leaderboard_failed"));
    }
}

void MapPopupUI::OnClickPlay() {
    MapActions::Play(_map);
}

// Called when the list of the player's own maps has changed. Shows the map that was added or changed. If a
// map was deleted instead, closes the popup.
void MapPopupUI::OnEvent(const MyMapsEvent& change) {
    if (change.ChangedMap)
        ApplyData(*change.ChangedMap);
    else
        UIManager::Instance().CloseUI(*this);
}

}  // namespace Orvanta
