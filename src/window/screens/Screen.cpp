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
PerGameInstance<std::map<std::string, QPointer<QQmlComponent>, std::less<>>> qmlFiles;

QQmlComponent& QmlFileOf(std::string_view className) {
    QPointer<QQmlComponent>& file = (*qmlFiles)[std::string(className)];
    if (file) return *file;
    const std::string path = FindQmlFile(className);
    if (path.empty()) throw std::runtime_error(Format("there is no {0}.qml", className));
    QQmlEngine& engine = Window().Engine();
    file = new QQmlComponent(&engine, QUrl::fromLocalFile(QString::fromStdString(path)), &engine);
    return *file;
}

QQuickItem& CreateItem(std::string_view className, QQuickItem& parent) {
    QQmlComponent& file = QmlFileOf(className);
    if (file.isError()) throw std::runtime_error(file.errorString().trimmed().toStdString());
    // The parent is set before bindings are evaluated, since they may depend on it.
    QObject* created = file.createWithInitialProperties({{"parent", QVariant::fromValue(&parent)}});
    if (!created || file.isError()) throw std::runtime_error(file.errorString().trimmed().toStdString());
    QQuickItem* item = qobject_cast<QQuickItem*>(created);
    if (!item) throw std::runtime_error(Format("{0}.qml: the root must be an item", className));
    return *item;
}

// Adds the components that the item's file lists in the attached property Game.components.
void AddComponents(GameObject& object, const QQuickItem& item, std::string& problems) {
    const Game* properties = qobject_cast<Game*>(qmlAttachedPropertiesObject<Game>(&item, false));
    if (!properties) return;
    for (const QVariant& description : properties->Components) {
        QVariantMap settings = description.toMap();
        const std::string typeName = settings.take("type").toString().toStdString();
        const ComponentType* type = ComponentType::Find(typeName);
        if (!type) {
            problems += Format("\n  {0}: there is no component '{1}'", object.Name(), typeName);
            continue;
        }
        Component& component = type->Make();
        object.Attach(component);
        ReadSettings(component, *type, settings, problems);
    }
}

bool IsView(const ComponentType& type) {
    return dynamic_cast<const View*>(&type.DefaultInstance());
}

// Returns the type of the view class with this name. Throws std::logic_error if there is none.
const ComponentType& ViewTypeOf(std::string_view className) {
    const ComponentType* type = ComponentType::Find(className);
    if (!type) throw std::logic_error(Format("{0}.cpp needs REGISTER_COMPONENT({0})", className));
    if (!IsView(*type)) throw std::logic_error(Format("{0} doesn't derive from View", className));
    return *type;
}

// Returns whether the item is visible at first, according to its file. An item that fades in and out by
// itself has a property `shown`, which is then the result. For other items, call this while the items around
// them are visible: QQuickItem::isVisible returns false for all items in a hidden item.
bool StartsVisible(const QQuickItem& item) {
    const QVariant shown = item.property("shown");
    return shown.isValid() ? shown.toBool() : item.isVisible();
}

// Creates an object, with its components, for each named item inside `parentItem`. Call this while
// `parentItem` is visible, because StartsVisible needs that.
void CreateChildObjects(GameObject& parent, const QQuickItem& parentItem, std::string& problems) {
    for (QQuickItem* item : parentItem.childItems()) {
        const bool startsActive = StartsVisible(*item);
        // If the item is hidden, show it during the recursive call below, which needs it to be visible.
        const bool wasHidden = !item->isVisible();
        if (wasHidden) item->setVisible(true);
        GameObject* object = &parent;  // children of unnamed items get the same parent
        if (!item->objectName().isEmpty()) {
            object = &GameObject::Create(item->objectName().toStdString(), &parent, startsActive);
            Element::Attach(*object, *item, Element::ItemKind::Inside);
            AddComponents(*object, *item, problems);
        }
        CreateChildObjects(*object, *item, problems);
        if (wasHidden) item->setVisible(false);
    }
}

