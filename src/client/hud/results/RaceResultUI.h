#pragma once

#include "account/UserDataManager.h"
#include "hud/results/MapVoteUI.h"
#include "hud/results/ResultUI.h"
#include "interfaces/GameResultResponse.h"
#include "lobby/tiers/MmrTierIcon.h"
#include "tasks/Routine.h"

namespace Orvanta {

struct InactivePlayer;

// Shows the player's place in a race and its rewards, and leads back to the lobby.
class RaceResultUI final : public ResultUI {
public:
    void Show(const Json& record) override;  // `record` is a GameResultResponse

    static std::string GetRankSuffix(int rank);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnDisabled() override { StopRoutines(*this); }

    void SetRunner(const GameResultResponse& result);
    void ShowRank(size_t rank, size_t playerCount);
    void ShowTier(bool countsForTier);
    void ShowAccount(const GameResultResponse& result, int heroId);
    void ShowTrophies(const GameResultResponse& result);
    void ShowGain(Text totalText, int previousTotal, Text gainText, int gain);
    Routine CountUp(Text gainText, int gain);
    void OnClickLobby() override;

    bool _hasLootBox = false;  // the player can claim a loot box for this race
    bool _areTrophiesShown = false;
    // This screen is created while the race loads, so this is the account before the race.
    const UserData _accountBeforeRace = UserDataManager::Instance().UserData;

    Text _rankTxt, _rankSuffix, _textTotalPlayer, _mmrText;
    Text _currentExpTxt, _currentMasteryTxt, _currentGoldTxt, _currentPassPointTxt, _currentMmrTxt;
    Text _acquiredExpTxt, _acquiredMasteryTxt, _acquiredGoldTxt, _acquiredPassPointsTxt, _acquiredMmrTxt;
    Widget _inProgress, _trophies;
    Image _heroPictureImg;
    Ref<MmrTierIcon> _mmrTierIcon;
    Button _btnLobby;
    Ref<MapVoteUI> _mapVoteUI;
    BIND(_rankTxt, _rankSuffix, _textTotalPlayer, _mmrText, _currentExpTxt, _currentMasteryTxt,
        _currentGoldTxt, _currentPassPointTxt, _currentMmrTxt, _acquiredExpTxt, _acquiredMasteryTxt,
        _acquiredGoldTxt, _acquiredPassPointsTxt, _acquiredMmrTxt, _inProgress, _trophies, _heroPictureImg,
        _mmrTierIcon, _btnLobby, _mapVoteUI)
};

}  // namespace Orvanta
