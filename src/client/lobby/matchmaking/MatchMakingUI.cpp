#include "lobby/matchmaking/MatchMakingUI.h"

#include <cmath>

#include "account/FrontendServiceClient.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "hosted/PushMessages.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "match/launch/GameLauncher.h"
#include "network/NetworkRunner.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "race/PlayMatched.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(MatchMakingUI)

static std::string SearchFailureText(StatusCode errorCode) {
    if (errorCode == StatusCode::FailedPrecondition) return LocalizationManager::Get("error_line_too_slow");
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (party && errorCode == StatusCode::Unavailable) return LocalizationManager::Get("party_line_lost");
    const bool canTryAgain = !party || party->IsHost();
    return canTryAgain ? LocalizationManager::Get(LocalizationKey::ERROR_MSG_FIND_MATCH)
                       : LocalizationManager::Get("party_no_race");
}

// Waits until the matched race is over. If no race has begun, a message says why.
static Task<> AwaitRaceOrAnnounceFailure(Task<> race) {
    std::optional<std::string> searchFailure;  // empty if the search has found a race
    try {
        co_await race;
    } catch (const Cancelled&) {  // for example, the player has closed MatchMakingUI
        co_return GroupSessionManager::Instance().NotifyPartyOfReturn();
    } catch (const RpcError& error) {
        LogCurrentException("Matchmaking failed");
        searchFailure = SearchFailureText(error.Code);
    } catch (...) {
        LogCurrentException("Can't join the race");
    }
    // Even if no race has begun, the player's party may still count the player as playing.
    GroupSessionManager::Instance().NotifyPartyOfReturn();
    // CloseUI returns false if MatchMakingUI has already disappeared, which happens when a race loads.
    const bool hasRaceBegun = !UIManager::Instance().CloseUI<MatchMakingUI>();
    if (hasRaceBegun) co_return;
    const std::string message = searchFailure ? *searchFailure : GameLauncher::Instance().JoinError();
    Screens->Announce(Utils::FailureText(message), {}, /*replacesOthers=*/true);
}

void MatchMakingUI::OpenTimeAttack(Commons::MapEntry map) {
    UIManager::Instance().GetUI<MatchMakingUI>()->_timeAttackMap = std::move(map);
    UIManager::Instance().OpenUI<MatchMakingUI>();
}

void MatchMakingUI::OnCreated() {
    _btnBack.Clicked().Add(*this, &MatchMakingUI::OnMatchCancel);
}

void MatchMakingUI::OnDisabled() {
    StopRoutines(*this);
    _searchCancelSource.Cancel();
}

Task<> MatchMakingUI::OnOpen() {
    ShowUI(/*searching=*/true);
    _searchCancelSource = {};
    UpdateTimer();
    const auto onMatched = [this] { OnMatched(); };
    const CancelToken cancel = _searchCancelSource.Token();
    const Task<> race = _timeAttackMap ? PlayMatchedTimeAttack(*_timeAttackMap, onMatched, cancel)
                                       : PlayMatched(onMatched, cancel);
    AwaitRaceOrAnnounceFailure(race);  // runs in the background, because the race outlasts this screen
    return {};
}

void MatchMakingUI::OnClose() {
    _timeAttackMap.reset();
    UIManager::Instance().IsEscapeLocked = false;
}

void MatchMakingUI::ShowUI(bool searching) const {
    _btnBack.SetActive(searching);
    _timeRoot.SetActive(searching);
    _joiningRoot.SetActive(!searching);
}

double MatchMakingUI::WaitSeconds() const {
    return Time().Now() - _timerStartedAt;
}

Routine MatchMakingUI::UpdateTimer() {
    _timerStartedAt = Time().Now();
    for (;;) {
        const int seconds = int(std::lround(WaitSeconds()));
        _txtTime.Set(Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
        co_await Delay(1);
    }
}

// Called when the backend has found a race. From now on, the player can't cancel any more.
void MatchMakingUI::OnMatched() {
    Analytics::LogEvent("ov_matchmade", {{"wait_time", Format("{0}", WaitSeconds())}});
    UIManager::Instance().IsEscapeLocked = true;
    ShowUI(/*searching=*/false);
    constexpr double noDelay = 0;
    Push->SendNotification(LocalizationManager::Get("match_making_joining"),
        LocalizationManager::Get("match_making_get_ready"), noDelay);
    OnDedicatedTimeout();
}

// Started when the backend has found a race on a dedicated game server. Cancels the race if it doesn't load
// in time. When a race loads, this screen disappears, which stops this routine.
Routine MatchMakingUI::OnDedicatedTimeout() {
    const double timeout = _timeAttackMap ? 15 : 30;  // seconds; a time attack needs no other players
    co_await Delay(timeout);
    ConsoleLog(LogLevel::Error, "The matched race didn't start in time");
    Analytics::LogEvent("ov_matchmake_dedi_timeout");
    const NetworkRunner* session = NetworkRunner::Current();
    const bool isInSession = session && !session->IsEnding();
    if (isInSession) {
        // Ends the session, and with it the race. AwaitRaceOrAnnounceFailure then shows a message.
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
        co_return;
    }
    // Without a session, the game still waits for the server. Closing this screen cancels that, but shows no
    // message.
    Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH));
    UIManager::Instance().CloseUI<MatchMakingUI>();
}

void MatchMakingUI::OnMatchCancel() {
    Analytics::LogEvent("ov_cancel_matchmake", {{"wait_time", Format("{0}", WaitSeconds())}});
    UIManager::Instance().CloseUI<MatchMakingUI>();
}

}  // namespace Orvanta
