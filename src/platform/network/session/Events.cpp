/*
 * Turns events into bytes and back, and keeps the bytes of sent events until they are confirmed.
 * An event is one byte with its index in the variant, followed by the fields that the matching
 * Write overload puts down. The fields carry no tags, so each Read must take them in the same
 * order and widths as its Write. Values that fail a check throw MalformedPacket, which leaves the
 * reader in the middle of an event.
 */
#include "network/session/Events.h"

#include "network/Argument.h"

namespace Orvanta {

namespace {

NetworkId ReadId(ByteReader& from) {
    return {uint32_t(from.ReadInt())};
}

void Write(ByteWriter& to, const SpawnEvent& event) {
    to.WriteVarint(event.Id.Raw);
    to.Write(event.BelongsToScene);
    to.WriteVarint(event.StateWords);
    to.WriteSigned(event.InputAuthority.Raw);
    to.WriteText(event.Template);
    to.Write(event.Position);
    to.Write(event.Rotation);
}

// Also rejects finite positions whose squared length overflows a float: a coordinate of 1e20 gives
// 1e40, above the limit of about 3.4e38.
bool IsFinite(Vector3 position, Quaternion rotation) {
    // If one of the numbers is infinite or not a number, the sum isn't finite either.
    const float sum = position.LengthSquared() + rotation.x + rotation.y + rotation.z + rotation.w;
    return std::isfinite(sum);
}

void Read(ByteReader& from, SpawnEvent& event) {
    event.Id = ReadId(from);
    // Read as a number, because a bool made from a byte other than 0 or 1 would be undefined
    // behaviour. A nonzero byte becomes true.
    event.BelongsToScene = from.Read<uint8_t>();
    event.StateWords = size_t(from.ReadInt());  // ReceivedStates::Add rejects too many
    event.InputAuthority = ReadPlayer(from);
    event.Template = from.ReadText();
    constexpr size_t maxNameLength = 200;
    if (event.Template.size() > maxNameLength) throw MalformedPacket("the name of a template is too long");
    event.Position = from.Read<Vector3>();
    event.Rotation = from.Read<Quaternion>();
    if (!IsFinite(event.Position, event.Rotation))
        throw MalformedPacket("the pose of an object isn't finite");
}

void Write(ByteWriter& to, const PlacedObjectEvent& event) {
    to.WriteVarint(event.Index);
    to.WriteVarint(event.Id.Raw);
    to.WriteVarint(event.StateWords);
}

void Read(ByteReader& from, PlacedObjectEvent& event) {
    event.Index = size_t(from.ReadInt());
    event.Id = ReadId(from);
    event.StateWords = size_t(from.ReadInt());
}

void Write(ByteWriter& to, const DespawnEvent& event) {
    to.WriteVarint(event.Id.Raw);
    // The length goes first, so that a reader can find the end of the state, and with it the next
    // event, without decoding the delta.
    to.WriteVarint(event.FinalState.size());
    to.WriteBytes(event.FinalState);
}

void Read(ByteReader& from, DespawnEvent& event) {
    event.Id = ReadId(from);
    event.FinalState = from.ReadBytes(from.ReadCount());
}

void Write(ByteWriter& to, const CallEvent& event) {
    WriteAddress(to, event.Address);
    to.WriteVarint(uint64_t(event.Tick));
    to.WriteSigned(event.Sender.Raw);
    to.WriteVarint(event.Arguments.size());
    to.WriteBytes(event.Arguments);
}

void Read(ByteReader& from, CallEvent& event) {
    event.Address = ReadAddress(from);
    event.Tick = from.ReadInt();
    event.Sender = ReadPlayer(from);
    event.Arguments = from.ReadBytes(from.ReadCount());
}

void Write(ByteWriter& to, const PlayerEvent& event) {
    to.Write(event.Type);
    to.WriteSigned(event.Player.Raw);
    to.WriteVarint(event.Object.Raw);
}

void Read(ByteReader& from, PlayerEvent& event) {
    event.Type = detail::Argument<PlayerEventType>::Read(from);
    event.Player = ReadPlayer(from);
    event.Object = ReadId(from);
}

// Reads an event of the type that has this index in the variant.
template <size_t Index>
Event ReadAlternative(ByteReader& from) {
    std::variant_alternative_t<Index, Event> event;
    Read(from, event);
    return event;
}

}  // namespace

PlayerRef ReadPlayer(ByteReader& from) {
    constexpr int64_t maxPlayers = 10'000;  // with bots and NPCs
    const int64_t rawPlayer = from.ReadSigned();
    // Checks the 64-bit number before it is narrowed, as 4294967297 would otherwise turn into
    // player 1. Both 0 and 10000 pass.
    if (rawPlayer < 0 || rawPlayer > maxPlayers) throw MalformedPacket("invalid number of a player");
    return {int32_t(rawPlayer)};
}

void WriteAddress(ByteWriter& to, CallAddress call) {
    to.WriteVarint(call.Object.Raw);
    // ReadAddress takes one byte for each of these two numbers, so both members must stay one byte
    // wide.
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
    // Reordering the alternatives of Event changes this byte, and so the packet format.
    to.Write(uint8_t(event.index()));
    std::visit([&](const auto& alternative) { Write(to, alternative); }, event);
    return to.Take();
}

Event ReadEvent(ByteReader& from) {
    static_assert(std::variant_size_v<Event> == 5);  // each type of event has a case below
    const auto indexInVariant = from.Read<uint8_t>();
    // A template argument must be known at compile time, so the switch maps the byte to one.
    switch (indexInVariant) {
        case 0:
            return ReadAlternative<0>(from);
        case 1:
            return ReadAlternative<1>(from);
        case 2:
            return ReadAlternative<2>(from);
        case 3:
            return ReadAlternative<3>(from);
        case 4:
            return ReadAlternative<4>(from);
        default:
            throw MalformedPacket("unknown event");
    }
}

void UnconfirmedEvents::Confirm(int tick) {
    // Relies on entries ordered by tick, so Add must get ticks that don't decrease. With entries
    // of ticks 4, 6, 6 and 8, Confirm(6) counts three and leaves the last.
    size_t confirmedCount = 0;
    while (confirmedCount < _entries.size() && _entries[confirmedCount].tick <= tick) ++confirmedCount;
    _entries.erase(_entries.begin(), _entries.begin() + ptrdiff_t(confirmedCount));
}

void UnconfirmedEvents::RemoveSceneEvents() {
    // The remaining events keep their order, which Confirm needs.
    std::erase_if(_entries, [](const Entry& entry) { return entry.sceneLoadNumber != NoScene; });
}

void UnconfirmedEvents::Write(ByteWriter& to, int packetTick) const {
    to.WriteVarint(_entries.size());
    for (const Entry& entry : _entries) {
        // An event of tick 14 in the packet of tick 20 gets the offset 6. The packet's tick must
        // not be lower than an entry's, or the cast would give a huge number.
        to.WriteVarint(uint64_t(packetTick - entry.tick));
        to.WriteBytes(entry.bytes);
    }
}

}  // namespace Orvanta
