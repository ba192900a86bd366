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

void EditorInput::Connect(UserLevelEditorController& editor, EditorCamera& camera) {
    _editor = &editor;
    _camera = &camera;
}

// Registers callbacks for the keys that move the selected cell and build on it. OnUpdate would miss their
// order if several were pressed within one frame.
void EditorInput::OnCreated() {
    const auto setDirection = [this](const InputContext& direction) { SetCellDirection(direction.Value); };
    _actions.Cell.Performed.Add(setDirection);
    _actions.Cell.Canceled.Add(setDirection);
    _actions.Build.Started.Add([this](const InputContext&) {
        if (_cell && IsEditingMap()) _editor->TouchOn(*_cell);
    });
    _actions.Build.Canceled.Add([this](const InputContext&) {
        if (_cell && IsEditingMap()) _editor->TouchOff(*_cell);
    });
}

void EditorInput::OnEnabled() {
    StartListening();
    _actions.Enable();
}

void EditorInput::OnDisabled() {
    StopListening();
    DisableKeys();
}

bool EditorInput::IsEditingMap() const {
    return _editor && _editor->IsEditing();
}

void EditorInput::OnUpdate() {
    if (!IsEditingMap()) return;
    _touchesIgnoredFor -= Time().UnscaledDelta();
    if (!PlayerInput().Touches().empty())
        HandleTouchInput();
    else if (!_cell || !PlayerInput().IsMouseIdle())
        HandleMouseInput();
    if (_actions.Enabled()) HandleKeys();
}

void EditorInput::CancelTool() {
    if (_gesture == Gesture::UsingTool) _editor->Cancel();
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
    // A touch also moves the pointer. So if the pointer isn't at the position of the mouse, the last input
    // was a touch, and nothing is hovered over.
    const bool isMouse = pointer == input.Value("<Mouse>/position");
    const bool isFree = isMouse && !IsOverWidget(pointer);
    const bool startsPanning = input.WasPressed(right) || input.WasPressed(middle) ||
                               (input.WasPressed(left) && input.IsPressed("<Keyboard>/space"));
    // A release counts even if the button is already pressed again.
    const bool isHeld = !input.WasReleased(left) &&
                        (input.IsPressed(left) || input.IsPressed(right) || input.IsPressed(middle));

    _cell.reset();
    if (_gesture != Gesture::UsingTool && _gesture != Gesture::Panning) _gesture = Gesture::None;
    if (_gesture == Gesture::None && isFree && startsPanning) _gesture = Gesture::Panning;
    // The mouse may have moved since the button was pressed or released, so this uses its positions then.
    const Vector2 pressPosition = input.PressedAt(left);
    if (_gesture == Gesture::None && isMouse && input.WasPressed(left) && !IsOverWidget(pressPosition)) {
        _gesture = Gesture::UsingTool;
        _editor->TouchOn(CellAt(pressPosition));
    }
    if (_gesture == Gesture::Panning) _camera->Pan(_previousPointer, pointer);
    if (_gesture == Gesture::UsingTool && isHeld) _editor->OnDrag(CellAt(pointer));
    if (!isHeld) {
        if (_gesture == Gesture::UsingTool) _editor->TouchOff(CellAt(input.ReleasedAt(left)));
        _gesture = Gesture::None;
    }
    if (_gesture == Gesture::None) _editor->Hover(isFree ? std::optional(CellAt(pointer)) : std::nullopt);
    if (isFree && input.Wheel().y != 0) _camera->Zoom(input.Wheel().y, pointer);
    _previousPointer = pointer;
}

