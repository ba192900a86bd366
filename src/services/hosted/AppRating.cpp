/*
 * Keeps its state in the preferences: a key for each theme records that the question was put, and
 * one shared key records agreement, which ends the questions in both themes.
 */
#include "hosted/AppRating.h"

#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "hosted/Analytics.h"
#include "hosted/StoreReview.h"
#include "storage/Preferences.h"

namespace Orvanta::AppRating {

constexpr std::string_view agreedKey = "AppRating";  // 1 if the player has agreed to rate the game

static bool IsRatingStage(std::string_view theme, int stage) {
    const GameConfigValues& config = *DataManager::GameConfig;
    return (theme == "Prologue" && stage == config.AppReviewConditionPrologue) ||
           (theme == "Wonderland" && stage == config.AppReviewConditionWonderland);
}

bool ShouldAsk(std::string_view theme, int stage) {
    // Nothing is stored before this check, so an unavailable service doesn't use up the theme's
    // only question.
    if (!Store->IsAvailable() || !IsRatingStage(theme, stage)) return false;
    const std::string askedKey = Format("AppRating_{0}", theme);
    const bool hasAgreed = Preferences().Get(agreedKey, 0) != 0;
    const bool wasAsked = Preferences().Get(askedKey, 0) != 0;
    if (hasAgreed || wasAsked) return false;
    // Set before the player answers, so closing the game at the question counts as asked.
    Preferences().Set(askedKey, 1);
    Analytics::LogEvent("ov_app_review_requested", {{"theme", theme}});
    return true;
}

void OnClickNo(std::string_view theme) {
    Analytics::LogEvent("ov_app_review_response", {{theme, "no"}});
}

Task<> OpenReview(std::string theme) {
    Analytics::LogEvent("ov_app_review_response", {{theme, "yes"}});
    // Stored before the request, so the agreement holds even if that fails.
    Preferences().Set(agreedKey, 1);
    return Store->Request();
}

}  // namespace Orvanta::AppRating
