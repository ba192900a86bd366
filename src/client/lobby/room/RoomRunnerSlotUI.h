#pragma once

#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

struct RoomRunnerSlotData {
    int HeroID, Level;
    std::function<void(int heroId)> Select;  // called when the player clicks the runner
};

// One of the player's runners, who can be chosen to live in the room.
class RoomRunnerSlotUI final : public View {
public:
    using Record = RoomRunnerSlotData;

    void ApplyData(const RoomRunnerSlotData& data);

private:
    void OnCreated() override;

    RoomRunnerSlotData _data{};

    Button _btnRunner;
    Image _imgPortrait;
    Text _textLevel;
    BIND(_btnRunner, _imgPortrait, _textLevel)
};

class RoomRunnerListUI final : public OVScrollListUI<RoomRunnerSlotUI> {};

}  // namespace Orvanta
