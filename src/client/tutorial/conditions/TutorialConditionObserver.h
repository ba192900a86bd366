#pragma once

#include <vector>

namespace Orvanta {

class TutorialCondition;

// Watches what some conditions of tutorials depend on: the account, the scene, the open screens. When one of them becomes
// true, the TutorialInvoker looks for a tutorial that can begin.
class TutorialConditionObserver {
public:
    TutorialConditionObserver() = default;
    virtual ~TutorialConditionObserver() = default;
    TutorialConditionObserver(const TutorialConditionObserver&) = delete;
    TutorialConditionObserver& operator=(const TutorialConditionObserver&) = delete;

    void AddListener(TutorialCondition& condition);
    virtual void Notify();

protected:
    bool CheckDirty() const;  // asks all conditions

private:
    std::vector<TutorialCondition*> _conditions;
};

}  // namespace Orvanta
