#include "screens/NameLetters.h"

#include <algorithm>

#include "app/ToQt.h"

namespace Orvanta {

// Names can contain letters and digits, accents (Mark_NonSpacing) and underscores (Punctuation_Connector).
// Marks that take up space of their own, such as some vowel signs in Hindi, aren't allowed. Neither are
// characters that need two QChars, such as emoji and rare Chinese characters.
static bool IsAllowedInNames(QChar character) {
    switch (character.category()) {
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
    name.removeIf([](QChar character) { return !IsAllowedInNames(character); });
    return name.toStdString();
}

bool HasLoneKoreanLetter(std::string_view text) {
    // In Unicode, a whole Korean syllable is one character. The characters in this range are single letters.
    constexpr QChar firstLoneLetter = u'\u3131', lastLoneLetter = u'\u3163';
    return std::ranges::any_of(ToQt(text),
        [](QChar character) { return character >= firstLoneLetter && character <= lastLoneLetter; });
}

}  // namespace Orvanta
