#pragma once

#include "lobby/mail/MailBoxSlotUI.h"
#include "lobby/mail/MailBoxViewDetailUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The player's mail box. Important letters come first, then the newest.
class MailBoxUI final : public IBaseUI, Listeners<UserDataSyncEvent, MailBoxUIEvent> {
public:
    // "NoRead" means unread: returns true if there are unread letters that the player hasn't seen in the mail
    // box yet.
    static bool HasNoReadMail();
    static bool HasClaimableMail();

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void Refresh() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const MailBoxUIEvent& selection) override;

    void ShowList() const;
    const Mail* Selected() const;  // null if no letter is open
    void OnClickAllClaim();
    void OnClickDeleteReadMail();
    void OnClickDeleteCurrentMail();
    void OnClickImportant();

    std::vector<Mail> _mails;  // including marks that haven't been sent to the backend yet
    std::string _mailId;       // the open letter; empty if there is none

    Button _btnClose, _btnAllClaim, _btnDeleteReadMail, _btnDeleteCurrentMail, _btnImportant;
    Text _txtMailCount;
    Widget _objEmpty, _objLetter;
    Ref<MailBoxScrollListUI> _mailScroll;
    Ref<MailBoxViewDetailUI> _detail;
    BIND(_btnClose, _btnAllClaim, _btnDeleteReadMail, _btnDeleteCurrentMail, _btnImportant, _txtMailCount,
        _objEmpty, _objLetter, _mailScroll, _detail)
};

}  // namespace Orvanta
