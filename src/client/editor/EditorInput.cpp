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

static constexpr Control LeftButton = "<Mouse>/leftButton", RightButton = "<Mouse>/rightButton",
                         MiddleButton = "<Mouse>/middleButton";
static constexpr Vector2 ScreenMiddle = Camera::Screen * 0.5f;

void EditorInput::Connect(UserLevelEditorController& editor, EditorCamera& camera) {
    _editor = &editor;
    _camera = &camera;
}

// Registers callbacks for the keys that select a cell and build on it. The callbacks are called in the order
// in which the keys are pressed. OnUpdate couldn't tell the order of presses within one frame.
void EditorInput::OnCreated() {
    const auto setDirection = [this](const InputContext& direction) { SetCellDirection(direction.Value); };
    _actions.MoveCell.Performed.Add(setDirection);
    _actions.MoveCell.Canceled.Add(setDirection);
    _actions.Build.Started.Add([this](const InputContext&) {
        if (_cell && IsEditingMap()) _editor->TouchOn(*_cell);
    });
    // Called when the key is released. If the player has used the mouse or a finger since the press, no cell
    // is selected any more, and the release does nothing.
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
    const bool usesCellKeys = _cell && PlayerInput().IsMouseIdle();
    if (!PlayerInput().Touches().empty())
        HandleTouchInput();
    else if (!usesCellKeys)
        HandleMouseInput();
    if (_actions.Enabled()) HandleKeys();
}

void EditorInput::CancelTool() {
    if (_gesture == Gesture::UsingTool) _editor->Cancel();
}

static Vector2Int CellAt(Vector2 screenPoint) {
    const Vector3 levelPoint = MainCamera().OnPlane(screenPoint);
    return {int(std::floor(levelPoint.x)), int(std::floor(levelPoint.y))};
}

// Returns false if the player has used a touch screen since the mouse last moved. A touch changes the
// position of the pointer, but not that of the mouse.
static bool IsMouseInUse() {
    return PlayerInput().Value("<Pointer>/position") == PlayerInput().Value("<Mouse>/position");
}

// Called in each frame in which no finger touches the screen. But after the player has selected a cell with
// keys or a gamepad, this isn't called until the player uses the mouse or a finger again.
void EditorInput::HandleMouseInput() {
    _cell.reset();  // the mouse replaces the cell that keys have selected
    // Only fingers make gestures that are undecided or ignored. No finger touches the screen any more, so
    // such a gesture ends here. Usually, it has already ended when the last finger left the screen, but not
    // if two fingers have left at once.
    const bool isFingerGesture = _gesture == Gesture::Undecided || _gesture == Gesture::Ignored;
    if (isFingerGesture) _gesture = Gesture::None;

    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    const bool isOverMap = IsMouseInUse() && !IsOverWidget(pointer);
    HandleMouseButtons(pointer);
    if (_gesture == Gesture::None) _editor->Hover(isOverMap ? std::optional(CellAt(pointer)) : std::nullopt);
    const float wheelNotches = PlayerInput().Wheel().y;
    if (isOverMap && wheelNotches != 0) _camera->Zoom(wheelNotches, pointer);
    _previousPointer = pointer;
}

void EditorInput::HandleMouseButtons(Vector2 pointer) {
    if (_gesture != Gesture::None) ContinueMouseGesture(pointer);
    // The next gesture can begin in the frame in which the previous one has ended.
    if (_gesture == Gesture::None && IsMouseInUse()) BeginMouseGesture();
}

// If a mouse button was pressed over the map in this frame, begins to move the map or to use the tool.
void EditorInput::BeginMouseGesture() {
    const InputSystem& input = PlayerInput();
    for (const Control button : {RightButton, MiddleButton, LeftButton}) {
        // The gesture begins where the button was pressed. The mouse may have moved on since then.
        const Vector2 pressPosition = input.PressPosition(button);
        if (!input.WasPressed(button) || IsOverWidget(pressPosition)) continue;
        const bool usesTool = button == LeftButton && !input.IsPressed("<Keyboard>/space");
        _gesture = usesTool ? Gesture::UsingTool : Gesture::Panning;
        _gestureButton = button;
        if (usesTool) _editor->TouchOn(CellAt(pressPosition));
        const bool isAlreadyReleased = !input.IsPressed(button);
        if (isAlreadyReleased) EndMouseGesture();
        return;
    }
}

// Moves the map or uses the tool until the button of the gesture is released.
void EditorInput::ContinueMouseGesture(Vector2 pointer) {
    const InputSystem& input = PlayerInput();
    if (_gesture == Gesture::Panning) _camera->Pan(_previousPointer, pointer);
    // The button may have been released and pressed again in the same frame.
    const bool wasReleased = input.WasReleased(_gestureButton) || !input.IsPressed(_gestureButton);
    if (wasReleased)
        EndMouseGesture();
    else if (_gesture == Gesture::UsingTool)
        _editor->OnDrag(CellAt(pointer));
}

void EditorInput::EndMouseGesture() {
    // The edit ends at the cell where the button was released. The mouse may have moved on since then.
    const Vector2 releasePosition = PlayerInput().ReleasePosition(_gestureButton);
    if (_gesture == Gesture::UsingTool) _editor->TouchOff(CellAt(releasePosition));
    _gesture = Gesture::None;
}

// One finger uses the tool, and two fingers move the map.
void EditorInput::HandleTouchInput() {
    const std::vector<Touch>& touches = PlayerInput().Touches();
    _cell.reset();  // touches replace the cell that keys have selected
    if (touches.size() < 2) return HandleSingleTouch(touches.front());
    CancelTool();
    _gesture = Gesture::Ignored;  // the last finger to leave the screen must not build anything
    _touchesIgnoredFor = _afterGesture;
    PanAndZoom(touches[0], touches[1]);
}

