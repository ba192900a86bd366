#pragma once

#include "account/FrontendServiceClient.h"
#include "hud/results/MapVoteUI.h"
#include "hud/results/ResultUI.h"
#include "hud/solo/LeaderboardSlotUI.h"

namespace Orvanta {

// Where a run against the clock stands among the map's best.
class LeaderboardUI final : public ResultUI {
    void OnCreated() override;
    void Show(const Json& record) override;
    void Refresh() override;
    void OnClickLobby() override;
    void OnClickRetry();
    void OnClickNextRandom();
    static Task<> Retry(MatchType match, Commons::MapEntry map, bool isRandomMap);
    static Task<> PlayNextRandom();
    static void AllowAnother();

    MatchType _match{};
    Commons::MapEntry _map;
    bool _isRandomMap = false;

    std::vector<Ref<LeaderboardSlotUI>> _slots;
    Ref<LeaderboardSlotUI> _playerSlot;  // behind all of them
    Text _textMapName;
    Button _btnLobby, _btnRetry, _btnNextRandom;
    Widget _costs;
    Ref<MapVoteUI> _mapVoteUI;
    BIND(_slots, _playerSlot, _textMapName, _btnLobby, _btnRetry, _btnNextRandom, _costs, _mapVoteUI)
};

}  // namespace Orvanta
