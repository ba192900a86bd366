#pragma once

#include "lobby/puzzle/DailyPuzzleLeaderboardUI.h"
#include "lobby/puzzle/PuzzleLivesUI.h"
#include "lobby/puzzle/PuzzleRewardUI.h"
#include "lobby/world/LyrithWorldTab.h"
#include "lobby/world/cards/MapThumbnailUI.h"

namespace Orvanta {

// The tab of the daily puzzle. Shows its remaining time, its reward and the fastest players. Each run of the
// puzzle costs a life.
class DailyPuzzleTabUI final : public LyrithWorldTab {
public:
    bool ShowTopFrameUI() const override { return true; }

private:
    void OnCreated() override;
    void OnEnabled() override;

    Routine RenderTab() override;
    LocalizationKey ErrorMessageOnFailedRender() const override {
        return LocalizationKey::LYRITHWORLD_UI_ERR_MSG_FAILED_DAILY_PUZZLE;
    }
    void ShowPuzzle() const;

    commons::MapEntry _dailyPuzzleMapEntry;  // empty until the first response has arrived

    Ref<MapThumbnailUI> _dailyPuzzleThumbnail;
    Ref<DailyPuzzleLeaderboardUI> _leaderboard;
    Text _txtMapName, _txtMapCreator, _txtRemainingTime;
    Ref<PuzzleLivesUI> _indicator;
    Ref<PuzzleRewardUI> _reward;
    Button _btnEnterPuzzle;
    BIND(_dailyPuzzleThumbnail, _leaderboard, _txtMapName, _txtMapCreator, _txtRemainingTime, _indicator,
        _reward, _btnEnterPuzzle)
};

}  // namespace Orvanta
