#pragma once

#include <map>
#include <string>

namespace Orvanta {

// The texts that files of screens name: `text: Words.btn_yes` shows the one with the key "btn_yes", in the player's
// language, and changes with it. The window has none of its own: the client has a source of them all, as a static.
struct WordSource {
    using Words = std::map<std::string, std::string>;  // by key, in the current peer's language
    explicit WordSource(Words (*read)());
};

// A line for each that a file names and nobody has, also where a screen doesn't show it at first.
std::string FindUnknownWords();

void RegisterWords();

}  // namespace Orvanta
