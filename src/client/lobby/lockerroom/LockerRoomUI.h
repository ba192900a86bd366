#pragma once

#include "lobby/lockerroom/LockerRoomFilterUI.h"
#include "lobby/runners/RunnerSlot.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows the skins of all runners, whether the player owns them or not. The shop has a button that opens this
// screen.
class LockerRoomUI final : public IBaseUI, Listener<RunnerUIEvent> {
private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    Task<> OnOpen() override;
    void OnEvent(const RunnerUIEvent& event) override;

    Button _lockerRoomClose;
    Ref<RunnersListUI> _lockerRoomRunner;
    Ref<LockerRoomFilterUI> _lockerRoomFilter;
    BIND(_lockerRoomClose, _lockerRoomRunner, _lockerRoomFilter)
};

}  // namespace Orvanta
