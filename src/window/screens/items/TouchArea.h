#pragma once

#include <QtQuick/QQuickItem>

#include "events/Callbacks.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Tells a function that sets a value whether to call the callbacks for the change.
enum class Notify { No, Yes };

// An item with callbacks for game code. When the GameObject of the item is destroyed, the callbacks are
// cleared at once. The item itself is deleted a little later, and must not call game code in the meantime.
class CallbackOwner {
public:
    virtual void ClearCallbacks() = 0;

protected:
    ~CallbackOwner() = default;
};

// An item that takes touches and clicks, so that they don't reach what is behind it. It is the base class of
// buttons and other controls. Used directly, it only blocks them, for example as the background of a panel.
class TouchArea : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool pressed READ Pressed NOTIFY pressedChanged)
    Q_PROPERTY(bool hovered READ Hovered NOTIFY hoveredChanged)
    Q_PROPERTY(bool interactable READ Interactable WRITE SetInteractable NOTIFY interactableChanged)
    Q_PROPERTY(bool preferred MEMBER Preferred)
    Q_PROPERTY(bool leadsOut MEMBER LeadsOut)
public:
    using QQuickItem::QQuickItem;

    bool Preferred = false;  // gets the focus of keyboard and gamepad when its menu opens
    bool LeadsOut = false;   // leaves the menu, so the focus only begins here if there is no other item

    bool Pressed() const { return _pressed; }
    bool Hovered() const { return _hovered; }
    void SetHovered(bool hovered);
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    bool Responds() const;  // whether it and all groups around it are interactable

    // The events that the area handles, as a combination of these flags. Its parent items get the others.
    enum PointerEvents { Nothing = 0, Presses = 1, Drags = 2, Wheel = 4 };
    virtual int HandledEvents() const { return Nothing; }
    bool Handles(int events) const { return HandledEvents() & events; }

    virtual void Press(const Pointer& /*pointer*/) { SetPressed(Responds()); }
    virtual void Release(const Pointer& /*pointer*/) { SetPressed(false); }
    virtual void Click(const Pointer& /*pointer*/) {}
    virtual void BeginDrag(const Pointer& /*pointer*/) {}
    virtual void Drag(const Pointer& /*pointer*/) {}
    // Returns the part of a pointer's movement that a drag would follow: only y for a vertical list.
    virtual Vector2 FollowedPart(Vector2 movement) const { return movement; }
    virtual void EndDrag(const Pointer& /*pointer*/) {}
    virtual void TurnWheel(QPointF /*notches*/) {}
    // Called when the player chooses a direction with keyboard or gamepad while the area has the focus.
    // Returns true if the area has used the direction, for example to move a slider's knob. Otherwise, the
    // focus can move on.
    virtual bool Step(QPointF /*direction*/) { return false; }

Q_SIGNALS:
    void pressedChanged();
    void hoveredChanged();
    void interactableChanged();

protected:
    void SetPressed(bool pressed);
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    bool _pressed = false, _hovered = false, _interactable = true;
};

class ButtonArea : public TouchArea, public CallbackOwner {
    Q_OBJECT
    Q_PROPERTY(bool silent MEMBER _silent)
    Q_PROPERTY(int audioID MEMBER _audioID)
public:
    Callbacks<> Clicked;

    int HandledEvents() const override { return Presses; }
    void Click(const Pointer& pointer) override;
    void ClearCallbacks() override { Clicked.Clear(); }

Q_SIGNALS:
    void clicked();

private:
    bool _silent = false;  // posts no ClickEvent, and so makes no sound
    int _audioID = 0;      // the sound of a click; 0 is the usual one
};

}  // namespace Orvanta
