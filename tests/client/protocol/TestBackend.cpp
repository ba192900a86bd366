/*
 * Starts a gRPC server with TLS on a loopback port, using a new certificate, and gives that
 * certificate to the channels that lead to it.
 */
#include "TestBackend.h"

#include <grpcpp/server_builder.h>

#include "server/Certificate.h"

namespace Orvanta {

TestBackend::TestBackend() {
    const auto certificate = Backend::Certificate::New();
    _certificate = certificate.Text;
    grpc::SslServerCredentialsOptions options;
    options.pem_key_cert_pairs = {{certificate.Key, certificate.Text}};
    grpc::ServerBuilder builder;
    // Port 0 lets the system pick a free port, which gRPC stores in _port.
    builder.AddListeningPort("127.0.0.1:0", grpc::SslServerCredentials(options), &_port);
    builder.RegisterService(&_sync);
    builder.RegisterService(&_matchmake);
    _server = builder.BuildAndStart();
}

TestBackend::~TestBackend() {
    // With a deadline of now, calls that are still open are cancelled.
    _server->Shutdown(std::chrono::system_clock::now());
}

GrpcChannel TestBackend::Channel() const {
    return GrpcUtils::GetChannel("https://127.0.0.1:" + std::to_string(_port), _certificate);
}

}  // namespace Orvanta
