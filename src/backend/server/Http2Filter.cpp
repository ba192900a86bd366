#include "server/Http2Filter.h"

#include <nghttp2/nghttp2.h>

#include <algorithm>
#include <new>
#include <stdexcept>

namespace Orvanta::Backend {

namespace {

constexpr size_t frameHeaderSize = 9;
constexpr int messagePrefixSize = 5;  // of gRPC messages: a compression flag and the length in 4 bytes
constexpr std::string_view preface = "PRI * HTTP/2.0\r\n\r\nSM\r\n\r\n";
// The types and flags of frames in HTTP/2. `Preface` is a type of our own for the first 24 bytes of a
// connection.
enum Type { Preface = -1, Data, Headers, Reset = 3, Settings = 4, Push = 5, Ping = 6, Continuation = 9 };
enum Flag { EndOfStream = 1, EndOfHeaders = 4, Padded = 8, WithPriority = 32 };

// How much CPU time gRPC needs for each frame, response, call and byte, measured on a small machine. The
// client is charged for it.
constexpr ClientQuota::Seconds frameCost{0.00001}, responseCost{0.0001}, callCost{0.0005}, byteCost{5e-8};

[[noreturn]] void Reject(const char* reason) {
    throw std::runtime_error(reason);
}

std::string TextOf(const uint8_t* bytes, size_t length) {
    return {reinterpret_cast<const char*>(bytes), length};
}

nghttp2_hd_inflater* NewInflater() {
    nghttp2_hd_inflater* inflater = nullptr;
    if (nghttp2_hd_inflate_new(&inflater) != 0) throw std::bad_alloc();
    return inflater;
}

}  // namespace

Http2Filter::Http2Filter(ClientQuotas& quotas, std::shared_ptr<ClientQuota> quota)
    : _quotas(quotas),
      _quota(std::move(quota)),
      _mayBeProxy(_quota->IsLocal()),  // only clients on this machine can be a reverse proxy
      _inflater(NewInflater(), &nghttp2_hd_inflate_del) {}

Http2Filter::FrameHeader Http2Filter::ReadFrameHeader(std::string_view frame) {
    const auto readNumber = [frame](size_t offset, size_t size) {
        uint32_t value = 0;
        for (const char byte : frame.substr(offset, size)) value = value << 8 | uint8_t(byte);
        return value;
    };
    constexpr uint32_t withoutReservedBit = 0x7fffffff;
    return {.Size = readNumber(0, 3),
        .Type = int(readNumber(3, 1)),
        .Flags = int(readNumber(4, 1)),
        .Stream = readNumber(5, 4) & withoutReservedBit};
}

bool Http2Filter::FrameHeader::EndsStream() const {
    const bool canEndStream = Type == Data || Type == Headers;  // other types use this bit differently
    return canEndStream && Flags & EndOfStream;
}

// Throws if the game never sends frames with such a header.
void Http2Filter::CheckFrameHeader(const FrameHeader& frame) {
    if (frame.Type == Continuation || frame.Type == Push || (frame.Type == Data && frame.Flags & Padded))
        Reject("the game never sends such a frame");
    constexpr size_t maxHeadersSize = 8 * 1024;
    if (frame.Type == Headers && (frame.Size > maxHeadersSize || frame.Flags & (Padded | WithPriority) ||
                                     !(frame.Flags & EndOfHeaders)))
        Reject("the headers are too long or fragmented");
}

// Checks the frame header of the next frame, and charges the client for the frame. A HEADERS frame begins a
// call and contains the call's headers, which are checked too. Returns false if the frame header or the
// HEADERS frame is still incomplete.
bool Http2Filter::BeginNextFrame(std::string_view received) {
    if (received.size() < frameHeaderSize) return false;
    const FrameHeader next = ReadFrameHeader(received);
    CheckFrameHeader(next);
    if (next.Type == Headers) {
        const std::string_view callHeaders = received.substr(frameHeaderSize, next.Size);
        const bool isComplete = callHeaders.size() == next.Size;
        if (!isComplete) return false;
        CheckCallHeaders(callHeaders);
        _quota->Charge(callCost + ClientQuota::ExpectedCpuTime);
        _messagesByCall.try_emplace(next.Stream);
    }
    if (next.Type == Reset) _messagesByCall.erase(next.Stream);
    // gRPC responds to SETTINGS and PING frames. That takes more CPU time, even if the client never reads the
    // responses.
    const bool hasResponse = next.Type == Settings || next.Type == Ping;
    _quota->Charge(hasResponse ? responseCost : frameCost);
    _frame = next;
    _payloadLeft = next.Size;
    return true;
}

// Checks the part of the current frame's payload that has been received. Returns the size of this part.
size_t Http2Filter::CheckPayload(std::string_view received) {
    const std::string_view part = received.substr(0, _payloadLeft);
    if (_frame.Type == Data) TrackMessages(part);
    if (_frame.Type == Preface) {  // the connection's first bytes, which count as a frame here
        const size_t sizeReceivedEarlier = preface.size() - _payloadLeft;
        const std::string_view missingPart = preface.substr(sizeReceivedEarlier);
        if (!missingPart.starts_with(part)) Reject("the client doesn't use HTTP/2");
    }
    _payloadLeft -= part.size();
    const bool isFrameComplete = _payloadLeft == 0;
    if (isFrameComplete && _frame.EndsStream()) _messagesByCall.erase(_frame.Stream);
    return part.size();
}

std::string Http2Filter::CheckAndExtract(std::string& received) {
    const std::string_view bytes = received;
    size_t checkedSize = CheckPayload(bytes);  // the rest of the frame that began in an earlier call
    while (_payloadLeft == 0 && BeginNextFrame(bytes.substr(checkedSize))) {
        checkedSize += frameHeaderSize;
        checkedSize += CheckPayload(bytes.substr(checkedSize));
    }
    _quota->Charge(byteCost * double(checkedSize));
    std::string checked = received.substr(0, checkedSize);
    received.erase(0, checkedSize);
    return checked;
}

// Checks the compressed headers of a call. Limits the number of headers, because gRPC needs memory for each.
// Limiting the size of the frame isn't enough, since a compressed header can take a single byte.
//
// If a reverse proxy makes the call, one of the headers has the IP address of the proxy's client. The whole
// connection then uses that client's quota, because the proxy doesn't use a connection for several clients at
// the same time.
void Http2Filter::CheckCallHeaders(std::string_view compressed) {
    constexpr int maxHeaders = 100;
    int count = 0;
    int flags = 0;  // set by nghttp2_hd_inflate_hd2, which decompresses one header at a time
    while (!(flags & NGHTTP2_HD_INFLATE_FINAL)) {
        nghttp2_nv header;
        const auto* const begin = reinterpret_cast<const uint8_t*>(compressed.data());
        constexpr bool isLastPart = true;  // `compressed` has all headers that are left
        const ssize_t size =
            nghttp2_hd_inflate_hd2(_inflater.get(), &header, &flags, begin, compressed.size(), isLastPart);
        if (size < 0) Reject("malformed headers");
        compressed.remove_prefix(size_t(size));
        const bool hasHeader = flags & NGHTTP2_HD_INFLATE_EMIT;
        if (!hasHeader) continue;
        ++count;
        if (count > maxHeaders) Reject("too many headers");
        const bool hasClientAddress =
            _mayBeProxy && TextOf(header.name, header.namelen) == ForwardedAddressHeader;
        if (hasClientAddress) _quota = _quotas.For(TextOf(header.value, header.valuelen));
    }
    nghttp2_hd_inflate_end_headers(_inflater.get());
}

// Reads one byte of a message's prefix: the compression flag, or a byte of the message's length. After the
// last byte, reserves memory for the message.
void Http2Filter::ReadPrefixByte(Message& message, uint8_t byte) {
    const bool isCompressionFlag = message.PrefixBytesRead == 0;
    if (isCompressionFlag && byte != 0)
        Reject("compressed messages aren't allowed: they could inflate a thousandfold");
    if (!isCompressionFlag) message.BytesLeft = message.BytesLeft << 8 | byte;
    ++message.PrefixBytesRead;
    const bool isPrefixComplete = message.PrefixBytesRead == messagePrefixSize;
    if (!isPrefixComplete) return;
    _quota->Charge(ClientQuota::ExpectedCpuTime);
    message.Memory = _quota->Reserve(ClientQuota::Bytes, message.BytesLeft);
    if (!message.Memory) Reject("too many incomplete messages");
}

// Tracks the gRPC messages of a call. `data` is the next part of the call's data. It may contain several
// messages, or only a part of one. While a message is incomplete, memory is reserved for it.
void Http2Filter::TrackMessages(std::string_view data) {
    const auto call = _messagesByCall.find(_frame.Stream);
    if (call == _messagesByCall.end()) return;  // gRPC has already ended the call
    Message& message = call->second;
    while (!data.empty()) {
        if (message.PrefixBytesRead < messagePrefixSize) {
            ReadPrefixByte(message, uint8_t(data.front()));
            data.remove_prefix(1);
        } else {
            const size_t partSize = std::min<size_t>(message.BytesLeft, data.size());
            message.BytesLeft -= uint32_t(partSize);
            data.remove_prefix(partSize);
        }
        const bool isComplete = message.PrefixBytesRead == messagePrefixSize && message.BytesLeft == 0;
        if (isComplete) message = {};  // releases the memory, and starts again for the call's next message
    }
}

void Http2Filter::TrackEndedCalls(std::string_view grpcOutput) {
    _grpcOutput.append(grpcOutput);
    size_t position = 0;
    while (true) {
        // Skips the payload of the current frame. Only the headers of frames matter here.
        const size_t skippedSize = std::min(_outputPayloadLeft, _grpcOutput.size() - position);
        _outputPayloadLeft -= skippedSize;
        position += skippedSize;
        const bool hasNextHeader =
            _outputPayloadLeft == 0 && _grpcOutput.size() - position >= frameHeaderSize;
        if (!hasNextHeader) break;
        const FrameHeader next = ReadFrameHeader(std::string_view(_grpcOutput).substr(position));
        const bool endsCall = next.Type == Reset || next.EndsStream();
        if (endsCall) _messagesByCall.erase(next.Stream);  // releases the memory reserved for it
        _outputPayloadLeft = next.Size;
        position += frameHeaderSize;
    }
    _grpcOutput.erase(0, position);  // an incomplete frame header may be left for the next call
}

}  // namespace Orvanta::Backend
