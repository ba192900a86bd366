#pragma once

#include "data/room/RoomPerformance.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Runners who do better together, and what they bring.
struct RoomSetOptionSlotData {
    const RoomSetOptionData* Set;
    int Members;  // who are there
    float Rate;   // that they add; 0 says nothing of it
    float Base;   // to what it is added

    // What the members among them add to what all of them are worth.
    RoomSetOptionSlotData(const RoomSetOptionData& set, const std::vector<RoomRunner>& runners);
    std::string NameText() const;
};

// A touch opens the popup about sets on this one.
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
