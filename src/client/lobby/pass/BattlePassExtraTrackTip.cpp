#include "lobby/pass/BattlePassExtraTrackTip.h"

#include "controls/InputSystem.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/rewards/RewardSlotData.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassExtraTrackTip)

static std::string HowToGet(const BattlePassRewardData& reward) {
    if (reward.IsClaimed) return LocalizationManager::Get("pass_tip_claimed");
    if (reward.IsTierLocked)
        return LocalizationManager::Get(
            reward.Tier == BattlePassType::VVIP ? "pass_tip_vvip" : "pass_tip_vip");
    return Format(LocalizationManager::Get("pass_tip_points"), reward.MissingPoints);
}

void BattlePassExtraTrackTip::Show(const BattlePassRewardFocusEvent& focus) {
    const ContentDetailData* content = DataManager::ContentData.Find(focus.Reward.ContentId);
    if (!content) return;
    const std::string amount = AmountText(focus.Reward.Amount);  // empty for 1
    _txtName.Set(Trim(Format("{0} {1}", content->ContentName(), amount)));
    _txtDescription.Set(content->ContentDescription());
    _txtHint.Set(HowToGet(focus.Reward));
    // The tip points at the middle of the reward. QML needs this point relative to the tip's parent.
    const Widget parent(*Object().Parent());
    const Vector2 target = parent.ToLocal(focus.Slot.Middle());
    Self().SetSetting("targetX", target.x);
    Self().SetSetting("targetY", -target.y);  // in QML, y points down
    Self().SetActive(true);
    _shownSince = Time().UnscaledNow();  // OnUpdate hides the tip after some seconds
}

// Hides the tip after some time, or when the player presses something else.
void BattlePassExtraTrackTip::OnUpdate() {
    constexpr double displaySeconds = 6;
    // The press that has opened the tip may still be reported during this time, and must not close the tip.
    constexpr double ignoredPressSeconds = 0.1;
    const double secondsShown = Time().UnscaledNow() - _shownSince;
    const bool isNewPress = secondsShown > ignoredPressSeconds && PlayerInput().WasPressed("<Pointer>/press");
    const bool isPressedOutside = isNewPress && !Self().Covers(PlayerInput().Value("<Pointer>/position"));
    if (isPressedOutside || secondsShown > displaySeconds) Self().SetActive(false);
}

}  // namespace Orvanta
