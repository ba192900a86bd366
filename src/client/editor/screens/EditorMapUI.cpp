#include "editor/screens/EditorMapUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/UserLevelEditorController.h"
#include "editor/screens/UserLevelEditorUI.h"
#include "level/editor/NewMap.h"
#include "lobby/world/mine/CopyLevelPopupUI.h"
#include "online/EditorFiles.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorMapUI)

void EditorMapUI::OnCreated() {
    _btnReset.Clicked().Add([] { Editor().ResetLevel(); });
    _btnCopy.Clicked().Add([] {
        UIManager::Instance().CloseUI<EditorMapUI>();
        // Saving the map under another name makes a copy.
        CopyLevelPopupUI::Open(
            EditorFiles::MapName(), [](std::string name) { return Editor().SaveLevel(std::move(name)); });
    });
    // When the player switches on a mode, theme or camera, the toggle of the previous one is switched off,
    // which needs no action.
    const auto whenSwitchedOn = [](const Toggle& toggle, auto action) {
        toggle.Changed().Add([action](bool isOn) {
            if (isOn) action();
        });
    };
    for (const auto& [mode, icon] : _imgModes) icon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    for (const auto& [mode, toggle] : _modes) whenSwitchedOn(toggle, [this, mode] { ChangeGameMode(mode); });
    for (const auto& [theme, toggle] : _themes)
        whenSwitchedOn(toggle, [theme] { Editor().ChangeTheme(theme); });
    for (const auto& [mode, toggle] : _cameraModes)
        whenSwitchedOn(toggle, [mode] { Editor().SetCameraMode(mode); });
    _returnToStartAfterTestPlay.Changed().Add(
        [](bool isOn) { Editor().SetReturnsToStartAfterTestPlay(isOn); });
}

void EditorMapUI::OnEnabled() {
    StartListening();
    Refresh();
}

// Asks the player for confirmation if the map has checkpoints, because the new mode removes them.
void EditorMapUI::ChangeGameMode(ModeType mode) {
    if (Editor().Map().Setup().CheckPoints.empty()) return Editor().SetGameMode(mode);
    Refresh();  // shows the current mode until the player confirms the new one
    CommonDialogUI::Open(
        LocalizationManager::Get("editor_change_mode"), [mode] { Editor().SetGameMode(mode); });
}

void EditorMapUI::Refresh() {
    if (!IsEditorLoaded()) return;
    const EditedMap& map = Editor().Map();
    const MapSetup& setup = map.Setup();
    _txtMapName.SetPlainText(EditorFiles::MapName());
    _txtModeDesc.Set(LocalizationManager::Get(Lower(Format("mode_{0}_desc", setup.ModeType))));
    const std::vector<RequiredPart> missingParts = FindMissingParts(map);
    _txtNeeds.Set(
        missingParts.empty() ? LocalizationManager::Get("editor_needs_nothing") : Localized(missingParts));
    for (const auto& [mode, toggle] : _modes) toggle.SetOnSilently(mode == setup.ModeType);
    for (const auto& [theme, toggle] : _themes) toggle.SetOnSilently(theme == setup.ThemeID);
    for (const auto& [mode, toggle] : _cameraModes) toggle.SetOnSilently(mode == setup.CameraMode);
    _returnToStartAfterTestPlay.SetOnSilently(Editor().ReturnsToStartAfterTestPlay());
    // Players usually run time attacks alone, so there is no choice between a shared and a personal camera.
    _cameraChoice.SetActive(setup.ModeType != ModeType::TimeAttack);
}

}  // namespace Orvanta
