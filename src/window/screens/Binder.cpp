#include "screens/Binder.h"

#include "core/Text.h"
#include "screens/Screen.h"
#include "screens/items/Element.h"
#include "screens/items/Settings.h"

namespace Orvanta {

namespace {

bool HasOtherView(const GameObject& object, const View& than) {
    const std::vector<Component*>& all = object.Components();
    return std::any_of(all.begin(), all.end(),
        [&than](const Component* each) { return each != &than && dynamic_cast<const View*>(each); });
}

void FindNamed(
    std::string_view name, const GameObject& in, const View& owner, std::vector<GameObject*>& found) {
    for (GameObject* child : in.Children()) {
        if (child->Name() == name) found.push_back(child);
        if (!HasOtherView(*child, owner)) FindNamed(name, *child, owner, found);
    }
}

}  // namespace

void Binder::Bind(View& view, std::string& problems) {
    if (std::exchange(view._bound, true)) return;
    Binder binder(view, problems);
    for (const Pass pass : {Pass::Views, Pass::Others}) {
        binder._pass = pass;
        for (const View::Binding binding : view._bindings) binding(view, binder);
    }
}

std::vector<GameObject*> Binder::Find(std::string_view name) const {
    std::vector<GameObject*> found;
    FindNamed(name, _view.Object(), _view, found);
    return found;
}

View* Binder::AddView(GameObject& object, std::string_view className) {
    const ComponentType* type = ComponentType::Find(className);
    if (!type || !dynamic_cast<View*>(&type->Example())) return nullptr;
    View& view = dynamic_cast<View&>(type->Make());
    object.Attach(view);
    const QQuickItem& item = *Element::Of(object)->Item();
    ReadSettings(view, *type, SettingsOf(item, *type), _problems);
    Bind(view, _problems);
    return &view;
}

void Binder::Report(std::string_view name, std::string_view problem, std::string_view what) {
    _problems += Format("\n  {0}.{1}: {2}", _view.ClassName(), name, problem);
    if (!what.empty()) _problems += Format(" {0}", what);
}

}  // namespace Orvanta
