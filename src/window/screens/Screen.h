#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "objects/templates/ComponentType.h"
#include "screens/Binder.h"
#include "screens/Widgets.h"

// Binds the fields of a view to the items of the same names in its QML file; see Binder.h. Use it inside the
// class, after the fields.
#define BIND(...) ORVANTA_BIND(BindFields, __VA_ARGS__)
// Like BIND, for fields that stay null if the view's QML file has no item of the same name.
#define BIND_OPTIONAL(...) ORVANTA_BIND(BindOptionalFields, __VA_ARGS__)

namespace Orvanta {

// A part of the screen that has its own class, such as a panel, a badge or a slot of a list. The QML file of
// the same name describes what it looks like.
//
//     class RankSlot final : public View {
//         Text _name;
//         Button _open;
//         BIND(_name, _open)
//
//         void OnCreated() override;
//     };
//     REGISTER_COMPONENT(RankSlot)  // in RankSlot.cpp
//
// Each named item in the file gets a scene object below the view's own one, which can have components like
// any other. Before OnCreated is called, the fields are bound, and TEMPLATE_FIELDS are set to the values of
// the properties that the file declares for them.
class View : public Component {
public:
    // Creates a view and its object, which is named after the class: "RankSlot(Clone)". The object becomes
    // the last child of `parent`, or of the active scene if `parent` is null. OnCreated runs before this
    // function returns or, if the object isn't active yet, when it becomes active for the first time. Throws
    // std::runtime_error with a list of all problems in the QML file.
    static View& Create(std::string_view className, GameObject* parent = nullptr, bool active = true);
    template <std::derived_from<View> T>
    static T& Create(GameObject* parent = nullptr, bool active = true) {
        return dynamic_cast<T&>(Create(TypeName<T>(), parent, active));
    }

    // Returns the names of all view classes that have a QML file of the same name. View classes without such
    // a file are left out: each of them belongs to an item inside the file of another view.
    static std::vector<std::string_view> AllWithQmlFile();

    // Creates all views of the program without activating them, to check their QML files. Returns a line for
    // each problem, including Qt's warnings and the keys of translated texts that don't exist.
    static std::string FindProblemsInAll();

    Widget Self() const { return Widget(Object()); }

protected:
    using Binding = std::function<void(Binder&)>;
    struct AddBinding {
        AddBinding(View& view, Binding binding) { view._bindings.push_back(std::move(binding)); }
    };

private:
    friend class Binder;

    std::vector<Binding> _bindings;  // one for each BIND and BIND_OPTIONAL in its class and base classes
    bool _isBound = false;
};

// A view that fills its parent. The root item of its file is usually a `ScreenFrame` or based on one.
class Screen : public View {};

}  // namespace Orvanta

// Adds a member without data, whose constructor stores how to bind the fields.
#define ORVANTA_BIND(Function, ...)                              \
    [[no_unique_address]] Orvanta::View::AddBinding _##Function{ \
        *this, [this](Orvanta::Binder& binder) { binder.Function(#__VA_ARGS__, __VA_ARGS__); }};
