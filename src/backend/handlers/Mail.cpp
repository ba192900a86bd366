/*
 * Marks letters in the account's mailbox as read, switches them between important and normal, and
 * deletes them. The handlers change the mailbox in place and leave their responses empty.
 * ForEachLetter finds the letters that a request names; DeleteMail uses it only to check them, and
 * erases them afterwards.
 */
#include "calls/Mail.h"

#include <algorithm>

#include "rules/ClaimStates.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// Calls `work` for each letter with one of these ids. Ignores ids of letters that have expired.
template <class Ids, class Work>
void ForEachLetter(Account& account, const Ids& ids, const Work& work) {
    // Walks the mailbox rather than the ids, so an id that occurs twice in the request still runs
    // `work` once per letter.
    for (Commons::Mail& mail : *account.State.mutable_mailbox())
        if (std::ranges::count(ids, mail.mailid())) work(mail);
}

void ReadMail(Account& account, const Frontend::ReadMailRequest& request, Frontend::ReadMailResponse&) {
    ForEachLetter(account, request.mailids(), [](Commons::Mail& mail) { mail.set_read(true); });
}
const CallHandler readMail(Calls::Mail::ReadMail, ReadMail);

void ChangeMailType(
    Account& account, const Frontend::ChangeMailTypeRequest& request, Frontend::ChangeMailTypeResponse&) {
    ForEachLetter(account, request.importantmailids(),
        [](Commons::Mail& mail) { mail.set_type(Commons::MailType::Important); });
    // Runs last, so a letter that is named in both lists ends as Normal.
    ForEachLetter(account, request.normalmailids(),
        [](Commons::Mail& mail) { mail.set_type(Commons::MailType::Normal); });
}
const CallHandler changeMailType(Calls::Mail::ChangeMailType, ChangeMailType);

void DeleteMail(Account& account, const Frontend::DeleteMailRequest& request, Frontend::DeleteMailResponse&) {
    const auto requireNoReward = [&account](const Commons::Mail& mail) {
        if (IsClaimable(account.State, mail.taskid()))
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "this letter has an unclaimed reward");
    };
    // Must come before the erasure: one unclaimed reward refuses the whole request while the
    // mailbox is still complete.
    ForEachLetter(account, request.mailids(), requireNoReward);
    auto& mailbox = *account.State.mutable_mailbox();
    const auto isDeleted = [&request](const Commons::Mail& mail) {
        return std::ranges::count(request.mailids(), mail.mailid()) > 0;
    };
    mailbox.erase(std::remove_if(mailbox.begin(), mailbox.end(), isDeleted), mailbox.end());
}
const CallHandler deleteMail(Calls::Mail::DeleteMail, DeleteMail);

}  // namespace
}  // namespace Orvanta::Backend
