#pragma once

#include <string>
#include <vector>

#include "account/UserData.h"
#include "screens/Screen.h"

namespace Orvanta {

// One of the player's missions, with the texts and numbers that screens show.
struct MissionSlotData {
    // 1 to 5 are the missions of the day, 6 to 10 those of the pass. The request that exchanges a mission for
    // another one contains this number.
    int MissionNumber = 0;
    // The task whose reward is claimed, such as "daily_mission_2".
    std::string TaskId;
    std::string IconPath, MissionDesc;
    std::vector<std::string> RewardIds;
    // The current progress, and the count at which the mission is complete.
    int ProgressCount = 0, MeasureCount = 0;
    bool IsClaimable = false, IsClaimed = false;

    MissionSlotData() = default;
    MissionSlotData(const UserData& player, int missionNumber);

    bool IsOfPass() const;
    bool IsDone() const { return IsClaimable || IsClaimed; }
    // Returns whether this version of the game knows the mission. A newer backend may have other missions.
    bool IsKnownToThisVersion() const { return MeasureCount > 0; }

private:
    void ReadMission(const DailyMission& mission);
};

// Base class of the slots for missions. The player can claim a mission's reward, or exchange the mission for
// another one. The QML file of a derived class must be based on MissionCard.qml, which contains the widgets
// that are bound here.
class MissionSlotUIBase : public View {
public:
    using Record = MissionSlotData;
    virtual void ApplyData(const MissionSlotData& mission);

protected:
    void OnCreated() override;
    // Returns the ids of the rewards that a popup shows when the player claims them. Other rewards, such as
    // experience, only fly to their counters.
    virtual std::vector<std::string> PresentedRewards() const { return {}; }
    // Returns whether the player can claim the reward now.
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
