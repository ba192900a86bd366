#pragma once

#include <functional>

#include "screens/Screen.h"

namespace Orvanta {

// Covers the screen for a moment, in which it changes.
class ScreenTransitionUI final : public View {
public:
    void Play(std::function<void()> whenCovered);

private:
    void OnCreated() override;
    void OnSceneTransition();

    std::function<void()> _whenCovered;
};

}  // namespace Orvanta
