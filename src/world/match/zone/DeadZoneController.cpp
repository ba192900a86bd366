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
    // While the zone isn't allowed, StartTimer doesn't start it.
    if (event.EventType == On || event.EventType == StartImmediately) _isAllowed = true;
    if (event.EventType == Off) _isAllowed = false;
    if (!IsSpawned() || !HasStateAuthority()) return;
    switch (event.EventType) {
        case On:
        case StartTimer:
            return Start(DataManager::GamePlay->DeadZoneStartTime);
        case StartImmediately:
            return Start(/*secondsUntilShrinking=*/0);
        case Shrink: {  // moves the start back, as if the zone had been shrinking for longer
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
    const float seconds = SecondsOfShrinking().value_or(0);
    if (seconds <= 0) return fullSize;

    // The width shrinks `aspectRatio` times as fast as the height.
    const float aspectRatio = fullSize.x / fullSize.y;
    const auto shrink = [aspectRatio](Vector2 size, float lostHeight, Vector2 smallest) {
        const float lostWidth = lostHeight * aspectRatio;
        return Vector2{std::max(size.x - lostWidth, smallest.x), std::max(size.y - lostHeight, smallest.y)};
    };
    // The height that the zone has lost when its width reaches the minimum.
    const float lostHeightForWidth = (fullSize.x - minimumSize.x) / aspectRatio;
    const float lostHeightForHeight = fullSize.y - minimumSize.y;
    const float secondsUntilMinimum =
        std::max(lostHeightForWidth, lostHeightForHeight) / zone.DeadZoneDecreaseSpeed;
    const float secondsAtMinimum = zone.DeadZoneLastPhaseStartTime;
    const float secondsOfClosing = seconds - secondsUntilMinimum - secondsAtMinimum;
    if (secondsOfClosing <= 0) return shrink(fullSize, seconds * zone.DeadZoneDecreaseSpeed, minimumSize);
    const Vector2 closed;
    return shrink(minimumSize, secondsOfClosing * zone.DeadZoneLastPhaseSpeed, closed);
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
    const Vector3 leaderOffset = leader->Object().Position() - middle;
    // The leader can be this far from the middle of the runners before the zone moves with the leader.
    const Vector2 maxOffset = (Size() * 0.5f - margin) * CellsPerScreenPoint();
    // Returns by how much an offset exceeds the limit, in either direction.
    const auto partBeyond = [](float limit, float offset) {
        limit = std::max(limit, 0.f);
        return offset - std::clamp(offset, -limit, limit);
    };
    return middle + Vector3{partBeyond(maxOffset.x, leaderOffset.x), partBeyond(maxOffset.y, leaderOffset.y)};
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

// Called in each tick. Takes health from the runners outside. If a runner dies from that, the zone starts to
// shrink at once.
void DeadZoneController::HurtRunnersOutside() {
    const float lostPartOfMaxHp =
        DataManager::GamePlay->DeadZoneDamageHpPercent / NetworkRunner::TicksPerSecond;
    std::vector<OVHeroController*> runnersOutside = AgentManager::AllAgents();
    std::erase_if(runnersOutside, [this](const OVHeroController* runner) { return !IsOutside(*runner); });
    for (OVHeroController* runner : runnersOutside) {
        if (runner->State == NetState::Dead) continue;
        const float damage = runner->Stats().GetValue(StatType::MaxHp) * lostPartOfMaxHp;
        runner->ApplyDamage(PlayerRef(), damage, /*showText=*/false);
        if (runner->CurrentHp > 0) continue;
        Metrics->Count(runner->GetPlayerRef(), "agent_dead");
        if (!_isShrinking) DeadZoneStartTick = Runner().Tick();
    }
}

// Returns the nearest position in view. The effect of a death is shown there, so that players also notice the
// death of a runner who is far behind.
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
