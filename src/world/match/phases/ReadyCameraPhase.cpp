#include "match/camera/CameraFollowerEvent.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "simulation/OV.h"

namespace Orvanta {

// In a crown chase, moves the camera from the crown to the runners, who stand at the start.
class ReadyCameraPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::ReadyCamera; }
    Task<> Enter(NetworkRunner& runner) override;
    void GoToNextPhase() override { OV::GamePhaseManager->Get()->ChangeState(GamePhase::Countdown); }

    float _readyTime = 2;  // seconds
    TEMPLATE_FIELDS(_readyTime)
};
REGISTER_COMPONENT(ReadyCameraPhase)

Task<> ReadyCameraPhase::Enter(NetworkRunner&) {
    AgentManager::StandStill();
    PersonalCameraTargetChangeEvent::Trigger(PersonalCameraTargetChangeEvent::CameraTarget::Agent);
    OV::GamePhaseManager->Get()->ChangeStateAfter(_readyTime, GamePhase::Countdown);
    return {};
}

}  // namespace Orvanta
