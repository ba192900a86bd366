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
struct Touch;

// Passes the player's input to the tool and the camera of the level editor. The left button or one finger
// uses the tool. The right or middle button, the left one with the space bar, or two fingers move the map,
// and the wheel or a pinch zooms. Keys and gamepad select a cell, and use the tool on it.
class EditorInput final : public Component, Listener<MenuEvent> {
public:
    void Connect(UserLevelEditorController& editor, EditorCamera& camera);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const MenuEvent& menu) override;
    void OnUpdate() override;

    bool IsEditingMap() const;
    void HandleMouseInput();
    void HandleMouseButtons(Vector2 pointer);
    void BeginMouseGesture();
    void ContinueMouseGesture(Vector2 pointer);
    void EndMouseGesture();
    void HandleTouchInput();
    void HandleSingleTouch(const Touch& touch);
    void BeginSingleTouch(Vector2 position);
    void PanAndZoom(const Touch& firstTouch, const Touch& secondTouch);
    void HandleKeys();
    void HandleCellKeys();
    void RepeatCellMove();
    void SetCellDirection(Vector2 stick);
    void MoveCell(Vector2Int offset);
    void DisableKeys();
    void CancelTool();

    float _maxTouchCaptureDuration = 0.3f;  // seconds after which a resting finger uses the tool
    float _touchCaptureOffDistance = 32;    // screen points after which a moving finger uses the tool
    // For this many seconds after a gesture of two fingers, new touches are ignored.
    float _afterGesture = 0.25f;
    float _keySpeed = 0.6f;  // how fast keys move the map, in screens per second
    // For how many seconds a direction must be held until a further cell is selected: the first time, and
    // each time after that.
    float _firstRepeatDelay = 0.3f, _repeatInterval = 0.05f;
    TEMPLATE_FIELDS(_maxTouchCaptureDuration, _touchCaptureOffDistance, _afterGesture, _keySpeed,
        _firstRepeatDelay, _repeatInterval)

    Ref<UserLevelEditorController> _editor;
    Ref<EditorCamera> _camera;
    enum class Gesture {
        None,
        Undecided,  // a finger touches the map, and a second one can still follow
        UsingTool,
        Panning,  // with a mouse button
        Ignored,  // the finger doesn't use the tool, for example because two fingers have moved the map
    };
    Gesture _gesture = Gesture::None;
    Control _gestureButton = "<Mouse>/leftButton";  // the mouse button that began the gesture
    Vector2 _pressPosition, _previousPointer;
    float _pressDuration = 0, _touchesIgnoredFor = 0;  // seconds
    std::optional<Vector2Int> _cell;  // selected by keys or gamepad; empty while the player uses the mouse
    Vector2Int _cellDirection;        // in which the player moves _cell; (0, 0) if no direction is held
    float _secondsUntilRepeat = 0;    // until _cell moves again while the direction is held
    bool _isDirectionNew = false;     // the direction was pressed in this frame
    EditorActions _actions;           // disabled while keys control a menu
};

}  // namespace Orvanta
