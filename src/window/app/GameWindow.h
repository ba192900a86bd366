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

// Posted before and after each frame of a game with a window. Input is applied in the first one, and displays
// follow the game's new state in the second one.
struct FrameBeginsEvent {
    double Seconds;
};
struct FrameEndedEvent {
    double Seconds;
};

// Shows the current game instance in a 16:9 rectangle and runs its frames: one after each picture that has
// reached the screen, and 60 per second while the window is hidden, so that a host never stops.
class GameWindow {
public:
    explicit GameWindow(const WindowSettings& settings = {});
    ~GameWindow();

    void Run();   // until Quit or RequestQuit is called, or the player closes the window
    void Quit();  // after the next frame

    void RunFrame(double seconds);  // for tests and tools; Run calls it itself

    bool FullScreen() const;
    void SetFullScreen(bool fullScreen);
    void SavePicture(const std::string& path) const;    // as a PNG file
    std::string PictureOfStage(Vector2Int size) const;  // the PNG of the world without screens

    // --- for code in this layer, which may use Qt

    QQuickWindow& QuickWindow() const;
    QQmlEngine& Engine() const;
    // The game's 16:9 rectangle in the size in which it is rendered. The stage fills it.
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
