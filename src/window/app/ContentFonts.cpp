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
    static std::vector<int> loadedFontIds;  // static, since Qt's fonts belong to the process
    for (const int fontId : loadedFontIds) QFontDatabase::removeApplicationFont(fontId);
    loadedFontIds.clear();

    QStringList families;
    for (const std::string& key : Assets().Keys<FontFile>("fonts")) {
        const int fontId = QFontDatabase::addApplicationFontFromData(Assets().Load<FontFile>(key)->Content);
        const bool isLoaded = fontId >= 0;
        if (!isLoaded) {
            ConsoleLog(LogLevel::Error, Format("Can't load the font {0}", key));
            continue;
        }
        loadedFontIds.push_back(fontId);
        families += QFontDatabase::applicationFontFamilies(fontId);
    }
    SetFallbackFonts(families);
}

}  // namespace Orvanta
