/*
 * Opening the screen shows empty boards at once and starts Load, which fetches both leaderboards
 * and then fills the global tab. Changing tabs later only shows another of the stored boards and
 * sends no request. Selecting a player goes through RankLeaderboardEvent, which
 * RankLeaderboardViewUI answers by loading the profile.
 */
#include "lobby/rankings/RankLeaderboardUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Leaderboard.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RankLeaderboardUI)

static Task<Frontend::GetMmrLeaderboardResponse> RequestLeaderboard(RankLeaderboardUserType userType) {
    Frontend::GetMmrLeaderboardRequest request;
    request.set_friendsonly(userType == RankLeaderboardUserType::Friends);
    return FrontendServiceClient::Instance().Call(Calls::Leaderboard::GetMmrLeaderboard, request);
}

void RankLeaderboardUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RankLeaderboardUI>(); });
    for (const auto& [type, toggle] : _userTabToggles)
        toggle.Changed().Add([this, type = type](bool on) {
            // The toggle that goes off reports a change too, so it is ignored here.
            if (on) OpenTab(type);
        });
}

Task<> RankLeaderboardUI::OnOpen() {
    // Drops the boards of the last visit. OpenTab below then finds none and creates an empty one
    // with MyRank 0, so the own row shows "-" as its rank until Load is done.
    _boards.clear();
    _leaderboardViewUI->Reset();
    _userTabToggles[RankLeaderboardUserType::Global].SetOnSilently(true);
    OpenTab(RankLeaderboardUserType::Global);
    _loading = Load();
    return {};
}

Routine RankLeaderboardUI::Load() {
    try {
        const Task<Boards> load = LoadData();
        _boards = co_await load;
    } catch (const RpcError&) {
        LogCurrentException("Can't load the leaderboard");
        Screens->Announce(LocalizationManager::Get("leaderboard_failed"));
        UIManager::Instance().CloseUI<RankLeaderboardUI>();
        co_return;
    }
    OpenTab(RankLeaderboardUserType::Global);
    SelectBestPlayer();
}

// Shows the profile of the first player in the global leaderboard.
void RankLeaderboardUI::SelectBestPlayer() {
    const std::vector<RankLeaderboardSlotData>& rows = _boards[RankLeaderboardUserType::Global].Entries;
    // Without rows no event is posted, and the profile view stays as Reset has left it.
    if (!rows.empty()) Post(RankLeaderboardEvent{.UserId = rows.front().LeaderboardEntry.userid()});
}

Task<RankLeaderboardUI::Boards> RankLeaderboardUI::LoadData() {
    // Lives until the coroutine ends, whether it returns or a failed call throws.
    const CommonLoadingUI::Shown waiting;
    // Both requests are made before the first wait, so the second doesn't have to wait for the
    // first one's response.
    const auto globalCall = RequestLeaderboard(RankLeaderboardUserType::Global);
    const auto friendsCall = RequestLeaderboard(RankLeaderboardUserType::Friends);
    co_await Orvanta::All(globalCall, friendsCall);
    const UserData& player = UserDataManager::Instance().UserData;
    // Among players of the same rank, SortLeaderboardEntries puts `player` first.
    const auto toBoard = [&player](const Frontend::GetMmrLeaderboardResponse& response) {
        return Board{.MyRank = response.myrank(), .Entries = SortLeaderboardEntries(response, player)};
    };
    Boards boards;
    boards[RankLeaderboardUserType::Global] = toBoard(globalCall.Result());
    boards[RankLeaderboardUserType::Friends] = toBoard(friendsCall.Result());
    co_return boards;
}

void RankLeaderboardUI::OpenTab(RankLeaderboardUserType userType) {
    const Board& board = _boards[userType];
    // The own row is built from the user data instead of being looked up in the entries, so it
    // also appears when the player isn't on the board.
    _userSlotUI->ApplyData(OwnRow(board.MyRank, UserDataManager::Instance().UserData));
    _rankLeaderboardSlotListUI->SetData(board.Entries);
    _rankLeaderboardSlotListUI->ScrollToStart();
}

}  // namespace Orvanta
