#pragma once

#include <grpcpp/support/byte_buffer.h>

#include <array>
#include <chrono>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "data/constants/SupplyConsts.h"

namespace Orvanta::Backend {

// A machine that plays here, and how much of this one it takes up. Behind an address there may be a whole household, but none can
// take what there is for others. What it may have is in SupplyConsts; the owner's own machine may do as it likes.
class Visitor : public std::enable_shared_from_this<Visitor> {
public:
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    enum What { Lines, Calls, Bytes };
    using Share = std::shared_ptr<const void>;

    Visitor(const SupplyConsts& rules, bool isAtHome);

    // It has this much as long as the share is kept. None if that would be too much.
    Share Take(What what, int64_t amount = 1);

    // Work that is done for it. Who has had more than their part of the time is heard again when others have had theirs.
    void Charge(Seconds work);
    // What it may take to begin a call, or to answer a message. It is charged when that comes, so that nobody has too much under way.
    static constexpr Seconds Expected{0.01};
    bool MustWait();
    bool IsAtHome() const { return _isAtHome; }
    bool IsForgotten();  // it has nothing here, and all its time

private:
    void Refill();

    const bool _isAtHome;
    const Seconds _workASecond, _workAtOnce;
    const std::array<int64_t, 3> _most;
    std::mutex _guard;
    std::array<int64_t, 3> _taken{};
    Seconds _credit;
    Clock::time_point _counted = Clock::now();
};

// A call or a stream that it has under way.
struct Visit {
    std::shared_ptr<Visitor> By;
    Visitor::Share Place;
    Visitor::Share Room = {};  // for the answer, which may be taken slowly

    // Refused if too much is on its way to that machine.
    grpc::ByteBuffer Carry(const std::string& answer);
};

// What this thread does while it is there is charged, instead of what was expected.
class WorkFor {
public:
    explicit WorkFor(Visitor& visitor, Visitor::Seconds expected = Visitor::Expected)
        : _visitor(visitor),
          _expected(expected) {}
    ~WorkFor() { _visitor.Charge(TimeOfThread() - _begin - _expected); }
    WorkFor(const WorkFor&) = delete;

private:
    static Visitor::Seconds TimeOfThread();

    Visitor& _visitor;
    const Visitor::Seconds _expected, _begin = TimeOfThread();
};

// How a reverse proxy on this machine says for whom it speaks.
inline constexpr const char* ProxiedMachine = "x-real-ip";

class Visitors {
public:
    explicit Visitors(const SupplyConsts& rules) : _rules(rules) {}
    std::shared_ptr<Visitor> From(const std::string& machine);

private:
    const SupplyConsts _rules;
    std::mutex _guard;
    std::map<std::string, std::shared_ptr<Visitor>> _visitors;
};

}  // namespace Orvanta::Backend
