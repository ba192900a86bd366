#include "screens/Screen.h"

#include <set>
#include <stdexcept>

#include "app/GameWindow.h"
#include "app/QmlFiles.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "core/Text.h"
#include "screens/Words.h"
#include "screens/items/Element.h"
#include "screens/items/Game.h"
#include "screens/items/Settings.h"

namespace Orvanta {

namespace {

// The compiled QML files of views, by class name. The window's engine owns them.
const PerGame<std::map<std::string, QPointer<QQmlComponent>, std::less<>>> files;

QQmlComponent& FileOf(std::string_view className) {
    QPointer<QQmlComponent>& file = (*files)[std::string(className)];
    if (file) return *file;
    const std::string path = FindQmlFile(className);
    if (path.empty()) throw std::runtime_error(Format("there is no {0}.qml", className));
    QQmlEngine& engine = Window().Engine();
    file = new QQmlComponent(&engine, QUrl::fromLocalFile(QString::fromStdString(path)), &engine);
    return *file;
}

QQuickItem& MakeItem(std::string_view className, QQuickItem& parent) {
    QQmlComponent& file = FileOf(className);
    if (file.isError()) throw std::runtime_error(file.errorString().trimmed().toStdString());
    // The parent is set before bindings are evaluated, since they may depend on it.
    QObject* made = file.createWithInitialProperties({{"parent", QVariant::fromValue(&parent)}});
    if (!made || file.isError()) throw std::runtime_error(file.errorString().trimmed().toStdString());
    QQuickItem* item = qobject_cast<QQuickItem*>(made);
    if (!item) throw std::runtime_error(Format("{0}.qml describes no item", className));
    return *item;
}

void AddComponents(GameObject& object, const QQuickItem& item, std::string& problems) {
    const Game* game = qobject_cast<Game*>(qmlAttachedPropertiesObject<Game>(&item, false));
    if (!game) return;
    for (const QVariant& each : game->Components) {
        QVariantMap settings = each.toMap();
        const std::string name = settings.take("type").toString().toStdString();
        const ComponentType* type = ComponentType::Find(name);
        if (!type) {
            problems += Format("\n  {0}: there is no component '{1}'", object.Name(), name);
            continue;
        }
        Component& component = type->Make();
        object.Attach(component);
        ReadSettings(component, *type, settings, problems);
    }
}

bool IsView(const ComponentType& type) {
    return dynamic_cast<const View*>(&type.Example());
}

bool IsShown(const QQuickItem& item) {
    const QVariant shown = item.property("shown");
    return shown.isValid() ? shown.toBool() : item.isVisible();
}

// Creates objects for the named items in an item, and their components. Makes each item visible meanwhile,
// because QQuickItem::isVisible returns false for all items in a hidden one.
void AddObjects(GameObject& object, const QQuickItem& around, std::string& problems) {
    for (QQuickItem* item : around.childItems()) {
        const bool shown = IsShown(*item), visible = item->isVisible();
        if (!visible) item->setVisible(true);
        GameObject* inside = &object;
        if (!item->objectName().isEmpty()) {
            inside = &GameObject::Create(item->objectName().toStdString(), &object, shown);
            Element::Attach(*inside, *item);
            AddComponents(*inside, *item, problems);
        }
        AddObjects(*inside, *item, problems);
        if (!visible) item->setVisible(false);
    }
}

}  // namespace

View& View::Create(std::string_view className, GameObject* parent, bool active) {
    const ComponentType* type = ComponentType::Find(className);
    if (!type) throw std::logic_error(Format("{0}.cpp needs REGISTER_COMPONENT({0})", className));
    if (!IsView(*type)) throw std::logic_error(Format("{0} is no View", className));

    // The item is created in a temporary parent, since its real one may be hidden: see AddObjects. The
    // temporary one has the same size, so that layouts are right.
    QQuickItem* const place = Element::Inside(parent);
    QQuickItem nursery(&Window().Canvas());
    nursery.setSize(place->size());
    QQuickItem& item = MakeItem(className, nursery);
    GameObject& object = GameObject::Create(Format("{0}(Clone)", className), parent, false);
    try {
        std::string problems;
        Element::Attach(object, item);
        AddComponents(object, item, problems);
        item.setVisible(true);
        AddObjects(object, item, problems);
        item.setVisible(false);
        item.setParentItem(place);
        View& view = dynamic_cast<View&>(type->Make());
        object.Attach(view);
        ReadSettings(view, *type, SettingsOf(item, *type), problems);
        Binder::Bind(view, problems);
        for (View* other : object.GetAll<View>(Inactive::Include)) Binder::Bind(*other, problems);
        if (!problems.empty()) throw std::runtime_error(Format("{0}:{1}", FindQmlFile(className), problems));
        object.SetActive(active);
        return view;
    } catch (...) {
        object.DestroyNow();
        throw;
    }
}

std::vector<std::string_view> View::All() {
    std::vector<std::string_view> names;
    for (const ComponentType* type : ComponentType::All())
        if (IsView(*type) && !FindQmlFile(type->Name()).empty()) names.push_back(type->Name());
    return names;
}

std::string View::FindProblemsInAll() {
    std::string problems = FindUnknownWords();
    std::string_view reading;
    std::set<std::string, std::less<>> seen;
    const LogSink before = ReplaceConsoleLog([&](LogLevel level, std::string_view text) {
        if (level != LogLevel::Info) problems += Format("{0}: {1}\n", reading, text);
    });
    for (const std::string_view name : All()) {
        reading = name;
        try {
            GameObject& object = Create(name, nullptr, false).Object();
            for (const View* view : object.GetAll<View>(Inactive::Include)) seen.insert(view->ClassName());
            object.DestroyNow();
        } catch (const std::exception& error) {
            problems += Format("{0}\n", error.what());
        }
    }
    ReplaceConsoleLog(before);
    // Views without a file of their own can only be checked if the files that may contain them are correct.
    if (!problems.empty()) return problems;
    for (const ComponentType* type : ComponentType::All())
        if (IsView(*type) && !seen.contains(type->Name()))
            problems +=
                Format("{0}: there is no {0}.qml, and no other file has an item for it\n", type->Name());
    return problems;
}

}  // namespace Orvanta
