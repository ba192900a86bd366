#pragma once

#include <string_view>

#include "tasks/Task.h"

// Decides when to ask the player to rate the game. In two of the themes, the player is asked once, after a
// certain stage. The player is never asked again after agreeing.
//
//     if (AppRating::ShouldAsk("Prologue", 7))
//         CommonDialogUI::Open(LocalizationManager::Get("android_app_rating_msg"),
//             [] { AppRating::OpenReview("Prologue"); }, [] { AppRating::OnClickNo("Prologue"); });

namespace Orvanta::AppRating {

bool ShouldAsk(std::string_view theme, int stage);  // returns true only once for each theme
Task<> OpenReview(std::string theme);               // call it when the player has agreed
void OnClickNo(std::string_view theme);

}  // namespace Orvanta::AppRating
