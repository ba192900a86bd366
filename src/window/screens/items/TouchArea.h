#pragma once

#include <QtQuick/QQuickItem>

#include "events/Callbacks.h"
#include "screens/Pointer.h"

namespace Orvanta {

// An item that tells game code something. Once its object has ended it must be silent, though it lasts a little
// longer itself.
class Speaker {
public:
    virtual void Silence() = 0;

protected:
    ~Speaker() = default;
};

// An item that takes touches, so that nothing behind it hears them. By itself it does no more than that: the back
// of a panel, the dim below a popup.
class TouchArea : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool pressed READ Pressed NOTIFY pressedChanged)
    Q_PROPERTY(bool hovered READ Hovered NOTIFY hoveredChanged)
    Q_PROPERTY(bool interactable READ Interactable WRITE SetInteractable NOTIFY interactableChanged)
    Q_PROPERTY(bool preferred MEMBER Preferred)
    Q_PROPERTY(bool leadsOut MEMBER LeadsOut)
public:
    using QQuickItem::QQuickItem;

    bool Preferred = false;  // keys and gamepad begin here
    bool LeadsOut = false;   // they only do so if there is nothing else: a cross, or the way back

    bool Pressed() const { return _pressed; }
    bool Hovered() const { return _hovered; }
    void SetHovered(bool hovered);
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    bool Responds() const;  // it is interactable, and so are all the groups that it is in

    // What it wants to hear. The rest goes to the items around it.
    enum Hearing { Nothing = 0, Presses = 1, Drags = 2, Wheel = 4 };
    virtual int Hears() const { return Nothing; }
    virtual void Press(const Pointer& /*pointer*/) { SetPressed(Responds()); }
    virtual void Release(const Pointer& /*pointer*/) { SetPressed(false); }
    virtual void Click(const Pointer& /*pointer*/) {}
    virtual void BeginDrag(const Pointer& /*pointer*/) {}
    virtual void Drag(const Pointer& /*pointer*/) {}
    virtual Vector2 Follows(Vector2 moved) const { return moved; }  // as much of it as a drag would use
    virtual void EndDrag(const Pointer& /*pointer*/) {}
    virtual void Turn(QPointF /*notches*/) {}
    virtual bool Step(QPointF /*direction*/) { return false; }  // by a key; false leads on to the next area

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

class ButtonArea : public TouchArea, public Speaker {
    Q_OBJECT
    Q_PROPERTY(bool silent MEMBER _silent)
    Q_PROPERTY(int audioID MEMBER _audioID)
public:
    Callbacks<> Clicked;

    int Hears() const override { return Presses; }
    void Click(const Pointer& pointer) override;
    void Silence() override { Clicked.Clear(); }

Q_SIGNALS:
    void clicked();

private:
    bool _silent = false;  // it makes no sound of its own
    int _audioID = 0;      // a sound that only it and its like have; 0 is the usual click
};

}  // namespace Orvanta
