#pragma once

#include <array>
#include <map>

#include "core/EnumNames.h"
#include "core/TypeName.h"
#include "screens/Widget.h"

namespace Orvanta {

class View;

// Binds the fields of a view to the items of the same names. The items are looked for inside the view's own
// item, but not inside other views in it.
//
//     Button _btnClose;                   the item `_btnClose`
//     std::vector<Toggle> _tabs;          all items named `_tabs`, in their order in the file
//     std::array<Toggle, 3> _tabs;        the same, if there are exactly 3
//     std::map<League, Image> _badges;    all items named `_badges`, by their property `key`, such as "Gold"
//     Ref<ProfileView> _profile;          the item's component of this type; a missing view is added
//     Ref<GameObject> _effects;           the item's object
class Binder {
public:
    // Binds the fields of a view. If a field refers to another view, but the item with the field's name has
    // no such view yet, one is added to the item, and its fields are bound too. Appends a line to `problems`
    // for each item that is missing or has the wrong type.
    static void Bind(View& view, std::string& problems);

    template <class... Fields>
    void BindFields(std::string_view names, Fields&... fields) {
        (BindField(NextName(names), fields, Presence::Required), ...);
    }
    template <class... Fields>
    void BindOptionalFields(std::string_view names, Fields&... fields) {
        (BindField(NextName(names), fields, Presence::Optional), ...);
    }

private:
    // The first pass can add missing views. The second pass then ignores the items inside these views.
    enum class Pass { Views, OtherFields };
    enum class Presence { Required, Optional };

    template <class T>
    static constexpr bool IsRefToView(const Ref<T>*) {
        return std::derived_from<T, View>;
    }
    static constexpr bool IsRefToView(const void*) { return false; }
    // Returns true if T is a reference to a view, or a container of such references.
    template <class T>
    static constexpr bool RefersToViews() {
        if constexpr (requires { typename T::mapped_type; })
            return RefersToViews<typename T::mapped_type>();
        else if constexpr (requires { typename T::value_type; })
            return RefersToViews<typename T::value_type>();
        else
            return IsRefToView(static_cast<const T*>(nullptr));
    }

    Binder(View& view, std::string& problems) : _view(view), _problems(problems) {}

    template <class T>
    void BindField(std::string_view name, T& field, Presence presence) {
        const Pass passOfField = RefersToViews<T>() ? Pass::Views : Pass::OtherFields;
        if (passOfField != _pass) return;
        const std::vector<GameObject*> found = FindObjects(name);
        if (found.empty()) {
            if (presence == Presence::Required) Report(name, "there is no such item");
            return;
        }
        if constexpr (requires { typename T::mapped_type; }) {  // std::map
            for (GameObject* object : found) {
                typename T::key_type key{};
                if (ReadKey(*object, key))
                    BindTo(name, *object, field[key]);
                else
                    Report(name, "an item has no valid property `key`");
            }
        } else if constexpr (requires { field.emplace_back(); }) {  // std::vector
            for (GameObject* object : found) BindTo(name, *object, field.emplace_back());
        } else if constexpr (requires { field.max_size(); }) {  // std::array
            if (found.size() != field.size()) ReportCount(name, field.size(), found.size());
            for (size_t i = 0; i < std::min(found.size(), field.size()); ++i)
                BindTo(name, *found[i], field[i]);
        } else {
            BindTo(name, *found.front(), field);
        }
    }

    template <std::derived_from<Widget> T>
    void BindTo(std::string_view name, GameObject& object, T& field) {
        field = T(object);
        if (!T::Fits(*field.Item())) ReportWrongType(name, TypeName<T>());
    }
    void BindTo(std::string_view /*name*/, GameObject& object, Ref<GameObject>& field) { field = &object; }
    template <class T>
    void BindTo(std::string_view name, GameObject& object, Ref<T>& field) {
        field = object.Get<T>();
        if constexpr (std::derived_from<T, View>)
            if (!field) field = dynamic_cast<T*>(AddView(object, TypeName<T>()));
        if (!field) ReportMissingComponent(name, TypeName<T>());
    }

    template <class Key>
    static bool ReadKey(const GameObject& object, Key& key) {
        const std::string text = Widget(object).Setting("key");
        if (text.empty()) return false;
        if constexpr (std::is_enum_v<Key>) {
            const std::optional<Key> value = EnumFromName<Key>(text);
            key = value.value_or(Key{});
            return value.has_value();
        } else if constexpr (std::integral<Key>) {
            key = Key(std::stoll(text));
            return true;
        } else {
            key = text;
            return true;
        }
    }

    std::vector<GameObject*> FindObjects(std::string_view name) const;
    View* AddView(GameObject& object, std::string_view className);
    void Report(std::string_view field, std::string_view problem);
    void ReportCount(std::string_view field, size_t expected, size_t found);
    void ReportWrongType(std::string_view field, std::string_view expected);
    void ReportMissingComponent(std::string_view field, std::string_view component);

    View& _view;
    std::string& _problems;
    Pass _pass = Pass::Views;
};

}  // namespace Orvanta
