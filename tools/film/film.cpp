// Plays by a script and puts pictures of it on one sheet, to see how a run looks:
//
//     film run.png "1 d" "0.2 d+space" "0.5 d" "0.4 d+c"
//
// Each step is how long keys are held, and ends with a picture. Options of the game come first; --close shows only the
// middle, --size 2400x1080 all of a window of that size, --title and --lobby begin there instead of in a race. --live plays in
// real time, as others on the network need it.
// docs/look.md says what else a step can do.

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
#include "app/DrawnPoints.h"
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
    bool IsClose = false;  // only the middle
    bool IsLive = false;
    bool IsFine = false;  // with what only a graphics card can afford

    QRect PlaceOf(int picture) const {
        const QPoint place(picture % Columns * Picture.width(), picture / Columns * Picture.height());
        return {place, Picture};
    }
};

// Takes "--close", "--live", "--fine" and "--size 2400x1080" out of the arguments.
Layout TakeLayoutFrom(std::vector<std::string>& arguments) {
    Layout sheet;
    sheet.IsClose = std::erase(arguments, "--close") > 0;
    sheet.IsLive = std::erase(arguments, "--live") > 0;
    sheet.IsFine = std::erase(arguments, "--fine") > 0;
    const auto option = std::find(arguments.begin(), arguments.end(), "--size");
    if (option == arguments.end()) return sheet;
    int width = 0, height = 0;
    if (option + 1 == arguments.end() || std::sscanf(option[1].c_str(), "%dx%d", &width, &height) != 2)
        throw std::runtime_error("--size needs one, like 2400x1080");
    arguments.erase(option, option + 2);
    sheet.Window = sheet.Picture = {width, height};
    sheet.Columns = 1;
    return sheet;
}

// They come and go only while they are drawn, by a sixtieth of a second with each picture or in real time. Says how many
// pictures that took.
int LetScreensSettle(GameWindow& window) {
    using namespace std::chrono;
    int drawn = 0;
    const auto counting = QObject::connect(
        &window.Quick(), &QQuickWindow::frameSwapped, &window.Quick(), [&drawn] { ++drawn; });
    const auto start = steady_clock::now();
    const auto passed = [start] { return steady_clock::now() - start; };
    while ((drawn < 20 || passed() < 300ms) && passed() < 3s) {
        window.Quick().update();
        QCoreApplication::processEvents();
        QCoreApplication::sendPostedEvents(
            nullptr, QEvent::DeferredDelete);  // which only a loop of its own would do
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

// As whoever the account in the data folder belongs to. The backend answers in real time.
void Enter(SceneType scene) {
    GameSceneManager::SetGameScene(scene);
    while (GameSceneManager::CurrentSceneType() == SceneType::LOADING) {
        Window().RunFrame(1. / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

// With a copy of one of the game's maps, or a new one.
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
            start == SceneType::IN_GAME ? DateTime() : Time().UtcNow());  // backends know what day it is
    GameWindow window({.Size = Vector2Int{sheet.Window.width(), sheet.Window.height()}});
    Stage stage(window);
    stage.SetQuality(sheet.IsFine ? StageQuality::High : StageQuality::Low);
    std::optional<RaceLoop> races;
    std::optional<PlayerAccount> account;
    std::optional<ClientServices> seat;
    window.Quick().show();
    if (start == SceneType::IN_GAME) {
        races.emplace(choice);
    } else if (start == SceneType::TEST_ROOM) {
        PlayerInput().Open();
        races.emplace(StayInTestRoom);
        while (GameSceneManager::CurrentSceneType() != start) window.RunFrame(1. / 60);
    } else {
        PlayerInput().Open();  // who is there looks at the mouse
        account.emplace();
        seat.emplace();
        Enter(start == SceneType::LEVEL_EDITOR ? SceneType::LOBBY : start);
        if (start == SceneType::LEVEL_EDITOR) EnterEditorWith(choice.Map);
    }
    Actor actor(window, choice.Map);
    DrawnPoints points(window);

    const QRect last = sheet.PlaceOf(int(steps.size()) - 1);
    QImage film(sheet.Columns * sheet.Picture.width(), last.bottom() + 1, QImage::Format_RGB32);
    film.fill(Qt::black);
    QPainter painter(&film);
    std::exception_ptr failure;  // of a step; the pictures before it show why
    for (int i = 0; i < int(steps.size()); ++i) {
        try {
            actor.Play(steps[size_t(i)]);
        } catch (...) {
            failure = std::current_exception();
        }
        LetScreensSettle(window);
        Post(FrameEndedEvent{});  // what follows other things has seen where they are now
        points.PerPicture();
        const std::clock_t before = std::clock();
        const int drawn = LetScreensSettle(window);
        const std::string cost = Format("{0:F1} ms of processor time and {1:F2} million points a picture",
            double(std::clock() - before) / CLOCKS_PER_SEC * 1000 / drawn, points.PerPicture());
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
        UserDataManager::Instance();  // brings a language of its own
        const bool isKorean = std::erase(arguments, "--korean") > 0;
        LocalizationManager::SelectLocale(isKorean ? LocaleType::KO_KR : LocaleType::EN_US);
        Layout sheet = TakeLayoutFrom(arguments);
        BackendLink::Instance().TakeOptions(arguments);
        const SceneType start = std::erase(arguments, "--title")      ? SceneType::TITLE
                                : std::erase(arguments, "--lobby")    ? SceneType::LOBBY
                                : std::erase(arguments, "--editor")   ? SceneType::LEVEL_EDITOR
                                : std::erase(arguments, "--testroom") ? SceneType::TEST_ROOM
                                                                      : SceneType::IN_GAME;
        if (start == SceneType::TITLE) sheet.IsLive = true;  // it waits for others
        const MatchChoice choice = MatchChoice::TakeOptions(arguments);
        if (arguments.size() < 2 || arguments[0].starts_with("--"))
            throw std::runtime_error(
                Format("film [--korean] [--live] [--fine] [--close | --size 2400x1080] [--title | --lobby | "
                       "--editor | --testroom] [OPTIONS] FILE.png \"SECONDS KEY+KEY\" ...\n{0}",
                    MatchChoice::Options));
        Film(arguments[0], {arguments.begin() + 1, arguments.end()}, choice, start, sheet);
    } catch (...) {
        LogCurrentException("There is no film");
        return 1;
    }
}
