#pragma once

#include <deque>
#include <string>

#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows short messages, one after the other for a second each. This screen isn't on the stack of open
// screens, because the player doesn't have to close it.
class GroupRunnerAlertUI final : public IBaseUI {
public:
    static void ShowMessage(std::string message);  // does nothing in scenes without this screen

private:
    bool IsOverlay() const override { return true; }
    void OnDisabled() override;
    Routine AlertMessage();  // displays the messages of the queue, then hides this screen

    std::deque<std::string> _groupAlertMessages;  // the first one is visible now
    Routine _display;

    Text _groupAlert;
    BIND(_groupAlert)
};

}  // namespace Orvanta
