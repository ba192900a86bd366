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
            return Start(DataManager::GamePlay->DeadZoneStartTime);
        case StartImmediately:
            return Start(/*secondsUntilShrinking=*/0);
        case Shrink: {
            constexpr int skippedSeconds = 15;
            if (DeadZoneStartTick) DeadZoneStartTick -= skippedSeconds * NetworkRunner::TicksPerSecond;
            return;
        }
        case Off:
        case Stop:
            IsOn = false;
            DeadZoneStartTick = 0;
            return;
    }
}

void DeadZoneController::Start(float secondsUntilShrinking) {
    IsOn = _isAllowed;
    DeadZoneStartTick = _isAllowed ? AfterSeconds(secondsUntilShrinking) : 0;
}

// -------------------------------------------------------------------------------- size and position

std::optional<float> DeadZoneController::SecondsOfShrinking() const {
    if (!IsOn || !DeadZoneStartTick) return std::nullopt;
    return SecondsSince(DeadZoneStartTick);
}

// The zone shrinks to its minimum size, keeps it for a while, and then closes completely.
Vector2 DeadZoneController::Size() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 fullSize{zone.DeadZoneStartWidth, zone.DeadZoneStartHeight};
    const Vector2 minimumSize{zone.DeadZoneMinimumWidth, zone.DeadZoneMinimumHeight};
    const float aspectRatio = fullSize.x / fullSize.y;
    const auto shrink = [aspectRatio](Vector2 size, float lostHeight, Vector2 limit) {
        const float lostWidth = lostHeight * aspectRatio;
        return Vector2{std::max(size.x - lostWidth, limit.x), std::max(size.y - lostHeight, limit.y)};
    };
    const float seconds = SecondsOfShrinking().value_or(0);
    if (seconds <= 0) return fullSize;
    // Width and height shrink at the same time. The minimum size is reached when both have their minimum.
    const float heightToLose =
        std::max((fullSize.x - minimumSize.x) / aspectRatio, fullSize.y - minimumSize.y);
    const float secondsToMinimum = heightToLose / zone.DeadZoneDecreaseSpeed;
    const float secondsOfClosing = seconds - secondsToMinimum - zone.DeadZoneLastPhaseStartTime;
    if (secondsOfClosing <= 0) return shrink(fullSize, seconds * zone.DeadZoneDecreaseSpeed, minimumSize);
    return shrink(minimumSize, secondsOfClosing * zone.DeadZoneLastPhaseSpeed, Vector2());
}

float DeadZoneController::ShrinkProgress() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const float widthToLose = zone.DeadZoneStartWidth - zone.DeadZoneMinimumWidth;
    const float lostWidth = zone.DeadZoneStartWidth - Size().x;
    return widthToLose > 0 ? std::clamp(lostWidth / widthToLose, 0.f, 1.f) : 1;
}

// Returns the size of a screen point in the level, in cells, as seen from the default camera distance.
static float CellsPerScreenPoint() {
    return 2 * HalfViewSize().y / Camera::Screen.y;
}

Vector2 DeadZoneController::SafeDistance() const {
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 halfSize = Size() * 0.5f + Vector2{zone.DeadZoneWidthOffset, zone.DeadZoneHeightOffset};
    return halfSize * CellsPerScreenPoint();
}

Vector3 DeadZoneController::Center() const {
    const Vector3 middle = AgentManager::GetMiddle();
    const OVHeroController* leader = AgentManager::GetAgentFromRank(1);
    if (!leader) return middle;
    const GamePlayValues& zone = *DataManager::GamePlay;
    const Vector2 margin{zone.DeadZoneMarginWidth, zone.DeadZoneMarginHeight};
    // If the leader is farther from the middle than this, the zone moves by the rest of the distance.
    const Vector2 maxDistance = (Size() * 0.5f - margin) * CellsPerScreenPoint();
    const Vector3 leaderOffset = leader->Object().Position() - middle;
    const auto excess = [](float distance, float limit) {
        limit = std::max(limit, 0.f);
        return distance - std::clamp(distance, -limit, limit);
    };
    return middle + Vector3{excess(leaderOffset.x, maxDistance.x), excess(leaderOffset.y, maxDistance.y)};
}

bool DeadZoneController::IsOutside(const OVHeroController& runner) const {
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
    _isShrinking = SecondsOfShrinking() >= 0.f;
    if (_isShrinking && !wasShrinking) {
        CameraFollowerEvent::Trigger(CameraFollowerEvent::E::StartDeadZone);
        Sounds->Play(SoundName::DeadZone, SameClipPlayType::StopAndPlay);
    }
    if (IsOn && HasStateAuthority()) HurtRunnersOutside();
}

// Called in each tick. When the first runner dies outside, the zone starts to shrink.
void DeadZoneController::HurtRunnersOutside() {
    const float damagePerMaxHp =
        DataManager::GamePlay->DeadZoneDamageHpPercent / NetworkRunner::TicksPerSecond;
    std::vector<OVHeroController*> runnersOutside = AgentManager::AllAgents();
    std::erase_if(runnersOutside, [this](const OVHeroController* runner) { return !IsOutside(*runner); });
    for (OVHeroController* runner : runnersOutside) {
        if (runner->State == NetState::Dead) continue;
        const float damage = runner->Stats().GetValue(StatType::MaxHp) * damagePerMaxHp;
        runner->ApplyDamage(PlayerRef(), damage, /*showText=*/false);
        if (runner->CurrentHp > 0) continue;
        Metrics->Count(runner->GetPlayerRef(), "agent_dead");
        const bool waitsToShrink = SecondsOfShrinking() < 0.f;
        if (waitsToShrink) DeadZoneStartTick = Runner().Tick();
    }
}

// Returns the position itself if it is in view, otherwise the nearest position in view. It is used for the
// effect of a death, so that players also see it for runners who were left behind.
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
