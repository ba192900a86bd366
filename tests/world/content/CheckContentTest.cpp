/*
 * Adds files to the game's content and compares what CheckContent then reports with what a test
 * expects. The fixture opens a scope for a game instance of its own and loads the tables.
 * ProblemsOf then writes the files to a fresh folder, uses it as the fetched content, reloads the
 * folders and returns the problems as one text. A list of cases covers single files, and further
 * tests cover an inherited mistake, objects that multiply and templates that form a long chain.
 */
#include "content/CheckContent.h"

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

// A count of zero or less gives an empty text, as the loop then never runs.
std::string Repeat(int count, std::string_view text) {
    std::string repeated;
    for (; count > 0; --count) repeated += text;
    return repeated;
}

class DownloadedContent : public testing::Test {
protected:
    // Members are initialized before the body of a constructor runs, so the tables load while the
    // scope below is already open.
    DownloadedContent() { DataManager::Load(); }

    // Returns what CheckContent reports when these files are added to the game's content, without their
    // folder's path.
    static std::string ProblemsOf(const std::vector<std::pair<std::string, std::string>>& files) {
        const std::string folder = FreshFolder();
        for (const auto& [path, content] : files) ReplaceFile(Format("{0}/{1}", folder, path), content);
        // The files are written and their folder is chosen before the reload, so that the check
        // after it sees them.
        UseFetchedContent(folder);
        Assets().ReloadFolders();
        std::string problems = Join(CheckContent(), "\n");
        // Each pass cuts out one occurrence of the folder with its slash and searches again from
        // the start, until none is left. Expected texts can thus name a path like
        // templates/lamp.template.json, whatever folder this run got.
        for (size_t at; (at = problems.find(folder + "/")) != problems.npos;)
            problems.erase(at, folder.size() + 1);
        return problems;
    }

    // Must stay above the scope that refers to it: members are destroyed in reverse order, so the
    // scope ends while the instance still exists.
    GameInstance instance;
    const GameInstance::Scope scope{instance};
};

TEST_F(DownloadedContent, IsRejectedWithTheNameOfTheWrongFile) {
    const std::string drawing = "<svg xmlns='http://www.w3.org/2000/svg'>{0}</svg>";
    // A map of the game serves as valid content. One case adds it whole and must pass, another
    // adds only its first half and must be reported under the new path.
    const std::string map = ReadFile(FolderNearProgram("official-maps") + "/Harbour.lm");
    // Every case adds a single file, and an empty problem means that the content must be accepted.
    // The crowd has 5000 repeated children and a last one without a comma, so its 5001 children
    // alone exceed the limit in the message. Pictures that contain zero bytes pass their length to
    // std::string, which would otherwise stop at the first of these bytes.
    const struct {
        std::string path, content;
        const char* problem;
    } cases[] = {
        {"templates/lamp.template.json", R"({"name": "Lamp"})", ""},
        {"official-maps/New.lm", map, ""},
        {"pictures/sun.svg", Format(drawing, "<rect id='a'/><use href='#a'/>"), ""},
        {"templates/lamp.template.json", R"({"name": "Lamp", "components": [{"type": "Bomb"}]})",
            "templates/lamp.template.json:1: Lamp: there is no component 'Bomb'"},
        // Other templates of the game are based on this one and change objects that it no longer has.
        {"templates/runner.template.json", R"({"name": "Runner"})", "there is no object"},
        // The game's code creates this template and uses the components of the original.
        {"templates/posing_runner.template.json", R"({"name": "Runner"})",
            "templates/posing_runner.template.json: it has no "},
        {"templates/crowd.template.json",
            Format(R"({"name": "Crowd", "children": [{0}{"name": "One"}]})",
                Repeat(5000, R"({"name": "One"},)")),
            "can have 5000 objects"},
        {"templates/deep.template.json", Repeat(100'000, "[") + Repeat(100'000, "]"),
            "nested more than 100 levels deep"},
        {"scenes/Lobby.scene.json", R"({"objects": [{"template": "templates/gone"}]})", "templates/gone"},
        {"scenes/Lobby.scene.json", R"({"objects": []})", "none of its objects has a GameSceneBase"},
        {"themes/wonderland.theme.json", R"({"music": "loud"})", "themes/wonderland.theme.json:1"},
        {"themes/wonderland.theme.json", R"({"base": "themes/wonderland"})",
            "themes/wonderland needs itself, by way of themes/wonderland"},
        {"official-maps/New.lm", map.substr(0, map.size() / 2), "official-maps/New.lm: "},
        {"pictures/sun.svg", Format(drawing, "<image href='/dev/tty'/>"), "another file, '/dev/tty'"},
        {"pictures/sun.png", Format(drawing, "<image href='/dev/tty'/>"), "another file, '/dev/tty'"},
        {"pictures/sun.svg", "<!DOCTYPE svg [<!ENTITY a 'b'>]>" + Format(drawing, "&a;"), "entities"},
        {"pictures/sun.svg",
            "<?xml version='1.0' encoding='UTF-7'?>" + Format(drawing, "<image +AGg-ref='/dev/tty'/>"),
            "the encoding 'UTF-7'"},
        {"pictures/sun.png", "\x1F\x8B", "no PNG"},
        {"pictures/sun.png", "sun", "no PNG"},
        {"pictures/sun.png", std::string("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x4E\x20\0\0\0\1", 24),
            "20000 pixels"},
        {"pictures/sun.jpg", std::string("\xFF\xD8\xFF\xE0\0\2\xFF\xC0\0\x11\x08\x4E\x20\0\1\3", 16),
            "20000 pixels"},
        // Templates that tables and themes name need the component of their role: runner, item effect, ground
        // or level object.
        {"templates/runners/veze.template.json", R"({"name": "Veze"})", "it has no OVHeroController"},
        {"templates/effects/bola.template.json", R"({"name": "Bola"})", "it has no OVNetworkEffect"},
        {"templates/themes/frenz/block.template.json", R"({"name": "Block"})",
            "themes/frenz.theme.json: the template of 'Block' has no LevelObject"},
        {"templates/level/jump_spring.template.json", R"({"name": "Spring"})",
            "jump_spring.template.json: none of its components reads the data that maps have for a "
            "JumpSpring"},
        {"themes/sweet.theme.json", R"({"base": "themes/frenz"})", ""},
        {"themes/sweet.theme.json", R"({"base": "themes/frenz", "music": 7})", "Sounds has no row '7'"},
    };
    for (const auto& c : cases) {
        const std::string problems = ProblemsOf({{c.path, c.content}});
        // The first character of an empty text is the terminating zero, so this demands problems
        // exactly where the case names one.
        EXPECT_EQ(problems.empty(), !*c.problem) << c.path << "\n" << problems;
        // An empty text is found at position 0 of any other, so this line also holds for the cases
        // that expect no problem.
        EXPECT_NE(problems.find(c.problem), problems.npos) << c.path << "\n" << problems;
    }
}

