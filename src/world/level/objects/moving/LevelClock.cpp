#include "level/objects/moving/LevelClock.h"

#include <algorithm>
#include <cmath>

#include "foundations/DebugPrint.h"
#include "level/objects/moving/ClockworkObject.h"
#include "match/players/AgentManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(LevelClock)

int LevelClock::Add(ClockworkObject& object) {
    if (_works.size() == MostShared)
        DebugPrint::LogWarning(
            "LevelSpawner", "Only the first {0} moving things can be set off.", MostShared);
    _works.push_back({&object});
    return int(_works.size()) - 1;
}

void LevelClock::Tick() {
    constexpr int longestGuess = NetworkRunner::TicksPerSecond;
    if (!_begun) return;
    const int now = Runner().Tick();
    const float time = float(now - _begun) / NetworkRunner::TicksPerSecond;
    for (size_t i = 0; i < _works.size(); ++i) {
        Work& work = _works[i];
        if (work.IsGuess && now > work.SetOffAt + longestGuess) work = {work.Object, work.Place};
        ClockworkObject* object = work.Object.Get();
        if (!object || !object->Enabled()) continue;
        // An object that stopped out of sight must move on before a runner comes near its old position.
        const Vector3 place = object->PlaceAt(time);
        if (!IsSeen(*object, place) && !IsSeen(*object, work.Place)) continue;
        work.Place = place;
        object->Work(time);
    }
}

// Returns whether the object would be near the view of any runner's player.
bool LevelClock::IsSeen(const ClockworkObject& object, Vector3 place) {
    const Vector3 middle = place + object.Reach().Center;
    const Vector3 sight = Vector3{32, 20} + object.Reach().Size * 0.5f;
    return std::ranges::any_of(AgentManager::AllAgents(), [&](const OVHeroController* runner) {
        const Vector3 away = runner->Object().Position() - middle;
        return std::abs(away.x) < sight.x && std::abs(away.y) < sight.y;
    });
}

void LevelClock::SetOff(int number) {
    Work& work = _works[size_t(number)];
    if (!_begun || work.SetOffAt || size_t(number) >= MostShared) return;
    work.SetOffAt = Runner().Tick();
    work.IsGuess = !HasStateAuthority();
    if (!work.IsGuess) _setOff.Set(size_t(number), work.SetOffAt);
}

void LevelClock::CallOff(int number) {
    Work& work = _works[size_t(number)];
    if (!work.SetOffAt || !(work.IsGuess || HasStateAuthority())) return;
    work = {work.Object, work.Place};
    if (HasStateAuthority()) _setOff.Set(size_t(number), 0);
}

void LevelClock::OnSetOffChanged() {
    for (size_t number = 0; number < std::min(_works.size(), MostShared); ++number) {
        Work& work = _works[number];
        const int shared = _setOff[number];
        if (shared || !work.IsGuess) work = {work.Object, work.Place, shared};
    }
}

// ------------------------------------------------------------------------------------------- rounds

void LevelClock::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::Running)
        Begin(NetworkRunner::Current()->Tick());
    else if (event.Phase == GamePhase::RoundResult)
        Begin(0);
}

void LevelClock::OnEvent(const PlatformObjectEvent& event) {
    if (event.EventType == PlatformObjectEvent::E::AllDead) Begin(NetworkRunner::Current()->Tick());
}

void LevelClock::Begin(int tick) {
    if (!IsSpawned() || !HasStateAuthority()) return;
    _begun = tick;
    _setOff.Clear();
}

void LevelClock::OnBegun() {
    for (Work& work : _works) {
        work = {work.Object};
        if (!work.Object) continue;
        work.Object->Rest();
        work.Place = work.Object->PlaceAt(0);
    }
}

}  // namespace Orvanta
