#pragma once

#include "definition/common.pb.h"
#include "rules/Moment.h"

namespace Orvanta::Backend {

// Everybody gets each letter of MailData once, and it goes when its time is over. Its task tells whether it has come.
void DeliverMail(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
