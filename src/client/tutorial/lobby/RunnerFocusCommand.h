#pragma once

#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Selects the runner that the tutorial is about on the runners screen. Does nothing if there is no such
// runner.
class RunnerFocusCommand : public TutorialAction {
    void Do() override;
    virtual int FindRunner() const = 0;  // 0 if there is none
};

}  // namespace Orvanta
