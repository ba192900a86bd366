#pragma once

#include "screens/items/TouchArea.h"

namespace Orvanta {

// Lets the player choose one of several options. The value is the index of the chosen option. The QML file
// that uses this type, such as DropdownBox, shows the list and sets the value.
class ChoiceArea : public ButtonArea {
    Q_OBJECT
    Q_PROPERTY(QStringList options READ Options WRITE SetOptions NOTIFY optionsChanged)
    Q_PROPERTY(int value READ Value WRITE SetValue NOTIFY valueChanged)
public:
    Callbacks<int> Changed;

    const QStringList& Options() const { return _options; }
    void SetOptions(const QStringList& options);
    int Value() const { return _value; }
    void SetValue(int value) { Set(value, Notify::Yes); }
    void SetValueSilently(int value) { Set(value, Notify::No); }
    void ClearCallbacks() override {
        Changed.Clear();
        ButtonArea::ClearCallbacks();
    }

Q_SIGNALS:
    void optionsChanged();
    void valueChanged();

private:
    void Set(int value, Notify notify);

    QStringList _options;
    int _value = 0;
};

}  // namespace Orvanta
