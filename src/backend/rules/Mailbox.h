#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Sends each letter of MailData once, when its conditions are met, and deletes expired letters. The claim
// state of a letter's task shows whether the letter has been sent.
void DeliverMail(commons::UserState& state, Moment now);

// Called before these tasks are reset. Mails their unclaimed rewards to the player. `over` is the period that
// has ended: "day", "week" or "season".
void MailUnclaimed(
    commons::UserState& state, const std::string& over, const std::vector<std::string>& taskIds, Moment now);

// Sends a letter that isn't in MailData. No other letter may have this name. `words`_subject and `words`_body
// are the localization keys of its texts.
void MailOnce(commons::UserState& state, const std::string& name, const std::string& words,
    const std::vector<std::string>& rewards, Moment now);

// Returns the rewards in the letter with this task; empty if there is no such letter.
std::vector<std::string> RewardsInLetter(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
