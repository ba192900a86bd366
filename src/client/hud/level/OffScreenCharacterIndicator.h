#pragma once

#include "screens/Screen.h"

namespace Orvanta {

class OVHeroController;

// Leads to a runner whom the camera doesn't see.
class OffScreenCharacterIndicator final : public View {
public:
    static bool IsInView(const OVHeroController& runner);

    // Seen from the player's own runner. Those that point the same way make room for each other.
    void Show(const OVHeroController& owner, Vector3 from, std::vector<Vector2>& taken);

    // From the middle of the screen, for a way in this direction.
    static Vector2 GetIndicatorPosition(Vector2 way);

private:
    void SetIcon(int heroId);

    Widget _rotationBase, _crown;
    Image _icon;
    BIND(_rotationBase, _crown, _icon)
    int _heroId = 0;
};

}  // namespace Orvanta
