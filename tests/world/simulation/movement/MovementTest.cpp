#include <gtest/gtest.h>

#include "simulation/Track.h"

namespace Orvanta {
namespace {

TEST(Movement, RunsAndStands) {
    Track track;
    track.Box({-50, -1}, {200, 0});
    track.Start({0, 0});
    for (int i = 0; i < 10; ++i) {
        track.Run(6);
        printf("%f %f  v %f %f state %d grounded %d\n", track.Place().x, track.Place().y,
            track.Hero().Velocity().x, track.Hero().Velocity().y, int(track.Hero().GetMovementState()),
            bool(track.Mover().IsGrounded));
    }
    track.Hold(1);
    for (int i = 0; i < 10; ++i) {
        track.Run(12);
        printf("%f %f  v %f %f state %d grounded %d\n", track.Place().x, track.Place().y,
            track.Hero().Velocity().x, track.Hero().Velocity().y, int(track.Hero().GetMovementState()),
            bool(track.Mover().IsGrounded));
    }
}

}  // namespace
}  // namespace Orvanta
