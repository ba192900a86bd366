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

// What the player's hands do on the map. The left button or one finger build; the right or middle button, the left one with the
// space bar, or two fingers move the map, and the wheel or a pinch zooms. Keys and gamepad lead a cell about, and build there.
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

    float _maxTouchCaptureDuration = 0.3f;           // seconds that a still finger waits before it builds
    float _touchCaptureOffDistance = 32;             // points that it may move meanwhile
    float _afterGesture = 0.25f;                     // seconds after two fingers in which one does nothing
    float _keySpeed = 0.6f;                          // screens a second
    float _firstRepeat = 0.3f, _nextRepeat = 0.05f;  // seconds from cell to cell, while an arrow is held
    TEMPLATE_FIELDS(_maxTouchCaptureDuration, _touchCaptureOffDistance, _afterGesture, _keySpeed,
        _firstRepeat, _nextRepeat)

    Ref<UserLevelEditorController> _editor;
    Ref<EditorCamera> _camera;
    enum class E { Free, Captured, Building, Moving, Leaving } _does = E::Free;
    Vector2 _began, _before;
    float _held = 0, _rests = 0;
    std::optional<Vector2Int> _cell;  // that keys have led somewhere
    Vector2Int _cellWay;              // of the arrows that are held
    float _repeatIn = 0;
    bool _hasJustTurned = false;  // since the last frame
    EditorActions _actions;       // while no menu takes the keys
};

}  // namespace Orvanta
