#pragma once

#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// On the runners screen, selects the runner that the tutorial is about. Does nothing if there is no such
// runner.
class RunnerFocusCommand : public TutorialAction {
protected:
    static constexpr int NoHero = 0;
    virtual int FindHeroId() const = 0;  // NoHero if there is no such runner

private:
    void Do() override;
};

}  // namespace Orvanta
