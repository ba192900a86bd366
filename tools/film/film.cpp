// Plays by a script and puts pictures of it on one sheet, to see how a run looks:
//
//     film run.png "1 d" "0.2 d+space" "0.5 d" "0.4 d+c"
//
// Each step is how long keys are held, and ends with a picture. Options of the game come first; then --close shows only
// the middle. A step may begin elsewhere in the level: "@12,-3 0.5 d", or with a click on an item of a screen, by its name
// or its place: "click:_btnYes 0.3", "click:960,540 0.3".

#include <QtCore/QCoreApplication>
#include <QtGui/QImage>
#include <QtGui/QMouseEvent>
#include <QtGui/QPainter>
#include <QtQuick/QQuickItem>
#include <QtQuick/QQuickWindow>
#include <thread>

#include <cmath>

#include "app/GameWindow.h"
#include "controls/InputDevice.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "objects/GameObject.h"
#include "race/Races.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "stage/Stage.h"

using namespace Orvanta;

namespace {

constexpr int Columns = 3;
constexpr QSize Size{640, 360};

// What stays down from one step to the next isn't pressed again.
void Hold(InputDevice& hands, std::vector<std::string>& held, const std::vector<std::string>& keys) {
    const auto in = [](const auto& list, const auto& key) {
        return std::find(list.begin(), list.end(), key) != list.end();
    };
    const auto control = [](const std::string& key) {
        const Control found = Control::Find("<Keyboard>/" + key);
        if (!found) throw std::runtime_error("There is no key " + key);
        return found;
    };
    for (const std::string& key : held)
        if (!in(keys, key)) hands.Release(control(key));
    for (const std::string& key : keys)
        if (!in(held, key)) hands.Press(control(key));
    held = keys;
}

Vector2 PlaceFrom(const std::string& text) {
    const size_t comma = text.find(',');
    if (comma == text.npos) throw std::runtime_error("'" + text + "' is no place; use something like 12,-3");
    return {std::stof(text), std::stof(text.substr(comma + 1))};
}

void PutRunner(const std::string& place) {
    const Vector2 there = PlaceFrom(place);
    (*OVHeroController::Local)->NetworkCC().Teleport({there.x, there.y});
}

// On the item of that name, or at a place on the screen of 1920 x 1080, from its lower left corner.
void Click(GameWindow& window, const std::string& what) {
    QQuickItem& canvas = window.Canvas();
    QPointF there;
    if (std::isdigit(what[0])) {
        const Vector2 place = PlaceFrom(what);
        there = canvas.mapToScene({place.x, canvas.height() - place.y});
    } else {
        const auto* item = canvas.findChild<QQuickItem*>(QString::fromStdString(what));
        if (!item) throw std::runtime_error("No screen has an item " + what);
        there = item->mapToScene({item->width() / 2, item->height() / 2});
    }
    for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
        const Qt::MouseButton held = type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton;
        QMouseEvent event(type, there, window.Quick().mapToGlobal(there), Qt::LeftButton, held, {});
        QCoreApplication::sendEvent(&window.Quick(), &event);
        window.RunFrame(1. / 60);
    }
}

// They come and go only while they are drawn, by a sixtieth of a second with each picture or in real time.
void LetScreensSettle(GameWindow& window) {
    using namespace std::chrono;
    int drawn = 0;
    const auto counting = QObject::connect(
        &window.Quick(), &QQuickWindow::frameSwapped, &window.Quick(), [&drawn] { ++drawn; });
    const auto start = steady_clock::now();
    const auto passed = [start] { return steady_clock::now() - start; };
    while ((drawn < 20 || passed() < 300ms) && passed() < 3s) {
        window.Quick().update();
        QCoreApplication::processEvents();
        std::this_thread::sleep_for(2ms);
    }
    QObject::disconnect(counting);
}

std::string Describe() {
    const OVHeroController* runner = OVHeroController::Local->Get();
    if (!runner) return "no runner";
    return Format("{0} at {1}, speed {2}", runner->MovementState.Get(), runner->Object().Position(),
        Vector3(runner->Velocity()));
}

void Film(
    const std::string& path, const std::vector<std::string>& steps, const MatchChoice& choice, bool close) {
    Time().Drive({});
    GameWindow window;
    const Stage stage(window);
    const Races races(choice);
    window.Quick().show();
    const auto mayRun = [] { return *OVHeroController::Local && (*OVHeroController::Local)->Controllable; };
    for (int frame = 0; !mayRun() && frame < 1200; ++frame) window.RunFrame(1. / 60);

    InputDevice hands;
    std::vector<std::string> held;
    const int rows = (int(steps.size()) + Columns - 1) / Columns;
    QImage sheet(Size.width() * Columns, Size.height() * rows, QImage::Format_RGB32);
    sheet.fill(Qt::black);
    QPainter painter(&sheet);
    for (int i = 0; i < int(steps.size()); ++i) {
        std::vector<std::string> step = Split(steps[size_t(i)], " ");
        if (step[0].starts_with('@')) {
            PutRunner(step[0].substr(1));
            step.erase(step.begin());
        } else if (step[0].starts_with("click:")) {
            Click(window, step[0].substr(6));
            step.erase(step.begin());
        }
        Hold(hands, held, Split(step.size() > 1 ? step[1] : "", "+", EmptyPieces::Drop));
        for (int frame = 0; frame < std::lround(std::stof(step[0]) * 60); ++frame) window.RunFrame(1. / 60);
        LetScreensSettle(window);
        window.SavePicture(path);
        const QRect place({i % Columns * Size.width(), i / Columns * Size.height()}, Size);
        const QImage picture(QString::fromStdString(path));
        painter.drawImage(place, picture, close ? QRect({320, 180}, Size) : picture.rect());
        const std::string title = Format("{0}: {1}", steps[size_t(i)], Describe());
        painter.drawText(place.adjusted(8, 8, 0, 0), QString::fromStdString(title));
        ConsoleLog(title);
    }
    painter.end();
    sheet.save(QString::fromStdString(path));
}

}  // namespace

int main(int count, char** texts) {
    std::vector<std::string> arguments(texts + 1, texts + count);
    Peer peer;
    const Peer::Scope scope(peer);
    try {
        DataManager::Load();
        const MatchChoice choice = MatchChoice::TakeFrom(arguments);
        const bool close = !arguments.empty() && arguments[0] == "--close";
        if (close) arguments.erase(arguments.begin());
        if (arguments.size() < 2)
            throw std::runtime_error(
                "film [--map NAME] [--hero NAME] [--close] FILE.png \"SECONDS KEY+KEY\" ...");
        Film(arguments[0], {arguments.begin() + 1, arguments.end()}, choice, close);
    } catch (...) {
        LogCurrentException("There is no film");
        return 1;
    }
}
