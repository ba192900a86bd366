#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The room's next level, and what the upgrade costs.
class RoomPopUpUpgrade final : public IBaseUI, Listener<UserDataSyncEvent> {
private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { UpdateRoomLevel(); }
    void UpdateRoomLevel();
    static void OnUpgradeRoom();

    Image _imageThumbnailBefore, _imageThumbnailAfter, _imageCost;
    Text _textRunnerSlotBefore, _textRunnerSlotAfter, _textUpgradeCost;
    Button _btnUpgrade, _btnClose;
    BIND(_imageThumbnailBefore, _imageThumbnailAfter, _imageCost, _textRunnerSlotBefore, _textRunnerSlotAfter,
        _textUpgradeCost, _btnUpgrade, _btnClose)
};

}  // namespace Orvanta
