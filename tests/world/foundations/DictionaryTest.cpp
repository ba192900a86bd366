/*
 * Checks that a Dictionary is walked in the order in which its keys were added, that it refuses
 * missing and repeated keys, and that templates can fill it. For the last, BoostTable is
 * registered as a component and created from a template file written to a fresh folder.
 */
#include "foundations/Dictionary.h"

#include <gtest/gtest.h>

#include <ranges>

#include "assets/Assets.h"
#include "core/Files.h"
#include "foundations/Lists.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(Dictionaries, KeepTheOrderOfTheirKeys) {
    Dictionary<std::string, int> laps;
    for (const char* runner : {"Zivor", "Dozavi", "Reru"}) laps.Add(runner, 0);
    laps.Set("Dozavi", 3);
    laps.Set("Zuziru", 1);
    laps["Reru"] += 2;

    std::string order;
    for (const auto& [runner, count] : laps) order += Format("{0}:{1} ", runner, count);
    // Set() changed Dozavi in its place and appended the new key Zuziru.
    EXPECT_EQ(order, "Zivor:0 Dozavi:3 Reru:2 Zuziru:1 ");
    EXPECT_EQ(ToList(std::views::values(laps)), (std::vector{0, 3, 2, 1}));

    EXPECT_EQ(laps.Find("Ravazo"), nullptr);
    // Unlike std::map, reading a missing key adds nothing, so the size below stays 4.
    EXPECT_THROW(laps["Ravazo"], std::out_of_range);
    EXPECT_THROW(laps.Add("Zivor", 9), std::invalid_argument);
    EXPECT_EQ(laps.Size(), 4u);
    EXPECT_EQ(laps["Zivor"], 0);

    laps.Clear();
    EXPECT_FALSE(laps.Contains("Zivor"));
    laps.Add("Zivor", 5);
    EXPECT_EQ(laps["Zivor"], 5);
}

enum class Surface { Ground, Ice };

class BoostTable final : public Component {
public:
    // Filled from the key "speeds" of the template, without the underscore.
    Dictionary<Surface, float> _speeds;
    TEMPLATE_FIELDS(_speeds)
};
REGISTER_COMPONENT(BoostTable)

TEST(Dictionaries, AreFilledByTemplates) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::string folder = FreshFolder();
    ReplaceFile(folder + "/pad.template.json",
        R"({"name": "Pad", "components": [{"type": "BoostTable", "speeds": {"Ice": 12, "Ground": 8}}]})");
    Assets().AddFolder(folder);
    const GameObject& pad = Assets().Load<Template>("pad")->Create();
    const auto& speeds = pad.Get<BoostTable>()->_speeds;
    EXPECT_EQ(speeds[Surface::Ground], 8);
    // Ice stands first in the file, although Ground is the lower value of the enum.
    EXPECT_EQ(speeds.begin()->first, Surface::Ice);
}

}  // namespace
}  // namespace Orvanta
