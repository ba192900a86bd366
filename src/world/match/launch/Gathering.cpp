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

// Returns true if the host is ready, or on a game server, which has no host, if all players are.
static bool HaveWaitedEnough(const std::vector<const Participant*>& people) {
    if (const Participant* host = PlayerManager::Local()) return host->Ready;
    return !people.empty() &&
           std::ranges::all_of(people, [](const Participant* one) -> bool { return one->Ready; });
}

std::vector<const Participant*> Gathering::People() {
    std::vector<const Participant*> people;
    for (const Participant* one : PlayerManager::ActivePlayers())
        if (!one->IsBot()) people.push_back(one);
    return people;
}

Task<> Gathering::WaitForPeople(std::optional<int> asked) {
    const Ref<Gathering> self(this);
    const float patience = asked ? _patienceWithParty : _patienceWithPeople;
    const auto wanted = size_t(asked.value_or(GameLauncher::MostPlayers));
    _patience = TickTimer::FromSeconds(patience);
    _waitsForFirstGuest = !asked && PlayerManager::Local();
    const auto isOver = [=] {
        if (!self || !self->IsSpawned()) return true;
        self->SendTheLostAway();
        const auto people = People();
        const bool areKnown = std::ranges::all_of(people, &Participant::IsKnown);
        if (people.size() > 1) self->_waitsForFirstGuest = false;
        if (people.empty() || self->_waitsForFirstGuest) self->_patience = TickTimer::FromSeconds(patience);
        if (HaveWaitedEnough(people))
            self->EndSoon(TickTimer::FromTicks(0));
        else if (areKnown && people.size() >= wanted && !self->IsSomebodySilent())
            self->EndSoon(self->_shortestStay);  // or the waiting room would only flash up
        return self->_patience->Expired();
    };
    co_await Until(isOver);
    if (!self || !self->IsSpawned()) co_return;
    // Clients that don't respond come back or are disconnected here. The race would wait much longer for
    // them.
    const TickTimer latest = TickTimer::FromSeconds(self->_longestSilence);
    const auto areAllHere = [=] {
        if (!self || !self->IsSpawned()) return true;
        self->SendTheLostAway();
        return !self->IsSomebodySilent() || latest.Expired();
    };
    co_await Until(areAllHere);
}

bool Gathering::IsSomebodySilent() const {
    return std::ranges::any_of(Runner().Players(),
        [this](PlayerRef player) { return Runner().SecondsSilent(player) > _longestPause; });
}

void Gathering::SendTheLostAway() {
    for (const PlayerRef player : std::vector(Runner().Players()))
        if (Runner().SecondsSilent(player) > _longestSilence) Runner().Disconnect(player);
}

void Gathering::ToggleReady() {
    auto* player = dynamic_cast<Player*>(PlayerManager::Local());
    if (player && GameSceneManager::CurrentSceneType() == SceneType::GAME_LOBBY) player->RPC_ToggleReady();
}

void Gathering::EndSoon(TickTimer soonest) {
    _patience = std::min(_patience.Get(), std::max(soonest, TickTimer::FromTicks(0)));
}

void Gathering::HasOpened() {
    _shortestStay = TickTimer::FromSeconds(_shortestLook);
}

Task<> Gathering::RunAbout() {
    const Ref<Gathering> all = *Instance;
    const auto isSession = [all] { return all && all->IsSpawned() && !all->Runner().IsEnding(); };
    const auto isSomebodyHere = [isSession] { return !isSession() || !People().empty(); };
    co_await Until(isSomebodyHere);
    if (!isSession()) co_return;
    co_await UnscaledDelay(all->_quick);
    const bool isWorthIt = isSession() && all->SecondsLeft() > all->_shortestLook;
    if (isWorthIt && !GameSceneManager::IsGameScene(GameSceneManager::NextSceneType()))
        GameSceneManager::SetGameScene(SceneType::GAME_LOBBY);
}

}  // namespace Orvanta
