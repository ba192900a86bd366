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

The game begins at its title. With others:

  --open               they come in over the network, with the address that this prints
  --backend ADDRESS    as they do

Straight into races:

{0}
For those who build the game:

  --headless           a whole match without a window; --headless --help says more
  --testroom           a room to try everything in
  --measure            races by itself for a while, and says how fast that was
)",
    MatchChoice::Options);

void CheckAddedContent() {
    if (AddedContentFolders().empty()) return;
    const bool isForOthers = BackendLink::Instance().IsOpenToOthers;
    std::vector<std::string> problems = ProblemsOfContent(isForOthers);
    // Clients on other machines fetch this content and check it at the title. They couldn't play with these
    // problems.
    if (isForOthers && !problems.empty()) throw std::runtime_error(Join(problems, "\n"));
    const size_t known = DataManager::Problems().size();
    problems.erase(problems.begin(), problems.begin() + ptrdiff_t(known));
    DataManager::TellOf(problems);
    DataManager::TellOf(FindIdleFiles());
}

void OrShowDamage(void (*read)()) {
    try {
        read();
    } catch (const std::exception& error) {
        ConsoleLog(LogLevel::Error, error.what());
        DamagedGameUI::Show(error.what());
        throw;
    }
}

void Play(std::vector<std::string> arguments) {
    OrShowDamage(DataManager::Load);
    BackendLink::Instance().TakeOptions(arguments);
    OrShowDamage(CheckAddedContent);
    const bool startsAtTitle = arguments.empty();
    const bool measures = std::erase(arguments, "--measure") > 0;
    const bool triesThings = std::erase(arguments, "--testroom") > 0;
    MatchChoice choice = MatchChoice::TakeOptions(arguments);
    if (!arguments.empty())
        throw std::runtime_error(Format("Not understood: {0}; ./play --help has all options", arguments[0]));
    std::optional<PlayerAccount> account;
    if (!triesThings) {  // the test room needs no account
        account.emplace();
        if (!startsAtTitle) Account->Ready();  // signs in now, because the race waits only briefly
        FirebaseManager::InitializeAsync();
    }
    GameWindow window;
    Stage stage(window);
    const NativeScreen screen(&stage);
    PlayerInput().Open();
    Sound().Open();
    std::optional<RaceMeasurement> measurement;
    if (measures) {
        choice.Autoplay = true;
        measurement.emplace();
    }
    std::optional<RaceLoop> races;
    std::optional<ClientServices> seat;
    if (startsAtTitle) {
        seat.emplace();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    } else if (triesThings) {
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
