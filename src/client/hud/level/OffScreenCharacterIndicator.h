#pragma once

#include "screens/Screen.h"

namespace Orvanta {

class OffScreenIndicator;
class OVHeroController;

// A part of the screen that is covered by a button or another indicator.
struct CoveredArea {
    Vector2 Middle, Size;
};

// An indicator that points to a runner or an object out of view.
class OffScreenCharacterIndicator final : public View {
public:
    static bool IsInView(const OVHeroController& runner);

    // Shows the indicator if the runner or object is out of view. `localPosition` is the position of the
    // local player's runner. The indicator avoids the areas in `covered`, and adds its own area to them.
    void Show(const OVHeroController& runner, Vector3 localPosition, std::vector<CoveredArea>& covered);
    void Show(const OffScreenIndicator& object, Vector3 localPosition, std::vector<CoveredArea>& covered);

    // Returns the position of an indicator for this direction, relative to the middle of the screen.
    static Vector2 GetIndicatorPosition(Vector2 direction);
    // Returns the nearest free place above or below the point, or the point itself if there is none.
    static Vector2 FindFreePoint(Vector2 point, const std::vector<CoveredArea>& covered);

private:
    void PointTo(Vector3 target, Vector3 localPosition, std::vector<CoveredArea>& covered);
    void SetIcon(int heroId, int skinId);

    Widget _rotationBase, _crown;
    Image _icon;
    BIND(_rotationBase, _crown, _icon)
    std::pair<int, int> _shownIds;  // of the hero and the skin
};

}  // namespace Orvanta
