#pragma once

#include "data/rewards/RewardData.h"
#include "lobby/rewards/ContentSlotUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// An advertisement of the day, and what it brings.
struct AdvertisementSlotData {
    Orvanta::AdvertisementData AdvertisementData;
    bool Available = false;  // its turn, and there are advertisements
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