// Connects the object of a view with the view's root item, and creates objects for the named items inside.
void ConnectObjectsToItems(GameObject& object, QQuickItem& item, std::string& problems) {
    Element::Attach(object, item, Element::ItemKind::Root);
    AddComponents(object, item, problems);
    item.setVisible(true);
    CreateChildObjects(object, item, problems);
    item.setVisible(false);
}

// Creates a view of this type, adds it to `object`, and binds its fields to the items with the same names.
// `object` must already have its item and its child objects.
View& AddViewTo(
    GameObject& object, const QQuickItem& item, const ComponentType& type, std::string& problems) {
    View& view = dynamic_cast<View&>(type.Make());
    object.Attach(view);
    ReadSettings(view, type, SettingsOf(item, type), problems);
    Binder::Bind(view, problems);
    // Items in the file can have views of their own, which Game.components lists. Bind skips the views whose
    // fields are already bound.
    for (View* viewInside : object.GetAll<View>(Inactive::Include)) Binder::Bind(*viewInside, problems);
    return view;
}

}  // namespace

View& View::Create(std::string_view className, GameObject* parent, bool active) {
    const ComponentType& type = ViewTypeOf(className);
    // ConnectObjectsToItems checks which items in the view are visible at first. It couldn't do that inside a
    // hidden item, and the final parent may be hidden. So the item is created in a temporary parent, which is
    // visible and has the same size, so that layouts are right.
    QQuickItem& parentItem = Element::ParentItemIn(parent);
    QQuickItem temporaryParent(&Window().Canvas());
    temporaryParent.setSize(parentItem.size());
    QQuickItem& item = CreateItem(className, temporaryParent);
    constexpr bool isActiveAtFirst = false;                          // its components aren't complete yet
    const std::string objectName = Format("{0}(Clone)", className);  // named like the copy of a template
    GameObject& object = GameObject::Create(objectName, parent, isActiveAtFirst);
    try {
        std::string problems;
        ConnectObjectsToItems(object, item, problems);
        item.setParentItem(&parentItem);
        View& view = AddViewTo(object, item, type, problems);
        if (!problems.empty()) throw std::runtime_error(Format("{0}:{1}", FindQmlFile(className), problems));
        object.SetActive(active);
        return view;
    } catch (...) {
        object.DestroyNow();
        throw;
    }
}

std::vector<std::string_view> View::AllWithQmlFile() {
    std::vector<std::string_view> names;
    for (const ComponentType* type : ComponentType::All())
        if (IsView(*type) && !FindQmlFile(type->Name()).empty()) names.push_back(type->Name());
    return names;
}

// Returns a line for each view class that no QML file describes. The others are in `describedViews`.
static std::string FindUndescribedViews(const std::set<std::string, std::less<>>& describedViews) {
    std::string problems;
    for (const ComponentType* type : ComponentType::All())
        if (IsView(*type) && !describedViews.contains(type->Name()))
            problems +=
                Format("{0}: there is no {0}.qml, and no other file has an item for it\n", type->Name());
    return problems;
}

std::string View::FindProblemsInAll() {
    std::string problems = FindUnknownTextKeys();
    std::string_view currentView;
    std::set<std::string, std::less<>> describedViews;  // by their own QML file or that of another view
    // Collects the warnings that Qt logs about a QML file while its view is created.
    const LogRedirection capture([&](LogLevel level, std::string_view text) {
        if (level != LogLevel::Info) problems += Format("{0}: {1}\n", currentView, text);
    });
    for (const std::string_view name : AllWithQmlFile()) {
        currentView = name;
        try {
            constexpr bool isActive = false;
            GameObject& object = Create(name, nullptr, isActive).Object();
            // The file can also describe other views, inside its own one.
            for (const View* view : object.GetAll<View>(Inactive::Include))
                describedViews.insert(view->ClassName());
            object.DestroyNow();
        } catch (const std::exception& error) {
            problems += Format("{0}\n", error.what());
        }
    }
    // The views in a file with an error are missing in `describedViews`. So undescribed views are only
    // reported once there are no other problems.
    return problems.empty() ? FindUndescribedViews(describedViews) : problems;
}

}  // namespace Orvanta
