/*
 * Passes triggers on through a ring buffer and a running count: the authority writes both, and
 * other peers replay the entries between their own handled count and the received one.
 */
#include "network/NetworkAnimator.h"

#include "animation/Animator.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkAnimator)

Animator* NetworkAnimator::GetAnimator() const {
    return Object().GetInChildren<Animator>(Inactive::Include);
}

void NetworkAnimator::Spawned() {
    // Skips the triggers set before this peer got the object.
    _handledCount = _count;
}

void NetworkAnimator::SetTrigger(AnimatorKey trigger) {
    if (!HasStateAuthority()) return;
    _triggers.Set(size_t(_count % MaxTriggers), trigger.Hash);
    _count += 1;
    _handledCount = _count;
    if (Animator* animator = GetAnimator()) animator->SetTrigger(trigger);
}

void NetworkAnimator::OnCountChanged() {
    Animator* animator = GetAnimator();
    const int count = std::max(_count.Get(), 0);  // a hostile host may send a negative count
    const bool setsOwnTriggers = HasInputAuthority();
    const int overwrittenCount = count - MaxTriggers;  // older triggers aren't in _triggers any more
    // With _handledCount 5 and count 20, the loop starts at 12 and reads slots 4 to 7, then 0 to
    // 3.
    _handledCount = std::max(_handledCount, overwrittenCount);
    for (; _handledCount < count; ++_handledCount)
        if (animator && !setsOwnTriggers)
            animator->SetTrigger(_triggers[size_t(_handledCount % MaxTriggers)]);
}

}  // namespace Orvanta
