/*
 * Triggers an item emoji for a bot on the host and expects the same icon in his bubble on both
 * peers 30 ticks later.
 */
#include <gtest/gtest.h>

#include "data/items/ItemData.h"
#include "match/TestMatch.h"

namespace Orvanta {
namespace {

TEST(Emoji, IsShownAboveItsRunnerOnAllPeers) {
    TestMatch match({.Bots = 1, .Clients = 1});
    // Inactive children count too, so a hidden bubble is still found.
    const auto bubble = [] {
        return AgentManager::Get(TestMatch::BotRef(0))
            ->Object()
            .GetInChildren<EmojiUI>(Inactive::Include)
            ->Icon;
    };
    const std::string icon = match.OnHost([] {
        const auto& [id, item] = *DataManager::Items.begin();
        EmojiUISyncEvent::Trigger(TestMatch::BotRef(0), EmojiType::Item, id, 0);
        return item.IconPath;
    });
    match.Session().RunTicks(30);
    EXPECT_EQ(match.OnHost(bubble), icon);
    EXPECT_EQ(match.OnClient(0, bubble), icon);
}

}  // namespace
}  // namespace Orvanta
