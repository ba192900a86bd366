/*
 * Declares the leaderboard screen, which keeps one board for each user type and shows the chosen
 * one in a single shared list, with the player's own row beside it.
 */
#pragma once

#include <map>

#include "lobby/rankings/RankLeaderboardViewUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

enum class RankLeaderboardUserType { Friends, Global };

// The leaderboards of the player's friends and of the whole world.
class RankLeaderboardUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    // Stops a load that is still running, so that it can't open a tab or select a player after the
    // screen has closed.
    void OnClose() override { _loading.Stop(); }

    struct Board {
        // Stays 0 until a response has arrived, which rows show as "-".
        int64_t MyRank = 0;
        std::vector<RankLeaderboardSlotData> Entries;
    };
    using Boards = std::map<RankLeaderboardUserType, Board>;

    Routine Load();
    static Task<Boards> LoadData();
    void SelectBestPlayer();
    void OpenTab(RankLeaderboardUserType userType);

    Boards _boards;
    Routine _loading;

    Button _btnClose;
    std::map<RankLeaderboardUserType, Toggle> _userTabToggles;
    Ref<RankLeaderboardViewUI> _leaderboardViewUI;
    Ref<RankLeaderboardSlotListUI> _rankLeaderboardSlotListUI;
    Ref<RankLeaderboardSlotUI> _userSlotUI;
    BIND(_btnClose, _userTabToggles, _leaderboardViewUI, _rankLeaderboardSlotListUI, _userSlotUI)
};

}  // namespace Orvanta
