/*
 * Holds the state of a model for whoever draws it. Setters raise _version only if something really
 * changed, so a reader can skip a visual whose version it has already seen. Age is derived from a
 * start time and needs no update per frame.
 */
#include "show/Visual.h"

#include "core/Clock.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(Visual)

namespace {

// Sets the value with this name. Returns whether the value has changed.
template <class Value>
bool SetValue(std::map<std::string, Value, std::less<>>& values, std::string_view name, Value value) {
    const auto found = values.find(name);
    if (found == values.end()) {
        values.emplace(name, value);
        return true;
    }
    if (found->second == value) return false;
    found->second = value;
    return true;
}

}  // namespace

void Visual::SetAsset(std::string asset) {
    if (_asset == asset) return;
    _asset = std::move(asset);
    ++_version;
}

void Visual::Set(std::string_view name, float value) {
    if (SetValue(_numbers, name, value)) ++_version;
}
void Visual::Set(std::string_view name, Color value) {
    if (SetValue(_colors, name, value)) ++_version;
}

float Visual::Number(std::string_view name) const {
    const auto found = _numbers.find(name);
    return found == _numbers.end() ? 0 : found->second;
}

void Visual::Restart() {
    _startTime = Time().Now();
}
float Visual::Age() const {
    return float(Time().Now() - _startTime);
}

void Visual::OnEnabled() {
    Drawn::OnEnabled();
    // A reused object, such as one from a pool, thus begins its effects anew at each activation.
    Restart();
}

// Leaves _version as it is, so a change of the bounds can't be noticed through Version.
void Visual::SetBounds(const Bounds& local) {
    _size = local.Size;
    _center = local.Center;
}

Bounds Visual::WorldBounds() const {
    const GameObject& object = Object();
    const Vector3 halfSize = Scaled(_size, object.Scale()) * 0.5f;
    // The helper takes half sizes, hence the halving and doubling: size 2 at scale 3 goes in as 3.
    return {.Center = object.ToWorld(_center), .Size = 2 * HalfSizeOfRotatedBox(halfSize, object.Rotation())};
}

}  // namespace Orvanta
