// Shows the game's models, widgets and screens. docs/look.md describes how to use it.

#include <QtCore/QCoreApplication>
#include <QtGui/QImage>
#include <QtGui/QPainter>
#include <QtQuick/QQuickWindow>
#include <ctime>
#include <thread>

#include "Exhibits.h"
#include "Inspection.h"
#include "MapPhotos.h"
#include "Portraits.h"
#include "app/DrawnPixels.h"
#include "app/GameWindow.h"
#include "app/QmlFiles.h"
#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "films/Film.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "screens/Screen.h"
#include "sound/AudioOutput.h"
#include "stage/Stage.h"

using namespace Orvanta;

namespace {

constexpr float Frame = 1.f / 60;

// Returns false if the exhibit can't be shown.
bool TakePicture(GameWindow& window, const Exhibit& exhibit, const std::string& path) {
    // The exhibit gets its own scene, and the clean-up after the try block runs whether or not it
    // could be shown, so a failure leaves nothing behind for the next exhibit.
    Scene& scene = LoadedScenes().AddEmptyScene(exhibit.Name);
    LoadedScenes().SetActive(scene);
    bool shown = false;
    try {
        exhibit.Show();
        // Runs the exhibit for its own time in fixed steps; 0.5 seconds are about 30 frames. For
        // models this goes as fast as the computer can, because only the other kinds wait.
        for (float passed = 0; passed < exhibit.Seconds; passed += Frame) {
            window.RunFrame(Frame);
            // Animations of widgets only run while pictures are drawn, and in real time.
            if (exhibit.Kind != Exhibit::Model) {
                window.QuickWindow().update();
                std::this_thread::sleep_for(std::chrono::duration<float>(Frame));
            }
            QCoreApplication::processEvents();
        }
        window.SavePicture(path);
        ConsoleLog(path);
        shown = true;
    } catch (...) {
        // Catches everything, including a picture that fails to save with an exception, so that
        // one bad exhibit is logged and the others are still taken.
        LogCurrentException(exhibit.Name + " can't be shown");
    }
    LoadedScenes().Unload(scene);
    for (int dust = 0; dust < 60; ++dust) window.RunFrame(Frame);  // until the dust of this exhibit is gone
    QCoreApplication::sendPostedEvents(
        nullptr, QEvent::DeferredDelete);  // without an event loop, deferred deletions must be run explicitly
    return shown;
}

// Returns the exhibits with these names, or all if there are no names.
std::vector<Exhibit> FindExhibits(const std::vector<std::string>& names) {
    std::vector<Exhibit> all = AllExhibits();
    if (names.empty()) return all;
    std::vector<Exhibit> found;
    for (const std::string& name : names) {
        // The result keeps the order of the names, and a name given twice is found twice. An
        // unknown name throws before any picture is taken.
        const auto exhibit = std::ranges::find(all, name, &Exhibit::Name);
        if (exhibit == all.end()) throw std::runtime_error("There is no model, widget or screen " + name);
        found.push_back(*exhibit);
    }
    return found;
}

// Saves pictures of the exhibits. Screens are shown in each language. Returns false if an exhibit can't be
// shown.
bool TakePictures(GameWindow& window, const std::string& folder, const std::vector<Exhibit>& exhibits) {
    // Indexed with exhibit.Kind, so the order must be that of the enumerators.
    const char* folders[] = {"models", "widgets", "screens"};
    for (const char* each : folders) MakeFolder(PathIn(folder, each));
    Time().Drive({});
    window.QuickWindow().show();
    bool allShown = true;
    for (const Exhibit& exhibit : exhibits) {
        const std::string path = PathIn(PathIn(folder, folders[exhibit.Kind]), exhibit.Name);
        // Unlike &&, this operator evaluates its right side even after a failure, so the remaining
        // pictures are taken too.
        allShown &= TakePicture(window, exhibit, path + ".png");
        if (exhibit.Kind != Exhibit::Screen) continue;
        // The second picture is taken in Korean. English must be selected again afterwards,
        // because the choice holds for all the exhibits that follow.
        LocalizationManager::SelectLocale(LocaleType::KO_KR);
        allShown &= TakePicture(window, exhibit, path + ".ko_kr.png");
        LocalizationManager::SelectLocale(LocaleType::EN_US);
    }
    return allShown;
}

// Puts pictures of a film on one sheet, two for each second.
void TakeFilm(GameWindow& window, const std::string& path, const std::string& name) {
    // Distance between pictures in frames. They are taken at frames 15, 45, 75 and so on, in the
    // middle of each half second rather than at its start.
    constexpr int apart = 30;
    const QSize size(480, 270);
    Time().Drive({});
    window.QuickWindow().show();
    Film& film = *Assets().Load<Template>("templates/films/" + name)->Create().Get<Film>();
    film.Play();
    std::vector<QImage> pictures;
    for (int frame = 0; film.IsPlaying(); ++frame) {
        window.RunFrame(Frame);
        if (frame % apart != apart / 2) continue;
        QCoreApplication::processEvents();
        // The file of the sheet also serves as a temporary file: each moment is saved there and
        // read back, and the finished sheet replaces the last one.
        window.SavePicture(path);
        pictures.push_back(QImage(QString::fromStdString(path))
                               .scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    }
    const int columns = std::min(6, int(pictures.size()));
    // Rounds up, so that an incomplete last row has room: 14 pictures in 6 columns need 3 rows.
    // Cells without a picture stay black.
    const int rows = (int(pictures.size()) + columns - 1) / columns;
    QImage sheet(columns * size.width(), rows * size.height(), QImage::Format_RGB32);
    sheet.fill(Qt::black);
    QPainter painter(&sheet);
    for (int i = 0; i < int(pictures.size()); ++i)
        painter.drawImage(i % columns * size.width(), i / columns * size.height(), pictures[size_t(i)]);
    painter.end();
    sheet.save(QString::fromStdString(path));
}

// Logs the frame rate and the cost of a frame, and then quits.
class Measurement final : Listener<FrameEndedEvent> {
public:
    explicit Measurement(GameWindow& window) : _window(window) { StartListening(); }

private:
    // Counts frames in three stages: the first 30 are left out of the averages, then at least 10
    // seconds are measured, and the first frame after that logs the result and quits.
    void OnEvent(const FrameEndedEvent& /*frame*/) override {
        constexpr int warmUp = 30;
        constexpr double seconds = 10;
        const double now = Time().SinceStart();
        ++_frames;
        if (_frames == 2)
            ConsoleLog(Format("First picture after {0:F2} s, {1:F2} s of processor time", now,
                double(std::clock()) / CLOCKS_PER_SEC));
        // All three counters start at the same frame, so that time, processor time and pixels
        // cover the same pictures.
        if (_frames == warmUp) {
            _start = now;
            _processor = std::clock();
            _pixels.Restart();
        }
        if (_frames <= warmUp || now < _start + seconds) return;
        // With 630 frames in all, 600 are measured. If they took 10 seconds and 3 seconds of
        // processor time, this logs 60 frames a second and 5 ms each. The processor time is that
        // of the whole process, so with several threads it can be longer than a frame.
        const double frames = _frames - warmUp;
        ConsoleLog(
            Format("{0:F1} frames a second; {1:F1} ms of processor time and {2:F2} million pixels each",
                frames / (now - _start), double(std::clock() - _processor) / CLOCKS_PER_SEC * 1000 / frames,
                _pixels.MillionsPerPicture()));
        _window.Quit();
        // Further frames may end before the window has quit; without this, the result would be
        // logged again.
        StopListening();
    }

    GameWindow& _window;
    int _frames = 0;
    double _start = 0;
    std::clock_t _processor = 0;
    // Must stay below _window, because members are initialised in the order of their declaration
    // and this one uses it.
    DrawnPixels _pixels{_window};
};

// Returns false if a check has found problems or an exhibit can't be shown.
bool Show(const std::vector<std::string>& arguments) {
    const std::string task = arguments.empty() ? "" : arguments.front();
    // Checks the number of arguments before anything is loaded. The tasks below read arguments[1]
    // and arguments[2] without testing again, so a new task has to be added here too.
    if (!task.empty() && task != "--measure" && task != "--check" &&
        !((task == "--pictures" || task == "--portraits" || task == "--pieces" || task == "--maps") &&
            arguments.size() > 1) &&
        !(task == "--film" && arguments.size() == 3))
        throw std::runtime_error(
            "gallery [--measure [NAME] | --check [NAME ...] | --pictures FOLDER [NAME ...] | --portraits "
            "FOLDER | "
            "--pieces FOLDER | "
            "--maps FOLDER [NAME ...] | --film FILE.png NAME]");
    // This has to come before the window is made, because Qt reads these variables when it starts.
    if (task == "--check") {
        // With a display, the checks would also report mistakes that don't exist, others each time.
        setenv("QT_QPA_PLATFORM", "offscreen", /*overwrite=*/1);
        setenv("QT_QUICK_BACKEND", "software", /*overwrite=*/1);
    }
    DataManager::Load();
    GameWindow window({.Size = Vector2Int{1280, 720}});  // the same size on every display
    AddQmlFolder(FolderNearProgram("tools/gallery/views"));
    if (task == "--check") {
        std::string problems = View::FindProblemsInAll();
        // The exhibits are inspected only if the views themselves have no problems. This task
        // returns before a Stage exists, so inspections have to do without one.
        if (problems.empty())
            problems = Inspect(window, FindExhibits({arguments.begin() + 1, arguments.end()}));
        if (!problems.empty()) ConsoleLog(LogLevel::Error, problems);
        return problems.empty();
    }
    Stage stage(window);
    if (task == "--pictures") {
        stage.SetQuality(StageQuality::High);
        return TakePictures(window, arguments[1], FindExhibits({arguments.begin() + 2, arguments.end()}));
    }
    if (task == "--portraits") {
        stage.SetQuality(StageQuality::High);
        Time().Drive({});
        TakePortraits(window, arguments[1]);
        return true;
    }
    if (task == "--pieces") {
        stage.SetQuality(StageQuality::High);
        Time().Drive({});
        TakePieces(window, arguments[1]);
        return true;
    }
    if (task == "--maps") {
        stage.SetQuality(StageQuality::High);
        Time().Drive({});
        TakeMapPhotos(window, arguments[1], {arguments.begin() + 2, arguments.end()});
        return true;
    }
    if (task == "--film") {
        TakeFilm(window, arguments[1], arguments[2]);
        return true;
    }
    // Only reached when an exhibit is shown live, so the tasks that save pictures never open the
    // sound output.
    Sound().Open();
    // Without a name, "Demo" is shown, also for --measure. One name gives exactly one exhibit or
    // throws, so front always has something to return.
    FindExhibits({arguments.size() > 1 ? arguments[1] : "Demo"}).front().Show();
    // Declared outside the condition so that it keeps listening while the window runs; it ends Run
    // by itself, whereas without it the window stays open until it is closed.
    std::optional<Measurement> measurement;
    if (task == "--measure") measurement.emplace(window);
    window.Run();
    return true;
}

}  // namespace

int main(int count, char** texts) {
    // The instance is made before Show and destroyed after it, so it outlives the window, the
    // stage and everything else that Show creates.
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    try {
        // The exit code is 0 only if all went well, so scripts can use --check and --pictures as
        // tests. The first text is the name of the program and is skipped.
        return Show({texts + 1, texts + count}) ? 0 : 1;
    } catch (...) {
        LogCurrentException("The gallery failed");
        return 1;
    }
}
