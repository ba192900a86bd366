/*
 * Walks an item tree depth-first, skipping invisible branches, and collects the first 30
 * characters of each text that was shortened or whose content is larger than its item.
 */
#include "CutWords.h"

#include <QtQuick/QQuickItem>

#include "core/Text.h"

namespace Orvanta {

namespace {

// Texts in items without a size can't be cut.
bool IsCut(const QQuickItem& words) {
    // Lengths up to 1 beyond the item's size pass: 100.8 in a width of 100 is accepted, 101.5
    // counts as cut.
    constexpr double roundingError = 1;
    const auto isLonger = [](double length, double place) {
        return place > 0 && length > place + roundingError;
    };
    return words.property("truncated").toBool() ||
           isLonger(words.property("contentWidth").toDouble(), words.width()) ||
           isLonger(words.property("contentHeight").toDouble(), words.height());
}

}  // namespace

std::string FindCutWords(const QQuickItem& item) {
    if (!item.isVisible()) return {};
    std::string found;
    const QString text = item.property("text").toString();
    if (item.inherits("QQuickText") && !text.isEmpty() && IsCut(item))
        found += Format(" '{0}'", text.left(30).toStdString());
    for (const QQuickItem* child : item.childItems()) found += FindCutWords(*child);
    return found;
}

}  // namespace Orvanta