void EditorInput::HandleTouchInput() {
    const std::vector<Touch>& touches = PlayerInput().Touches();
    const auto hasEnded = [](const Touch& touch) {
        return touch.CurrentPhase == Touch::Phase::Ended || touch.CurrentPhase == Touch::Phase::Canceled;
    };
    _cell.reset();
    if (touches.size() >= 2) {
        CancelTool();
        _gesture = Gesture::Ignored;  // the last finger to leave the screen must not build anything
        _touchesIgnoredFor = _afterGesture;
        const Vector2 middle = (touches[0].Position + touches[1].Position) * 0.5f;
        _camera->Pan(middle - (touches[0].Delta + touches[1].Delta) * 0.5f, middle);
        const Vector2 between = touches[1].Position - touches[0].Position;
        const float previousDistance = (between - touches[1].Delta + touches[0].Delta).Length();
        constexpr float zoomSteps = 5;  // for twice the distance
        if (previousDistance > 0)
            _camera->Zoom((between.Length() / previousDistance - 1) * zoomSteps, middle);
        return;
    }
    const Touch& touch = touches.front();
    if (touch.CurrentPhase == Touch::Phase::Began) {
        _gesture =
            _touchesIgnoredFor > 0 || IsOverWidget(touch.Position) ? Gesture::Ignored : Gesture::Undecided;
        _pressPosition = touch.Position;
        _pressDuration = 0;
    }
    _pressDuration += Time().UnscaledDelta();
    const bool usesTool = _pressDuration > _maxTouchCaptureDuration ||
                          Distance(touch.Position, _pressPosition) > _touchCaptureOffDistance ||
                          hasEnded(touch);
    if (_gesture == Gesture::Undecided && usesTool) {
        _gesture = Gesture::UsingTool;
        _editor->TouchOn(CellAt(_pressPosition));
    }
    if (_gesture == Gesture::UsingTool) _editor->OnDrag(CellAt(touch.Position));
    if (!hasEnded(touch)) return;
    if (_gesture == Gesture::UsingTool) _editor->TouchOff(CellAt(touch.Position));
    _gesture = Gesture::None;
    _editor->Hover({});
}

// -------------------------------------------------------------------------------------------- keys

// When the last menu closes, selects a cell for a player with keys or a gamepad. So the preview shows at once
// what the chosen tool would do.
void EditorInput::OnEvent(const MenuEvent& menu) {
    if (menu.IsOpen) return DisableKeys();
    _actions.Enable();
    const bool hasChosenTool = IsEditingMap() && _editor->EditorMode() != UserLevelEditorMode::Select;
    if (hasChosenTool && PlayerInput().IsMouseIdle()) MoveCell({});
}

void EditorInput::HandleKeys() {
    if (_actions.Back.WasPressed()) return Post(MenuBackEvent{});
    if (_actions.Undo.WasPressed()) _editor->Undo();
    if (_actions.Redo.WasPressed()) _editor->Redo();
    if (_actions.Copy.WasPressed()) _editor->DuplicateSelected();
    if (_actions.Erase.WasPressed()) _editor->EraseSelected();
    if (_actions.Turn.WasPressed()) _editor->RotateSelect();
    const float seconds = Time().UnscaledDelta();
    if (const Vector2 direction = _actions.Pan.Value(); direction != Vector2())
        _camera->Move(direction * (_keySpeed * seconds));
    const float zoomDirection = _actions.Nearer.Value().x - _actions.Farther.Value().x;
    constexpr float zoomSpeed = 8;  // steps per second
    if (zoomDirection != 0) _camera->Zoom(zoomDirection * zoomSpeed * seconds, Camera::Screen * 0.5f);
    HandleCellKeys();
}

void EditorInput::HandleCellKeys() {
    if (!_hasDirectionChanged) _repeatIn -= Time().UnscaledDelta();
    _hasDirectionChanged = false;
    if (_cellDirection != Vector2Int() && _repeatIn <= 0) {
        _repeatIn = _nextRepeat;
        MoveCell(_cellDirection);
    }
    if (!_cell) return;
    if (_actions.Build.IsPressed())
        _editor->OnDrag(*_cell);
    else
        _editor->Hover(*_cell);
}

void EditorInput::SetCellDirection(Vector2 stick) {
    const Vector2Int direction{int(std::lround(stick.x)), int(std::lround(stick.y))};
    if (direction == _cellDirection) return;
    _cellDirection = direction;
    if (direction == Vector2Int() || !IsEditingMap()) return;
    _repeatIn = _firstRepeat;
    _hasDirectionChanged = true;
    MoveCell(direction);
}

// Disabling the actions counts as a release of all keys, which would build what the player has begun. So this
// cancels that first, and removes the preview.
void EditorInput::DisableKeys() {
    if (_editor && (_cell || _actions.Build.IsPressed())) _editor->Cancel();
    _actions.Disable();
}

void EditorInput::MoveCell(Vector2Int offset) {
    _cell = _cell ? *_cell + offset : CellAt(Camera::Screen * 0.5f);
    _camera->Reveal(CellArea{*_cell}.Middle());
}

}  // namespace Orvanta
