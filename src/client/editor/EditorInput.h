#pragma once

#include <optional>

#include "core/Vector.h"
#include "editor/EditorActions.h"
#include "events/EventBus.h"
#include "objects/Component.h"
#include "screens/Menu.h"

namespace Orvanta {

class EditorCamera;
class UserLevelEditorController;

// Passes the player's input to the tool and the camera of the level editor. The left button or one finger
// uses the tool. The right or middle button, the left one with the space bar, or two fingers move the map,
// and the wheel or a pinch zooms. Keys and gamepad move a selected cell, on which they use the tool.
class EditorInput final : public Component, Listener<MenuEvent> {
public:
    void Serve(UserLevelEditorController& editor, EditorCamera& camera);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const MenuEvent& menu) override;
    void OnUpdate() override;

    bool IsAtWork() const;
    void HandleMouseInput();
    void HandleTouchInput();
    void HandleKeys();
    void HandleCellKeys();
    void LeadCell(Vector2 pushed);
    void MoveCell(Vector2Int way);
    void RestKeys();
    void Cancel();

    float _maxTouchCaptureDuration = 0.3f;  // seconds after which a resting finger uses the tool
    // A finger that moves farther, in points, uses the tool at once.
    float _touchCaptureOffDistance = 32;
    // Seconds after a gesture of two fingers in which new touches are ignored.
    float _afterGesture = 0.25f;
    float _keySpeed = 0.6f;  // of panning, in screens per second
    // Delays between steps while a direction is held, in seconds.
    float _firstRepeat = 0.3f, _nextRepeat = 0.05f;
    TEMPLATE_FIELDS(_maxTouchCaptureDuration, _touchCaptureOffDistance, _afterGesture, _keySpeed,
        _firstRepeat, _nextRepeat)

    Ref<UserLevelEditorController> _editor;
    Ref<EditorCamera> _camera;
    enum class E { Free, Captured, Building, Moving, Leaving } _does = E::Free;
    Vector2 _began, _before;
    float _held = 0, _rests = 0;
    std::optional<Vector2Int> _cell;  // selected by keys or gamepad
    Vector2Int _cellWay;              // the direction that is held
    float _repeatIn = 0;
    bool _hasJustTurned = false;  // the direction has changed since the last frame
    EditorActions _actions;       // disabled while a menu takes the keys
};

}  // namespace Orvanta
