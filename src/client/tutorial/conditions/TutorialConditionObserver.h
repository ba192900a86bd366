#pragma once

#include <vector>

namespace Orvanta {

class TutorialCondition;

// Observes something on which conditions of tutorials depend, such as the account or the open screens. When a
// condition becomes true, the TutorialInvoker looks for a tutorial that can start.
class TutorialConditionObserver {
public:
    TutorialConditionObserver() = default;
    virtual ~TutorialConditionObserver() = default;
    TutorialConditionObserver(const TutorialConditionObserver&) = delete;
    TutorialConditionObserver& operator=(const TutorialConditionObserver&) = delete;

    void AddListener(TutorialCondition& condition);
    virtual void Notify();

protected:
    bool CheckDirty() const;  // checks all conditions; returns true if one of them has become true

private:
    std::vector<TutorialCondition*> _conditions;
};

}  // namespace Orvanta
