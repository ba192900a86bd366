#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace Orvanta {

struct LayerMask;

// A collision layer, one of those in content/collision_layers.json. The constructors throw if there is no
// layer with the given name.
class Layer {
public:
    constexpr Layer() = default;  // the first layer, "Default"
    Layer(std::string_view name);
    Layer(const char* name) : Layer(std::string_view(name)) {}

    std::string_view Name() const;
    constexpr uint8_t Number() const { return _number; }
    // Returns the layers that this one collides with.
    LayerMask CollidingLayers() const;
    friend constexpr bool operator==(Layer, Layer) = default;

private:
    uint8_t _number = 0;
};

// A set of layers.
struct LayerMask {
    uint32_t Bits = 0;  // one bit for each layer, in the order of their numbers

    constexpr LayerMask() = default;
    constexpr LayerMask(Layer layer) : Bits(1u << layer.Number()) {}
    LayerMask(const char* layer) : LayerMask(Layer(layer)) {}
    LayerMask(std::initializer_list<const char*> layers) {
        for (const char* layer : layers) Bits |= 1u << Layer(layer).Number();
    }

    constexpr bool Has(Layer layer) const { return Bits >> layer.Number() & 1; }
    static constexpr LayerMask All() {
        LayerMask all;
        all.Bits = ~0u;
        return all;
    }
};

}  // namespace Orvanta
