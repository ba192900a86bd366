#pragma once

#include "lobby/world/MapListProviderUI.h"

namespace Orvanta {

// The filters for the player's own maps.
class MyMapListProviderUI final : public MapListProviderUI {
public:
    Task<MapList> GetMapListTask() const override {
        return MapListProvider::GetMyMapList(Filters(), SortOption());
    }
};

}  // namespace Orvanta
