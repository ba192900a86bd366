#include "presentation/SceneScreens.h"

#include <nlohmann/json.hpp>

#include "core/EnumNames.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

SceneScreens SceneScreens::FromFile(const AssetFile& file) {
    SceneScreens screens;
    const Json layers = ParseJson(file.Content, file.Path);
    for (const auto& [layer, names] : layers.items()) {
        const std::optional<UILayerType> type = EnumFromName<UILayerType>(layer);
        if (type)
            names.get_to(screens.Layers[*type]);
        else
            ConsoleLog(LogLevel::Error, Format("{0}: there is no layer '{1}'", file.Path, layer));
    }
    return screens;
}

}  // namespace Orvanta
