#include "lobby/world/custom/CustomLevelInfoUI.h"

#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/TimeUtils.h"
#include "lobby/world/MapActions.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"

namespace Orvanta {

REGISTER_COMPONENT(CustomLevelInfoUI)

void CustomLevelInfoUI::Open(const MapSlotData& map, MatchType match) {
    CustomLevelInfoUI* popup = UIManager::Instance().OpenUI<CustomLevelInfoUI>();
    if (!popup) return;
    popup->_match = match;
    popup->ApplyData(map);
}

// The last one is over.
void CustomLevelInfoUI::OnEvent(const DailyPuzzleEvent& puzzle) {
    if (IsPuzzle()) ApplyData({puzzle.Map});
}

void CustomLevelInfoUI::ApplyData(const MapSlotData& map) {
    MapPopupUI::ApplyData(map);
    if (IsPuzzle()) _btnHost.SetActive(false);
    _layerPuzzle.SetActive(IsPuzzle());
    _dailyPuzzleDate.Set(TimeUtils::DateToString(Time().UtcNow().ToLocal(), "%Y/%-m/%-d"));

    const bool isForTheClock = map.MapMode() == ModeType::TimeAttack;
    const bool hasRecords = IsPuzzle() || (isForTheClock && (map.IsMyMap() || map.IsPublished()));
    _bestRecord->Self().SetActive(hasRecords);
    _btnLeaderboard.SetActive(isForTheClock);
    _btnLeaderboard.SetInteractable(hasRecords);
    _records.Stop();
    _bestRecord->ShowRecord(map.BestRun());
    if (hasRecords && !IsPuzzle()) _records = GetLeaderboard();
}

// There may be faster ones since the list was made.
Routine CustomLevelInfoUI::GetLeaderboard() {
    Frontend::GetMapRequest request;
    request.set_creatorid(_map.Entry.creatorid());
    request.set_mapname(_map.Entry.mapname());
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::GetMap, request);
    try {
        const Frontend::GetMapResponse answer = co_await asked;
        if (!answer.has_map()) co_return;
        _map.Entry = answer.map();
        _bestRecord->ShowRecord(_map.BestRun());
    } catch (const RpcError&) {
        LogCurrentException("The records of a map can't be shown");
        AnnouncementUI::Open(LocalizationManager::Get("leaderboard_failed"));
    }
}

void CustomLevelInfoUI::OnClickPlay() {
    if (IsPuzzle())
        MapActions::PlayDailyPuzzle(_map);
    else
        MapActions::Play(_map);
}

}  // namespace Orvanta
