#pragma once

#include "screens/items/TouchArea.h"

namespace Orvanta {

class ToggleArea;

// A group of toggles of which at most one is on.
class ToggleSet : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool canAllBeOff MEMBER CanAllBeOff)
public:
    bool CanAllBeOff = false;  // whether the last one that is on can be switched off

    const std::vector<ToggleArea*>& Toggles() const { return _toggles; }
    void Add(ToggleArea& toggle) { _toggles.push_back(&toggle); }
    void Remove(ToggleArea& toggle) { std::erase(_toggles, &toggle); }
    bool IsOnlyOneOn(const ToggleArea& toggle) const;

private:
    std::vector<ToggleArea*> _toggles;
};

class ToggleArea : public ButtonArea {
    Q_OBJECT
    Q_PROPERTY(bool on READ On WRITE SetOn NOTIFY onChanged)
    Q_PROPERTY(Orvanta::ToggleSet* group READ Group WRITE SetGroup)
public:
    ~ToggleArea() override;

    Callbacks<bool> Changed;

    bool On() const { return _on; }
    void SetOn(bool on) { Set(on, Notify::Yes); }
    void SetOnSilently(bool on) { Set(on, Notify::No); }

    ToggleSet* Group() const { return _group; }
    void SetGroup(ToggleSet* group);

    void Click(const Pointer& pointer) override;
    void ClearCallbacks() override {
        Changed.Clear();
        ButtonArea::ClearCallbacks();
    }

Q_SIGNALS:
    void onChanged();

private:
    void Set(bool on, Notify notify);
    void SwitchOffOthersInGroup(Notify notify);
    bool MustStayOn() const;  // true for the last toggle that is on, if its group needs one

    bool _on = false;
    QPointer<ToggleSet> _group;
};

}  // namespace Orvanta
