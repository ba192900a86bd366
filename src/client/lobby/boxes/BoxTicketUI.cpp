#include "lobby/boxes/BoxTicketUI.h"

#include <cmath>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "interfaces/Screens.h"
#include "lobby/RefillCountdown.h"
#include "lobby/shop/ShopUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BoxTicketUI)

// Returns infinity while the player has so many tickets that none is refilled.
static double SecondsToNextTicket() {
    const UserData& player = UserDataManager::Instance().UserData;
    if (player.BoxTicket >= DataManager::GameConfig->BoxTicketRefillCount) return INFINITY;
    return player.BoxTicketStockRefillTime.SecondsSince(Time().UtcNow());
}

void BoxTicketUI::OnCreated() {
    _currency = Currency::BoxTicket;
    _icon.Set(AtlasManager::GetSprite("icon/box_ticket"));
    _boxTicketBtn.Clicked().Add(&BoxTicketUI::OnClickBoxTicket);
}

void BoxTicketUI::OnEnabled() {
    CurrencyCounter::OnEnabled();
    _countdown = CountDownToRefill(&SecondsToNextTicket, [this](double left) { UpdateRefillTimer(left); });
}

void BoxTicketUI::OnDisabled() {
    _countdown.Stop();
    CurrencyCounter::OnDisabled();
}

void BoxTicketUI::Refresh() {
    _ticketCountTxt.Set(Format("{0}", Arrived()));
    UpdateRefillTimer(SecondsToNextTicket());
}

void BoxTicketUI::UpdateRefillTimer(double seconds) const {
    constexpr double minute = 60;  // rounded up to whole minutes
    _refillTimeObj.SetActive(std::isfinite(seconds));
    if (std::isfinite(seconds))
        _refillTimeTxt.Set(TimeUtils::TimeToStringDHMHideZero(std::ceil(seconds / minute) * minute));
}

void BoxTicketUI::OnClickBoxTicket() {
    if (GroupSessionManager::IsEnteredGroup())
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_BLOCK_SHOP_GAME_READY));
    ShopUI::Open(ShopTabType::BoxTicket);
}

}  // namespace Orvanta
