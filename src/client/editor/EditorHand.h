#pragma once

#include "core/Vector.h"
#include "objects/Component.h"

namespace Orvanta {

class EditorCamera;
class UserLevelEditorController;

// What the player's hands do in the level editor. The left button or one finger build; the right or middle button, the left one
// with the space bar, or two fingers move the map, and the wheel or a pinch zooms.
class EditorHand final : public Component {
public:
    void Serve(UserLevelEditorController& editor, EditorCamera& camera);

private:
    void OnUpdate() override;
    void HandleMouseInput();
    void HandleTouchInput();
    void HandleKeys() const;
    void Cancel();

    float _maxTouchCaptureDuration = 0.3f;  // seconds that a still finger waits before it builds
    float _touchCaptureOffDistance = 32;    // points that it may move meanwhile
    float _keySpeed = 0.6f;                 // screens a second
    TEMPLATE_FIELDS(_maxTouchCaptureDuration, _touchCaptureOffDistance, _keySpeed)

    Ref<UserLevelEditorController> _editor;
    Ref<EditorCamera> _camera;
    enum class E { Free, Captured, Building, Moving, Leaving } _does = E::Free;
    Vector2 _began, _before;
    float _held = 0;
};

}  // namespace Orvanta
