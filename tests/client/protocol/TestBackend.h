/*
 * Lets a test play the backend over a real connection. A call arrives at one of two small
 * services, which pass it on to the function that the test has set; the status it returns ends the
 * call.
 */
#pragma once

#include <grpcpp/server.h>

#include <functional>
#include <memory>
#include <string>

#include "backend/calls/GrpcUtils.h"
#include "definition/matchmake.grpc.pb.h"
#include "definition/sync.grpc.pb.h"

namespace Orvanta {

// A server in this process, with TLS, whose answers each test writes itself.
class TestBackend {
public:
    using Stream = grpc::ServerReaderWriter<Frontend::MatchmakeResponse, Frontend::MatchmakeRequest>;

    // Must be set before a client calls, because an empty std::function throws. It runs on a
    // thread of gRPC, not on the test's.
    std::function<grpc::Status(grpc::ServerContext&, Frontend::SyncResponse&)> OnSync;
    std::function<grpc::Status(grpc::ServerContext&, Stream&)> OnMatchmake;

    TestBackend();
    ~TestBackend();
    GrpcChannel Channel() const;

private:
    struct SyncService final : Frontend::Sync::Service {
        TestBackend& Backend;
        explicit SyncService(TestBackend& backend) : Backend(backend) {}
        grpc::Status Sync(grpc::ServerContext* context, const Frontend::SyncRequest*,
            Frontend::SyncResponse* answer) override {
            return Backend.OnSync(*context, *answer);
        }
    };
    struct MatchmakeService final : Frontend::Matchmake::Service {
        TestBackend& Backend;
        explicit MatchmakeService(TestBackend& backend) : Backend(backend) {}
        grpc::Status Matchmake(grpc::ServerContext* context, Stream* stream) override {
            return Backend.OnMatchmake(*context, *stream);
        }
    };

    // Declared before _server, so that they are destroyed after it: gRPC needs registered services
    // for as long as the server lives.
    SyncService _sync{*this};
    MatchmakeService _matchmake{*this};
    std::string _certificate;
    int _port = 0;
    std::unique_ptr<grpc::Server> _server;
};

}  // namespace Orvanta
