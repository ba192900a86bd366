#pragma once

#include "editor/screens/ColorPickerUI.h"
#include "editor/screens/ObjectSettingUI.h"

namespace Orvanta {

// The panel with the settings and actions for the selected object, decoration or group. Opens on the half of
// the screen that doesn't contain the selection.
class SelectionUI final : public View {
public:
    void Refresh();
    void SubmitText() const;  // applies texts that the player is still writing

private:
    void OnCreated() override;
    // `object` is null if a decoration or a group is selected.
    void ShowDescription(const PlacedObject* object);
    void ShowButtons(const PlacedObject* object);
    void ShowSettings(const PlacedObject* object);
    void ShowColorPicker(const PlacedObject* object);

    Text _txtName, _txtDescription;
    Button _btnTurn, _btnPause, _btnDuplicate, _btnErase, _btnPath, _btnSetTrigger, _btnClearTrigger;
    std::vector<Ref<ObjectSettingUI>> _slots;
    Ref<ColorPickerUI> _colors;
    BIND(_txtName, _txtDescription, _btnTurn, _btnPause, _btnDuplicate, _btnErase, _btnPath, _btnSetTrigger,
        _btnClearTrigger, _slots, _colors)
};

}  // namespace Orvanta
