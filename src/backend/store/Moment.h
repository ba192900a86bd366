/*
 * Represents times as whole seconds since 1970, taken from the system clock or converted from and
 * to protobuf timestamps.
 */
#pragma once

#include <google/protobuf/timestamp.pb.h>

#include <chrono>

namespace Orvanta::Backend {

using Moment = std::chrono::sys_seconds;

inline Moment Now() {
    return std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
}
// Ignores the timestamp's nanoseconds, which rounds down like Now does: 7.9 seconds become 7.
inline Moment MomentOf(const google::protobuf::Timestamp& time) {
    return Moment(std::chrono::seconds(time.seconds()));
}
inline google::protobuf::Timestamp TimestampOf(Moment moment) {
    google::protobuf::Timestamp time;
    time.set_seconds(moment.time_since_epoch().count());
    return time;
}

}  // namespace Orvanta::Backend
