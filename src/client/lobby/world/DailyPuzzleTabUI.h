#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/puzzle/PuzzleRewardUI.h"
#include "lobby/world/DailyPuzzleLeaderboardUI.h"
#include "lobby/world/LyrithWorldTab.h"
#include "lobby/world/MapThumbnailUI.h"

namespace Orvanta {

// The puzzle of the day: how long it stays, what it brings, who was the fastest, and the way in, which costs a life.
class DailyPuzzleTabUI final : public LyrithWorldTab, Listener<UserDataSyncEvent> {
public:
    bool ShowTopFrameUI() const override { return true; }

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowAccount(); }

    Routine RenderTab() override;
    LocalizationKey ErrorMessageOnFailedRender() const override {
        return LocalizationKey::LYRITHWORLD_UI_ERR_MSG_FAILED_DAILY_PUZZLE;
    }
    void ShowPuzzle() const;
    void ShowAccount() const;

    commons::MapEntry _dailyPuzzleMapEntry;  // none until the backend has said it

    Ref<MapThumbnailUI> _dailyPuzzleThumbnail;
    Ref<DailyPuzzleLeaderboardUI> _leaderboard;
    Text _txtMapName, _txtMapCreator, _txtRemainPuzzleLives, _txtRemainingTime;
    Ref<PuzzleRewardUI> _reward;
    Button _btnEnterPuzzle, _btnPurchaseLife;
    BIND(_dailyPuzzleThumbnail, _leaderboard, _txtMapName, _txtMapCreator, _txtRemainPuzzleLives,
        _txtRemainingTime, _reward, _btnEnterPuzzle, _btnPurchaseLife)
};

}  // namespace Orvanta
