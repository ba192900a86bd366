#include "match/launch/GameLauncher.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/Dummy.h"

namespace Orvanta {

// Removes the dummy from the match, so that it doesn't respawn, and a rival can take its seat.
class DespawnDummyAgentCommand final : public TutorialAction {
    void Do() override { GameLauncher::Instance().RemoveBot(DummyPlayer()); }
};
REGISTER_COMPONENT(DespawnDummyAgentCommand)

}  // namespace Orvanta
