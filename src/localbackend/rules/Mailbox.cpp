/*
 * Fills and empties the mailbox, with the claimable tasks as its memory. Sending sets the task of
 * a letter to 1, and expiry sets it to -1, so the task remains known after the letter is gone.
 * DeliverMail clears out old letters and then sends those of the table whose task isn't there yet.
 */
#include "rules/Mailbox.h"

#include <algorithm>

#include "data/progression/MailData.h"
#include "data/progression/OtherTaskData.h"

namespace Orvanta::Backend {

namespace {

void Send(
    commons::UserState& state, const MailData& letter, const std::vector<std::string>& rewards, Moment now) {
    (*state.mutable_claimabletasks())[letter.TaskId] = 1;
    commons::Mail& mail = *state.mutable_mailbox()->Add();
    mail.set_mailid(letter.TaskId);
    mail.set_userid(state.userdata().userid());
    mail.set_sender(letter.Sender);
    mail.set_subject(letter.SubjectKey);
    mail.set_body(letter.BodyKey);
    mail.set_taskid(letter.TaskId);
    mail.mutable_rewardids()->Assign(rewards.begin(), rewards.end());
    *mail.mutable_sentdate() = TimestampOf(now);
    *mail.mutable_expiration() = TimestampOf(now + std::chrono::days(letter.Days));
}

}  // namespace

void DeliverMail(commons::UserState& state, Moment now) {
    auto& mailbox = *state.mutable_mailbox();
    auto& claims = *state.mutable_claimabletasks();
    const auto isOver = [&](const commons::Mail& mail) {
        if (MomentOf(mail.expiration()) > now) return false;
        // The entry is kept at -1 and not erased, since the loop below would otherwise send the
        // same letter again. A reward not yet claimed is lost with it.
        claims[mail.taskid()] = -1;
        return true;
    };
    mailbox.erase(std::remove_if(mailbox.begin(), mailbox.end(), isOver), mailbox.end());

    for (const auto& [taskId, row] : DataManager::MailData)
        if (!claims.contains(taskId)) Send(state, row, DataManager::MailTaskData[taskId].RewardIds, now);
}

// Unlike DeliverMail, this doesn't look whether the task is known already: the same taskId again
// means a second letter and a claim set back to 1. The caller has to choose the id accordingly.
void SendLetter(commons::UserState& state, const std::string& taskId, const std::string& about,
    const std::vector<std::string>& rewards, Moment now) {
    constexpr int days = 60;
    Send(state, {taskId, "Orvanta", about + "_subject", about + "_body", days}, rewards, now);
}

}  // namespace Orvanta::Backend
