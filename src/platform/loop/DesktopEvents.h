#pragma once

namespace Orvanta {

// Events that the game's window posts, and the change of language.
// The window was minimised or restored. The game keeps running, since other players may be in the match.
struct MinimiseEvent {
    bool IsMinimised;
};
struct FocusEvent {
    bool Focused;
};
struct QuitEvent {};  // posted after the last frame, before anything is destroyed

struct LanguageEvent {};  // the language or the texts have changed

}  // namespace Orvanta
