#pragma once

namespace Orvanta {

// Takes the fonts in the content's folder `fonts` in the place of those it had before. They draw the letters that the game's
// own font lacks: another language needs no more. A window begins with them; call it when the content has changed since.
void UseContentFonts();

}  // namespace Orvanta
