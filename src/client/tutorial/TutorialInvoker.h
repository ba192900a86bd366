#pragma once

#include <map>
#include <memory>
#include <typeindex>
#include <vector>

#include "account/AuthManager.h"
#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/friends/GroupRunnerToastUI.h"
#include "tutorial/TutorialScenario.h"

namespace Orvanta {

// Decides which tutorial comes and when: whenever a condition of one has become true, the first one that can. At most one plays
// at a time, and each plays once.
class TutorialInvoker final : public Component,
                              Listeners<UserDataSyncEvent, SignOutEvent, InviteAcceptedEvent> {
public:
    // There from the first screen to the last. All others can be asked without it too.
    static TutorialInvoker* Instance() { return _instance->Get(); }

    static void CheckTutorials();
    static bool TryStartTutorial(TutorialStep step);
    static void RequestTutorialComplete(TutorialStep step);
    static bool IsCompleted(TutorialStep step);
    // One of these, or any at all.
    static bool IsPlayingTutorial(const std::vector<TutorialStep>& toCheckSteps = {});

    // The one that was begun last, also if it is over.
    TutorialScenario* CurrentScenario() const { return _currentScenario.Get(); }
    void CancelCurrentScenario();     // the player doesn't want it, and won't see it again
    void InterruptCurrentScenario();  // something else came in between: it will come again

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnEvent(const UserDataSyncEvent& account) override;
    void OnEvent(const SignOutEvent& notice) override;
    void OnEvent(const InviteAcceptedEvent& /*invite*/) override { InterruptCurrentScenario(); }

    bool TryStartTutorialInternal(TutorialStep step);
    TutorialScenario* FindTutorialScenario(TutorialStep step) const;
    void ActivateObservers();
    void Clear();

    static inline const PerGame<Ref<TutorialInvoker>> _instance;

    std::vector<TutorialScenario*> _tutorialScenarios;
    std::map<std::type_index, std::unique_ptr<TutorialConditionObserver>> _activatedObserverMap;
    Ref<TutorialScenario> _currentScenario;
};

}  // namespace Orvanta
