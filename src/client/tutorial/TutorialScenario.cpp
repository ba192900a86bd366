#include "tutorial/TutorialScenario.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "core/Log.h"
#include "foundations/DebugPrint.h"
#include "hosted/Analytics.h"
#include "hud/results/ResultUI.h"
#include "objects/GameObject.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "scenes/GameSceneManager.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialInvoker.h"
#include "tutorial/UnfinishedTutorials.h"

namespace Orvanta {

REGISTER_COMPONENT(TutorialScenario)

namespace {

// Returns the object's own components of this type, without those of its children.
template <class T>
std::vector<T*> ComponentsOf(const GameObject& object) {
    std::vector<T*> components;
    for (Component* component : object.Components())
        if (T* match = dynamic_cast<T*>(component)) components.push_back(match);
    return components;
}

bool IsInLobby() {
    return GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
}

// How long the game waits for the backend before it starts a tutorial. This is short, because the player
// hasn't asked for the tutorial.
constexpr double MaxClaimTime = 3;  // seconds

}  // namespace

std::vector<TutorialCondition*> TutorialScenario::Conditions() const {
    return ComponentsOf<TutorialCondition>(Object());
}

const std::vector<GameObject*>& TutorialScenario::CommandSets() const {
    return Object().Children();
}

std::vector<TutorialCommand*> TutorialScenario::CommandsOfCurrentSet() const {
    return ComponentsOf<TutorialCommand>(*CommandSets()[_currentCommandSetIndex]);
}

std::vector<TutorialCommand*> TutorialScenario::AllCommands() const {
    return Object().GetAll<TutorialCommand>();
}

bool TutorialScenario::IsPlayableCondition() const {
    const auto isComplete = [this](const TutorialCondition* condition) {
        DebugPrint::Log(Object().Name(), "{0} - {1}", condition->ClassName(), condition->IsComplete());
        return condition->IsComplete();
    };
    const bool isPlayable = std::ranges::all_of(Conditions(), isComplete);
    DebugPrint::Log(Object().Name(), "{0}", isPlayable);
    return isPlayable;
}

void TutorialScenario::Init() {
    for (TutorialCommand* command : AllCommands()) {
        command->Init();
        command->OnCompleted.Add(*this, &TutorialScenario::ExecuteNext);
    }
    _currentCommandSetIndex = _currentCommandIndex = 0;
}

void TutorialScenario::ResetConditions() const {
    for (TutorialCondition* condition : Conditions()) condition->Init();
}

void TutorialScenario::Preload() const {
    for (TutorialCommand* command : AllCommands()) command->Preload();
}

void TutorialScenario::Cancel() {
    if (_isPlaying)
        UnfinishedTutorials::Store(_targetStep, int(std::max(_currentCommandSetIndex, _resumeAtCommandSet)));
    for (TutorialCommand* command : AllCommands()) command->Cancel();
    Init();
    _isPlaying = false;
}

// ---------------------------------------------------------------------------------------- commands

// Lets the backend store that the player has seen the tutorial. Returns whether this has worked.
Task<bool> TutorialScenario::StoreAsSeenAtBackend() const {
    const Task<> claim = RequestTutorialComplete();
    try {
        co_await claim;
        co_return true;
    } catch (...) {
        LogCurrentException(Format("Can't store that the tutorial {0} was seen", _targetStep));
    }
    co_return false;
}

Task<> TutorialScenario::Execute(bool forceExecute) {
    _isPlaying = true;
    const bool wasInLobby = IsInLobby();
    // 0 unless the tutorial was interrupted.
    const int completedCommandSets = UnfinishedTutorials::CountCompletedCommandSets(_targetStep).value_or(0);
    _resumeAtCommandSet = _goesOnWhereLeft ? size_t(completedCommandSets) : 0;
    UnfinishedTutorials::CountStart(_targetStep);
    Preferences().Save();  // now, because the backend regards the tutorial as seen after the claim
    const Task<bool> storing = StoreAsSeenAtBackend();
    const bool isStored = co_await storing;
    const bool wasCancelled = !Alive() || !_isPlaying;
    if (wasCancelled) co_return;
    // CancelCurrentScenario also removes the tutorial from UnfinishedTutorials, InterruptCurrentScenario
    // doesn't.
    if (!isStored && !forceExecute) co_return TutorialInvoker::Instance()->CancelCurrentScenario();
    const bool hasPlayerMovedOn = wasInLobby && !UIManager::Instance().IsAtRest();
    if (hasPlayerMovedOn)  // to another screen or to a race
        co_return TutorialInvoker::Instance()->InterruptCurrentScenario();
    OnExecute();
}

Task<> TutorialScenario::RequestTutorialComplete() const {
    if (UserDataManager::Instance().UserData.HasClaimed(GetTutorialTaskId(_targetStep))) co_return;
    std::optional<CommonLoadingUI::Shown> loadingScreen;
    // In the lobby, the loading screen would block the click of a player who is about to start a race.
    if (!IsInLobby()) loadingScreen.emplace();
    const auto claim = Within(
        MaxClaimTime, FrontendServiceClient::Instance().ClaimRewards({GetTutorialTaskId(_targetStep)}));
    co_await claim;
}

// Executes the current command, or ends the tutorial after the last one.
void TutorialScenario::OnExecute() {
    try {
        const bool areAllSetsCompleted = _currentCommandSetIndex >= CommandSets().size();
        if (areAllSetsCompleted)
            Finish();
        else
            CommandsOfCurrentSet().at(_currentCommandIndex)->Execute();
    } catch (...) {
        LogCurrentException(Format("Can't execute a command of the tutorial {0}", _targetStep));
        TutorialInvoker::Instance()->CancelCurrentScenario();
        // Leaves the race of the tutorial, because nothing would happen in it any more.
        if (GameSceneManager::IsGameScene()) ResultUI::GoToLobby();
    }
}

void TutorialScenario::Finish() {
    Init();  // resets the commands, which removes what they still show
    _isPlaying = false;
    UnfinishedTutorials::Remove(_targetStep);
    Preferences().Save();
}

// Called when a command is completed.
void TutorialScenario::ExecuteNext() {
    ++_currentCommandIndex;
    const bool isSetCompleted = _currentCommandIndex == CommandsOfCurrentSet().size();
    if (isSetCompleted) {
        ReportCompletedSet();
        // Usually, `_resumeAtCommandSet` is 0, and the next command set follows. But an interrupted tutorial
        // can go on where the player left it. It then repeats the first command set, which opens the
        // tutorial's race, and skips the others that the player has already completed.
        const size_t nextCommandSet = _currentCommandSetIndex + 1;
        const bool isProgress = _goesOnWhereLeft && nextCommandSet > _resumeAtCommandSet;
        _currentCommandSetIndex = std::max(nextCommandSet, _resumeAtCommandSet);
        _resumeAtCommandSet = 0;
        _currentCommandIndex = 0;
        const bool isTutorialCompleted = _currentCommandSetIndex == CommandSets().size();
        if (isProgress && !isTutorialCompleted) {
            UnfinishedTutorials::Store(_targetStep, int(_currentCommandSetIndex));
            Preferences().Save();  // now, because the game may be killed before the next change of scenes
        }
    }
    OnExecute();
}

void TutorialScenario::ContinueAfter(const TutorialCommand& command) {
    const std::vector<TutorialCommand*> commands = CommandsOfCurrentSet();
    commands[_currentCommandIndex]->Cancel();
    _currentCommandIndex = size_t(std::ranges::find(commands, &command) - commands.begin());
    ExecuteNext();
}

// Reports a completed command set to analytics, for example as "ov_tutorial_powerups_card". This shows where
// players leave a tutorial.
void TutorialScenario::ReportCompletedSet() const {
    std::string name =
        Format("ov_tutorial_{0}_{1}", _targetStep, CommandSets()[_currentCommandSetIndex]->Name());
    std::ranges::replace_if(
        name, [](char c) { return c == '.' || c == ' '; }, '_');
    Analytics::LogEvent(Lower(name));
}

}  // namespace Orvanta
