#pragma once

#include <algorithm>
#include <map>

#include "screens/Screen.h"

namespace Orvanta {

// Keeps a view for each object of a changing list, such as a health bar for each runner.
template <std::derived_from<View> ObjectView, class Object>
class ViewPerObject {
public:
    // Creates the missing views below `parent`, and destroys the views of objects that aren't in the list any
    // more. Then calls `show` for each view with its object.
    template <class Show>
    void Update(const std::vector<Object*>& objects, const Widget& parent, const Show& show) {
        std::erase_if(_views, [&objects](const auto& entry) {
            const auto& [object, view] = entry;
            const bool isListed = std::ranges::find(objects, object) != objects.end();
            if (!isListed && view) view->Object().Destroy();
            return !isListed;
        });
        for (Object* object : objects) {
            Ref<ObjectView>& view = _views[object];
            if (!view) view = &View::Create<ObjectView>(&parent.Object());
            show(*view, *object);
        }
    }

private:
    std::map<const Object*, Ref<ObjectView>> _views;
};

}  // namespace Orvanta
