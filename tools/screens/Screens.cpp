// Writes a picture of every screen and other view, as it looks before the game fills it:
//     orvanta-screens FOLDER [NAME...]

#include <cstdio>

#include "app/GameWindow.h"
#include "app/QmlFiles.h"
#include "core/Files.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "screens/Screen.h"
#include "tasks/Waits.h"

using namespace Orvanta;

namespace {

// All widgets at once.
class WidgetSheet final : public Screen {};
REGISTER_COMPONENT(WidgetSheet)

// A popup above a screen, and one of the screen's items lifted above both.
class PopupSheet final : public Screen {
    Button _lifted;
    BIND(_lifted)

    void OnStarted() override { _lifted.Lift(); }
};
REGISTER_COMPONENT(PopupSheet)

Task<> SavePictures(std::string folder, std::vector<std::string> names) {
    constexpr double untilItStandsStill = 0.5;
    for (const std::string& name : names) {
        View& view = View::Create(name);
        const Task<> still = UnscaledDelay(untilItStandsStill);
        co_await still;
        Window().SavePicture(PathIn(folder, name + ".png"));
        view.Object().DestroyNow();
    }
    Window().Quit();
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("Where to? orvanta-screens FOLDER [NAME...]"), 1;
    Peer peer;
    const Peer::Scope scope(peer);
    GameWindow window({.Size = {1920, 1080}});
    AddQmlFolder(QML_FOLDER);
    MakeFolder(arguments[1]);

    std::vector<std::string> names(arguments + 2, arguments + count);
    if (names.empty())
        for (const std::string_view name : View::All()) names.emplace_back(name);
    SavePictures(arguments[1], names);
    window.Run();
}
