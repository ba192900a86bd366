#include <limits>

#include "app/GameWindow.h"
#include "core/Clock.h"
#include "hud/level/OnScreen.h"
#include "level/spawner/OVSpawnPoint.h"
#include "match/hud/HudEvents.h"
#include "objects/Scenes.h"
#include "presentation/IBaseUI.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Shows at the start in which direction the race goes.
class DirectionGuideUI final : public IBaseUI, Listeners<DirectionGuideUIEvent, FrameEndedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DirectionGuideUIEvent&) override {
        _endTime = Time().Now() + _duration;
        _direction = 0;
    }
    void OnEvent(const FrameEndedEvent&) override;

    Widget _image;
    BIND(_image)
    float _duration = 2;  // seconds
    TEMPLATE_FIELDS(_duration)
    double _endTime = 0;
    float _direction = 0;  // 1 to the right, -1 to the left; 0 until the local runner exists
};
REGISTER_COMPONENT(DirectionGuideUI)

// Returns the direction in which runners face at the start point nearest to `position`: 1 is right, -1 left.
// The race goes in this direction.
static float RaceDirectionNear(Vector3 position) {
    float direction = 1;
    float nearestDistance = std::numeric_limits<float>::infinity();
    for (const OVSpawnPoint* spawnPoint : LoadedScenes().GetAll<OVSpawnPoint>())
        for (const Ref<GameObject>& start : spawnPoint->ChildPoints) {
            const float distance = Distance(start->Position(), position);
            if (distance >= nearestDistance) continue;
            nearestDistance = distance;
            direction = start->Forward().x < 0 ? -1 : 1;
        }
    return direction;
}

void DirectionGuideUI::OnEvent(const FrameEndedEvent&) {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = runner && Time().Now() < _endTime;
    _image.SetActive(isShown);
    if (!isShown) return;
    if (_direction == 0) _direction = RaceDirectionNear(runner->Object().Position());
    _image.SetSetting("forward", _direction);
    const Vector3 offset{3.5f * _direction, 2.2f};  // in front of the runner, and above the ground
    _image.SetScreenPoint(OnScreen(runner->EffectTransform().Position() + offset).Point);
}

}  // namespace Orvanta
