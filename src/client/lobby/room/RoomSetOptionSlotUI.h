#pragma once

#include "data/room/RoomPerformance.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A set of runners who bring a bonus when they live in the room together.
struct RoomSetOptionSlotData {
    const RoomSetOptionData* RunnerSet;
    int MemberCount;  // the number of runners in the room who belong to the set
    // The bonus as a fraction of PerformanceWithoutBonus, such as 0.1. 0 if there is no bonus.
    float BonusRate;
    float PerformanceWithoutBonus;  // the performance of all runners in the room

    // Calculates the bonus that the set's members among `runnersInRoom` bring.
    RoomSetOptionSlotData(const RoomSetOptionData& set, const std::vector<RoomRunner>& runnersInRoom);
    std::string NameText() const;   // with the number of members, such as "Night lights (2/3)"
    std::string BonusText() const;  // such as "+12(10%)"; empty without a bonus
};

// A row for a set of runners and its bonus. A click opens the popup that describes the set.
class RoomSetOptionSlotUI final : public View {
public:
    using Record = RoomSetOptionSlotData;

    void ApplyData(const RoomSetOptionSlotData& data);

private:
    void OnCreated() override;

    int _setOptionId = 0;

    Button _btnSet;
    Text _textSetOptionName, _textBonus;
    BIND(_btnSet, _textSetOptionName, _textBonus)
};

class RoomSetOptionListUI final : public OVScrollListUI<RoomSetOptionSlotUI> {};

}  // namespace Orvanta
