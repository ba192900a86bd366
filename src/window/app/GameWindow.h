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
    std::optional<Vector2Int> Size;  // else 1280 x 720, or what the display has room for
    bool FullScreen = false;
};

// Around each frame of a game with a window: input goes into the game before it, and what is to be seen is taken
// from the game after it.
struct FrameBeginsEvent {
    double Seconds;
};
struct FrameEndedEvent {
    double Seconds;
};

// Shows the current peer's game in a rectangle of 16:9 and keeps it running: one frame after each picture that
// has reached the screen, and 60 a second while nothing is shown. So a hidden window never stops a host.
class GameWindow {
public:
    explicit GameWindow(const WindowSettings& settings = {});
    ~GameWindow();

    void Run();   // until somebody quits, or the player closes the window
    void Quit();  // after the next frame

    void RunFrame(double seconds);  // a single one; Run does it by itself

    bool FullScreen() const;
    void SetFullScreen(bool fullScreen);
    void SavePicture(const std::string& path) const;    // a PNG of what it shows
    std::string PictureOfStage(Vector2Int size) const;  // a PNG of the world, without the screens above it

    // --- for the sources of this layer, which know Qt

    QQuickWindow& Quick() const;
    QQmlEngine& Engine() const;
    // The game's rectangle, as large as it is drawn. The stage fills it.
    QQuickItem& StageArea() const;
    // The same rectangle above it, always 1920 x 1080 points: screens are laid out in it.
    QQuickItem& Canvas() const;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

// The current peer's.
GameWindow& Window();
bool HasWindow();

}  // namespace Orvanta
