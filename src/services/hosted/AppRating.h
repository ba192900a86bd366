#pragma once

#include <string_view>

#include "tasks/Task.h"

// Decides when to ask the player to rate the game: after a certain stage in each of two themes, once each,
// and never again after the player has agreed.
//
//     if (AppRating::ShouldAsk("Prologue", 7))
//         CommonDialogUI::Open(LocalizationManager::Get("android_app_rating_msg"),
//             [] { AppRating::OpenReview("Prologue"); }, [] { AppRating::OnClickNo("Prologue"); });

namespace Orvanta::AppRating {

bool ShouldAsk(std::string_view theme, int stage);  // returns true only once for each theme
Task<> OpenReview(std::string theme);               // call it when the player has agreed
void OnClickNo(std::string_view theme);

}  // namespace Orvanta::AppRating
