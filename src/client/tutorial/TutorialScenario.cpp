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

template <class T>
std::vector<T*> AllOn(const GameObject& object) {
    std::vector<T*> all;
    for (Component* component : object.Components())
        if (T* wanted = dynamic_cast<T*>(component)) all.push_back(wanted);
    return all;
}

bool IsInLobby() {
    return GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
}

// How long the game waits for the backend before it starts a tutorial. This is short, because the player
// hasn't asked for the tutorial.
constexpr double MaxClaimTime = 3;  // seconds

}  // namespace

std::vector<TutorialCondition*> TutorialScenario::Conditions() const {
    return AllOn<TutorialCondition>(Object());
}

const std::vector<GameObject*>& TutorialScenario::CommandSets() const {
    return Object().Children();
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
    for (TutorialCommand* command : AllCommands()) command->Cancel();
    Init();
    _isPlaying = false;
}

// ---------------------------------------------------------------------------------------- commands

Task<> TutorialScenario::Execute(bool forceExecute) {
    _isPlaying = true;
    const bool isInLobby = IsInLobby();
    const std::optional<int> previousSets = UnfinishedTutorials::GetCompletedSets(_targetStep);
    // Protects players from a tutorial that crashes the game. On its second start, the tutorial is no longer
    // stored as unfinished until it completes a command set. So if it crashes again before that, it isn't
    // started a third time.
    if (previousSets)
        UnfinishedTutorials::Remove(_targetStep);
    else
        UnfinishedTutorials::Store(_targetStep, 0);
    Preferences().Save();  // now, because the backend regards the tutorial as seen after the claim
    const Task<> claim = RequestTutorialComplete();
    bool isClaimed = false;
    try {
        co_await claim;
        isClaimed = true;
    } catch (...) {
        LogCurrentException(Format("Can't store that the tutorial {0} was seen", _targetStep));
    }
    if (!Alive() || !_isPlaying) co_return;  // cancelled during the wait
    if (!isClaimed && !forceExecute) co_return TutorialInvoker::Instance()->CancelCurrentScenario();
    _resumeAtSet = _goesOnWhereLeft ? size_t(previousSets.value_or(0)) : 0;
    // The player has opened another screen during the wait, so the tutorial starts later.
    if (isInLobby && !UIManager::Instance().IsAtRest())
        co_return TutorialInvoker::Instance()->InterruptCurrentScenario();
    OnExecute();
}

Task<> TutorialScenario::RequestTutorialComplete() const {
    if (UserDataManager::Instance().UserData.HasClaimed(GetTutorialTaskId(_targetStep))) co_return;
    std::optional<CommonLoadingUI::Shown> loading;
    // In the lobby, it would block the click of a player who is about to start a race.
    if (!IsInLobby()) loading.emplace();
    const auto claim = Within(
        MaxClaimTime, FrontendServiceClient::Instance().ClaimRewards({GetTutorialTaskId(_targetStep)}));
    co_await claim;
}

void TutorialScenario::OnExecute() try {
    if (_currentCommandSetIndex < CommandSets().size()) {
        const GameObject& set = *CommandSets()[_currentCommandSetIndex];
        return AllOn<TutorialCommand>(set).at(_currentCommandIndex)->Execute();
    }
    Init();
    _isPlaying = false;
    UnfinishedTutorials::Remove(_targetStep);
} catch (...) {
    LogCurrentException(Format("Can't execute a command of the tutorial {0}", _targetStep));
    TutorialInvoker::Instance()->CancelCurrentScenario();
    // Leaves the race of the tutorial, because nothing would happen in it any more.
    if (GameSceneManager::IsGameScene()) ResultUI::GoToLobby();
}

void TutorialScenario::ExecuteNext() {
    const GameObject& set = *CommandSets()[_currentCommandSetIndex];
    if (++_currentCommandIndex == AllOn<TutorialCommand>(set).size()) {
        ReportCompletedSet();
        _currentCommandSetIndex = std::max(_currentCommandSetIndex + 1, _resumeAtSet);
        _resumeAtSet = 0;
        _currentCommandIndex = 0;
        UnfinishedTutorials::Store(_targetStep, int(_currentCommandSetIndex));
    }
    OnExecute();
}

void TutorialScenario::ContinueAfter(const TutorialCommand& earlier) {
    const auto commands = AllOn<TutorialCommand>(*CommandSets()[_currentCommandSetIndex]);
    commands[_currentCommandIndex]->Cancel();
    _currentCommandIndex = size_t(std::ranges::find(commands, &earlier) - commands.begin());
    ExecuteNext();
}

// Reports a completed command set to analytics, as "ov_tutorial_powerups_deck_intro_1". This shows where
// players leave a tutorial.
void TutorialScenario::ReportCompletedSet() const {
    std::string name =
        Format("ov_tutorial_{0}_{1}", _targetStep, CommandSets()[_currentCommandSetIndex]->Name());
    std::ranges::replace_if(
        name, [](char c) { return c == '.' || c == ' '; }, '_');
    Analytics::LogEvent(Lower(name));
}

}  // namespace Orvanta
