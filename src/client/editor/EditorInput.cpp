#include "editor/EditorInput.h"

#include <cmath>

#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "editor/EditorCamera.h"
#include "editor/UserLevelEditorController.h"
#include "screens/Pointer.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorInput)

void EditorInput::Serve(UserLevelEditorController& editor, EditorCamera& camera) {
    _editor = &editor;
    _camera = &camera;
}

// Handles these keys in callbacks instead of OnUpdate, because several can be pressed within one frame, and
// their order matters.
void EditorInput::OnCreated() {
    const auto lead = [this](const InputContext& arrows) { LeadCell(arrows.Value); };
    _actions.Cell.Performed.Add(lead);
    _actions.Cell.Canceled.Add(lead);
    _actions.Build.Started.Add([this](const InputContext&) {
        if (_cell && IsAtWork()) _editor->TouchOn(*_cell);
    });
    _actions.Build.Canceled.Add([this](const InputContext&) {
        if (_cell && IsAtWork()) _editor->TouchOff(*_cell);
    });
}

void EditorInput::OnEnabled() {
    StartListening();
    _actions.Enable();
}

void EditorInput::OnDisabled() {
    StopListening();
    RestKeys();
}

bool EditorInput::IsAtWork() const {
    return _editor && _editor->IsEditing();
}

void EditorInput::OnUpdate() {
    if (!IsAtWork()) return;
    _rests -= Time().UnscaledDelta();
    if (!PlayerInput().Touches().empty())
        HandleTouchInput();
    else if (!_cell || !PlayerInput().IsMouseIdle())
        HandleMouseInput();
    if (_actions.Enabled()) HandleKeys();
}

void EditorInput::Cancel() {
    if (_does == E::Building) _editor->Cancel();
}

static Vector2Int CellAt(Vector2 screenPoint) {
    const Vector3 place = MainCamera().OnPlane(screenPoint);
    return {int(std::floor(place.x)), int(std::floor(place.y))};
}

void EditorInput::HandleMouseInput() {
    constexpr Control left = "<Mouse>/leftButton", right = "<Mouse>/rightButton",
                      middle = "<Mouse>/middleButton";
    const InputSystem& input = PlayerInput();
    const Vector2 pointer = input.Value("<Pointer>/position");
    // After a touch, the pointer stays where the finger has left the screen. Nothing is hovered over there.
    const bool isMouse = pointer == input.Value("<Mouse>/position");
    const bool isFree = isMouse && !IsOverWidget(pointer);
    const bool wantsToMove = input.WasPressed(right) || input.WasPressed(middle) ||
                             (input.WasPressed(left) && input.IsPressed("<Keyboard>/space"));
    // A release counts even if the button is already pressed again.
    const bool isHeld = !input.WasReleased(left) &&
                        (input.IsPressed(left) || input.IsPressed(right) || input.IsPressed(middle));

    _cell.reset();
    if (_does != E::Building && _does != E::Moving) _does = E::Free;
    if (_does == E::Free && isFree && wantsToMove) _does = E::Moving;
    // The mouse may have moved since the button was pressed or released, so this uses its positions then.
    const Vector2 began = input.PressedAt(left);
    if (_does == E::Free && isMouse && input.WasPressed(left) && !IsOverWidget(began)) {
        _does = E::Building;
        _editor->TouchOn(CellAt(began));
    }
    if (_does == E::Moving) _camera->Pan(_before, pointer);
    if (_does == E::Building && isHeld) _editor->OnDrag(CellAt(pointer));
    if (!isHeld) {
        if (_does == E::Building) _editor->TouchOff(CellAt(input.ReleasedAt(left)));
        _does = E::Free;
    }
    if (_does == E::Free) _editor->Hover(isFree ? std::optional(CellAt(pointer)) : std::nullopt);
    if (isFree && input.Wheel().y != 0) _camera->Zoom(input.Wheel().y, pointer);
    _before = pointer;
}

