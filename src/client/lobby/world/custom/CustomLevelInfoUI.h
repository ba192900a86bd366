/*
 * Extends the map popup with a record indicator and a layer for the daily puzzle. `_match` tells
 * the two uses of the popup apart, through ShowsDailyPuzzle. The popup listens for
 * DailyPuzzleEvent only between OnEnabled and OnDisabled.
 */
#pragma once

#include "data/modes/MatchType.h"
#include "events/EventBus.h"
#include "lobby/puzzle/DailyPuzzleUI.h"
#include "lobby/puzzle/PuzzleRewardUI.h"
#include "lobby/records/RecordIndicatorUI.h"
#include "lobby/world/MapPopupUI.h"

namespace Orvanta {

// A map with its current records. For the daily puzzle, also shows the reward.
class CustomLevelInfoUI final : public MapPopupUI, Orvanta::Listener<DailyPuzzleEvent> {
public:
    // `match` is DailyPuzzle if the map is today's puzzle.
    static void Open(const MapSlotData& map, MatchType match = MatchType::TimeAttack);
    void ApplyData(const MapSlotData& map) override;

private:
    void OnEnabled() override {
        MapPopupUI::OnEnabled();
        Orvanta::Listener<DailyPuzzleEvent>::StartListening();
    }
    void OnDisabled() override {
        MapPopupUI::OnDisabled();
        // Must pair with StartListening in OnEnabled, or the disabled popup would still get puzzle
        // events.
        Orvanta::Listener<DailyPuzzleEvent>::StopListening();
    }
    void OnEvent(const DailyPuzzleEvent& puzzle) override;
    void OnClickPlay() override;
    void ShowOrHidePuzzleInfo() const;
    void ShowRecords() override;
    bool ShowsDailyPuzzle() const { return _match == MatchType::DailyPuzzle; }

    // The same default as in Open: until another match is set, ShowsDailyPuzzle returns false.
    MatchType _match = MatchType::TimeAttack;

    Ref<RecordIndicatorUI> _bestRecord;
    Widget _layerPuzzle;
    Text _dailyPuzzleDate;
    Ref<PuzzleRewardUI> _dailyPuzzleReward;
    BIND(_bestRecord, _layerPuzzle, _dailyPuzzleDate, _dailyPuzzleReward)
};

}  // namespace Orvanta
