#pragma once

#include "animation/AnimatorKey.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedArray.h"

namespace Orvanta {

class Animator;

// Lets triggers that the authority sets reach the object's animator on every peer, once. Whoever controls the
// object sets their own at once, on the animator itself. Everything else of an animator is each peer's own.
class NetworkAnimator final : public NetworkBehaviour {
public:
    // The first animator on the object or its children.
    Animator* GetAnimator() const;

    void SetTrigger(AnimatorKey trigger);  // ignored off the state authority

private:
    void Spawned() override;
    void OnTriggered();

    // Of those since the last state that arrived, more would hardly be seen.
    static constexpr int Remembered = 8;
    ReplicatedArray<int, Remembered> _triggers{this, "Triggers"};
    Replicated<int> _count{this, "Count", &NetworkAnimator::OnTriggered};
    int _known = 0;  // of them have reached this peer's animator
};

}  // namespace Orvanta
