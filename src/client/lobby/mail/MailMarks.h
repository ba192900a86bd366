#pragma once

#include <string>
#include <vector>

#include "account/UserData.h"
#include "tasks/Task.h"

// What the player has marked in the mail box. The backend hears of it when that is closed, all at once; until then, and if it
// can't be reached, it is kept here.

namespace Orvanta::MailMarks {

void SetRead(const std::string& mailId);
void SetType(const std::string& mailId, MailType type);
std::vector<Mail> Marked(std::vector<Mail> letters);  // as the player sees them
Task<> Send();

}  // namespace Orvanta::MailMarks
