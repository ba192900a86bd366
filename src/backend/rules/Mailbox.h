#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Everybody gets each letter of MailData once, when its moment has come, and it goes when its time is over. Its task tells
// whether it has come.
void DeliverMail(commons::UserState& state, Moment now);

// What these tasks still have for the player comes by mail, as they are about to begin anew. `over` is what has ended: the "day".
void MailUnclaimed(
    commons::UserState& state, const std::string& over, const std::vector<std::string>& taskIds, Moment now);

// A letter that comes only this once, under a name that no other has. Its texts are `words`_subject and `words`_body.
void MailOnce(commons::UserState& state, const std::string& name, const std::string& words,
    const std::vector<std::string>& rewards, Moment now);

// Of the letter with this task; none if there is no such letter.
std::vector<std::string> RewardsInLetter(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
