#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <ranges>
#include <string>
#include <vector>

#include "calls/Call.h"
#include "core/GameInstance.h"

namespace Orvanta::Backend {

// The open streams of all players. Queues messages for them, which are sent with the next poll:
//
//     OpenStreams::OfBackend->Send(playerId, Calls::Session::SessionStream, notice);
//
// Kept in memory only. Players without an open stream get nothing, and fetch the current state when they
// connect.
class OpenStreams {
public:
    static inline const PerGame<OpenStreams> OfBackend;

    void Open(const std::string& id, std::string_view path, const std::string& owner,
        const std::string& device = {}) {
        Close(id);
        const auto stream = _streams.emplace(id, Stream{std::string(path), owner, device, {}}).first;
        _byPlayer.emplace(owner, &stream->second);
    }
    void Close(const std::string& id) {
        const auto stream = _streams.find(id);
        if (stream == _streams.end()) return;
        auto [each, end] = _byPlayer.equal_range(stream->second.Owner);
        while (each != end) each = each->second == &stream->second ? _byPlayer.erase(each) : std::next(each);
        _streams.erase(stream);
    }

    template <class Request, class Response>
    bool Has(std::string_view player, StreamCall<Request, Response> call) const {
        return std::ranges::any_of(
            StreamsOf(player), [&](const auto& stream) { return stream.second->Path == call.Path; });
    }
    bool HasOtherDevice(std::string_view player, std::string_view device) const {
        return std::ranges::any_of(
            StreamsOf(player), [&](const auto& stream) { return stream.second->Device != device; });
    }
    template <class Request, class Response>
    void Send(std::string_view player, StreamCall<Request, Response> call, const Response& message) {
        SendToDevices([](const std::string&) { return true; }, player, call, message);
    }
    // Sends only to those devices for which `isMeant` returns true.
    template <class Condition, class Request, class Response>
    void SendToDevices(Condition isMeant, std::string_view player, StreamCall<Request, Response> call,
        const Response& message) {
        const std::string text = message.SerializeAsString();
        for (const auto& [owner, stream] : StreamsOf(player))
            if (stream->Path == call.Path && isMeant(stream->Device)) stream->Queue(text);
    }
    // Removes and returns the queued messages of a stream.
    std::vector<std::string> PopMessages(const std::string& id) {
        const auto stream = _streams.find(id);
        return stream == _streams.end() ? std::vector<std::string>()
                                        : std::exchange(stream->second.Messages, {});
    }

private:
    struct Stream {
        std::string Path, Owner, Device;
        std::vector<std::string> Messages;

        void Queue(const std::string& text) {
            constexpr size_t maxMessages = 200;  // limits the memory for a client that doesn't read
            if ((Messages.empty() || Messages.back() != text) && Messages.size() < maxMessages)
                Messages.push_back(text);
        }
    };
    using StreamsByPlayer = std::multimap<std::string, Stream*, std::less<>>;

    std::ranges::subrange<StreamsByPlayer::const_iterator> StreamsOf(std::string_view player) const {
        const auto [first, end] = _byPlayer.equal_range(player);
        return {first, end};
    }

    std::map<std::string, Stream> _streams;
    // By player id, since there may be thousands of streams to search for each message.
    StreamsByPlayer _byPlayer;
};

}  // namespace Orvanta::Backend
