#pragma once

#include <string>
#include <vector>

#include "definition/common.pb.h"
#include "rules/Moment.h"

namespace Orvanta::Backend {

// Everybody gets each letter of MailData once, and it goes when its time is over. Its task tells whether it has come.
void DeliverMail(commons::UserState& state, Moment now);

// One to this player alone. Its words are the texts "mail_season_subject" and "mail_season_body" if it is about
// "mail_season", and it stays long enough for a holiday.
void SendLetter(commons::UserState& state, const std::string& taskId, const std::string& about,
    const std::vector<std::string>& rewards, Moment now);

}  // namespace Orvanta::Backend
