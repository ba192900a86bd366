#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <functional>
#include <memory>
#include <string>

#include "server/CallDispatcher.h"
#include "server/ClientQuota.h"

namespace Orvanta::Backend {

// Returns the client's IP address, such as 192.168.0.7. This also works behind a reverse proxy on this
// machine.
std::string ClientAddressOf(const grpc::CallbackServerContext& context);

// Returns a Call with the data from the headers, but without the request, which hasn't been read yet.
CallDispatcher::Call CallOf(const grpc::GenericCallbackServerContext& context);

// Returns the bytes of a serialised message. Throws a Refusal if they can't be read.
std::string TextOf(const grpc::ByteBuffer& message);
grpc::ByteBuffer MessageOf(const std::string& text);

// Runs `work` and returns the status for the client. A Refusal has a status code of its own. All other
// exceptions are logged and become Aborted, a status after which the game's client doesn't retry the call.
grpc::Status RunCall(const std::string& path, const std::function<void()>& work);

// A unary call of a player or game server. Receives the request, lets CallDispatcher handle it and sends the
// response.
class AccountCall final : public grpc::ServerGenericBidiReactor {
public:
    AccountCall(CallDispatcher& dispatcher, const grpc::GenericCallbackServerContext& context,
        CallReservation reservation);

private:
    void OnReadDone(bool received) override;
    void Reply();
    void OnDone() override { delete this; }

    CallDispatcher& _dispatcher;
    CallReservation _reservation;
    CallDispatcher::Call _call;
    grpc::ByteBuffer _request, _response;
};

// Ends a call with an error before its request is read.
class RefusedCall final : public grpc::ServerGenericBidiReactor {
public:
    explicit RefusedCall(const grpc::Status& error) { Finish(error); }

private:
    void OnDone() override { delete this; }
};

}  // namespace Orvanta::Backend
