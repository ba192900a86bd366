#pragma once

#include "data/rewards/RewardData.h"
#include "lobby/rewards/ContentSlotUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// An advertisement of the day and its reward.
struct AdvertisementSlotData {
    Orvanta::AdvertisementData AdvertisementData;
    // Whether the player can watch this advertisement now. Advertisements must be watched in order.
    bool Available = false;
    bool IsClaimed = false;
};

class AdvertisementSlotUI final : public View {
public:
    using Record = AdvertisementSlotData;
    void ApplyData(const AdvertisementSlotData& advertisement);

private:
    void OnCreated() override;
    void OnClickShowAd();

    AdvertisementSlotData _slotData;

    Button _btnShowAd;
    Text _txtAdsButton;
    Ref<ContentSlotUI> _contentSlotUI;
    BIND(_btnShowAd, _txtAdsButton, _contentSlotUI)
};

class AdvertisementListUI final : public OVScrollListUI<AdvertisementSlotUI> {};

}  // namespace Orvanta
