#pragma once

#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>
#include <grpcpp/support/channel_arguments.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <string>
#include <vector>

#include "definition/identity.grpc.pb.h"

namespace Orvanta {

// Milliseconds until something was answered.
class AnswerTimes {
public:
    void Add(std::chrono::steady_clock::duration time) {
        _all.push_back(std::chrono::duration<float, std::milli>(time).count());
    }
    void Add(const AnswerTimes& others) { _all.insert(_all.end(), others._all.begin(), others._all.end()); }
    size_t Count() const { return _all.size(); }
    // Of so many in 100 no answer took longer.
    double Of(size_t percent) {
        std::ranges::sort(_all);
        return _all.empty() ? 0 : double(_all[_all.size() * percent / 100]);
    }

private:
    std::vector<float> _all;
};

// One game, with a connection of its own.
class BackendPlayer {
public:
    std::string Id;
    AnswerTimes Times;

    BackendPlayer(const std::string& address, const std::string& certificate, int number) {
        grpc::ChannelArguments arguments;
        arguments.SetInt(GRPC_ARG_USE_LOCAL_SUBCHANNEL_POOL, 1);
        _channel = grpc::CreateCustomChannel(address.substr(strlen("https://")),
            grpc::SslCredentials({.pem_root_certs = certificate}), arguments);
        _secret = "player " + std::to_string(number) + std::string(32, '.');
        SignIn();
    }

    void SignIn() {
        _signedIn = std::chrono::steady_clock::now();
        identity::SignInRequest request;
        request.set_secret(_secret);
        const auto response = Ask(&identity::Identity::Stub::SignIn, request);
        Id = response.userid();
        _token = response.token();
    }

    // All that it is asked has to succeed: Ask(&frontend::Sync::Stub::Sync, request).
    template <class Stub, class Request, class Response>
    Response Ask(grpc::Status (Stub::*call)(grpc::ClientContext*, const Request&, Response*),
        const Request& request = {}) {
        if (std::chrono::steady_clock::now() - _signedIn > std::chrono::minutes(15))
            SignIn();  // as the game does
        Stub stub(_channel);
        grpc::ClientContext context;
        Introduce(context);
        Response response;
        const auto asked = std::chrono::steady_clock::now();
        const grpc::Status status = (stub.*call)(&context, request, &response);
        Times.Add(std::chrono::steady_clock::now() - asked);
        if (!status.ok()) {
            std::fprintf(stderr, "%s: %s\n", typeid(Request).name(), status.error_message().c_str());
            std::abort();
        }
        return response;
    }

    const std::shared_ptr<grpc::Channel>& Channel() const { return _channel; }
    void Introduce(grpc::ClientContext& context) {
        context.AddMetadata("token", _token);
        context.AddMetadata("call-id", std::to_string(++_calls));
    }

private:
    std::shared_ptr<grpc::Channel> _channel;
    std::string _secret, _token;
    std::chrono::steady_clock::time_point _signedIn;
    int _calls = 0;
};

}  // namespace Orvanta
