#pragma once

#include <string>

namespace Orvanta::Backend {

// What a game server on another machine needs to stand by at this backend, in one file: the certificate by which it knows
// the backend, and the key by which the backend knows it. Whoever has a copy can pay players for races.
constexpr const char* ServerPassFile = "game-server.pass";

// The key in that file, which is written when it isn't there, or has another certificate. For one process at a time.
std::string ServerPassIn(const std::string& folder, const std::string& certificate);

}  // namespace Orvanta::Backend
