#pragma once

#include <string>
#include <vector>

#include "account/UserData.h"
#include "screens/Screen.h"

namespace Orvanta {

// One of the player's missions, as screens show it.
struct MissionSlotData {
    int MissionNumber = 0;  // 1 to 5 are everybody's, 6 to 10 those of the pass; a change names it
    std::string TaskId;     // claims it: "daily_mission_2"
    std::string IconPath, MissionDesc;
    std::vector<std::string> RewardIds;
    int ProgressCount = 0, MeasureCount = 0;  // so far, and when it is done
    bool IsClaimable = false, IsClaimed = false;

    MissionSlotData() = default;
    MissionSlotData(const UserData& player, int missionNumber);

    bool IsOfPass() const;
};

// A mission that one can claim and change. Its file has a MissionCard with whatever else the screen says of a mission.
class MissionSlotUIBase : public View {
public:
    using Record = MissionSlotData;
    virtual void ApplyData(const MissionSlotData& mission);

protected:
    void OnCreated() override;
    // Rewards that a popup shows before they fly to their counters. The others fly at once.
    virtual std::vector<std::string> PresentedRewards() const { return {}; }
    virtual bool MayClaim() const { return _mission.IsClaimable; }

    MissionSlotData _mission;

private:
    void OnClickClaim();
    void OnClickReRoll() const;

    Image _imgMissionIcon;
    Text _txtMissionDesc, _txtMissionProgress;
    Slider _progressBar;
    Button _btnClaim, _btnReRoll;
    BIND(_imgMissionIcon, _txtMissionDesc, _txtMissionProgress, _progressBar, _btnClaim, _btnReRoll)
};

}  // namespace Orvanta
