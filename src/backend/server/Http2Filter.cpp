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
    const auto number = [frame](size_t at, size_t size) {
        uint32_t value = 0;
        for (const char byte : frame.substr(at, size)) value = value << 8 | uint8_t(byte);
        return value;
    };
    return {number(0, 3), int(number(3, 1)), int(number(4, 1)), number(5, 4) & 0x7fffffff};
}

std::string Http2Filter::Filter(std::string& received) {
    constexpr size_t longestHeaders = 8 * 1024;
    size_t at = 0;
    while (true) {
        std::string_view rest = std::string_view(received).substr(at);
        if (_frame.Size > 0) {
            const std::string_view part = rest.substr(0, _frame.Size);
            if (_frame.Type == Data) CheckMessages(part);
            if (_frame.Type == Preface && !preface.substr(preface.size() - _frame.Size).starts_with(part))
                Reject("the client doesn't use HTTP/2");
            _frame.Size -= part.size();
            at += part.size();
            if (_frame.Size > 0) break;
        }
        if (_frame.Flags & EndOfStream) _messages.erase(_frame.Stream);
        rest = std::string_view(received).substr(at);
        if (rest.size() < frameHeaderSize) break;
        const FrameHeader next = ReadFrameHeader(rest);
        if (next.Type == Headers) {
            if (next.Size > longestHeaders || next.Flags & (Padded | WithPriority) ||
                !(next.Flags & EndOfHeaders))
                Reject("the headers are too long or fragmented");
            if (rest.size() < frameHeaderSize + next.Size) break;
            CheckHeaders(rest.substr(frameHeaderSize, next.Size));
            _quota->Charge(callCost + ClientQuota::ExpectedCost);
            _messages.try_emplace(next.Stream);
        }
        if (next.Type == Continuation || next.Type == Push || (next.Type == Data && next.Flags & Padded))
            Reject("the game never sends such a frame");
        if (next.Type == Reset) _messages.erase(next.Stream);
        // gRPC responds to these frames, whether or not the client reads the responses.
        const bool hasResponse = next.Type == Settings || next.Type == Ping;
        _quota->Charge(hasResponse ? responseCost : frameCost);
        _frame = next;
        at += frameHeaderSize;
    }
    _quota->Charge(byteCost * double(at));
    std::string taken = received.substr(0, at);
    received.erase(0, at);
    return taken;
}

// Limits the number of headers. Compressed, each can take a single byte, and their texts are stored only
// once, so the number decides how much memory gRPC needs.
void Http2Filter::CheckHeaders(std::string_view compressed) {
    constexpr int most = 100;
    for (int count = 0, what = 0; !(what & NGHTTP2_HD_INFLATE_FINAL);) {
        nghttp2_nv header;
        const auto* const begin = reinterpret_cast<const uint8_t*>(compressed.data());
        const ssize_t size =
            nghttp2_hd_inflate_hd2(_inflater.get(), &header, &what, begin, compressed.size(), true);
        if (size < 0) Reject("malformed headers");
        compressed.remove_prefix(size_t(size));
        if (!(what & NGHTTP2_HD_INFLATE_EMIT)) continue;
        if (++count > most) Reject("too many headers");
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
            if (message.PrefixRead++ > 0) message.Left = message.Left << 8 | next;
            data.remove_prefix(1);
            if (message.PrefixRead < prefixSize) continue;
            _quota->Charge(ClientQuota::ExpectedCost);
            message.Memory = _quota->Reserve(ClientQuota::Bytes, message.Left);
            if (!message.Memory) Reject("too many incomplete messages");
        } else {
            const size_t part = std::min<size_t>(message.Left, data.size());
            message.Left -= uint32_t(part);
            data.remove_prefix(part);
        }
        if (message.PrefixRead == prefixSize && message.Left == 0) message = {};
    }
}

void Http2Filter::TrackResponses(std::string_view sent) {
    _sent.append(sent);
    size_t at = 0;
    while (true) {
        const size_t part = std::min(_sentLeft, _sent.size() - at);
        _sentLeft -= part;
        at += part;
        if (_sentLeft > 0 || _sent.size() - at < frameHeaderSize) break;
        const FrameHeader next = ReadFrameHeader(std::string_view(_sent).substr(at));
        const bool isLast =
            next.Type == Reset || ((next.Type == Data || next.Type == Headers) && next.Flags & EndOfStream);
        if (isLast) _messages.erase(next.Stream);
        _sentLeft = next.Size;
        at += frameHeaderSize;
    }
    _sent.erase(0, at);
}

}  // namespace Orvanta::Backend
