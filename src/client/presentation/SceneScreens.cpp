/*
 * Reads a scene's screen names from JSON into a map by layer, and logs and skips layers it doesn't
 * know.
 */
#include "presentation/SceneScreens.h"

#include <nlohmann/json.hpp>

#include "core/EnumNames.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

SceneScreens SceneScreens::FromFile(const AssetFile& file) {
    SceneScreens screens;
    const Json layers = ParseJson(file.Content, file.Path);
    // The order of layers in the file doesn't matter, because the map sorts them by UILayerType.
    // The order of names within a layer is kept.
    for (const auto& [layerName, screenNames] : layers.items()) {
        const std::optional<UILayerType> layer = EnumFromName<UILayerType>(layerName);
        if (layer)
            screenNames.get_to(screens.Layers[*layer]);
        else
            ConsoleLog(LogLevel::Error, Format("{0}: there is no layer '{1}'", file.Path, layerName));
    }
    return screens;
}

}  // namespace Orvanta