void EditorInput::HandleTouchInput() {
    const std::vector<Touch>& touches = PlayerInput().Touches();
    const auto isOver = [](const Touch& touch) {
        return touch.CurrentPhase == Touch::Phase::Ended || touch.CurrentPhase == Touch::Phase::Canceled;
    };
    _cell.reset();
    if (touches.size() >= 2) {
        Cancel();
        _does = E::Leaving;  // the finger that leaves last must not build anything
        _rests = _afterGesture;
        const Vector2 now = (touches[0].Position + touches[1].Position) * 0.5f;
        _camera->Pan(now - (touches[0].Delta + touches[1].Delta) * 0.5f, now);
        const Vector2 apart = touches[1].Position - touches[0].Position;
        const float before = (apart - touches[1].Delta + touches[0].Delta).Length();
        if (before > 0) _camera->Zoom((apart.Length() / before - 1) * 5, now);
        return;
    }
    const Touch& touch = touches.front();
    if (touch.CurrentPhase == Touch::Phase::Began) {
        _does = _rests > 0 || IsOverWidget(touch.Position) ? E::Leaving : E::Captured;
        _began = touch.Position;
        _held = 0;
    }
    _held += Time().UnscaledDelta();
    const bool isMeant = _held > _maxTouchCaptureDuration ||
                         Distance(touch.Position, _began) > _touchCaptureOffDistance || isOver(touch);
    if (_does == E::Captured && isMeant) {
        _does = E::Building;
        _editor->TouchOn(CellAt(_began));
    }
    if (_does == E::Building) _editor->OnDrag(CellAt(touch.Position));
    if (!isOver(touch)) return;
    if (_does == E::Building) _editor->TouchOff(CellAt(touch.Position));
    _does = E::Free;
    _editor->Hover({});
}

// -------------------------------------------------------------------------------------------- keys

// When the last menu closes, a player with keys or a gamepad sees on which cell the chosen tool would work.
void EditorInput::OnEvent(const MenuEvent& menu) {
    if (menu.IsOpen) return RestKeys();
    _actions.Enable();
    const bool hasTaken = IsAtWork() && _editor->EditorMode() != UserLevelEditorMode::Select;
    if (hasTaken && PlayerInput().IsMouseIdle()) MoveCell({});
}

void EditorInput::HandleKeys() {
    if (_actions.Back.WasPressed()) return Post(MenuBackEvent{});
    if (_actions.Undo.WasPressed()) _editor->Undo();
    if (_actions.Redo.WasPressed()) _editor->Redo();
    if (_actions.Copy.WasPressed()) _editor->DuplicateSelected();
    if (_actions.Erase.WasPressed()) _editor->EraseSelected();
    if (_actions.Turn.WasPressed()) _editor->RotateSelect();
    const float seconds = Time().UnscaledDelta();
    if (const Vector2 way = _actions.Pan.Value(); way != Vector2())
        _camera->Move(way * (_keySpeed * seconds));
    const float zoom = _actions.Nearer.Value().x - _actions.Farther.Value().x;
    if (zoom != 0) _camera->Zoom(zoom * 8 * seconds, Camera::Screen * 0.5f);
    HandleCellKeys();
}

void EditorInput::HandleCellKeys() {
    if (!std::exchange(_hasJustTurned, false)) _repeatIn -= Time().UnscaledDelta();
    if (_cellWay != Vector2Int() && _repeatIn <= 0) {
        _repeatIn = _nextRepeat;
        MoveCell(_cellWay);
    }
    if (!_cell) return;
    if (_actions.Build.IsPressed())
        _editor->OnDrag(*_cell);
    else
        _editor->Hover(*_cell);
}

void EditorInput::LeadCell(Vector2 pushed) {
    const Vector2Int way{int(std::lround(pushed.x)), int(std::lround(pushed.y))};
    if (std::exchange(_cellWay, way) == way || way == Vector2Int() || !IsAtWork()) return;
    _repeatIn = _firstRepeat;
    _hasJustTurned = true;
    MoveCell(way);
}

// Cancels what the player is building with keys, because disabling the actions counts as a release, which
// would build it. This also removes the preview.
void EditorInput::RestKeys() {
    if (_editor && (_cell || _actions.Build.IsPressed())) _editor->Cancel();
    _actions.Disable();
}

void EditorInput::MoveCell(Vector2Int way) {
    _cell = _cell ? *_cell + way : CellAt(Camera::Screen * 0.5f);
    _camera->Reveal(CellArea{*_cell}.Middle());
}

}  // namespace Orvanta
