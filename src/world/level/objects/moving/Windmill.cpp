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
    void SetReach(float cells);
    void Reset() override { SetState(Rests); }
    void Update(float time) override;
    void UpdateAction();
    State StateInLoop(float time) const;
    void SetState(State state);
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    int _skillID = 0;              // the skill whose buffs the blast gives to agents
    float _buffDuration = 0.5f;    // seconds
    float _blastDuration = 0.75f;  // seconds
    int _windmillWarningSound = -1, _windmillLaunchSound = -1;
    TEMPLATE_FIELDS(_skillID, _buffDuration, _blastDuration, _windmillWarningSound, _windmillLaunchSound)

    Vector3 _velocity;
    float _delayLaunch = 1.5f;  // seconds of warning before each blast
    float _delayLoop = 5;       // seconds from the beginning of a blast to the next warning
    bool _isTriggerAction = false;
    int _triggerID = 1;
    State _state = Rests;
    // The agents that the current blast has hit and that are still in its area.
    std::set<PlayerRef> _agentsHitByBlast;
};
REGISTER_COMPONENT(Windmill)

void Windmill::SetUserData(const UserWindmillSave& save) {
    constexpr float maxDelay = 3600, maxSpeed = 100;
    _isTriggerAction = save.IsTriggerAction;
    _triggerID = save.TriggerID;
    _delayLaunch = std::clamp(save.DelayLaunch, 0.f, maxDelay);
    _delayLoop = std::clamp(save.DelayLoop, _blastDuration, maxDelay);  // the blast is a part of this delay
    const float angleFromRight = save.Angle + 180;  // at an Angle of 0, the fan blows to the left
    const Quaternion rotation = Quaternion::About({0, 0, 1}, angleFromRight);
    Object().SetRotation(rotation);
    const float speed = std::clamp(save.ForceMultiplier, -maxSpeed, maxSpeed);
    _velocity = rotation * Vector3{speed, 0};
    SetReach(float(std::max(save.Width, 1)));
}

// Sets how far the fan blows. The blast begins at the edge of the fan's own cell.
void Windmill::SetReach(float cells) {
    const float middleOfBlast = (cells + 1) / 2;
    BoxCollider& area = *Object().Get<BoxCollider>();
    area.SetSize({cells, area.Size().y});
    area.SetOffset({middleOfBlast, 0});
    Visual& model = *Object().Find("Model")->Get<Visual>();
    model.Set("reach", cells);
    model.SetBounds({{cells / 2, 0}, {cells + 2, 3, 3}});  // contains the fan and the blast
}

void Windmill::Update(float time) {
    if (_isTriggerAction)
        UpdateAction();
    else
        SetState(StateInLoop(time));
}

// Updates a windmill that is set off by TriggerEvents. Each event starts an action: a warning and a blast.
void Windmill::UpdateAction() {
    const std::optional<float> actionTime = ActionTime();
    if (!actionTime) return SetState(Rests);
    const float blastTime = *actionTime - _delayLaunch;  // negative during the warning
    if (blastTime < 0) return SetState(Warns);
    if (blastTime < _blastDuration) return SetState(Blows);
    EndAction();
    SetState(Rests);
}

// Returns the state of a windmill that blows at intervals. Each cycle begins with a blast and ends with the
// warning of the next blast. Only the first cycle begins without a blast.
Windmill::State Windmill::StateInLoop(float time) const {
    const float cycleDuration = _delayLoop + _delayLaunch;  // _delayLaunch is the duration of the warning
    const float cycleTime = std::fmod(time, cycleDuration);
    const bool isFirstCycle = time < cycleDuration;
    if (cycleTime < _blastDuration && !isFirstCycle) return Blows;
    const float timeUntilNextBlast = cycleDuration - cycleTime;
    return timeUntilNextBlast <= _delayLaunch ? Warns : Rests;
}

void Windmill::SetState(State state) {
    if (_state == state) return;
    _state = state;
    _agentsHitByBlast.clear();
    SetModelState(state);
    if (state == Warns) Sounds->Play(_windmillWarningSound, Object(), SameClipPlayType::Skip);
    if (state == Blows) Sounds->Play(_windmillLaunchSound, Object(), SameClipPlayType::Skip);
}

void Windmill::OnTriggerStay(Collider& other) {
    if (_state != Blows) return;
    Agent* agent = AgentOf(other);
    if (!agent || !IsSimulatedHere(*agent) || agent->IsDead()) return;
    const bool isNewlyHit = _agentsHitByBlast.insert(agent->GetPlayerRef()).second;
    if (!isNewlyHit) return;
    BoostTrigger::StartBoost(
        {.Kind = BoostController::KindType::SmallBoost, .Agent = *agent, .Velocity = _velocity});
    if (!agent->HasStateAuthority()) return;  // a client predicts the boost of its own runner, but no buffs
    constexpr int skillLevel = 1;
    BuffList buffs = BuffsOfSkill(_skillID, skillLevel, agent->GetNetworkId());
    // The buffs last for _buffDuration, whatever duration the skill gives them.
    for (auto& [buff, data] : buffs) data.EndTick = AfterSeconds(_buffDuration);
    agent->ApplyEffects(buffs);
}

void Windmill::OnTriggerExit(Collider& other) {
    if (const Agent* agent = AgentOf(other)) _agentsHitByBlast.erase(agent->GetPlayerRef());
}

}  // namespace Orvanta
