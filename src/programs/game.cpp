#include "Program.h"
#include "app/GameWindow.h"
#include "backend/LocalBackendProcess.h"
#include "controls/InputSystem.h"
#include "data/DataManager.h"
#include "race/QuickRace.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"

namespace Orvanta {

namespace {

void Play(std::vector<std::string> arguments) {
    const QuickMatchChoice choice = QuickMatchChoice::TakeFrom(arguments);
    if (!arguments.empty())
        throw std::runtime_error("Not understood: " + arguments[0] +
                                 "; ./play [--map NAME] [--hero NAME] [--host PORT | --join ADDRESS:PORT]");
    const LocalBackendProcess backend;  // keeps the accounts; there is no setting for another one yet
    DataManager::Load();
    GameWindow window;
    const Stage stage(window);
    PlayerInput().Open();
    Sound().Open();
    const QuickRace race(choice);
    window.Run();
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::Play);
}
