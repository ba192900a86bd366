#pragma once

namespace Orvanta {

// Events about the game's window and settings.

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
