/*
 * Puts a single file at a time into a fresh content folder and compares what the content checks
 * say about it with what the case expects. Each case takes the same path: write the file, make its
 * folder the fetched content, reload the asset folders, then join the output of both checks into
 * one text.
 */
#include "program/OwnContent.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Spreadsheets and file managers cause most of these mistakes on their own.
TEST(OwnContent, IsCheckedForSilentMistakes) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    // An empty says means that the file must pass without any complaint; otherwise it is a piece
    // of the expected text.
    const struct {
        const char *file, *content, *says;
    } cases[] = {
        {"README.txt", "mine", ""},
        {"fonts/hand.ttf", "", ""},
        {"maps/attic.txt", "", ""},
        {"tables/.~lock.Items.tsv#", "", ""},
        {"tables/Items.tsv.txt", "",
            "tables/Items.tsv.txt: nothing reads it; what stands in tables ends in .tsv"},
        {"template/lamp.template.json", "", "the game's content has no folder 'template'"},
        {"sounds/click.ogg", "click", "sounds/click.ogg: the file isn't Ogg Vorbis"},
        {"templates/lamp.template.json",
            R"({"name": "Lamp", "components": [{"type": "Visual", "asset": "Lampp"}]})",
            "templates/lamp.template.json: there is no Lampp.qml"},
    };
    for (const auto& c : cases) {
        const std::string folder = FreshFolder();
        ReplaceFile(PathBelow(folder, c.file), c.content);
        UseFetchedContent(folder);
        // One game instance serves all cases, so the folders are read again after each switch.
        Assets().ReloadFolders();
        const std::string problems = Join(ProblemsOfContent(false), "\n") + Join(FindUnusedFiles(), "\n");
        EXPECT_EQ(problems.empty(), !*c.says) << c.file << "\n" << problems;
        // An empty says is found at position 0, so for the quiet cases only the line above can
        // fail.
        EXPECT_NE(problems.find(c.says), problems.npos) << c.file << "\n" << problems;
    }
}

}  // namespace
}  // namespace Orvanta
