#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Sends each letter of MailData once, when its conditions are met, and deletes expired letters.
//
// Each letter has a task, which the player claims to get the letter's rewards. An account has a claim state
// for this task only if the letter has been sent.
void DeliverMail(commons::UserState& state, Moment now);

// Mails the unclaimed rewards of these tasks to the player. Called at the end of a day, week or season,
// before the tasks are reset. `textKey` has the same meaning as for MailRewards.
void MailUnclaimedRewards(commons::UserState& state, const std::string& textKey,
    const std::vector<std::string>& taskIds, Moment now);

// Sends a letter that isn't in MailData. `name` must be unique. `textKey`_subject and `textKey`_body are the
// localization keys of the letter's texts. `rewards` are ids in RewardData.
void MailRewards(commons::UserState& state, const std::string& name, const std::string& textKey,
    const std::vector<std::string>& rewards, Moment now);

// The rewards of a letter are claimed like those of a task, so each letter has a task id. Returns the ids of
// the rewards in the letter with this task id. Empty if the player has no such letter.
std::vector<std::string> RewardsInLetter(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
