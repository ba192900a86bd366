/*
 * Fills the fields of a view by running its stored bindings against a temporary Binder, which
 * searches the object tree below the view by name. A view that is added on the way is bound
 * completely before the outer view continues. Both append to the same problem text, so one call
 * reports on the whole nest.
 */
#include "screens/Binder.h"

#include "core/Text.h"
#include "screens/Screen.h"
#include "screens/items/Element.h"
#include "screens/items/Settings.h"

namespace Orvanta {

namespace {

bool HasOtherView(const GameObject& object, const View& view) {
    return std::ranges::any_of(object.Components(), [&view](const Component* component) {
        return component != &view && dynamic_cast<const View*>(component);
    });
}

// Appends the objects below `parent` that have this name to `found`. Objects inside another view are left
// out, since they belong to that view.
void CollectObjects(
    std::string_view name, const GameObject& parent, const View& view, std::vector<GameObject*>& found) {
    for (GameObject* child : parent.Children()) {
        // The name is compared before the check for another view, so an item that carries a view
        // can itself be found; only its contents are skipped. Parents come before their children,
        // which gives lists their order.
        if (child->Name() == name) found.push_back(child);
        if (!HasOtherView(*child, view)) CollectObjects(name, *child, view, found);
    }
}

}  // namespace

void Binder::Bind(View& view, std::string& problems) {
    if (view._isBound) return;
    view._isBound = true;
    Binder binder(view, problems);
    // Every binding runs twice, and BindField skips the fields that don't belong to the current
    // pass.
    for (const Pass pass : {Pass::Views, Pass::OtherFields}) {
        binder._pass = pass;
        for (const View::Binding& bind : view._bindings) bind(binder);
    }
}

std::vector<GameObject*> Binder::FindObjects(std::string_view name) const {
    std::vector<GameObject*> found;
    CollectObjects(name, _view.Object(), _view, found);
    return found;
}

View* Binder::AddView(GameObject& object, std::string_view className) {
    // On null, BindTo reports the component as missing.
    const ComponentType* type = ComponentType::Find(className);
    if (!type || !dynamic_cast<View*>(&type->DefaultInstance())) return nullptr;
    View& view = dynamic_cast<View&>(type->Make());
    object.Attach(view);
    const QQuickItem& item = *Element::Of(object)->Item();
    ReadSettings(view, *type, SettingsOf(item, *type), _problems);
    Bind(view, _problems);
    return &view;
}

void Binder::Report(std::string_view field, std::string_view problem) {
    // With 2 items for an array of 3, `_tabs` adds a line ending in "_tabs: expected 3 items,
    // found 2".
    _problems += Format("\n  {0}.{1}: {2}", _view.ClassName(), field, problem);
}

void Binder::ReportCount(std::string_view field, size_t expected, size_t found) {
    Report(field, Format("expected {0} items, found {1}", expected, found));
}

void Binder::ReportWrongType(std::string_view field, std::string_view expected) {
    Report(field, Format("the item is no {0}", expected));
}

void Binder::ReportMissingComponent(std::string_view field, std::string_view component) {
    Report(field, Format("the item has no {0}", component));
}

}  // namespace Orvanta
