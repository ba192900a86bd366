#include "tutorial/ui/OutGameDialogUI.h"

#include <algorithm>
#include <cmath>

#include "foundations/DebugPrint.h"
#include "screens/Pointer.h"

namespace Orvanta {

REGISTER_COMPONENT(OutGameDialogUI)

void OutGameDialogUI::Initialize(UIControlCommand<IOutGameDialogData>& command) {
    TutorialDialogUI::Initialize(command);
    _txtMessage.Set("");
    _dialogBox.SetInteractable(true);
    _target = Parameter().GetUIElement();
    if (!_target) DebugPrint::LogWarning("OutGameDialogUI", "Can't find Target UI Element.");
    if (!_directionDataMap.contains(Parameter().Direction()))
        DebugPrint::Log("OutGameDialogUI", "Can't find direction data {0}.", Parameter().Direction());
}

void OutGameDialogUI::ExecuteUI() {
    if (!_target.Active()) return CancelTutorial();
    TutorialDialogUI::ExecuteUI();
}

void OutGameDialogUI::OnLastPage() {
    _dialogBox.SetInteractable(false);
    TutorialDialogUI::OnLastPage();
}

// ---------------------------------------------------------------------------------------- position

void OutGameDialogUI::OnLateUpdate() {
    const bool isInSight = IsShown() && IsInSight(_target);
    _root.SetActive(isInSight);
    if (isInSight) SetDialog(_target);
}

// Returns whether the middle of the element is visible. This view itself doesn't count as covering the
// element.
bool OutGameDialogUI::IsInSight(const Widget& element) const {
    if (!element.Active()) return false;
    for (const GameObject* item : ItemsAt(element.Middle()))
        if (!item->IsInside(Object()))
            return item->IsInside(element.Object()) || element.Object().IsInside(*item);
    return true;
}

void OutGameDialogUI::SetDialog(const Widget& element) const {
    constexpr float toRadians = 0.017453292f;
    DirectionData side;
    Vector2 direction;  // zero if the dialog has no direction: then it is centered on the element
    if (const auto entry = _directionDataMap.find(Parameter().Direction());
        entry != _directionDataMap.end()) {
        side = entry->second;
        direction = {std::cos(side.DialogAngle * toRadians), std::sin(side.DialogAngle * toRadians)};
    }
    // Returns the offset from the middle of an item to that of its edge in this direction.
    const auto edge = [&direction](Vector2 size) {
        return Vector2{std::round(direction.x) * size.x / 2, std::round(direction.y) * size.y / 2};
    };
    const Vector2 root = element.Middle() + edge(element.Size()) + Parameter().RelativePosition();
    _root.SetScreenPoint(root);
    _cursor.SetActive(Parameter().Direction() != DialogDirection::None);
    _cursor.SetRotation(side.CursorEulerAngle);
    const Vector2 size = _dialogBox.Size(), room = Self().Size();
    const Vector2 middle = root + direction * side.DialogDistance + edge(size);
    const Vector2 minimum = size * 0.5f + Vector2{_margin, _margin}, maximum = room - minimum;
    _dialogBox.SetScreenPoint({std::clamp(middle.x, minimum.x, std::max(minimum.x, maximum.x)),
        std::clamp(middle.y, minimum.y, std::max(minimum.y, maximum.y))});
}

}  // namespace Orvanta
