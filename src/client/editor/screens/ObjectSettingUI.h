#pragma once

#include "level/editor/ObjectSettings.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows a setting of the selected object. The player changes a number with two buttons, and a text by typing.
class ObjectSettingUI final : public View {
public:
    void Show(const ObjectSetting& setting, const InteractionSave& save);
    void SubmitText() const;  // applies the text that the player is still writing

private:
    void OnCreated() override;
    // `direction` is 1 for the next higher value, and -1 for the next lower one.
    void ConnectStepButton(const Button& button, int direction);
    bool IsLongPress() const { return _holdCount > 1; }  // the first call of PointerHold comes with the press
    void Step(int direction) const;
    void OnTextSubmitted(const std::string& text) const;

    std::optional<ObjectSetting> _setting;
    int _holdCount = 0;  // number of times that PointerHold was called since the last press began
    Text _name, _value;
    Button _btnLess, _btnMore;
    Input _text;
    BIND(_name, _value, _btnLess, _btnMore, _text)
};

}  // namespace Orvanta
