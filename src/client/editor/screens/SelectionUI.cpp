#include "editor/screens/SelectionUI.h"

#include "controls/InputSystem.h"
#include "data/localization/LocalizationManager.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/ObjectPlacement.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(SelectionUI)

// Returns the help text for a group. It mentions Shift, which copies the group, only if the player has a
// keyboard. Other players use the copy button.
static std::string HelpForGroup() {
    const InputDeviceKind device = PlayerInput().DeviceInUse;
    const bool hasKeyboard = device == InputDeviceKind::Keyboard || device == InputDeviceKind::Mouse;
    return LocalizationManager::Get(hasKeyboard ? "editor_group_desc" : "editor_group_desc_no_keys");
}

static std::string HelpFor(const PlacedObject& object) {
    if (object.RailRide)
        return LocalizationManager::Get(
            object.RailRide->IsRailStartOnTouch ? "editor_rides_on_touch" : "editor_rides");
    const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
    const bool isStartedByTrigger = fan && fan->IsTriggerAction;
    return isStartedByTrigger ? LocalizationManager::Get("editor_waits") : Piece::Of(object).Description();
}

static void PaintSelectedBlock(Color color) {
    const PlacedObject* object = Editor().SelectedObject();
    if (!object || object->Type() != InteractionType::ColorBlock) return;
    UserColorBlockSave save = std::get<UserColorBlockSave>(object->Save);
    save.ColorR = color.r;
    save.ColorG = color.g;
    save.ColorB = color.b;
    Editor().ApplySettings(save);
}

void SelectionUI::OnCreated() {
    _colors->OnColorChanged = PaintSelectedBlock;
    _btnTurn.Clicked().Add([] { Editor().RotateSelect(); });
    // PauseSelect switches whether the object rides its rail at once, or only after a runner has touched it.
    _btnPause.Clicked().Add([] { Editor().PauseSelect(); });
    _btnDuplicate.Clicked().Add([] { Editor().DuplicateSelected(); });
    _btnErase.Clicked().Add([] { Editor().EraseSelected(); });
    _btnPath.Clicked().Add([] { Editor().EditPath(); });
    _btnSetTrigger.Clicked().Add([] { Editor().ChooseTrigger(); });
    _btnClearTrigger.Clicked().Add([this] {
        Editor().ClearTrigger();
        Refresh();
        _btnSetTrigger.Focus();  // this button has replaced the pressed one
    });
}

void SelectionUI::Refresh() {
    const std::optional<CellArea> area = Editor().SelectedArea();
    const bool isOpening = area && !Self().ActiveSelf();
    if (isOpening) {
        const bool isSelectionOnRight = MainCamera().ToScreen(area->Middle()).x > Camera::Screen.x / 2;
        const bool isPanelOnLeft = isSelectionOnRight;  // so that the panel doesn't cover the selection
        Self().SetSetting("onLeft", isPanelOnLeft);
    }
    Self().SetActive(area.has_value());
    if (!area) return;
    const PlacedObject* object = Editor().SelectedObject();
    ShowDescription(object);
    ShowButtons(object);
    ShowSettings(object);
    ShowColorPicker(object);
}

void SelectionUI::ShowDescription(const PlacedObject* object) {
    if (object) {
        _txtName.Set(Piece::Of(*object).Name());
        _txtDescription.Set(HelpFor(*object));
    } else if (Editor().IsGroupSelected()) {
        _txtName.Set(LocalizationManager::Get("editor_group"));
        _txtDescription.Set(HelpForGroup());
    } else {
        _txtName.Set(LocalizationManager::Get("editor_decoration"));
        _txtDescription.Set("");
    }
}

// Shows only the buttons that work for the selection. `object` is null if the selection is a group or a
// decoration.
void SelectionUI::ShowButtons(const PlacedObject* object) {
    const bool isGroup = Editor().IsGroupSelected();
    const auto isOfType = [object](InteractionType type) { return object && object->Type() == type; };
    const bool isDecoration = !object && !isGroup;
    const bool isTurnableObject =
        object && DataManager::InteractionInfoData[object->Type()].AngleType != InteractionAngleType::NONE;
    _btnTurn.SetActive(isDecoration || isTurnableObject);
    _btnErase.SetActive(!object || !IsPermanent(Editor().Map(), *object));
    const bool isOnRail = object && object->RailRide;
    _btnPause.SetActive(isOnRail);
    // Players copy a checkpoint to insert another one after it in the race. New checkpoints are always added
    // at the end.
    _btnDuplicate.SetActive(isGroup || isOfType(InteractionType::CheckPoint));
    _btnPath.SetActive(isOfType(InteractionType::MovingPlatform) && !isOnRail);
    const auto* fan = object ? std::get_if<UserWindmillSave>(&object->Save) : nullptr;
    const bool isStartedByTrigger = fan && fan->IsTriggerAction;
    _btnSetTrigger.SetActive(fan && !isStartedByTrigger);
    _btnClearTrigger.SetActive(isStartedByTrigger);
}

void SelectionUI::SubmitText() const {
    for (const Ref<ObjectSettingUI>& slot : _slots) slot->SubmitText();
}

// Shows a slot for each setting that has an effect on the object, and hides the others. Doesn't hide all
// slots first, because that would release a button that the player holds.
void SelectionUI::ShowSettings(const PlacedObject* object) {
    std::vector<ObjectSetting> settings;
    if (object) {
        settings = ObjectSetting::Of(object->Type());
        const auto hasNoEffect = [object](const auto& setting) { return !setting.Matters(object->Save); };
        std::erase_if(settings, hasNoEffect);
    }
    for (size_t i = 0; i < _slots.size(); ++i) {
        const bool isUsed = i < settings.size();
        _slots[i]->Self().SetActive(isUsed);
        if (isUsed) _slots[i]->Show(settings[i], object->Save);
    }
}

void SelectionUI::ShowColorPicker(const PlacedObject* object) {
    const auto* block = object ? std::get_if<UserColorBlockSave>(&object->Save) : nullptr;
    _colors->Self().SetActive(block != nullptr);
    if (block) _colors->SetPickedColor({block->ColorR, block->ColorG, block->ColorB, 1});
}

}  // namespace Orvanta
