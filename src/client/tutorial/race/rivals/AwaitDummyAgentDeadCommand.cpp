#include "core/Clock.h"
#include "match/players/AgentManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/Dummy.h"

namespace Orvanta {

// Until the dummy is knocked out. Who can't do it yet goes on after a while.
class AwaitDummyAgentDeadCommand final : public LongTutorialAction {
    Task<> Do() override {
        const double latest = Time().Now() + _timeOutSec;
        const auto isOver = [latest] { return !AgentManager::Get(DummyPlayer()) || Time().Now() > latest; };
        co_await Until(isOver, WhileExecuted());
    }

    float _timeOutSec = 60;
    TEMPLATE_FIELDS(_timeOutSec)
};
REGISTER_COMPONENT(AwaitDummyAgentDeadCommand)

}  // namespace Orvanta
