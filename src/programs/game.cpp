#include "Program.h"
#include "account/BackendLink.h"
#include "account/PlayerAccount.h"
#include "app/GameWindow.h"
#include "assets/ContentFolders.h"
#include "controls/InputSystem.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "debug/RaceMeasurement.h"
#include "hosted/FirebaseManager.h"
#include "options/NativeScreen.h"
#include "program/OwnContent.h"
#include "program/RaceLoop.h"
#include "scenes/GameSceneManager.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"
#include "testroom/TestRoom.h"
#include "title/DamagedGameUI.h"

namespace Orvanta {

namespace {

const std::string usage = Format(R"(./play [OPTIONS]

Without options, the game starts at its title. To play with others:

  --open               lets players on the network join, at the address that this prints
  --backend ADDRESS    joins another player's game

To start races at once:

{0}
For developers:

  --headless           plays a match without a window; see --headless --help
  --testroom           opens a room to try everything in
  --measure            races automatically for a while, and prints how fast the game ran
)",
    MatchChoice::Options);

// Checks the content in the folders of ORVANTA_CONTENT. The title shows its problems.
void CheckAddedContent() {
    if (AddedContentFolders().empty()) return;
    const bool isOpenToOthers = BackendLink::Instance().IsOpenToOthers;
    std::vector<std::string> problems = ProblemsOfContent(isOpenToOthers);
    // Other machines would download this content, and couldn't play with these problems.
    if (isOpenToOthers && !problems.empty()) throw std::runtime_error(Join(problems, "\n"));
    // The list begins with the problems of the tables, which DataManager knows already.
    const size_t knownProblemCount = DataManager::Problems().size();
    problems.erase(problems.begin(), problems.begin() + ptrdiff_t(knownProblemCount));
    DataManager::AddProblems(problems);
    DataManager::AddProblems(FindUnusedFiles());
}

// Calls `load`. If this fails, shows the error in a window, and throws it again when the player has closed
// the window.
void ShowDamageOnError(void (*load)()) {
    try {
        load();
    } catch (const std::exception& error) {
        ConsoleLog(LogLevel::Error, error.what());
        DamagedGameUI::Show(error.what());
        throw;
    }
}

void Play(std::vector<std::string> arguments) {
    ShowDamageOnError(DataManager::Load);
    BackendLink::Instance().TakeOptions(arguments);
    ShowDamageOnError(CheckAddedContent);
    const bool startsAtTitle = arguments.empty();
    const bool isMeasurement = std::erase(arguments, "--measure") > 0;
    const bool isTestRoom = std::erase(arguments, "--testroom") > 0;
    MatchChoice choice = MatchChoice::TakeOptions(arguments);
    if (!arguments.empty())
        throw std::runtime_error(Format("Not understood: {0}; ./play --help has all options", arguments[0]));
    std::optional<PlayerAccount> account;
    if (!isTestRoom) {  // the test room needs no account
        account.emplace();
        if (!startsAtTitle) Account->TrySignIn();  // begins now, because the race waits only briefly for it
        FirebaseManager::InitializeAsync();
    }
    GameWindow window;
    Stage stage(window);
    const NativeScreen screen(&stage);
    PlayerInput().Open();
    Sound().Open();
    std::optional<RaceMeasurement> measurement;
    if (isMeasurement) {
        choice.Autoplay = true;
        measurement.emplace();
    }
    std::optional<RaceLoop> races;
    std::optional<ClientServices> services;
    if (startsAtTitle) {
        services.emplace();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    } else if (isTestRoom) {
        races.emplace(StayInTestRoom);
    } else {
        races.emplace(choice);
    }
    window.Run();
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::usage, Orvanta::Play);
}
