#pragma once

#include <deque>
#include <string>

#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Short remarks, one after the other for a second each. They lie past the stack of screens, as nobody has to close them.
class GroupRunnerAlertUI final : public IBaseUI {
public:
    static void Tell(std::string message);  // does nothing where there is none

private:
    bool IsOverlay() const override { return true; }
    void OnDisabled() override;
    Routine AlertMessage();

    std::deque<std::string> _groupAlertMessages;  // the first is shown
    Routine _display;

    Text _groupAlert;
    BIND(_groupAlert)
};

}  // namespace Orvanta
