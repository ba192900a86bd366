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
    static inline PerGameInstance<OpenStreams> OfBackend;

    // `path` is the path of the gRPC method. An open stream with the same id is replaced.
    void Open(const std::string& streamId, std::string_view path, const std::string& playerId,
        const std::string& device = {}) {
        Close(streamId);
        const Stream newStream{
            .Path = std::string(path), .PlayerId = playerId, .Device = device, .Messages = {}};
        Stream& stream = _streams.emplace(streamId, newStream).first->second;
        _byPlayer.emplace(playerId, &stream);
    }
    void Close(const std::string& streamId) {
        const auto closed = _streams.find(streamId);
        if (closed == _streams.end()) return;
        const auto [first, end] = _byPlayer.equal_range(closed->second.PlayerId);
        const auto isClosed = [&](const auto& entry) { return entry.second == &closed->second; };
        _byPlayer.erase(std::find_if(first, end, isClosed));
        _streams.erase(closed);
    }

    template <class Request, class Response>
    bool Has(std::string_view playerId, StreamCall<Request, Response> call) const {
        return std::ranges::any_of(
            StreamsOf(playerId), [&](const auto& entry) { return entry.second->Path == call.Path; });
    }
    // Returns whether the player has a stream open on any device except this one.
    bool HasOtherDevice(std::string_view playerId, std::string_view device) const {
        return std::ranges::any_of(
            StreamsOf(playerId), [&](const auto& entry) { return entry.second->Device != device; });
    }
    template <class Request, class Response>
    void Send(std::string_view playerId, StreamCall<Request, Response> call, const Response& message) {
        const auto isAnyDevice = [](const std::string&) { return true; };
        SendToDevices(isAnyDevice, playerId, call, message);
    }
    // Sends only to those devices for which `isMeant` returns true.
    template <class Condition, class Request, class Response>
    void SendToDevices(Condition isMeant, std::string_view playerId, StreamCall<Request, Response> call,
        const Response& message) {
        const std::string text = message.SerializeAsString();
        for (const auto& [id, stream] : StreamsOf(playerId))
            if (stream->Path == call.Path && isMeant(stream->Device)) stream->Queue(text);
    }
    // Removes and returns the queued messages of a stream.
    std::vector<std::string> PopMessages(const std::string& streamId) {
        const auto stream = _streams.find(streamId);
        if (stream == _streams.end()) return {};
        return std::exchange(stream->second.Messages, {});
    }

private:
    struct Stream {
        std::string Path, PlayerId, Device;
        std::vector<std::string> Messages;

        void Queue(const std::string& text) {
            constexpr size_t maxMessages = 200;  // limits the memory for a client that doesn't read
            const bool isRepeated = !Messages.empty() && Messages.back() == text;
            if (!isRepeated && Messages.size() < maxMessages) Messages.push_back(text);
        }
    };
    using StreamsByPlayer = std::multimap<std::string, Stream*, std::less<>>;

    std::ranges::subrange<StreamsByPlayer::const_iterator> StreamsOf(std::string_view playerId) const {
        const auto [first, end] = _byPlayer.equal_range(playerId);
        return {first, end};
    }

    std::map<std::string, Stream> _streams;  // by their own id
    // All streams by player id. Without this index, each message would need a search through thousands of
    // streams.
    StreamsByPlayer _byPlayer;
};

}  // namespace Orvanta::Backend
