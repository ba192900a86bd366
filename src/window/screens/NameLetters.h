#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Removes all characters that names can't contain. Letters of nearly all languages, digits and underscores
// remain; spaces, other punctuation and emoji don't.
std::string OnlyNameLetters(std::string_view text);
// Returns whether a text has a Korean consonant or vowel that isn't part of a syllable.
bool HasLoneKoreanLetter(std::string_view text);

}  // namespace Orvanta
