#pragma once

#include "animation/Easing.h"
#include "core/Clock.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Animates a change: calls `show` once per frame, from the next frame on, with the eased progress from 0 to
// 1. The last call gets 1. The animation stops when the Routine that awaits it stops. In a Task, pass a token
// to cancel the animation.
//
//     const auto move = [this, from, to](float progress) { Object().SetPosition(Lerp(from, to, progress)); };
//     co_await Tween(0.2f, Ease::InCubic, move);
template <class Show>
[[nodiscard]] Task<> Tween(float seconds, Ease ease, Show&& show, const CancelToken& cancel = {}) {
    static_assert(
        std::is_lvalue_reference_v<Show> || std::is_trivially_destructible_v<std::remove_cvref_t<Show>>,
        "g++ 12 would destroy these captures twice: name the lambda on the line above and pass that");
    const auto showNextStep = [show, ease, seconds, passed = 0.f]() mutable {
        passed += Time().Delta();
        show(passed < seconds ? Eased(ease, passed / seconds) : 1);
        return passed >= seconds;
    };
    return Until(showNextStep, cancel);
}

}  // namespace Orvanta
