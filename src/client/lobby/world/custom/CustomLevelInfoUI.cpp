#include "lobby/world/custom/CustomLevelInfoUI.h"

#include "data/localization/TimeUtils.h"
#include "lobby/world/MapActions.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CustomLevelInfoUI)

void CustomLevelInfoUI::Open(const MapSlotData& map, MatchType match) {
    CustomLevelInfoUI* popup = UIManager::Instance().OpenUI<CustomLevelInfoUI>();
    if (!popup) return;
    popup->_match = match;
    popup->ApplyData(map);
}

// Called when the daily puzzle has been fetched. If this popup shows the puzzle, updates it, because a new
// day may have brought another one.
void CustomLevelInfoUI::OnEvent(const DailyPuzzleEvent& puzzle) {
    if (ShowsDailyPuzzle()) ApplyData({puzzle.Map});
}

// Shows today's date and the reward if the map is the daily puzzle. Hides them for other maps.
void CustomLevelInfoUI::ShowOrHidePuzzleInfo() const {
    _layerPuzzle.SetActive(ShowsDailyPuzzle());
    _dailyPuzzleDate.Set(TimeUtils::DateToString(Time().UtcNow().ToLocal(), "%Y/%-m/%-d"));
}

void CustomLevelInfoUI::ApplyData(const MapSlotData& map) {
    MapPopupUI::ApplyData(map);
    if (ShowsDailyPuzzle()) _btnHost.SetActive(false);  // parties can't run the daily puzzle
    ShowOrHidePuzzleInfo();

    const bool isTimeAttack = map.MapMode() == ModeType::TimeAttack;
    const bool isOwnOrPublished = map.IsMyMap() || map.IsPublished();
    // The daily puzzle always has records. Another map has them if it is a time attack that is published or
    // the player's own.
    const bool canHaveRecords = ShowsDailyPuzzle() || (isTimeAttack && isOwnOrPublished);
    _btnLeaderboard.SetActive(isTimeAttack);
    _btnLeaderboard.SetInteractable(canHaveRecords);
    _bestRecord->Self().SetActive(canHaveRecords);
    ShowRecords();
    // The puzzle comes with its current records. Other maps come from a list, which has outdated records or
    // none, so this requests the current ones, which then replace those on the screen.
    if (canHaveRecords && !ShowsDailyPuzzle()) RequestRecords();
}

void CustomLevelInfoUI::ShowRecords() {
    _bestRecord->ShowRecord(_map.BestRun());
}

void CustomLevelInfoUI::OnClickPlay() {
    if (ShowsDailyPuzzle())
        MapActions::PlayDailyPuzzle(_map);
    else
        MapActions::Play(_map);
}

}  // namespace Orvanta
