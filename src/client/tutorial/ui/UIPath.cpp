#include "tutorial/ui/UIPath.h"

#include <algorithm>

#include "core/Text.h"
#include "foundations/DebugPrint.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// Returns whether an object matches a part of a path. The names of screens end with "(Clone)".
static bool MatchesName(const GameObject& object, const std::string& name) {
    return object.Name() == name || object.Name() == name + "(Clone)" ||
           object.Name() + " " + Widget(object).Setting("key") == name;
}

Widget FindUIElement(UILayerType layer, std::string_view uiPath) {
    const GameObject* found = &UIManager::Instance().GetUILayer(layer).Object();
    for (const std::string& name : Split(uiPath, "/")) {
        const auto& children = found->Children();
        const auto child = std::ranges::find_if(
            children, [&name](const GameObject* object) { return MatchesName(*object, name); });
        if (child == children.end()) {
            DebugPrint::LogError(
                "FindUIElement", "UI Element is not found. Please check the path {0}/{1}", layer, uiPath);
            return {};
        }
        found = *child;
    }
    return Widget(*found);
}

}  // namespace Orvanta
