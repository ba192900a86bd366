#include "LapRunner.h"
#include "MapCompiler.h"
#include "core/Files.h"

namespace Orvanta {
namespace {

const std::string Folder = CONTENT_FOLDER "/maps";

TEST(OfficialMaps, LeadBotsRound) {
    for (const std::string& name : ListFiles(Folder)) {
        if (const char* only = std::getenv("LAP_MAP"); only && name != std::string(only) + ".txt") continue;
        const Drawing drawing(name, ReadFile(Folder + "/" + name));
        const auto map = CompileMap(drawing);
        LapRunner runner(map);
        const float lap = runner.RunLap(120);
        std::printf("%s: %.1f s\n", name.c_str(), lap);
        EXPECT_GT(lap, 0) << name << ": after checkpoint " << runner.Reached() << " it ended at "
                          << runner.Position().x << ", " << runner.Position().y;
    }
}

}  // namespace
}  // namespace Orvanta
