#include "core/ProcessStart.h"

#include <unistd.h>

#include <algorithm>
#include <string_view>

namespace Orvanta {

// Builds the environment and argument arrays for a new process, with the given variables first and
// then the inherited ones they don't replace.
std::vector<std::string> EnvironmentWith(const std::vector<std::string>& variables) {
    const auto isReplaced = [&variables](std::string_view existing) {
        return std::ranges::any_of(variables, [existing](std::string_view variable) {
            // The equals sign is part of the comparison, so "PATH=/bin" replaces "PATH=/usr/bin"
            // but leaves "PATHS=x" alone.
            const std::string_view nameAndEqualsSign = variable.substr(0, variable.find('=') + 1);
            return existing.starts_with(nameAndEqualsSign);
        });
    };
    std::vector<std::string> environment = variables;
    for (char** existing = environ; *existing; ++existing)
        if (!isReplaced(*existing)) environment.emplace_back(*existing);
    return environment;
}

std::vector<char*> PointersTo(std::vector<std::string>& texts) {
    std::vector<char*> pointers;
    // These point into the strings' own buffers, so don't modify the texts while the pointers are
    // in use.
    for (std::string& text : texts) pointers.push_back(text.data());
    pointers.push_back(nullptr);
    return pointers;
}

}  // namespace Orvanta
