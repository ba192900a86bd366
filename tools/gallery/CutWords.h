#pragma once

#include <string>

class QQuickItem;

namespace Orvanta {

// Returns the texts below an item that are longer than their space, and so are cut or drawn over other items.
// Empty if there are none.
std::string FindCutWords(const QQuickItem& item);

}  // namespace Orvanta
