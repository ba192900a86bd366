#pragma once

#include "account/UserData.h"
#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// Shows the player's progress in this season's pass. Icons of new points fly to this counter, which then
// counts up.
class BattlePassIndicator final : public CurrencyCounter {
public:
    struct Progress {
        int Level = 1;
        int Points = 0;      // points since the last step that the player has reached
        int StepPoints = 0;  // points from that step to the next one, or to the next reward of the last step
    };

    void ShowCurrentProgress() { Refresh(); }
    static Progress GetProgress(const BattlePass& pass);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void Refresh() override;
    void ShowProgress(int passPoints);

    int _shownPoints = 0;

    Text _txtPassLevel, _txtPassProgress;
    Slider _progressBar;
    BIND(_txtPassLevel, _txtPassProgress, _progressBar, _acquireEffectUI)
};

}  // namespace Orvanta
