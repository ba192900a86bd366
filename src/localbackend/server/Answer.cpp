/*
 * Keeps which handler answers which path, in a map of its own for each of the three kinds of
 * handler. Register fills them, and To gives a null pointer for a path that nobody has registered.
 */
#include "server/Answer.h"

#include <map>

#include "server/MatchAnswer.h"
#include "server/StreamAnswer.h"

namespace Orvanta::Backend {

namespace {

template <class Handler>
auto& Handlers() {
    // Made at first use, because Answer objects in other files register before main, in no fixed
    // order. The keys are only views, so the paths must live as long as the map.
    static std::map<std::string_view, Handler> handlers;
    return handlers;
}

template <class Handler>
const Handler* Find(std::string_view path) {
    const auto found = Handlers<Handler>().find(path);
    return found == Handlers<Handler>().end() ? nullptr : &found->second;
}

}  // namespace

const Answer::Handler* Answer::To(std::string_view path) {
    return Find<Handler>(path);
}
// If a path is registered twice, the first handler stays.
void Answer::Register(std::string_view path, Handler handler) {
    Handlers<Handler>().emplace(path, std::move(handler));
}

const StreamAnswer::Handler* StreamAnswer::To(std::string_view path) {
    return Find<Handler>(path);
}
void StreamAnswer::Register(std::string_view path, Handler handler) {
    Handlers<Handler>().emplace(path, std::move(handler));
}

const MatchAnswer::Handler* MatchAnswer::To(std::string_view path) {
    return Find<Handler>(path);
}
void MatchAnswer::Register(std::string_view path, Handler handler) {
    Handlers<Handler>().emplace(path, std::move(handler));
}

}  // namespace Orvanta::Backend
