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

int LevelClock::Register(ClockworkObject& object) {
    if (_entries.size() == MaxSharedObjects)
        DebugPrint::LogWarning("LevelSpawner",
            "The level has more than {0} moving objects. The others can't be set off.", MaxSharedObjects);
    _entries.push_back({&object});
    return int(_entries.size()) - 1;
}

// Returns true if the object, at this position, would be in or near the view of any player.
static bool IsNearRunner(const ClockworkObject& object, Vector3 position) {
    constexpr Vector3 viewReach{32, 20};  // cells from the runner, with a margin
    const Vector3 center = position + object.ColliderBounds().Center;
    const Vector3 reach = viewReach + object.ColliderBounds().Size * 0.5f;
    return std::ranges::any_of(AgentManager::AllAgents(), [&](const OVHeroController* runner) {
        const Vector3 offset = runner->Object().Position() - center;
        return std::abs(offset.x) < reach.x && std::abs(offset.y) < reach.y;
    });
}

void LevelClock::Tick() {
    if (!IsRoundRunning()) return;
    const int currentTick = Runner().Tick();
    EndMispredictedActions(currentTick);
    const float time = float(currentTick - _startTick) / NetworkRunner::TicksPerSecond;
    for (Entry& entry : _entries) {
        ClockworkObject* object = entry.Object.Get();
        if (!object || !object->Enabled()) continue;
        const Vector3 position = object->PositionAt(time);
        // An object that is far from all runners isn't updated, so it stands still at LastPosition. If a
        // runner comes near that position, update the object, because the player would see it there.
        if (!IsNearRunner(*object, position) && !IsNearRunner(*object, entry.LastPosition)) continue;
        entry.LastPosition = position;
        object->Update(time);
    }
}

// ------------------------------------------------------------------------------------------ actions

void LevelClock::StartAction(int number) {
    Entry& entry = _entries[size_t(number)];
    const bool canBeReplicated = size_t(number) < MaxSharedObjects;
    if (!IsRoundRunning() || entry.IsInAction() || !canBeReplicated) return;
    entry.ActionStartTick = Runner().Tick();
    entry.IsPredicted = !HasStateAuthority();
    if (HasStateAuthority()) _actionStartTicks.Set(size_t(number), entry.ActionStartTick);
}

void LevelClock::EndAction(int number) {
    Entry& entry = _entries[size_t(number)];
    const bool mayEnd = entry.IsPredicted || HasStateAuthority();
    if (!entry.IsInAction() || !mayEnd) return;
    entry.EndAction();
    if (HasStateAuthority()) _actionStartTicks.Set(size_t(number), NoTick);
}

// A client starts an action without waiting for the authority. If the authority doesn't confirm the action in
// time, it hasn't happened there, so this function ends it.
void LevelClock::EndMispredictedActions(int currentTick) {
    constexpr int maxPredictionTicks = NetworkRunner::TicksPerSecond;
    for (Entry& entry : _entries) {
        const bool isMispredicted =
            entry.IsPredicted && currentTick > entry.ActionStartTick + maxPredictionTicks;
        if (isMispredicted) entry.EndAction();
    }
}

void LevelClock::OnActionsChanged() {
    for (size_t number = 0; number < std::min(_entries.size(), MaxSharedObjects); ++number) {
        Entry& entry = _entries[number];
        const int startTick = _actionStartTicks[number];
        const bool isUnconfirmed = entry.IsPredicted && startTick == NoTick;
        if (isUnconfirmed) continue;  // the authority may not know of the action yet
        entry.ActionStartTick = startTick;
        entry.IsPredicted = false;
    }
}

// ------------------------------------------------------------------------------------------- rounds

void LevelClock::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::Running)
        SetStartTick(NetworkRunner::Current()->Tick());
    else if (event.Phase == GamePhase::RoundResult)
        SetStartTick(NoTick);
}

void LevelClock::OnEvent(const PlatformObjectEvent& event) {
    if (event.EventType == PlatformObjectEvent::E::AllDead) SetStartTick(NetworkRunner::Current()->Tick());
}

void LevelClock::SetStartTick(int tick) {
    if (!IsSpawned() || !HasStateAuthority()) return;
    _startTick = tick;
    _actionStartTicks.Clear();
}

void LevelClock::OnStartTickChanged() {
    for (Entry& entry : _entries) {
        entry.EndAction();
        if (!entry.Object) continue;
        entry.Object->Reset();
        entry.LastPosition = entry.Object->PositionAt(0);
    }
}

}  // namespace Orvanta
