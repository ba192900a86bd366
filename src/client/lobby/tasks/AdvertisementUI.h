#pragma once

#include "lobby/tasks/AdvertisementSlotUI.h"
#include "lobby/tasks/TaskPageUI.h"

namespace Orvanta {

// The advertisements of the day, which are watched in order. TasksUI hides this page if no advertisements are
// available.
class AdvertisementUI final : public TaskPageUI {
public:
    static bool HasClaimableAd();

private:
    void UpdateData() override;
    double SecondsLeft() const override;
    void ShowRemainingTime(double /*secondsLeft*/) const override {}

    Ref<AdvertisementListUI> _scrollListUI;
    BIND(_scrollListUI)
};

}  // namespace Orvanta
