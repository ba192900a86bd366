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

// Starts tutorials. When a condition of any tutorial becomes true, starts the first tutorial whose conditions
// are all met. Only one plays at a time. Each is played once, but starts again if it was interrupted.
class TutorialInvoker final : public Component,
                              Listeners<UserDataSyncEvent, SignOutEvent, InviteAcceptedEvent> {
public:
    // Null if the game has no window or is quitting. The static functions can still be called then.
    static TutorialInvoker* Instance() { return _instance->Get(); }

    static void CheckTutorials();  // starts the first tutorial whose conditions are met, if there is one
    static bool TryStartTutorial(TutorialStep step);
    static void RequestTutorialComplete(TutorialStep step);
    static bool IsCompleted(TutorialStep step);
    // Returns whether one of these tutorials is playing. An empty list stands for all tutorials.
    static bool IsPlayingTutorial(const std::vector<TutorialStep>& toCheckSteps = {});

    // Returns the tutorial that is playing. If none is playing, returns null, or a tutorial that has ended or
    // whose conditions weren't met. IsPlayingTutorial tells whether one is playing.
    TutorialScenario* CurrentScenario() const { return _currentScenario.Get(); }
    void CancelCurrentScenario();     // ends it for good, because the player doesn't want it
    void InterruptCurrentScenario();  // ends it because of something else; it starts again later

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnEvent(const UserDataSyncEvent& account) override;
    void OnEvent(const SignOutEvent& /*event*/) override;
    void OnEvent(const InviteAcceptedEvent& /*invite*/) override { InterruptCurrentScenario(); }

    TutorialScenario* LoadScenario(const std::string& templateKey);
    bool TryStartTutorialInternal(TutorialStep step);
    TutorialScenario* FindTutorialScenario(TutorialStep step) const;
    void ActivateObservers();
    void Clear();

    static inline PerGameInstance<Ref<TutorialInvoker>> _instance;

    std::vector<TutorialScenario*> _tutorialScenarios;
    std::map<std::type_index, std::unique_ptr<TutorialConditionObserver>> _activatedObserverMap;
    Ref<TutorialScenario> _currentScenario;
};

}  // namespace Orvanta
