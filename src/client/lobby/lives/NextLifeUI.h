#pragma once

#include "lobby/lives/LifePurchaseType.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows when the next lives are refilled. Empty while the player has so many lives that none are added.
class NextLifeUI final : public View {
public:
    void Show(LifePurchaseType type);

private:
    void OnDisabled() override { _countdown.Stop(); }
    void ShowTime(LifePurchaseType type, double secondsLeft) const;

    Routine _countdown;
};

}  // namespace Orvanta
