/*
 * Shows the ticket count and the time to the next free ticket. Refresh and a countdown, which runs
 * while the counter is enabled, both pass the seconds to UpdateRefillTimer, where infinity means
 * that there is no time to show.
 */
#include "lobby/boxes/BoxTicketUI.h"

#include <cmath>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "interfaces/Screens.h"
#include "lobby/CountDownThenUpdateAccount.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BoxTicketUI)

// Returns the seconds until the player gets the next free ticket. Infinity while the player has
// BoxTicketRefillCount tickets or more, because none are added then.
static double SecondsToNextTicket() {
    const UserData& player = UserDataManager::Instance().UserData;
    // Checked before the stored refill time is read, since that time means nothing while the stock
    // is full.
    if (player.BoxTicket >= DataManager::GameConfig->BoxTicketRefillCount) return INFINITY;
    return Time().SecondsUntil(player.BoxTicketStockRefillTime);
}

void BoxTicketUI::OnCreated() {
    _currency = Currency::BoxTicket;
    _icon.Set(AtlasManager::GetSprite("icon/box_ticket"));
    _boxTicketBtn.Clicked().Add(&BoxTicketUI::OnClickBoxTicket);
}

void BoxTicketUI::OnEnabled() {
    CurrencyCounter::OnEnabled();
    _countdown =
        CountDownThenUpdateAccount(&SecondsToNextTicket, [this](double left) { UpdateRefillTimer(left); });
}

void BoxTicketUI::OnDisabled() {
    // The countdown's callback uses this object, so it mustn't go on after the counter is
    // disabled.
    _countdown.Stop();
    CurrencyCounter::OnDisabled();
}

void BoxTicketUI::Refresh() {
    // The timer below goes by the account's own ticket count, not by the amount shown here.
    _ticketCountTxt.Set(Format("{0}", AmountToShow()));
    UpdateRefillTimer(SecondsToNextTicket());
}

void BoxTicketUI::UpdateRefillTimer(double seconds) const {
    // Infinity can't be written as a countdown, so the whole timer is hidden instead.
    const bool isTicketComing = std::isfinite(seconds);
    _refillTimeObj.SetActive(isTicketComing);
    if (isTicketComing) _refillTimeTxt.Set(TimeUtils::CountdownText(seconds));
}

void BoxTicketUI::OnClickBoxTicket() {
    ShopUI::Open(ShopTabType::BoxTicket);
}

}  // namespace Orvanta
