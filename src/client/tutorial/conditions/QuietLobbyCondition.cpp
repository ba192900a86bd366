#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/QuietLobbyObserver.h"

namespace Orvanta {

class QuietLobbyCondition final : public TutorialConditionOf<QuietLobbyObserver> {
    bool CheckCondition(const QuietLobbyObserver& lobby) override { return lobby.IsQuiet(); }
};
REGISTER_COMPONENT(QuietLobbyCondition)

}  // namespace Orvanta
