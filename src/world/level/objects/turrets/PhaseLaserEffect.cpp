#include "level/objects/SavePointManager.h"
#include "level/objects/turrets/LaserEffect.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A laser that kills. It goes through a list of phases and stays in the last one. Each phase has factors by
// which the map's settings for the length and the speed are multiplied.
class PhaseLaserEffect final : public LaserEffect {
    void SetUserData(const UserLaserSave& save) override {
        LaserEffect::SetUserData(save);
        _mapSettings = _currentPhaseData;
        EnterPhase(0);
    }
    void OnRaceStart() override {
        EnterPhase(0);
        LaserEffect::OnRaceStart();
    }
    void UpdateDifficulty() override {
        LaserEffect::UpdateDifficulty();
        const bool isLastPhase = _currentPhaseIndex + 1 == _laserPhaseData.size();
        if (isLastPhase || !_phaseTimer.Expired()) return;
        EnterPhase(_currentPhaseIndex + 1);
        ChangeRotateSpeed(_currentPhaseData.LineOfSightRotateSpeed);
    }
    void EnterPhase(size_t index) {
        _currentPhaseIndex = index;
        _currentPhaseData = _laserPhaseData.at(index);
        _currentPhaseData.LaserLength *= _mapSettings.LaserLength;
        _currentPhaseData.LineOfSightRotateSpeed *= _mapSettings.LineOfSightRotateSpeed;
        _currentPhaseData.StartDelay = _mapSettings.StartDelay;
        _currentPhaseData.IntervalTime = _mapSettings.IntervalTime;
        _currentPhaseData.IntervalStep = _mapSettings.IntervalStep;
        _phaseTimer = TickTimer::FromSeconds(_currentPhaseData.PhaseDuration);
    }
    void OnBeamHit(Agent& agent) override {
        if (agent.HasStateAuthority() && !agent.IsDead()) SavePointManager::Kill(agent);
    }

    std::vector<LaserPhaseData> _laserPhaseData;
    TEMPLATE_FIELDS(_laserPhaseData)

    LaserPhaseData _mapSettings;
    size_t _currentPhaseIndex = 0;
    TickTimer _phaseTimer;
};
REGISTER_COMPONENT(PhaseLaserEffect)

}  // namespace Orvanta
