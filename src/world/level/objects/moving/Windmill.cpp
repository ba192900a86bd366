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

// A fan that warns, and then blows away the agents in front of it. It does so at intervals, or when a
// TriggerEvent with its ID sets it off.
class Windmill final : public ClockworkObject,
                       public IFromInteractionSave<UserWindmillSave>,
                       Listener<TriggerEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const TriggerEvent& event) override {
        if (_isTriggerAction && event.TriggerID == _triggerID) StartAction();
    }
    enum State { Rests, Warns, Blows };

    void SetUserData(const UserWindmillSave& save) override;
    void Reset() override { SetState(Rests); }
    void Update(float time) override;
    float TimeSinceBlast(float time) const;
    void SetState(State state);
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    int _skillID = 0;
    float _boostDelay = 0.5f;   // seconds for which its buffs last
    float _effectTime = 0.75f;  // seconds for which it blows
    int _windmillWarningSound = -1, _windmillLaunchSound = -1;
    TEMPLATE_FIELDS(_skillID, _boostDelay, _effectTime, _windmillWarningSound, _windmillLaunchSound)

    Vector3 _velocity;
    float _delayLaunch = 1.5f;  // seconds of warning before each blast
    float _delayLoop = 5;       // seconds from a blast to the next warning
    bool _isTriggerAction = false;
    int _triggerID = 1;
    State _state = Rests;
    // The agents that the current blast has hit and that are still in its area.
    std::set<PlayerRef> _blownAgents;
};
REGISTER_COMPONENT(Windmill)

// At an angle of 0 degrees, the fan blows to the left. `Width` is the number of cells that the blast reaches.
void Windmill::SetUserData(const UserWindmillSave& save) {
    constexpr float maxDelay = 3600, maxSpeed = 100;
    _isTriggerAction = save.IsTriggerAction;
    _triggerID = save.TriggerID;
    _delayLaunch = std::clamp(save.DelayLaunch, 0.f, maxDelay);
    _delayLoop = std::clamp(save.DelayLoop, _effectTime, maxDelay);
    const Quaternion rotation = Quaternion::About({0, 0, 1}, save.Angle + 180);  // the template blows right
    _velocity = rotation * Vector3{std::clamp(save.ForceMultiplier, -maxSpeed, maxSpeed), 0};
    Object().SetRotation(rotation);

    const float reach = float(std::max(save.Width, 1));
    const float middleOfBlast = (reach + 1) / 2;  // the blast begins at the edge of the fan's own cell
    BoxCollider& area = *Object().Get<BoxCollider>();
    area.SetSize({reach, area.Size().y});
    area.SetOffset({middleOfBlast, 0});
    Visual& model = *Object().Find("Model")->Get<Visual>();
    model.Set("reach", reach);
    model.SetBounds({{reach / 2, 0}, {reach + 2, 3, 3}});  // contains the fan and the blast
}

// Returns the seconds since the current blast began. Between two blasts, returns the seconds until the next
// one as a negative number.
float Windmill::TimeSinceBlast(float time) const {
    if (_isTriggerAction) {
        const std::optional<float> actionTime = ActionTime();
        if (actionTime) return *actionTime - _delayLaunch;  // an action begins with the warning
        const float beforeWarning = -_delayLaunch - 1;      // any time at which the windmill rests
        return beforeWarning;
    }
    // Each cycle begins with a blast and ends with the warning of the next one. Only the first cycle has no
    // blast.
    const float cycleDuration = _delayLoop + _delayLaunch;
    const float cycleTime = std::fmod(time, cycleDuration);
    const bool isFirstCycle = time < cycleDuration;
    const bool isBlowing = !isFirstCycle && cycleTime < _effectTime;
    if (isBlowing) return cycleTime;
    const float timeUntilBlast = cycleDuration - cycleTime;
    return -timeUntilBlast;
}

void Windmill::Update(float time) {
    const float sinceBlast = TimeSinceBlast(time);
    if (sinceBlast >= _effectTime) EndAction();
    if (sinceBlast >= 0 && sinceBlast < _effectTime)
        SetState(Blows);
    else if (sinceBlast < 0 && sinceBlast >= -_delayLaunch)
        SetState(Warns);
    else
        SetState(Rests);
}

void Windmill::SetState(State state) {
    if (_state == state) return;
    _state = state;
    _blownAgents.clear();
    ShowState(state);
    if (state == Warns) Sounds->Play(_windmillWarningSound, Object(), SameClipPlayType::Skip);
    if (state == Blows) Sounds->Play(_windmillLaunchSound, Object(), SameClipPlayType::Skip);
}

void Windmill::OnTriggerStay(Collider& other) {
    if (_state != Blows) return;
    Agent* agent = AgentOf(other);
    if (!agent || !IsSimulatedHere(*agent) || agent->IsDead()) return;
    const bool isNewlyHit = _blownAgents.insert(agent->GetPlayerRef()).second;
    if (!isNewlyHit) return;
    BoostTrigger::StartBoost(
        {.Kind = BoostController::KindType::SmallBoost, .Agent = *agent, .Velocity = _velocity});
    if (!agent->HasStateAuthority()) return;
    constexpr int skillLevel = 1;
    BuffList buffs = BuffsOfSkill(_skillID, skillLevel, agent->GetNetworkId());
    // The buffs last for _boostDelay seconds, whatever duration the skill gives them.
    for (auto& [buff, data] : buffs) data.EndTick = AfterSeconds(_boostDelay);
    agent->ApplyEffects(buffs);
}

void Windmill::OnTriggerExit(Collider& other) {
    if (const Agent* agent = AgentOf(other)) _blownAgents.erase(agent->GetPlayerRef());
}

}  // namespace Orvanta
