#pragma once

#include "animation/AnimatorKey.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedArray.h"

namespace Orvanta {

class Animator;

// Replicates the triggers that the authority sets on the object's animator. Each trigger fires once on every
// peer, except on the client that controls the object: this client sets the triggers on its animator itself,
// without waiting for the authority. Animator parameters other than triggers aren't replicated.
class NetworkAnimator final : public NetworkBehaviour {
public:
    // Returns the first animator on the object or its children; null if there is none.
    Animator* GetAnimator() const;

    void SetTrigger(AnimatorKey trigger);  // ignored on peers without state authority

private:
    void Spawned() override;
    void OnCountChanged();

    // If the authority sets more triggers than this between two updates that a client receives, the client
    // misses the oldest ones.
    static constexpr int MaxTriggers = 8;
    ReplicatedArray<int, MaxTriggers> _triggers{this, "Triggers"};  // a ring buffer of the last triggers
    // How many triggers the authority has set since the object was spawned.
    Replicated<int> _count{this, "Count", &NetworkAnimator::OnCountChanged};
    int _handledCount = 0;  // how many triggers this peer has passed on to its animator or ignored
};

}  // namespace Orvanta
