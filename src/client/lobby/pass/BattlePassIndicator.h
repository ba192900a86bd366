#pragma once

#include "account/UserData.h"
#include "screens/Screen.h"

namespace Orvanta {

// How far the player has come in this season's pass.
class BattlePassIndicator final : public View {
public:
    struct Progress {
        int Level = 1;
        int Points = 0, StepPoints = 0;  // so many of those that the next step takes
    };

    void ShowCurrentProgress() const;
    static Progress GetProgress(const BattlePass& pass);

private:
    Text _txtPassLevel, _txtPassProgress;
    Slider _progressBar;
    BIND(_txtPassLevel, _txtPassProgress, _progressBar)
};

}  // namespace Orvanta
