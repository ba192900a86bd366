#include "screens/items/InputArea.h"

namespace Orvanta {

void InputArea::Set(const QString& text, bool tell) {
    const QString kept = text.left(Limit);
    if (kept == _text) return;
    _text = kept;
    textChanged();
    if (tell) Changed.Call(_text.toStdString());
}

}  // namespace Orvanta
