#pragma once

#include "account/UserData.h"
#include "lobby/rewards/ContentSlotUI.h"

namespace Orvanta {

// A reward in a letter.
class MailBoxViewDetailRewardUI final : public View {
public:
    void RefreshUI(int contentId, int amount, bool isClaimed) const;

private:
    Ref<ContentSlotUI> _reward;
    BIND(_reward)
};

// Shows the open letter.
class MailBoxViewDetailUI final : public View {
public:
    void RefreshUI(const Mail& letter);
    void Focus() const;  // focuses the claim button, if there is something to claim
    void ContentOff();   // hides the letter

private:
    void OnCreated() override;
    void OnClickClaim();
    void RefreshRewardUI() const;

    Mail _mail;

    Text _txtSubject, _txtSender, _txtSendTime, _txtBody, _txtMore;
    Image _imgSender;
    Button _btnClaim;
    std::vector<Ref<MailBoxViewDetailRewardUI>> _rewardUIs;
    BIND(_txtSubject, _txtSender, _txtSendTime, _txtBody, _txtMore, _imgSender, _btnClaim, _rewardUIs)
};

}  // namespace Orvanta
