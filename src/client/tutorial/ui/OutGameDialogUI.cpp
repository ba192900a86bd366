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
    if (!_target.Active()) return Leave();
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
    for (const GameObject* there : ItemsAt(element.Middle()))
        if (!there->IsInside(Object()))
            return there->IsInside(element.Object()) || element.Object().IsInside(*there);
    return true;
}

void OutGameDialogUI::SetDialog(const Widget& element) const {
    constexpr float toRadians = 0.017453292f;
    DirectionData side;
    Vector2 way;  // zero if the dialog has no direction: then it is centered on the element
    if (const auto found = _directionDataMap.find(Parameter().Direction());
        found != _directionDataMap.end()) {
        side = found->second;
        way = {std::cos(side.DialogAngle * toRadians), std::sin(side.DialogAngle * toRadians)};
    }
    // Returns the offset from the middle of an item to that of its edge in this direction.
    const auto edge = [&way](Vector2 size) {
        return Vector2{std::round(way.x) * size.x / 2, std::round(way.y) * size.y / 2};
    };
    const Vector2 root = element.Middle() + edge(element.Size()) + Parameter().RelativePosition();
    _root.SetScreenPoint(root);
    _cursor.SetActive(Parameter().Direction() != DialogDirection::None);
    _cursor.SetRotation(side.CursorEulerAngle);
    const Vector2 size = _dialogBox.Size(), room = Self().Size();
    const Vector2 middle = root + way * side.DialogDistance + edge(size);
    const Vector2 least = size * 0.5f + Vector2{_margin, _margin}, most = room - least;
    _dialogBox.SetScreenPoint({std::clamp(middle.x, least.x, std::max(least.x, most.x)),
        std::clamp(middle.y, least.y, std::max(least.y, most.y))});
}

}  // namespace Orvanta
