/*
 * Collects the exhibits as names paired with functions that fill the current scene when they are
 * called. Folders are searched while the list is built, but a file is loaded only when its exhibit
 * is shown. A model file is then loaded once to find out its kind and size, and a function of
 * ModelExhibits shows it by name. Widgets are put on the window's canvas, while screens are
 * created by View and share a UIManager that is kept between calls.
 */
#include "Exhibits.h"

#include <QtGui/QMatrix4x4>
#include <QtQml/QQmlComponent>
#include <QtQml/QQmlEngine>
#include <QtQuick/QQuickItem>
#include <QtQuick3D/QQuick3DGeometry>
#include <stdexcept>

#include "Demo.h"
#include "ModelExhibits.h"
#include "app/GameWindow.h"
#include "core/Files.h"
#include "objects/GameObject.h"
#include "presentation/UIManager.h"
#include "screens/Screen.h"

namespace Orvanta {

namespace {

std::unique_ptr<QObject> Make(const std::string& path) {
    QQmlComponent file(&Window().Engine(), QUrl::fromLocalFile(QString::fromStdString(path)));
    std::unique_ptr<QObject> made(file.create());
    // QQmlComponent returns null if the file can't be loaded or created. Its error text becomes
    // the exception's message.
    if (!made) throw std::runtime_error(file.errorString().trimmed().toStdString());
    return made;
}

// Keeps a QML item alive until its scene is unloaded.
class ShownItem final : public Component {
public:
    std::unique_ptr<QObject> Item;
};

void ShowWidget(const std::string& path, const std::string& name) {
    ShownItem& shown = GameObject::Create(name).Add<ShownItem>();
    shown.Item = Make(path);
    auto* item = qobject_cast<QQuickItem*>(shown.Item.get());
    // An object that isn't a visual item stays alive in the scene, but there is nothing to place
    // on the canvas.
    if (!item) return;
    item->setProperty("shown", true);
    // A missing property also reads as an empty text. Setting it then only adds a dynamic
    // property, which does no harm.
    if (item->property("text").toString().isEmpty()) item->setProperty("text", QString::fromStdString(name));
    QQuickItem& canvas = Window().Canvas();
    item->setParentItem(&canvas);
    // Both lengths are replaced even if only one is missing.
    if (item->width() <= 0 || item->height() <= 0) item->setSize({600, 300});
    if (item->size() != canvas.size())
        item->setPosition({(canvas.width() - item->width()) / 2, (canvas.height() - item->height()) / 2});
}

// Returns the size of a model's shapes, in cells.
QSizeF SizeOf(const QObject& model) {
    // Both corners start at (0, 0, 0), so the box includes the model's origin even if no shape
    // touches it.
    QVector3D low, high;
    for (const QQuick3DGeometry* mesh : model.findChildren<QQuick3DGeometry*>()) {
        const auto place = mesh->parent()->property("sceneTransform").value<QMatrix4x4>();
        for (const QVector3D& corner : {mesh->boundsMin(), mesh->boundsMax()}) {
            const QVector3D at = place.map(corner);
            for (int axis = 0; axis < 3; ++axis) {
                low[axis] = std::min(low[axis], at[axis]);
                high[axis] = std::max(high[axis], at[axis]);
            }
        }
    }
    // The width is measured evenly around the origin, 100 units to a cell: shapes from x = -50 to
    // 150 give half = 150 and a width of 3 cells. Tiny or empty models count as 2 x 1 cells, which
    // also keeps ShowModel from dividing by zero.
    const float half = std::max(-low.x(), high.x());
    return {std::max(2.f, half * 2 / 100), std::max(1.f, high.y() / 100)};
}

void ShowWhatItIs(const std::string& path, const std::string& name) {
    // This copy serves only to tell the kind and to measure, and is deleted on return. The first
    // matching test decides.
    const std::unique_ptr<QObject> model = Make(path);
    if (model->inherits("Orvanta::TileStyle")) return ShowTiles(name);
    if (model->property("motion").isValid()) return ShowRunner(name);
    if (model->property("span").isValid()) return ShowBackdrop(name);
    std::vector<std::string> clips;
    // Searches the descendants but not the model itself. A clip name that occurs in two of them is
    // listed twice.
    for (const QObject* each : model->findChildren<QObject*>())
        for (const QString& clip : each->property("clips").toMap().keys())
            clips.push_back(clip.toStdString());
    const QSizeF size = SizeOf(*model);
    // Models with this property are drawn as if they ran to the right.
    const float yaw = model->property("showsFace").isValid() ? 90 : 0;
    ShowModel(name, float(size.width()), float(size.height()), clips, yaw);
}

template <class Add>
void ForEachFile(const std::string& folder, const Add& add) {
    const std::string root = FolderNearProgram(folder);
    for (const std::string& file : ListFilesBelow(root)) {
        if (!file.ends_with(".qml")) continue;
        // Without a slash, rfind returns npos, and adding 1 wraps to 0, so the whole path is
        // taken.
        std::string name = file.substr(file.rfind('/') + 1);
        name.resize(name.size() - 4);
        add(PathBelow(root, file), name);
    }
}

// Shows a screen. Some screens need the other screens of UIManager. Creating these takes long, so they are
// kept until a screen has opened one of them.
void ShowScreen(std::string_view name) {
    static Ref<UIManager> others;
    static size_t atRest = 0;
    // Compared with atRest, this tells whether views have been added or removed since the
    // UIManager was created. The check happens when the next screen is shown, not when the change
    // occurs.
    const auto countShown = [] { return others->Object().GetAll<View>().size(); };
    if (others && (&UIManager::Instance() != &*others || countShown() != atRest))
        others->Object().DestroyNow();
    // Also true right after DestroyNow above, because the reference is empty once its object is
    // gone.
    if (!others) {
        others = &View::Create<UIManager>();
        atRest = countShown();
    }
    View::Create(name);
}

}  // namespace

std::vector<Exhibit> AllExhibits() {
    std::vector<Exhibit> all{{"Demo", StartDemo, 2.4f}, {"Lines", ShowLines}, {"AllRunners", ShowAllRunners}};
    ForEachFile("content/models", [&](const std::string& path, const std::string& name) {
        if (path.find("/parts/") == std::string::npos)
            all.push_back({name, [=] { ShowWhatItIs(path, name); }});
    });
    ForEachFile("src/window/widgets", [&](const std::string& path, const std::string& name) {
        all.push_back({name, [=] { ShowWidget(path, name); }, 0.1f, Exhibit::Widget});
    });
    // The function keeps a string_view, so the characters behind the names have to outlive the
    // list.
    for (const std::string_view name : View::AllWithQmlFile())
        all.push_back({std::string(name), [name] { ShowScreen(name); }, 0.5f, Exhibit::Screen});
    return all;
}

}  // namespace Orvanta
