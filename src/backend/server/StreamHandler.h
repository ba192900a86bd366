#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

// Registers the functions that handle a stream. `receive` is called with each message of the client, and can
// add any number of responses. A Refusal ends the stream.
//
//     void GroupStream(
//         Account& account, const GroupStreamObject& message, std::vector<GroupStreamObject>& responses) {
//         responses.push_back(message);
//     }
//     const StreamHandler groupStream(Calls::Group::GroupStream, GroupStream);
//
// `poll`, if given, is called 20 times a second from the first message on, and can add responses. When `poll`
// returns true, the stream ends. Messages that other players' calls send through OpenStreams are sent without
// `poll`, too.
//
// `close` is called when the stream has ended, for whatever reason.
class StreamHandler {
public:
    template <class Request, class Response>
    StreamHandler(StreamCall<Request, Response> call,
        void (*receive)(Account&, const Request&, std::vector<Response>& responses),
        std::type_identity_t<bool (*)(Account&, std::vector<Response>& responses)> poll = nullptr,
        void (*close)(Account&) = nullptr) {
        Callbacks callbacks;
        callbacks.Receive = [receive](Account& account, const std::string& message) {
            std::vector<Response> responses;
            receive(account, Parsed<Request>(message), responses);
            return Serialized(responses);
        };
        if (poll)
            callbacks.Poll = [poll](Account& account, bool& endsStream) {
                std::vector<Response> responses;
                endsStream = poll(account, responses);
                return Serialized(responses);
            };
        callbacks.Close = close;
        Register(call.Path, std::move(callbacks));
    }

    struct Callbacks {
        std::function<std::vector<std::string>(Account&, const std::string& message)> Receive;
        std::function<std::vector<std::string>(Account&, bool& endsStream)> Poll;  // may be empty
        void (*Close)(Account&) = nullptr;
    };
    static const Callbacks* Find(std::string_view path);  // null if the backend doesn't support the stream

private:
    template <class Response>
    static std::vector<std::string> Serialized(const std::vector<Response>& messages) {
        std::vector<std::string> texts;
        for (const Response& message : messages) texts.push_back(message.SerializeAsString());
        return texts;
    }
    static void Register(std::string_view path, Callbacks callbacks);
};

}  // namespace Orvanta::Backend
