#pragma once

#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Selects the runner that the tutorial is about on the runners screen. Does nothing if there is no such
// runner.
class RunnerFocusCommand : public TutorialAction {
protected:
    static constexpr int NoHero = 0;
    virtual int FindHeroId() const = 0;  // NoHero if there is no such runner

private:
    void Do() override;
};

}  // namespace Orvanta
