/*
 * Passes events between the ends of simulated connections. Deliver works out when an event
 * arrives, or whether it is lost, and files it in the other end's Inbox; Receive hands it out once
 * Advance has moved the clock that far. The network and its transports share one Wire, so a
 * transport stays usable after the network object is gone. An End lives as long as its transport,
 * and the weak pointers to it show when it is gone.
 */
#include "support/LoopbackTransport.h"

#include <algorithm>
#include <map>
#include <random>
#include <stdexcept>

#include "support/Damage.h"

namespace Orvanta {

namespace {

struct End;

struct Line {
    std::weak_ptr<End> There;
    ConnectionId IdThere;
    double LastReliable = 0;  // when the last reliable packet arrives at the other end
    bool Open = false;        // this end has received the Connected event
};

struct End {
    std::map<ConnectionId, Line> Lines;
    ConnectionId LastId = 0;
    std::multimap<double, TransportEvent> Inbox;  // by time of arrival
};

}  // namespace

struct LoopbackNetwork::Wire {
    LineQuality Quality;
    std::mt19937 Random;
    double Now = 0;
    std::weak_ptr<End> Listener;

    bool Loses(size_t bytes) {
        std::bernoulli_distribution lost(Quality.Loss);
        bool any = false;
        // The bound is inclusive so that an empty packet can be lost too; 1200 bytes count as two
        // datagrams.
        for (size_t sent = 0; sent <= bytes; sent += 1200)
            any |= lost(Random);  // a packet is lost if one of its datagrams is
        return any;
    }
    double Way() { return Quality.Delay + std::uniform_real_distribution(0., Quality.Jitter)(Random); }

    void Deliver(Line& line, TransportEvent::E type, std::span<const uint8_t> bytes, Delivery delivery,
        bool hasLeft = false) {
        const auto there = line.There.lock();
        if (!there) return;
        double arrival = Now + Way();
        if (delivery == Delivery::Reliable) {
            // Ends after ten losses at the latest, and the packet then arrives. With a delay of
            // 0.1 and no jitter, one loss adds 0.22 seconds.
            for (int tries = 0; tries < 10 && Loses(bytes.size()); ++tries) arrival += 2 * Way() + 0.02;
            // An arrival at 1.5 becomes 2 if an earlier reliable packet arrives at 2. The Inbox
            // keeps equal times in order of insertion, so the order holds.
            line.LastReliable = arrival = std::max(arrival, line.LastReliable);
        } else if (Loses(bytes.size())) {
            return;
        }
        // Uses the id that the receiver knows, as the two ends number their lines separately.
        TransportEvent event{type, line.IdThere, {bytes.begin(), bytes.end()}, hasLeft};
        if (Quality.Damaged > 0 && std::bernoulli_distribution(Quality.Damaged)(Random))
            Damage(event.Bytes, Random);
        there->Inbox.insert({arrival, std::move(event)});
    }
};

class LoopbackNetwork::LoopbackTransport final : public Transport {
public:
    LoopbackTransport(std::shared_ptr<Wire> wire, std::shared_ptr<End> end)
        : _wire(std::move(wire)),
          _end(std::move(end)) {}
    ~LoopbackTransport() override {
        for (auto& [id, line] : _end->Lines)
            _wire->Deliver(line, TransportEvent::E::Disconnected, {}, Delivery::Reliable, true);
    }

    bool Receive(TransportEvent& event) override {
        while (!_end->Inbox.empty() && _end->Inbox.begin()->first <= _wire->Now) {
            event = std::move(_end->Inbox.extract(_end->Inbox.begin()).mapped());
            const auto line = _end->Lines.find(event.From);
            if (line == _end->Lines.end()) continue;  // this end has closed the connection
            if (event.Type == TransportEvent::E::Connected) line->second.Open = true;
            // Data is dropped before Connected arrives and after the other transport is gone.
            // Connected and Disconnected events pass regardless, so a departure is still reported.
            const bool inTime = line->second.Open && !line->second.There.expired();
            if (event.Type == TransportEvent::E::Received && !inTime) continue;
            if (event.Type == TransportEvent::E::Disconnected) _end->Lines.erase(line);
            return true;
        }
        return false;
    }
    void Send(ConnectionId to, std::span<const uint8_t> bytes, Delivery delivery) override {
        if (bytes.size() > 1 << 20) throw std::length_error("too large to send");  // like a real connection
        const auto line = _end->Lines.find(to);
        if (line != _end->Lines.end())
            _wire->Deliver(line->second, TransportEvent::E::Received, bytes, delivery);
    }
    void Close(ConnectionId connection) override {
        const auto line = _end->Lines.find(connection);
        if (line == _end->Lines.end()) return;
        _wire->Deliver(line->second, TransportEvent::E::Disconnected, {}, Delivery::Reliable);
        // This end gets no Disconnected event of its own, and Receive skips events that are still
        // on their way to it.
        _end->Lines.erase(line);
    }

private:
    std::shared_ptr<Wire> _wire;
    std::shared_ptr<End> _end;
};

LoopbackNetwork::LoopbackNetwork(LineQuality quality, uint32_t seed)
    : _wire(std::make_shared<Wire>(Wire{quality, std::mt19937(seed)})) {}

void LoopbackNetwork::Advance(double seconds) {
    _wire->Now += seconds;
}
void LoopbackNetwork::Become(LineQuality quality) {
    _wire->Quality = quality;
}

std::unique_ptr<Transport> LoopbackNetwork::Listen() {
    const auto end = std::make_shared<End>();
    _wire->Listener = end;
    return std::make_unique<LoopbackTransport>(_wire, end);
}

std::unique_ptr<Transport> LoopbackNetwork::Connect() {
    const auto here = std::make_shared<End>();
    const ConnectionId id = here->LastId = 1;
    Line& line = here->Lines[id];
    const auto there = _wire->Listener.lock();
    if (!there) {
        // A rejection takes a round trip. The line stays in Lines without another end, so that
        // Receive finds it and reports the event.
        here->Inbox.insert({_wire->Now + 2 * _wire->Way(), {TransportEvent::E::Disconnected, id, {}}});
    } else {
        // The request takes one delay, the response that connects this end a second one, and the confirmation
        // that connects the other end a third.
        const double answered = _wire->Now + _wire->Way() + _wire->Way();
        // Sets LastReliable to the planned time of each step, so that Deliver can't report
        // Connected earlier. With a delay of 0.05 and no jitter or loss, this end opens after 0.1
        // seconds and the other after 0.15.
        line = {there, ++there->LastId, answered + _wire->Way()};
        Line& back = there->Lines[line.IdThere] = {here, id, answered};
        _wire->Deliver(back, TransportEvent::E::Connected, {}, Delivery::Reliable);
        _wire->Deliver(line, TransportEvent::E::Connected, {}, Delivery::Reliable);
    }
    return std::make_unique<LoopbackTransport>(_wire, here);
}

}  // namespace Orvanta
