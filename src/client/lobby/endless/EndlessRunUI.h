#pragma once

#include <map>

#include "events/EventBus.h"
#include "lobby/endless/EndlessRunProgressBar.h"
#include "lobby/lives/NextLifeUI.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The screen for endless runs: one map after the other, as long as the player has lives. Each difficulty has
// its own run.
class EndlessRunUI final : public IBaseUI, Listener<UserDataSyncEvent> {
public:
    static void OpenTab(MatchType match);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowCurrentProgress(); }

    void SetTab(MatchType match);
    void ShowCurrentProgress();
    Routine UpdateRank();

    void OnClickNewGame();
    static Task<> ConfirmNewRun(MatchType match);
    void OnClickSkip();
    void OnClickContinue();

    MatchType _match = MatchType::ChallengeEasy;  // the selected difficulty
    Routine _rankRequest;

    std::map<MatchType, Toggle> _difficultyTabs;
    Ref<EndlessRunProgressBar> _progressBar;
    Ref<NextLifeUI> _nextLife;
    Text _txtRemainingLives, _txtRemainingSkips, _txtClearCounts, _txtHighScore, _txtGlobalRank;
    Button _btnPurchase, _btnNewGame, _btnSkip, _btnContinue, _btnClose;
    BIND(_difficultyTabs, _progressBar, _nextLife, _txtRemainingLives, _txtRemainingSkips, _txtClearCounts,
        _txtHighScore, _txtGlobalRank, _btnPurchase, _btnNewGame, _btnSkip, _btnContinue, _btnClose)
};

}  // namespace Orvanta
