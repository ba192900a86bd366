#pragma once

#include "lobby/room/RoomActiveRunnerSlotUI.h"
#include "lobby/room/RoomSetOptionBonusSlotUI.h"
#include "lobby/room/RoomSetOptionSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Lists the sets of runners who bring a bonus when they live in the room together. For the selected set,
// shows which of its members live there.
class RoomPopUpSetOptions final : public IBaseUI {
public:
    static constexpr int FirstSet = 0;
    static void Open(int setOptionId = FirstSet);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void SelectSetOption(int setOptionId);
    void ShowMembers(const RoomSetOptionData& set) const;
    void ShowBonuses(const RoomSetOptionData& set) const;

    Ref<RoomSetOptionListUI> _setOptionList;
    Text _textSetOptionName;
    std::vector<Ref<RoomActiveRunnerSlotUI>> _runnerSlots;
    std::vector<Ref<RoomSetOptionBonusSlotUI>> _bonusSlots;
    Button _btnClose;
    BIND(_setOptionList, _textSetOptionName, _runnerSlots, _bonusSlots, _btnClose)
};

}  // namespace Orvanta
