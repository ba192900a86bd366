#pragma once

#include "data/localization/LocalizationManager.h"
#include "data/modes/MatchType.h"
#include "hud/results/MapVoteUI.h"
#include "hud/results/ResultUI.h"
#include "lobby/puzzle/PuzzleLivesUI.h"
#include "lobby/records/LeaderboardSlotUI.h"
#include "network/PlayerRef.h"
#include "tasks/Task.h"

namespace Orvanta {

struct NetworkRoomInfo;

// The result of a run against the clock: a list of the best runs on the map, with the player's own run.
class LeaderboardUI final : public ResultUI {
    void OnCreated() override;
    void Show(const Json& record) override;
    void Refresh() override { SetInteractable(true); }
    void OnClickLobby() override;
    void OnClickRetry();
    void OnClickNextRandom();
    void ShowButtons(const NetworkRoomInfo& room, bool hasBackendStartedRun);
    void ShowRuns(const commons::MapEntry& map, PlayerRef self);
    void ShowOwnRun(const std::vector<LeaderboardInfo>& runs);
    void StartRun(Task<> run, LocalizationKey failure);
    void SetInteractable(bool interactable) const;
    static Task<> Retry(MatchType match);
    static void EnableButtons();

    MatchType _match{};

    std::vector<Ref<LeaderboardSlotUI>> _slots;
    Ref<LeaderboardSlotUI> _playerSlot;  // below the others, if the player isn't among them
    Text _textMapName, _textMapCreatorName;
    Button _btnLobby, _btnRetry, _btnNextRandom;
    Widget _costs;
    Ref<PuzzleLivesUI> _puzzleLives;
    Ref<MapVoteUI> _mapVoteUI;
    BIND(_slots, _playerSlot, _textMapName, _textMapCreatorName, _btnLobby, _btnRetry, _btnNextRandom, _costs,
        _puzzleLives, _mapVoteUI)
};

}  // namespace Orvanta
