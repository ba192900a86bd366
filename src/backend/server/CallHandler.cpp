/*
 * Keeps a separate map from path to handler for unary calls, streams and match calls. Register
 * fills a map and Find searches it, both through the shared templates.
 */
#include "server/CallHandler.h"

#include <map>

#include "server/MatchHandler.h"
#include "server/StreamHandler.h"

namespace Orvanta::Backend {

namespace {

template <class Handler>
auto& Handlers() {
    // Created at first use, so that global objects in other files can register before main. The
    // keys are views, so the text of each path must outlive the map.
    static std::map<std::string_view, Handler> handlers;
    return handlers;
}

template <class Handler>
const Handler* FindHandler(std::string_view path) {
    const auto found = Handlers<Handler>().find(path);
    // The pointer stays valid when more handlers are registered, because std::map doesn't move its
    // elements.
    return found == Handlers<Handler>().end() ? nullptr : &found->second;
}

}  // namespace

const CallHandler::Function* CallHandler::Find(std::string_view path) {
    return FindHandler<Function>(path);
}
void CallHandler::Register(std::string_view path, Function function) {
    // If a path is registered twice, emplace keeps the first function.
    Handlers<Function>().emplace(path, std::move(function));
}

const StreamHandler::Callbacks* StreamHandler::Find(std::string_view path) {
    return FindHandler<Callbacks>(path);
}
void StreamHandler::Register(std::string_view path, Callbacks callbacks) {
    Handlers<Callbacks>().emplace(path, std::move(callbacks));
}

const MatchHandler::Function* MatchHandler::Find(std::string_view path) {
    return FindHandler<Function>(path);
}
void MatchHandler::Register(std::string_view path, Function function) {
    Handlers<Function>().emplace(path, std::move(function));
}

}  // namespace Orvanta::Backend
