#pragma once

#include <unordered_map>
#include <vector>

#include "network/NetworkObject.h"

namespace Orvanta {

// The spawned objects of a session, by id, and their behaviours in the order in which they tick.
class ObjectTable {
public:
    void Add(NetworkObject& object);
    void Remove(NetworkObject& object);
    // Keeps the object in the table, but its behaviours neither tick nor render.
    void StopTicking(const NetworkObject& object);
    void StartTicking(const NetworkObject& object);

    NetworkObject* Find(NetworkId id) const;
    const std::vector<NetworkObject*>& InOrder() const { return _objects; }  // ordered by id

    // Behaviours that are added during one of these calls are first called in the next Tick or Render.
    // Removed ones aren't called any more.
    void Tick();
    void AfterTick();
    void Render();

private:
    struct Place {
        int order;
        NetworkId object;
        size_t index;                 // of the behaviour in its object
        NetworkBehaviour* behaviour;  // null once it is removed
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
