#include "options/NativeScreen.h"

#include "app/Desktop.h"
#include "app/GameWindow.h"
#include "stage/Stage.h"

namespace Orvanta {

static StageQuality QualityOfStage(GameQuality wanted) {
    switch (wanted) {
        case GameQuality::Low:
            return StageQuality::Low;
        case GameQuality::Medium:
            return StageQuality::Medium;
        case GameQuality::Ultra:
            return StageQuality::Ultra;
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
    const bool isFull = options.ScreenMode != ScreenMode::Windowed;
    if (Window().FullScreen() != isFull) Window().SetFullScreen(isFull);
    if (_stage && options.GameQuality) _stage->SetQuality(QualityOfStage(*options.GameQuality));
}

void NativeScreen::ToggleFullScreen(const InputContext&) {
    Window().SetFullScreen(!Window().FullScreen());
    UserDataManager& user = UserDataManager::Instance();
    user.GameOptionSaveData.ScreenMode =
        Window().FullScreen() ? ScreenMode::FullScreen : ScreenMode::Windowed;
    user.SaveGameOptions();
}

}  // namespace Orvanta
