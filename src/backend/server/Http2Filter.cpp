#include "server/Http2Filter.h"

#include <nghttp2/nghttp2.h>

#include <algorithm>
#include <new>
#include <stdexcept>

namespace Orvanta::Backend {

namespace {

constexpr size_t frameHeaderSize = 9;
constexpr std::string_view preface = "PRI * HTTP/2.0\r\n\r\nSM\r\n\r\n";
enum Type { Preface = -1, Data, Headers, Reset = 3, Settings = 4, Push = 5, Ping = 6, Continuation = 9 };
enum Flag { EndOfStream = 1, EndOfHeaders = 4, Padded = 8, WithPriority = 32 };

// The CPU time that gRPC itself spends on each frame, response, call and byte, measured on a small machine.
constexpr ClientQuota::Seconds frameCost{0.00001}, responseCost{0.0001}, callCost{0.0005}, byteCost{5e-8};

[[noreturn]] void Reject(const char* why) {
    throw std::runtime_error(why);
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
      _isLocal(_quota->IsLocal()),
      _inflater(NewInflater(), &nghttp2_hd_inflate_del) {}

Http2Filter::FrameHeader Http2Filter::ReadFrameHeader(std::string_view frame) {
    const auto number = [frame](size_t offset, size_t size) {
        uint32_t value = 0;
        for (const char byte : frame.substr(offset, size)) value = value << 8 | uint8_t(byte);
        return value;
    };
    return {number(0, 3), int(number(3, 1)), int(number(4, 1)), number(5, 4) & 0x7fffffff};
}

// Passes on what has been received of the current frame's payload. Returns its size.
size_t Http2Filter::PassPayload(std::string_view received) {
    const std::string_view part = received.substr(0, _frame.Size);
    if (_frame.Type == Data) CheckMessages(part);
    if (_frame.Type == Preface && !preface.substr(preface.size() - _frame.Size).starts_with(part))
        Reject("the client doesn't use HTTP/2");
    _frame.Size -= part.size();
    return part.size();
}

// Returns false if the frame is still incomplete.
bool Http2Filter::CheckHeadersFrame(const FrameHeader& frame, std::string_view received) {
    constexpr size_t maxSize = 8 * 1024;
    if (frame.Size > maxSize || frame.Flags & (Padded | WithPriority) || !(frame.Flags & EndOfHeaders))
        Reject("the headers are too long or fragmented");
    if (received.size() < frameHeaderSize + frame.Size) return false;
    CheckHeaders(received.substr(frameHeaderSize, frame.Size));
    _quota->Charge(callCost + ClientQuota::ExpectedCost);
    _messages.try_emplace(frame.Stream);
    return true;
}

std::string Http2Filter::Filter(std::string& received) {
    size_t position = 0;
    while (true) {
        position += PassPayload(std::string_view(received).substr(position));
        if (_frame.Size > 0) break;
        if (_frame.Flags & EndOfStream) _messages.erase(_frame.Stream);

        const std::string_view rest = std::string_view(received).substr(position);
        if (rest.size() < frameHeaderSize) break;
        const FrameHeader next = ReadFrameHeader(rest);
        if (next.Type == Headers && !CheckHeadersFrame(next, rest)) break;
        if (next.Type == Continuation || next.Type == Push || (next.Type == Data && next.Flags & Padded))
            Reject("the game never sends such a frame");
        if (next.Type == Reset) _messages.erase(next.Stream);
        // gRPC responds to each of these frames, which takes more CPU time, even if the client never reads
        // the responses.
        const bool hasResponse = next.Type == Settings || next.Type == Ping;
        _quota->Charge(hasResponse ? responseCost : frameCost);
        _frame = next;
        position += frameHeaderSize;
    }
    _quota->Charge(byteCost * double(position));
    std::string passed = received.substr(0, position);
    received.erase(0, position);
    return passed;
}

// Limits the number of headers, because gRPC needs memory for each. The size of the frame doesn't limit their
// number enough: a compressed header can take a single byte.
void Http2Filter::CheckHeaders(std::string_view compressed) {
    constexpr int maxHeaders = 100;
    constexpr bool isComplete = true;
    for (int count = 0, flags = 0; !(flags & NGHTTP2_HD_INFLATE_FINAL);) {
        nghttp2_nv header;
        const auto* const begin = reinterpret_cast<const uint8_t*>(compressed.data());
        const ssize_t size =
            nghttp2_hd_inflate_hd2(_inflater.get(), &header, &flags, begin, compressed.size(), isComplete);
        if (size < 0) Reject("malformed headers");
        compressed.remove_prefix(size_t(size));
        if (!(flags & NGHTTP2_HD_INFLATE_EMIT)) continue;
        if (++count > maxHeaders) Reject("too many headers");
        const auto text = [](const uint8_t* bytes, size_t length) {
            return std::string(reinterpret_cast<const char*>(bytes), length);
        };
        if (_isLocal && text(header.name, header.namelen) == ForwardedAddressHeader)
            _quota = _quotas.For(text(header.value, header.valuelen));
    }
    nghttp2_hd_inflate_end_headers(_inflater.get());
}

// Each gRPC message has a prefix of 5 bytes: a compression flag and the length.
void Http2Filter::CheckMessages(std::string_view data) {
    constexpr int prefixSize = 5;
    const auto call = _messages.find(_frame.Stream);
    if (call == _messages.end()) return;  // gRPC has already ended the call
    Message& message = call->second;
    while (!data.empty()) {
        if (message.PrefixRead < prefixSize) {
            const uint8_t next = uint8_t(data.front());
            if (message.PrefixRead == 0 && next != 0)
                Reject("compressed messages aren't allowed: they could inflate a thousandfold");
            if (message.PrefixRead++ > 0) message.BytesLeft = message.BytesLeft << 8 | next;
            data.remove_prefix(1);
            if (message.PrefixRead < prefixSize) continue;
            _quota->Charge(ClientQuota::ExpectedCost);
            message.Memory = _quota->Reserve(ClientQuota::Bytes, message.BytesLeft);
            if (!message.Memory) Reject("too many incomplete messages");
        } else {
            const size_t part = std::min<size_t>(message.BytesLeft, data.size());
            message.BytesLeft -= uint32_t(part);
            data.remove_prefix(part);
        }
        if (message.PrefixRead == prefixSize && message.BytesLeft == 0) message = {};
    }
}

void Http2Filter::TrackResponses(std::string_view sent) {
    _sent.append(sent);
    size_t position = 0;
    while (true) {
        const size_t part = std::min(_sentLeft, _sent.size() - position);
        _sentLeft -= part;
        position += part;
        if (_sentLeft > 0 || _sent.size() - position < frameHeaderSize) break;
        const FrameHeader next = ReadFrameHeader(std::string_view(_sent).substr(position));
        const bool isLast =
            next.Type == Reset || ((next.Type == Data || next.Type == Headers) && next.Flags & EndOfStream);
        if (isLast) _messages.erase(next.Stream);
        _sentLeft = next.Size;
        position += frameHeaderSize;
    }
    _sent.erase(0, position);
}

}  // namespace Orvanta::Backend
