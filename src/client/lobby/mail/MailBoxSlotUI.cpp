/*
 * Shows one letter as a row of the mail list. ApplyData copies the letter into the slot, and the
 * press handler, the reward icon and the countdown read that copy, so they follow when the slot is
 * given another letter.
 */
#include "lobby/mail/MailBoxSlotUI.h"

#include "core/Text.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/RewardData.h"
#include "lobby/CountDownThenUpdateAccount.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MailBoxSlotUI)
REGISTER_COMPONENT(MailBoxScrollListUI)

void MailBoxSlotUI::OnCreated() {
    _btnSlot.Clicked().Add([this] { Post(MailBoxUIEvent{_slotData.Mail.MailId}); });
}

void MailBoxSlotUI::OnEnabled() {
    _countdown.Stop();
    // The expiration is looked up inside the function, not captured, because ApplyData can replace
    // the letter while the countdown runs.
    _countdown = CountDownThenUpdateAccount([this] { return Time().SecondsUntil(_slotData.Mail.Expiration); },
        [this](double secondsLeft) { ShowExpireTime(secondsLeft); });
}

void MailBoxSlotUI::ApplyData(const MailBoxSlotData& letter) {
    _slotData = letter;
    _txtSubject.Set(InPlayersLanguage(letter.Mail.Subject));
    _txtSender.Set(InPlayersLanguage(letter.Mail.Sender));
    _objImportant.SetActive(letter.Mail.Type == MailType::Important);
    Self().SetSetting("read", letter.Mail.Read);
    Self().SetSetting("selected", letter.IsSelected);
    Self().SetSetting("claimable", letter.IsClaimable);
    ShowReward();
    // Shows the new letter's time at once, without waiting for the next update of the countdown.
    ShowExpireTime(Time().SecondsUntil(letter.Mail.Expiration));
}

// Shows the icon of the first reward, and the number of further rewards.
void MailBoxSlotUI::ShowReward() const {
    const std::vector<std::string>& rewardIds = _slotData.Mail.RewardIds;
    _imgRewardIcon.Set(rewardIds.empty() ? "" : AtlasManager::GetSprite(IconOfReward(rewardIds.front())));
    // Three rewards show the first one's icon and "+2"; one reward or none leaves the text empty.
    _txtRewardCount.Set(rewardIds.size() > 1 ? Format("+{0}", rewardIds.size() - 1) : "");
}

void MailBoxSlotUI::ShowExpireTime(double secondsLeft) const {
    _txtExpireTime.Set(TimeUtils::CountdownText(secondsLeft));
}

}  // namespace Orvanta
