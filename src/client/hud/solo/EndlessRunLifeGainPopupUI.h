#pragma once

#include "hud/results/ResultUI.h"
#include "match/MatchType.h"
#include "tasks/Task.h"

namespace Orvanta {

// A map of an endless run is done, which brings a life; and on to the next one.
class EndlessRunLifeGainPopupUI final : public ResultUI {
    void OnCreated() override;
    void Show(const Json& record) override;
    void Refresh() override { SetInteractable(true); }
    void SetInteractable(bool interactable) const;
    void OnClickNext();
    static Task<> Next(MatchType match);

    MatchType _match{};

    Text _txtMapName, _txtClearTime, _txtRemainLives, _txtScore;
    Button _btnNext, _btnReturnToLobby;
    BIND(_txtMapName, _txtClearTime, _txtRemainLives, _txtScore, _btnNext, _btnReturnToLobby)
};

}  // namespace Orvanta
