#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/Vector.h"

class QQmlEngine;
class QQuickItem;
class QQuickWindow;

namespace Orvanta {

struct WindowSettings {
    std::string Title = "Orvanta";
    std::optional<Vector2Int> Size;  // by default 1280 x 720, or less on a small display
    bool FullScreen = false;
};

// Posted before each frame of a game with a window. Listeners apply the player's input.
struct FrameBeginsEvent {
    double Seconds;  // since the last frame
};
// Posted after each frame of a game with a window. Listeners show the new state of the game.
struct FrameEndedEvent {
    double Seconds;  // since the last frame
};

// Shows the current game instance in a 16:9 rectangle and runs its frames. While the window is visible, the
// next frame runs when a picture has reached the screen. While the window is hidden, 60 frames run per
// second, so that a match that this player hosts goes on.
class GameWindow {
public:
    explicit GameWindow(const WindowSettings& settings = {});
    ~GameWindow();

    // Runs frames until the player closes the window, or until Quit or RequestQuit (in MainLoop.h) is called.
    void Run();
    void Quit();  // makes Run return after the next frame

    void RunFrame(double seconds);  // for tests and tools that don't call Run

    bool FullScreen() const;
    void SetFullScreen(bool fullScreen);
    void SavePicture(const std::string& path) const;  // saves the window's content as a PNG file
    std::string StageAsPng(Vector2Int size) const;    // returns a picture of the world without screens

    // --- for code in this layer, which may use Qt

    QQuickWindow& QuickWindow() const;
    QQmlEngine& Engine() const;
    // An item that covers the game's 16:9 rectangle. It has the size in which the picture is rendered, and is
    // scaled up if the rectangle is larger. The stage, which is the 3D view of the world, fills it.
    QQuickItem& StageArea() const;
    // An item above the stage that covers the game's rectangle. Screens are laid out in it, in 1920 x 1080
    // points whatever the window's size is.
    QQuickItem& Canvas() const;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

// Returns the window of the current game instance. Throws std::logic_error if it has none.
GameWindow& Window();
bool HasWindow();

}  // namespace Orvanta
