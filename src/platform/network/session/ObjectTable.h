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
    const std::vector<NetworkObject*>& OrderedById() const { return _objects; }

    // Behaviours that are added during one of these calls are first called in the next Tick or Render.
    // Behaviours that are removed meanwhile aren't called any more.
    void Tick();
    void AfterTick();
    void Render();

private:
    struct Entry {
        int tickOrder;
        NetworkId objectId;
        size_t behaviourIndex;        // in the object's list of behaviours
        NetworkBehaviour* behaviour;  // null once it is removed
        bool ticks;                   // whether it ticks on this peer; it renders in any case

        friend bool operator<(const Entry& a, const Entry& b) {
            return std::tie(a.tickOrder, a.objectId, a.behaviourIndex) <
                   std::tie(b.tickOrder, b.objectId, b.behaviourIndex);
        }
    };
    // Calls the function with the entry of each behaviour. Logs exceptions, so that the other behaviours
    // still run.
    template <class Function>
    void ForEachBehaviour(const Function& function);
    void ApplyAddedAndRemoved();

    std::unordered_map<NetworkId, NetworkObject*> _byId;
    std::vector<NetworkObject*> _objects;  // ordered by id
    std::vector<Entry> _behaviours;        // in the order in which they tick
    std::vector<Entry> _added;             // not yet in _behaviours
    bool _hasRemoved = false;              // whether _behaviours contains entries of removed behaviours
};

}  // namespace Orvanta
