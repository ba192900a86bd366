/*
 * Creates a certificate with the backend, starts the TLS server when its address is first needed,
 * and shuts it down at the latest in the destructor.
 */
#include "protocol/TestBackend.h"

#include <grpcpp/server_builder.h>

#include "server/Certificate.h"

namespace Orvanta {

TestBackend::TestBackend() {
    const auto certificate = Backend::Certificate::New();
    _key = certificate.Key;
    _certificate = certificate.Text;
}

TestBackend::~TestBackend() {
    Stop();
}

std::string TestBackend::Address() {
    if (!_server) {
        grpc::SslServerCredentialsOptions options;
        options.pem_key_cert_pairs = {{_key, _certificate}};
        grpc::ServerBuilder builder;
        // Port 0 lets the system choose a free port, which BuildAndStart stores in _port.
        builder.AddListeningPort("127.0.0.1:0", grpc::SslServerCredentials(options), &_port);
        builder.RegisterService(this);
        _server = builder.BuildAndStart();
    }
    return "https://127.0.0.1:" + std::to_string(_port);
}

void TestBackend::Stop() {
    // With a deadline of now, open calls are cancelled rather than awaited.
    if (_server) _server->Shutdown(std::chrono::system_clock::now());
}

}  // namespace Orvanta
