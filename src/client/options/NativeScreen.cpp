/*
 * Carries the player's screen options to the window and the stage, at construction and on each
 * options event, and saves the new mode when a key toggles it.
 */
#include "options/NativeScreen.h"

#include "app/Desktop.h"
#include "app/GameWindow.h"
#include "stage/Stage.h"

namespace Orvanta {

static StageQuality ToStageQuality(GameQuality quality) {
    switch (quality) {
        case GameQuality::Low:
            return StageQuality::Low;
        case GameQuality::Medium:
            return StageQuality::Medium;
        case GameQuality::Ultra:
            return StageQuality::Ultra;
        // High and numbers outside the enumeration end up here.
        default:
            return StageQuality::High;
    }
}

NativeScreen::NativeScreen(Stage* stage) : _stage(stage) {
    Apply();
    StartListening();
    KeepDisplayAwake();
    _actions.FullScreen.Started.Add(&NativeScreen::ToggleFullScreen);
    _actions.Enable();
}

void NativeScreen::Apply() const {
    const GameOptionSaveData& options = UserDataManager::Instance().GameOptionSaveData;
    // Borderless counts as full screen too, so toggling out of it stores Windowed, and toggling
    // back stores FullScreen.
    const bool isFullScreen = options.ScreenMode != ScreenMode::Windowed;
    if (Window().FullScreen() != isFullScreen) Window().SetFullScreen(isFullScreen);
    if (_stage && options.GameQuality) _stage->SetQuality(ToStageQuality(*options.GameQuality));
}

void NativeScreen::ToggleFullScreen(const InputContext&) {
    Window().SetFullScreen(!Window().FullScreen());
    UserDataManager& player = UserDataManager::Instance();
    // Asks the window again after the switch, so that the saved mode is the one it reports.
    player.GameOptionSaveData.ScreenMode =
        Window().FullScreen() ? ScreenMode::FullScreen : ScreenMode::Windowed;
    player.SaveGameOptions();
}

}  // namespace Orvanta
