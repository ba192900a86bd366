/*
 * Checks that the locale number stored under GameOptionData decides the language once
 * UserDataManager is used, although the texts were loaded before: 2 gives the Korean word.
 */
#include "options/UserDataManager.h"

#include <gtest/gtest.h>

#include "data/localization/LocalizationManager.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(UserDataManager, TheOptionsSayWhichLanguage) {
    Peer peer;
    const Peer::Scope scope(peer);
    SetDataFolder(FreshFolder());
    Preferences().Set("GameOptionData", R"({"_selectedLocale":2})");
    LocalizationManager::Load();
    UserDataManager::Instance();
    EXPECT_EQ(LocalizationManager::Get("btn_next"), "다음");
}

}  // namespace
}  // namespace Orvanta
