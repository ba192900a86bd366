#pragma once

namespace Orvanta {

// What the player's desktop does to the game, posted to everybody who listens.
struct PauseEvent {
    bool Paused;  // minimised; the game itself goes on, for others may be playing with it
};
struct FocusEvent {
    bool Focused;
};
struct QuitEvent {};  // the last frame has run; everything is still there

struct LanguageEvent {};  // the player reads another one from now on

}  // namespace Orvanta
