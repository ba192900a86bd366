/*
 * Shows the open letter with its sender, text and rewards, and lets the player claim them.
 * RefreshUI keeps a copy of the letter, from which RefreshRewardUI fills the reward slots and sets
 * the claim button, and which a later press on that button uses. Whether the rewards are claimable
 * comes from the account, not from the letter, so the letter has to be refreshed after a claim.
 */
#include "lobby/mail/MailBoxViewDetailUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/rewards/RewardData.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MailBoxViewDetailUI)
REGISTER_COMPONENT(MailBoxViewDetailRewardUI)

namespace {

struct MailContent {
    int ContentId, Amount;
};

// Returns the contents of a letter's rewards. If several rewards have the same content, their amounts are
// added up.
std::vector<MailContent> ContentsOf(const Mail& letter) {
    std::vector<MailContent> contents;
    for (const std::string& rewardId : letter.RewardIds) {
        const RewardData* reward = DataManager::RewardData.Find(rewardId);
        // Skips ids without reward data; they are neither shown nor counted in the "+" text.
        if (!reward) continue;
        // Rewards of 10 and 5 with the same content become one entry of 15, at the place of the
        // first. The linear search keeps the order of the letter's rewards.
        const auto existing = std::ranges::find(contents, reward->ContentId, &MailContent::ContentId);
        if (existing == contents.end())
            contents.push_back({reward->ContentId, reward->Amount});
        else
            existing->Amount += reward->Amount;
    }
    return contents;
}

// Returns the portrait of the runner who has sent the letter; empty for other senders.
std::string PortraitOf(const std::string& sender) {
    // Compares names, so the sender has to be passed as the text in the player's language, not as
    // the letter's raw field.
    for (const auto& [id, hero] : DataManager::Heroes)
        if (hero.FullName() == sender) return AtlasManager::GetSprite(hero.SelectSlot_PortraitPath);
    return "";
}

}  // namespace

void MailBoxViewDetailRewardUI::RefreshUI(int contentId, int amount, bool isClaimed) const {
    _reward->ShowContent(contentId, amount);
    Self().SetSetting("claimed", isClaimed);
}

void MailBoxViewDetailUI::OnCreated() {
    _btnClaim.Clicked().Add(*this, &MailBoxViewDetailUI::OnClickClaim);
}

void MailBoxViewDetailUI::ContentOff() {
    Self().SetActive(false);
}

void MailBoxViewDetailUI::RefreshUI(const Mail& letter) {
    // A copy, because the mail box replaces its letters on each refresh, while the claim button
    // needs this one later.
    _mail = letter;
    Self().SetActive(true);
    _txtSubject.Set(InPlayersLanguage(letter.Subject));
    _txtSender.Set(InPlayersLanguage(letter.Sender));
    _txtSendTime.Set(Format("{0:yyyy.MM.dd HH:mm}", letter.SentDate.ToLocal()));
    _txtBody.Set(InPlayersLanguage(letter.Body));
    _imgSender.Set(PortraitOf(InPlayersLanguage(letter.Sender)));
    RefreshRewardUI();
}

void MailBoxViewDetailUI::Focus() const {
    // After a claim the button stays visible but can't be pressed, so being active isn't enough.
    if (_btnClaim.Active() && _btnClaim.Interactable()) _btnClaim.Focus();
}

void MailBoxViewDetailUI::RefreshRewardUI() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isClaimable = player.HasClaimable(_mail.TaskId);
    const bool isClaimed = !isClaimable;  // unclaimed rewards of a letter are always claimable
    const std::vector<MailContent> contents = ContentsOf(_mail);
    // The number of slots is fixed by the layout. Slots beyond the contents are hidden, because
    // they may still show the rewards of the letter before.
    for (size_t i = 0; i < _rewardUIs.size(); ++i) {
        const bool isUsed = i < contents.size();
        _rewardUIs[i]->Self().SetActive(isUsed);
        if (isUsed) _rewardUIs[i]->RefreshUI(contents[i].ContentId, contents[i].Amount, isClaimed);
    }
    const size_t shownCount = std::min(contents.size(), _rewardUIs.size());
    // Six contents in four slots give "+2". The shown count is never above the number of contents,
    // so the unsigned subtraction can't wrap around.
    const size_t hiddenCount = contents.size() - shownCount;
    _txtMore.Set(hiddenCount > 0 ? Format("+{0}", hiddenCount) : "");
    const bool hasTask = !_mail.TaskId.empty();  // rewards can only be claimed through a task
    // The button is hidden if there is nothing to claim at all, and only disabled if the rewards
    // are no longer claimable.
    _btnClaim.SetActive(!contents.empty() && hasTask);
    _btnClaim.SetInteractable(isClaimable);
}

void MailBoxViewDetailUI::OnClickClaim() {
    ClaimTasks({{_mail.TaskId, _mail.RewardIds}}, _btnClaim);
}

}  // namespace Orvanta
