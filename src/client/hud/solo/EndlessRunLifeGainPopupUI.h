#pragma once

#include "data/modes/MatchType.h"
#include "hud/results/MapVoteUI.h"
#include "hud/results/ResultUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shown when the player has cleared a map of an endless run. Says whether this has won a life.
class EndlessRunLifeGainPopupUI final : public ResultUI {
    void OnCreated() override;
    void Show(const Json& record) override;
    void Refresh() override { SetInteractable(true); }
    Routine UpdateScoreAndLives();
    void ShowScoreAndLives(int livesWon) const;
    void SetInteractable(bool interactable) const;
    void OnClickNext();
    static Task<> PlayNextMap(MatchType match);

    MatchType _match{};
    Routine _scoreUpdate;

    Ref<MapVoteUI> _mapVoteUI;
    Text _txtMapName, _txtClearTime, _txtRemainLives, _txtScore, _txtLivesWon;
    Widget _layerLivesWon;
    Button _btnNext, _btnReturnToLobby;
    BIND(_mapVoteUI, _txtMapName, _txtClearTime, _txtRemainLives, _txtScore, _txtLivesWon, _layerLivesWon,
        _btnNext, _btnReturnToLobby)
};

}  // namespace Orvanta
