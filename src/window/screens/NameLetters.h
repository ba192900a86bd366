#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// What a name can be made of: letters of all languages, digits and lines that connect them. Spaces, signs and emoji go.
std::string OnlyNameLetters(std::string_view text);
// A Korean consonant or vowel that is part of no syllable.
bool HasLoneKoreanLetter(std::string_view text);

}  // namespace Orvanta
