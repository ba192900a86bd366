#pragma once

#include "account/UserData.h"
#include "data/progression/WelcomeAttendanceData.h"
#include "lobby/rewards/ContentSlotUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A day of the welcome rewards, and the reward for playing on that day.
struct AttendanceRewardSlotData {
    std::string TaskId;
    std::vector<std::string> RewardIds;
    int TargetDay = 1;
    int ContentId = 0;  // the reward that is shown; 0 if there is none
    int Amount = 0;
    bool IsClaimed = false, IsClaimable = false;

    AttendanceRewardSlotData(const WelcomeAttendanceData& day, const UserData& player);
};

class AttendanceRewardSlotUI final : public View {
public:
    using Record = AttendanceRewardSlotData;
    void ApplyData(const AttendanceRewardSlotData& data);
    bool ClaimableSlotState() const { return _slotData && _slotData->IsClaimable; }

private:
    void OnCreated() override;
    void OnClickGetReward();

    std::optional<AttendanceRewardSlotData> _slotData;

    Button _btnGetReward;
    Text _txtDay, _txtRewardName;
    Ref<ContentSlotUI> _reward;
    BIND(_btnGetReward, _txtDay, _txtRewardName, _reward)
};

class AttendanceListUI final : public OVScrollListUI<AttendanceRewardSlotUI> {};

}  // namespace Orvanta
