#pragma once

#include <string>

#include "connection/calls/GrpcChannel.h"

namespace Orvanta::GrpcUtils {

// The channel to an address like "https://play.example.org:8100". The server must show the certificate, or
// one that it vouches for; without one, any that this machine trusts. `name` is how it calls itself there, if not by its address.
//
// Ask for it at each call: a change of region is then for the calls after it, and a server that was away is
// looked for again.
GrpcChannel GetChannel(
    const std::string& address, const std::string& certificate, const std::string& name = {});

}  // namespace Orvanta::GrpcUtils
