#pragma once

#include <map>
#include <string>

#include "core/Bounds.h"
#include "core/Color.h"
#include "show/Drawn.h"

namespace Orvanta {

// How an object looks: a model that stands where the object is. Its clips follow the nearest animator on the
// object or above it.
//
// A model may know numbers and colours by name, such as "_HitBlink"; what it doesn't know is ignored, so one class
// can dress many models. docs/look.md tells how to draw one.
class Visual : public Drawn<Visual> {
public:
    const std::string& Asset() const { return _asset; }  // "BoostPad" is drawn by BoostPad.qml
    void SetAsset(std::string asset);

    void Set(std::string_view name, float value);
    void Set(std::string_view name, Color value);
    float Number(std::string_view name) const;  // 0 if nobody has set it

    const std::map<std::string, float, std::less<>>& Numbers() const { return _numbers; }
    const std::map<std::string, Color, std::less<>>& Colors() const { return _colors; }
    int Version() const {
        return _version;
    }  // another one whenever its asset, numbers or colours have changed

    // Begins anew: what the model does once when it appears, it does again, and its particles are gone.
    void Restart();
    float Age() const;  // in seconds of the game's time, since it was shown or restarted

    // The space that it takes up, around its object; a cell unless told otherwise. What is nowhere near the camera
    // isn't drawn.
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
    double _shownAt = 0;

    TEMPLATE_FIELDS(_asset, _numbers, _colors, _size, _center)
};

}  // namespace Orvanta
