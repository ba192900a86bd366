/*
 * Runs the mail box: merges the account's letters with the player's unsent marks, sorts them, and
 * shows them as a list beside the open letter. Selections, new marks and account changes lead to
 * Refresh, which rebuilds _mails and looks up the open letter again by _mailId. Marks are
 * collected in MailMarks and sent when the screen is disabled or the player claims everything,
 * while deletions are sent at once.
 */
#include "lobby/mail/MailBoxUI.h"

#include <algorithm>
#include <set>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Mail.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "lobby/LobbyUI.h"
#include "lobby/mail/MailMarks.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(MailBoxUI)

namespace {

// The ids of unread letters that the player has seen in the list, so the lobby no longer announces them.
PerGameInstance<std::set<std::string>> seenUnreadMailIds;
// The next user who signs in must not inherit the seen letters of the previous one.
const PermanentListener<SignOutEvent> forgetSeenMail([](const SignOutEvent&) { seenUnreadMailIds->clear(); });

bool IsMailClaimable(const Mail& letter) {
    return CurrentUser().HasClaimable(letter.TaskId);
}

// Takes the ids by value, because the coroutine may outlive the caller's list. The loading popup
// belongs to a local variable, so it goes away when the call ends, even if it fails.
Task<> CallDeleteMail(std::vector<std::string> mailIds) {
    const CommonLoadingUI::Shown waiting;
    Frontend::DeleteMailRequest request;
    request.mutable_mailids()->Assign(mailIds.begin(), mailIds.end());
    const auto call = FrontendServiceClient::Instance().Call(Calls::Mail::DeleteMail, request);
    co_await call;
}

void DeleteMail(std::vector<std::string> mailIds) {
    // Without ids there is nothing to delete, so neither the loading popup nor a request is
    // needed.
    if (mailIds.empty()) return;
    Utils::PopupOnErrorAsync(
        CallDeleteMail(std::move(mailIds)), LocalizationManager::Get("error_msg_delete_mail"));
}

}  // namespace

bool MailBoxUI::HasNoReadMail() {
    // Reads the account's own letters, which lack unsent marks. Letters that were unread when the
    // mail box opened are in the seen set, so they no longer count even before their marks are
    // sent.
    return std::ranges::any_of(CurrentUser().Mailbox,
        [](const Mail& letter) { return !letter.Read && !seenUnreadMailIds->contains(letter.MailId); });
}

bool MailBoxUI::HasClaimableMail() {
    return std::ranges::any_of(CurrentUser().Mailbox, IsMailClaimable);
}

void MailBoxUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<MailBoxUI>(); });
    _btnAllClaim.Clicked().Add(*this, &MailBoxUI::OnClickAllClaim);
    _btnDeleteReadMail.Clicked().Add(*this, &MailBoxUI::OnClickDeleteReadMail);
    _btnDeleteCurrentMail.Clicked().Add(*this, &MailBoxUI::OnClickDeleteCurrentMail);
    _btnImportant.Clicked().Add(*this, &MailBoxUI::OnClickImportant);
}

void MailBoxUI::OnEnabled() {
    StartListening();
    Refresh();
}

void MailBoxUI::OnDisabled() {
    StopListening();
    // Sends the marks collected while the screen was shown. If the call fails with an RpcError,
    // MailMarks logs it and keeps the unsent marks for the next time.
    MailMarks::Send();
}

Task<> MailBoxUI::OnOpen() {
    // Has to come before Refresh, which would otherwise open the letter of the last visit again.
    _mailId.clear();
    Refresh();
    // Runs after Refresh, because that fills _mails, and before the lobby is refreshed, so that
    // the lobby already finds these letters in the seen set.
    for (const Mail& letter : _mails)
        if (!letter.Read) seenUnreadMailIds->insert(letter.MailId);
    UIManager::Instance().RefreshUI<LobbyUI>();
    return {};
}

