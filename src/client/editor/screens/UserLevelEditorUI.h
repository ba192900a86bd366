#pragma once

#include "editor/UserLevelEditorController.h"
#include "editor/screens/ObjectSettingUI.h"
#include "editor/screens/PaletteSlotUI.h"
#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// What one builds maps with: tools, all that can be built, and the settings of what is selected.
class UserLevelEditorUI final : public IBaseUI, Listeners<EditorChangedEvent, EditorNoticeEvent> {
private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const EditorChangedEvent& /*map*/) override { Refresh(); }
    void OnEvent(const EditorNoticeEvent& notice) override;
    void Refresh() override;
    bool LeadsBack() override;

    enum class Palette { Blocks, Objects, Npcs, Decorations };
    void ShowPalette(Palette palette);
    std::vector<PaletteSlotData> SlotsOf(Palette palette);
    void ShowSettings();
    void Save();
    static void OnQuitClicked();

    Palette _shownPalette = Palette::Blocks;
    std::string _taken;  // the name of what was taken from a palette

    Button _btnQuit, _btnUndo, _btnRedo, _btnSave, _btnPlay;
    Button _btnSelect, _btnEraser, _btnBlocks, _btnObjects, _btnNpcs, _btnDecorations;
    Button _btnMode, _btnTheme;
    Text _txtMode, _txtTheme, _txtCount, _txtNotice;
    Ref<PaletteListUI> _palette;
    Widget _settings;
    Text _txtName, _txtDescription;
    Button _btnTurn, _btnErase, _btnDuplicate;
    std::vector<Ref<ObjectSettingUI>> _slots;
    BIND(_btnQuit, _btnUndo, _btnRedo, _btnSave, _btnPlay, _btnSelect, _btnEraser, _btnBlocks, _btnObjects,
        _btnNpcs, _btnDecorations, _btnMode, _btnTheme, _txtMode, _txtTheme, _txtCount, _txtNotice, _palette,
        _settings, _txtName, _txtDescription, _btnTurn, _btnErase, _btnDuplicate, _slots)
};

// During a test play: the way back.
class EditorPlayModeUI final : public IBaseUI {
public:
    static void Open();

private:
    void OnCreated() override;
    bool LeadsBack() override;
    void Close();

    Button _btnClose;
    BIND(_btnClose)
};

}  // namespace Orvanta
