#include "app/ContentFonts.h"

#include <QtGui/QFontDatabase>
#include <vector>

#include "assets/Assets.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

struct FontFile {
    static constexpr AssetSource Source{.Extension = ".ttf", .OtherExtensions = {".otf"}};
    static FontFile FromFile(const AssetFile& file) { return {QByteArray::fromStdString(file.Content)}; }

    QByteArray Content;
};

// Makes Qt look in these font families, in this order, for letters that the game's own font lacks.
void SetFallbackFonts(const QStringList& families) {
    const QString gameFont = "NanumSquareRound";  // Look.font
    QFont::removeSubstitutions(gameFont);
    QFont::insertSubstitutions(gameFont, families);
}

}  // namespace

void UseContentFonts() {
    static std::vector<int> loadedFonts;  // static, since Qt's fonts belong to the process
    for (const int font : loadedFonts) QFontDatabase::removeApplicationFont(font);
    loadedFonts.clear();

    QStringList families;
    for (const std::string& key : Assets().Keys<FontFile>("fonts")) {
        const int font = QFontDatabase::addApplicationFontFromData(Assets().Load<FontFile>(key)->Content);
        if (font < 0) {
            ConsoleLog(LogLevel::Error, Format("Can't load the font {0}", key));
            continue;
        }
        loadedFonts.push_back(font);
        families += QFontDatabase::applicationFontFamilies(font);
    }
    SetFallbackFonts(families);
}

}  // namespace Orvanta
