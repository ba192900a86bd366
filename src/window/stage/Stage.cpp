/*
 * Shows the game world as a QML scene in the window. After each frame, the camera is copied into
 * the view first, and then models, tiles, lines, texts and particles update themselves.
 */
#include "stage/Stage.h"

#include <QtQuick/QQuickItem>
#include <stdexcept>

#include "app/Desktop.h"
#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "stage/QmlFactory.h"
#include "stage/StageSpace.h"
#include "stage/show/Lines.h"
#include "stage/show/Models.h"
#include "stage/show/Particles.h"
#include "stage/show/Texts.h"
#include "stage/show/Tiles.h"
#include "view/CameraRig.h"

namespace Orvanta {

struct Stage::Parts final : Listener<FrameEndedEvent> {
    explicit Parts(GameWindow& window) : factory(window.Engine()), view(factory.Make("StageView")) {
        auto* item = qobject_cast<QQuickItem*>(view.get());
        if (!item) throw std::runtime_error("can't create StageView.qml; the log contains the reason");
        item->setParentItem(&window.StageArea());
        StartListening();
    }

    void OnEvent(const FrameEndedEvent& /*frame*/) override {
        const Camera camera = Cameras().MainWithShake();
        // Twice OrthographicSize is the height in cells: a size of 5 gives 2 * 5 * 100 = 1000
        // stage units. A perspective camera passes 0.
        const float orthographicHeight = camera.Orthographic ? 2 * camera.OrthographicSize * StageUnits : 0;
        view->setProperty("cameraPosition", ToStage(camera.Position));
        view->setProperty("cameraRotation", ToStage(camera.Rotation));
        view->setProperty("fieldOfView", camera.FieldOfView);
        view->setProperty("orthographicHeight", orthographicHeight);
        models.Show(camera);
        tiles.Show(camera);
        lines.Show();
        texts.Show(camera);
        particles.Show();
    }

    // Order matters, as members are built from top to bottom and destroyed in reverse. `world`
    // needs the factory and the view, the members below need `world`, and `models` also needs
    // `particles`.
    QmlFactory factory;
    std::unique_ptr<QObject> view;
    StageWorld world{factory, *view->property("world").value<QObject*>()};
    Particles particles{world};
    Models models{world, particles};
    Tiles tiles{world};
    Lines lines{world};
    Texts texts{world};
};

Stage::Stage(GameWindow& window) : _parts(std::make_unique<Parts>(window)) {
    SetQuality(HasGraphicsCard() ? StageQuality::High : StageQuality::Low);
}
Stage::~Stage() = default;

void Stage::SetQuality(StageQuality quality) {
    // QML gets the enum's number, from 0 for Low to 3 for Ultra, so reordering StageQuality
    // changes what it receives.
    _parts->view->setProperty("quality", int(quality));
}

}  // namespace Orvanta
