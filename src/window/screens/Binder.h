#pragma once

#include <array>
#include <map>

#include "core/EnumNames.h"
#include "core/TypeName.h"
#include "screens/Widget.h"

namespace Orvanta {

class View;

// Looks for the items that the fields of a view are named after. They lie in its own item, but not inside of another
// view in there.
//
//     Button _btnClose;                      the item `_btnClose`
//     std::vector<Toggle> _tabs;             all items called `_tabs`, in their order; an array wants as many
//     std::map<League, Image> _badges;       the same, each with its `key`: "Gold"
//     Ref<ProfileView> _profile;             that component of the item; a view is put there if it has none
//     Ref<GameObject> _effects;              the item's object
class Binder {
public:
    // Binds a view and those that its fields put there. Adds to the problems what is missing or of another kind.
    static void Bind(View& view, std::string& problems);

    template <class... Fields>
    void BindFields(std::string_view names, Fields&... fields) {
        (BindField(NextName(names), fields, false), ...);
    }
    template <class... Fields>
    void BindOptionalFields(std::string_view names, Fields&... fields) {
        (BindField(NextName(names), fields, true), ...);
    }

private:
    // Views come first, as the others aren't looked for inside of them.
    enum class Pass { Views, Others };

    template <class T>
    static constexpr bool LeadsToView(const Ref<T>*) {
        return std::derived_from<T, View>;
    }
    static constexpr bool LeadsToView(const void*) { return false; }
    template <class T>
    static constexpr bool HoldsViews() {
        if constexpr (requires { typename T::mapped_type; })
            return HoldsViews<typename T::mapped_type>();
        else if constexpr (requires { typename T::value_type; })
            return HoldsViews<typename T::value_type>();
        else
            return LeadsToView(static_cast<const T*>(nullptr));
    }

    Binder(View& view, std::string& problems) : _view(view), _problems(problems) {}

    template <class T>
    void BindField(std::string_view name, T& field, bool optional) {
        if ((_pass == Pass::Views) != HoldsViews<T>()) return;
        const std::vector<GameObject*> found = Find(name);
        if (found.empty()) {
            if (!optional) Report(name, "there is no such item");
            return;
        }
        if constexpr (requires { typename T::mapped_type; }) {
            for (GameObject* object : found) {
                typename T::key_type key{};
                if (ReadKey(*object, key))
                    BindTo(name, *object, field[key]);
                else
                    Report(name, "the `key` of an item is missing or wrong");
            }
        } else if constexpr (requires { field.emplace_back(); }) {
            for (GameObject* object : found) BindTo(name, *object, field.emplace_back());
        } else if constexpr (requires { field.max_size(); }) {
            if (found.size() != field.size()) Report(name, "there are too many or too few of them");
            for (size_t i = 0; i < std::min(found.size(), field.size()); ++i)
                BindTo(name, *found[i], field[i]);
        } else {
            BindTo(name, *found.front(), field);
        }
    }

    template <std::derived_from<Widget> T>
    void BindTo(std::string_view name, GameObject& object, T& field) {
        field = T(object);
        if (!T::Fits(*field.Item())) Report(name, "the item is no", TypeName<T>());
    }
    void BindTo(std::string_view /*name*/, GameObject& object, Ref<GameObject>& field) { field = &object; }
    template <class T>
    void BindTo(std::string_view name, GameObject& object, Ref<T>& field) {
        field = object.Get<T>();
        if constexpr (std::derived_from<T, View>)
            if (!field) field = dynamic_cast<T*>(AddView(object, TypeName<T>()));
        if (!field) Report(name, "the item has no", TypeName<T>());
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

    std::vector<GameObject*> Find(std::string_view name) const;
    View* AddView(GameObject& object, std::string_view className);
    void Report(std::string_view name, std::string_view problem, std::string_view what = {});

    View& _view;
    std::string& _problems;
    Pass _pass = Pass::Views;
};

}  // namespace Orvanta
