#include "match/phases/GamePhaseChangedEvent.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Until the match enters a phase. That it is in there already doesn't count.
class AwaitPhaseCommand final : public TutorialCommand, Listener<GamePhaseChangedEvent> {
    void Execute() override {
        TutorialCommand::Execute();
        StartListening();
    }
    void Cancel() override {
        TutorialCommand::Cancel();
        StopListening();
    }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (event.Phase != _targetPhase) return;
        StopListening();
        SetIsCompleted(true);
    }

    GamePhase _targetPhase = GamePhase::Running;
    TEMPLATE_FIELDS(_targetPhase)
};
REGISTER_COMPONENT(AwaitPhaseCommand)

}  // namespace Orvanta
