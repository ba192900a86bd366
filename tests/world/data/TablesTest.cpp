#include <gtest/gtest.h>

#include "core/Peer.h"
#include "core/Text.h"
#include "data/tables/CheckTables.h"

namespace Orvanta {
namespace {

// What designers hear from ./check when a table of the game is wrong.
TEST(Tables, FitTogether) {
    Peer peer;
    const Peer::Scope scope(peer);
    EXPECT_EQ(Join(CheckTables(), "\n"), "");
}

}  // namespace
}  // namespace Orvanta
