#include "core/Clock.h"
#include "match/players/AgentManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/Dummy.h"

namespace Orvanta {

// Waits until the dummy is knocked out. Players who don't manage that continue after a timeout.
class AwaitDummyAgentDeadCommand final : public LongTutorialAction {
    Task<> Do() override {
        const double deadline = Time().Now() + _timeOutSec;
        const auto isOver = [deadline] {
            return !AgentManager::Get(DummyPlayer()) || Time().Now() > deadline;
        };
        co_await Until(isOver, WhileExecuted());
    }

    float _timeOutSec = 60;
    TEMPLATE_FIELDS(_timeOutSec)
};
REGISTER_COMPONENT(AwaitDummyAgentDeadCommand)

}  // namespace Orvanta
