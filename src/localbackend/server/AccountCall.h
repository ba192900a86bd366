#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <functional>
#include <memory>
#include <string>

#include "server/Accounts.h"
#include "server/Visitors.h"

namespace Orvanta::Backend {

// From which it comes, "192.168.0.7". A reverse proxy on this machine says for whom it asks.
std::string MachineOf(const grpc::CallbackServerContext& context);

// Without the request.
Accounts::Call CallOf(const grpc::GenericCallbackServerContext& context);

std::string TextOf(const grpc::ByteBuffer& message);
grpc::ByteBuffer MessageOf(const std::string& text);

// How a call ends that does this. Clients repeat what ends with Unknown, Internal or Unavailable, so it never does.
grpc::Status StatusOf(const std::string& path, const std::function<void()>& work);

// A call with one message each way.
class AccountCall final : public grpc::ServerGenericBidiReactor {
public:
    AccountCall(Accounts& accounts, const grpc::GenericCallbackServerContext& context, Visit visit);

private:
    void OnReadDone(bool received) override;
    void Reply();
    void OnDone() override { delete this; }

    Accounts& _accounts;
    Visit _visit;
    Accounts::Call _call;
    grpc::ByteBuffer _request, _answer;
};

// One that is refused before anything is read.
class RefusedCall final : public grpc::ServerGenericBidiReactor {
public:
    explicit RefusedCall(const grpc::Status& why) { Finish(why); }

private:
    void OnDone() override { delete this; }
};

}  // namespace Orvanta::Backend
