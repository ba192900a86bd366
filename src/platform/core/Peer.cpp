/*
 * Keeps a per-thread current peer and the values that belong to each peer. Scopes nest like a
 * stack, each restoring the peer it displaced.
 */
#include "core/Peer.h"

#include <stdexcept>

namespace Orvanta {

void Peer::FailWithoutPeer() {
    throw std::logic_error("no peer is current: open a Peer::Scope first");
}

Peer::Scope::Scope(Peer& peer) : _outer(_current) {
    _current = &peer;
}
Peer::Scope::~Scope() {
    _current = _outer;
}

Peer::~Peer() {
    // Destructors of values may still look up the current peer.
    const Scope scope(*this);
    while (!_order.empty()) {
        const size_t last = _order.back();
        _order.pop_back();
        _values[last].reset();
    }
}

size_t Peer::NewIndex() {
    static size_t next = 0;
    return next++;
}

Peer::Value& Peer::Make(size_t index, Value* (*make)()) {
    if (index >= _values.size()) _values.resize(index + 1);
    std::unique_ptr<Value> made(make());  // may itself reach for other values
    if (!_values[index]) {
        // A nested call may have resized the vector or filled this slot, so index again and keep
        // the first value.
        _values[index] = std::move(made);
        _order.push_back(index);
    }
    return *_values[index];
}

}  // namespace Orvanta
