#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/QuietLobbyObserver.h"

namespace Orvanta {

// Met while the lobby is quiet, see QuietLobbyObserver.
class QuietLobbyCondition final : public TutorialConditionOf<QuietLobbyObserver> {
    bool CheckCondition(const QuietLobbyObserver& observer) override { return observer.IsQuietLongEnough(); }
};
REGISTER_COMPONENT(QuietLobbyCondition)

}  // namespace Orvanta
