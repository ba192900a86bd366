#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/QuietLobbyObserver.h"

namespace Orvanta {

// Met while the player has been in the lobby for a moment and does nothing else.
class QuietLobbyCondition final : public TutorialConditionOf<QuietLobbyObserver> {
    bool CheckCondition(const QuietLobbyObserver& observer) override { return observer.IsQuiet(); }
};
REGISTER_COMPONENT(QuietLobbyCondition)

}  // namespace Orvanta
