#pragma once

#include <string>
#include <vector>

#include "account/UserData.h"
#include "tasks/Task.h"

// The marks that the player sets in the mail box: which letters are read, and which are important. The marks
// are kept in memory until they have been sent to the backend, at the latest when the mail box is closed.

namespace Orvanta::MailMarks {

void SetRead(const std::string& mailId);
void SetImportance(const std::string& mailId, MailType importance);
// Returns the letters, including the player's marks that haven't been sent to the backend yet.
std::vector<Mail> WithUnsentMarks(std::vector<Mail> letters);
Task<> Send();

}  // namespace Orvanta::MailMarks
