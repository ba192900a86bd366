#include "tutorial/ui/UIPath.h"

#include <algorithm>

#include "core/Text.h"
#include "foundations/DebugPrint.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// Returns whether an object matches one part of a path. The part is the object's name, or its name and its
// key, such as "_toggleMaps MyMaps". The names of screens end with "(Clone)", which paths leave out.
static bool MatchesPathPart(const GameObject& object, const std::string& part) {
    if (object.Name() == part || object.Name() == part + "(Clone)") return true;
    const std::string nameAndKey = object.Name() + " " + Widget(object).Setting("key");
    return nameAndKey == part;
}

Widget FindUIElement(UILayerType layer, std::string_view uiPath) {
    const GameObject* found = &UIManager::Instance().GetUILayer(layer).Object();
    for (const std::string& part : Split(uiPath, "/")) {
        const auto& children = found->Children();
        const auto child = std::ranges::find_if(
            children, [&part](const GameObject* object) { return MatchesPathPart(*object, part); });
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
