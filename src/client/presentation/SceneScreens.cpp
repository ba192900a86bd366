#include "presentation/SceneScreens.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/EnumNames.h"
#include "core/Text.h"

namespace Orvanta {

SceneScreens SceneScreens::FromFile(const AssetFile& file) {
    SceneScreens screens;
    const Json layers = ParseJson(file.Content, file.Path);
    for (const auto& [layer, names] : layers.items()) {
        const std::optional<UILayerType> type = EnumFromName<UILayerType>(layer);
        if (!type) throw std::runtime_error(Format("{0}: there is no layer '{1}'", file.Path, layer));
        names.get_to(screens.Layers[*type]);
    }
    return screens;
}

}  // namespace Orvanta
