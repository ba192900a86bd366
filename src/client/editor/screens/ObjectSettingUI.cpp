#include "editor/screens/ObjectSettingUI.h"

#include <algorithm>
#include <cmath>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/UserLevelEditorController.h"
#include "screens/ClickHandler.h"

namespace Orvanta {

REGISTER_COMPONENT(ObjectSettingUI)

void ObjectSettingUI::OnCreated() {
    ConnectStepButton(_btnLess, -1);
    ConnectStepButton(_btnMore, 1);
    _text.Ended().Add([this](const std::string& text) { OnTextSubmitted(text); });
}

// Returns the index of the choice closest to the value, because the value may not be one of the choices. For
// example, new belts are slower than the slowest choice.
static size_t ClosestChoice(float value, const std::vector<SettingChoice>& choices) {
    const auto distance = [value](
                              const SettingChoice& choice) { return std::abs(float(choice.Value) - value); };
    return size_t(std::ranges::min_element(choices, {}, distance) - choices.begin());
}

static std::string FormatNumber(float value, SettingUnit unit) {
    if (unit == SettingUnit::Seconds)
        return Format(LocalizationManager::Get("setting_object_in_seconds"), value);
    if (unit == SettingUnit::Share) return Format("{0}%", std::lround(value * 100));
    return Format("{0}", value);
}

// Returns the text that shows the object's value of the setting, such as "2s", "Yes" or "Fast".
static std::string FormatValue(const ObjectSetting& setting, const InteractionSave& save) {
    switch (setting.Kind(save)) {
        case SettingKind::Number:
            return FormatNumber(setting.Get(save), setting.Definition().Unit);
        case SettingKind::Switch:
            return LocalizationManager::Get(setting.Get(save) != 0 ? "btn_yes" : "btn_no");
        case SettingKind::Choice: {
            const std::vector<SettingChoice> choices = setting.Choices(save);
            return choices[ClosestChoice(setting.Get(save), choices)].Name;
        }
        case SettingKind::Text:
            return setting.GetText(save);
    }
    return {};
}

// Lets a click change the setting by one step. While the button is held, the setting changes again and again.
// The click that ends a long press changes nothing.
void ObjectSettingUI::ConnectStepButton(const Button& button, int direction) {
    ClickHandler& clicks = *button.Object().Get<ClickHandler>();
    clicks.PointerDown.Add([this] { _holdCount = 0; });
    clicks.PointerHold.Add([this, direction] {  // called again and again during the press
        ++_holdCount;
        if (IsLongPress()) Step(direction);
    });
    clicks.PointerClick.Add([this, direction] {
        if (!IsLongPress()) Step(direction);
    });
}

void ObjectSettingUI::Show(const ObjectSetting& setting, const InteractionSave& save) {
    _setting = setting;
    _name.Set(LocalizationManager::Get(setting.Definition().NameKey));
    // The player types a text into _text. All other settings have two buttons, with the _value between them.
    const bool isText = setting.Kind(save) == SettingKind::Text;
    _text.SetActive(isText);
    for (const Widget& stepWidget : {Widget(_value), Widget(_btnLess), Widget(_btnMore)})
        stepWidget.SetActive(!isText);
    if (isText)
        _text.SetSilently(FormatValue(setting, save));
    else
        _value.Set(FormatValue(setting, save));
}

void ObjectSettingUI::Step(int direction) const {
    const PlacedObject* object = Editor().SelectedObject();
    if (!object || !_setting) return;
    InteractionSave save = object->Save;
    const float value = _setting->Get(save);
    switch (_setting->Kind(save)) {
        case SettingKind::Number:
            _setting->Set(save, value + float(direction) * _setting->Definition().Step);
            break;
        case SettingKind::Switch:
            _setting->Set(save, value == 0 ? 1.f : 0.f);
            break;
        case SettingKind::Choice: {
            const std::vector<SettingChoice> choices = _setting->Choices(save);
            const int currentIndex = int(ClosestChoice(value, choices)), count = int(choices.size());
            // After the last choice, the first one follows. Adding `count` avoids a negative index.
            const auto nextIndex = size_t((currentIndex + direction + count) % count);
            _setting->Set(save, float(choices[nextIndex].Value));
            break;
        }
        case SettingKind::Text:
            return;
    }
    Editor().ApplySettings(save);
}

void ObjectSettingUI::SubmitText() const {
    if (Self().ActiveSelf() && _text.ActiveSelf()) OnTextSubmitted(_text.Get());
}

void ObjectSettingUI::OnTextSubmitted(const std::string& text) const {
    const PlacedObject* object = Editor().SelectedObject();
    if (!object || !_setting) return;
    InteractionSave save = object->Save;
    _setting->SetText(save, text);
    Editor().ApplySettings(save);
}

}  // namespace Orvanta
