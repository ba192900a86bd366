#pragma once

#include "screens/items/TouchArea.h"

namespace Orvanta {

// The text of a text field. The QML file that uses it, such as TextField, has Qt's own input item and sets
// `text` when the player types.
class InputArea : public TouchArea, public Speaker {
    Q_OBJECT
    Q_PROPERTY(QString text READ Text WRITE SetText NOTIFY textChanged)
    Q_PROPERTY(QString hint MEMBER _hint NOTIFY hintChanged)
    Q_PROPERTY(int limit MEMBER Limit NOTIFY limitChanged)
    Q_PROPERTY(bool written MEMBER _written)
public:
    int Limit = 32767;  // characters
    Callbacks<const std::string&> Changed, Ended;

    QString Text() const { return _text; }
    void SetText(const QString& text) { Set(text, true); }
    void SetTextSilently(const QString& text) { Set(text, false); }
    bool IsWritten() const { return _written; }  // whether the field has the keyboard focus

    int Hears() const override { return Presses; }
    void Click(const Pointer& /*pointer*/) override {
        if (Responds()) focusWanted();
    }

    // Called from QML when the player has pressed Enter or left the field.
    Q_INVOKABLE void end() { Ended.Call(_text.toStdString()); }
    void Silence() override {
        Changed.Clear();
        Ended.Clear();
    }

Q_SIGNALS:
    void textChanged();
    void hintChanged();
    void limitChanged();
    void focusWanted();

private:
    void Set(const QString& text, bool tell);

    QString _text, _hint;
    bool _written = false;
};

}  // namespace Orvanta
