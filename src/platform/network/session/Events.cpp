#include "network/session/Events.h"

#include "network/Argument.h"

namespace Orvanta {

namespace {

NetworkId ReadId(ByteReader& from) {
    return {uint32_t(from.ReadNumber())};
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
    event.Id = ReadId(from);
    event.InScene = from.Read<uint8_t>();
    event.Words = size_t(from.ReadNumber());
    event.InputAuthority = ReadPlayer(from);
    event.Template = from.ReadText();
    if (event.Template.size() > 200) throw MalformedPacket("template with a name too long");
    event.Position = from.Read<Vector3>();
    event.Rotation = from.Read<Quaternion>();
    const Quaternion turn = event.Rotation;
    if (!std::isfinite(event.Position.LengthSquared() + turn.x + turn.y + turn.z + turn.w))
        throw MalformedPacket("object without a place");
}

void Write(ByteWriter& to, const AttachEvent& event) {
    to.WriteSmall(event.Index);
    to.WriteSmall(event.Id.Raw);
    to.WriteSmall(event.Words);
}

void Read(ByteReader& from, AttachEvent& event) {
    event.Index = size_t(from.ReadNumber());
    event.Id = ReadId(from);
    event.Words = size_t(from.ReadNumber());
}

void Write(ByteWriter& to, const DespawnEvent& event) {
    to.WriteSmall(event.Id.Raw);
    to.WriteSmall(event.State.size());
    to.WriteBytes(event.State);
}

void Read(ByteReader& from, DespawnEvent& event) {
    event.Id = ReadId(from);
    event.State = from.ReadBytes(from.ReadCount());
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
    event.Tick = from.ReadNumber();
    event.Sender = ReadPlayer(from);
    event.Arguments = from.ReadBytes(from.ReadCount());
}

void Write(ByteWriter& to, const PlayerEvent& event) {
    to.Write(event.Type);
    to.WriteSigned(event.Player.Raw);
    to.WriteSmall(event.Object.Raw);
}

void Read(ByteReader& from, PlayerEvent& event) {
    event.Type = detail::Argument<PlayerEvent::E>::Read(from);
    event.Player = ReadPlayer(from);
    event.Object = ReadId(from);
}

template <size_t Kind>
Event ReadKind(ByteReader& from) {
    std::variant_alternative_t<Kind, Event> event;
    Read(from, event);
    return event;
}

}  // namespace

PlayerRef ReadPlayer(ByteReader& from) {
    constexpr int64_t most = 10'000;  // players, bots and NPCs
    const int64_t player = from.ReadSigned();
    if (player < 0 || player > most) throw MalformedPacket("no such player");
    return {int32_t(player)};
}

void WriteAddress(ByteWriter& to, CallAddress call) {
    to.WriteSmall(call.Object.Raw);
    to.Write(call.Behaviour);
    to.Write(call.Call);
}

CallAddress ReadAddress(ByteReader& from) {
    CallAddress call;
    call.Object = ReadId(from);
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

void UnconfirmedEvents::Confirm(int tick) {
    size_t known = 0;
    while (known < _entries.size() && _entries[known].tick <= tick) ++known;
    _entries.erase(_entries.begin(), _entries.begin() + ptrdiff_t(known));
}

void UnconfirmedEvents::LeaveScene() {
    std::erase_if(_entries, [](const Entry& entry) { return entry.inScene; });
}

void UnconfirmedEvents::Write(ByteWriter& to, int tick) const {
    to.WriteSmall(_entries.size());
    for (const Entry& entry : _entries) {
        to.WriteSmall(uint64_t(tick - entry.tick));
        to.WriteBytes(entry.bytes);
    }
}

}  // namespace Orvanta
