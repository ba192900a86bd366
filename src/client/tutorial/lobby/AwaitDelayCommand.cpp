/*
 * Pauses the tutorial for `_delayDuration` seconds. A negative duration counts as 0, so -1 gives
 * no delay.
 */
#include <algorithm>

#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AwaitDelayCommand final : public LongTutorialAction {
    Task<> Do() override { co_await Delay(std::max(_delayDuration, 0.0f), WhileExecuted()); }

    float _delayDuration = 0;  // seconds
    TEMPLATE_FIELDS(_delayDuration)
};
REGISTER_COMPONENT(AwaitDelayCommand)

}  // namespace Orvanta
