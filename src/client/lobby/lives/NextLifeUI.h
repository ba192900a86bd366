#pragma once

#include "lobby/lives/LifePurchaseType.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows when the next lives are refilled. Empty while the lives are full, because none are refilled then.
class NextLifeUI final : public View {
public:
    void Show(LifePurchaseType type);

private:
    void OnDisabled() override { _countdown.Stop(); }
    void ShowTime(LifePurchaseType type, double secondsLeft) const;

    Routine _countdown;
};

}  // namespace Orvanta
