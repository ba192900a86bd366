#include "match/phases/GamePhaseChangedEvent.h"
#include "tutorial/race/waits/AwaitEventCommand.h"

namespace Orvanta {

// Waits until the match enters a phase. If the match is already in this phase, waits until the phase begins
// again.
class AwaitPhaseCommand final : public AwaitEventCommand<GamePhaseChangedEvent> {
    bool IsWanted(const GamePhaseChangedEvent& event) const override { return event.Phase == _targetPhase; }

    GamePhase _targetPhase = GamePhase::Running;
    TEMPLATE_FIELDS(_targetPhase)
};
REGISTER_COMPONENT(AwaitPhaseCommand)

}  // namespace Orvanta
