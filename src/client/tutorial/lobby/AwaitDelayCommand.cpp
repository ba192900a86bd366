#include <algorithm>

#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AwaitDelayCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        Wait();
    }

    Task<> Wait() {
        co_await Delay(std::max(_delayDuration, 0.0f), WhileExecuted());
        SetIsCompleted(true);
    }

    float _delayDuration = 0;  // seconds
    TEMPLATE_FIELDS(_delayDuration)
};
REGISTER_COMPONENT(AwaitDelayCommand)

}  // namespace Orvanta
