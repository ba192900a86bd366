#pragma once

#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// The runners screen shows him whom the tutorial is about. If there is nobody any more, it stays as it is.
class RunnerFocusCommand : public TutorialAction {
    void Do() override;
    virtual int FindRunner() const = 0;  // 0 is nobody
};

}  // namespace Orvanta
