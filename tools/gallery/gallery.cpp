// Shows what has been drawn for the game. docs/look.md says how to use it.

#include <QtCore/QCoreApplication>
#include <QtQuick/QQuickWindow>
#include <ctime>
#include <thread>

#include "Demo.h"
#include "Exhibits.h"
#include "app/GameWindow.h"
#include "app/QmlFiles.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"

using namespace Orvanta;

namespace {

void TakePictures(GameWindow& window, const std::string& folder, const std::vector<std::string>& wanted) {
    constexpr float frame = 1.f / 60;
    MakeFolder(folder);
    Time().Drive({});
    window.Quick().show();
    for (const Exhibit& exhibit : AllExhibits()) {
        if (!wanted.empty() && std::find(wanted.begin(), wanted.end(), exhibit.Name) == wanted.end())
            continue;
        Scene& scene = LoadedScenes().Open(exhibit.Name);
        LoadedScenes().SetActive(scene);
        exhibit.Show();
        for (float passed = 0; passed < exhibit.Seconds; passed += frame) {
            window.RunFrame(frame);
            if (exhibit.OnScreen) {  // where things move only while they are drawn, and in real time
                window.Quick().update();
                std::this_thread::sleep_for(std::chrono::duration<float>(frame));
            }
            QCoreApplication::processEvents();
        }
        const std::string path = PathIn(folder, exhibit.Name + ".png");
        window.SavePicture(path);
        ConsoleLog(path);
        LoadedScenes().Unload(scene);
        for (int dust = 0; dust < 60; ++dust) window.RunFrame(frame);  // until it has settled
    }
}

// Says how fast the demo runs, and ends.
class Measurement final : Listener<FrameEndedNotice> {
public:
    explicit Measurement(GameWindow& window) : _window(window) { StartListening(); }

private:
    void OnEvent(const FrameEndedNotice& /*frame*/) override {
        constexpr int warmUp = 30;
        constexpr double seconds = 10;
        const double now = Time().SinceStart();
        ++_frames;
        if (_frames == 2)
            ConsoleLog(Format("First picture after {0:F2} s, {1:F2} s of processor time", now,
                double(std::clock()) / CLOCKS_PER_SEC));
        if (_frames == warmUp) {
            _start = now;
            _processor = std::clock();
        }
        if (_frames <= warmUp || now < _start + seconds) return;
        const double frames = _frames - warmUp;
        ConsoleLog(Format("{0:F1} frames a second, {1:F1} ms of processor time each", frames / (now - _start),
            double(std::clock() - _processor) / CLOCKS_PER_SEC * 1000 / frames));
        _window.Quit();
        StopListening();
    }

    GameWindow& _window;
    int _frames = 0;
    double _start = 0;
    std::clock_t _processor = 0;
};

}  // namespace

int main(int count, char** texts) {
    const std::vector<std::string> arguments(texts + 1, texts + count);
    const std::string task = arguments.empty() ? "" : arguments.front();
    if (!task.empty() && task != "--measure" && !(task == "--pictures" && arguments.size() > 1)) {
        ConsoleLog(LogLevel::Error, "gallery [--measure | --pictures FOLDER [NAME ...]]");
        return 1;
    }
    Peer peer;
    const Peer::Scope scope(peer);
    GameWindow window;
    Stage stage(window);
    AddQmlFolder(FolderNearProgram("tools/gallery/views"));
    if (task == "--pictures") {
        stage.SetSmoothEdges(true);
        TakePictures(window, arguments[1], {arguments.begin() + 2, arguments.end()});
        return 0;
    }
    Sound().Open();
    StartDemo();
    std::optional<Measurement> measurement;
    if (task == "--measure") measurement.emplace(window);
    window.Run();
}
