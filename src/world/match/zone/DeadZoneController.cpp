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
    // Off is posted while a level without a dead zone loads. This object may not be spawned by then.
    if (event.EventType == Off) _isTurnedOff = true;
    if (event.EventType == On || event.EventType == StartImmediately) _isTurnedOff = false;
    if (!IsSpawned() || !HasStateAuthority()) return;
    switch (event.EventType) {
        case On:
        case StartTimer:
            return StartUnlessTurnedOff(DataManager::GamePlay->DeadZoneStartTime);
        case StartImmediately:
            return StartUnlessTurnedOff(/*secondsUntilShrinking=*/0);
        case Shrink: {  // moves the start back, as if the zone had been shrinking for longer
            constexpr int skippedSeconds = 15;
            if (DeadZoneStartTick) DeadZoneStartTick -= skippedSeconds * NetworkRunner::TicksPerSecond;
            return;
        }
        case Off:
        case Stop:  // unlike after Off, StartTimer can start the zone again
            IsOn = false;
            DeadZoneStartTick = 0;
            return;
    }
}

void DeadZoneController::StartUnlessTurnedOff(float secondsUntilShrinking) {
    IsOn = !_isTurnedOff;
    DeadZoneStartTick = _isTurnedOff ? 0 : AfterSeconds(secondsUntilShrinking);
}

// -------------------------------------------------------------------------------- size and position

std::optional<float> DeadZoneController::SecondsSinceShrinkStart() const {
    if (!IsOn || !DeadZoneStartTick) return std::nullopt;
    return SecondsSince(DeadZoneStartTick);
}

float DeadZoneController::SecondsUntilShrinking() const {
    return std::max(-SecondsSinceShrinkStart().value_or(0), 0.f);
}

// Returns the size that is left after some seconds, but at least `minimum`. `speed` is the width and the
// height that are lost per second.
static Vector2 Shrink(Vector2 size, Vector2 speed, float seconds, Vector2 minimum) {
    const Vector2 rest = size - speed * seconds;
    return {std::max(rest.x, minimum.x), std::max(rest.y, minimum.y)};
}

// The zone shrinks to its minimum size, keeps it for a while, and then closes completely.
Vector2 DeadZoneController::Size() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 fullSize{zone.DeadZoneStartWidth, zone.DeadZoneStartHeight};
    const Vector2 minimumSize{zone.DeadZoneMinimumWidth, zone.DeadZoneMinimumHeight};
    const float seconds = SecondsSinceShrinkStart().value_or(0);
    if (seconds <= 0) return fullSize;

    // The table says how much height the zone loses per second. The width shrinks in proportion.
    const Vector2 proportions{fullSize.x / fullSize.y, 1};
    const Vector2 shrinkingSpeed = proportions * zone.DeadZoneDecreaseSpeed;
    const Vector2 closingSpeed = proportions * zone.DeadZoneLastPhaseSpeed;

    const Vector2 sizeToLose = fullSize - minimumSize;
    const float secondsUntilMinimum =
        std::max(sizeToLose.x / shrinkingSpeed.x, sizeToLose.y / shrinkingSpeed.y);
    // In spite of its name, DeadZoneLastPhaseStartTime is a duration: how long the zone keeps its minimum
    // size before it closes.
    const float secondsAtMinimum = zone.DeadZoneLastPhaseStartTime;
    const float secondsOfClosing = seconds - secondsUntilMinimum - secondsAtMinimum;
    if (secondsOfClosing <= 0) return Shrink(fullSize, shrinkingSpeed, seconds, minimumSize);
    constexpr Vector2 closed{0, 0};
    return Shrink(minimumSize, closingSpeed, secondsOfClosing, closed);
}

float DeadZoneController::ShrinkProgress() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const float widthToLose = zone.DeadZoneStartWidth - zone.DeadZoneMinimumWidth;
    const float lostWidth = zone.DeadZoneStartWidth - Size().x;
    return widthToLose > 0 ? std::clamp(lostWidth / widthToLose, 0.f, 1.f) : 1;
}

// Returns how many cells of the level a screen point covers at the default camera distance.
static float CellsPerScreenPoint() {
    return 2 * HalfViewSize().y / Camera::Screen.y;
}

Vector2 DeadZoneController::SafeDistance() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 halfSize = Size() * 0.5f + Vector2{zone.DeadZoneWidthOffset, zone.DeadZoneHeightOffset};
    return halfSize * CellsPerScreenPoint();
}

