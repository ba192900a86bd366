#pragma once

#include <memory>
#include <typeindex>

#include "objects/Component.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// A condition for the start of a tutorial. Its observer decides when it is checked:
//
//     class AccountLevelCondition final : public TutorialConditionOf<UserDataSyncObserver> {
//         bool CheckCondition(const UserDataSyncObserver&) override {
//             return UserDataManager::Instance().UserData.AccountLevel >= _accountLevel;
//         }
//         ...
//     };
class TutorialCondition : public Component {
public:
    bool IsComplete() const { return _isComplete; }

    virtual void Init() { _isComplete = false; }
    virtual std::type_index ObserverType() const = 0;
    virtual std::unique_ptr<TutorialConditionObserver> CreateObserver() const = 0;
    // Checks the condition. Returns true if it is met now, but wasn't at the last check.
    virtual bool CheckDirty(const TutorialConditionObserver& observer) = 0;

protected:
    bool _isComplete = false;
};

template <class Observer>
class TutorialConditionOf : public TutorialCondition {
public:
    std::type_index ObserverType() const final { return typeid(Observer); }
    std::unique_ptr<TutorialConditionObserver> CreateObserver() const final {
        return std::make_unique<Observer>();
    }
    bool CheckDirty(const TutorialConditionObserver& observer) final {
        const bool wasComplete = _isComplete;
        _isComplete = CheckCondition(static_cast<const Observer&>(observer));
        return _isComplete && !wasComplete;
    }

private:
    virtual bool CheckCondition(const Observer& observer) = 0;
};

}  // namespace Orvanta
