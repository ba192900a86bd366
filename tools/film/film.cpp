// Plays a script and puts pictures of it on one sheet, to show how a run looks:
//
//     film run.png "1 d" "0.2 d+space" "0.5 d" "0.4 d+c"
//
// Each step says for how many seconds which keys are held, and ends with a picture. Options of the game come
// first. --close only shows the middle of the picture, and --size 2400x1080 all of a window of that size.
// --title and --lobby start there instead of in a race. --live plays in real time, which matches with other
// players need. docs/look.md describes what else a step can do.

#include <QtCore/QCoreApplication>
#include <QtGui/QImage>
#include <QtGui/QPainter>
#include <QtQuick/QQuickWindow>
#include <ctime>
#include <thread>

#include "Actor.h"
#include "account/BackendLink.h"
#include "account/PlayerAccount.h"
#include "account/UserDataManager.h"
#include "app/DrawnPixels.h"
#include "app/GameWindow.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "lobby/world/mine/EnterEditor.h"
#include "objects/GameObject.h"
#include "program/RaceLoop.h"
#include "scenes/GameSceneManager.h"
#include "simulation/hero/OVHeroController.h"
#include "stage/Stage.h"
#include "testroom/TestRoom.h"

using namespace Orvanta;

namespace {

// How the pictures are laid out on the sheet.
struct Layout {
    QSize Window{1280, 720};
    QSize Picture{640, 360};
    int Columns = 3;
    bool IsClose = false;  // only shows the middle of the window
    bool IsLive = false;
    bool IsFine = false;  // with the best graphics settings

    QRect PlaceOf(int picture) const {
        const QPoint place(picture % Columns * Picture.width(), picture / Columns * Picture.height());
        return {place, Picture};
    }
};

// Removes the options for the layout from the arguments and returns the layout.
Layout ExtractLayout(std::vector<std::string>& arguments) {
    Layout sheet;
    sheet.IsClose = std::erase(arguments, "--close") > 0;
    sheet.IsLive = std::erase(arguments, "--live") > 0;
    sheet.IsFine = std::erase(arguments, "--fine") > 0;
    const auto option = std::find(arguments.begin(), arguments.end(), "--size");
    if (option == arguments.end()) return sheet;
    int width = 0, height = 0;
    if (option + 1 == arguments.end() || std::sscanf(option[1].c_str(), "%dx%d", &width, &height) != 2)
        throw std::runtime_error("--size needs a size such as 2400x1080");
    arguments.erase(option, option + 2);
    sheet.Window = sheet.Picture = {width, height};
    sheet.Columns = 1;
    return sheet;
}

// Waits until the animations of screens have ended, which only run while pictures are drawn. With a driven
// clock, each picture advances them by 1/60 s. Returns the number of drawn pictures.
int LetScreensSettle(GameWindow& window) {
    using namespace std::chrono;
    int drawn = 0;
    const auto counting = QObject::connect(
        &window.QuickWindow(), &QQuickWindow::frameSwapped, &window.QuickWindow(), [&drawn] { ++drawn; });
    const auto start = steady_clock::now();
    const auto passed = [start] { return steady_clock::now() - start; };
    while ((drawn < 20 || passed() < 300ms) && passed() < 3s) {
        window.QuickWindow().update();
        QCoreApplication::processEvents();
        // Without an event loop, deferred deletions must be run explicitly.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        std::this_thread::sleep_for(2ms);
    }
    QObject::disconnect(counting);
    return drawn;
}

std::string Describe() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    if (!runner) return "no runner";
    return Format("{0} at {1}, speed {2}", runner->MovementState.Get(), runner->Object().Position(),
        Vector3(runner->Velocity()));
}

