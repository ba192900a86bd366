#pragma once

namespace Orvanta {

// Loads the fonts in the content's folder `fonts`, and unloads the fonts of an earlier call. These fonts draw
// the letters that the game's own font lacks, such as the letters of another language. GameWindow calls this
// function when it is created. Call it again when the content has changed.
void UseContentFonts();

}  // namespace Orvanta