// Returns the middle of the runners, moved so that the leader stays inside the zone.
Vector3 DeadZoneController::Center() const {
    const Vector3 middle = AgentManager::GetMiddle();
    const OVHeroController* leader = AgentManager::GetAgentFromRank(1);
    if (!leader) return middle;
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 margin{zone.DeadZoneMarginWidth, zone.DeadZoneMarginHeight};
    const Vector3 leaderOffset = leader->Object().Position() - middle;
    // The leader can be this far from the middle of the runners before the zone moves with the leader.
    const Vector2 maxOffsetOnScreen = Size() * 0.5f - margin;  // in screen points
    const Vector2 maxOffset = maxOffsetOnScreen * CellsPerScreenPoint();
    // Returns by how much the offset exceeds the limit in either direction; 0 if it doesn't.
    const auto excess = [](float offset, float limit) {
        limit = std::max(limit, 0.f);
        return offset - std::clamp(offset, -limit, limit);
    };
    return middle + Vector3{excess(leaderOffset.x, maxOffset.x), excess(leaderOffset.y, maxOffset.y)};
}

bool DeadZoneController::Hurts(const OVHeroController& runner) const {
    if (!IsOn || runner.Rank == 1) return false;
    const bool isClosed = Size() == Vector2();
    if (isClosed) return true;  // otherwise runners right beside the leader would be safe
    const Vector3 offset = runner.Object().Position() - Center();
    const Vector2 safeDistance = SafeDistance();
    return std::abs(offset.x) > safeDistance.x || std::abs(offset.y) > safeDistance.y;
}

// ------------------------------------------------------------------------------------------- effects

void DeadZoneController::Tick() {
    const bool wasShrinking = _isShrinking;
    _isShrinking = IsShrinking();
    if (_isShrinking && !wasShrinking) {
        CameraFollowerEvent::Trigger(CameraFollowerEvent::E::StartDeadZone);
        Sounds->Play(SoundName::DeadZone, SameClipPlayType::StopAndPlay);
    }
    if (IsOn && HasStateAuthority()) HurtRunnersOutside();
}

// Called in each tick. Takes health from the runners outside of the zone; inside, they are safe. If a runner
// dies from that, the zone starts to shrink at once, unless it is shrinking already.
void DeadZoneController::HurtRunnersOutside() {
    const float lostSharePerSecond = DataManager::GamePlay->DeadZoneDamageHpPercent;  // 0.1 is 10 %
    const float lostSharePerTick = lostSharePerSecond / NetworkRunner::TicksPerSecond;
    for (OVHeroController* runner : AgentManager::AllAgents()) {
        if (runner->State == NetState::Dead || !Hurts(*runner)) continue;
        const float damage = runner->Stats().GetValue(StatType::MaxHp) * lostSharePerTick;
        runner->ApplyDamage(PlayerRef(), damage, /*showText=*/false);
        const bool hasDied = runner->CurrentHp <= 0;
        if (!hasDied) continue;
        Metrics->Count(runner->GetPlayerRef(), "agent_dead");
        if (!_isShrinking) DeadZoneStartTick = Runner().Tick();
    }
}

// Returns the position in view that is nearest to the given one. The effect of a death is shown there, so
// that players also notice the death of a runner who is far behind.
static Vector3 ClampToView(Vector3 position) {
    static constexpr float margin = 4.5f;  // cells from the edge, where the indicators of other runners are
    const Camera& camera = MainCamera();
    const Vector3 offset = position - camera.Position;
    const Vector2 halfView = camera.HalfExtent(std::abs(offset.z));
    const auto clampOffset = [](float value, float halfExtent) {
        const float limit = std::max(halfExtent - margin, 0.f);
        return std::clamp(value, -limit, limit);
    };
    return camera.Position +
           Vector3{clampOffset(offset.x, halfView.x), clampOffset(offset.y, halfView.y), offset.z};
}

void DeadZoneController::OnDeadEffect(const GameObject& runner) {
    constexpr Color orange{1, 0.2706f, 0, 1};
    constexpr float duration = 2;  // seconds
    const Vector3 position = IsOn ? ClampToView(runner.Position()) : runner.Position();
    if (IsOn) Post(DeadZoneDeathEvent{runner.Position()});
    ShowEffect("VP_vfx_characterdead_red", position);
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, position,
        LocalizationManager::Get("dead_zone_dead"), orange, duration);
}

}  // namespace Orvanta
