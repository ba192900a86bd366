#include "match/launch/Gathering.h"

#include <algorithm>

#include "match/launch/GameLauncher.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(Gathering)

// Returns true if the host is ready. A game server has no host: there, all players must be ready.
static bool IsStartRequested(const std::vector<const Participant*>& players) {
    if (const Participant* host = PlayerManager::Local()) return host->Ready;
    return !players.empty() &&
           std::ranges::all_of(players, [](const Participant* player) -> bool { return player->Ready; });
}

std::vector<const Participant*> Gathering::HumanPlayers() {
    std::vector<const Participant*> players;
    for (const Participant* player : PlayerManager::ActivePlayers())
        if (!player->IsBot()) players.push_back(player);
    return players;
}

Task<> Gathering::WaitForPlayers(std::optional<int> expectedPlayers) {
    co_await WaitUntilDeadline(expectedPlayers);
    if (IsSpawned()) co_await WaitForUnresponsiveClients();
}

// Waits until the deadline, which moves when players join, leave or are ready.
Task<> Gathering::WaitUntilDeadline(std::optional<int> expectedPlayers) {
    const float maxWait = expectedPlayers ? _maxWaitForParty : _maxWaitForAnyone;
    const auto playerCount = size_t(expectedPlayers.value_or(GameLauncher::MaxPlayers));
    const bool isHost = PlayerManager::Local() != nullptr;  // a game server has no local player
    _deadline = TickTimer::FromSeconds(maxWait);
    // The members of a party join soon, but other players may take minutes.
    _waitsForFirstClient = isHost && !expectedPlayers;
    do {
        co_await NextFrame();
        if (!IsSpawned()) co_return;  // the session has ended
        DisconnectLostClients();
        UpdateDeadline(playerCount, maxWait);
    } while (!_deadline->Expired());
}

// Waits until each unresponsive client responds again or is disconnected. Otherwise, a player who is gone
// could get a runner in the race.
Task<> Gathering::WaitForUnresponsiveClients() {
    const TickTimer latestStart = TickTimer::FromSeconds(_lostAfter);
    do {
        co_await NextFrame();
        if (!IsSpawned()) co_return;  // the session has ended
        DisconnectLostClients();
    } while (IsAnyClientUnresponsive() && !latestStart.Expired());
}

// Adjusts the deadline to the players who are present now.
void Gathering::UpdateDeadline(size_t expectedPlayers, float maxWait) {
    const std::vector<const Participant*> players = HumanPlayers();
    const bool hasClientJoined = players.size() > 1;  // the host is a player too
    if (hasClientJoined) _waitsForFirstClient = false;
    if (IsStartRequested(players)) return ShortenWaitTo(/*seconds=*/0);

    const bool hasCountdownBegun = !players.empty() && !_waitsForFirstClient;
    if (!hasCountdownBegun) {
        _deadline = TickTimer::FromSeconds(maxWait);  // the full time is still left
        return;
    }
    const bool haveAllJoined = players.size() >= expectedPlayers &&
                               std::ranges::all_of(players, &Participant::HasProfile) &&
                               !IsAnyClientUnresponsive();
    // Players should see the waiting room for a while.
    if (haveAllJoined) ShortenWaitTo(_earliestStart.RemainingSeconds());
}

bool Gathering::IsAnyClientUnresponsive() const {
    return std::ranges::any_of(Runner().Players(),
        [this](PlayerRef player) { return Runner().SecondsSilent(player) > _silentAfter; });
}

void Gathering::DisconnectLostClients() {
    for (const PlayerRef player : std::vector(Runner().Players()))
        if (Runner().SecondsSilent(player) > _lostAfter) Runner().Disconnect(player);
}

void Gathering::ToggleReady() {
    auto* player = dynamic_cast<Player*>(PlayerManager::Local());
    if (player && GameSceneManager::CurrentSceneType() == SceneType::GAME_LOBBY) player->RPC_ToggleReady();
}

// Moves the deadline so that the wait ends in this many seconds. Does nothing if it ends earlier anyway.
void Gathering::ShortenWaitTo(float seconds) {
    _deadline = std::min(_deadline.Get(), TickTimer::FromSeconds(seconds));
}

void Gathering::OnWaitingRoomLoaded() {
    _earliestStart = TickTimer::FromSeconds(_minTimeInRoom);
}

Task<> Gathering::OpenWaitingRoom() {
    const Ref<Gathering> gathering = *Instance;  // becomes null if the session ends during a wait
    const auto isSessionRunning = [gathering] {
        return gathering && gathering->IsSpawned() && !gathering->Runner().IsEnding();
    };
    const auto hasPlayersOrEnded = [isSessionRunning] {
        return !isSessionRunning() || !HumanPlayers().empty();
    };
    co_await Until(hasPlayersOrEnded);
    if (!isSessionRunning()) co_return;
    co_await UnscaledDelay(gathering->_roomDelay);  // a race that starts sooner needs no waiting room
    const bool hasTimeForWaitingRoom =
        isSessionRunning() && gathering->SecondsLeft() > gathering->_minTimeInRoom;
    const bool isLevelOpenOrLoading =
        GameSceneManager::IsGameScene(GameSceneManager::NextOrCurrentSceneType());
    if (hasTimeForWaitingRoom && !isLevelOpenOrLoading) GameSceneManager::SetGameScene(SceneType::GAME_LOBBY);
}

}  // namespace Orvanta
