#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows how many lives the player has for the daily puzzle. A press opens the popup that offers more lives.
class PuzzleLivesUI final : public View, Listener<UserDataSyncEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowInfo(); }
    void ShowInfo() const;

    Text _txtRemainPuzzleLives;
    Button _btnPurchaseLife;
    BIND(_txtRemainPuzzleLives, _btnPurchaseLife)
};

}  // namespace Orvanta
