#pragma once

#include <utility>

namespace Orvanta {

// Calls a function at the end of the scope, also when the scope is left by an exception:
//
//     const AtScopeExit closeFile([file] { close(file); });
template <class Function>
class AtScopeExit {
public:
    explicit AtScopeExit(Function function) : _function(std::move(function)) {}
    ~AtScopeExit() { _function(); }
    AtScopeExit(const AtScopeExit&) = delete;
    AtScopeExit& operator=(const AtScopeExit&) = delete;

private:
    Function _function;
};

}  // namespace Orvanta
