#include "match/zone/DeadZoneController.h"

#include <algorithm>
#include <cmath>

#include "core/Color.h"
#include "data/constants/GamePlayConsts.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Metrics.h"
#include "interfaces/Sounds.h"
#include "match/camera/CameraFollowerEvent.h"
#include "match/camera/HalfViewSize.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/AgentManager.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/StatsStorage.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(DeadZoneController)

// ------------------------------------------------------------------------------------------- events

void DeadZoneController::OnEvent(const DeadZoneEvent& event) {
    using enum DeadZoneEvent::E;
    if (event.EventType == On || event.EventType == StartImmediately) _isAllowed = true;
    if (event.EventType == Off) _isAllowed = false;
    if (!IsSpawned() || !HasStateAuthority()) return;
    switch (event.EventType) {
        case On:
        case StartTimer:
            return Begin(DataManager::GamePlay->DeadZoneStartTime);
        case StartImmediately:
            return Begin(0);
        case Shrink:
            if (DeadZoneStartTick) DeadZoneStartTick -= 15 * NetworkRunner::TicksPerSecond;
            return;
        case Off:
        case Stop:
            IsOn = false;
            DeadZoneStartTick = 0;
            return;
    }
}

void DeadZoneController::Begin(float delay) {
    IsOn = _isAllowed;
    DeadZoneStartTick = _isAllowed ? AfterSeconds(delay) : 0;
}

// -------------------------------------------------------------------------------- size and position

std::optional<float> DeadZoneController::SecondsOfShrinking() const {
    if (!IsOn || !DeadZoneStartTick) return std::nullopt;
    return SecondsSince(DeadZoneStartTick);
}

// The zone shrinks to its minimum size, keeps it for a while, and then closes completely.
Vector2 DeadZoneController::Size() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 start{zone.DeadZoneStartWidth, zone.DeadZoneStartHeight};
    const Vector2 minimum{zone.DeadZoneMinimumWidth, zone.DeadZoneMinimumHeight};
    const Vector2 pace{start.x / start.y, 1};  // keeps the ratio of width and height
    const auto shrunk = [&](Vector2 from, float by, Vector2 least) {
        return Vector2{std::max(from.x - by * pace.x, least.x), std::max(from.y - by, least.y)};
    };
    const float seconds = SecondsOfShrinking().value_or(0);
    if (seconds <= 0) return start;
    const float untilMinimum =
        std::max((start.x - minimum.x) / pace.x, start.y - minimum.y) / zone.DeadZoneDecreaseSpeed;
    const float last = seconds - untilMinimum - zone.DeadZoneLastPhaseStartTime;
    if (last <= 0) return shrunk(start, seconds * zone.DeadZoneDecreaseSpeed, minimum);
    return shrunk(minimum, last * zone.DeadZoneLastPhaseSpeed, {});
}

float DeadZoneController::Closed() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const float way = zone.DeadZoneStartWidth - zone.DeadZoneMinimumWidth;
    return way > 0 ? std::clamp((zone.DeadZoneStartWidth - Size().x) / way, 0.f, 1.f) : 1;
}

// Returns the size of a screen point in the level, in cells, as seen from the default camera distance.
static float UnitsAPoint() {
    return 2 * HalfViewSize().y / Camera::Screen.y;
}

Vector2 DeadZoneController::SafeDistance() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 half = Size() * 0.5f + Vector2{zone.DeadZoneWidthOffset, zone.DeadZoneHeightOffset};
    return half * UnitsAPoint();
}

Vector3 DeadZoneController::Center() const {
    const Vector3 middle = AgentManager::GetMiddle();
    const OVHeroController* leader = AgentManager::GetAgentFromRank(1);
    if (!leader) return middle;
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 room =
        (Size() * 0.5f - Vector2{zone.DeadZoneMarginWidth, zone.DeadZoneMarginHeight}) * UnitsAPoint();
    const Vector3 ahead = leader->Object().Position() - middle;
    const auto beyond = [](float way, float limit) {
        limit = std::max(limit, 0.f);
        return way - std::clamp(way, -limit, limit);
    };
    return middle + Vector3{beyond(ahead.x, room.x), beyond(ahead.y, room.y)};
}

bool DeadZoneController::IsOutside(const OVHeroController& runner) const {
    if (!IsOn || runner.Rank == 1) return false;
    const Vector3 away = runner.Object().Position() - Center();
    const Vector2 safe = SafeDistance();
    const bool isClosed = Size() == Vector2();  // or runners right beside the leader would be safe
    return isClosed || std::abs(away.x) > safe.x || std::abs(away.y) > safe.y;
}

// ------------------------------------------------------------------------------------------- effects

void DeadZoneController::Tick() {
    const bool wasClosingIn = std::exchange(_isClosingIn, SecondsOfShrinking() >= 0.f);
    if (_isClosingIn && !wasClosingIn) {
        CameraFollowerEvent::Trigger(CameraFollowerEvent::E::StartDeadZone);
        Sounds->Play(SoundName::DeadZone, SameClipPlayType::StopAndPlay);
    }
    if (!IsOn || !HasStateAuthority()) return;

    const float share = DataManager::GamePlay->DeadZoneDamageHpPercent / NetworkRunner::TicksPerSecond;
    std::vector<OVHeroController*> outside = AgentManager::AllAgents();
    std::erase_if(outside, [this](const OVHeroController* runner) { return !IsOutside(*runner); });
    for (OVHeroController* runner : outside) {
        if (runner->State == NetState::Dead) continue;
        runner->ApplyDamage({}, runner->Stats().GetValue(StatType::MaxHp) * share, false);
        if (runner->CurrentHp <= 0) Metrics->Count(runner->GetPlayerRef(), "agent_dead");
        const bool isFirst = SecondsOfShrinking() < 0.f;
        if (isFirst && runner->CurrentHp <= 0) DeadZoneStartTick = Runner().Tick();  // start to shrink now
    }
}

// Returns the position itself if it is in view, otherwise the nearest one in view. So players also see the
// death of runners who were left behind.
static Vector3 IntoPicture(Vector3 place) {
    static constexpr float inside = 4.5f;  // cells from the edge, where the indicators of other runners are
    const Camera& eye = MainCamera();
    const Vector3 away = place - eye.Position;
    const Vector2 seen = eye.HalfExtent(std::abs(away.z));
    const auto into = [](float way, float half) {
        const float limit = std::max(half - inside, 0.f);
        return std::clamp(way, -limit, limit);
    };
    return eye.Position + Vector3{into(away.x, seen.x), into(away.y, seen.y), away.z};
}

void DeadZoneController::OnDeadEffect(const GameObject& runner) {
    const Vector3 place = IsOn ? IntoPicture(runner.Position()) : runner.Position();
    if (IsOn) Post(DeadZoneDeathEvent{runner.Position()});
    ShowEffect("VP_vfx_characterdead_red", place);
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, place,
        LocalizationManager::Get("dead_zone_dead"), Color{1, 0.2706f, 0, 1}, 2);
}

}  // namespace Orvanta