void MailBoxUI::Refresh() {
    // Adds the marks that the player has just set, such as "read", because they aren't in the account yet.
    _mails = MailMarks::WithUnsentMarks(CurrentUser().Mailbox);
    // Important letters come first, and the newest ones among letters of the same importance.
    const auto importanceAndDate = [](const Mail& letter) {
        return std::pair(letter.Type == MailType::Important, letter.SentDate);
    };
    // In descending order true comes before false and a later date before an earlier one. Letters
    // that are equal in both keep their order from the account, so they don't swap places on a
    // refresh.
    std::ranges::stable_sort(_mails, std::greater(), importanceAndDate);
    ShowList();

    // Null also if the open letter has been deleted from the account; the letter's panel is then
    // hidden. The pointer refers into _mails, so it is valid only until the next Refresh.
    const Mail* selected = Selected();
    _objLetter.SetActive(selected);
    if (!selected) return;
    _detail->RefreshUI(*selected);
    _objLetter.SetSetting("important", selected->Type == MailType::Important);
}

void MailBoxUI::ShowList() const {
    std::vector<MailBoxSlotData> slots;
    for (const Mail& letter : _mails)
        slots.push_back(
            {.Mail = letter, .IsSelected = letter.MailId == _mailId, .IsClaimable = IsMailClaimable(letter)});
    _mailScroll->SetData(std::move(slots));
    _txtMailCount.Set(Format("{0:N0}", _mails.size()));
    _objEmpty.SetActive(_mails.empty());
    const bool hasUnreadMail = !std::ranges::all_of(_mails, &Mail::Read);
    // The button claims all rewards and marks all letters as read.
    _btnAllClaim.SetInteractable(HasClaimableMail() || hasUnreadMail);
}

// Opens the letter that the player has selected, and marks it as read.
void MailBoxUI::OnEvent(const MailBoxUIEvent& selection) {
    _mailId = selection.MailId;
    const Mail* letter = Selected();
    // Has to come before Refresh, which merges the new mark, so that the list shows the letter as
    // read at once.
    if (letter && !letter->Read) MailMarks::SetRead(_mailId);
    Refresh();
    _detail->Focus();
}

const Mail* MailBoxUI::Selected() const {
    const auto letter = std::ranges::find(_mails, _mailId, &Mail::MailId);
    return letter == _mails.end() ? nullptr : &*letter;
}

// Marks all letters as read, and claims their rewards.
void MailBoxUI::OnClickAllClaim() {
    std::vector<ClaimRewardContainer> claimableTasks;
    for (const Mail& letter : _mails) {
        if (!letter.Read) MailMarks::SetRead(letter.MailId);
        if (IsMailClaimable(letter)) claimableTasks.push_back({letter.TaskId, letter.RewardIds});
    }
    MailMarks::Send();
    // Without a claim, no change of the account follows from one, so the new read marks have to be
    // shown here.
    if (claimableTasks.empty()) return Refresh();
    ClaimTasks(std::move(claimableTasks), _btnAllClaim);  // changes the account, which refreshes this screen
}

// Keeps letters with unclaimed rewards.
void MailBoxUI::OnClickDeleteReadMail() {
    std::vector<std::string> mailIds;
    // Read includes unsent marks, so a letter that the player has just opened is deleted too.
    for (const Mail& letter : _mails)
        if (letter.Read && !IsMailClaimable(letter)) mailIds.push_back(letter.MailId);
    DeleteMail(std::move(mailIds));
}

void MailBoxUI::OnClickDeleteCurrentMail() {
    const Mail* letter = Selected();
    if (!letter) return;
    // Deleting the letter would lose its rewards, so the player gets a message instead.
    if (IsMailClaimable(*letter))
        AnnouncementUI::Open(LocalizationManager::Get("mail_delete_unclaimed"));
    else
        DeleteMail({letter->MailId});
}

void MailBoxUI::OnClickImportant() {
    const Mail* letter = Selected();
    if (!letter) return;
    const bool isImportant = letter->Type == MailType::Important;
    // Switches between important and normal. Refresh then sorts the letter into its new place and
    // replaces _mails, so the pointer to the letter must not be used after it.
    MailMarks::SetImportance(letter->MailId, isImportant ? MailType::Normal : MailType::Important);
    Refresh();
}

}  // namespace Orvanta
