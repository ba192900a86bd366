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

static std::string SearchFailureText(StatusCode failure) {
    if (failure == StatusCode::FailedPrecondition) return LocalizationManager::Get("error_line_too_slow");
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    if (party && failure == StatusCode::Unavailable) return LocalizationManager::Get("party_line_lost");
    const bool canTryAgain = !party || party->IsHost();
    return canTryAgain ? LocalizationManager::Get(LocalizationKey::ERROR_MSG_FIND_MATCH)
                       : LocalizationManager::Get("party_no_race");
}

// Waits until the race is over. This screen disappears with the lobby when the race loads. If the screen is
// still open at the end, the race never began, and a message says why.
static Task<> PlayMatchedOrAnnounceFailure(Task<> race) {
    std::string message;
    try {
        co_await race;
    } catch (const Cancelled&) {
        co_return GroupSessionManager::Instance().StopPlaying();
    } catch (const RpcError& error) {
        LogCurrentException("Matchmaking failed");
        message = SearchFailureText(error.Code);
    } catch (...) {
        LogCurrentException("Can't join the race");
    }
    GroupSessionManager::Instance().StopPlaying();
    if (!UIManager::Instance().CloseUI<MatchMakingUI>()) co_return;
    if (message.empty()) message = GameLauncher::Instance().JoinError();
    Screens->Announce(Utils::FailureText(message), {}, /*forced=*/true);
}

void MatchMakingUI::OpenTimeAttack(Commons::MapEntry map) {
    UIManager::Instance().GetUI<MatchMakingUI>()->_map = std::move(map);
    UIManager::Instance().OpenUI<MatchMakingUI>();
}

void MatchMakingUI::OnCreated() {
    _btnBack.Clicked().Add(*this, &MatchMakingUI::OnMatchCancel);
}

void MatchMakingUI::OnDisabled() {
    StopRoutines(*this);
    _search.Cancel();
}

Task<> MatchMakingUI::OnOpen() {
    ShowUI(/*searching=*/true);
    _search = {};
    UpdateTimer();
    const auto onMatched = [this] { OnMatched(); };
    PlayMatchedOrAnnounceFailure(_map ? PlayMatchedTimeAttack(*_map, onMatched, _search.Token())
                                      : PlayMatched(onMatched, _search.Token()));
    return {};
}

void MatchMakingUI::OnClose() {
    _map.reset();
    UIManager::Instance().IsEscapeLocked = false;
}

void MatchMakingUI::ShowUI(bool searching) const {
    _btnBack.SetActive(searching);
    _timeRoot.SetActive(searching);
    _joiningRoot.SetActive(!searching);
}

double MatchMakingUI::WaitTime() const {
    return Time().Now() - _timerStartedAt;
}

Routine MatchMakingUI::UpdateTimer() {
    _timerStartedAt = Time().Now();
    for (;;) {
        const int seconds = int(std::lround(WaitTime()));
        _txtTime.Set(Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
        co_await Delay(1);
    }
}

void MatchMakingUI::OnMatched() {
    Analytics::LogEvent("ov_matchmade", {{"wait_time", Format("{0}", WaitTime())}});
    UIManager::Instance().IsEscapeLocked = true;
    ShowUI(/*searching=*/false);
    Push->SendNotification(LocalizationManager::Get("match_making_joining"),
        LocalizationManager::Get("match_making_get_ready"), 0);
    OnDedicatedTimeout();
}

// Gives up if the backend has found a race but it doesn't start in time.
Routine MatchMakingUI::OnDedicatedTimeout() {
    const double timeout = _map ? 15 : 30;  // seconds; a time attack needs no other players
    co_await Delay(timeout);
    ConsoleLog(LogLevel::Error, "The matched race didn't start in time");
    Analytics::LogEvent("ov_matchmake_dedi_timeout");
    const NetworkRunner* session = NetworkRunner::Current();
    if (session && !session->IsEnding()) {
        // Ending the session makes the race fail, which shows a message.
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
        co_return;
    }
    Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH));
    UIManager::Instance().CloseUI<MatchMakingUI>();
}

void MatchMakingUI::OnMatchCancel() {
    Analytics::LogEvent("ov_cancel_matchmake", {{"wait_time", Format("{0}", WaitTime())}});
    UIManager::Instance().CloseUI<MatchMakingUI>();
}

}  // namespace Orvanta
