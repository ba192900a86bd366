#pragma once

#include <unordered_map>
#include <vector>

#include "network/NetworkObject.h"

namespace Orvanta {

// The spawned objects of a session, by id and in the order in which their behaviours tick.
class ObjectTable {
public:
    void Add(NetworkObject& object);
    void Remove(NetworkObject& object);
    void StopTicking(const NetworkObject& object);  // stays, but its behaviours have no more turns
    void StartTicking(const NetworkObject& object);

    NetworkObject* Find(NetworkId id) const;
    const std::vector<NetworkObject*>& InOrder() const { return _objects; }  // of their ids

    // Who joins or leaves while the others have their turn starts or stops with the next one.
    void Tick();
    void AfterTick();
    void Render();

private:
    struct Place {
        int order;
        NetworkId object;
        size_t index;                 // in the object
        NetworkBehaviour* behaviour;  // none once it has left
        bool ticks;

        friend bool operator<(const Place& a, const Place& b) {
            return std::tie(a.order, a.object, a.index) < std::tie(b.order, b.object, b.index);
        }
    };
    template <class Step>
    void Visit(const Step& step);
    void LetNewcomersIn();

    std::unordered_map<NetworkId, NetworkObject*> _byId;
    std::vector<NetworkObject*> _objects;
    std::vector<Place> _places, _newcomers;
    bool _gaps = false;
};

}  // namespace Orvanta