// Enters a scene with the account of the data folder. Waits between frames, because the backend responds in
// real time.
void EnterScene(SceneType scene) {
    GameSceneManager::SetGameScene(scene);
    while (GameSceneManager::CurrentSceneType() == SceneType::LOADING) {
        Window().RunFrame(1. / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

// Opens the level editor with a copy of an official map, or with a new map if the name is "New".
void EnterEditorWith(const std::string& map) {
    Commons::MapEntry entry;
    entry.set_creatorid(map == "New" ? UserDataManager::Instance().UserData.UserId : "Orvanta");
    entry.set_mapname(map);
    const Task<> entering = EnterEditor(entry, map == "New");
    while (!entering.Done()) {
        Window().RunFrame(1. / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    entering.Result();
}

void Film(const std::string& path, const std::vector<std::string>& steps, const MatchChoice& choice,
    SceneType start, const Layout& sheet) {
    if (!sheet.IsLive)
        Time().Drive(
            start == SceneType::IN_GAME ? DateTime() : Time().UtcNow());  // the backend rejects a wrong date
    GameWindow window({.Size = Vector2Int{sheet.Window.width(), sheet.Window.height()}});
    Stage stage(window);
    stage.SetQuality(sheet.IsFine ? StageQuality::High : StageQuality::Low);
    std::optional<RaceLoop> races;
    std::optional<PlayerAccount> account;
    std::optional<ClientServices> seat;
    window.QuickWindow().show();
    if (start == SceneType::IN_GAME) {
        races.emplace(choice);
    } else if (start == SceneType::TEST_ROOM) {
        PlayerInput().Open();
        races.emplace(StayInTestRoom);
        while (GameSceneManager::CurrentSceneType() != start) window.RunFrame(1. / 60);
    } else {
        PlayerInput().Open();  // runners in the lobby look at the mouse
        account.emplace();
        seat.emplace();
        EnterScene(start == SceneType::LEVEL_EDITOR ? SceneType::LOBBY : start);
        if (start == SceneType::LEVEL_EDITOR) EnterEditorWith(choice.Map);
    }
    Actor actor(window, choice.Map);
    DrawnPixels pixels(window);

    const QRect last = sheet.PlaceOf(int(steps.size()) - 1);
    QImage film(sheet.Columns * sheet.Picture.width(), last.bottom() + 1, QImage::Format_RGB32);
    film.fill(Qt::black);
    QPainter painter(&film);
    std::exception_ptr failure;  // thrown after the sheet is saved, because its pictures show the reason
    for (int i = 0; i < int(steps.size()); ++i) {
        try {
            actor.Play(steps[size_t(i)]);
        } catch (...) {
            failure = std::current_exception();
        }
        LetScreensSettle(window);
        Post(FrameEndedEvent{});  // lets objects that follow others catch up
        pixels.Restart();
        const std::clock_t before = std::clock();
        const int drawn = LetScreensSettle(window);
        const std::string cost = Format("{0:F1} ms of processor time and {1:F2} million pixels a picture",
            double(std::clock() - before) / CLOCKS_PER_SEC * 1000 / drawn, pixels.MillionsPerPicture());
        window.SavePicture(path);
        const QRect place = sheet.PlaceOf(i);
        const QImage picture(QString::fromStdString(path));
        painter.drawImage(place, picture, sheet.IsClose ? QRect({320, 180}, place.size()) : picture.rect());
        const std::string title = Format("{0}: {1}", steps[size_t(i)], Describe());
        painter.drawText(place.adjusted(8, 8, 0, 0), QString::fromStdString(title));
        ConsoleLog(Format("{0}; {1}", title, cost));
        if (failure) break;
    }
    painter.end();
    film.save(QString::fromStdString(path));
    if (failure) std::rethrow_exception(failure);
}

}  // namespace

int main(int count, char** texts) {
    std::vector<std::string> arguments(texts + 1, texts + count);
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    try {
        DebugPrint::Instance().Init(false);
        DataManager::Load();
        UserDataManager::Instance();  // this loads the player's language, so it must come before SelectLocale
        const bool isKorean = std::erase(arguments, "--korean") > 0;
        LocalizationManager::SelectLocale(isKorean ? LocaleType::KO_KR : LocaleType::EN_US);
        Layout sheet = ExtractLayout(arguments);
        BackendLink::Instance().TakeOptions(arguments);
        const SceneType start = std::erase(arguments, "--title")      ? SceneType::TITLE
                                : std::erase(arguments, "--lobby")    ? SceneType::LOBBY
                                : std::erase(arguments, "--editor")   ? SceneType::LEVEL_EDITOR
                                : std::erase(arguments, "--testroom") ? SceneType::TEST_ROOM
                                                                      : SceneType::IN_GAME;
        if (start == SceneType::TITLE) sheet.IsLive = true;  // the title screen waits for servers
        const MatchChoice choice = MatchChoice::TakeOptions(arguments);
        if (arguments.size() < 2 || arguments[0].starts_with("--"))
            throw std::runtime_error(
                Format("film [--korean] [--live] [--fine] [--close | --size 2400x1080] [--title | --lobby | "
                       "--editor | --testroom] [OPTIONS] FILE.png \"SECONDS KEY+KEY\" ...\n{0}",
                    MatchChoice::Options));
        Film(arguments[0], {arguments.begin() + 1, arguments.end()}, choice, start, sheet);
    } catch (...) {
        LogCurrentException("Filming failed");
        return 1;
    }
}
