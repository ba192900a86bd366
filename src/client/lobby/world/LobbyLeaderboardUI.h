#pragma once

#include "lobby/world/MapLeaderboardUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Who was the fastest on a map.
class LobbyLeaderboardUI final : public IBaseUI {
public:
    static void Open(const commons::MapEntry& map);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;

    Text _txtMapName;
    Ref<MapLeaderboardUI> _board;
    Button _btnClose;
    BIND(_txtMapName, _board, _btnClose)
};

}  // namespace Orvanta
