#pragma once

#include "hud/solo/LeaderboardSlotUI.h"

namespace Orvanta {

// The best runs on a map, as the backend ranks them.
class MapLeaderboardUI final : public View {
public:
    void Show(const commons::MapEntry& map) const;

private:
    std::vector<Ref<LeaderboardSlotUI>> _slots;
    Widget _layerNothing;
    BIND(_slots, _layerNothing)
};

}  // namespace Orvanta
