#pragma once

#include "lobby/records/LeaderboardSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows the fastest runs on a map, in the order of the backend.
class LobbyLeaderboardUI final : public IBaseUI {
public:
    static void Open(const commons::MapEntry& map);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void SetLeaderboard(const commons::MapEntry& map) const;

    Text _txtMapName;
    std::vector<Ref<LeaderboardSlotUI>> _slots;
    Widget _layerNothing;  // says that nobody has finished the map yet
    Button _btnClose;
    BIND(_txtMapName, _slots, _layerNothing, _btnClose)
};

}  // namespace Orvanta
