#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "server/ClientQuota.h"

struct nghttp2_hd_inflater;

namespace Orvanta::Backend {

// Checks the HTTP/2 frames of one client connection before gRPC receives them. gRPC itself buffers every
// request that was begun, so a client could use up the memory with requests that it never completes.
class Http2Filter {
public:
    Http2Filter(ClientQuotas& quotas, std::shared_ptr<ClientQuota> quota);

    // Returns the quota of the connected client. If a reverse proxy is connected, returns the quota of the
    // client for which the proxy has made the latest call. On each connection, the proxy makes calls for only
    // one client at a time.
    ClientQuota& Quota() const { return *_quota; }

    // Checks the bytes that the client has sent. Removes the checked bytes from `received` and returns them,
    // so that the caller can send them to gRPC. An incomplete frame header or HEADERS frame stays in
    // `received` until the rest arrives. Throws if the client sends something that the game never sends, or
    // if its incomplete messages exceed its quota of memory.
    std::string CheckAndExtract(std::string& received);
    // Must be called with all data that gRPC sends to the client, to find out which calls have ended.
    // Further messages of these calls aren't checked, because gRPC ignores them.
    void TrackEndedCalls(std::string_view grpcOutput);

private:
    struct FrameHeader {
        size_t Size = 0;  // of the payload
        int Type = 0;
        int Flags = 0;
        uint32_t Stream = 0;

        bool EndsStream() const;
    };
    struct Message {
        int PrefixBytesRead = 0;  // of the gRPC length prefix
        uint32_t BytesLeft = 0;   // of the message after the prefix
        ClientQuota::Reservation Memory;
    };
    static FrameHeader ReadFrameHeader(std::string_view frame);
    static void CheckFrameHeader(const FrameHeader& frame);
    bool BeginNextFrame(std::string_view received);
    size_t CheckPayload(std::string_view received);
    void CheckCallHeaders(std::string_view compressed);
    void TrackMessages(std::string_view data);
    void ReadPrefixByte(Message& message, uint8_t byte);

    ClientQuotas& _quotas;
    std::shared_ptr<ClientQuota> _quota;
    const bool _mayBeProxy;  // the client is on this machine
    const std::unique_ptr<nghttp2_hd_inflater, void (*)(nghttp2_hd_inflater*)> _inflater;
    // The frame that is being received. The first one is the connection preface, which has 24 bytes.
    FrameHeader _frame{.Size = 24, .Type = -1};
    size_t _payloadLeft = _frame.Size;  // bytes of this frame that haven't been received yet
    // By HTTP/2 stream: the incomplete message of each call in which the client may still send data.
    std::map<uint32_t, Message> _messagesByCall;
    std::string _grpcOutput;        // an incomplete frame header at the end of gRPC's output
    size_t _outputPayloadLeft = 0;  // bytes left in the current frame of gRPC's output
};

}  // namespace Orvanta::Backend
