#pragma once

#include "screens/items/TouchArea.h"

namespace Orvanta {

// Stores the text of a text field. The QML file that uses this type, such as TextField, contains Qt's own
// input item, and sets `text` when the player types there.
class InputArea : public TouchArea, public CallbackOwner {
    Q_OBJECT
    Q_PROPERTY(QString text READ Text WRITE SetText NOTIFY textChanged)
    Q_PROPERTY(QString hint MEMBER _hint NOTIFY hintChanged)
    Q_PROPERTY(int maxLength MEMBER MaxLength NOTIFY maxLengthChanged)
    Q_PROPERTY(bool edited MEMBER _edited)
public:
    int MaxLength = 32767;  // characters
    Callbacks<const std::string&> Changed, Ended;

    QString Text() const { return _text; }
    void SetText(const QString& text) { Set(text, Notify::Yes); }
    void SetTextSilently(const QString& text) { Set(text, Notify::No); }
    bool IsEdited() const { return _edited; }  // whether the player is writing in the field

    int HandledEvents() const override { return Presses; }
    void Click(const Pointer& /*pointer*/) override {
        if (Responds()) focusRequested();
    }

    // Called from QML when the player has pressed Enter or left the field.
    Q_INVOKABLE void end() { Ended.Call(_text.toStdString()); }
    void ClearCallbacks() override {
        Changed.Clear();
        Ended.Clear();
    }

Q_SIGNALS:
    void textChanged();
    void hintChanged();
    void maxLengthChanged();
    void focusRequested();

private:
    void Set(const QString& text, Notify notify);

    QString _text, _hint;
    bool _edited = false;
};

}  // namespace Orvanta