// A finger uses the tool only when it has moved, rested for a moment or left the screen. Before that, a
// second finger can still follow, and both then move the map.
void EditorInput::HandleSingleTouch(const Touch& touch) {
    if (touch.CurrentPhase == Touch::Phase::Began) BeginSingleTouch(touch.Position);
    _pressDuration += Time().UnscaledDelta();
    const bool hasRested = _pressDuration > _maxTouchCaptureDuration;
    const bool hasMoved = Distance(touch.Position, _pressPosition) > _touchCaptureOffDistance;
    const bool hasEnded =
        touch.CurrentPhase == Touch::Phase::Ended || touch.CurrentPhase == Touch::Phase::Canceled;
    if (_gesture == Gesture::Undecided && (hasRested || hasMoved || hasEnded)) {
        _gesture = Gesture::UsingTool;
        _editor->TouchOn(CellAt(_pressPosition));
    }
    if (_gesture == Gesture::UsingTool) _editor->OnDrag(CellAt(touch.Position));
    if (!hasEnded) return;
    if (_gesture == Gesture::UsingTool) _editor->TouchOff(CellAt(touch.Position));
    _gesture = Gesture::None;
    _editor->Hover({});
}

void EditorInput::BeginSingleTouch(Vector2 position) {
    const bool isIgnored = _touchesIgnoredFor > 0 || IsOverWidget(position);
    _gesture = isIgnored ? Gesture::Ignored : Gesture::Undecided;
    _pressPosition = position;
    _pressDuration = 0;
}

// Moves the map with the middle between two fingers, and zooms when their distance changes.
void EditorInput::PanAndZoom(const Touch& firstTouch, const Touch& secondTouch) {
    const Vector2 middle = (firstTouch.Position + secondTouch.Position) * 0.5f;
    const Vector2 previousMiddle = middle - (firstTouch.Delta + secondTouch.Delta) * 0.5f;
    _camera->Pan(previousMiddle, middle);
    const Vector2 offset = secondTouch.Position - firstTouch.Position;
    const Vector2 previousOffset = offset - secondTouch.Delta + firstTouch.Delta;
    constexpr float stepsForDoubleDistance = 5;
    if (previousOffset.Length() > 0)
        _camera->Zoom((offset.Length() / previousOffset.Length() - 1) * stepsForDoubleDistance, middle);
}

// -------------------------------------------------------------------------------------------- keys

// While a menu is open, keys control the menu instead of the editor. When the last menu closes, selects a
// cell if the player uses keys or a gamepad and has chosen a tool. The preview then shows at once what the
// tool would do.
void EditorInput::OnEvent(const MenuEvent& menu) {
    if (menu.IsOpen) return DisableKeys();
    _actions.Enable();
    const bool hasChosenTool = IsEditingMap() && _editor->EditorMode() != UserLevelEditorMode::Select;
    constexpr Vector2Int noOffset{0, 0};
    if (hasChosenTool && PlayerInput().IsMouseIdle()) MoveCell(noOffset);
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
    const float zoomDirection = _actions.ZoomIn.Value().x - _actions.ZoomOut.Value().x;
    constexpr float zoomSpeed = 8;  // steps per second
    if (zoomDirection != 0) _camera->Zoom(zoomDirection * zoomSpeed * seconds, ScreenMiddle);
    HandleCellKeys();
}

// Selects one cell after the other while a direction is held, and uses the tool on the selected cell. In the
// frame in which the direction is pressed, SetCellDirection has already selected the next cell.
void EditorInput::HandleCellKeys() {
    const bool isDirectionHeld = _cellDirection != Vector2Int();
    if (isDirectionHeld && !_isDirectionNew) RepeatCellMove();
    _isDirectionNew = false;
    if (!_cell) return;
    // If no cell was selected when the player pressed Build, the tool isn't in use, although the key is held.
    const bool isUsingTool = _actions.Build.IsPressed() && _editor->IsToolPressed();
    if (isUsingTool)
        _editor->OnDrag(*_cell);
    else
        _editor->Hover(*_cell);
}

// Called in each frame while a direction is held. Selects the next cell in this direction at regular
// intervals.
void EditorInput::RepeatCellMove() {
    _secondsUntilRepeat -= Time().UnscaledDelta();
    if (_secondsUntilRepeat > 0) return;
    _secondsUntilRepeat = _repeatInterval;
    MoveCell(_cellDirection);
}

// Called when the player presses or releases a direction. A press selects the next cell. While the player
// holds the direction, HandleCellKeys selects further cells.
void EditorInput::SetCellDirection(Vector2 stick) {
    const Vector2Int direction{int(std::lround(stick.x)), int(std::lround(stick.y))};
    if (direction == _cellDirection) return;
    _cellDirection = direction;
    const bool isDirectionHeld = direction != Vector2Int();
    if (!isDirectionHeld || !IsEditingMap()) return;
    _secondsUntilRepeat = _firstRepeatDelay;
    _isDirectionNew = true;
    MoveCell(direction);
}

// Disables the keys without changing the map. Disabling the actions counts as a release of all keys, and the
// release of Build would complete the player's edit. So the edit is cancelled first.
void EditorInput::DisableKeys() {
    if (_editor && (_cell || _actions.Build.IsPressed())) _editor->Cancel();
    _actions.Disable();
}

// Selects the cell at this offset from the selected one. If no cell is selected yet, selects the one in the
// middle of the screen.
void EditorInput::MoveCell(Vector2Int offset) {
    _cell = _cell ? *_cell + offset : CellAt(ScreenMiddle);
    _camera->Reveal(CellArea{*_cell}.Middle());
}

}  // namespace Orvanta
