#pragma once

#include "presentation/items/PowerUpSlotUI.h"

namespace Orvanta {

struct ContentDetailData;

// An item that a stadium unlocks. A press opens its details.
class StadiumPowerUpSlotUI final : public PowerUpSlotUI {
public:
    static constexpr int NoContent = 0;
    void SetContent(int contentId);  // hides the slot if there is no such content

private:
    void OnCreated() override {
        _btnShowDetail.Clicked().Add(*this, &StadiumPowerUpSlotUI::OnClickShowDetail);
    }
    void OnClickShowDetail();

    const ContentDetailData* _fetchedData = nullptr;

    Button _btnShowDetail;
    BIND(_btnShowDetail)
};

}  // namespace Orvanta
