#pragma once

#include "presentation/items/PowerUpSlotUI.h"

namespace Orvanta {

struct ContentDetailData;

// An item that a stadium brings. A press tells all about it.
class StadiumPowerUpSlotUI final : public PowerUpSlotUI {
public:
    void SetContent(int contentId);  // what isn't in the game hides it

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
