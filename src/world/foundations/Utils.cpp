#include "foundations/Utils.h"

#include <sys/stat.h>

#include <random>

#include "core/Clock.h"
#include "core/Color.h"
#include "core/Text.h"

namespace Orvanta::Utils {

std::string UrlCombine(std::initializer_list<std::string_view> parts) {
    std::string url;
    for (std::string_view part : parts) {
        if (!url.empty()) {
            // Replace all slashes between the parts by one.
            url.erase(url.find_last_not_of('/') + 1);
            part.remove_prefix(std::min(part.find_first_not_of('/'), part.size()));
            url += '/';
        }
        url += part;
    }
    return url;
}

std::string GenerateUniqueHashKey(int digits) {
    // Don't use the clock as the seed: two hosts that start at the same moment would get the same digits.
    std::random_device random;
    std::uniform_int_distribution<int> digit('0', '9');
    std::string key;
    while (int(key.size()) < digits) key += char(digit(random));
    return key;
}

std::string GetAppVersion() {
    return ORVANTA_VERSION "-world";
}

std::string GetBuildSignature() {
    struct stat programFile {};
    stat("/proc/self/exe", &programFile);  // the program that runs
    const DateTime buildTime = DateTime::FromUnixSeconds(programFile.st_mtime).ToLocal();
    return Format("PROD|{0} {1:yyyy.MM.dd HH:mm}", GetAppVersion(), buildTime);
}

// An invisible word joiner after each "<" prevents the text from starting a tag.
std::string EscapeMarkup(std::string_view name) {
    return Join(Split(name, "<"), "<\u2060");
}

std::string RunnerTagToRichText(std::string_view runnerTag, const Color& tagColor) {
    const std::vector<std::string> nameAndNumber = Split(EscapeMarkup(runnerTag), "#");
    if (nameAndNumber.size() == 1) return nameAndNumber[0];
    const auto toByte = [](float channel) {
        return unsigned(std::lround(std::clamp(channel, 0.f, 1.f) * 255));
    };
    char hexColor[7];  // six digits and the final zero
    std::snprintf(hexColor, sizeof hexColor, "%02X%02X%02X", toByte(tagColor.r), toByte(tagColor.g),
        toByte(tagColor.b));
    return Format("{0}<color=#{1}>#{2}</color>", nameAndNumber[0], hexColor, nameAndNumber[1]);
}

}  // namespace Orvanta::Utils
