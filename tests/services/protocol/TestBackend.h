#pragma once

#include <grpcpp/impl/codegen/proto_utils.h>
#include <grpcpp/server.h>
#include <grpcpp/support/method_handler.h>

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "connection/calls/GrpcUtils.h"

namespace Orvanta {

// A server in this process, with TLS. Each test sets the functions ("scripts") that handle its calls:
//
//     backend.On(Calls::Sync::Sync, [](grpc::ServerContext&, const Frontend::SyncRequest&, auto& answer) {
//         answer.mutable_userstate()->set_currentgroupid("friends");
//         return grpc::Status::OK;
//     });
//
// All calls that a test uses must have a script before the server starts, which Address() does. A script can be
// replaced later. Scripts run on threads of the server.
class TestBackend : grpc::Service {
public:
    TestBackend();
    ~TestBackend() override;

    template <class Request, class Response>
    using Stream = grpc::ServerReaderWriter<Response, Request>;

    template <class Request, class Response, class Script>
    void On(UnaryCall<Request, Response> call, Script script) {
        using Handler = std::function<grpc::Status(grpc::ServerContext&, const Request&, Response&)>;
        if (Handler* present = Add<Handler>(call.Path, script)) {
            const auto answer = [present](TestBackend*, grpc::ServerContext* context, const Request* request,
                                    Response* response) { return (*present)(*context, *request, *response); };
            AddMethod(new grpc::internal::RpcServiceMethod(call.Path, grpc::internal::RpcMethod::NORMAL_RPC,
                new grpc::internal::RpcMethodHandler<TestBackend, Request, Response>(answer, this)));
        }
    }
    template <class Request, class Response, class Script>
    void On(StreamCall<Request, Response> call, Script script) {
        using Handler = std::function<grpc::Status(grpc::ServerContext&, Stream<Request, Response>&)>;
        if (Handler* present = Add<Handler>(call.Path, script)) {
            const auto answer = [present](TestBackend*, grpc::ServerContext* context,
                                    Stream<Request, Response>* stream) {
                return (*present)(*context, *stream);
            };
            AddMethod(
                new grpc::internal::RpcServiceMethod(call.Path, grpc::internal::RpcMethod::BIDI_STREAMING,
                    new grpc::internal::BidiStreamingHandler<TestBackend, Request, Response>(answer, this)));
        }
    }

    std::string Address();
    const std::string& Certificate() const { return _certificate; }
    GrpcChannel Channel() { return GrpcUtils::GetChannel(Address(), _certificate); }
    void HangUp();  // the server can't be started again

private:
    // Returns null if the call already had a script, which the new one replaces.
    template <class Handler>
    Handler* Add(const char* path, Handler script) {
        std::shared_ptr<void>& known = _scripts[path];
        const bool isNew = !known;
        if (isNew) known = std::make_shared<Handler>();
        Handler& handler = *static_cast<Handler*>(known.get());
        handler = std::move(script);
        return isNew ? &handler : nullptr;
    }

    std::map<std::string, std::shared_ptr<void>> _scripts;
    std::string _key, _certificate;
    int _port = 0;
    std::unique_ptr<grpc::Server> _server;
};

}  // namespace Orvanta
