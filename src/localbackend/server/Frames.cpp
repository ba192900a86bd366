#include "server/Frames.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanta::Backend {

namespace {

constexpr size_t headSize = 9;
enum Type { Data, Headers, Reset = 3, Settings = 4, Push = 5, Ping = 6, Continuation = 9 };
enum Flag { EndOfStream = 1, EndOfHeaders = 4, Padded = 8, WithPriority = 32 };

// What gRPC does for each, before any rule is asked. Measured on a small machine.
constexpr Visitor::Seconds frameWork{0.00001}, answerWork{0.0001}, callWork{0.0005}, byteWork{5e-8};

[[noreturn]] void Refuse(const char* why) {
    throw std::runtime_error(why);
}

// Headers are packed, so that a byte can stand for thousands. But the texts themselves are only there once; what costs room
// is how many there are.
class PackedHeaders {
public:
    explicit PackedHeaders(std::string_view packed) : _packed(packed) {}

    int Count() {
        int count = 0;
        while (_at < _packed.size()) {
            const int first = uint8_t(_packed[_at]);
            const bool isKnown = first & 0x80, isNewSize = (first & 0xe0) == 0x20;
            if (isKnown || isNewSize) {
                Number(isKnown ? 7 : 5);
            } else {
                if (Number(first & 0x40 ? 6 : 4) == 0) SkipText();
                SkipText();
            }
            ++count;
        }
        return count;
    }

private:
    int Next() {
        if (_at >= _packed.size()) Refuse("a header that ends too early");
        return uint8_t(_packed[_at++]);
    }
    size_t Number(int bits) {
        const int full = (1 << bits) - 1;
        size_t number = size_t(Next() & full);
        if (int(number) < full) return number;
        for (int shift = 0; shift < 28; shift += 7) {
            const int next = Next();
            number += size_t(next & 0x7f) << shift;
            if (next < 0x80) return number;
        }
        Refuse("a header with a number that is too long");
    }
    void SkipText() {
        const size_t size = Number(7);
        if (size > _packed.size() - _at) Refuse("a header that ends too early");
        _at += size;
    }

    std::string_view _packed;
    size_t _at = 0;
};

}  // namespace

Frames::Head Frames::HeadOf(std::string_view frame) {
    const auto number = [frame](size_t at, size_t size) {
        uint32_t value = 0;
        for (const char byte : frame.substr(at, size)) value = value << 8 | uint8_t(byte);
        return value;
    };
    return {number(0, 3), int(number(3, 1)), int(number(4, 1)), number(5, 4) & 0x7fffffff};
}

std::string Frames::Take(std::string& heard) {
    constexpr size_t longestHeaders = 8 * 1024;
    constexpr int mostHeaders = 100;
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
        if (_frame.Flags & EndOfStream) _messages.erase(_frame.Stream);
        rest = std::string_view(heard).substr(at);
        if (rest.size() < headSize) break;
        const Head next = HeadOf(rest);
        if (next.Type == Headers) {
            if (next.Size > longestHeaders || next.Flags & (Padded | WithPriority) ||
                !(next.Flags & EndOfHeaders))
                Refuse("headers that are too long, or in parts");
            if (rest.size() < headSize + next.Size) break;
            if (PackedHeaders(rest.substr(headSize, next.Size)).Count() > mostHeaders)
                Refuse("too many headers");
            _visitor.Charge(callWork + Visitor::Expected);
            _messages.try_emplace(next.Stream);
        }
        if (next.Type == Continuation || next.Type == Push || (next.Type == Data && next.Flags & Padded))
            Refuse("a frame that no game sends");
        if (next.Type == Reset) _messages.erase(next.Stream);
        const bool isAnswered = next.Type == Settings || next.Type == Ping;  // whether that is taken or not
        _visitor.Charge(isAnswered ? answerWork : frameWork);
        _frame = next;
        at += headSize;
    }
    _visitor.Charge(byteWork * double(at));
    std::string taken = heard.substr(0, at);
    heard.erase(0, at);
    return taken;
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
            if (message.Begun++ > 0) message.Left = message.Left << 8 | next;
            data.remove_prefix(1);
            if (message.Begun < beginning) continue;
            _visitor.Charge(Visitor::Expected);
            message.Room = _visitor.Take(Visitor::Bytes, message.Left);
            if (!message.Room) Refuse("more messages at once than there is room for");
        } else {
            const size_t part = std::min<size_t>(message.Left, data.size());
            message.Left -= uint32_t(part);
            data.remove_prefix(part);
        }
        if (message.Begun == beginning && message.Left == 0) message = {};
    }
}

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
