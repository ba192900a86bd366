#include "editor/screens/SelectionUI.h"

#include "controls/InputSystem.h"
#include "data/localization/LocalizationManager.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/ObjectPlacement.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(SelectionUI)

// Returns the key of the help text for a group. Only players with a keyboard read that Shift copies it; the
// others use the copy button.
static std::string_view GroupHelp() {
    const InputDeviceKind device = PlayerInput().DeviceInUse;
    const bool hasKeys = device == InputDeviceKind::Keyboard || device == InputDeviceKind::Mouse;
    return hasKeys ? "editor_group_desc" : "editor_group_desc_no_keys";
}

static std::string HelpFor(const PlacedObject& object) {
    if (object.Rides)
        return LocalizationManager::Get(
            object.Rides->IsRailStartOnTouch ? "editor_rides_on_touch" : "editor_rides");
    const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
    return fan && fan->IsTriggerAction ? LocalizationManager::Get("editor_waits")
                                       : Piece::Of(object).Description();
}

static void Paint(Color color) {
    const PlacedObject* object = Editor().SelectedObject();
    if (!object || object->Type() != InteractionType::ColorBlock) return;
    UserColorBlockSave save = std::get<UserColorBlockSave>(object->Save);
    save.ColorR = color.r;
    save.ColorG = color.g;
    save.ColorB = color.b;
    Editor().ApplySettings(save);
}

void SelectionUI::OnCreated() {
    _colors->OnColorChanged = Paint;
    _btnTurn.Clicked().Add([] { Editor().RotateSelect(); });
    _btnPause.Clicked().Add([] { Editor().PauseSelect(); });
    _btnDuplicate.Clicked().Add([] { Editor().DuplicateSelected(); });
    _btnErase.Clicked().Add([] { Editor().EraseSelected(); });
    _btnPath.Clicked().Add([] { Editor().EditPath(); });
    _btnSetTrigger.Clicked().Add([] { Editor().ChooseTrigger(); });
    _btnClearTrigger.Clicked().Add([this] {
        Editor().ClearTrigger();
        Refresh();
        _btnSetTrigger.Focus();  // it has replaced the pressed button
    });
}

void SelectionUI::Refresh() {
    const std::optional<CellArea> area = Editor().SelectedArea();
    if (area && !Self().ActiveSelf())
        Self().SetSetting("onLeft", MainCamera().ToScreen(area->Middle()).x > Camera::Screen.x / 2);
    Self().SetActive(bool(area));
    if (!area) return;
    const PlacedObject* object = Editor().SelectedObject();
    const bool isGroup = Editor().IsGroupSelected();
    _txtName.Set(LocalizationManager::Get(isGroup ? "editor_group" : "editor_decoration"));
    _txtDescription.Set(isGroup ? LocalizationManager::Get(GroupHelp()) : "");
    _btnTurn.SetActive(!isGroup);
    _btnErase.SetActive(!object || !IsPermanent(Editor().Map(), *object));
    _btnPause.SetActive(object && object->Rides);
    _btnDuplicate.SetActive(isGroup || (object && object->Type() == InteractionType::CheckPoint));
    _btnPath.SetActive(object && object->Type() == InteractionType::MovingPlatform && !object->Rides);
    const auto* fan = object ? std::get_if<UserWindmillSave>(&object->Save) : nullptr;
    _btnSetTrigger.SetActive(fan && !fan->IsTriggerAction);
    _btnClearTrigger.SetActive(fan && fan->IsTriggerAction);
    ShowSettings(object);
    _colors->Self().SetActive(object && object->Type() == InteractionType::ColorBlock);
    if (object) ShowObject(*object);
}

void SelectionUI::SubmitText() const {
    for (const Ref<ObjectSettingUI>& slot : _slots) slot->SubmitText();
}

// Changes the slots without hiding those that stay in use, because a button that is held would be released.
void SelectionUI::ShowSettings(const PlacedObject* object) {
    std::vector<ObjectSetting> settings;
    if (object) settings = ObjectSetting::Of(object->Type());
    std::erase_if(
        settings, [object](const ObjectSetting& setting) { return !setting.Matters(object->Save); });
    for (size_t i = 0; i < _slots.size(); ++i) {
        _slots[i]->Self().SetActive(i < settings.size());
        if (i < settings.size()) _slots[i]->Show(settings[i], object->Save);
    }
}

void SelectionUI::ShowObject(const PlacedObject& object) {
    const InteractionInfoData& info = DataManager::InteractionInfoData[object.Type()];
    const Piece piece = Piece::Of(object);
    _txtName.Set(piece.Name());
    _txtDescription.Set(HelpFor(object));
    _btnTurn.SetActive(info.AngleType != InteractionAngleType::NONE);
    if (const auto* block = std::get_if<UserColorBlockSave>(&object.Save))
        _colors->SetPickedColor({block->ColorR, block->ColorG, block->ColorB, 1});
}

}  // namespace Orvanta
