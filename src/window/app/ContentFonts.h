#pragma once

namespace Orvanta {

// Takes the fonts in the content's folder `fonts` in the place of those it had before. They draw the letters that the game's
// own font lacks: another language needs no more.
void UseContentFonts();

}  // namespace Orvanta
