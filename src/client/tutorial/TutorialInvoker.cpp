/*
 * Loads all tutorials once and decides which may start. The first account sync connects their
 * conditions to observers. A start request passes only if nothing is playing, the step isn't
 * completed and its conditions are met; the scenario then runs by itself. Its pointer can outlast
 * the run, so IsPlayingTutorial asks the scenario. Signing out drops the observers, and the next
 * sync creates them again.
 */
#include "tutorial/TutorialInvoker.h"

#include "account/UserDataManager.h"
#include "assets/Assets.h"
#include "core/Log.h"
#include "foundations/DebugPrint.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "tutorial/UnfinishedTutorials.h"
#include "tutorial/conditions/observers/TutorialPlayObserver.h"

namespace Orvanta {

REGISTER_COMPONENT(TutorialInvoker)

void TutorialInvoker::OnCreated() {
    KeepAcrossScenes(Object());
    *_instance = this;
    StartListening();
    for (const std::string& key : Assets().Keys<Template>("tutorials"))
        if (TutorialScenario* scenario = LoadScenario(key)) _tutorialScenarios.push_back(scenario);
}

// Logs an error and returns null if the file has mistakes.
TutorialScenario* TutorialInvoker::LoadScenario(const std::string& templateKey) {
    // Catching here lets the other tutorials load when one file is broken.
    try {
        GameObject& root = Assets().Load<Template>(templateKey)->Create(&Object());
        TutorialScenario* scenario = root.Get<TutorialScenario>();
        if (!scenario) throw std::runtime_error("its root has no TutorialScenario");
        scenario->Init();
        return scenario;
    } catch (...) {
        LogCurrentException(Format("Can't load the tutorial {0}", templateKey));
        return nullptr;
    }
}

void TutorialInvoker::OnDestroyed() {
    Clear();
    InterruptCurrentScenario();
}

// ---------------------------------------------------------------------------- queries and requests

void TutorialInvoker::CheckTutorials() {
    // The order of TutorialStep is the priority: if steps 2 and 5 could both start, only 2 does.
    // The cast needs values without gaps from 0.
    for (size_t step = 0; step < EnumNames<TutorialStep>().size(); ++step)
        if (Instance() && Instance()->TryStartTutorialInternal(TutorialStep(step))) return;
}

bool TutorialInvoker::TryStartTutorial(TutorialStep step) {
    // Comes first, so the step is observed even if the tutorial can't start.
    TutorialPlayObserver::Observe(step);
    return Instance() && Instance()->TryStartTutorialInternal(step);
}

void TutorialInvoker::RequestTutorialComplete(TutorialStep step) {
    if (!Instance()) return;
    if (const TutorialScenario* scenario = Instance()->FindTutorialScenario(step))
        scenario->RequestTutorialComplete();
}

// Accounts have a task for each tutorial. Old accounts lack these tasks, so all tutorials count as completed
// for them.
bool TutorialInvoker::IsCompleted(TutorialStep step) {
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isSignedIn = !player.UserId.empty();
    // The task is claimed when a tutorial starts, not when it ends. So an interrupted tutorial has
    // a claimed task, and only its entry here lets it start again.
    const bool isUnfinished = UnfinishedTutorials::CountCompletedCommandSets(step).has_value();
    if (!isSignedIn || isUnfinished) return false;
    const std::string taskId = GetTutorialTaskId(step);
    return !player.ExistClaimableTask(taskId) || player.HasClaimed(taskId);
}

bool TutorialInvoker::IsPlayingTutorial(const std::vector<TutorialStep>& toCheckSteps) {
    const TutorialScenario* current = Instance() ? Instance()->CurrentScenario() : nullptr;
    if (!current || !current->IsPlaying()) return false;
    return toCheckSteps.empty() || std::ranges::count(toCheckSteps, current->TargetStep()) > 0;
}

// ----------------------------------------------------------------------------------- start and end

bool TutorialInvoker::TryStartTutorialInternal(TutorialStep step) {
    if (IsPlayingTutorial()) {
        DebugPrint::Log("TutorialInvoker", "can't play {0}, Tutorial is already playing : {1}", step,
            _currentScenario->TargetStep());
        return false;
    }
    if (IsCompleted(step)) {
        DebugPrint::Log("TutorialInvoker", "Already Completed {0}", step);
        return false;
    }
    // If the conditions aren't met, the scenario stays here without playing. Cancelling it later
    // then stores no progress.
    _currentScenario = FindTutorialScenario(step);
    const bool canStart = _currentScenario && _currentScenario->IsPlayableCondition();
    if (!canStart) return false;
    DebugPrint::Log("TutorialInvoker", "Start Tutorial : {0}", step);
    _currentScenario->Init();
    _currentScenario->Preload();
    // Marks the scenario as playing before its first wait, so a second start is refused at once.
    // True doesn't mean that a command has run: a failed claim still ends the tutorial before
    // that.
    _currentScenario->Execute(/*forceExecute=*/false);
    return true;
}

void TutorialInvoker::CancelCurrentScenario() {
    const TutorialScenario* cancelled = IsPlayingTutorial() ? CurrentScenario() : nullptr;
    InterruptCurrentScenario();
    // Must follow the interruption, which stores the tutorial as unfinished. In the other order,
    // that entry would remain and the tutorial would start again.
    if (cancelled) UnfinishedTutorials::Remove(cancelled->TargetStep());
}

void TutorialInvoker::InterruptCurrentScenario() {
    if (_currentScenario) _currentScenario->Cancel();
    _currentScenario = nullptr;
}

TutorialScenario* TutorialInvoker::FindTutorialScenario(TutorialStep step) const {
    // If two scenarios have the same step, the one loaded first is used.
    for (TutorialScenario* scenario : _tutorialScenarios)
        if (scenario->TargetStep() == step) return scenario;
    return nullptr;
}

// -------------------------------------------------------------------------------------- conditions

// Creates one observer of each type that the conditions need, and checks all conditions.
void TutorialInvoker::ActivateObservers() {
    for (const TutorialScenario* scenario : _tutorialScenarios)
        for (TutorialCondition* condition : scenario->Conditions()) {
            // A new key gives a null pointer, filled below. Three conditions with the same
            // observer type thus share one observer.
            std::unique_ptr<TutorialConditionObserver>& observer =
                _activatedObserverMap[condition->ObserverType()];
            if (!observer) observer = condition->CreateObserver();
            observer->AddListener(*condition);
        }
    // Waits until all conditions are connected, because a notification may depend on conditions of
    // several observers.
    for (const auto& [type, observer] : _activatedObserverMap) observer->Notify();
}

void TutorialInvoker::Clear() {
    _activatedObserverMap.clear();
    for (const TutorialScenario* scenario : _tutorialScenarios) scenario->ResetConditions();
}

void TutorialInvoker::OnEvent(const UserDataSyncEvent&) {
    // Later syncs keep the observers, as activating again would add each condition to its observer
    // twice.
    if (_activatedObserverMap.empty()) ActivateObservers();
}

// Ends the current tutorial and resets all conditions, because the next player may have completed other
// tutorials.
void TutorialInvoker::OnEvent(const SignOutEvent&) {
    InterruptCurrentScenario();
    Clear();
}

}  // namespace Orvanta
