#pragma once

#include "editor/EditorActions.h"
#include "editor/UserLevelEditorController.h"
#include "editor/screens/DetailUI.h"
#include "editor/screens/PaletteUI.h"
#include "editor/screens/SelectionUI.h"
#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The main screen of the level editor, with the tools, the palette and the settings of the selection.
class UserLevelEditorUI final : public IBaseUI, Listeners<EditorChangedEvent, EditorNoticeEvent> {
private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void OnEvent(const EditorChangedEvent& /*map*/) override { _isOutdated = true; }
    void OnEvent(const EditorNoticeEvent& notice) override;
    void Refresh() override;
    bool HandleBackKey() override;

    void OnModeChanged(UserLevelEditorMode mode);
    void HighlightTool() const;
    void ShowCounts(const EditedMap& map) const;
    void HandleKeys();
    // What the direction keys of keyboard and gamepad control: they select a cell of the map, or one of the
    // buttons on this screen.
    enum class FocusArea { Map, Buttons };
    void MoveFocusTo(FocusArea area);
    void Save();
    static void OnQuitClicked();

    bool _isOutdated = false;  // this screen must be refreshed, because the editor has changed
    FocusArea _focusArea = FocusArea::Map;
    UserLevelEditorMode _shownMode = UserLevelEditorMode::Select;
    EditorActions _actions;

    Button _btnQuit, _btnUndo, _btnRedo, _btnMap, _btnSave, _btnPlay;
    Button _btnSelect, _btnEraser, _btnBlocks, _btnObjects, _btnNpcs, _btnDecorations;
    Text _txtBlocks, _txtObjects, _txtNpcs, _txtDecorations, _txtSuperCoins, _txtNotice;
    Ref<PaletteUI> _palette;
    Ref<SelectionUI> _selection;
    Ref<DetailUI> _detail;
    BIND(_btnQuit, _btnUndo, _btnRedo, _btnMap, _btnSave, _btnPlay, _btnSelect, _btnEraser, _btnBlocks,
        _btnObjects, _btnNpcs, _btnDecorations, _txtBlocks, _txtObjects, _txtNpcs, _txtDecorations,
        _txtSuperCoins, _txtNotice, _palette, _selection, _detail)
};

}  // namespace Orvanta
