#include "match/launch/GameLauncher.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/Dummy.h"

namespace Orvanta {

// The dummy doesn't come back, and its seat is free.
class DespawnDummyAgentCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        GameLauncher::Instance().RemoveBot(DummyPlayer());
        SetIsCompleted(true);
    }
};
REGISTER_COMPONENT(DespawnDummyAgentCommand)

}  // namespace Orvanta
