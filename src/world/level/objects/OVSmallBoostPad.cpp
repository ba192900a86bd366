#include <algorithm>
#include <map>

#include "collision/Collider.h"
#include "data/buffs/BuffType.h"
#include "data/skills/SkillLevelData.h"
#include "effects/status/BuffList.h"
#include "foundations/Parameters.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// A pad that boosts a runner for a moment in the direction of its arrow. The runner must leave the pad before
// the next boost.
class OVSmallBoostPad final : public PlatformObject, public IFromInteractionSave<UserSmallBoostPadSave> {
    void SetUserData(const UserSmallBoostPadSave& save) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void StartBoost(Agent& agent) const;

    int _skillID = 0;                   // the skill that sets the pad's speed and buffs
    float _boostDuration = 0.5f;        // seconds for which the pad boosts a runner who enters it
    float _buffBoostDuration = 0.125f;  // seconds for which the skill's buffs last
    TEMPLATE_FIELDS(_skillID, _boostDuration, _buffBoostDuration)

    int _skillLevel = 1;
    Vector3 _velocity;
    std::map<PlayerRef, TickTimer> _playerBoostTimers;
};
REGISTER_COMPONENT(OVSmallBoostPad)

void OVSmallBoostPad::SetUserData(const UserSmallBoostPadSave& save) {
    // The speed is a parameter of a skill, which has a level for each boost type, beginning with level 1.
    const int boostType = std::clamp(int(save.BoostType), 0, int(SmallBoostType::Fast));
    _skillLevel = boostType + 1;
    const float speed = GetFloat(DataManager::GetSkillParameters(_skillID, _skillLevel), "boost_speed");
    // An angle of 0 stands for the left. The unrotated model points to the right, hence the 180 degrees.
    const Quaternion rotation = Quaternion::FromEuler({0, 0, save.Angle + 180});
    _velocity = rotation * Vector3{speed, 0};
    GameObject& model = *Object().Find("Model");
    model.SetLocalRotation(rotation);
    model.Get<Visual>()->Set("strength", float(boostType));
}

void OVSmallBoostPad::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    if (!agent || !IsSimulatedHere(*agent) || agent->IsDead() || !IsRaceRunning()) return;
    const auto [timer, isNew] = _playerBoostTimers.try_emplace(agent->GetPlayerRef());
    if (isNew) timer->second = TickTimer::FromSeconds(_boostDuration);
    if (!timer->second.Expired()) StartBoost(*agent);
}

void OVSmallBoostPad::StartBoost(Agent& agent) const {
    BoostTrigger::StartBoost(
        {.Kind = BoostController::KindType::SmallBoost, .Agent = agent, .Velocity = _velocity});
    if (!agent.HasStateAuthority()) return;
    BuffList buffs = BuffsOfSkill(_skillID, _skillLevel, agent.GetNetworkId());
    for (auto& [buff, data] : buffs) data.EndTick = AfterSeconds(_buffBoostDuration);
    agent.ApplyEffects(buffs);
}

void OVSmallBoostPad::OnTriggerExit(Collider& other) {
    Agent* agent = AgentOf(other);
    if (!agent) return;
    const bool wasBoosted = _playerBoostTimers.erase(agent->GetPlayerRef()) > 0;
    if (wasBoosted && agent->HasStateAuthority() && agent->HasNetworkBuff(BuffType::WindBoost)) {
        agent->RemoveStatusEffect(BuffType::WindBoost);
        agent->NetworkCC().BoostDirection = Vector2{};
    }
}

}  // namespace Orvanta
