#pragma once

#include "objects/templates/ComponentType.h"
#include "screens/Binder.h"
#include "screens/Widgets.h"

// Ties the fields of a view to the items of the same names in its file. Stands inside the class, after the fields.
#define BIND(...) ORVANTA_BIND(BindFields, __VA_ARGS__)
// The same for fields that stay none where the file has no such item.
#define BIND_OPTIONAL(...) ORVANTA_BIND(BindOptionalFields, __VA_ARGS__)

namespace Orvanta {

// Something on the screen with a class of its own: a list's slot, a badge, a panel. What it looks like stands in the
// QML file of the same name beside it.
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
// The named items in it are scene objects below its own, with the steps, look-ups and components of all others. When
// OnCreated runs, its fields are bound, and TEMPLATE_FIELDS have taken the values of the file's properties of the
// same names.
class View : public Component {
public:
    // A new one, named "RankSlot(Clone)", as the last child of the parent or else in the active scene. Its first steps
    // run before this returns, or else when its object first becomes active. A missing item, a wrong setting or a
    // mistake in the file is an error that names them all.
    static View& Create(std::string_view className, GameObject* parent = nullptr, bool active = true);
    template <std::derived_from<View> T>
    static T& Create(GameObject* parent = nullptr, bool active = true) {
        return dynamic_cast<T&>(Create(TypeName<T>(), parent, active));
    }

    // The names of those with a file of their own. The others are items in the files of views that have them as fields.
    static std::vector<std::string_view> All();

    // Reads the files of all views that the program knows and binds their fields, without running any step of theirs.
    // What is wrong, warnings of Qt included, comes back as text; empty is good.
    static std::string FindProblemsInAll();

    Widget Self() const { return Widget(Object()); }

protected:
    using Binding = void (*)(View&, Binder&);
    void AddBinding(Binding binding) { _bindings.push_back(binding); }

private:
    friend class Binder;

    std::vector<Binding> _bindings;  // one or two for each class that it derives from
    bool _bound = false;
};

// A view that covers what it is in. Its file begins with `ScreenFrame`.
class Screen : public View {};

}  // namespace Orvanta

#define ORVANTA_BIND(how, ...)                                                  \
    void how(Orvanta::Binder& binder) {                                         \
        binder.how(#__VA_ARGS__, __VA_ARGS__);                                  \
    }                                                                           \
    struct how##OfThisClass {                                                   \
        template <class Self>                                                   \
        how##OfThisClass(Self* self) {                                          \
            self->AddBinding([](Orvanta::View& view, Orvanta::Binder& binder) { \
                static_cast<Self&>(view).Self::how(binder);                     \
            });                                                                 \
        }                                                                       \
    };                                                                          \
    [[no_unique_address]] how##OfThisClass _##how##OfThisClass{this};
