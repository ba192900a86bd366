#pragma once

#include <string>

#include "tasks/Task.h"

namespace Orvanta {

// Whose account only this machine opens at the present server, with something in it that one would miss. Empty if there is
// none. Nobody is signed in by that.
Task<std::string> UnlinkedAccount();

}  // namespace Orvanta
