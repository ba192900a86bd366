/*
 * Stores text cut to MaxLength and reports it only if it differs.
 */
#include "screens/items/InputArea.h"

namespace Orvanta {

void InputArea::Set(const QString& text, Notify notify) {
    const QString shortened = text.left(MaxLength);
    // Compared after cutting, so typing past the limit of a full field signals nothing.
    if (shortened == _text) return;
    _text = shortened;
    Q_EMIT textChanged();
    if (notify == Notify::Yes) Changed.Call(_text.toStdString());
}

}  // namespace Orvanta
