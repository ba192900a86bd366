/*
 * Rechecks the registered conditions on Notify, and calls TutorialInvoker only if one has just
 * become true.
 */
#include "tutorial/conditions/TutorialConditionObserver.h"

#include <algorithm>

#include "tutorial/TutorialInvoker.h"
#include "tutorial/conditions/TutorialCondition.h"

namespace Orvanta {

void TutorialConditionObserver::AddListener(TutorialCondition& condition) {
    if (std::ranges::count(_conditions, &condition) == 0) _conditions.push_back(&condition);
}

void TutorialConditionObserver::Notify() {
    if (CheckDirty()) TutorialInvoker::CheckTutorials();
}

bool TutorialConditionObserver::CheckDirty() const {
    bool hasChanged = false;
    // `|=` doesn't short-circuit, so later conditions still update their state after an earlier
    // one has changed.
    for (TutorialCondition* condition : _conditions) hasChanged |= condition->CheckDirty(*this);
    return hasChanged;
}

}  // namespace Orvanta
