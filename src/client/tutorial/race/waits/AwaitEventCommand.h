#pragma once

#include "events/EventBus.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Until something happens that it has waited for. What happened before its turn doesn't count.
template <class Event>
class AwaitEventCommand : public TutorialCommand, Listener<Event> {
protected:
    virtual bool IsWanted(const Event& event) const = 0;
    void Execute() override {
        TutorialCommand::Execute();
        this->StartListening();
    }

private:
    void Cancel() override {
        TutorialCommand::Cancel();
        this->StopListening();
    }
    void OnEvent(const Event& event) override {
        if (!IsWanted(event)) return;
        this->StopListening();
        SetIsCompleted(true);
    }
};

}  // namespace Orvanta
