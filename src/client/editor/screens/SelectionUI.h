#pragma once

#include "editor/screens/ColorPickerUI.h"
#include "editor/screens/ObjectSettingUI.h"

namespace Orvanta {

// What one can do with the selected object, decoration or group. It keeps to the side where that isn't.
class SelectionUI final : public View {
public:
    void Refresh();
    void TakeText() const;  // that is still being written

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
