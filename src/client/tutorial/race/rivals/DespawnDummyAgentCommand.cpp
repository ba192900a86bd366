#include "match/launch/GameLauncher.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/Dummy.h"

namespace Orvanta {

// The dummy doesn't come back, and its seat is free.
class DespawnDummyAgentCommand final : public TutorialAction {
    void Do() override { GameLauncher::Instance().RemoveBot(DummyPlayer()); }
};
REGISTER_COMPONENT(DespawnDummyAgentCommand)

}  // namespace Orvanta
