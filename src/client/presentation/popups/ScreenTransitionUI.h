#pragma once

#include <functional>

#include "screens/Screen.h"

namespace Orvanta {

// Covers all screens for a moment, so that the player doesn't see how they change.
class ScreenTransitionUI final : public View {
public:
    void Play(std::function<void()> whenCovered);  // calls `whenCovered` when everything is covered

private:
    void OnCreated() override;
    void OnSceneTransition();

    std::function<void()> _whenCovered;
};

}  // namespace Orvanta
