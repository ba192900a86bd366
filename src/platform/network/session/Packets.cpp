#include "network/session/Packets.h"

#include "network/state/Delta.h"

namespace Orvanta {

void Hello::Write(ByteWriter& to) const {
    to.Write(PacketKind::Hello);
    to.Write(Version);
    to.Write(InputWords);
    to.WriteText(SessionName);
}

Hello Hello::Read(ByteReader& from) {
    Hello hello;
    hello.Version = from.Read<uint32_t>();
    hello.InputWords = from.Read<uint32_t>();
    hello.SessionName = from.ReadText();
    return hello;
}

void StateHeader::Write(ByteWriter& to) const {
    to.Write(PacketKind::State);
    to.WriteSmall(uint64_t(Tick));
    to.WriteSmall(uint64_t(Tick - Base));
    to.WriteSmall(uint64_t(Input));
    to.WriteSigned(InputLead);
    to.WriteSmall(uint64_t(Call));
    to.WriteSmall(uint64_t(HandOvers));
    to.WriteSmall(uint64_t(HandOver));
}

StateHeader StateHeader::Read(ByteReader& from) {
    StateHeader header;
    header.Tick = from.ReadNumber();
    header.Base = header.Tick - from.ReadNumber();
    header.Input = from.ReadNumber();
    // Limits how far a hostile host can move this client's clock, in ticks.
    constexpr int64_t farthest = 100'000;
    header.InputLead = int(std::clamp(from.ReadSigned(), -farthest, farthest));
    header.Call = from.ReadNumber();
    header.HandOvers = from.ReadNumber();
    header.HandOver = from.ReadNumber();
    if (header.HandOver > header.HandOvers) throw MalformedPacket("tells of a scene that isn't there");
    return header;
}

void ClientUpdate::Write(ByteWriter& to, size_t inputWords) const {
    to.Write(PacketKind::Update);
    to.WriteSmall(uint64_t(State));
    to.WriteSmall(uint64_t(Tick));
    to.WriteSmall(Inputs.size());
    NetworkInput::Words last{};
    for (const NetworkInput& input : Inputs) {
        to.Write(input.Given);
        WriteDelta(to, {last.data(), inputWords}, {input.Data.data(), inputWords});
        last = input.Data;
    }
    to.WriteSmall(uint64_t(KnownHandOvers));
    to.WriteSmall(HandOvers.size());
    for (const std::string& scene : HandOvers) to.WriteText(scene);
    to.Write(InScene);
}

ClientUpdate ClientUpdate::Read(ByteReader& from, size_t inputWords) {
    ClientUpdate update;
    update.State = from.ReadNumber();
    update.Tick = from.ReadNumber();
    const size_t inputs = from.ReadCount();
    if (inputs > MostInputs || int(inputs) > update.Tick) throw MalformedPacket("too many inputs");
    NetworkInput::Words last{};
    for (size_t i = 0; i < inputs; ++i) {
        NetworkInput input;
        input.Given = from.Read<uint8_t>();
        ReadDelta(from, {last.data(), inputWords});
        input.Data = last;
        update.Inputs.push_back(input);
    }
    update.KnownHandOvers = from.ReadNumber();
    const size_t handOvers = from.ReadCount();
    for (size_t i = 0; i < handOvers; ++i) update.HandOvers.push_back(from.ReadText());
    update.InScene = from.Read<uint8_t>();
    return update;
}

}  // namespace Orvanta
