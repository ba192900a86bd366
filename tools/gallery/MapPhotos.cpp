/*
 * Plays a match on each map in turn and saves one picture of it. A recorded run steers the match
 * if there is one for the map; otherwise the match plays itself. Photographer takes the place of
 * the plain frame loop once the match is running, and keeps the best picture in memory until the
 * match's frames are over. Each match is shut down before the next starts.
 */
#include "MapPhotos.h"

#include <QtCore/QBuffer>
#include <QtCore/QCoreApplication>
#include <QtGui/QImage>
#include <QtQuick/QQuickWindow>

#include "Keys.h"
#include "app/GameWindow.h"
#include "controls/InputSystem.h"
#include "controls/PlayerControls.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/maps/OfficialMaps.h"
#include "match/GameManager.h"
#include "match/launch/PlayMatch.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "show/WorldText.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

namespace {

constexpr QSize Size{455, 256};

// Takes pictures at intervals, and keeps the one with the largest PNG file, because that one shows most.
class Photographer final {
public:
    explicit Photographer(GameWindow& window) : _window(window) {}

    // The texts are looked up again in each frame, so those that appear during the match are
    // hidden too, before the frame is drawn.
    void RunFrame() {
        constexpr int pause = 45;
        for (WorldText* text : WorldText::All()) {  // hides the names of runners and the texts of signs
            if (text->Object().GetInParents<OVHeroController>()) text->Size = 0;
            GameObject* board = text->Object().Parent();
            const Visual* seen = board ? board->Get<Visual>() : nullptr;
            if (seen && seen->Asset() == "TextBoxBoard") board->SetPosition({0, -1000});
        }
        _window.RunFrame(1. / 60);
        QCoreApplication::processEvents();  // the meshes of models are built between frames
        // At 60 frames per second, 45 frames are 0.75 seconds, so the 1200 frames of a match
        // without a recording give 26 pictures.
        if (++_frames % pause) return;
        const QImage photo =
            _window.QuickWindow().grabWindow().scaled(Size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        QByteArray png;
        QBuffer file(&png);
        // RGB888 has no alpha channel, so transparency adds nothing to the file sizes compared
        // below.
        photo.convertToFormat(QImage::Format_RGB888).save(&file, "PNG");
        // Best starts empty, so the first picture is taken over. Of two equal sizes, the earlier
        // one stays.
        if (size_t(png.size()) > Best.size()) Best = png.toStdString();
    }

    std::string Best;

private:
    GameWindow& _window;
    int _frames = 0;
};

void TakePhoto(GameWindow& window, const std::string& folder, const std::string& map) {
    const std::string way = PathOfRecordedRun(map);
    const bool isKnown = FileExists(way);
    const PlayerControls controls;
    InputDevice hands;
    const auto match = PlayMatch({.Map = map, .Seed = 1, .Autoplay = !isKnown});
    while (OV::CurrentPhase() != GamePhase::Running) window.RunFrame(1. / 60);
    Photographer camera(window);
    if (isKnown) {
        // Once the match leaves the Running phase, the remaining steps run no frames, so nothing
        // after the finish is photographed.
        for (const Step& step : ReadRun(ReadFile(way))) {
            Hold(hands, step);
            for (int i = 0; i < step.Frames && OV::CurrentPhase() == GamePhase::Running; ++i)
                camera.RunFrame();
        }
    } else {
        for (int i = 0; i < 20 * 60; ++i) camera.RunFrame();
    }
    const std::string path = PathIn(folder, map + ".png");
    ReplaceFile(path, camera.Best);
    ConsoleLog(path);
    // Ends the match before the next one starts.
    NetworkRunner::Current()->Shutdown(GameManager::ShutdownReason_ForSkip);
    // Shutting down takes effect over the following frames, so one second of them is run here.
    for (int i = 0; i < 60; ++i) window.RunFrame(1. / 60);
}

}  // namespace

// The list is a copy, so it can be filled here without changing the caller's.
void TakeMapPhotos(GameWindow& window, const std::string& folder, std::vector<std::string> maps) {
    if (maps.empty())
        for (const std::string& map : OfficialMaps()) maps.push_back(map);
    // The window is 1820 x 1024, four times the size of the photos, so that scaling down smooths
    // the edges.
    window.QuickWindow().resize(4 * Size);
    window.QuickWindow().show();
    PlayerInput().Open();
    for (const std::string& map : maps) TakePhoto(window, folder, map);
}

}  // namespace Orvanta
