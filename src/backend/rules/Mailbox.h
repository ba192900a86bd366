#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Sends each letter of MailData once, when its conditions are met, and deletes expired letters. Each letter
// has a task with which the player claims its rewards. If the account has a claim state for that task, the
// letter has been sent already.
void DeliverMail(commons::UserState& state, Moment now);

// Mails the unclaimed rewards of these tasks to the player. Call it before the tasks are reset. `period` is
// what has ended: "day", "week" or "season".
void MailUnclaimedRewards(commons::UserState& state, const std::string& period,
    const std::vector<std::string>& taskIds, Moment now);

// Sends a letter that isn't in MailData. Its name must be unique. `textKey`_subject and `textKey`_body are
// the localization keys of its texts. `rewards` are ids in RewardData.
void MailRewards(commons::UserState& state, const std::string& name, const std::string& textKey,
    const std::vector<std::string>& rewards, Moment now);

// Returns the ids of the rewards in the letter with this task. Empty if there is no such letter.
std::vector<std::string> RewardsInLetter(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
