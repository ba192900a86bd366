#include "connection/calls/GrpcUtils.h"

#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>
#include <grpcpp/support/channel_arguments.h>
#include <openssl/crypto.h>

#include <cstdlib>
#include <limits>

#include "connection/calls/OpenCalls.h"

namespace Orvanta::GrpcUtils {

namespace {

// Makes gRPC use the system's resolver, because gRPC's own resolver doesn't find machines in the local
// network, such as kims-pc.local. gRPC reads this variable only once, so it is set when the program starts.
[[maybe_unused]] const int setenvResult = setenv("GRPC_DNS_RESOLVER", "native", 0);

// Keeps OpenSSL from freeing its global data when the program ends, because gRPC's threads may still be using
// it.
[[maybe_unused]] const int initResult = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

grpc::ChannelArguments ArgumentsFor(const std::string& server, const std::string& nameInCertificate) {
    grpc::ChannelArguments arguments;
    if (!nameInCertificate.empty()) arguments.SetSslTargetNameOverride(nameInCertificate);
    // An empty name stands for all methods.
    constexpr const char* retryPolicy = R"({"methodConfig": [{
        "name": [{}],
        "retryPolicy": {
            "maxAttempts": 3, "initialBackoff": "1s", "maxBackoff": "5s", "backoffMultiplier": 1.5,
            "retryableStatusCodes": ["UNAVAILABLE", "DEADLINE_EXCEEDED", "INTERNAL", "UNKNOWN"]
        }
    }]})";
    arguments.SetServiceConfigJSON(retryPolicy);

    // Keeps idle connections open, and detects dead ones within half a minute.
    arguments.SetInt(GRPC_ARG_CLIENT_IDLE_TIMEOUT_MS, std::numeric_limits<int>::max());
    arguments.SetInt(GRPC_ARG_KEEPALIVE_TIME_MS, 20'000);
    arguments.SetInt(GRPC_ARG_KEEPALIVE_TIMEOUT_MS, 10'000);
    arguments.SetInt(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
    arguments.SetInt(GRPC_ARG_HTTP2_MAX_PINGS_WITHOUT_DATA, 0);  // no limit; 2 by default

    // An HTTP proxy can't reach servers on this machine or in the local network. Callers pass a
    // `nameInCertificate` only for self-signed certificates, which are mostly used in local networks.
    const bool isOnThisMachine = server.starts_with("127.0.0.1:") || server.starts_with("localhost:");
    const bool isProbablyInLocalNetwork = !nameInCertificate.empty();
    const bool usesProxy = !isOnThisMachine && !isProbablyInLocalNetwork;
    arguments.SetInt(GRPC_ARG_ENABLE_HTTP_PROXY, usesProxy);
    return arguments;
}

}  // namespace

GrpcChannel GetChannel(
    const std::string& address, const std::string& certificate, const std::string& nameInCertificate) {
    std::shared_ptr<grpc::Channel>& channel = detail::CallsOfGame().Channels[{address, certificate}];
    if (!channel) {
        constexpr std::string_view separator = "://";
        const size_t endOfScheme = address.find(separator);
        const bool hasScheme = endOfScheme != std::string::npos;
        const std::string server = hasScheme ? address.substr(endOfScheme + separator.size()) : address;
        channel = grpc::CreateCustomChannel(server, grpc::SslCredentials({.pem_root_certs = certificate}),
            ArgumentsFor(server, nameInCertificate));
    }
    // After failures, gRPC waits for up to two minutes before it connects again. This call ends the wait.
    grpc::experimental::ChannelResetConnectionBackoff(channel.get());
    return GrpcChannel(channel);
}

}  // namespace Orvanta::GrpcUtils
