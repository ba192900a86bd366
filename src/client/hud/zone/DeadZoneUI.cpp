#include <algorithm>
#include <cmath>

#include "app/GameWindow.h"
#include "core/Angle.h"
#include "core/Text.h"
#include "data/constants/GamePlayConsts.h"
#include "hud/level/OnScreen.h"
#include "interfaces/Sounds.h"
#include "match/players/AgentManager.h"
#include "match/zone/DeadZoneController.h"
#include "match/zone/DeadZoneEvent.h"
#include "presentation/IBaseUI.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// Shows the safe area of a battle run: its borders, the time until it shrinks, and how long the local runner
// survives in the dead zone outside.
class DeadZoneUI final : public IBaseUI, Listeners<FrameEndedEvent, DeadZoneDeathEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const FrameEndedEvent& frame) override;
    void OnEvent(const DeadZoneDeathEvent& death) override;

    void FollowCenter(Vector3 center, float seconds);
    void ShowSafeArea(Vector2 halfSize) const;
    void ShowClock(const DeadZoneController& zone);
    void ShowThreats(const OVHeroController* runner) const;
    void ShowWayOut(const DeadZoneController& zone, const OVHeroController* runner);
    void ShowSecondsToLive(const OVHeroController& runner);

    Widget _deadZoneRoot, _deadZoneMaskImage, _deathGlow, _clock, _closesIn, _wayOut, _arrow;
    Text _secondsUntil, _secondsToLive;
    BIND(_deadZoneRoot, _deadZoneMaskImage, _deathGlow, _clock, _closesIn, _wayOut, _arrow, _secondsUntil,
        _secondsToLive)

    Vector3 _center;        // of the safe area
    Vector3 _drawnAreaLag;  // how far the drawn safe area must still move to reach _center
    int _shownSecondsUntilShrinking = 0, _shownSecondsToLive = 0;
};
REGISTER_COMPONENT(DeadZoneUI)

// Returns null while the player has no runner in the race.
static const OVHeroController* FindActiveLocalRunner() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    return runner && runner->IsSpawned() && runner->IsActivated() ? runner : nullptr;
}

void DeadZoneUI::OnEvent(const FrameEndedEvent& frame) {
    const DeadZoneController* zone = DeadZoneController::Instance->Get();
    const bool isShown =
        zone && zone->IsSpawned() && zone->IsDangerous() && OV::CurrentPhase() == GamePhase::Running;
    if (!isShown) return _deadZoneRoot.SetActive(false);
    FollowCenter(zone->Center(), float(frame.Seconds));
    ShowSafeArea(zone->SafeDistance());
    _deadZoneMaskImage.SetSetting("shrinkProgress", zone->ShrinkProgress());
    ShowClock(*zone);
    const OVHeroController* runner = FindActiveLocalRunner();
    ShowThreats(runner);
    ShowWayOut(*zone, runner);
    _deadZoneRoot.SetActive(true);
}

// Shows a glow where a runner has died. If this place is out of view, the glow is at the edge of the screen.
void DeadZoneUI::OnEvent(const DeadZoneDeathEvent& death) {
    const Vector2 point = OnScreen(death.Place).Point;
    _deathGlow.SetScreenPoint(
        {std::clamp(point.x, 0.f, Camera::Screen.x), std::clamp(point.y, 0.f, Camera::Screen.y)});
    _deathGlow.Play("Fade");
}

// Updates the centre of the safe area. When a runner dies, the centre jumps, and the drawn area follows it
// smoothly. But when the area appears, it is at the right place at once.
void DeadZoneUI::FollowCenter(Vector3 center, float seconds) {
    constexpr float maxNormalStep = 1;  // cells in one frame; a longer step is a jump
    constexpr float followSpeed = 5;
    const Vector3 step = center - _center;
    _center = center;
    if (step.Length() > maxNormalStep) _drawnAreaLag += step;
    _drawnAreaLag *= std::exp(-followSpeed * seconds);
    const bool hasJustAppeared = !_deadZoneRoot.ActiveSelf();
    if (hasJustAppeared) _drawnAreaLag = {};
}

