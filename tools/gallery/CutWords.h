#pragma once

#include <string>

class QQuickItem;

namespace Orvanta {

// Which words below an item are longer than their place, and so cut or drawn over others. Empty is good.
std::string FindCutWords(const QQuickItem& item);

}  // namespace Orvanta
