#pragma once

#include "lobby/currency/CurrencyCounter.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows the player's box tickets, and when the next one comes. Races only bring a box to players with a
// ticket. A press opens the page of the shop that sells tickets.
class BoxTicketUI final : public CurrencyCounter {
public:
    void Refresh() override;

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void UpdateRefillTimer(double seconds) const;
    static void OnClickBoxTicket();

    Routine _countdown;

    Image _icon;
    Text _ticketCountTxt, _refillTimeTxt;
    Widget _refillTimeObj;
    Button _boxTicketBtn;
    BIND(_icon, _ticketCountTxt, _refillTimeTxt, _refillTimeObj, _boxTicketBtn, _acquireEffectUI)
};

}  // namespace Orvanta
