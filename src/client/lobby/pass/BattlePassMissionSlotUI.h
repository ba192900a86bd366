#pragma once

#include "lobby/tasks/MissionSlotUIBase.h"

namespace Orvanta {

// A mission, with the pass points that it brings. Missions of the pass require at least VIP.
class BattlePassMissionSlotUI final : public MissionSlotUIBase {
public:
    static constexpr int Count = 10;  // first the missions for everybody, then those of the pass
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
