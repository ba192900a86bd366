#include "options/NativeScreen.h"

#include "app/Desktop.h"
#include "app/GameWindow.h"
#include "stage/Stage.h"

namespace Orvanta {

NativeScreen::NativeScreen(Stage* stage) : _stage(stage) {
    Apply();
    StartListening();
    KeepDisplayAwake();
    _actions.FullScreen.Started.Add(&NativeScreen::Switch);
    _actions.Enable();
}

void NativeScreen::Apply() const {
    const GameOptionSaveData& options = UserDataManager::Instance().GameOptionSaveData;
    const bool isFull = options.ScreenMode != ScreenMode::Windowed;
    if (Window().FullScreen() != isFull) Window().SetFullScreen(isFull);
    if (_stage && options.GameQuality)
        _stage->SetFine(
            options.GameQuality == GameQuality::High || options.GameQuality == GameQuality::Ultra);
}

void NativeScreen::Switch(const InputContext&) {
    Window().SetFullScreen(!Window().FullScreen());
    UserDataManager& user = UserDataManager::Instance();
    user.GameOptionSaveData.ScreenMode =
        Window().FullScreen() ? ScreenMode::FullScreen : ScreenMode::Windowed;
    user.SaveGameOptions();
}

}  // namespace Orvanta
