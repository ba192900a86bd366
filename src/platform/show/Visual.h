#pragma once

#include <map>
#include <string>

#include "core/Bounds.h"
#include "core/Color.h"
#include "show/Drawn.h"

namespace Orvanta {

// Draws a model at the pose of its object. The model's clips are controlled by the Animator of the object or
// of its nearest parent that has one.
//
// Numbers and colours set the properties of that name in the model, such as "_HitBlink". If the model has no
// such property, they are ignored, so that one class can control different models. docs/look.md describes how
// to make a model.
class Visual : public Drawn<Visual> {
public:
    const std::string& Asset() const { return _asset; }  // "BoostPad" is the model in BoostPad.qml
    void SetAsset(std::string asset);

    void Set(std::string_view name, float value);
    void Set(std::string_view name, Color value);
    float Number(std::string_view name) const;  // 0 if it wasn't set

    const std::map<std::string, float, std::less<>>& Numbers() const { return _numbers; }
    const std::map<std::string, Color, std::less<>>& Colors() const { return _colors; }
    int Version() const { return _version; }  // changes with the asset, the numbers and the colours

    // Resets the age, so that the model repeats the animations and particles that it shows when it appears.
    void Restart();
    float Age() const;  // seconds of game time since the visual was activated or restarted

    // Sets the bounding box of the model in the object's local space. By default it is one cell large. The
    // model isn't drawn while this box is outside of the camera's view.
    void SetBounds(const Bounds& local);
    Bounds WorldBounds() const;

protected:
    void OnEnabled() override;

private:
    std::string _asset;
    std::map<std::string, float, std::less<>> _numbers;
    std::map<std::string, Color, std::less<>> _colors;
    Vector3 _size = Vector3::One(), _center;
    int _version = 0;
    double _startTime = 0;

    TEMPLATE_FIELDS(_asset, _numbers, _colors, _size, _center)
};

}  // namespace Orvanta
