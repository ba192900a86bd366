#include "Program.h"
#include "app/GameWindow.h"
#include "backend/LocalBackendProcess.h"
#include "controls/InputSystem.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "options/NativeScreen.h"
#include "options/UserDataManager.h"
#include "race/Races.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"

namespace Orvanta {

namespace {

void Play(std::vector<std::string> arguments) {
    DataManager::Load();
    const MatchChoice choice = MatchChoice::TakeFrom(arguments);
    if (!arguments.empty())
        throw std::runtime_error(
            Format("Not understood: {0}; ./play {1}", arguments[0], MatchChoice::Options));
    const LocalBackendProcess backend;  // keeps the accounts; there is no setting for another one yet
    GameWindow window;
    Stage stage(window);
    if (const auto quality = UserDataManager::Instance().GameOptionSaveData.GameQuality)
        stage.SetSmoothEdges(quality == GameQuality::High || quality == GameQuality::Ultra);
    const NativeScreen screen;
    PlayerInput().Open();
    Sound().Open();
    const Races races(choice);
    window.Run();
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::Play);
}
