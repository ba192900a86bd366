#include <gtest/gtest.h>

#include <regex>

#include "core/Files.h"

namespace Orvanta {
namespace {

// A screen that is missing in content/screens can't be opened, and nothing reports that.
TEST(ScreenLists, ContainAllScreensThatTheCodeOpens) {
    std::string listed;
    for (const std::string& file : ListFilesBelow(CONTENT_FOLDER "/screens"))
        listed += ReadFile(CONTENT_FOLDER "/screens/" + file);
    const std::regex opened(R"(Open(?:UI)?<(\w{2,})>\()");
    int screens = 0;
    for (const std::string& file : ListFilesBelow("src/client")) {
        if (!file.ends_with(".cpp")) continue;
        const std::string code = ReadFile("src/client/" + file);
        for (std::sregex_iterator each(code.begin(), code.end(), opened), end; each != end; ++each) {
            const std::string name = (*each)[1];
            if (name == "PauseUI") continue;  // its class differs between scenes
            ++screens;
            EXPECT_TRUE(listed.find('"' + name + '"') != listed.npos)
                << file << " opens " << name << ", which is in no file of content/screens";
        }
    }
    EXPECT_GT(screens, 0);
}

}  // namespace
}  // namespace Orvanta
