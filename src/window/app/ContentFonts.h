#pragma once

namespace Orvanta {

// Loads the fonts in the content's folder `fonts`, and unloads those of an earlier call. They draw the
// letters that the game's own font lacks, such as those of another language. GameWindow calls this when it is
// created; call it again when the content has changed.
void UseContentFonts();

}  // namespace Orvanta
