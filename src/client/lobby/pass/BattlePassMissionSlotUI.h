#pragma once

#include "lobby/tasks/MissionSlotUIBase.h"

namespace Orvanta {

// A mission, with the pass points that it brings. Those of the pass want at least VIP.
class BattlePassMissionSlotUI final : public MissionSlotUIBase {
public:
    static constexpr int Count = 10;  // everybody's, then those of the pass
    static bool CanBeClaimed(const MissionSlotData& mission);

    void ApplyData(const MissionSlotData& mission) override;

private:
    void OnCreated() override;
    bool MayClaim() const override { return CanBeClaimed(_mission); }

    Image _imgPassPoints;
    Text _txtPassPoints;
    Button _layerLocked;
    BIND(_imgPassPoints, _txtPassPoints, _layerLocked)
};

}  // namespace Orvanta
