#pragma once

#include <map>

#include "editor/UserLevelEditorController.h"
#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The settings of the whole map in the level editor: its name, mode, theme and camera. Also lists what the
// map still needs.
class EditorMapUI final : public IBaseUI, Listener<EditorChangedEvent> {
private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const EditorChangedEvent& /*map*/) override { Refresh(); }
    void Refresh() override;
    void ChangeGameMode(ModeType mode);

    Button _btnCopy, _btnReset;
    Text _txtMapName, _txtModeDesc, _txtNeeds;
    std::map<ModeType, Toggle> _modes;
    std::map<ModeType, Image> _imgModes;
    std::map<int, Toggle> _themes;
    std::map<CameraMode, Toggle> _cameraModes;
    Widget _cameraChoice;  // contains _cameraModes
    Toggle _returnToStartAfterTestPlay;
    BIND(_btnCopy, _btnReset, _txtMapName, _txtModeDesc, _txtNeeds, _modes, _imgModes, _themes, _cameraModes,
        _cameraChoice, _returnToStartAfterTestPlay)
};

}  // namespace Orvanta
