/*
 * Provides simulated clients for load tests, and helpers to judge the result. A player signs in
 * while it is constructed, and its later calls carry the token from that sign-in, a running call
 * number and a time measurement. A stream borrows the channel and the metadata of a player, but
 * reads on its own thread until it is destroyed. The memory helper finds the backend through the
 * process list of Linux, as a child of the calling process.
 */
#pragma once

#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>
#include <grpcpp/support/channel_arguments.h>

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "core/Files.h"
#include "core/Text.h"
#include "definition/identity.grpc.pb.h"

namespace Orvanta {

// The response times of calls, in milliseconds.
class ResponseTimes {
public:
    void Add(std::chrono::steady_clock::duration time) {
        _all.push_back(std::chrono::duration<float, std::milli>(time).count());
    }
    void Add(const ResponseTimes& others) { _all.insert(_all.end(), others._all.begin(), others._all.end()); }
    size_t Count() const { return _all.size(); }
    // Returns the given percentile of the response times.
    double Percentile(size_t percent) {
        // Sorts in place, which is why the method is not const. The index is rounded down: with
        // 200 values, the 99th percentile is at 199 * 99 / 100 = 197, the third-largest value. The
        // check for an empty list comes before the subtraction, which would wrap around at a size
        // of 0.
        std::ranges::sort(_all);
        return _all.empty() ? 0 : double(_all[(_all.size() - 1) * percent / 100]);
    }

private:
    std::vector<float> _all;
};

// A simulated client with an own connection and account.
class BackendPlayer {
public:
    std::string Id;
    ResponseTimes Times;
    // Called when a call fails; if it is empty, a failed call aborts the program.
    std::function<void(const std::string& why)> OnFailure;

    BackendPlayer(const std::string& address, const std::string& certificate, int number) {
        grpc::ChannelArguments arguments;
        // Without this, gRPC lets channels with the same target and arguments share one
        // connection, and the players would not load the server like separate clients.
        arguments.SetInt(GRPC_ARG_USE_LOCAL_SUBCHANNEL_POOL, 1);
        // The certificate is checked against this name, whatever host the address contains.
        arguments.SetSslTargetNameOverride("127.0.0.1");
        _channel = grpc::CreateCustomChannel(address.substr(strlen("https://")),
            grpc::SslCredentials({.pem_root_certs = certificate}), arguments);
        // The same number gives the same secret, so players who are to have different accounts
        // need different numbers.
        _secret = "player " + std::to_string(number) + std::string(32, '.');
        SignIn();
    }

    void SignIn() {
        // Must be set before the call below: Call signs in again if the last sign-in is too old,
        // and would otherwise come back here without end.
        _signedIn = std::chrono::steady_clock::now();
        identity::SignInRequest request;
        request.set_secret(_secret);
        const auto response = Call(&identity::Identity::Stub::SignIn, request);
        Id = response.userid();
        _token = response.token();
    }

    // Calls the backend: Call(&frontend::Sync::Stub::Sync, request).
    template <class Stub, class Request, class Response>
    Response Call(grpc::Status (Stub::*call)(grpc::ClientContext*, const Request&, Response*),
        const Request& request = {}) {
        // Renewing happens before the clock starts, so it is recorded as a call of its own and
        // does not lengthen this one.
        if (std::chrono::steady_clock::now() - _signedIn > std::chrono::minutes(15))
            SignIn();  // the game renews its token too
        Stub stub(_channel);
        grpc::ClientContext context;
        AddMetadata(context);
        Response response;
        const auto callStart = std::chrono::steady_clock::now();
        const grpc::Status status = (stub.*call)(&context, request, &response);
        // Failed calls count too. If OnFailure returns, the caller still gets the response object,
        // so only the handler tells it about the failure.
        Times.Add(std::chrono::steady_clock::now() - callStart);
        if (!status.ok() && OnFailure) {
            OnFailure(status.error_message());
        } else if (!status.ok()) {
            std::fprintf(stderr, "%s: %s\n", typeid(Request).name(), status.error_message().c_str());
            std::abort();
        }
        return response;
    }

    const std::string& Token() const { return _token; }
    const std::shared_ptr<grpc::Channel>& Channel() const { return _channel; }
    // Numbers start at 1 and are shared by calls and streams. The counter is a plain integer, so
    // one player must not be used by several threads at the same time.
    void AddMetadata(grpc::ClientContext& context) {
        context.AddMetadata("token", _token);
        context.AddMetadata("call-id", std::to_string(++_calls));
    }

private:
    std::shared_ptr<grpc::Channel> _channel;
    std::string _secret, _token;
    std::chrono::steady_clock::time_point _signedIn;
    int _calls = 0;
};

// A stream of a client. `onMessage` is called for each received message, on a thread of the stream.
template <class Message, class Response>
class ClientStream {
public:
    template <class Stub>
    ClientStream(BackendPlayer& player,
        std::unique_ptr<grpc::ClientReaderWriter<Message, Response>> (Stub::*open)(grpc::ClientContext*),
        std::function<void(const Response&)> onMessage = {}) {
        Stub stub(player.Channel());
        player.AddMetadata(_context);
        _stream = (stub.*open)(&_context);
        // Starts last, because the thread uses the stream at once. It captures this object, which
        // therefore has to stay in place until the destructor has joined the thread.
        _reader = std::jthread([this, onMessage = std::move(onMessage)] {
            for (Response response; _stream->Read(&response);)
                if (onMessage) onMessage(response);
        });
    }
    ~ClientStream() {
        // Cancelling makes a blocked Read return false, which ends the reader. Without it, the
        // join could wait forever. Finish comes after the join, when no read is running any more.
        _context.TryCancel();
        _reader.join();
        _stream->Finish();
    }
    // Returns false if the stream has ended.
    bool Write(const Message& message) { return _stream->Write(message); }

private:
    grpc::ClientContext _context;
    std::unique_ptr<grpc::ClientReaderWriter<Message, Response>> _stream;
    std::jthread _reader;
};

// Returns the memory of the backend, which is the only child process: "VmRSS" is the current size, "VmHWM"
// the maximum.
inline double MegabytesOfBackend(const char* kind = "VmRSS") {
    // The line breaks on both sides make the whole number match: parent 12 is not found in the
    // line of parent 123.
    const std::string parent = Format("\nPPid:\t{0}\n", getpid());
    for (const auto& process : std::filesystem::directory_iterator("/proc")) {
        const std::string file = process.path() / "status";
        // Skips entries of /proc that are not processes, and processes that have ended meanwhile.
        if (!FileExists(file)) continue;
        const std::string status = ReadFile(file);
        const size_t size = status.find(kind);
        // Both kinds have a name of the same length, so one offset fits both. The value is in kB:
        // 204800 becomes 200. Without a matching child the result is 0.
        if (status.find(parent) != status.npos && size != status.npos)
            return std::atof(status.c_str() + size + strlen("VmRSS:")) / 1024;
    }
    return 0;
}

}  // namespace Orvanta
