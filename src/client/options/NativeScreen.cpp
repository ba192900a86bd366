#include "options/NativeScreen.h"

#include "app/Desktop.h"
#include "app/GameWindow.h"
#include "options/UserDataManager.h"

namespace Orvanta {

NativeScreen::NativeScreen() {
    Window().SetFullScreen(UserDataManager::Instance().GameOptionSaveData.ScreenMode != ScreenMode::Windowed);
    KeepDisplayAwake();
    _actions.FullScreen.Started.Add(&NativeScreen::Switch);
    _actions.Enable();
}

void NativeScreen::Switch(const InputContext&) {
    Window().SetFullScreen(!Window().FullScreen());
    UserDataManager& user = UserDataManager::Instance();
    user.GameOptionSaveData.ScreenMode =
        Window().FullScreen() ? ScreenMode::FullScreen : ScreenMode::Windowed;
    user.SaveGameOptions();
}

}  // namespace Orvanta
