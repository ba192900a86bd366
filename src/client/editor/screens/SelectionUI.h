#pragma once

#include "editor/screens/ColorPickerUI.h"
#include "editor/screens/ObjectSettingUI.h"

namespace Orvanta {

// The settings and actions for the selected object, decoration or group. The panel opens on the other side of
// the screen than the selection.
class SelectionUI final : public View {
public:
    void Refresh();
    void SubmitText() const;  // applies texts that the player is still writing

private:
    void OnCreated() override;
    void ShowSettings(const PlacedObject* object);
    void ShowObject(const PlacedObject& object);

    Text _txtName, _txtDescription;
    Button _btnTurn, _btnPause, _btnDuplicate, _btnErase, _btnPath, _btnSetTrigger, _btnClearTrigger;
    std::vector<Ref<ObjectSettingUI>> _slots;
    Ref<ColorPickerUI> _colors;
    BIND(_txtName, _txtDescription, _btnTurn, _btnPause, _btnDuplicate, _btnErase, _btnPath, _btnSetTrigger,
        _btnClearTrigger, _slots, _colors)
};

}  // namespace Orvanta
