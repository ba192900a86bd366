#pragma once

#include "data/room/RoomPerformance.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A set of runners who bring a bonus when they live in the room together.
struct RoomSetOptionSlotData {
    const RoomSetOptionData* RunnerSet;
    int MemberCount;        // the number of runners who belong to the set
    float BonusRate;        // the bonus as a fraction of BasePerformance, such as 0.1; 0 if there is no bonus
    float BasePerformance;  // the performance of all the runners without bonuses

    // Calculates the bonus that the set's members among `runners` bring.
    RoomSetOptionSlotData(const RoomSetOptionData& set, const std::vector<RoomRunner>& runners);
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
