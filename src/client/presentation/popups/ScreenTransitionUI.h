#pragma once

#include <functional>

#include "screens/Screen.h"

namespace Orvanta {

// Covers the screen for a moment, and calls a function that changes it meanwhile.
class ScreenTransitionUI final : public View {
public:
    void Play(std::function<void()> whenCovered);

private:
    void OnCreated() override;
    void OnSceneTransition();

    std::function<void()> _whenCovered;
};

}  // namespace Orvanta
