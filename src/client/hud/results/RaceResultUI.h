#pragma once

#include "hud/results/MapVoteUI.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

struct InactivePlayer;

// How the race went for whoever sits here, and the way on.
class RaceResultUI final : public IBaseUI {
public:
    // { "player": 2, "gold": 12, "exp": 30, "mmr": -4, "mastery": 5, "passPoint": 1 }, who he is and what he has got
    void Show(const Json& record) override;

    static std::string GetRankSuffix(int rank);
    // Out of the session, if there still is one, and on.
    static void GoToLobby();

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnDisabled() override { StopRoutines(*this); }

    void SetRunner(const Json& record);
    void ShowGain(Text gain, int amount);
    Routine CountUp(Text gain, int amount);
    void OnClickLobby();

    Text _rankTxt, _rankSuffix, _textTotalPlayer;
    Text _acquiredExpTxt, _acquiredMasteryTxt, _acquiredGoldTxt, _acquiredPassPointsTxt, _acquiredMmrTxt;
    Widget _inProgress;
    Button _btnLobby;
    Ref<MapVoteUI> _mapVoteUI;
    BIND(_rankTxt, _rankSuffix, _textTotalPlayer, _acquiredExpTxt, _acquiredMasteryTxt, _acquiredGoldTxt,
        _acquiredPassPointsTxt, _acquiredMmrTxt, _inProgress, _btnLobby, _mapVoteUI)
};

}  // namespace Orvanta
