/*
 * Follows the HTTP/2 frames in both directions of a connection without changing a byte. Take walks
 * through what the client says, charges its speaker for the work, reserves room for each message
 * and returns what may be passed on; anything unusual is thrown as an error. NoteAnswer walks
 * through gRPC's side, only to learn which calls have ended. Both work on _messages, which has an
 * entry for each open call. Bytes have to come in order and once, because the place within a frame
 * and the header compression carry over from one call to the next.
 */
#include "server/Frames.h"

#include <nghttp2/nghttp2.h>

#include <algorithm>
#include <new>
#include <stdexcept>

namespace Orvanta::Backend {

namespace {

constexpr size_t headSize = 9;
// The numbers are those of HTTP/2, for the frames that are treated in some special way here.
enum Type { Data, Headers, Reset = 3, Settings = 4, Push = 5, Ping = 6, Continuation = 9 };
enum Flag { EndOfStream = 1, EndOfHeaders = 4, Padded = 8, WithPriority = 32 };

// What gRPC does for each, before any rule is asked. Measured on a small machine.
constexpr Visitor::Seconds frameWork{0.00001}, answerWork{0.0001}, callWork{0.0005}, byteWork{5e-8};

[[noreturn]] void Refuse(const char* why) {
    throw std::runtime_error(why);
}

nghttp2_hd_inflater* NewUnpacker() {
    nghttp2_hd_inflater* unpacker = nullptr;
    if (nghttp2_hd_inflate_new(&unpacker) != 0) throw std::bad_alloc();
    return unpacker;
}

}  // namespace

// _isAtHome asks _speaker, as machine has been moved from by then. It is kept because the speaker
// can change later, while the question is about who holds the line.
Frames::Frames(Visitors& all, std::shared_ptr<Visitor> machine)
    : _all(all),
      _speaker(std::move(machine)),
      _isAtHome(_speaker->IsAtHome()),
      _unpacker(NewUnpacker(), &nghttp2_hd_inflate_del) {}

// Three bytes of size, one of type, one of flags, four of stream, highest byte first. 00 00 05 00
// 01 00 00 00 03 is Data of 5 bytes that ends stream 3. The stream's top bit is reserved and
// masked out. Without uint8_t a byte above 127 could become negative and spoil the sum.
Frames::Head Frames::HeadOf(std::string_view frame) {
    const auto number = [frame](size_t at, size_t size) {
        uint32_t value = 0;
        for (const char byte : frame.substr(at, size)) value = value << 8 | uint8_t(byte);
        return value;
    };
    return {number(0, 3), int(number(3, 1)), int(number(4, 1)), number(5, 4) & 0x7fffffff};
}

// at counts what may go on. Bodies pass in pieces, heads only as a whole. If a Data head of size
// 100 and 40 bytes of its body have come, the first round takes 9 and the second 40; 49 are
// returned, and _frame.Size stays at 60 for the next call.
std::string Frames::Take(std::string& heard) {
    constexpr size_t longestHeaders = 8 * 1024;
    size_t at = 0;
    while (true) {
        std::string_view rest = std::string_view(heard).substr(at);
        if (_frame.Size > 0) {
            const std::string_view part = rest.substr(0, _frame.Size);
            if (_frame.Type == Data) HearMessages(part);
            _frame.Size -= part.size();
            at += part.size();
            if (_frame.Size > 0) break;
        }
        // The body has passed as a whole here. Settings and Ping use the same bit for an
        // acknowledgement, but they belong to stream 0, which no call has.
        if (_frame.Flags & EndOfStream) _messages.erase(_frame.Stream);
        rest = std::string_view(heard).substr(at);
        if (rest.size() < headSize) break;
        const Head next = HeadOf(rest);
        if (next.Type == Headers) {
            // Padding or a priority would stand before the packed headers, and HearHeaders expects
            // these right behind the head. The limit on size comes before the wait for the rest,
            // so no more than 8 KiB and a head are held back.
            if (next.Size > longestHeaders || next.Flags & (Padded | WithPriority) ||
                !(next.Flags & EndOfHeaders))
                Refuse("headers that are too long, or in parts");
            if (rest.size() < headSize + next.Size) break;
            HearHeaders(rest.substr(headSize, next.Size));
            // After HearHeaders, which may just have found out for whom the proxy speaks: that one
            // pays for the call.
            _speaker->Charge(callWork + Visitor::Expected);
            _messages.try_emplace(next.Stream);
        }
        // HearMessages would take padding for a part of a message.
        if (next.Type == Continuation || next.Type == Push || (next.Type == Data && next.Flags & Padded))
            Refuse("a frame that no game sends");
        if (next.Type == Reset) _messages.erase(next.Stream);
        const bool isAnswered = next.Type == Settings || next.Type == Ping;  // whether that is taken or not
        _speaker->Charge(isAnswered ? answerWork : frameWork);
        _frame = next;
        at += headSize;
    }
    _speaker->Charge(byteWork * double(at));
    std::string taken = heard.substr(0, at);
    heard.erase(0, at);
    return taken;
}

// They are packed, so that a byte can stand for thousands. But the texts themselves are only there once; what costs room is how
// many there are.
void Frames::HearHeaders(std::string_view packed) {
    constexpr int most = 100;
    for (int count = 0, what = 0; !(what & NGHTTP2_HD_INFLATE_FINAL);) {
        nghttp2_nv header;
        const auto* const begin = reinterpret_cast<const uint8_t*>(packed.data());
        // The block is complete, hence the true for its last part. The unpacker has to see each
        // block in order, since later ones refer to entries of earlier ones.
        const ssize_t size =
            nghttp2_hd_inflate_hd2(_unpacker.get(), &header, &what, begin, packed.size(), true);
        if (size < 0) Refuse("headers that can't be read");
        packed.remove_prefix(size_t(size));
        // A step can also end without a header, for instance at the end of the block.
        if (!(what & NGHTTP2_HD_INFLATE_EMIT)) continue;
        if (++count > most) Refuse("too many headers");
        const auto text = [](const uint8_t* bytes, size_t length) {
            return std::string(reinterpret_cast<const char*>(bytes), length);
        };
        // Only a proxy on a machine that is at home may name another; from others the header is
        // ignored.
        if (_isAtHome && text(header.name, header.namelen) == ProxiedMachine)
            _speaker = _all.From(text(header.value, header.valuelen));
    }
    // nghttp2 needs this before it can take the next block.
    nghttp2_hd_inflate_end_headers(_unpacker.get());
}

// Each begins with a byte, and four that say how long it is.
void Frames::HearMessages(std::string_view data) {
    constexpr int beginning = 5;
    const auto call = _messages.find(_frame.Stream);
    if (call == _messages.end()) return;  // gRPC has ended it already
    Message& message = call->second;
    while (!data.empty()) {
        if (message.Begun < beginning) {
            const uint8_t next = uint8_t(data.front());
            if (message.Begun == 0 && next != 0) Refuse("a packed message: it could become a thousand times larger");
            // The first byte only says whether the message is packed; the next four make up the
            // length. After 0 0 0 1 2, Begun is 5 and Left is 1 * 256 + 2 = 258.
            if (message.Begun++ > 0) message.Left = message.Left << 8 | next;
            data.remove_prefix(1);
            if (message.Begun < beginning) continue;
            _speaker->Charge(Visitor::Expected);
            // Room is taken for the announced length, before the bytes are there.
            message.Room = _speaker->Take(Visitor::Bytes, message.Left);
            if (!message.Room) Refuse("more messages at once than there is room for");
        } else {
            const size_t part = std::min<size_t>(message.Left, data.size());
            message.Left -= uint32_t(part);
            data.remove_prefix(part);
        }
        // Also reached right after the fifth byte, so that an empty message ends at once. The
        // reset lets the room go and makes way for the call's next message.
        if (message.Begun == beginning && message.Left == 0) message = {};
    }
}

// Bodies are skipped, and only an incomplete head stays in _said. Of 20 bytes that begin with a
// head of size 4, 13 are done with, and 7 wait for the rest of their head.
void Frames::NoteAnswer(std::string_view said) {
    _said.append(said);
    size_t at = 0;
    while (true) {
        const size_t part = std::min(_saidLeft, _said.size() - at);
        _saidLeft -= part;
        at += part;
        if (_saidLeft > 0 || _said.size() - at < headSize) break;
        const Head next = HeadOf(std::string_view(_said).substr(at));
        const bool isLast =
            next.Type == Reset || ((next.Type == Data || next.Type == Headers) && next.Flags & EndOfStream);
        if (isLast) _messages.erase(next.Stream);
        _saidLeft = next.Size;
        at += headSize;
    }
    _said.erase(0, at);
}

}  // namespace Orvanta::Backend
