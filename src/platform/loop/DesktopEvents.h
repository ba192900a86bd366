#pragma once

namespace Orvanta {

// Events that the game's window posts, and the change of language.
struct PauseEvent {
    bool Paused;  // whether the window is minimised. The game keeps running: others may be in the match.
};
struct FocusEvent {
    bool Focused;
};
struct QuitEvent {};  // posted after the last frame, before anything is destroyed

struct LanguageEvent {};  // the language or the texts have changed

}  // namespace Orvanta
