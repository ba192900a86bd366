#include "Program.h"
#include "account/BackendLink.h"
#include "account/PlayerAccount.h"
#include "app/GameWindow.h"
#include "controls/InputSystem.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "debug/RaceMeasurement.h"
#include "hosted/FirebaseManager.h"
#include "options/NativeScreen.h"
#include "program/Races.h"
#include "scenes/GameSceneManager.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"
#include "testroom/TestRoom.h"
#include "title/DamagedGameUI.h"

namespace Orvanta {

namespace {

void LoadTables() {
    try {
        DataManager::Load();
    } catch (const std::exception& error) {
        ConsoleLog(LogLevel::Error, error.what());
        DamagedGameUI::Show(error.what());
        throw;
    }
}

void Play(std::vector<std::string> arguments) {
    LoadTables();
    BackendLink::Instance().TakeFrom(arguments);
    const bool startsAtTitle = arguments.empty();
    const bool measures = std::erase(arguments, "--measure") > 0;
    const bool triesThings = std::erase(arguments, "--testroom") > 0;
    MatchChoice choice = MatchChoice::TakeFrom(arguments);
    if (!arguments.empty())
        throw std::runtime_error(
            Format("Not understood: {0}; ./play {1}", arguments[0], MatchChoice::Options));
    std::optional<PlayerAccount> account;
    if (!triesThings) {  // it gets nothing for that
        account.emplace();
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
    std::optional<Races> races;
    std::optional<PlayerSeat> seat;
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
    return Orvanta::RunProgram(count, arguments, Orvanta::Play);
}
