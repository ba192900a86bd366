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
    // Without a target, ExecuteUI cancels the tutorial.
    if (!_target) DebugPrint::LogWarning("OutGameDialogUI", "Can't find Target UI Element.");
    // The QML file's `directionDataMap` says how to place the bubble on each side of the target. If it lacks
    // this side, SetDialog centers the bubble on the target.
    const DialogDirection sideOfTarget = Parameter().Direction();
    if (!_directionDataMap.contains(sideOfTarget))
        DebugPrint::Log("OutGameDialogUI", "Can't find direction data {0}.", sideOfTarget);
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
    for (const GameObject* item : ItemsAt(element.Middle())) {  // the topmost item first
        if (item->IsInside(Object())) continue;
        const bool belongsToElement = item->IsInside(element.Object()) || element.Object().IsInside(*item);
        return belongsToElement;
    }
    return true;
}

// Returns the vector of length 1 with this angle.
static Vector2 DirectionOf(float degrees) {
    constexpr float toRadians = 0.017453292f;
    const float angle = degrees * toRadians;
    return {std::cos(angle), std::sin(angle)};
}

// Returns the offset from the middle of an item to the edge or corner that lies in this direction. For
// example, the direction (0.7, 0.7) is rounded to (1, 1) and leads to the upper right corner.
static Vector2 OffsetToEdge(Vector2 size, Vector2 direction) {
    return {std::round(direction.x) * size.x / 2, std::round(direction.y) * size.y / 2};
}

// Places the tip of the bubble, `_cursor`, at the element's edge, and the bubble's box further out.
void OutGameDialogUI::SetDialog(const Widget& element) const {
    DirectionData placement;
    Vector2 direction;  // from the element to the box; if it stays zero, the box is centered on the element
    const auto entry = _directionDataMap.find(Parameter().Direction());
    if (entry != _directionDataMap.end()) {
        placement = entry->second;
        direction = DirectionOf(placement.DialogAngle);
    }
    const Vector2 elementEdge = element.Middle() + OffsetToEdge(element.Size(), direction);
    const Vector2 extraOffset = Parameter().RelativePosition();
    const Vector2 tip = elementEdge + extraOffset;
    _root.SetScreenPoint(tip);  // also moves `_cursor`, which is at the root's origin
    const bool hasTip = Parameter().Direction() != DialogDirection::None;
    _cursor.SetActive(hasTip);
    _cursor.SetRotation(placement.CursorEulerAngle);

    const Vector2 boxSize = _dialogBox.Size();
    const Vector2 boxEdge = tip + direction * placement.DialogDistance;
    const Vector2 boxMiddle = boxEdge + OffsetToEdge(boxSize, direction);
    _dialogBox.SetScreenPoint(KeepOnScreen(boxMiddle, boxSize));
}

// Returns the nearest position at which an item with this size keeps its distance from the screen's edges.
Vector2 OutGameDialogUI::KeepOnScreen(Vector2 middle, Vector2 size) const {
    const Vector2 minimum = size * 0.5f + Vector2{_margin, _margin};
    const Vector2 maximum = Self().Size() - minimum;
    return {std::clamp(middle.x, minimum.x, std::max(minimum.x, maximum.x)),
        std::clamp(middle.y, minimum.y, std::max(minimum.y, maximum.y))};
}

}  // namespace Orvanta
