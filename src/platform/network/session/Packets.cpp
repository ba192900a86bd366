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
    to.WriteVarint(uint64_t(Tick));
    to.WriteVarint(uint64_t(Tick - Base));
    to.WriteVarint(uint64_t(Input));
    to.WriteSigned(InputLead);
    to.WriteVarint(uint64_t(Call));
    to.WriteVarint(uint64_t(ClientLoads));
    to.WriteVarint(uint64_t(ClientLoad));
}

StateHeader StateHeader::Read(ByteReader& from) {
    StateHeader header;
    header.Tick = from.ReadInt();
    header.Base = header.Tick - from.ReadInt();
    header.Input = from.ReadInt();
    // Limits how far a hostile host can move this client's clock, in ticks.
    constexpr int64_t maxLead = 100'000;
    header.InputLead = int(std::clamp(from.ReadSigned(), -maxLead, maxLead));
    header.Call = from.ReadInt();
    header.ClientLoads = from.ReadInt();
    header.ClientLoad = from.ReadInt();
    if (header.ClientLoad > header.ClientLoads)
        throw MalformedPacket("number of a scene load that the client hasn't reported");
    return header;
}

void ClientUpdate::Write(ByteWriter& to, size_t inputWords) const {
    to.Write(PacketKind::Update);
    to.WriteVarint(uint64_t(State));
    to.WriteVarint(uint64_t(Tick));
    to.WriteVarint(Inputs.size());
    NetworkInput::Words previous{};
    for (const NetworkInput& input : Inputs) {
        to.Write(input.IsSet);
        WriteDelta(to, {previous.data(), inputWords}, {input.Data.data(), inputWords});
        previous = input.Data;
    }
    to.WriteVarint(uint64_t(ConfirmedLoads));
    to.WriteVarint(NewLoads.size());
    for (const std::string& scene : NewLoads) to.WriteText(scene);
    to.Write(InScene);
}

ClientUpdate ClientUpdate::Read(ByteReader& from, size_t inputWords) {
    ClientUpdate update;
    update.State = from.ReadInt();
    update.Tick = from.ReadInt();
    const size_t inputs = from.ReadCount();
    if (inputs > MaxInputs || int(inputs) > update.Tick) throw MalformedPacket("too many inputs");
    NetworkInput::Words previous{};
    for (size_t i = 0; i < inputs; ++i) {
        NetworkInput input;
        input.IsSet = from.Read<uint8_t>();
        ReadDelta(from, {previous.data(), inputWords});
        input.Data = previous;
        update.Inputs.push_back(input);
    }
    update.ConfirmedLoads = from.ReadInt();
    const size_t newLoads = from.ReadCount();
    for (size_t i = 0; i < newLoads; ++i) update.NewLoads.push_back(from.ReadText());
    update.InScene = from.Read<uint8_t>();
    return update;
}

}  // namespace Orvanta
