#include "screens/NameLetters.h"

#include <algorithm>

#include "app/ToQt.h"

namespace Orvanta {

static bool BelongsIntoName(QChar letter) {
    switch (letter.category()) {
        case QChar::Letter_Uppercase:
        case QChar::Letter_Lowercase:
        case QChar::Letter_Titlecase:
        case QChar::Letter_Modifier:
        case QChar::Letter_Other:
        case QChar::Mark_NonSpacing:
        case QChar::Number_DecimalDigit:
        case QChar::Punctuation_Connector:
            return true;
        default:
            return false;
    }
}

std::string OnlyNameLetters(std::string_view text) {
    QString name = ToQt(text);
    name.removeIf([](QChar letter) { return !BelongsIntoName(letter); });
    return name.toStdString();
}

bool HasLoneKoreanLetter(std::string_view text) {
    constexpr QChar firstLoneLetter = u'\u3131',
                    lastLoneLetter = u'\u3163';  // syllables have codes of their own
    return std::ranges::any_of(
        ToQt(text), [](QChar letter) { return letter >= firstLoneLetter && letter <= lastLoneLetter; });
}

}  // namespace Orvanta
