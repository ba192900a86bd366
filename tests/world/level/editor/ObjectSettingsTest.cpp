/*
 * Checks the editor's object settings against the loaded data table. One test goes through the
 * table's rows, writes a sample or extreme value into a default save and reads it back through the
 * same ObjectSetting. The other compares which creature settings matter to a few creatures. Both
 * rely on the fixture for loaded data and a game instance in scope.
 */
#include "level/editor/ObjectSettings.h"

#include <gtest/gtest.h>

#include "data/DataManager.h"

namespace Orvanta {
namespace {

class ObjectSettings : public testing::Test {
protected:
    // The members are initialised before this body runs, so the data is loaded while the
    // instance's scope is already open.
    ObjectSettings() { DataManager::Load(); }

    GameInstance instance;
    GameInstance::Scope scope{instance};
};

// Without this test, a mistake in the table would only be noticed when such an object is selected in the
// editor.
TEST_F(ObjectSettings, CanBeReadAndChangedForEachKind) {
    for (const ObjectSettingData& row : DataManager::ObjectSettingData) {
        const ObjectSetting setting(row);
        InteractionSave save = GetDefaultSave(row.Type, "walker");
        const std::string name = row.Member + " of " + std::string(EnumName(row.Type));
        switch (setting.Kind(save)) {
            case SettingKind::Text:
                setting.SetText(save, "Hello!");
                EXPECT_EQ(setting.GetText(save), "Hello!") << name;
                continue;
            case SettingKind::Choice:
                EXPECT_FALSE(setting.Choices(save).empty()) << name;
                setting.Set(save, float(setting.Choices(save).back().Value));
                EXPECT_EQ(setting.Get(save), float(setting.Choices(save).back().Value)) << name;
                break;
            case SettingKind::Switch:
                setting.Set(save, 1);
                EXPECT_EQ(setting.Get(save), 1) << name;
                break;
            case SettingKind::Number:
                EXPECT_GT(row.Step, 0) << name;
                // The setter has to cut this value down to row.Max, so the check only works for
                // rows whose Max is at most 1e6.
                setting.Set(save, 1e6f);
                EXPECT_EQ(setting.Get(save), row.Max) << name;
                break;
        }
    }
}

TEST_F(ObjectSettings, OnlyMatterToCreaturesThatUseThem) {
    const struct {
        const char* creature;
        bool stopsAtEdges, movesInSomeWay;
    } cases[] = {
        {"walker", true, false}, {"hopper", true, true}, {"flutterer", false, false}, {"brute", true, true}};
    for (const auto& c : cases) {
        const InteractionSave save = GetDefaultSave(InteractionType::Npc, c.creature);
        for (const ObjectSetting& setting : ObjectSetting::Of(InteractionType::Npc)) {
            const std::string& member = setting.Definition().Member;
            // Settings other than these two must matter to every creature in the table. For
            // "walker", fall detection is expected to matter and the AI type is not.
            const bool expected = member == "Data.FallDetection" ? c.stopsAtEdges
                                  : member == "Data.AIType"      ? c.movesInSomeWay
                                                                 : true;
            EXPECT_EQ(setting.Matters(save), expected) << member << " of a " << c.creature;
        }
    }
}

}  // namespace
}  // namespace Orvanta
