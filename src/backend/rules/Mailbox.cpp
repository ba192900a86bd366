#include "rules/Mailbox.h"

#include <algorithm>

#include "core/Text.h"
#include "data/progression/MailData.h"
#include "data/progression/OtherTaskData.h"
#include "rules/ClaimStates.h"
#include "rules/Missions.h"
#include "rules/Rewards.h"

namespace Orvanta::Backend {

namespace {

// The task ids of letters that aren't in MailData begin with this.
constexpr std::string_view unlistedLetterPrefix = "unclaimed_";

bool HasLetter(const commons::UserState& state, const std::string& taskId) {
    return std::ranges::count(state.mailbox(), taskId, &commons::Mail::taskid) > 0;
}

void SendLetter(
    commons::UserState& state, const MailData& letter, const std::vector<std::string>& rewards, Moment now) {
    (*state.mutable_claimabletasks())[letter.TaskId] = Achieved;
    commons::Mail& mail = *state.add_mailbox();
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

void DeleteExpiredLetters(commons::UserState& state, Moment now) {
    auto& mailbox = *state.mutable_mailbox();
    const auto isExpired = [now](const commons::Mail& mail) { return MomentOf(mail.expiration()) <= now; };
    // The rewards of expired letters can't be claimed any more. Their tasks still need a claim state.
    // Otherwise, DeliverMail would send the letters of MailData again.
    for (const commons::Mail& mail : mailbox)
        if (isExpired(mail)) (*state.mutable_claimabletasks())[mail.taskid()] = AlreadyClaimed;
    mailbox.erase(std::remove_if(mailbox.begin(), mailbox.end(), isExpired), mailbox.end());
}

// Deletes the claim states of letters that the player no longer has, except for the letters in MailData:
// their claim states tell DeliverMail which of them have already been sent.
void DeleteUnneededClaimStates(commons::UserState& state) {
    auto& claimStates = *state.mutable_claimabletasks();
    std::vector<std::string> unneededTaskIds;
    for (const auto& [taskId, claimState] : claimStates)
        if (taskId.starts_with(unlistedLetterPrefix) && !HasLetter(state, taskId))
            unneededTaskIds.push_back(taskId);
    for (const std::string& taskId : unneededTaskIds) claimStates.erase(taskId);
}

// Corrects the dates of letters that were sent while the system clock was ahead. Otherwise, these letters
// would expire much too late.
void CorrectDates(commons::UserState& state, Moment now) {
    for (commons::Mail& mail : *state.mutable_mailbox()) {
        const Moment sentDate = MomentOf(mail.sentdate());
        if (sentDate <= now) continue;
        const auto lifetime = MomentOf(mail.expiration()) - sentDate;
        *mail.mutable_expiration() = TimestampOf(now + lifetime);
        *mail.mutable_sentdate() = TimestampOf(now);
    }
}

// Returns whether the player has played on enough days and achieved what the letter requires.
bool IsDue(const commons::UserState& state, const MailData& letter) {
    const int currentDay = state.welcomeattendancepoint() + 1;
    return currentDay >= letter.Day &&
           LifetimeTotal(state, letter.MissionType, letter.MeasureType) >= letter.MeasureValue;
}

}  // namespace

void DeliverMail(commons::UserState& state, Moment now) {
    CorrectDates(state, now);
    DeleteExpiredLetters(state, now);
    DeleteUnneededClaimStates(state);
    for (const auto& [taskId, letter] : DataManager::MailData)
        if (!state.claimabletasks().contains(taskId) && IsDue(state, letter))
            SendLetter(state, letter, DataManager::MailTaskData[taskId].RewardIds, now);
}

void MailUnclaimedRewards(commons::UserState& state, const std::string& textKey,
    const std::vector<std::string>& taskIds, Moment now) {
    std::vector<std::string> rewards;
    for (const std::string& taskId : taskIds)
        if (IsClaimable(state, taskId)) std::ranges::copy(RewardsOf(taskId), std::back_inserter(rewards));
    if (rewards.empty()) return;
    const auto secondsSince1970 = now.time_since_epoch().count();
    const std::string uniqueName = Format("{0}_{1}", taskIds.front(), secondsSince1970);
    MailRewards(state, uniqueName, textKey, rewards, now);
}

void MailRewards(commons::UserState& state, const std::string& name, const std::string& textKey,
    const std::vector<std::string>& rewards, Moment now) {
    MailData letter;
    letter.TaskId = Format("{0}{1}", unlistedLetterPrefix, name);
    letter.Sender = "Orvanta";
    letter.SubjectKey = textKey + "_subject";
    letter.BodyKey = textKey + "_body";
    letter.Days = 7;
    SendLetter(state, letter, rewards, now);
}

std::vector<std::string> RewardsInLetter(const commons::UserState& state, const std::string& taskId) {
    const auto letter = std::ranges::find(state.mailbox(), taskId, &commons::Mail::taskid);
    if (letter == state.mailbox().end()) return {};
    return {letter->rewardids().begin(), letter->rewardids().end()};
}

}  // namespace Orvanta::Backend
