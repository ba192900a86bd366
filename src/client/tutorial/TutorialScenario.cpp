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

// Nobody waits longer for something that they haven't asked for.
constexpr double patience = 3;  // seconds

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

// ---------------------------------------------------------------------------------------- one after the other

Task<> TutorialScenario::Execute(bool forceExecute) {
    _isPlaying = true;
    const bool isInLobby = IsInLobby();
    const std::optional<int> before = UnfinishedTutorials::SetsDone(_targetStep);
    // If it ends the game a second time, before anybody has come any farther, it isn't worth a third.
    before ? UnfinishedTutorials::Forget(_targetStep) : UnfinishedTutorials::Remember(_targetStep, 0);
    Preferences().Save();  // from the claim on, the backend takes it for seen
    const Task<> claim = RequestTutorialComplete();
    bool isClaimed = false;
    try {
        co_await claim;
        isClaimed = true;
    } catch (...) {
        LogCurrentException(Format("The tutorial {0} can't begin", _targetStep));
    }
    if (!Alive() || !_isPlaying) co_return;  // it was cancelled meanwhile
    if (!isClaimed && !forceExecute) co_return TutorialInvoker::Instance()->CancelCurrentScenario();
    _setsDoneBefore = _goesOnWhereLeft ? size_t(before.value_or(0)) : 0;
    // Who has found something else to do meanwhile sees it another time.
    if (isInLobby && !UIManager::Instance().IsAtRest())
        co_return TutorialInvoker::Instance()->InterruptCurrentScenario();
    OnExecute();
}

Task<> TutorialScenario::RequestTutorialComplete() const {
    if (UserDataManager::Instance().UserData.HasClaimed(GetTutorialTaskId(_targetStep))) co_return;
    std::optional<CommonLoadingUI::Shown> loading;
    if (!IsInLobby()) loading.emplace();  // there it would take the press of who is about to play
    const auto claim =
        Within(patience, FrontendServiceClient::Instance().ClaimRewards({GetTutorialTaskId(_targetStep)}));
    co_await claim;
}

void TutorialScenario::OnExecute() try {
    if (_currentCommandSetIndex < CommandSets().size()) {
        const GameObject& set = *CommandSets()[_currentCommandSetIndex];
        return AllOn<TutorialCommand>(set).at(_currentCommandIndex)->Execute();
    }
    Init();
    _isPlaying = false;
    UnfinishedTutorials::Forget(_targetStep);
} catch (...) {
    LogCurrentException(Format("The tutorial {0} can't go on", _targetStep));
    TutorialInvoker::Instance()->CancelCurrentScenario();
    if (GameSceneManager::IsGameScene()) ResultUI::GoToLobby();  // the player would wait there for ever
}

void TutorialScenario::ExecuteNext() {
    const GameObject& set = *CommandSets()[_currentCommandSetIndex];
    if (++_currentCommandIndex == AllOn<TutorialCommand>(set).size()) {
        TellSetIsOver();
        _currentCommandSetIndex = std::max(_currentCommandSetIndex + 1, std::exchange(_setsDoneBefore, 0));
        _currentCommandIndex = 0;
        UnfinishedTutorials::Remember(_targetStep, int(_currentCommandSetIndex));
    }
    OnExecute();
}

void TutorialScenario::GoOnAfter(const TutorialCommand& earlier) {
    const auto commands = AllOn<TutorialCommand>(*CommandSets()[_currentCommandSetIndex]);
    commands[_currentCommandIndex]->Cancel();
    _currentCommandIndex = size_t(std::ranges::find(commands, &earlier) - commands.begin());
    ExecuteNext();
}

// "ov_tutorial_powerups_deck_intro_1", so that those who build the game see where players leave.
void TutorialScenario::TellSetIsOver() const {
    std::string name =
        Format("ov_tutorial_{0}_{1}", _targetStep, CommandSets()[_currentCommandSetIndex]->Name());
    std::ranges::replace_if(
        name, [](char c) { return c == '.' || c == ' '; }, '_');
    Analytics::LogEvent(Lower(name));
}

}  // namespace Orvanta
