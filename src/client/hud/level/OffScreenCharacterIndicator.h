#pragma once

#include "screens/Screen.h"

namespace Orvanta {

class OffScreenIndicator;
class OVHeroController;

// A part of the screen that something stands on already.
struct TakenPlace {
    Vector2 Middle, Size;
};

// Leads to a runner, or a thing, that the camera doesn't see.
class OffScreenCharacterIndicator final : public View {
public:
    static bool IsInView(const OVHeroController& runner);

    // Seen from the player's own runner. It covers none of the places, and takes one itself.
    void Show(const OVHeroController& owner, Vector3 from, std::vector<TakenPlace>& taken);
    void Show(const OffScreenIndicator& thing, Vector3 from, std::vector<TakenPlace>& taken);

    // From the middle of the screen, for a way in this direction.
    static Vector2 GetIndicatorPosition(Vector2 way);
    // As near to there as can be, above or below.
    static Vector2 FindRoom(Vector2 point, const std::vector<TakenPlace>& taken);

private:
    void PointTo(Vector3 place, Vector3 from, std::vector<TakenPlace>& taken);
    void SetIcon(int heroId, int skinId);

    Widget _rotationBase, _crown;
    Image _icon;
    BIND(_rotationBase, _crown, _icon)
    std::pair<int, int> _shown;  // hero and skin
};

}  // namespace Orvanta
