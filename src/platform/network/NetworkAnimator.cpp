#include "network/NetworkAnimator.h"

#include "animation/Animator.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkAnimator)

Animator* NetworkAnimator::GetAnimator() const {
    return Object().GetInChildren<Animator>(Inactive::Include);
}

void NetworkAnimator::Spawned() {
    _known = _count;
}

void NetworkAnimator::SetTrigger(AnimatorKey trigger) {
    if (!HasStateAuthority()) return;
    _triggers.Set(size_t(_count % Remembered), trigger.Hash);
    _known = _count += 1;
    if (Animator* animator = GetAnimator()) animator->SetTrigger(trigger);
}

void NetworkAnimator::OnTriggered() {
    Animator* animator = GetAnimator();
    const int count = std::max(_count.Get(), 0);  // a hostile host may send a negative count
    for (_known = std::max(_known, count - Remembered); _known < count; ++_known)
        if (animator && !HasInputAuthority()) animator->SetTrigger(_triggers[size_t(_known % Remembered)]);
}

}  // namespace Orvanta