// The templates of all runners are based on this one.
TEST_F(DownloadedContent, HasOneProblemForAMistakeThatManyFilesInherit) {
    // Compares the whole text instead of searching in it, so that one more problem, reported for a
    // template based on this one, would fail the test.
    EXPECT_EQ(ProblemsOf({{"templates/runner.template.json", R"({"name": "Runner", "componets": []})"}}),
        "templates/runner.template.json:1: Runner: 'componets' is none of: name, template, tag, layer, "
        "active, "
        "position, rotation, scale, components, children, changes");
}

// Each file is small, but the last template would consist of a billion objects.
TEST_F(DownloadedContent, CannotMultiplyObjectsWithoutLimit) {
    std::vector<std::pair<std::string, std::string>> files{
        {"templates/x0.template.json", R"({"name": "X"})"}};
    // Each template has ten children made from the one before: nine followed by a comma, and a
    // last one without. Counting the root, x1 has 1 + 10 * 1 = 11 objects, x2 has 1 + 10 * 11 =
    // 111, and x9 would have more than 1.1 billion.
    for (int i = 0; i < 9; ++i) {
        const std::string last = Format(R"({"template": "templates/x{0}"})", i);
        files.emplace_back(Format("templates/x{0}.template.json", i + 1),
            Format(R"({"name": "X", "children": [{0}{1}]})", Repeat(9, last + ","), last));
    }
    EXPECT_NE(ProblemsOf(files).find("can have 5000 objects"), std::string::npos);
}

TEST_F(DownloadedContent, CannotChainTemplatesWithoutLimit) {
    std::vector<std::pair<std::string, std::string>> files;
    // Seventy templates, x10 to x79, each have one child made from the next. The number of objects
    // stays small, so the limit on their count is not what this test is about. The last one refers
    // to x80, which is not among the files, so the test searches for its message instead of
    // comparing the whole text.
    for (int i = 10; i < 80; ++i)
        files.emplace_back(Format("templates/x{0}.template.json", i),
            Format(R"({"name": "X", "children": [{"template": "templates/x{0}"}]})", i + 1));
    EXPECT_NE(ProblemsOf(files).find("by way of 50 others"), std::string::npos);
}

}  // namespace
}  // namespace Orvanta
