#pragma once

#include <string>

namespace Orvanta::Backend {

// The file that game servers on other machines need to connect to this backend. It contains the pass that
// authenticates the servers, and the certificate by which they recognise the backend. The file must stay
// secret, because anybody with a copy can report false results.
constexpr const char* ServerPassFile = "game-server.pass";

// Returns the pass from the file in this folder. If the file is missing or has another certificate, creates a
// new file with a new pass. Only one process may call this at a time.
std::string LoadOrCreateServerPass(const std::string& folder, const std::string& certificate);

}  // namespace Orvanta::Backend
