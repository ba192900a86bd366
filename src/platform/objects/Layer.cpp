#include "objects/Layer.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "assets/Assets.h"
#include "core/Json.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

// The names of all layers, and for each layer, the layers with which it collides. The file
// collision_layers.json lists the opposite: for each layer, the layers with which it doesn't collide.
struct CollisionLayers {
    static constexpr AssetSource Source{.Extension = ".json"};
    static CollisionLayers FromFile(const AssetFile& file);

    size_t NumberOf(std::string_view name) const {
        const auto found = std::ranges::find(names, name);
        if (found == names.end())
            throw std::runtime_error(Format("no layer '{0}' among: {1}", name, Join(names, ", ")));
        return size_t(found - names.begin());
    }
    void PreventCollisions(size_t a, size_t b) {
        collidingLayers[a].Bits &= ~(1u << b);
        collidingLayers[b].Bits &= ~(1u << a);
    }

    std::vector<std::string> names;
    std::array<LayerMask, 32> collidingLayers;
};

CollisionLayers CollisionLayers::FromFile(const AssetFile& file) {
    CollisionLayers layers;
    const Json content = ParseJson(file.Content, file.Path);
    for (const auto& [name, excludedLayers] : content.items()) layers.names.push_back(name);
    if (layers.names.size() > layers.collidingLayers.size()) throw std::runtime_error("more than 32 layers");
    layers.collidingLayers.fill(LayerMask::All());
    for (const auto& [name, excludedLayers] : content.items())
        for (const auto& excluded : excludedLayers.get<std::vector<std::string>>())
            layers.PreventCollisions(layers.NumberOf(name), layers.NumberOf(excluded));
    return layers;
}

// Shared by all game instances.
const CollisionLayers& Layers() {
    static const Asset<CollisionLayers> layers = Assets().Load<CollisionLayers>("collision_layers");
    return *layers;
}

}  // namespace

Layer::Layer(std::string_view name) : _number(uint8_t(Layers().NumberOf(name))) {}

std::string_view Layer::Name() const {
    return Layers().names[_number];
}

LayerMask Layer::CollidingLayers() const {
    return Layers().collidingLayers[_number];
}

}  // namespace Orvanta
