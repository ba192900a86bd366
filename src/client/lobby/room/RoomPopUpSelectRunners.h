#pragma once

#include <array>

#include "lobby/room/PlayersRoom.h"
#include "lobby/room/RoomActiveRunnerSlotUI.h"
#include "lobby/room/RoomRunnerSlotUI.h"
#include "lobby/room/RoomSetOptionSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The popup in which the player chooses the runners who live in the room. The choice is sent to the backend
// when the player confirms it.
class RoomPopUpSelectRunners final : public IBaseUI {
private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;

    void SelectTargetRunner(int heroId);
    void ShowTargetRunner();
    void ShowTargetFaction();
    void SelectHeroSlot(size_t place);
    void SelectBest();
    void Refresh() override;
    void UpdateSetOptionList();
    void Confirm();

    // The target: the runner whom the player has clicked in the list, and can now put into a place.
    int _targetHeroId = PlayersRoom::NoRunner;
    std::vector<int> _placedHeroIds;  // one for each unlocked place; NoRunner if it is empty

    Ref<RoomRunnerListUI> _runnerSlotList;
    Ref<RoomSetOptionListUI> _selectedSetOptionList;
    std::array<Ref<RoomActiveRunnerSlotUI>, 5> _selectedRunnerSlots;
    Image _iconPortraitSelected, _iconFactionSelected;
    Text _textHeroName, _textPerformance, _textFactionName, _textTotalPerformance;
    Button _btnSetOptionList, _btnAutoSelect, _btnConfirm, _btnClose;
    BIND(_runnerSlotList, _selectedSetOptionList, _selectedRunnerSlots, _iconPortraitSelected,
        _iconFactionSelected, _textHeroName, _textPerformance, _textFactionName, _textTotalPerformance,
        _btnSetOptionList, _btnAutoSelect, _btnConfirm, _btnClose)
};

}  // namespace Orvanta
