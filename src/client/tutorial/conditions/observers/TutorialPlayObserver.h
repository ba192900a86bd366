#pragma once

#include "core/GameInstance.h"
#include "data/progression/TutorialStep.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// Checks its conditions when TryStartTutorial is called. Unlike other observers, this one doesn't let the
// TutorialInvoker look for a tutorial, because TryStartTutorial starts the tutorial itself.
class TutorialPlayObserver final : public TutorialConditionObserver {
public:
    TutorialPlayObserver() { *_instance = this; }
    ~TutorialPlayObserver() override {
        if (*_instance == this) *_instance = nullptr;
    }

    static void Observe(TutorialStep step) {
        if (!*_instance) return;
        (*_instance)->_currentTriggeredStep = step;
        (*_instance)->Notify();
    }
    void Notify() override { CheckDirty(); }
    TutorialStep CurrentTriggeredStep() const { return _currentTriggeredStep; }

private:
    static inline PerGameInstance<TutorialPlayObserver*> _instance;
    TutorialStep _currentTriggeredStep = TutorialStep::None;
};

}  // namespace Orvanta
