#pragma once

#include "events/EventBus.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Base class of commands that wait for a certain event. Events from before the command was executed don't
// count.
template <class Event>
class AwaitEventCommand : public TutorialCommand, Listener<Event> {
protected:
    bool IsWaiting() const { return _isWaiting; }
    virtual bool IsWanted(const Event& event) const = 0;
    virtual void OnUnwantedEvent(const Event& /*event*/) {}
    void Execute() override {
        TutorialCommand::Execute();
        _isWaiting = true;
        this->StartListening();
    }

private:
    void Cancel() override {
        TutorialCommand::Cancel();
        StopWaiting();
    }
    void OnEvent(const Event& event) override {
        if (!IsWanted(event)) return OnUnwantedEvent(event);
        StopWaiting();
        SetIsCompleted(true);
    }
    void StopWaiting() {
        _isWaiting = false;
        this->StopListening();
    }

    bool _isWaiting = false;
};

}  // namespace Orvanta
