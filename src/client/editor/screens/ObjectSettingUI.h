#pragma once

#include "level/editor/ObjectSettings.h"
#include "screens/Screen.h"

namespace Orvanta {

// One setting of the selected object: a step back or forth changes it at once.
class ObjectSettingUI final : public View {
public:
    void Show(const ObjectSetting& setting, const InteractionSave& save);
    void TakeText() const;  // as far as it is written

private:
    void OnCreated() override;
    void StepWith(const Button& button, int direction);
    void Step(int direction) const;
    void OnTextSubmitted(const std::string& text) const;

    std::optional<ObjectSetting> _setting;
    int _held = 0;  // how long the button is, in steps
    Text _name, _value;
    Button _btnLess, _btnMore;
    Input _text;
    BIND(_name, _value, _btnLess, _btnMore, _text)
};

}  // namespace Orvanta
