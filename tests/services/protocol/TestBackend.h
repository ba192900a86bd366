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

// A server in this process, with TLS. Each test sets the handlers of its calls:
//
//     backend.On(Calls::Sync::Sync, [](grpc::ServerContext&, const Frontend::SyncRequest&, auto& response) {
//         response.mutable_userstate()->set_currentgroupid("friends");
//         return grpc::Status::OK;
//     });
//
// All calls that a test uses must have a handler before Address() is called, which starts the server. A
// handler can be replaced later. Handlers run on threads of the server.
class TestBackend : grpc::Service {
public:
    TestBackend();
    ~TestBackend() override;

    template <class Request, class Response>
    using Stream = grpc::ServerReaderWriter<Response, Request>;

    template <class Request, class Response, class Function>
    void On(UnaryCall<Request, Response> call, Function function) {
        using Handler = std::function<grpc::Status(grpc::ServerContext&, const Request&, Response&)>;
        if (Handler* handler = SetHandler<Handler>(call.Path, function)) {
            const auto handle = [handler](TestBackend*, grpc::ServerContext* context, const Request* request,
                                    Response* response) { return (*handler)(*context, *request, *response); };
            AddMethod(new grpc::internal::RpcServiceMethod(call.Path, grpc::internal::RpcMethod::NORMAL_RPC,
                new grpc::internal::RpcMethodHandler<TestBackend, Request, Response>(handle, this)));
        }
    }
    template <class Request, class Response, class Function>
    void On(StreamCall<Request, Response> call, Function function) {
        using Handler = std::function<grpc::Status(grpc::ServerContext&, Stream<Request, Response>&)>;
        if (Handler* handler = SetHandler<Handler>(call.Path, function)) {
            const auto handle = [handler](TestBackend*, grpc::ServerContext* context,
                                    Stream<Request, Response>* stream) {
                return (*handler)(*context, *stream);
            };
            AddMethod(
                new grpc::internal::RpcServiceMethod(call.Path, grpc::internal::RpcMethod::BIDI_STREAMING,
                    new grpc::internal::BidiStreamingHandler<TestBackend, Request, Response>(handle, this)));
        }
    }

    std::string Address();
    const std::string& Certificate() const { return _certificate; }
    GrpcChannel Channel() { return GrpcUtils::GetChannel(Address(), _certificate); }
    void Stop();  // the server can't be started again

private:
    // Sets or replaces the handler of a call. Returns null if the call already had one.
    template <class Handler>
    Handler* SetHandler(const char* path, Handler newHandler) {
        std::shared_ptr<void>& stored = _handlers[path];
        const bool isNew = !stored;
        if (isNew) stored = std::make_shared<Handler>();
        Handler& handler = *static_cast<Handler*>(stored.get());
        handler = std::move(newHandler);
        return isNew ? &handler : nullptr;
    }

    std::map<std::string, std::shared_ptr<void>> _handlers;
    std::string _key, _certificate;
    int _port = 0;
    std::unique_ptr<grpc::Server> _server;
};

}  // namespace Orvanta
