#pragma once

#include <string>

namespace Orvanta::Backend {

// The file that game servers on other machines need to connect to this backend. It has the backend's
// certificate, and the key that authenticates the servers. Anybody with a copy can report results, and so
// reward players.
constexpr const char* ServerPassFile = "game-server.pass";

// Returns the key from the file. Creates the file if it is missing or has another certificate. Only one
// process may call this at a time.
std::string ServerPassIn(const std::string& folder, const std::string& certificate);

}  // namespace Orvanta::Backend
