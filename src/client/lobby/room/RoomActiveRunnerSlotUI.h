#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A place in the room, which is locked, empty, or has a runner.
class RoomActiveRunnerSlotUI final : public View {
public:
    // Shows the runner, or an empty place if `heroId` is PlayersRoom::NoRunner. The place is locked unless
    // `isUnlocked` is true.
    void Show(int heroId, bool isUnlocked) const;
    Callbacks<>& Clicked() const { return _btnPlace.Clicked(); }

private:
    Button _btnPlace;
    Image _imgPortrait;
    Widget _objLock, _objEmpty;
    BIND(_btnPlace, _imgPortrait, _objLock, _objEmpty)
};

}  // namespace Orvanta
