#include "match/phases/GamePhaseChangedEvent.h"
#include "tutorial/race/waits/AwaitEventCommand.h"

namespace Orvanta {

// Until the match enters a phase. That it is in there already doesn't count.
class AwaitPhaseCommand final : public AwaitEventCommand<GamePhaseChangedEvent> {
    bool IsWanted(const GamePhaseChangedEvent& event) const override { return event.Phase == _targetPhase; }

    GamePhase _targetPhase = GamePhase::Running;
    TEMPLATE_FIELDS(_targetPhase)
};
REGISTER_COMPONENT(AwaitPhaseCommand)

}  // namespace Orvanta
