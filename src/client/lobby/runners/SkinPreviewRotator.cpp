/*
 * Keeps a model's turning angle and passes it, with the model's name, to the widget as settings.
 */
#include "lobby/runners/SkinPreviewRotator.h"

#include "data/constants/GameConfigData.h"

namespace Orvanta {

REGISTER_COMPONENT(SkinPreviewRotator)

void SkinPreviewRotator::ApplyModel(std::string_view asset) {
    _angle = 0;
    Self().SetSetting("angle", _angle);
    Self().SetSetting("asset", asset);
    Self().Play("Greet");
}

void SkinPreviewRotator::OnDrag(const Pointer& pointer) {
    // With a modifier of 0.5, a drag by 20 lowers the angle by 10.
    _angle -= pointer.Delta.x * DataManager::GameConfig->GalleryRotationModifier;
    Self().SetSetting("angle", _angle);
}

}  // namespace Orvanta
