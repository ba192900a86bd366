/*
 * Checks on the host how teams are founded, joined and left, when a player is friendly to another,
 * and which order number a team gets. Both tests spawn the team manager from its template before
 * they reach it through OV::TeamManager. The first one also asks a client, after some ticks, for
 * the result of the changes on the host.
 */
#include "simulation/OV.h"
#include "simulation/teams/TeamManager.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

constexpr PlayerRef Ann = PlayerRef::FromId(0), Bob = PlayerRef::FromId(1), Cy = PlayerRef::FromId(7);
constexpr NetworkId Missile{99};

TEST(Teams, HaveOnePlayerUnlessOthersJoin) {
    TestSession session(1);
    session.Join();
    session.OnHost([&] {
        session.Host().Spawn("templates/team_manager");
        auto& teams = **OV::TeamManager;
        EXPECT_TRUE(teams.NewTeam(Ann));
        EXPECT_FALSE(teams.NewTeam(Ann));
        EXPECT_TRUE(teams.NewTeam(Bob));

        EXPECT_TRUE(teams.IsFriendly(Ann, Missile, Ann));
        EXPECT_FALSE(teams.IsFriendly(Ann, Missile, Bob));
        EXPECT_FALSE(teams.IsFriendly({}, Missile, Bob)) << "expected hazards of the level to be hostile";
        // The object itself joins Bob's team here, which makes it friendly to him while Ann is
        // still in a team of her own.
        teams.TempJoinTeam(Missile, Bob);
        EXPECT_TRUE(teams.IsFriendly(Ann, Missile, Bob));
        EXPECT_TRUE(teams.TempLeaveTeam(Missile));

        EXPECT_FALSE(teams.JoinTeam(Ann, Bob)) << "expected a rejection, because Ann has a team";
        EXPECT_TRUE(teams.LeaveTeam(Ann));
        EXPECT_FALSE(teams.IsFriendly(Ann, Missile, Ann));
        EXPECT_TRUE(teams.JoinTeam(Ann, Bob));
        EXPECT_TRUE(teams.IsMemberOf(Ann, Bob));
    });
    // Missile has left Bob's team by now, so the client finds the two friendly because Ann has
    // joined him.
    session.RunTicks(10);
    session.OnClient(0, [] { EXPECT_TRUE((*OV::TeamManager)->IsFriendly(Ann, Missile, Bob)); });
}

TEST(Teams, KeepTheOrderOfPlayersWhoLeaveAndReturn) {
    TestSession session(0);
    session.Join();
    session.OnHost([&] {
        session.Host().Spawn("templates/team_manager");
        TeamManager& teams = **OV::TeamManager;
        for (const PlayerRef player : {Ann, Bob}) teams.NewTeam(player);
        teams.LeaveTeam(Bob);
        // Cy gets 2 and not the 1 that Bob has just left, because Bob's place is kept for his
        // return.
        teams.NewTeam(Cy);
        teams.NewTeam(Bob);
        const std::pair<PlayerRef, int> orders[] = {
            {Ann, 0}, {Bob, 1}, {Cy, 2}, {PlayerRef::FromId(5), -1}, {{}, -1}};
        for (const auto& [player, order] : orders)
            EXPECT_EQ(teams.GetTeamOrder(player), order) << ToText(player);

        // There are more of these teams than the manager remembers the order of.
        for (int id = 20; id < 40; ++id) {
            teams.NewTeam(PlayerRef::FromId(id));
            teams.LeaveTeam(PlayerRef::FromId(id));
        }
        // A team can still be founded when no place in the order is left, but its order is then
        // -1.
        EXPECT_TRUE(teams.NewTeam(PlayerRef::FromId(50)));
        EXPECT_EQ(teams.GetTeamOrder(PlayerRef::FromId(50)), -1);
    });
}

}  // namespace
}  // namespace Orvanta
