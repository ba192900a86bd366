/*
 * Triggers a chosen dead zone event, after a number of frames if one is set.
 */
#include "match/zone/DeadZoneEvent.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class DeadZoneCommand final : public LongTutorialAction {
    Task<> Do() override {
        const CancelToken cancel = WhileExecuted();
        // With a count of 0 the loop is skipped, and the event is triggered without waiting for a
        // frame.
        for (int frame = 0; frame < _awaitFrameCount; ++frame) co_await NextFrame(cancel);
        DeadZoneEvent::Trigger(_event);
    }

    DeadZoneEvent::E _event = DeadZoneEvent::E::Off;
    int _awaitFrameCount = 0;
    TEMPLATE_FIELDS(_event, _awaitFrameCount)
};
REGISTER_COMPONENT(DeadZoneCommand)

}  // namespace Orvanta
