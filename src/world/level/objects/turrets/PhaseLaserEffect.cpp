#include "level/objects/SavePointManager.h"
#include "level/objects/turrets/LaserEffect.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A laser that kills. It goes through a list of phases and stays in the last one. Each phase multiplies the
// length and the speed that the map sets.
class PhaseLaserEffect final : public LaserEffect {
    void SetUserData(const UserLaserSave& save) override {
        LaserEffect::SetUserData(save);
        _full = _currentPhaseData;
        Enter(0);
    }
    void Begin() override {
        Enter(0);
        LaserEffect::Begin();
    }
    void Change() override {
        LaserEffect::Change();
        if (_currentPhaseIndex + 1 == _laserPhaseData.size() || !_phaseTimer.Expired()) return;
        Enter(_currentPhaseIndex + 1);
        ChangeRotateSpeed(_currentPhaseData.LineOfSightRotateSpeed);
    }
    void Enter(size_t phase) {
        _currentPhaseIndex = phase;
        _currentPhaseData = _laserPhaseData.at(phase);
        _currentPhaseData.LaserLength *= _full.LaserLength;
        _currentPhaseData.LineOfSightRotateSpeed *= _full.LineOfSightRotateSpeed;
        _currentPhaseData.StartDelay = _full.StartDelay;
        _currentPhaseData.IntervalTime = _full.IntervalTime;
        _currentPhaseData.IntervalStep = _full.IntervalStep;
        _phaseTimer = TickTimer::FromSeconds(_currentPhaseData.PhaseDuration);
    }
    void Strike(Agent& agent) override {
        if (agent.HasStateAuthority() && !agent.IsDead()) SavePointManager::Kill(agent);
    }

    std::vector<LaserPhaseData> _laserPhaseData;
    TEMPLATE_FIELDS(_laserPhaseData)

    LaserPhaseData _full;  // the values from the map
    size_t _currentPhaseIndex = 0;
    TickTimer _phaseTimer;
};
REGISTER_COMPONENT(PhaseLaserEffect)

}  // namespace Orvanta
