#include "server/Answer.h"

#include <map>

namespace Orvanta::Backend {

namespace {

auto& Handlers() {
    static std::map<std::string_view, Answer::Handler> handlers;
    return handlers;
}

}  // namespace

const Answer::Handler* Answer::To(std::string_view path) {
    const auto found = Handlers().find(path);
    return found == Handlers().end() ? nullptr : &found->second;
}

void Answer::Register(std::string_view path, Handler handler) {
    Handlers().emplace(path, std::move(handler));
}

}  // namespace Orvanta::Backend
