#include "level/objects/OVCrown.h"
#include "match/camera/CameraManager.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Shows the crown at the beginning of a crown chase.
class IntroductionPhase final : public GamePhaseStateMachine {
    Orvanta::GamePhase GamePhase() const override { return Orvanta::GamePhase::Introduction; }
    Task<> Enter(NetworkRunner& runner) override;
    float TimeLimit() const override { return 5 * _introCamTime; }  // normally it takes only _introCamTime
    void GoToNextPhase() override { OV::GamePhaseManager->Get()->ChangeState(GamePhase::Countdown); }

    float _introCamTime = 2;       // seconds
    float _introCamDistance = 13;  // cells between the camera and the crown
    TEMPLATE_FIELDS(_introCamTime, _introCamDistance)
};
REGISTER_COMPONENT(IntroductionPhase)

Task<> IntroductionPhase::Enter(NetworkRunner&) {
    OV::GamePhaseManager->Get()->ChangeStateAfter(_introCamTime, GamePhase::ReadyCamera);
    // A client may receive the crown only after the phase has begun.
    co_await Until([] { return OVCrown::Instance->Get() || OV::CurrentPhase() != GamePhase::Introduction; });
    const OVCrown* crown = OVCrown::Instance->Get();
    CameraManager* camera = CameraManager::Instance->Get();
    if (!crown || !camera) co_return;
    camera->SetSpawnPoint(crown->Object().Position());  // moves the camera there at once
    camera->SetCameraDistance(_introCamDistance);
}

}  // namespace Orvanta
