#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows the room's next level and the cost of the upgrade. Has the button that starts the upgrade.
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
