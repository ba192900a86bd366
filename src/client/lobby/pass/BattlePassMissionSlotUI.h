#pragma once

#include "lobby/tasks/MissionSlotUIBase.h"

namespace Orvanta {

// A daily mission or a mission of the pass, with the pass points that it brings. Only players with a paid
// pass can claim the missions of the pass.
class BattlePassMissionSlotUI final : public MissionSlotUIBase {
public:
    static constexpr int Count = 10;  // five missions for all players, then five missions of the pass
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
