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
static bool IsStartRequested(const std::vector<const Participant*>& people) {
    if (const Participant* host = PlayerManager::Local()) return host->Ready;
    return !people.empty() &&
           std::ranges::all_of(people, [](const Participant* player) -> bool { return player->Ready; });
}

std::vector<const Participant*> Gathering::People() {
    std::vector<const Participant*> people;
    for (const Participant* player : PlayerManager::ActivePlayers())
        if (!player->IsBot()) people.push_back(player);
    return people;
}

Task<> Gathering::WaitForPeople(std::optional<int> expectedPlayers) {
    const Ref<Gathering> self(this);
    const auto hasSessionEnded = [self] { return !self || !self->IsSpawned(); };
    const float maxWait = expectedPlayers ? _patienceWithParty : _patienceWithPeople;
    const auto playerCount = size_t(expectedPlayers.value_or(GameLauncher::MaxPlayers));
    const bool isHost = PlayerManager::Local() != nullptr;
    _deadline = TickTimer::FromSeconds(maxWait);
    _waitsForFirstClient = isHost && !expectedPlayers;
    const auto isTimeUp = [=] {
        if (hasSessionEnded()) return true;
        self->DisconnectLostClients();
        self->UpdateDeadline(playerCount, maxWait);
        return self->_deadline->Expired();
    };
    co_await Until(isTimeUp);
    if (hasSessionEnded()) co_return;
    // Don't start while a client is silent: loading the level would wait much longer for this client. It
    // either responds again soon, or is disconnected.
    const TickTimer latestStart = TickTimer::FromSeconds(self->_longestSilence);
    const auto canStart = [=] {
        if (hasSessionEnded()) return true;
        self->DisconnectLostClients();
        return !self->IsAnyClientSilent() || latestStart.Expired();
    };
    co_await Until(canStart);
}

// Adjusts the deadline to the players who are present now.
void Gathering::UpdateDeadline(size_t expectedPlayers, float maxWait) {
    const std::vector<const Participant*> people = People();
    if (people.size() > 1) _waitsForFirstClient = false;
    const bool isTimeRunning = !people.empty() && !_waitsForFirstClient;
    if (!isTimeRunning) _deadline = TickTimer::FromSeconds(maxWait);  // the full time is left
    const bool haveAllJoined = people.size() >= expectedPlayers &&
                               std::ranges::all_of(people, &Participant::HasProfile) && !IsAnyClientSilent();
    const TickTimer now = TickTimer::FromTicks(0);
    if (IsStartRequested(people))
        ShortenWait(now);
    else if (haveAllJoined)
        ShortenWait(_earliestStart);  // so that players see the waiting room for more than a moment
}

bool Gathering::IsAnyClientSilent() const {
    return std::ranges::any_of(Runner().Players(),
        [this](PlayerRef player) { return Runner().SecondsSilent(player) > _longestPause; });
}

void Gathering::DisconnectLostClients() {
    for (const PlayerRef player : std::vector(Runner().Players()))
        if (Runner().SecondsSilent(player) > _longestSilence) Runner().Disconnect(player);
}

void Gathering::ToggleReady() {
    auto* player = dynamic_cast<Player*>(PlayerManager::Local());
    if (player && GameSceneManager::CurrentSceneType() == SceneType::GAME_LOBBY) player->RPC_ToggleReady();
}

void Gathering::ShortenWait(TickTimer newDeadline) {
    const TickTimer now = TickTimer::FromTicks(0);
    _deadline = std::min(_deadline.Get(), std::max(newDeadline, now));
}

void Gathering::OnWaitingRoomLoaded() {
    _earliestStart = TickTimer::FromSeconds(_minTimeInRoom);
}

Task<> Gathering::OpenWaitingRoom() {
    const Ref<Gathering> self = *Instance;
    const auto isSessionRunning = [self] { return self && self->IsSpawned() && !self->Runner().IsEnding(); };
    const auto hasPlayersOrEnded = [isSessionRunning] { return !isSessionRunning() || !People().empty(); };
    co_await Until(hasPlayersOrEnded);
    if (!isSessionRunning()) co_return;
    co_await UnscaledDelay(self->_roomDelay);  // a race that starts sooner needs no waiting room
    const bool hasTimeForRoom = isSessionRunning() && self->SecondsLeft() > self->_minTimeInRoom;
    if (hasTimeForRoom && !GameSceneManager::IsGameScene(GameSceneManager::NextSceneType()))
        GameSceneManager::SetGameScene(SceneType::GAME_LOBBY);
}

}  // namespace Orvanta
