#include "objects/Layer.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "assets/Assets.h"
#include "core/Json.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

// The names of all layers, and the layers with which each of them collides. For each layer, the file lists
// only those with which it doesn't collide.
struct CollisionLayers {
    static constexpr AssetSource Source{.Extension = ".json"};
    static CollisionLayers FromFile(const AssetFile& file);

    size_t Find(std::string_view name) const {
        const auto found = std::find(names.begin(), names.end(), name);
        if (found == names.end())
            throw std::runtime_error(Format("no layer '{0}' among: {1}", name, Join(names, ", ")));
        return size_t(found - names.begin());
    }

    std::vector<std::string> names;
    std::array<LayerMask, 32> colliding;
};

CollisionLayers CollisionLayers::FromFile(const AssetFile& file) {
    CollisionLayers layers;
    const Json excludedLayers = ParseJson(file.Content, file.Path);
    for (const auto& [name, others] : excludedLayers.items()) layers.names.push_back(name);
    if (layers.names.size() > layers.colliding.size()) throw std::runtime_error("more than 32 layers");
    layers.colliding.fill(LayerMask::All());
    for (const auto& [name, others] : excludedLayers.items()) {
        for (const auto& other : others.get<std::vector<std::string>>()) {
            const size_t a = layers.Find(name), b = layers.Find(other);
            layers.colliding[a].Bits &= ~(1u << b);
            layers.colliding[b].Bits &= ~(1u << a);
        }
    }
    return layers;
}

// Shared by all game instances.
const CollisionLayers& Layers() {
    static const Asset<CollisionLayers> layers = Assets().Load<CollisionLayers>("collision_layers");
    return *layers;
}

}  // namespace

Layer::Layer(std::string_view name) : _number(uint8_t(Layers().Find(name))) {}

std::string_view Layer::Name() const {
    return Layers().names[_number];
}

LayerMask Layer::CollidingLayers() const {
    return Layers().colliding[_number];
}

}  // namespace Orvanta
