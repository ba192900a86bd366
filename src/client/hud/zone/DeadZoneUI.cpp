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

// Shows the dead zone: its borders, the time until it shrinks, and how long the local runner survives in it.
class DeadZoneUI final : public IBaseUI, Listeners<FrameEndedEvent, DeadZoneDeathEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const FrameEndedEvent& frame) override;
    void OnEvent(const DeadZoneDeathEvent& death) override;

    void FollowField(Vector3 center, float seconds);
    void ShowSafeArea(Vector2 half) const;
    void ShowClock(std::optional<float> secondsOfShrinking);
    void ShowThreats(const OVHeroController* runner) const;
    void ShowWayOut(const DeadZoneController& zone, const OVHeroController* runner);

    Widget _deadZoneRoot, _deadZoneMaskImage, _deathGlow, _clock, _closesIn, _wayOut, _arrow;
    Text _secondsUntil, _secondsToLive;
    BIND(_deadZoneRoot, _deadZoneMaskImage, _deathGlow, _clock, _closesIn, _wayOut, _arrow, _secondsUntil,
        _secondsToLive)

    // Centre of the safe area, and the offset from there to the centre that is drawn.
    Vector3 _center, _lag;
    int _shownUntil = 0, _shownToLive = 0;
};
REGISTER_COMPONENT(DeadZoneUI)

void DeadZoneUI::OnEvent(const FrameEndedEvent& frame) {
    const DeadZoneController* zone = DeadZoneController::Instance->Get();
    const bool isShown =
        zone && zone->IsSpawned() && zone->IsDangerous() && OV::CurrentPhase() == GamePhase::Running;
    if (!isShown) return _deadZoneRoot.SetActive(false);
    FollowField(zone->Center(), _deadZoneRoot.ActiveSelf() ? float(frame.Seconds) : INFINITY);
    ShowSafeArea(zone->SafeDistance());
    _deadZoneMaskImage.SetSetting("closed", zone->ShrinkProgress());
    ShowClock(zone->SecondsOfShrinking());
    const OVHeroController* runner = OVHeroController::Local->Get();
    if (runner && (!runner->IsSpawned() || !runner->IsActivated())) runner = nullptr;
    ShowThreats(runner);
    ShowWayOut(*zone, runner);
    _deadZoneRoot.SetActive(true);
}

// Shows a glow where a runner has died in the dead zone. Most of these places are out of view, so their glow
// is at the edge of the screen.
void DeadZoneUI::OnEvent(const DeadZoneDeathEvent& death) {
    const Vector2 point = OnScreen(death.Place).Point;
    _deathGlow.SetScreenPoint(
        {std::clamp(point.x, 0.f, Camera::Screen.x), std::clamp(point.y, 0.f, Camera::Screen.y)});
    _deathGlow.Play("Fade");
}

// When a runner dies, the centre of the safe area jumps. The area on the screen follows it smoothly.
void DeadZoneUI::FollowField(Vector3 center, float seconds) {
    constexpr float longestStep = 1, catchUp = 5;
    const Vector3 step = center - std::exchange(_center, center);
    if (step.Length() > longestStep) _lag -= step;
    _lag *= std::exp(-catchUp * seconds);
}

void DeadZoneUI::ShowSafeArea(Vector2 half) const {
    constexpr float maxDistance = 600;  // points beyond the screen; clamps larger distances
    const auto toScreen = [&](Vector2 corner) {
        const Vector2 point = OnScreen(_center + _lag + corner).Point;
        return Vector2{std::clamp(point.x, -maxDistance, Camera::Screen.x + maxDistance),
            std::clamp(point.y, -maxDistance, Camera::Screen.y + maxDistance)};
    };
    const Vector2 low = toScreen(-half), high = toScreen(half);
    _deadZoneMaskImage.SetScreenPoint({low.x, high.y});
    _deadZoneMaskImage.SetSize(high - low);
}

void DeadZoneUI::ShowClock(std::optional<float> secondsOfShrinking) {
    const int secondsUntilShrinking = int(std::ceil(std::max(-secondsOfShrinking.value_or(0), 0.f)));
    _clock.SetActive(secondsUntilShrinking > 0);
    if (_shownUntil == secondsUntilShrinking) return;
    _shownUntil = secondsUntilShrinking;
    _secondsUntil.Set(Format("{0}", secondsUntilShrinking));
    if (secondsUntilShrinking > 0 && secondsUntilShrinking <= 10) _clock.Play("Beat");
    if (secondsOfShrinking >= 0.f) _closesIn.Play("Alarm");
}

// Shows only the sides from which the dead zone can reach the player. The leader of the race is always safe,
// and so is a player who is out and watches. For all others, the side towards the leader is hidden, because
// it would cover the way ahead.
void DeadZoneUI::ShowThreats(const OVHeroController* runner) const {
    const OVHeroController* leader = AgentManager::GetAgentFromRank(1);
    const bool isSafe = !runner || runner == leader;
    const Vector3 ahead =
        leader && !isSafe ? leader->Object().Position() - runner->Object().Position() : Vector3();
    constexpr float jump = 3;  // cells; smaller differences are only jumps
    _deadZoneMaskImage.SetSetting("fromLeft", !isSafe && ahead.x >= 0);
    _deadZoneMaskImage.SetSetting("fromRight", !isSafe && ahead.x <= 0);
    _deadZoneMaskImage.SetSetting("fromBelow", !isSafe && ahead.y > -jump);
    _deadZoneMaskImage.SetSetting("fromAbove", !isSafe && ahead.y < jump);
}

void DeadZoneUI::ShowWayOut(const DeadZoneController& zone, const OVHeroController* runner) {
    const bool isOutside = runner && zone.IsOutside(*runner);
    _wayOut.SetActive(isOutside);
    if (!isOutside) return;
    const Vector3 place = runner->EffectTransform().Position() + Vector3::Up();
    const Vector2 direction = (zone.Center() - place).xy().Normalized();
    _arrow.SetScreenPoint(OnScreen(place + direction * 3).Point);
    _arrow.SetSetting("way", -AngleOf(direction));
    const float loss =
        runner->Stats().GetValue(StatType::MaxHp) * DataManager::GamePlay->DeadZoneDamageHpPercent;
    const int secondsLeft = loss > 0 ? int(std::ceil(runner->CurrentHp / loss)) : 0;
    if (_shownToLive == secondsLeft) return;
    _shownToLive = secondsLeft;
    _secondsToLive.Set(Format("{0}", secondsLeft));
    _arrow.Play("Beat");
    Sounds->Play(SoundName::TooFarBehind, SameClipPlayType::StopAndPlay);
}

}  // namespace Orvanta
