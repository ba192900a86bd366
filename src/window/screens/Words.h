#pragma once

#include <map>
#include <string>

namespace Orvanta {

// Provides the translated texts that QML files use: `text: Words.btn_yes` shows the text with the key
// "btn_yes", and changes with the player's language. This layer has no texts of its own, so the client
// defines a static WordSource.
struct WordSource {
    using Words = std::map<std::string, std::string>;  // by key, in the language of the current game instance
    explicit WordSource(Words (*read)());
};

// Finds the keys that QML files use, such as btn_yes in `Words.btn_yes`, for which the WordSource has no
// text. Returns a line for each, with the file, the line number and the key.
std::string FindUnknownTextKeys();

void RegisterWords();  // makes `Words` available in QML files

}  // namespace Orvanta
