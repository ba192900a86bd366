#include "rules/Mailbox.h"

#include <algorithm>

#include "data/progression/MailData.h"
#include "data/progression/OtherTaskData.h"

namespace Orvanta::Backend {

void DeliverMail(commons::UserState& state, Moment now) {
    auto& mailbox = *state.mutable_mailbox();
    auto& claims = *state.mutable_claimabletasks();
    const auto isOver = [&](const commons::Mail& mail) {
        if (MomentOf(mail.expiration()) > now) return false;
        claims[mail.taskid()] = -1;
        return true;
    };
    mailbox.erase(std::remove_if(mailbox.begin(), mailbox.end(), isOver), mailbox.end());

    for (const auto& [taskId, row] : DataManager::MailData) {
        if (claims.contains(taskId)) continue;
        claims[taskId] = 1;
        commons::Mail& mail = *mailbox.Add();
        mail.set_mailid(taskId);
        mail.set_userid(state.userdata().userid());
        mail.set_sender(row.Sender);
        mail.set_subject(row.SubjectKey);
        mail.set_body(row.BodyKey);
        mail.set_taskid(taskId);
        const std::vector<std::string>& rewards = DataManager::MailTaskData[taskId].RewardIds;
        mail.mutable_rewardids()->Assign(rewards.begin(), rewards.end());
        *mail.mutable_sentdate() = TimestampOf(now);
        *mail.mutable_expiration() = TimestampOf(now + std::chrono::days(row.Days));
    }
}

}  // namespace Orvanta::Backend
