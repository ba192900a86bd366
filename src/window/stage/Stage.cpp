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
#include "stage/show/Puffs.h"
#include "stage/show/Texts.h"
#include "stage/show/Tiles.h"
#include "view/CameraRig.h"

namespace Orvanta {

struct Stage::Parts final : Listener<FrameEndedEvent> {
    explicit Parts(GameWindow& window) : files(window.Engine()), view(files.Make("StageView")) {
        auto* item = qobject_cast<QQuickItem*>(view.get());
        if (!item) throw std::runtime_error("the stage can't be shown; the log says why");
        item->setParentItem(&window.StageArea());
        StartListening();
    }

    void OnEvent(const FrameEndedEvent& /*frame*/) override {
        const Camera camera = Cameras().MainWithShake();
        view->setProperty("eyePlace", ToStage(camera.Position));
        view->setProperty("eyeTurn", ToStage(camera.Rotation));
        view->setProperty("fieldOfView", camera.FieldOfView);
        view->setProperty("flatHeight", camera.Orthographic ? 2 * camera.OrthographicSize * StageUnits : 0);
        models.Show(camera);
        tiles.Show(camera);
        lines.Show();
        texts.Show(camera);
        puffs.Show();
    }

    QmlFactory files;
    std::unique_ptr<QObject> view;
    StageWorld world{files, *view->property("world").value<QObject*>()};
    Puffs puffs{world};
    Models models{world, puffs};
    Tiles tiles{world};
    Lines lines{world};
    Texts texts{world};
};

Stage::Stage(GameWindow& window) : _parts(std::make_unique<Parts>(window)) {
    SetQuality(HasGraphicsCard() ? StageQuality::High : StageQuality::Low);
}
Stage::~Stage() = default;

void Stage::SetQuality(StageQuality quality) {
    _parts->view->setProperty("quality", int(quality));
}

}  // namespace Orvanta
