#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace Orvanta {

struct Color;

namespace Utils {

// Joins the parts of a URL with one slash between them. For paths of files, use PathBelow, which makes sure
// that the path stays in its folder.
std::string UrlCombine(std::initializer_list<std::string_view> parts);

// Returns random digits as the id of a room. Another room may already have this id.
std::string GenerateUniqueHashKey(int digits);

// Returns the version of the game in the form that servers use in their list of allowed versions.
std::string GetAppVersion();

// Returns the version with the time at which the program was built: "PROD|1.0-world 2026.12.25 06:40".
std::string GetBuildSignature();

// Returns a player's name, changed so that formatting tags in it have no effect. Otherwise, a player called
// "<size=500>" could cover the screens of other players with text.
std::string EscapeMarkup(std::string_view name);

// Returns a player's tag, such as "Runner#12", with formatting that shows its number in a colour.
std::string RunnerTagToRichText(std::string_view runnerTag, const Color& tagColor);

}  // namespace Utils
}  // namespace Orvanta
