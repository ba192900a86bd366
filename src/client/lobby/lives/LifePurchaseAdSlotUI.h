#pragma once

#include "events/EventBus.h"
#include "lobby/lives/LifePurchaseType.h"
#include "lobby/rewards/ContentSlotUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Offers lives for watching an advertisement, a few times a day. Hidden if the game can't show
// advertisements.
class LifePurchaseAdSlotUI final : public View, Listener<UserDataSyncEvent> {
public:
    void Refresh(LifePurchaseType tab);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(_tabType); }
    void OnClickShowAd();
    Task<> ShowAdAndClaimLives();
    void ShowTimeToRefill(double secondsLeft) const;

    LifePurchaseType _tabType{};
    Routine _countdown;

    Ref<ContentSlotUI> _reward;
    Text _adCountText, _expirationText;
    Button _showAdButton;
    BIND(_reward, _adCountText, _expirationText, _showAdButton)
};

}  // namespace Orvanta
