/*
 * Copies UTF-8 text into a QString; no terminating null is needed.
 */
#pragma once

#include <QtCore/QString>
#include <string_view>

namespace Orvanta {

inline QString ToQt(std::string_view text) {
    return QString::fromUtf8(text.data(), qsizetype(text.size()));
}

}  // namespace Orvanta
