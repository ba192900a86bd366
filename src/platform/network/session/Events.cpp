#include "network/session/Events.h"

#include "network/state/Delta.h"

namespace Orvanta {

namespace {

// No state is nearly as long; a stranger's count must not make us reserve more.
constexpr size_t MostWords = 1 << 16;

size_t ReadWordCount(ByteReader& from) {
    const uint64_t count = from.ReadSmall();
    if (count > MostWords) throw MalformedPacket("state too long");
    return size_t(count);
}

void Write(ByteWriter& to, const SpawnEvent& event) {
    to.WriteSmall(event.Id.Raw);
    to.Write(event.InScene);
    to.WriteSmall(event.Words);
    to.WriteSigned(event.InputAuthority.Raw);
    to.WriteText(event.Template);
    to.Write(event.Position);
    to.Write(event.Rotation);
}

void Read(ByteReader& from, SpawnEvent& event) {
    event.Id = {uint32_t(from.ReadSmall())};
    event.InScene = from.Read<uint8_t>();
    event.Words = ReadWordCount(from);
    event.InputAuthority = {int32_t(from.ReadSigned())};
    event.Template = from.ReadText();
    event.Position = from.Read<Vector3>();
    event.Rotation = from.Read<Quaternion>();
}

void Write(ByteWriter& to, const AttachEvent& event) {
    to.WriteSmall(event.Index);
    to.WriteSmall(event.Id.Raw);
    to.WriteSmall(event.Words);
}

void Read(ByteReader& from, AttachEvent& event) {
    event.Index = size_t(from.ReadSmall());
    event.Id = {uint32_t(from.ReadSmall())};
    event.Words = ReadWordCount(from);
}

void Write(ByteWriter& to, const DespawnEvent& event) {
    to.WriteSmall(event.Id.Raw);
    to.WriteSmall(event.State.size());
    WriteDelta(to, std::vector<uint32_t>(event.State.size()), event.State);
}

void Read(ByteReader& from, DespawnEvent& event) {
    event.Id = {uint32_t(from.ReadSmall())};
    event.State.resize(ReadWordCount(from));
    ReadDelta(from, event.State);
}

void Write(ByteWriter& to, const CallEvent& event) {
    WriteAddress(to, event.To);
    to.WriteSmall(uint64_t(event.Tick));
    to.WriteSigned(event.Sender.Raw);
    to.WriteSmall(event.Arguments.size());
    to.WriteBytes(event.Arguments);
}

void Read(ByteReader& from, CallEvent& event) {
    event.To = ReadAddress(from);
    event.Tick = int(from.ReadSmall());
    event.Sender = {int32_t(from.ReadSigned())};
    event.Arguments = from.ReadBytes(from.ReadCount());
}

void Write(ByteWriter& to, const PlayerEvent& event) {
    to.Write(event.Type);
    to.WriteSigned(event.Player.Raw);
    to.WriteSmall(event.Object.Raw);
}

void Read(ByteReader& from, PlayerEvent& event) {
    event.Type = from.Read<PlayerEvent::E>();
    event.Player = {int32_t(from.ReadSigned())};
    event.Object = {uint32_t(from.ReadSmall())};
}

template <size_t Kind>
Event ReadKind(ByteReader& from) {
    std::variant_alternative_t<Kind, Event> event;
    Read(from, event);
    return event;
}

}  // namespace

void WriteAddress(ByteWriter& to, CallAddress call) {
    to.WriteSmall(call.Object.Raw);
    to.Write(call.Behaviour);
    to.Write(call.Call);
}

CallAddress ReadAddress(ByteReader& from) {
    CallAddress call;
    call.Object = {uint32_t(from.ReadSmall())};
    call.Behaviour = from.Read<uint8_t>();
    call.Call = from.Read<uint8_t>();
    return call;
}

std::vector<uint8_t> WriteEvent(const Event& event) {
    ByteWriter to;
    to.Write(uint8_t(event.index()));
    std::visit([&](const auto& one) { Write(to, one); }, event);
    return to.Take();
}

Event ReadEvent(ByteReader& from) {
    switch (from.Read<uint8_t>()) {
        case 0:
            return ReadKind<0>(from);
        case 1:
            return ReadKind<1>(from);
        case 2:
            return ReadKind<2>(from);
        case 3:
            return ReadKind<3>(from);
        case 4:
            return ReadKind<4>(from);
        default:
            throw MalformedPacket("unknown event");
    }
}

void EventLog::Confirm(int tick) {
    size_t known = 0;
    while (known < _entries.size() && _entries[known].tick <= tick) ++known;
    _entries.erase(_entries.begin(), _entries.begin() + ptrdiff_t(known));
}

void EventLog::LeaveScene() {
    std::erase_if(_entries, [](const Entry& entry) { return entry.inScene; });
}

void EventLog::Write(ByteWriter& to, int tick) const {
    to.WriteSmall(_entries.size());
    for (const Entry& entry : _entries) {
        to.WriteSmall(uint64_t(tick - entry.tick));
        to.WriteBytes(entry.bytes);
    }
}

}  // namespace Orvanta