// Shows the safe area by drawing the dead zone around it: `_deadZoneMaskImage` gets the position and size of
// the safe area, and the QML file draws the dead zone outside of this item. After a jump of the centre, the
// drawn area lags behind the real one for a moment.
void DeadZoneUI::ShowSafeArea(Vector2 halfSize) const {
    // Limits the size of the drawn area, which can be much larger than the screen. Its borders are at most
    // this many screen points outside the screen, where they are invisible anyway.
    constexpr float maxDistance = 600;
    const Vector3 drawnCenter = _center - _drawnAreaLag;
    const auto cornerOnScreen = [&](Vector2 cornerOffset) {
        const Vector2 point = OnScreen(drawnCenter + cornerOffset).Point;
        return Vector2{std::clamp(point.x, -maxDistance, Camera::Screen.x + maxDistance),
            std::clamp(point.y, -maxDistance, Camera::Screen.y + maxDistance)};
    };
    const Vector2 lowerLeft = cornerOnScreen(-halfSize), upperRight = cornerOnScreen(halfSize);
    const Vector2 upperLeft{lowerLeft.x, upperRight.y};
    _deadZoneMaskImage.SetScreenPoint(upperLeft);
    _deadZoneMaskImage.SetSize(upperRight - lowerLeft);
}

// Shows the time until the safe area shrinks. When it begins to shrink, the text `_closesIn` appears: "The
// dead zone is closing in!"
void DeadZoneUI::ShowClock(const DeadZoneController& zone) {
    const int secondsUntilShrinking = int(std::ceil(zone.SecondsUntilShrinking()));
    const bool willShrink = secondsUntilShrinking > 0;
    _clock.SetActive(willShrink);
    if (_shownSecondsUntilShrinking == secondsUntilShrinking) return;
    _shownSecondsUntilShrinking = secondsUntilShrinking;
    _secondsUntil.Set(Format("{0}", secondsUntilShrinking));
    constexpr int countdownSeconds = 10;  // the clock beats in the last seconds
    if (willShrink && secondsUntilShrinking <= countdownSeconds) _clock.Play("Beat");
    // Plays only once: while the area shrinks, the number stays 0, so this function returns earlier.
    if (zone.IsShrinking()) _closesIn.Play("Alarm");
}

// Shows the sides from which the dead zone can reach the player. The side towards the leader is hidden,
// because it would cover the way ahead. Players who are out and watch see no sides at all, and neither does
// the leader, whom the zone doesn't hurt.
void DeadZoneUI::ShowThreats(const OVHeroController* runner) const {
    const OVHeroController* leader = AgentManager::GetAgentFromRank(1);
    const bool isThreatened = runner && runner != leader;
    Vector3 toLeader;
    if (isThreatened && leader) toLeader = leader->Object().Position() - runner->Object().Position();
    constexpr float jumpHeight = 3;  // cells; a smaller difference in height may only be a jump
    const bool isLeaderLeft = toLeader.x < 0;
    const bool isLeaderRight = toLeader.x > 0;
    const bool isLeaderBelow = toLeader.y <= -jumpHeight;
    const bool isLeaderAbove = toLeader.y >= jumpHeight;
    _deadZoneMaskImage.SetSetting("fromLeft", isThreatened && !isLeaderLeft);
    _deadZoneMaskImage.SetSetting("fromRight", isThreatened && !isLeaderRight);
    _deadZoneMaskImage.SetSetting("fromBelow", isThreatened && !isLeaderBelow);
    _deadZoneMaskImage.SetSetting("fromAbove", isThreatened && !isLeaderAbove);
}

// While the runner is in the dead zone, shows the way to the safe area, and how many seconds the runner
// survives.
void DeadZoneUI::ShowWayOut(const DeadZoneController& zone, const OVHeroController* runner) {
    const bool isInDeadZone = runner && zone.Hurts(*runner);
    _wayOut.SetActive(isInDeadZone);
    if (!isInDeadZone) return;
    const Vector3 runnerFeet = runner->EffectTransform().Position();
    const Vector3 runnerChest = runnerFeet + Vector3::Up();
    const Vector2 direction = (zone.Center() - runnerChest).xy().Normalized();
    constexpr float arrowDistance = 3;  // cells
    _arrow.SetScreenPoint(OnScreen(runnerChest + direction * arrowDistance).Point);
    _arrow.SetSetting("clockwiseAngle", -AngleOf(direction));
    ShowSecondsToLive(*runner);
}

// Shows how many seconds the runner survives in the dead zone. Each time this number changes, the arrow to
// the safe area pulses and a sound is played.
void DeadZoneUI::ShowSecondsToLive(const OVHeroController& runner) {
    const float damagePerSecond =
        runner.Stats().GetValue(StatType::MaxHp) * DataManager::GamePlay->DeadZoneDamageHpPercent;
    const int secondsToLive = damagePerSecond > 0 ? int(std::ceil(runner.CurrentHp / damagePerSecond)) : 0;
    if (_shownSecondsToLive == secondsToLive) return;
    _shownSecondsToLive = secondsToLive;
    _secondsToLive.Set(Format("{0}", secondsToLive));
    _arrow.Play("Beat");
    Sounds->Play(SoundName::TooFarBehind, SameClipPlayType::StopAndPlay);
}

}  // namespace Orvanta
