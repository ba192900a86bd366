#include "objects/Layer.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "assets/Assets.h"
#include "core/Json.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

// The names of all layers, and for each the layers that it collides with: all except those that the file
// excludes.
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
    std::array<LayerMask, 32> met;
};

CollisionLayers CollisionLayers::FromFile(const AssetFile& file) {
    CollisionLayers layers;
    const Json apart = ParseJson(file.Content, file.Path);
    for (const auto& [name, others] : apart.items()) layers.names.push_back(name);
    if (layers.names.size() > layers.met.size()) throw std::runtime_error("more than 32 layers");
    layers.met.fill(LayerMask::All());
    for (const auto& [name, others] : apart.items()) {
        for (const auto& other : others.get<std::vector<std::string>>()) {
            const size_t a = layers.Find(name), b = layers.Find(other);
            layers.met[a].Bits &= ~(1u << b);
            layers.met[b].Bits &= ~(1u << a);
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

LayerMask Layer::Met() const {
    return Layers().met[_number];
}

}  // namespace Orvanta
