#pragma once

#include <string>

#include "connection/calls/GrpcChannel.h"

namespace Orvanta::GrpcUtils {

// Returns the channel to an address like "https://play.example.org:8100". The server must present this
// certificate, or one that is signed with it. If `certificate` is empty, the certificate authorities of the
// system are trusted. Pass `nameInCertificate` if the server's certificate isn't issued for this address.
//
// Call this function for each call instead of storing the channel. Then each call goes to the currently
// selected region, and connects at once to a server that was offline before.
GrpcChannel GetChannel(
    const std::string& address, const std::string& certificate, const std::string& nameInCertificate = {});

}  // namespace Orvanta::GrpcUtils
