#include <algorithm>
#include <cmath>
#include <set>

#include "collision/Collider.h"
#include "effects/status/BuffList.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/TriggerEvents.h"
#include "level/objects/moving/ClockworkObject.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

// Warns, and then blows away the agents in front of it. It does so regularly, or when a TriggerEvent with its
// ID sets it off.
class Windmill final : public ClockworkObject,
                       public IFromInteractionSave<UserWindmillSave>,
                       Listener<TriggerEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const TriggerEvent& event) override {
        if (_isTriggerAction && event.TriggerID == _triggerID) SetOff();
    }
    enum Mood { Rests, Warns, Blows };

    void SetUserData(const UserWindmillSave& save) override;
    void Rest() override { Change(Rests); }
    void Work(float time) override;
    void Change(Mood mood);
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    int _skillID = 0;
    float _boostDelay = 0.5f;   // in seconds, for which its buffs last
    float _effectTime = 0.75f;  // in seconds, for which it blows
    int _windmillWarningSound = -1, _windmillLaunchSound = -1;
    TEMPLATE_FIELDS(_skillID, _boostDelay, _effectTime, _windmillWarningSound, _windmillLaunchSound)

    Vector3 _velocity;
    float _delayLaunch = 1.5f, _delayLoop = 5;  // seconds
    bool _isTriggerAction = false;
    int _triggerID = 1;
    Mood _mood = Rests;
    std::set<PlayerRef> _blown;  // those in the wind whom the current blast has hit
};
REGISTER_COMPONENT(Windmill)

// At an angle of 0 degrees, the windmill blows to the left. Its width is how many cells the blast reaches.
void Windmill::SetUserData(const UserWindmillSave& save) {
    constexpr float longest = 3600, fastest = 100;
    _isTriggerAction = save.IsTriggerAction;
    _triggerID = save.TriggerID;
    _delayLaunch = std::clamp(save.DelayLaunch, 0.f, longest);
    _delayLoop = std::clamp(save.DelayLoop, _effectTime, longest);
    const Quaternion way = Quaternion::About({0, 0, 1}, save.Angle + 180);
    _velocity = way * Vector3{std::clamp(save.ForceMultiplier, -fastest, fastest), 0};
    Object().SetRotation(way);

    const float width = float(std::max(save.Width, 1));
    BoxCollider& area = *Object().Get<BoxCollider>();
    area.SetSize({width, area.Size().y});
    area.SetOffset({(width + 1) / 2, 0});
    Visual& model = *Object().Find("Model")->Get<Visual>();
    model.Set("reach", width);
    model.SetBounds({{width / 2, 0}, {width + 2, 3, 3}});
}

void Windmill::Work(float time) {
    float sinceBlast = -_delayLaunch - 1;
    if (!_isTriggerAction) {
        const float cycle = _delayLoop + _delayLaunch, into = std::fmod(time, cycle);
        sinceBlast = time >= cycle && into < _effectTime ? into : into - cycle;
    } else if (const std::optional<float> since = SinceSetOff()) {
        sinceBlast = *since - _delayLaunch;
    }
    if (sinceBlast >= _effectTime) CallOff();
    const bool blows = sinceBlast >= 0 && sinceBlast < _effectTime;
    const bool warns = sinceBlast < 0 && sinceBlast >= -_delayLaunch;
    Change(blows ? Blows : warns ? Warns : Rests);
}

void Windmill::Change(Mood mood) {
    if (std::exchange(_mood, mood) == mood) return;
    _blown.clear();
    Look(mood);
    if (mood == Warns) Sounds->Play(_windmillWarningSound, Object(), SameClipPlayType::Skip);
    if (mood == Blows) Sounds->Play(_windmillLaunchSound, Object(), SameClipPlayType::Skip);
}

void Windmill::OnTriggerStay(Collider& other) {
    Agent* agent = _mood == Blows ? AgentOf(other) : nullptr;
    if (!agent || !IsMovedHere(*agent) || agent->IsDead()) return;
    if (!_blown.insert(agent->GetPlayerRef()).second) return;
    BoostTrigger::StartBoost({BoostController::KindType::SmallBoost, *agent, _velocity});
    if (!agent->HasStateAuthority()) return;
    BuffList buffs = BuffsOfSkill(_skillID, 1, agent->GetNetworkId());
    for (auto& [buff, data] : buffs) data.EndTick = AfterSeconds(_boostDelay);
    agent->ApplyEffects(buffs);
}

void Windmill::OnTriggerExit(Collider& other) {
    if (const Agent* agent = AgentOf(other)) _blown.erase(agent->GetPlayerRef());
}

}  // namespace Orvanta
