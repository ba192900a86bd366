#pragma once

#include <functional>
#include <span>
#include <vector>

#include "network/PlayerRef.h"
#include "objects/Component.h"

namespace Orvanta {

class NetworkBehaviour;
class NetworkRunner;
struct PropertyInfo;
class Session;

// Makes an object one that all peers of a session share, with the behaviours on it and its children. A
// spawned object that has none gets one by itself; objects placed in a scene bring theirs along.
class NetworkObject final : public Component {
public:
    // From the spawn's hook to the end of the despawned callback.
    bool IsValid() const { return _session && Alive(); }
    NetworkId Id() const { return _id; }
    PlayerRef InputAuthority() const { return _inputAuthority; }
    bool HasStateAuthority() const;
    bool HasInputAuthority() const;
    NetworkRunner& Runner() const;

    // Runners tick only where they are decided or controlled, all else on every peer.
    enum class Ticks { Everywhere, WhereControlled };
    Ticks TicksOn = Ticks::Everywhere;
    bool TicksHere() const;
    // This client's own runner: it runs ahead of what the authority has told.
    bool IsPredicted() const;

    // While it rests, its behaviours have no turns. Whoever else asks them is answered.
    void SetResting(bool rests);

    // --- the session's side of it

    void Open(Session& session, NetworkId id, PlayerRef inputAuthority);
    void TellSpawned();  // once, however often it is asked for
    bool IsTold() const { return _told; }
    void TellNewcomer() const;
    void TellDespawned();
    void Close();

    // The scene load that it belongs to; 0 is the session itself.
    int Load = 0;
    bool PlacedInScene = false;

    Session& GetSession() const { return *_session; }
    const std::vector<NetworkBehaviour*>& Behaviours() const { return _behaviours; }
    std::span<const uint32_t> State() const { return _state; }
    // For those who write past the properties.
    std::span<uint32_t> WriteState() { return _written = true, _state; }
    // With the place of each in the state.
    void VisitProperties(const std::function<void(size_t first, const PropertyInfo&)>& visit) const;
    void StoreState();    // what lives outside the state goes into it
    void RestoreState();  // and comes out again

    // Appends what was reported last and what there is now, if they differ.
    bool TakeChanges(std::vector<uint32_t>& into);
    void ReportChanges(const uint32_t* before, const uint32_t* now);

private:
    ~NetworkObject() override;
    void OnDestroyed() override;

    Session* _session = nullptr;
    NetworkId _id;
    PlayerRef _inputAuthority;
    bool _told = false;  // that it is spawned, and not yet that it is despawned
    bool _rests = false;
    std::vector<NetworkBehaviour*> _behaviours;
    std::vector<uint32_t> _state;
    bool _written = false;            // since the change callbacks were told
    std::vector<uint32_t> _reported;  // what the change callbacks know

    TEMPLATE_FIELDS(TicksOn)
};

}  // namespace Orvanta
